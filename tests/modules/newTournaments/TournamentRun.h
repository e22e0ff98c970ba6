/*
 * Lets a test speak for the server about tournaments: the static helpers build a list or a round
 * update and pass it to deliver, while countQueries looks at what the game itself has sent to the
 * test server.
 */
#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "modules/newTournaments/HandlerNewTournaments.h"
#include "tests/support/Deliver.h"
#include "tests/support/SlotRun.h"
#include "ui/controls/Label.h"

// A player in the lobby. The test says what the server says about tournaments.
class TournamentRun : public SlotRun {
  public:
    using Query = MsgTournamentsQueryInfoReq;
    using Round = MsgTournamentsUpdateRoundInfo::TOURNAMENTS_UPDATE_ROUND_INFO_tag;

    // Queries are left unanswered, so what the game learns of tournaments is what the test tells
    // it.
    TournamentRun() { server().ignore<Query>(); }

    static Round round(int64_t id, int secondsLeft, int duration = 1800, int myPlace = 0) {
        return {id, 123'456'789'000, 40, 10, secondsLeft, duration, 5, myPlace};
    }
    static void tellList(const std::vector<int64_t>& ids, const std::vector<int32_t>& themes = {1, 2, 3, 43, 44}) {
        MsgTournamentsListAck list;
        for (const int64_t id : ids) list.tournaments[id] = {id, themes};
        deliver(list);
    }
    static void tellRounds(const std::vector<Round>& rounds, bool isSingle = false) {
        MsgTournamentsUpdateRoundInfo update;
        update.isSingle = isSingle;
        update.rounds = rounds;
        deliver(update);
    }
    // Counts the queries among all that the server has received so far, not just since the last
    // call.
    long countQueries(Query::REQUEST_TYPE type) {
        // Behind this one all that was sent has arrived.
        const size_t markers = server().received<MsgTournamentGiftInfo>().size();
        // The marker is sent after the queries, so once it has been counted they must have arrived
        // before it.
        IMsgMgr::getInstance()->sendMessage(MsgTournamentGiftInfo());
        EXPECT_TRUE(server().waitFor<MsgTournamentGiftInfo>(markers + 1));
        return std::ranges::count(server().received<Query>(), type, &Query::requestType);
    }

    HandlerNewTournaments& handler = *HandlerNewTournaments::getInstance();
};
