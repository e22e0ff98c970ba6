// The ranking of the daily tournament, its prizes, and its rewards for points.
#include "server/pvp/DailyRanks.h"

#include <algorithm>
#include <set>

#include "engine/base/Clock.h"
#include "messages/DailyPvpMessages.h"
#include "server/Crowd.h"
#include "server/SampleServer.h"

namespace {

using Rank = MsgShowDailyPvpRankRet::PLAYER_DAILY_PVP_RANKINFO_tag;
using Award = MsgIntegralAwardInfoRet::INTEGRAL_AWARD_INFO_tag;

constexpr int64_t DAY = 120'000;  // milliseconds
constexpr size_t RIVALS = 119;
constexpr int64_t FIRST_POOL = 10'000'000;
// Of the pool, in ten-thousandths.
constexpr int64_t SHARES[] = {2500, 1500, 1000, 800, 600, 500, 400, 350, 300, 250,
                              230,  220,  200,  190, 180, 170, 160, 155, 150, 145};
// The position in this table, counted from 1, is the reward's id, and claimedRewards stores those
// ids. Inserting or reordering entries would change what a claimed id means during a running day.
constexpr struct {
    int64_t points;
    int64_t coins;
} REWARDS[] = {{5'000, 2'500},       {50'000, 20'000},       {250'000, 100'000},
               {1'000'000, 400'000}, {5'000'000, 2'000'000}, {25'000'000, 10'000'000}};

// The crowd player is only pointed to, not owned, so he must outlive the day.
struct Rival {
    const CrowdPlayer* player;
    int64_t finalPoints;  // he gathers them evenly
};

struct Day {
    int64_t endsAt = 0;
    int64_t points = 0;
    int64_t pool = FIRST_POOL;
    std::vector<Rival> rivals;
    std::set<int16_t> claimedRewards;
};

// Today is empty before the first day and after one that ended while the player was out of the
// room. At most one prize waits in unclaimed; endDayInTime pays an older one before it stores the
// next.
struct PlayersDays {
    std::optional<Day> today;
    bool isInRoom = false;
    std::optional<MsgDailyPvpRankAward> unclaimed;
    std::vector<MsgHisDailyPvpRankAwardRet::HISDAILY_PVP_AWARDINFO_tag> history;  // the latest first
};

int64_t timeNow() { return engine::Clock::nowMilliseconds(); }
// Ranks count from 1. Rank 20 still has a share, and from 21 on it is 0, which endDayInTime takes
// as no prize.
int64_t getShare(int rank) { return rank <= std::ssize(SHARES) ? SHARES[rank - 1] : 0; }
// Multiplies before dividing, since a share divided by 10000 first would be cut to 0. Rank 1 in a
// pool of 10'000'000 gets 2'500'000.
int64_t getPrize(const Day& day, int rank) { return day.pool * getShare(rank) / 10000; }

// Replaces whatever day was there, so the old one must have been taken out first if it is still
// needed.
void beginDay(Account& account) {
    std::mt19937& dice = account.luck.dice("rivals of the day");
    Day& day = account.part<PlayersDays>().today.emplace();
    day.endsAt = timeNow() + DAY;
    for (const CrowdPlayer* rival : pickFromCrowd(dice, RIVALS)) {
        // Strength runs from 1 to 100, and squaring it keeps strong rivals rare: strength 50 gives
        // 70'000 points, strength 100 gives 280'000.
        const int64_t strength = 1 + dice() % 100;
        day.rivals.push_back({rival, strength * strength * 28});
    }
}

// The best first, the player among them.
std::vector<Rank> rankDay(const Account& account, const Day& day) {
    // The tenth added gives rivals points from the first moment and carries them to 110 percent of
    // finalPoints. A rival with 280'000 starts at 28'000 and ends at 308'000. The cap matters
    // because the tick that closes a day comes after its end, and rivals must not grow meanwhile.
    const int64_t passed = std::min(timeNow() - (day.endsAt - DAY), DAY) + DAY / 10;
    std::vector<Rank> ranks;
    for (const Rival& rival : day.rivals) {
        // Dividing and multiplying by 100 rounds down to whole points, as points are kept in
        // hundredths.
        ranks.push_back({0, rival.player->orvId, rival.finalPoints * passed / DAY / 100 * 100, rival.player->name, 0});
    }
    // The player goes in last and the sort is stable, so on equal points he stands below the
    // rivals.
    ranks.push_back({0, account.orvId, day.points, account.name, 0});
    std::ranges::stable_sort(ranks, std::greater(), &Rank::points);
    for (int16_t rank = 1; Rank & player : ranks) {
        player.prizeShare = getShare(rank);
        player.rank = rank++;
    }
    return ranks;
}

// Returns an index from 0, so the rank is one more. The list has to come from rankDay for the same
// account, which puts him in it.
int findPlayer(const std::vector<Rank>& ranks, const Account& account) {
    return static_cast<int>(std::ranges::find(ranks, account.orvId, &Rank::accountId) - ranks.begin());
}

void tellRanks(Player& player, const Day& day, int8_t page) {
    constexpr int SHOWN = 3;
    const std::vector<Rank> ranks = rankDay(player.account, day);
    const int count = static_cast<int>(ranks.size());
    // Page 0 starts one place above the player and is held inside the list. With 120 entries,
    // index 0 gives 0, index 50 gives 49 and index 119 gives 117. Other pages show the top three.
    // The clamp needs at least three entries.
    const int first = page == 0 ? std::clamp(findPlayer(ranks, player.account) - 1, 0, count - SHOWN) : 0;
    MsgShowDailyPvpRankRet answer;
    answer.rankType = page;
    answer.pool = day.pool;
    answer.statValue = count;
    answer.endSeconds = static_cast<int32_t>((day.endsAt - timeNow()) / 1000);
    answer.ranks.assign(ranks.begin() + first, ranks.begin() + first + SHOWN);
    player.send(std::move(answer));
}

// Nobody asks for the first three, so they come with the neighbours.
void answerRanks(Player& player, MsgShowDailyPvpRank& request) {
    const auto& today = player.account.part<PlayersDays>().today;
    if (!today) return;
    tellRanks(player, *today, request.rankType);
    if (request.rankType == 0) tellRanks(player, *today, 1);
}

void tellLeader(Player& player, const Day& day) {
    const Rank leader = rankDay(player.account, day).front();
    MsgCastRankInfo news;
    news.ranks.push_back({leader.rank, leader.points, getPrize(day, leader.rank), leader.name});
    player.send(std::move(news));
}

void tellRules(Player& player, MsgDailyPvpRankAwardRule&) {
    MsgDailyPvpRankAwardRuleRet answer;
    for (uint8_t rank = 1; const int64_t share : SHARES) answer.rules.push_back({rank++, share});
    player.send(std::move(answer));
}

// --- Rewards for points

enum AwardState : int8_t { INCOMPLETE = 0, CLAIMED = 1, AVAILABLE = 2 };

// Works without a day too, and then every reward is incomplete. The claimed ids are looked up only
// once a reward is reached, which implies that there is a day to look in.
std::vector<Award> listRewards(const std::optional<Day>& day) {
    std::vector<Award> awards;
    for (int16_t id = 1; const auto& reward : REWARDS) {
        const bool isReached = day && day->points >= reward.points;
        awards.push_back({id, reward.points, reward.coins,
                          !isReached                         ? INCOMPLETE
                          : day->claimedRewards.contains(id) ? CLAIMED
                                                             : AVAILABLE});
        ++id;
    }
    return awards;
}

void tellRewards(Player& player, MsgIntegralAwardInfo&) {
    MsgIntegralAwardInfoRet answer;
    answer.awards = listRewards(player.account.part<PlayersDays>().today);
    player.send(std::move(answer));
}

// Pays all rewards that are due in one go. With 260'000 points and nothing claimed, these are the
// first three, 122'500 in all. An available reward exists only within a day, so today is set where
// it is dereferenced. With nothing due, the answer still goes out, with 0 coins.
void giveRewards(Player& player, MsgGiveIntegralAward&) {
    auto& today = player.account.part<PlayersDays>().today;
    MsgGiveIntegralAwardRet answer;
    for (Award award : listRewards(today)) {
        if (award.state != AVAILABLE) continue;
        today->claimedRewards.insert(award.awardId);
        award.state = CLAIMED;
        answer.claimCoins += award.secondAmount;
        answer.awards.push_back(award);
    }
    player.account.coins += answer.claimCoins;
    player.send(std::move(answer));
    updateCoins(player);
}

// --- The end of a day

void givePrize(Player& player) {
    // Taking the prize out before paying makes a second request find nothing.
    const auto prize = std::exchange(player.account.part<PlayersDays>().unclaimed, std::nullopt);
    if (!prize) return;
    player.account.coins += prize->coins;
    updateCoins(player);
}

// Sends a copy and leaves the prize in place, so it is offered again at each greeting until
// givePrize collects it.
void offerPrize(Player& player) {
    if (auto prize = player.account.part<PlayersDays>().unclaimed) player.send(std::move(*prize));
}

void endDayInTime(Player& player) {
    constexpr size_t KEPT = 30;
    auto& days = player.account.part<PlayersDays>();
    if (!days.today || timeNow() < days.today->endsAt) return;
    // The finished day is moved out first, because beginDay would overwrite it, while the ranking
    // and the prize below still need it.
    const Day day = *std::exchange(days.today, std::nullopt);
    if (days.isInRoom) beginDay(player.account);
    // A day without points leaves no history and no prize. The check comes after beginDay, so an
    // idle player in the room still gets his next day.
    if (day.points == 0) return;
    const int rank = findPlayer(rankDay(player.account, day), player.account) + 1;
    const int64_t prize = getPrize(day, rank);
    days.history.insert(days.history.begin(), {0, day.points, prize, static_cast<int32_t>(day.endsAt / 1000)});
    // The minimum keeps the list from being padded with empty entries. Once there are 31, the
    // oldest at the back drops out.
    days.history.resize(std::min(days.history.size(), KEPT));
    if (prize == 0) return;
    // Must precede the emplace below, which would otherwise wipe out a prize not yet collected.
    givePrize(player);  // of the day before
    days.unclaimed.emplace();
    days.unclaimed->rank = rank;
    days.unclaimed->coins = prize;
    offerPrize(player);
}

void tellPastDays(Player& player, MsgHisDailyPvpRankAward&) {
    MsgHisDailyPvpRankAwardRet answer;
    answer.history = player.account.part<PlayersDays>().history;
    player.send(std::move(answer));
}

void tellPool(Player& player) {
    const auto& today = player.account.part<PlayersDays>().today;
    MsgUpdateDailyPvpTotalPool update;
    update.totalPool = today ? today->pool : FIRST_POOL;
    player.send(std::move(update));
}

void addDailyRanks(SampleServer& server) {
    // A login starts outside the room, even if the last stay ended without a leave request.
    // Otherwise new days would go on beginning for a player who is elsewhere. A running day and
    // its points are kept.
    server.hooks.loggingIn.add([](Account& account) { account.part<PlayersDays>().isInRoom = false; });
    server.hooks.greet.add(tellPool);
    server.hooks.greet.add(offerPrize);
    server.hooks.tick.add([&server] { server.forEachPlayer(endDayInTime); });
    server.answerPlayer<MsgShowDailyPvpRank>(answerRanks);
    server.answerPlayer<MsgDailyPvpRankAwardRule>(tellRules);
    server.answerPlayer<MsgIntegralAwardInfo>(tellRewards);
    server.answerPlayer<MsgGiveIntegralAward>(giveRewards);
    server.answerPlayer<MsgHisDailyPvpRankAward>(tellPastDays);
    server.answerPlayer<MsgGiveDailyPvpRankAward>([](Player& player, auto&) { givePrize(player); });
}

const bool registered = SampleServer::addSubsystem("daily tournament ranks", addDailyRanks);

}  // namespace

// Coming back during a running day continues it with its points and rivals. A new one begins here
// only if there is none.
void joinDay(Player& player) {
    auto& days = player.account.part<PlayersDays>();
    days.isInRoom = true;
    if (!days.today) beginDay(player.account);
}

// The day itself runs on. When its time is up, endDayInTime settles it but, with the flag cleared,
// begins no other.
void leaveDay(Player& player) {
    player.account.part<PlayersDays>().isInRoom = false;
    tellPool(player);
}

void addToDay(Player& player, int64_t points, int64_t betCoins) {
    auto& today = player.account.part<PlayersDays>().today;
    if (!today) return;
    // Tested before the points are added, so the leader is announced with the player's first
    // points of the day and not again once he has some. A spin without points still feeds the pool
    // below.
    if (today->points == 0 && points > 0) tellLeader(player, *today);
    today->points += points;
    today->pool += betCoins;
}
