// The Viking theme: its door, its spins and its free spins.
#include <algorithm>

#include "messages/VikingMessages.h"
#include "server/SampleServer.h"
#include "server/Spins.h"
#include "server/viking/Viking.h"

namespace {

using Machine = VikingMachine;
using Spin = VikingMachine::Spin;

constexpr int32_t GAME_PLAY_VIKING = 2;
constexpr int32_t REFUSED = 1;
constexpr int64_t BIG_WIN = 5;  // times the bet

std::vector<uint8_t> toBytes(const Machine::Icons& icons) {
    std::vector<uint8_t> bytes;
    // The codes are joined without a separator: two icons M1 become the four bytes M1M1.
    for (const std::string& code : icons) bytes.insert(bytes.end(), code.begin(), code.end());
    return bytes;
}

std::vector<uint8_t> toBytes(const Machine::Grid& grid) {
    std::vector<uint8_t> bytes;
    for (const Machine::Icons& column : grid) {
        std::ranges::copy(toBytes(column), std::back_inserter(bytes));
        // Each column ends with a line break, the last one too.
        bytes.push_back('\n');
    }
    return bytes;
}

void tellStrips(Player& player) {
    MsgEnterSpeciThemeSelectiveReel replacements;
    for (int column = 0; column < Machine::COLUMNS; ++column) {
        MsgEnterSpeciThemeReel reel;
        reel.reelIndex = static_cast<int8_t>(column);
        reel.strip = toBytes(Machine::getStrip(column));
        player.send(std::move(reel));
        replacements.replaceCodes[column] = Machine::REPLACEMENTS[column];
    }
    player.send(std::move(replacements));
}

void tellPays(Player& player) {
    MsgPayTableInfo table;
    table.baseBet = Machine::BASE_BET;
    for (const Machine::Pay& pay : Machine::PAYS) {
        // The message has the highest count first, while pay.coins begins with three of a kind:
        // coins[2] is for five.
        table.icons[pay.code] = {pay.code, {{5, 0, pay.coins[2]}, {4, 0, pay.coins[1]}, {3, 0, pay.coins[0]}}};
    }
    table.icons[Machine::BONUS] = {Machine::BONUS, {{Machine::COLUMNS, 0, 0}}};
    player.send(std::move(table));
}

// The room is built when the answer arrives, with what is there by then.
void describeRoom(Player& player) {
    tellStrips(player);
    tellPays(player);
    tellChestGameLock(player);

    // What follows lets an interrupted stay go on: the bet, a scheme not yet chosen, the free
    // spins left and a pending bonus all come from the account.
    const auto& game = player.account.part<VikingGame>();
    MsgEnterSpeciThemeRet answer;
    answer.defaultBet = game.bet;
    for (const auto& scheme : Machine::SCHEMES) {
        answer.schemes.push_back({scheme.spins, scheme.lowMultiple, scheme.highMultiple});
    }
    answer.schemeToChoose = game.isSchemeToChoose;
    answer.freeSpinsTotal = game.freeSpinsTotal;
    answer.freeSpinsLeft = game.freeSpinsLeft;
    // A scheme is known by its number of spins, here and in answerScheme, so no two may have the
    // same; 0 means none.
    answer.selectedScheme = game.scheme ? game.scheme->spins : 0;
    answer.pools = player.server.part<VikingJackpots>().pools;
    answer.pendingBonus = game.bonus;
    answer.bets.assign(Machine::BETS.begin(), Machine::BETS.end());
    player.send(std::move(answer));
}

// Three of them below each other, all of which win: the game shows them as one.
bool hasBigIcon(const Spin& spin, const std::string& code) {
    return std::ranges::any_of(spin.lines, [&](const Machine::Line& line) {
        // Here icons is one column of the line, so three of a code spread over several columns do
        // not count.
        return std::ranges::any_of(line.icons, [&](const auto& icons) { return std::ranges::count(icons, code) >= 3; });
    });
}

// In the fixed order of luck a player soon sees all that the machine has.
Spin draw(Player& player, int64_t bet, bool isFree) {
    using Wish = std::function<bool(const Spin&)>;
    // The last column is not looked at, so this alone does not rule out a won bonus; the wishes
    // below test winsBonus as well.
    const auto isNearWin = [](const Spin& spin) {
        for (int column = 0; column < Machine::COLUMNS - 1; ++column) {
            if (!spin.shows(Machine::BONUS, column)) return false;
        }
        return true;
    };
    // Builds a wish for a win from least to most, both included. If M1 or the wild is named as the
    // big icon, that one has to show and the other must not.
    const auto wins = [=](int64_t least, int64_t most, const std::string& bigIcon = "") -> Wish {
        // The wish outlives this call, so it holds copies, also of the text that bigIcon refers
        // to.
        return [=](const Spin& spin) {
            // Measured at the base bet, so that the limits hold whatever the player stakes.
            const int64_t win = spin.getWin(Machine::BASE_BET);
            return win >= least && win <= most && !isNearWin(spin) && !spin.winsBonus &&
                   hasBigIcon(spin, "M1") == (bigIcon == "M1") &&
                   hasBigIcon(spin, Machine::WILD) == (bigIcon == Machine::WILD);
        };
    };
    constexpr int64_t SMALL =
        Machine::BASE_BET - 1;  // too small for the card gamble, whose first offer is the big win's
    constexpr int64_t BIG = BIG_WIN * Machine::BASE_BET;
    const Wish nothing = wins(0, 0);
    const Wish smallWin = wins(1, SMALL);
    const Wish nearMiss = [=](const Spin& spin) { return isNearWin(spin) && spin.lines.empty() && !spin.winsBonus; };
    const Wish freeSpins = [](const Spin& spin) {
        return spin.winsFreeSpins && spin.lines.size() == 1 && !spin.winsBonus;
    };
    const Wish bonus = [=](const Spin& spin) { return spin.winsBonus && spin.lines.empty() && !isNearWin(spin); };

    const auto roll = [=](std::mt19937& dice) { return Machine::spin(dice, isFree ? 0 : bet); };
    Luck& luck = player.account.luck;
    if (isFree) return luck.draw<Spin>("Viking free spins", roll, {smallWin, nothing, nothing, nothing});
    return luck.draw<Spin>("Viking spins", roll,
                           {smallWin, wins(1, SMALL, "M1"), wins(BIG, INT64_MAX, Machine::WILD), nearMiss, freeSpins,
                            bonus, bonus, nothing});
}

void refuseVikingSpin(Player& player, int32_t result) {
    MsgSpeciThemeSpinRet refusal;
    refusal.result = result;
    player.send(std::move(refusal));
}

void answerSpin(Player& player, MsgSpeciThemeSpin& request) {
    const auto& game = player.account.part<VikingGame>();
    const bool isFree = game.freeSpinsLeft > 0;
    // During free spins the bet in the request is ignored. Otherwise they could be won at a low
    // bet and played at a high one.
    const int64_t bet = isFree ? game.bet : request.bet;
    // No spin while a scheme waits to be chosen: a paid one would overwrite isSchemeToChoose in
    // countFreeSpins, and the free spins already won would be lost.
    if (player.account.themeId != Machine::THEME_ID || game.isSchemeToChoose ||
        std::ranges::count(Machine::BETS, bet) == 0) {
        return refuseVikingSpin(player, SPIN_NOT_POSSIBLE);
    }
    if (!isFree && player.account.coins < bet) {
        refuseVikingSpin(player, SPIN_OUT_OF_COINS);
        return tellOutOfCoins(player, bet - player.account.coins);
    }
    playVikingSpin(player, draw(player, bet, isFree), bet);
}

void answerScheme(Player& player, MsgSelectFreespin& request) {
    auto& game = player.account.part<VikingGame>();
    const auto scheme = std::ranges::find(Machine::SCHEMES, request.schemeFreeSpins, &Machine::Scheme::spins);
    MsgSelectFreespinRet answer;
    if (game.isSchemeToChoose && scheme != Machine::SCHEMES.end()) {
        game.isSchemeToChoose = false;
        // The scheme and freeSpinsLeft are set together here and run out together in
        // countFreeSpins. That has to stay so, as answerSpin knows a free spin by the one and
        // playVikingSpin by the other.
        game.scheme = *scheme;
        answer.freeSpins = game.freeSpinsLeft = game.freeSpinsTotal = scheme->spins;
    } else {
        answer.result = REFUSED;
    }
    player.send(std::move(answer));
}

// During free spins more of them come in the scheme that is in force.
void countFreeSpins(VikingGame& game, const Spin& spin, MsgSpeciThemeSpinRet& result) {
    if (!game.scheme) {
        game.isSchemeToChoose = spin.winsFreeSpins;
        return;
    }
    const int32_t added = spin.winsFreeSpins ? game.scheme->spins : 0;
    // The spin just played is taken off and the new ones are added. With a scheme of 10, 1 left
    // becomes 1 + 10 - 1 = 10, so even the last spin can prolong the game.
    result.freeSpinsLeft = game.freeSpinsLeft += added - 1;
    result.freeSpinsTotal = game.freeSpinsTotal += added;
    if (game.freeSpinsLeft > 0) return;
    // The result already holds the total, so the account's copy can be cleared.
    game.scheme.reset();
    game.freeSpinsTotal = 0;
}

void tellLines(Player& player, const Spin& spin, int64_t factor) {
    MsgSpeciThemeLineInfo info;
    int32_t rank = static_cast<int32_t>(spin.lines.size());  // the game shows the highest first
    for (const Machine::Line& line : spin.lines)
        info.lines.push_back({rank--, line.coins * factor, toBytes(line.icons)});
    player.send(std::move(info));
}

void addVikingRoom(SampleServer& server) {
    server.addRoom({.themeId = Machine::THEME_ID,
                    .resId = Machine::THEME_ID,
                    .gamePlay = GAME_PLAY_VIKING,
                    .describe = describeRoom});
    server.answerPlayer<MsgSpeciThemeSpin>(answerSpin);
    server.answerPlayer<MsgSelectFreespin>(answerScheme);
}

const bool registered = SampleServer::addSubsystem("Viking room", addVikingRoom);

}  // namespace

void tellVikingPools(Player& player) {
    MsgVikingPoolInfo info;
    info.pools = player.server.part<VikingJackpots>().pools;
    player.send(std::move(info));
}

// The order counts: the lines come first, and the answer ends the spin.
void playVikingSpin(Player& player, const Spin& spin, int64_t bet) {
    Account& account = player.account;
    auto& game = account.part<VikingGame>();
    // Read once, before countFreeSpins can clear the scheme: the last free spin has to count as
    // free to the end.
    const bool isFree = game.scheme.has_value();
    // One multiple for the whole spin. It goes into played.win and, through the factor of
    // tellLines, into each line.
    const int32_t multiple = isFree ? game.scheme->drawMultiple(account.luck.dice("Viking multiples")) : 1;
    // Taken before addExp, so that a rise can be seen at the end.
    const int32_t levelBefore = account.level;
    PlayedSpin played{Machine::THEME_ID, 1, bet, bet, isFree, isFree ? 0 : bet, 0, spin.getWin(bet) * multiple};
    player.server.hooks.spinDrawn(player, played);
    if (!isFree) {
        game.bet = bet;
        account.coins -= bet;
        addExp(player, played.exp, played.buffExp);
        Machine::feedPools(player.server.part<VikingJackpots>().pools, bet);
        tellVikingPools(player);
    }
    updateCoins(player);  // without the win, which the game adds itself
    // With 1'000 coins, a bet of 100 and a win of 300, the game is told 900 while the account goes
    // on to 1'200.
    account.coins += played.win;

    MsgSpeciThemeSpinRet result;
    // The multiple counts here: at a bet of 100, a win of 200 tripled to 600 is a big one.
    result.bigWin = played.win >= BIG_WIN * bet;
    result.winCoins = played.win;
    // 0 marks a paid spin; a free one with a multiple of 1 still says 1.
    result.freeSpinMultiple = isFree ? multiple : 0;
    result.bonusWon = spin.winsBonus;
    result.freeSpinWon = spin.winsFreeSpins;
    result.reelStops = spin.stops;
    result.layout = toBytes(spin.grid);
    // Has to run before the result is sent, as it fills in the free spins.
    countFreeSpins(game, spin, result);
    if (spin.winsBonus) game.bonus = VikingGame::BONUS_TO_CHOOSE;

    // The division comes first and drops a remainder, so a bet has to be a multiple of BASE_BET
    // for the lines to be exact.
    tellLines(player, spin, bet / Machine::BASE_BET * multiple);
    player.server.hooks.spinShown(player, played);
    player.send(std::move(result));
    player.server.hooks.spinEnded(player, played);
    if (account.level > levelBefore) player.server.hooks.levelReached(player, levelBefore);
}
