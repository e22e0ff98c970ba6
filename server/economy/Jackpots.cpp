// A pool for every theme, into which a share of each bet goes. With the crowd about, pools grow and are won all the
// time.
#include "server/economy/Jackpots.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/JackpotMessages.h"
#include "server/Crowd.h"
#include "server/economy/Events.h"
#include "server/Levels.h"
#include "server/SampleServer.h"
#include "server/viking/Viking.h"

namespace {

// Its pools are kept in VikingJackpots, so those here leave it out.
constexpr int32_t THEME_WITH_OWN_JACKPOTS = 43;
constexpr int64_t SEED = 5'000'000;  // the house fills a pool up to this after a win
constexpr int64_t PERCENT_OF_BETS = 10;
constexpr int64_t NEWS_DELAY = 8;  // the winner's reels have stopped by then
constexpr int64_t CROWD_BETS_EVERY = 5;
constexpr int64_t CROWD_WINS_EVERY = 100;
constexpr int64_t LOBBY_HEARS_EVERY = 20;

struct Pool {
    int64_t coins = SEED;
    int64_t lastWinner = 0;
    int64_t lastWin = 0;
};

struct Jackpots {
    struct News {
        int64_t time;
        MsgCastJackpotReward win;
    };

    std::map<int32_t, Pool> pools;
    // In order of time, since each win is held for the same delay. spreadNews therefore stops at
    // the first that is not due.
    std::deque<News> news;
    std::optional<int64_t> begin;
    int64_t age = 0;  // in seconds, as far as the crowd has played
};

// A pool is made at its first use and starts with SEED coins.
Pool& poolOf(SampleServer& server, int32_t themeId) { return server.part<Jackpots>().pools[themeId]; }

// Theme 0 is the lobby.
bool hasPool(int32_t themeId) { return themeId != 0 && themeId != THEME_WITH_OWN_JACKPOTS; }

void tellPools(Player& player) {
    MsgThemeJackpotList list;
    for (const auto& [id, room] : player.server.getRooms()) {
        const auto& ownPools = player.server.part<VikingJackpots>().pools;
        // For the theme with jackpots of its own the largest of them is shown. For the others,
        // poolOf makes the pool if it is new, and from then on the crowd's bets raise it.
        list.jackpots.push_back({id, hasPool(id) ? poolOf(player.server, id).coins : std::ranges::max(ownPools)});
    }
    player.send(std::move(list));
}

void tellPool(Player& player) {
    if (!hasPool(player.account.themeId)) return;
    const Pool& pool = poolOf(player.server, player.account.themeId);
    MsgJackpotUpdate update;
    update.themeId = player.account.themeId;
    update.jackpotCoins = pool.coins;
    update.jackpotOwnerId = pool.lastWinner;
    update.lastJackpotReward = pool.lastWin;
    player.send(std::move(update));
}

// A win leaves the pool at once, but its news waits until the reels have stopped. An update in
// between would give the win away, so it is held back for that theme.
void tellPoolUnlessHeld(Player& player) {
    const auto& news = player.server.part<Jackpots>().news;
    if (std::ranges::none_of(news, [&](auto& held) { return held.win.themeId == player.account.themeId; }))
        tellPool(player);
}

void payOut(SampleServer& server, MsgCastJackpotReward win, int64_t fromPool) {
    Pool& pool = poolOf(server, win.themeId);
    // Only this share leaves the pool, and never below SEED: 8'000'000 less 2'000'000 leaves
    // 6'000'000, but less 7'000'000 it leaves 5'000'000.
    pool.coins = std::max(pool.coins - fromPool, SEED);
    pool.lastWinner = win.winnerAccountId;
    pool.lastWin = win.jackpotCoins;
    server.part<Jackpots>().news.push_back({engine::Clock::nowSeconds() + NEWS_DELAY, std::move(win)});
}

void spreadNews(SampleServer& server) {
    auto& news = server.part<Jackpots>().news;
    for (; !news.empty() && news.front().time <= engine::Clock::nowSeconds(); news.pop_front()) {
        server.forEachPlayer([&](Player& player) {
            // This must be tellPool: the news is still in the queue here, so tellPoolUnlessHeld
            // would keep silent.
            if (player.account.themeId == news.front().win.themeId) tellPool(player);
            // The news goes to players in every room, each with a copy of his own, while the new
            // state of the pool goes just to those in its theme.
            if (server.has(EXTRA_JACKPOTS)) player.send(MsgCastJackpotReward(news.front().win));
        });
    }
}

// In a room where somebody sees it, if there is one.
void letCrowdWin(SampleServer& server) {
    std::mt19937& dice = server.luck.dice("jackpots of the crowd");
    const CrowdPlayer& winner = *pickFromCrowd(dice, 1).front();
    MsgCastJackpotReward win;
    // The first room serves when nobody is at a theme with a pool, so there must be at least one.
    // Otherwise the last such player visited decides.
    win.themeId = server.getRooms().begin()->first;
    server.forEachPlayer([&win](Player& player) {
        if (hasPool(player.account.themeId)) win.themeId = player.account.themeId;
    });
    win.winnerAccountId = winner.orvId;
    win.winnerName = winner.name;
    // From 10 to 39 percent of the pool: with 5'000'000 in it, the win lies between 500'000 and
    // 1'950'000.
    win.jackpotCoins = poolOf(server, win.themeId).coins / 100 * static_cast<int64_t>(10 + dice() % 30);
    payOut(server, win, win.jackpotCoins);
}

void letCrowdPlay(SampleServer& server) {
    Jackpots& jackpots = server.part<Jackpots>();
    if (!jackpots.begin) jackpots.begin = engine::Clock::nowSeconds();
    // Keeps the age at the last tick, to see below which intervals have passed since.
    const int64_t before = std::exchange(jackpots.age, engine::Clock::nowSeconds() - *jackpots.begin);
    // Due when the age has crossed a multiple of the interval. From 4 to 5 seconds an interval of
    // 5 is due; from 4 to 11 it is due as well, but once, not twice. A late tick thus misses no
    // turn, though it may merge several.
    const auto isDue = [&](int64_t every) { return jackpots.age / every > before / every; };
    if (isDue(CROWD_BETS_EVERY)) {
        // Just the pools that have been made so far grow.
        for (auto& [id, pool] : jackpots.pools)
            pool.coins += static_cast<int64_t>(server.luck.dice("bets of the crowd")() % 200'000);
        server.forEachPlayer(tellPoolUnlessHeld);
    }
    if (isDue(LOBBY_HEARS_EVERY)) {
        server.forEachPlayer([](Player& player) {
            if (player.account.themeId == 0) tellPools(player);
        });
    }
    if (isDue(CROWD_WINS_EVERY)) letCrowdWin(server);
}

void addJackpots(SampleServer& server) {
    server.hooks.greetBeforeThemeList.add([](Player& player) {
        MsgIsNewJackpot rule;
        rule.newRuleOpen = 1;
        player.send(std::move(rule));
        tellPools(player);
    });
    server.hooks.entered.add([](Player& player, int32_t /*themeId*/) { tellPool(player); });
    server.hooks.left.add([](Player& player, int32_t /*themeId*/) { tellPools(player); });
    server.hooks.spinDrawn.add([](Player& player, PlayedSpin& spin) {
        // Free spins cost no bet and therefore feed no pool.
        if (spin.isFree || !hasPool(spin.themeId)) return;
        // A bet of 5'000 adds 500. The division rounds down, so a bet below 10 adds nothing.
        poolOf(player.server, spin.themeId).coins += spin.totalBet * PERCENT_OF_BETS / 100;
        tellPoolUnlessHeld(player);
    });
    server.hooks.tick.add([&server] {
        if (server.has(EXTRA_JACKPOTS)) letCrowdPlay(server);
        // Runs without the crowd too, as each win that payOut queues waits for it.
        spreadNews(server);
    });
}

const bool registered = SampleServer::addSubsystem("jackpots", addJackpots);

}  // namespace

bool canWinJackpots(const Player& player) {
    return player.server.has(EXTRA_JACKPOTS) && isOpen(FEATURE_JACKPOTS, player);
}

// The player must be at a theme with a pool here, for poolOf would make one for whatever number it
// gets. By default the most is so high that the whole pool is won.
int64_t winJackpot(Player& player, int64_t mostCoins, int64_t onTop) {
    Account& account = player.account;
    const int64_t fromPool = std::min(poolOf(player.server, account.themeId).coins, mostCoins);
    MsgCastJackpotReward win;
    win.themeId = account.themeId;
    win.winnerAccountId = account.orvId;
    win.winnerName = account.name;
    // The event raises both parts, but just fromPool is taken from the pool. With 6'000'000 in it,
    // at most 2'000'000 to win, 100'000 on top and a doubling event, he gets 4'200'000, and the
    // pool falls to SEED.
    win.jackpotCoins = withEvent(account, HandlerEventsModule::ET_THEME_JACKPOT, fromPool + onTop, account.themeId);
    // The win is passed as a copy, because its coins are still needed below.
    payOut(player.server, win, fromPool);
    account.coins += win.jackpotCoins;
    MsgJackpotReward reward;
    reward.jackpotCoins = win.jackpotCoins;
    player.send(std::move(reward));
    return win.jackpotCoins;
}
