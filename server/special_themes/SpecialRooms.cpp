// The rooms of Age of Steam, New Meowing and Zeus, and their main games.
#include "server/special_themes/SpecialRooms.h"

#include <algorithm>

#include "messages/MiniGameMessages.h"
#include "messages/ThemeMessages.h"
#include "server/economy/Jackpots.h"
#include "server/SampleServer.h"
#include "server/Spins.h"

namespace {

using Spin = SlotTheme::Spin;

constexpr uint8_t BADGE_HOT = 1;
constexpr int64_t JACKPOT_MULTIPLE = 1000;  // of the whole bet; Age of Steam pays all of its pool
constexpr uint32_t SPINS_A_JACKPOT = 10'000;
constexpr uint32_t FIRST_JACKPOT_SPIN = 9;
// Rows count from 0.
constexpr int JACKPOT_ROW = 1;  // that of the first line

// The client asks for other strips in free spins and bonus games, and again when jackpots are unlocked.
void sendSpecialStrips(Player& player, const SpecialTheme& theme) {
    // One set of strips and the first of the two reel types under which it is sent.
    struct Use {
        int8_t reelType;
        const SlotTheme& machine;
    };
    // Each entry takes two numbers, its own and the next, so the first numbers must lie at least
    // two apart. Age of Steam sends its main strips as 1 and 2 and those of its free spins as 3
    // and 4.
    std::vector<Use> uses = {{1, theme.main}};
    if (theme.main.id == SpecialTheme::AGE_OF_STEAM) uses.push_back({3, theme.free});
    if (theme.main.id == SpecialTheme::ZEUS) uses.push_back({9, theme.free});
    if (theme.main.id == SpecialTheme::NEW_MEOWING) {
        for (const Use& use : {Use{3, theme.main}, Use{5, theme.free}, Use{7, theme.free}}) uses.push_back(use);
    }
    for (const Use& use : uses) {
        sendStrips(player, use.machine, use.reelType);
        sendStrips(player, use.machine, static_cast<int8_t>(use.reelType + 1));
    }
}

void describeSpecialRoom(Player& player, const SpecialTheme& theme) {
    sendSpecialStrips(player, theme);
    MsgThemSpcialIconInfo symbols;
    symbols.jackpotIconCount = SlotTheme::COLUMNS;
    symbols.jackpotBetMultiple = JACKPOT_MULTIPLE;
    player.send(std::move(symbols));
    if (theme.main.id == SpecialTheme::ZEUS) {
        MsgSpecificIconRate games;
        games.themeId = theme.main.id;
        // ZEUS_GAMES is indexed by the number of reels with a bonus symbol, so it needs an entry
        // for every count up to COLUMNS.
        for (int8_t reels = SpecialTheme::FEATURE_REELS; reels <= SlotTheme::COLUMNS; ++reels) {
            games.rates.push_back({SlotTheme::BONUS, reels, static_cast<int16_t>(SpecialTheme::ZEUS_GAMES[reels])});
        }
        player.send(std::move(games));
    }
    player.send(describeEntry(theme.main, player.account));
}

bool hasFeature(const Spin& spin) { return spin.freeSpins > 0 || spin.scatterSpins > 0 || spin.bonusGames > 0; }

// Looks at the grid alone, so a jackpot line that comes up by chance counts like one made by
// stopOnJackpot.
bool hasJackpotLine(const Spin& spin) {
    return std::ranges::all_of(spin.grid[JACKPOT_ROW], [](uint8_t symbol) { return symbol == SlotTheme::JACKPOT; });
}

// Each strip has one jackpot symbol: they all stop on it.
Spin stopOnJackpot(const SpecialTheme& theme, int lines) {
    Spin spin;
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        const auto& strip = theme.main.strips[column];
        // Adding the length keeps the index below from going negative. With the jackpot symbol at
        // 0 on a strip of 30, row 0 reads (30 + 0 - 1) % 30 = 29, the last symbol, which stands
        // above the first on the round strip.
        const auto stop = std::ranges::find(strip, SlotTheme::JACKPOT) - strip.begin() + std::ssize(strip);
        for (int row = 0; row < SlotTheme::ROWS; ++row) {
            spin.grid[row][column] = strip[static_cast<size_t>(stop + row - JACKPOT_ROW) % strip.size()];
        }
    }
    // The grid may hold ordinary wins besides the jackpot; they are found as for any other spin.
    spin.wins = theme.main.evaluate(spin.grid, lines);
    // Shows the jackpot line as a win without paying for it: the coins come from winJackpot in
    // onSpecialSpinShown.
    spin.wins.push_back({.line = 0, .count = SlotTheme::COLUMNS, .rate = 0});
    return spin;
}

// In the fixed order of luck a player sees all that a machine has within nine spins.
Luck::Wishes<Spin> listWishes(const SpecialTheme& theme, int lines) {
    // Both bounds are included and count in bets of a line, so `lines` equals the whole bet. With
    // 20 lines a small win is 20 to 99 and a big one 100 to 299. The tests copy what they use,
    // since they outlive this function.
    const auto wins = [](int64_t least, int64_t most) {
        return [=](const Spin& spin) { return spin.rate() >= least && spin.rate() <= most && !hasFeature(spin); };
    };
    const auto nothing = wins(0, 0);
    const auto smallWin = wins(lines, 5 * lines - 1);
    const auto bigWin = wins(5 * lines, 15 * lines - 1);
    // A bonus game with no coins and no free spins, so that nothing else happens on the same spin.
    const auto bonusGame = [=](const Spin& spin) {
        return spin.bonusGames > 0 && spin.rate() == 0 && spin.freeSpins + spin.scatterSpins == 0;
    };
    if (theme.main.id != SpecialTheme::AGE_OF_STEAM) {
        // Columns count from 0, so the wild symbol has to stand on the second reel.
        const auto wildWin = [=](const Spin& spin) {
            return smallWin(spin) && SpecialTheme::hasSymbol(spin.grid, 1, SlotTheme::WILD);
        };
        return {wildWin, bonusGame, nothing, bigWin, nothing, smallWin, nothing, nothing};
    }
    // Wins free spins while bonus symbols stand on the third and fourth reels without starting the
    // bonus game.
    const auto bothNearWins = [](const Spin& spin) {
        return spin.freeSpins > 0 && spin.bonusGames == 0 && SpecialTheme::hasSymbol(spin.grid, 2, SlotTheme::BONUS) &&
               SpecialTheme::hasSymbol(spin.grid, 3, SlotTheme::BONUS);
    };
    const auto scatterGame = [](const Spin& spin) { return spin.scatterSpins > 0 && spin.bonusGames == 0; };
    return {smallWin, bothNearWins, bonusGame, scatterGame, nothing, nothing, bigWin, nothing};
}

// Free spins return before the jackpot is tried, so they don't use up its chances. The theme's id
// in the names keeps the draws of the three machines apart, and free spins have a name of their
// own.
Spin drawSpecialSpin(Player& player, const SpecialTheme& theme, int lines, bool isFree) {
    Luck& luck = player.account.luck;
    const std::string name = std::to_string(theme.main.id);
    const auto roll = [&](std::mt19937& dice) { return theme.spin(dice, lines, isFree); };
    if (isFree) {
        // Wished free spins stay below the whole bet and win no further feature. With 20 lines the
        // first wish wants a rate of 1 to 19, the second takes 0 as well.
        const auto isModest = [=](const Spin& spin) { return !hasFeature(spin) && spin.rate() < lines; };
        return luck.draw<Spin>("free spins of theme " + name, roll,
                               {[=](const Spin& spin) { return isModest(spin) && spin.rate() > 0; }, isModest});
    }
    // The order matters: luck isn't asked for a player who can't win jackpots.
    if (canWinJackpots(player) && luck.strikes("jackpot of theme " + name, SPINS_A_JACKPOT, FIRST_JACKPOT_SPIN)) {
        return stopOnJackpot(theme, lines);
    }
    return luck.draw("spins of theme " + name, roll, listWishes(theme, lines));
}

// The columns count from 0 and ascend, and a symbol that stands twice in a column lists it once.
std::vector<uint8_t> listColumnsWith(const SlotTheme::Grid& grid, uint8_t symbol) {
    std::vector<uint8_t> columns;
    for (uint8_t column = 0; column < SlotTheme::COLUMNS; ++column) {
        if (SpecialTheme::hasSymbol(grid, column, symbol)) columns.push_back(column);
    }
    return columns;
}

// One spin can win both, and then both messages go out, free spins first.
void announceSteamFeatures(Player& player, const Spin& spin) {
    if (spin.freeSpins > 0) {
        MsgWinFreeSpin freeSpins;
        freeSpins.freeSpins = spin.freeSpins;
        freeSpins.columns = listColumnsWith(spin.grid, SlotTheme::SCATTER);
        player.send(std::move(freeSpins));
    }
    if (spin.bonusGames > 0) {
        MsgWinMiniGame bonusGame;
        bonusGame.miniGameValue = spin.bonusGames;
        bonusGame.columns = listColumnsWith(spin.grid, SlotTheme::BONUS);
        player.send(std::move(bonusGame));
    }
}

void onSpecialSpinShown(Player& player, const SpecialTheme& theme, const PlayedSpin& played) {
    const Spin& spin = *played.reels;
    const bool isSteam = theme.main.id == SpecialTheme::AGE_OF_STEAM;
    // INT64_MAX stands for the whole pool. Elsewhere a total bet of 2000 asks for 2,000,000 coins.
    if (hasJackpotLine(spin)) winJackpot(player, isSteam ? INT64_MAX : JACKPOT_MULTIPLE * played.totalBet);
    // Leaves here because the pick bonus draws its own prizes and needs no count noted.
    if (isSteam) return announceSteamFeatures(player, spin);
    // Notes one count for each bonus game, since each FreeGamesBonus takes one away. It has to
    // happen before the bonus game is created.
    for (int game = 0; game < spin.bonusGames; ++game)
        noteFreeGames(player.account, theme, theme.countFreeGames(spin.grid));
}

// The callbacks hold references to the themes, so the collection behind SpecialTheme::all() has to
// last as long as the server.
void addSpecialRooms(SampleServer& server) {
    for (const SpecialTheme& theme : SpecialTheme::all()) {
        Room room;
        room.themeId = room.resId = room.miniGameId = theme.main.id;
        room.levelLimit = theme.main.levelLimit;
        room.badge = BADGE_HOT;
        // Takes the last bet as the highest, so the list for a level has to ascend and must not be
        // empty.
        room.getMaxBet = [&theme](int32_t level) { return theme.main.betsAt(level).back() * SlotTheme::MAX_LINES; };
        room.describe = [&theme](Player& player) { describeSpecialRoom(player, theme); };
        room.spin = [&theme](Player& player, MsgStartSpin& request) {
            // The bet is ignored because the machine reckons in rates. Capturing by reference
            // relies on spinMachine drawing the spin before it returns.
            spinMachine(player, theme.main, request, [&](int lines, int64_t /*bet*/, bool isFree) {
                return drawSpecialSpin(player, theme, lines, isFree);
            });
        };
        server.addRoom(room);
        // The hook also reports the spins of other rooms, hence the comparison of ids.
        server.hooks.spinShown.add([&theme](Player& player, const PlayedSpin& played) {
            if (played.themeId == theme.main.id) onSpecialSpinShown(player, theme, played);
        });
    }
}

const bool registered = SampleServer::addSubsystem("special rooms", addSpecialRooms);

}  // namespace
