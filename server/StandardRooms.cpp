// The themes that share the standard room.
#include "messages/ThemeMessages.h"
#include "server/SampleServer.h"
#include "server/Spins.h"

namespace {

constexpr uint8_t BADGE_SPECIAL_WILDS = 4;

MsgThemSpcialIconInfo describeJackpot() {
    MsgThemSpcialIconInfo symbols;
    symbols.jackpotIconCount = SlotTheme::JACKPOT_SYMBOLS;
    symbols.jackpotBetMultiple = SlotTheme::JACKPOT_MULTIPLE;
    return symbols;
}

void addStandardRooms(SampleServer& server) {
    // The functions below keep a reference to the theme for as long as the server has the room. So
    // the loop must not copy, and the list from all() has to stay where it is.
    for (const SlotTheme& theme : SlotTheme::all()) {
        // The highest stake takes the last bet of the level as the largest and counts all lines: a
        // last bet of 1000 gives 25000.
        server.addRoom({
            .themeId = theme.id,
            .resId = theme.resId,
            .miniGameId = theme.miniGameId,
            .levelLimit = theme.levelLimit,
            .gemPrice = theme.gemPrice,
            .badge = theme.specialWildBet > 0 ? BADGE_SPECIAL_WILDS : uint8_t{0},
            .hasIntroduction = server.has(EXTRA_INTRODUCTIONS) && theme.id != 1,
            .getMaxBet = [&theme](int32_t level) { return theme.betsAt(level).back() * SlotTheme::MAX_LINES; },
            // The room is built when the answer arrives, with the strips and the pay table that are there by then.
            .describe =
                [&theme](Player& player) {
                    sendStrips(player, theme);
                    player.send(describeJackpot());
                    player.send(describeEntry(theme, player.account));
                },
            .spin = [&theme](Player& player, MsgStartSpin& request) { spinStandardMachine(player, theme, request); },
        });
    }
}

// Nobody reads this constant; initialising it is what registers the rooms.
const bool registered = SampleServer::addSubsystem("standard rooms", addStandardRooms);

}  // namespace

MsgEnterThemeReturn describeEntry(const SlotTheme& theme, const Account& account) {
    MsgEnterThemeReturn answer;
    answer.themeId = theme.id;
    answer.unlockLevel = theme.levelLimit;
    answer.maxLines = SlotTheme::MAX_LINES;
    answer.defaultLines = SlotTheme::MAX_LINES;
    answer.defaultBet = theme.bets.front();
    answer.bets = theme.betsAt(account.level);
    answer.specialWildBaseBet = theme.specialWildBet;
    // Free spins left over from an earlier visit replace the defaults, because spinMachine() will
    // play them with the lines and bet of the run whatever is requested. Three left from 10 lines
    // at 50 open the room with 10 lines, a bet of 50 and a freeCount of 3. The account is const,
    // so find() is used, which adds no empty run.
    if (const auto run = account.freeSpins.find(theme.id); run != account.freeSpins.end() && run->second.left > 0) {
        answer.defaultLines = static_cast<int16_t>(run->second.lines);
        answer.defaultBet = run->second.bet;
        answer.freeCount = run->second.left;
        // played is also the index of the next multiple: after two free spins it is 2, the third
        // entry.
        if (!theme.freeSpinMultiples.empty())
            answer.nextFreeSpinBetMultiple = theme.getFreeSpinMultiple(run->second.played);
    }
    for (const SlotTheme::Pay& pay : theme.pays) {
        answer.icons.push_back({pay.icon, {pay.rates.begin(), pay.rates.end()}});
    }
    return answer;
}

void sendStrips(Player& player, const SlotTheme& theme, int8_t reelType) {
    for (int column = 0; column < SlotTheme::COLUMNS; ++column) {
        MsgEnteThemeReel reel;
        reel.reelType = reelType;
        // Reels count from 1 in the message and from 0 in strips, so column 0 goes out as reel 1.
        reel.reelIndex = static_cast<uint8_t>(column + 1);
        reel.strip = theme.strips[column];
        player.send(std::move(reel));
    }
}
