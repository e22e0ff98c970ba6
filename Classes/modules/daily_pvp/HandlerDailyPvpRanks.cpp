// HandlerDailyPvp's ranks and prizes.
#include <algorithm>

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/system_notice/PanelSystemNotice.h"
#include "utils/Localization.h"
#include "utils/SecondsLeft.h"

// --- Ranks

void HandlerDailyPvp::requestRankInfo(int page) {
    MsgShowDailyPvpRank request;
    // The answer names its page again in rankType, so two requests can be under way without their
    // lists being mixed up.
    request.rankType = static_cast<int8_t>(page);
    send(std::move(request));
}

void HandlerDailyPvp::requestRankInfoRet(const MsgShowDailyPvpRankRet& message) {
    // Only this page brings the pool, the player count and the end time; an answer for the top
    // three leaves them alone. Any other page is ignored without an event.
    if (message.rankType == PAGE_NEARBY) {
        // The seconds in this answer count from now, so the clock restarts together with them.
        m_sinceStatistics.reset();
        m_statistics = {message.pool, message.statValue, message.endSeconds};
        m_nearbyRanks = message.ranks;
        raise(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_MY_NEARBY_RANK);
    } else if (message.rankType == PAGE_TOP3) {
        m_top3 = message.ranks;
        raise(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_TOP3_RANK);
    }
}

int HandlerDailyPvp::getDailyPvpEndSeconds() const {
    // Needs the seconds as they stood on arrival and the clock that was restarted then.
    return getSecondsLeft(m_statistics.endSeconds, m_sinceStatistics);
}

int64_t HandlerDailyPvp::getPrizeOfShare(int64_t share) const {
    // Multiplies before dividing, or a pool below 10000 would always give 0. A pool of 1000000 and
    // a share of 250 give 250000000 / 10000 = 25000. The division drops the rest: 999 with a share
    // of 500 gives 49.
    return AmountText::times(m_statistics.pool, share) / 10000;
}

void HandlerDailyPvp::dailyPvpCastRankInfo(const MsgCastRankInfo& message) {
    // The news is dropped, not kept for later, while the player is in a room of HandlerPvp.
    if (HandlerPvp::getInstance()->isInPvpRoom()) return;
    for (const auto& player : message.ranks) {
        PanelSystemNotice::getInstance()->addSystemNotice(
            formatTranslated(
                "%s has %s Points and is ranked %d in the Daily Tournament! He/she stands to win %s coins!",
                player.name, AmountText::twoDecimals(player.points), player.rank,
                AmountText::twoDecimals(player.prizeCoins)),
            1);
    }
}

void HandlerDailyPvp::requestDailyPvpRankAwardRule() { send(MsgDailyPvpRankAwardRule()); }

void HandlerDailyPvp::requestDailyPvpRankAwardRuleRet(const MsgDailyPvpRankAwardRuleRet& message) {
    m_awardRules = message.rules;
    raise(HandlerDailyPvpEvent::DAILY_PVP_INIT_RANK_AWARD_RULE);
}

// --- Rewards for points

void HandlerDailyPvp::requestIntegralAwardInfo() {
    // Lowered when the request goes out and not when the answer comes, so a request without an
    // answer counts too.
    m_isFirstPrizesRequest = false;
    send(MsgIntegralAwardInfo());
}

void HandlerDailyPvp::requestIntegralAwardInfoRet(const MsgIntegralAwardInfoRet& message) {
    m_pointsAwards = message.awards;
    raise(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO);
}

void HandlerDailyPvp::requestGiveIntegralAward() { send(MsgGiveIntegralAward()); }

void HandlerDailyPvp::requestGiveIntegralAwardRet(const MsgGiveIntegralAwardRet& message) {
    // Entries are matched by awardId and keep their place in the list. An id that isn't in the
    // list is not added, and the event is raised even if nothing matched.
    for (const auto& changed : message.awards) {
        std::ranges::replace_if(
            m_pointsAwards, [&](auto& kept) { return kept.awardId == changed.awardId; }, changed);
    }
    raise(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO);
}

int HandlerDailyPvp::getIntegralAwardNum() const {
    return static_cast<int>(
        std::ranges::count_if(m_pointsAwards, [](auto& award) { return award.state == AWARD_AVAILABLE; }));
}

// --- Days that are over

void HandlerDailyPvp::dailyPvpAwardInfo(const MsgDailyPvpRankAward& message) {
    auto* box = MsgBoxDailyPvpReward::getInstance();
    // The box shows one award at a time and only inside the room. Any other award goes to the
    // notifications instead of overwriting the one on display.
    if (!m_isInRoom || box->isShown()) return NotificationMgr::getInstance()->addDailyPvpAward(&message);
    box->setupUi(message.rank, message.coins);
    box->show(this, &HandlerDailyPvp::msgboxOperCallBack);
}

void HandlerDailyPvp::msgboxOperCallBack(MsgBoxEvent&) {
    // The award is claimed when the player answers the box, not when it opens.
    requestGetDailyPvpDailyAward();
    MsgBoxDailyPvpReward::getInstance()->close();
}

void HandlerDailyPvp::requestGetDailyPvpDailyAward() { send(MsgGiveDailyPvpRankAward()); }

void HandlerDailyPvp::requestDialyPvpHis() { send(MsgHisDailyPvpRankAward()); }

void HandlerDailyPvp::requestDailyPvpHisRet(const MsgHisDailyPvpRankAwardRet& message) {
    m_history = message.history;
    raise(HandlerDailyPvpEvent::DAILY_PVP_INIT_GAME_HIS);
}
