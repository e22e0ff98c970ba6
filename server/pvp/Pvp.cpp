// The PvP rooms. A match goes on without the player: who has lost his line may come back, who has spent his credits may
// go and still win, and who goes with credits in hand forfeits.
#include <algorithm>
#include <list>

#include "engine/base/Clock.h"
#include "messages/PvpMessages.h"
#include "server/BonusGames.h"
#include "server/economy/Stars.h"
#include "server/Levels.h"
#include "server/pvp/Match.h"
#include "server/SampleServer.h"
#include "server/Spins.h"
#include "server/tournaments/RoundGifts.h"

namespace {

using Entry = MsgPvpRequestEnterRoomResult;

// One player's matches. He sits in at most one, while others he has left may still run. The list
// matters: seat points at an element, and adding or removing other matches doesn't move it.
struct PlayersMatches {
    std::list<Match> running;
    Match* seat = nullptr;  // the one he hasn't left
    bool isAway = false;    // from that one, since his line broke
    int64_t lastId = 0;
    std::vector<MsgNewPvpHistoryReturn::PVP_HISTORY_tag> history;  // the latest first
};

int64_t now() { return engine::Clock::nowMilliseconds(); }
// Rounds up, so a match with 1 ms to go still shows 1 second.
int32_t getSecondsLeft(const Match& match) { return static_cast<int32_t>((match.endsAt - now() + 999) / 1000); }
std::mt19937& getRivalsDice(Player& player) { return player.account.luck.dice("rivals in matches"); }

void tellRooms(Player& player) {
    MsgPvpRoomList list;
    for (const PvpRoom& room : PvpRoom::all()) {
        const int places = static_cast<int>(room.shares.size());
        auto& info = list.rooms.emplace_back();
        // This assignment replaces the whole entry, so the prizes have to be filled in after it.
        info = {room.id, room.themeId, room.buyIn, room.getPool(), room.minutes, places, room.starRank, room.level};
        for (int place = 1; place <= places; ++place) info.prizes[place - 1] = room.getPrize(place);
    }
    player.send(std::move(list));
}

void offerWayBack(Player& player) {
    auto& matches = player.account.part<PlayersMatches>();
    // Runs when the player is greeted. A seat still held at that point means his line broke, and
    // the flag is what lets judgeEntry take him back and makes spinMatch refuse him until he has
    // returned.
    matches.isAway = matches.seat != nullptr;
    if (!matches.seat || getSecondsLeft(*matches.seat) <= 0) return;
    MsgDownLinePvpRoom offer;
    offer.roomId = matches.seat->room->id;
    offer.remainSeconds = getSecondsLeft(*matches.seat);
    player.send(std::move(offer));
}

void tellScore(Player& player, const Seat& seat) {
    MsgPvpUpdateScore update;
    update.scores = seat.score;
    update.points = seat.credits;
    update.buffType = seat.buff;
    update.buffRate = seat.heat;
    update.freeSpinCount = seat.freeSpins;
    player.send(std::move(update));
}

// Needs a seat. It is handed over in enterMatch, and both ways of giving up the seat call
// endBonusContest. The score goes in as it is, without a buff's bonus and without moving the heat.
void scoreBonusGame(Player& player, int64_t score) {
    Seat& seat = player.account.part<PlayersMatches>().seat->player;
    seat.score += score;
    tellScore(player, seat);
}

// --- In and out

Entry::RESULT judgeEntry(Player& player, const PvpRoom* room) {
    const auto& matches = player.account.part<PlayersMatches>();
    if (!room || player.account.themeId != 0) return Entry::R_SYSTEM_ERROR;
    // Judged before level, stars and coins, because a returning player has paid already and may no
    // longer have the buy-in. He gets back only into the room he dropped out of.
    if (matches.seat) return matches.isAway && matches.seat->room == room ? Entry::R_ENTERED : Entry::R_ALREADY_IN_ROOM;
    if (!isOpen(FEATURE_PVP, player) || player.account.level < room->level) return Entry::R_LEVEL_TOO_LOW;
    if (getStarRank(player.account) < room->starRank) return Entry::R_STAR_RANK_TOO_LOW;
    return player.account.coins < room->buyIn ? Entry::R_NOT_ENOUGH_COINS : Entry::R_ENTERED;
}

void enterMatch(Player& player, MsgPvpRequestEnterRoom& request) {
    auto& matches = player.account.part<PlayersMatches>();
    const PvpRoom* room = PvpRoom::find(request.roomId);
    Entry answer;
    answer.result = judgeEntry(player, room);
    if (answer.result != Entry::R_ENTERED) return player.send(std::move(answer));
    // A seat that is still held here means a return, as judgeEntry refuses other entries with one.
    // So no buy-in is taken and the running match is kept with its score.
    if (matches.seat) {
        tellScore(player, matches.seat->player);  // only before the answer does the game show its fire or ice at once
    } else {
        player.account.coins -= room->buyIn;
        updateCoins(player);
        // The list's element is built in place and its address becomes the seat. Ids count up per
        // player, which closeMatch relies on to find the right match.
        matches.seat =
            &matches.running.emplace_back(*room, ++matches.lastId, player.account.orvId, now(), getRivalsDice(player));
    }
    matches.isAway = false;
    // Needed on a return as well as on a first entry, so that bonus games score into the match.
    beginBonusContest(player.account, room->themeId, scoreBonusGame);
    const Match& match = *matches.seat;
    answer.scores = match.player.score;
    answer.points = match.player.credits;
    answer.roomId = room->id;
    answer.bet = room->getBet();
    answer.lines = PvpRoom::LINES;
    answer.matchUid = match.id;
    answer.remainSeconds = getSecondsLeft(match);
    player.send(std::move(answer));

    MsgPvpUserList list;
    for (const Seat& rival : match.rivals) list.users.push_back({rival.orvId, rival.score, rival.credits, rival.buff});
    player.send(std::move(list));
    tellScore(player, match.player);
}

void closeMatch(PlayersMatches& matches, const Match& match, int32_t place, int32_t prize) {
    constexpr size_t KEPT = 30;
    // A match that was forfeited is dated by the moment he left, one that ran its course by its
    // planned end, even if it is closed later.
    matches.history.insert(matches.history.begin(),
                           {match.room->id, std::min(now(), match.endsAt) / 1000, place, prize, match.room->seats});
    // Without the min, resize would pad a short history with empty entries.
    matches.history.resize(std::min(matches.history.size(), KEPT));
    if (matches.seat == &match) matches.seat = nullptr;
    // This destroys the match that the parameter refers to, so it comes last, and the id is copied
    // into the lambda because the match can't be read once it is gone.
    matches.running.remove_if([id = match.id](const Match& other) { return other.id == id; });
}

void endMatch(Player& player, const Match& match, int32_t place) {
    // Everything the message needs is read from the match now, as closeMatch destroys it.
    MsgPvpEnd end;
    end.rank = place;
    end.rewardCoins = match.room->getPrize(place);
    end.matchUid = match.id;
    end.roomId = match.room->id;
    auto& matches = player.account.part<PlayersMatches>();
    // Has to come before closeMatch, which clears the seat. When a match he has left ends, the
    // contest of the one he sits in goes on.
    if (matches.seat == &match) endBonusContest(player.account);
    closeMatch(matches, match, place, end.rewardCoins);
    player.account.coins += end.rewardCoins;
    player.send(std::move(end));
    updateCoins(player);
}

void quitMatch(Player& player, MsgPvpQuitRoom&) {
    endBonusContest(player.account);
    // The seat is cleared first, so endMatch doesn't end the contest a second time.
    Match* match = std::exchange(player.account.part<PlayersMatches>().seat, nullptr);
    // With credits in hand he is put in last place, which has no share in any of the rooms: room 1
    // has 8 seats and 3 shares. With none left the match stays in the running list, and
    // goOnWithMatches ends it with his true place.
    if (match && match->player.credits > 0) endMatch(player, *match, match->room->seats);
}

// --- Spins

// In the fixed order he catches fire, loses it, turns to ice, breaks it, and wins free spins and a bonus game.
SlotTheme::Spin drawSpin(Player& player, const PvpRoom& room) {
    using Spin = SlotTheme::Spin;
    const auto win = [](const Spin& spin) {
        // A rate counts in line bets, so dividing by the lines gives whole total bets. The range
        // of 2 to 4 makes each such win count as a big one for the heat.
        const int64_t bets = spin.rate() / PvpRoom::LINES;
        return bets >= 2 && bets < 5 && spin.freeSpins + spin.bonusGames == 0;
    };
    const auto loss = [](const Spin& spin) { return spin.rate() == 0 && spin.freeSpins == 0; };
    const auto freeSpins = [](const Spin& spin) { return spin.freeSpins > 0 && spin.rate() == 0; };
    const auto bonus = [](const Spin& spin) { return spin.bonusGames > 0 && spin.freeSpins == 0; };
    // From a fresh seat the second win lights the fire and the third earns its bonus. Two losses
    // put it out, three more bring the ice, the sixth earns the ice bonus, and the win after it
    // breaks the ice. Changing the limits in Seat::changeHeat means going through this list again.
    return player.account.luck.draw<Spin>(
        "spins in matches", [&](std::mt19937& dice) { return spinInMatch(room, dice); },
        {win, win, win, loss, loss, loss, loss, loss, loss, win, freeSpins, win, loss, loss, bonus});
}

void spinMatch(Player& player, MsgPvpStartSpin&) {
    const auto& matches = player.account.part<PlayersMatches>();
    // A player whose line broke must enter the room again before he may spin, though the seat is
    // still his.
    Match* match = matches.isAway ? nullptr : matches.seat;
    const std::optional<NextSpin> next = player.server.takeNextSpin();
    MsgPvpStartSpinReturn result;
    if (!match || !match->player.canSpin() || (next && next->refusal != 0)) {
        result.result = SPIN_NOT_POSSIBLE;
        result.freeSpinCount = match ? match->player.freeSpins : 0;
        return player.send(std::move(result));
    }
    const PvpRoom& room = *match->room;
    Seat& seat = match->player;
    const SlotTheme::Spin spin = next ? next->play(room.getTheme(), PvpRoom::LINES) : drawSpin(player, room);
    MsgPvpBuffAddScore bonus;
    // Read before play, which may end or change the buff: the message has to name the one that
    // gave the bonus.
    bonus.buffType = seat.buff;
    bonus.addScore = seat.play(room, spin);
    // The plain win without the buff's part, which goes out in a message of its own further down.
    result.addScores = spin.rate() * room.getBet();
    result.freeSpinCount = seat.freeSpins;
    for (int game = 0; game < spin.bonusGames; ++game) {
        awardBonusGame(player.account, {room.themeId, PvpRoom::LINES, room.getBet()});
    }
    // Counted after the awards, so that the games just won are included.
    result.bonusGameCount = countBonusGames(player.account, room.themeId);
    result.rows = SlotTheme::ROWS;
    result.columns = SlotTheme::COLUMNS;
    result.icons = describe(spin.grid);
    player.send(std::move(result));
    for (const auto& win : spin.wins) {
        MsgPvpSpinRewardLineReturn line;
        static_cast<RewardLine&>(line) = describe(win, room.getBet());
        player.send(std::move(line));
    }
    // Closes the list of lines, and is sent even when the spin has won nothing.
    MsgPvpSpinRewardLineReturn last;
    last.isLast = true;
    player.send(std::move(last));
    if (bonus.addScore > 0) player.send(std::move(bonus));
    tellScore(player, seat);
}

void goOnWithMatches(Player& player) {
    auto& matches = player.account.part<PlayersMatches>();
    for (auto next = matches.running.begin(); next != matches.running.end();) {
        // The iterator moves on before the match is handled, because endMatch may erase that
        // element; the other iterators of a list stay valid.
        Match& match = *next++;
        // Rivals play on in every running match, but he hears of them only for the one he is
        // sitting in with his line up.
        for (const Seat* rival : match.playRivals(now(), getRivalsDice(player))) {
            if (&match != matches.seat || matches.isAway) continue;
            MsgPvpUpdateOtherScore update;
            update.orvId = rival->orvId;
            update.scores = rival->score;
            update.points = rival->credits;
            update.buffType = rival->buff;
            player.send(std::move(update));
        }
        // The rivals have had their turn above before the end is judged, since getPlace compares
        // the scores as they stand.
        if (now() < match.endsAt) continue;
        // Only matches that reach their end count as finished rounds; a forfeit in quitMatch goes
        // straight to endMatch.
        countFinishedRound(player.account);
        endMatch(player, match, match.getPlace());
    }
}

void tellHistory(Player& player, MsgPvpHistory&) {
    MsgNewPvpHistoryReturn answer;
    answer.history = player.account.part<PlayersMatches>().history;
    player.send(std::move(answer));
}

void addPvp(SampleServer& server) {
    server.hooks.greetBeforeThemeList.add(offerWayBack);
    server.hooks.greet.add(tellRooms);
    // The tick alone moves rivals and ends matches on time; a player's own spin does neither.
    server.hooks.tick.add([&server] { server.forEachPlayer(goOnWithMatches); });
    server.answerPlayer<MsgPvpRequestEnterRoom>(enterMatch);
    server.answerPlayer<MsgPvpStartSpin>(spinMatch);
    server.answerPlayer<MsgPvpQuitRoom>(quitMatch);
    server.answerPlayer<MsgPvpHistory>(tellHistory);
}

// Initialising this constant is what registers the subsystem, as a side effect at start-up.
const bool registered = SampleServer::addSubsystem("pvp", addPvp);

}  // namespace
