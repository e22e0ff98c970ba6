// Rounds of some minutes, one after the other. Whatever a player wins in one of a tournament's themes is his score.
#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/TournamentMessages.h"
#include "server/SampleServer.h"
#include "server/tournaments/Field.h"
#include "server/tournaments/RoundGifts.h"

namespace {

// A row holds for the places after the row before it, up to its lastPlace. The rows must therefore
// stand in rising order: getPrize takes the first that fits, and tellPrizes builds its ranges from
// them.
struct PrizeShare {
    int32_t lastPlace;
    int32_t permille;  // of the pool, for each place
};
// Over all 15 places the shares add up to 1000: 250 + 160 + 110 + 2 * 70 + 5 * 44 + 5 * 24.
// Whoever changes a row has to keep that sum.
constexpr PrizeShare PRIZE_SHARES[] = {{1, 250}, {2, 160}, {3, 110}, {5, 70}, {10, 44}, {15, 24}};
constexpr int32_t PRIZE_PLACES = std::end(PRIZE_SHARES)[-1].lastPlace;
constexpr size_t LONGEST_HISTORY = 30;
constexpr int32_t PLAYERS_PATIENCE = 3;  // the end of a round interrupts him, so by chance luck they are longer

// The fields without a default are filled by position from TournamentPlan, so their order counts
// there. The last three belong to a single round, and prepareRound replaces them.
struct TimedTournament {
    int64_t id;
    int32_t seconds;
    int32_t pause;
    // Negative when the first round is to be under way already: -5 gives a round that began five
    // seconds ago.
    int32_t firstStart;  // seconds after somebody first cared
    int64_t basePool;
    std::vector<int32_t> themeIds;

    int64_t start = 0;  // of the round that runs, or of the next
    Field field = {};
    std::map<int64_t, int32_t> lastThemes = {};  // by who has scored

    int64_t getPassed() const { return engine::Clock::nowSeconds() - start; }
    // Looks for no end. That is enough right after getTournaments, which replaces each round whose
    // time is up; without that call an ended round would still count as running.
    bool isRunning() const { return getPassed() >= 0; }
    std::vector<Field::Standing> getStandings() const {
        return field.getStandings(static_cast<double>(getPassed()) / seconds);
    }
    // A tenth of all that is won goes into it.
    int64_t getPool(const std::vector<Field::Standing>& standings) const {
        int64_t pool = basePool;
        // The division comes first and rounds each score down: 12'345 adds 1'200, and 999 adds
        // nothing.
        for (const auto& standing : standings) pool += standing.score / 1000 * 100;
        return pool;
    }
};

struct TournamentPlan {
    std::vector<TimedTournament> tournaments = {{101, 120, 20, -5, 800'000, {1, 2, 43, 4, 5}},
                                                {102, 60, 30, -25, 1'500'000, {3, 44, 6, 7}},
                                                {103, 120, 40, 40, 4'000'000, {45, 46, 8, 9}}};
    bool hasBegun = false;
};

struct TournamentRecord {
    std::vector<MsgTournamentsQueryHistoryAck::TOURNAMENTS_HISTERY_INFO_tag> history;  // the oldest first
    int32_t wins = 0;
    int64_t coins = 0;
    std::vector<MsgTournamentsPrizeNodify> unpaid;
};

int64_t getPrize(int64_t pool, int32_t place) {
    // Places count from 1; a 0 would take the first row. Place 4 in a pool of 801'200 meets the
    // row {5, 70}, which makes 56'084, cut to 56'000.
    for (const PrizeShare& share : PRIZE_SHARES) {
        if (place <= share.lastPlace) return pool * share.permille / 1000 / 100 * 100;
    }
    return 0;
}

void prepareRound(SampleServer& server, TimedTournament& tournament, int64_t start) {
    std::mt19937& dice = server.luck.dice("timed tournaments");
    const size_t rivals = 28 + dice() % 20;
    tournament.start = start;
    tournament.field = Field(dice, rivals, server.luck.isFixed() ? 150'000 : 5'000 * tournament.seconds);
    // Who has scored is forgotten here, so a round that is over has to go through settleRound
    // first.
    tournament.lastThemes.clear();
}

void settleRound(SampleServer& server, const TimedTournament& tournament) {
    // The 1 stands for the whole round, so the final ranking does not depend on how late the
    // settling comes.
    const auto standings = tournament.field.getStandings(1);
    // Only those who have scored are in here. A player who just entered gets neither a prize nor a
    // line in his history.
    for (const auto& [orvId, themeId] : tournament.lastThemes) {
        Account& account = server.accountOf(orvId);
        auto& record = account.part<TournamentRecord>();
        MsgTournamentsPrizeNodify prize;
        prize.rank = Field::find(standings, account).place;
        prize.prizeCoins = getPrize(tournament.getPool(standings), prize.rank);
        prize.themeId = themeId;
        prize.durationSeconds = tournament.seconds;
        countFinishedRound(account);
        if (record.history.size() == LONGEST_HISTORY) record.history.erase(record.history.begin());
        record.history.push_back({server.findRoom(themeId)->resId, prize.prizeCoins, prize.rank,
                                  static_cast<int32_t>(tournament.start + tournament.seconds)});
        if (prize.prizeCoins == 0) continue;
        ++record.wins;
        record.coins += prize.prizeCoins;
        record.unpaid.push_back(prize);
    }
}

// As they stand now.
std::vector<TimedTournament>& getTournaments(SampleServer& server) {
    // Rounds are settled nowhere else: one that is over is settled and replaced at the first call
    // after its end, whoever makes it.
    auto& plan = server.part<TournamentPlan>();
    // The flag is set in the same step in which it is read, so the themes are sifted and the
    // seconds stretched just once. A second stretch would turn 360 seconds into 1'080.
    if (!std::exchange(plan.hasBegun, true)) {
        for (TimedTournament& tournament : plan.tournaments) {
            std::erase_if(tournament.themeIds, [&](int32_t id) { return !server.findRoom(id); });
            // Has to come before prepareRound, which reckons with the seconds.
            if (!server.luck.isFixed()) tournament.seconds *= PLAYERS_PATIENCE;
            prepareRound(server, tournament, engine::Clock::nowSeconds() + tournament.firstStart);
        }
        std::erase_if(plan.tournaments, [](const auto& tournament) { return tournament.themeIds.empty(); });
    }
    for (TimedTournament& tournament : plan.tournaments) {
        // This also passes over a tournament in its pause, when getPassed is negative.
        if (tournament.getPassed() < tournament.seconds) continue;
        settleRound(server, tournament);
        const int64_t cycle = tournament.seconds + tournament.pause;
        // Goes on by whole cycles, so the timetable holds even if nobody has asked for long. With
        // 120 seconds and a pause of 20, 125 seconds passed give (125 + 20) / 140 = 1 and a start
        // 15 seconds ahead; 300 give 2 and a round that began 20 seconds ago. Either way the new
        // round is not over yet, so one pass is enough.
        prepareRound(server, tournament,
                     tournament.start + (tournament.getPassed() + tournament.pause) / cycle * cycle);
    }
    return plan.tournaments;
}

TimedTournament* findTournamentOfTheme(SampleServer& server, int32_t themeId) {
    for (TimedTournament& tournament : getTournaments(server)) {
        if (std::ranges::count(tournament.themeIds, themeId)) return &tournament;
    }
    return nullptr;
}

// --- What a player is told

auto describeRound(const TimedTournament& tournament, const Account& account) {
    const auto standings = tournament.getStandings();
    const auto passed = static_cast<int32_t>(tournament.getPassed());
    return MsgTournamentsUpdateRoundInfo::TOURNAMENTS_UPDATE_ROUND_INFO_tag{
        .roundId = tournament.id,
        .prizePool = tournament.getPool(standings),
        .playerCount = static_cast<int32_t>(standings.size()),
        .roundValue = PRIZE_PLACES,
        .secondsLeft = tournament.isRunning() ? tournament.seconds - passed : 0,
        .durationSeconds = tournament.seconds,
        .refreshSeconds = 5,
        .myPlace = Field::find(standings, account).place};
}

void tellTournaments(Player& player) {
    MsgTournamentsListAck list;
    MsgTournamentsUpdateRoundInfo rounds;
    for (const TimedTournament& tournament : getTournaments(player.server)) {
        list.tournaments[tournament.id] = {tournament.id, tournament.themeIds};
        rounds.rounds.push_back(describeRound(tournament, player.account));
    }
    player.send(std::move(list));
    player.send(std::move(rounds));
}

// He and his two neighbours, the worst first. Between two rounds the last ranking stands.
void tellNeighbours(Player& player, const TimedTournament& tournament) {
    constexpr int LINES = 3;
    if (!tournament.isRunning()) return;
    auto standings = tournament.getStandings();
    MsgTournamentsUpdateRoundRank answer;
    answer.roundId = tournament.id;
    answer.playerCount = static_cast<int32_t>(standings.size());
    const Field::Standing own = Field::find(standings, player.account);
    // Place 0 means that he is not in the ranking. He is added at the end of this copy and shown
    // with the last two, but playerCount, taken before, leaves him out.
    if (own.place == 0) standings.push_back(own);
    const int size = static_cast<int>(standings.size());
    // The index after the last line to show. Among 30 players, place 7 gives 8 and so the places
    // 8, 7 and 6; place 1 gives 3 and so 3, 2 and 1; place 30 is held at 30.
    const int end = own.place == 0 ? size : std::min(std::max(own.place + 1, LINES), size);
    for (int i = end - 1; i >= std::max(end - LINES, 0); --i) {
        answer.ranks.push_back({standings[i].orvId, standings[i].name, standings[i].place, standings[i].score});
    }
    player.send(std::move(answer));
}

void tellRound(Player& player, const TimedTournament& tournament) {
    MsgTournamentsUpdateRoundInfo answer;
    answer.isSingle = 1;
    answer.rounds = {describeRound(tournament, player.account)};
    player.send(std::move(answer));
    // The game clears its cards when a round begins.
    if (std::ranges::count(tournament.themeIds, player.account.themeId)) tellNeighbours(player, tournament);
}

void tellTop3(Player& player, const TimedTournament& tournament) {
    const auto standings = tournament.getStandings();
    const int64_t pool = tournament.getPool(standings);
    MsgTournamentsQueryTop3Ack answer;
    for (const auto& standing : standings) {
        if (standing.place > 3) break;
        answer.top.push_back({standing.orvId, standing.score, getPrize(pool, standing.place), standing.name});
    }
    player.send(std::move(answer));
}

void tellPrizes(Player& player, const TimedTournament& tournament) {
    const int64_t pool = tournament.getPool(tournament.getStandings());
    MsgTournamentsQueryPrizeAck answer;
    int32_t first = 1;
    for (const PrizeShare& share : PRIZE_SHARES) {
        // The exchange hands out the first place of this row and sets that of the next: 1-1, 2-2,
        // 3-3, 4-5, 6-10, 11-15.
        answer.prizes.push_back(
            {std::exchange(first, share.lastPlace + 1), share.lastPlace, getPrize(pool, share.lastPlace)});
    }
    player.send(std::move(answer));
}

void tellHistory(Player& player) {
    const auto& record = player.account.part<TournamentRecord>();
    MsgTournamentsQueryHistoryAck answer;
    answer.history = record.history;
    answer.historyValue2 = record.wins;
    answer.historyValue3 = record.coins;
    player.send(std::move(answer));
}

void answerTournamentQuery(Player& player, MsgTournamentsQueryInfoReq& request) {
    using Request = MsgTournamentsQueryInfoReq;
    // Called even for the history, so that a round that has just ended is already in it.
    auto& tournaments = getTournaments(player.server);
    if (request.requestType == Request::REQUEST_LIST) return tellTournaments(player);
    if (request.requestType == Request::REQUEST_MY_HISTORY) return tellHistory(player);
    const auto tournament = std::ranges::find(tournaments, request.roundId, &TimedTournament::id);
    if (tournament == tournaments.end()) return;
    if (request.requestType == Request::REQUEST_TOP3) tellTop3(player, *tournament);
    if (request.requestType == Request::REQUEST_PRIZES) tellPrizes(player, *tournament);
    if (request.requestType == Request::REQUEST_ROUND_INFO) tellRound(player, *tournament);
    if (request.requestType == Request::REQUEST_ROUND_RANK) tellNeighbours(player, *tournament);
}

// --- Taking part

void joinTournament(Player& player, int32_t themeId) {
    const TimedTournament* tournament = findTournamentOfTheme(player.server, themeId);
    MsgTournamentsEnterSuccess entry;  // without a round it takes him out of the one before
    if (tournament) {
        // This goes through getTournaments again. It may begin a new round but moves no element,
        // since tournaments are removed at the first call only, so the pointer stays good.
        tellTournaments(player);
        entry.roundId = tournament->id;
        entry.result = 0;
    }
    player.send(std::move(entry));
    if (!tournament) return;
    // Who comes between two rounds has no ranking, whatever the game remembers of his last visit.
    tournament->isRunning() ? tellNeighbours(player, *tournament) : player.send(MsgTournamentsUpdateRoundRank());
}

void scoreInTournament(Player& player, const PlayedSpin& spin) {
    TimedTournament* tournament = findTournamentOfTheme(player.server, spin.themeId);
    // A win during a pause counts for no round, and a spin without a win does not bring him into
    // the ranking.
    if (!tournament || !tournament->isRunning() || spin.win <= 0) return;
    tournament->field.score(player.account, spin.win);
    tournament->lastThemes[player.account.orvId] = spin.themeId;
}

// In the lobby, where he is told of it: a room has wins of its own under way.
void payPrizes(Player& player) {
    if (player.account.themeId != 0) return;
    // The list is emptied before the first payment, so no prize is paid twice.
    for (MsgTournamentsPrizeNodify& prize : std::exchange(player.account.part<TournamentRecord>().unpaid, {})) {
        player.account.coins += prize.prizeCoins;
        updateCoins(player);
        player.send(std::move(prize));
    }
}

void addTimedTournaments(SampleServer& server) {
    server.answerPlayer<MsgTournamentsQueryInfoReq>(answerTournamentQuery);
    if (!server.has(EXTRA_TOURNAMENTS)) return;
    server.hooks.entered.add(joinTournament);
    server.hooks.spinEnded.add(scoreInTournament);
    server.hooks.tick.add([&server] {
        // The tick keeps the rounds going but does not begin the first ones, which are timed from
        // the moment somebody asks or enters. Settling comes before payPrizes, so a prize can be
        // paid in the same tick.
        if (server.part<TournamentPlan>().hasBegun) getTournaments(server);
        server.forEachPlayer(payPrizes);
    });
}

const bool registered = SampleServer::addSubsystem("timed tournaments", addTimedTournaments);

}  // namespace
