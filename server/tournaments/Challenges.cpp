// The rankings by experience and by coins won, of the hour, the day and the week.
#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/RankMessages.h"
#include "server/Crowd.h"
#include "server/economy/Bag.h"
#include "server/economy/Events.h"
#include "server/Leaderboards.h"
#include "server/SampleServer.h"
#include "server/tournaments/Field.h"

namespace {

constexpr int32_t ONE_HOUR = 3600;
constexpr int32_t ONE_DAY = 24 * ONE_HOUR;

struct RankReward {
    uint8_t lastRank;
    int32_t coins;  // whole ones, of an hourly challenge
};
// The steps must ascend, because awardPeriod takes the first whose last rank isn't passed: rank 4
// skips the steps of 1, 2 and 3 and gets the 2500 of step 5.
constexpr RankReward RANK_REWARDS[] = {{1, 10000}, {2, 6000}, {3, 4000}, {5, 2500},
                                       {10, 1500}, {25, 800}, {50, 400}, {100, 200}};

struct ChallengePeriod {
    uint8_t expType;  // the coins' ranking has the next number
    int32_t seconds;
    int32_t firstEnd;  // seconds after the first login: nobody has to wait an hour to see a reward
    int32_t weight;    // of rewards and rivals

    // In seconds of the clock; 0 means that the period has not begun.
    int64_t end = 0;
    Field exp = {};
    Field coins = {};

    // Turns zero or negative once the end is reached, which is how endPeriods knows that a period
    // is due.
    int32_t getSecondsLeft() const { return static_cast<int32_t>(end - engine::Clock::nowSeconds()); }
    bool has(int rankType) const { return rankType == expType || rankType == expType + 1; }
    // Ask has() first: any type other than expType gets the coins' field.
    const Field& getField(int rankType) const { return rankType == expType ? exp : coins; }
};

// The first ends are chosen so that periods end together: the day after 18,240 seconds and the
// week after 191,040, both a whole number of hours after the hour's first end at 240.
struct ChallengePlan {
    ChallengePeriod hour{6, ONE_HOUR, 240, 1};
    ChallengePeriod day{8, ONE_DAY, 5 * ONE_HOUR + 240, 6};
    ChallengePeriod week{4, 7 * ONE_DAY, 2 * ONE_DAY + 5 * ONE_HOUR + 240, 30};
    // Whoever has spun since the server started. It isn't emptied between periods; who has no
    // score in one simply gets no place there.
    std::set<int64_t> participants;

    std::array<ChallengePeriod*, 3> getPeriods() { return {&hour, &day, &week}; }
};

struct WonChallenges {
    // Oldest first. They wait here unpaid until the player closes the box.
    std::vector<MsgGiveReward::RANK_REWARD_INFO_tag> rewards;
    size_t told = 0;  // so many of them stand in the box that he has yet to close
};

// Replaces both fields, and with them all scores, so the rewards of the old period must be settled
// before. The weight makes the best rivals aim at 2 million for the hour, 12 million for the day
// and 60 million for the week.
void beginPeriod(SampleServer& server, ChallengePeriod& period, int64_t end) {
    period.end = end;
    for (Field* field : {&period.exp, &period.coins}) {
        *field = Field(server.luck.dice("challenges"), getCrowd().size(), int64_t{2'000'000} * period.weight);
    }
}

// Begins periods on first use, so their time runs from the first call and not from the start of
// the server. endPeriods fetches the plan directly in order not to begin them.
ChallengePlan& getChallenges(SampleServer& server) {
    auto& plan = server.part<ChallengePlan>();
    for (ChallengePeriod* period : plan.getPeriods()) {
        if (period->end == 0) beginPeriod(server, *period, engine::Clock::nowSeconds() + period->firstEnd);
    }
    return plan;
}

void tellCycle(Player& player) {
    const ChallengePlan& plan = getChallenges(player.server);
    MsgRewardCycle cycle;
    // The week goes out as a time of the clock, the other two as seconds left.
    cycle.weeklyEndTime = static_cast<int32_t>(plan.week.end);
    cycle.dailyEndSeconds = plan.day.getSecondsLeft();
    cycle.hourlyEndSeconds = plan.hour.getSecondsLeft();
    player.send(std::move(cycle));
}

void greetWithChallenges(Player& player) {
    tellCycle(player);
    for (const ChallengePeriod* period : getChallenges(player.server).getPeriods()) {
        // Adding 0 turns the uint8_t into an int; without it the two elements would differ in type
        // and the list would not compile.
        for (const int rankType : {period->expType + 0, period->expType + 1}) {
            MsgNewRankLrewardConfig config;
            config.rankType = rankType;
            for (const auto& [rank, coins] : RANK_REWARDS)
                config.rules.push_back({rank, ITEM_COINS, coins * period->weight});
            player.send(std::move(config));
        }
    }
    // A box left open in an earlier session is gone, so its unpaid rewards may be announced again.
    player.account.part<WonChallenges>().told = 0;
}

void answerRanking(Player& player, MsgQueryRankListInfo& request) {
    enum { LAST_PART = 2, IGNORED = 3, MOST_PLACES = 100 };
    if (answerLeaderboard(player, request)) return;
    MsgRankListInfoReturn answer;
    answer.rankType = request.rankType;
    // Stays so unless one of the periods has the requested type.
    answer.status = IGNORED;
    for (const ChallengePeriod* period : getChallenges(player.server).getPeriods()) {
        if (!period->has(request.rankType)) continue;
        const auto add = [&](const Field::Standing& standing) {
            const bool isExp = request.rankType == period->expType;
            answer.ranks.push_back({.rank = static_cast<uint16_t>(standing.place),
                                    .orvId = standing.orvId,
                                    .coins = isExp ? 0 : standing.score,
                                    .exp = isExp ? standing.score : 0,
                                    .name = standing.name});
        };
        // An hourly challenge with 900 seconds left stands at 0.75. The first periods are cut
        // short and begin late on this scale: the hour with 240 seconds left starts at about 0.93,
        // so most rivals' wins already count.
        const double progress = 1 - static_cast<double>(period->getSecondsLeft()) / period->seconds;
        const auto standings = period->getField(request.rankType).getStandings(progress);
        answer.status = LAST_PART;
        answer.rankSize = static_cast<int32_t>(standings.size());
        Field::Standing own = Field::find(standings, player.account);
        // Without a score he is shown right behind the whole crowd.
        if (own.place == 0) own.place = static_cast<int32_t>(getCrowd().size()) + 1;
        // The player's own entry always comes first, whichever part of the list was requested.
        add(own);
        // From index 20 with a count of 50 in a list of 60 the end is 60. A start past the end
        // gives an empty part, and the loop lifts a negative start to 0.
        const int end = std::min(request.startIndex + std::min<int>(request.count, MOST_PLACES), answer.rankSize);
        for (int i = std::max<int>(request.startIndex, 0); i < end; ++i) add(standings[i]);
    }
    player.send(std::move(answer));
}

// A spin counts in all three periods at once. The field ignores a spin without points, so one that
// wins nothing leaves the coins' ranking as it was.
void scoreInChallenges(Player& player, const PlayedSpin& spin) {
    ChallengePlan& plan = getChallenges(player.server);
    plan.participants.insert(player.account.orvId);
    for (ChallengePeriod* period : plan.getPeriods()) {
        period->exp.score(player.account, spin.exp + spin.buffExp);
        period->coins.score(player.account, spin.win);
    }
}

// --- Rewards

void awardPeriod(Account& account, const ChallengePeriod& period) {
    for (const int rankType : {period.expType + 0, period.expType + 1}) {
        // A progress of 1 counts every win of the rivals, which gives the final standings even if
        // the tick comes late.
        const int32_t place = Field::find(period.getField(rankType).getStandings(1), account).place;
        const auto reward = std::ranges::find_if(RANK_REWARDS, [place](auto& step) { return place <= step.lastRank; });
        // Place 0 means no score. It has to be tested, since 0 would pass as within the first step
        // and earn the highest reward.
        if (place == 0 || reward == std::end(RANK_REWARDS)) continue;
        // The fourth of a day has 2500 * 6 = 15,000 before the event is applied.
        const int64_t coins = withEvent(account, HandlerEventsModule::ET_RANKING_AWARD, reward->coins * period.weight);
        account.part<WonChallenges>().rewards.push_back({rankType, place, ITEM_COINS, static_cast<int32_t>(coins)});
    }
}

void tellRewards(Player& player) {
    auto& won = player.account.part<WonChallenges>();
    // While a box is open no other is sent; rewards won meanwhile wait for the next.
    if (won.told > 0 || won.rewards.empty()) return;
    won.told = won.rewards.size();
    MsgGiveReward message;
    message.result = 1;
    message.rewards = won.rewards;
    player.send(std::move(message));
}

// Pays just the rewards that were shown. Newer ones stand behind them and stay, and a repeated
// request finds `told` at 0 and pays nothing.
void payRewards(Player& player, MsgGiveRewardRequest&) {
    auto& won = player.account.part<WonChallenges>();
    for (; won.told > 0; --won.told) {
        giveItem(player, won.rewards.front().itemId, won.rewards.front().itemCount);
        won.rewards.erase(won.rewards.begin());
    }
}

void endPeriods(SampleServer& server) {
    auto& plan = server.part<ChallengePlan>();
    for (ChallengePeriod* period : plan.getPeriods()) {
        if (period->end == 0 || period->getSecondsLeft() > 0) continue;
        // Must come before beginPeriod, which throws the standings away. Accounts are looked up by
        // id, not through the players the server is serving.
        for (const int64_t orvId : plan.participants) awardPeriod(server.accountOf(orvId), *period);
        // Skips periods that passed unnoticed, so that the new end lies ahead. An hour noticed on
        // time moves by 3600 seconds; noticed 4000 seconds late, -4000 / 3600 gives -1 and the end
        // moves by 2 * 3600.
        beginPeriod(server, *period,
                    period->end + int64_t{1 - period->getSecondsLeft() / period->seconds} * period->seconds);
        server.forEachPlayer(tellCycle);
    }
    // Runs on every tick, so rewards held back by an open box follow soon after it is closed.
    if (server.has(EXTRA_RANK_REWARDS)) server.forEachPlayer(tellRewards);
}

void addChallenges(SampleServer& server) {
    server.hooks.greet.add(greetWithChallenges);
    server.hooks.spinEnded.add(scoreInChallenges);
    server.hooks.tick.add([&server] { endPeriods(server); });
    server.answerPlayer<MsgQueryRankListInfo>(answerRanking);
    server.answerPlayer<MsgGiveRewardRequest>(payRewards);
}

const bool registered = SampleServer::addSubsystem("challenges", addChallenges);

}  // namespace
