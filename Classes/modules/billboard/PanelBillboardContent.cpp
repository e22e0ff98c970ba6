/*
 * Runs one main tab of the billboard, with a ranking each for the hour, the day and the week. A
 * change of sub-tab sets m_period and requests that ranking; the spinner turns until onRankList or
 * onRequestIgnored is called. The lists stay in HandlerTournament, and showRanking reads them from
 * there whenever they have to be drawn again. setRankingType has to be called after the controls
 * are bound and before the first request, since it fixes the kind and subscribes to its lists.
 */
#include "modules/billboard/PanelBillboardContent.h"

#include "modules/billboard/PanelBillboardRewardRule.h"
#include "modules/billboard/RankingAward.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/controls/Picture.h"
#include "ui/controls/TabBar.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/TimeUtil.h"

static const bool registered = registerWindow<PanelBillboardContent, PanelParser>("PanelBillboardContent");

bool PanelBillboardContent::postAttachedFromXml() {
    using Self = PanelBillboardContent;
    bind(m_LbHour, "m_PanelCountDown/m_Panel3/m_LbHour");
    bind(m_LbMinute, "m_PanelCountDown/m_Panel4/m_LbMinute");
    bind(m_LbSecond, "m_PanelCountDown/m_Panel5/m_LbSecond");
    bindSpinner("m_PicLoading", "m_PicLoading");
    bind(m_BtnViewprizes, "m_Panel6/m_BtnViewprizes");
    bind(m_PicEventsLogo, "m_PicEventsLogo");
    bind(m_rankings[HandlerTournament::PERIOD_HOUR], "m_PanelRankHourly");
    bind(m_rankings[HandlerTournament::PERIOD_DAY], "m_PanelRankDaily");
    bind(m_rankings[HandlerTournament::PERIOD_WEEK], "m_PanelRankWeekly");
    if (bind(m_TabBarExpChildMenu, "m_TabBarExpChildMenu")) {
        m_TabBarExpChildMenu->registerEvent(TabBarEvent::TAB_CHANGED, this, &Self::onSubTabChanged);
    }
    onClick(m_BtnViewprizes, &Self::onViewPrizes);
    setRankAwardEventsLogo();

    auto* handler = HandlerTournament::getInstance();
    // The handler sets the pace of the countdown; this panel has no timer of its own.
    handler->registerEvent(HandlerLobbyEvent::UPDATE_RANK_CONTDOWN, this, &Self::updateCountDown);
    handler->registerEvent(HandlerLobbyEvent::SERVER_IGNORE_RANK_REQUEST, this, &Self::onRequestIgnored);
    handler->registerEvent(HandlerTournamentEvent::REET_GAME_STATE, this, &Self::onReset);
    // Either event can change the multiplier of the prizes or make it known, so both lead to the
    // same redraw.
    for (const std::string& id : {HandlerEventsModuleEvent::UPDATE_RANKING_AWARD_EVNETS_STATE,
                                  HandlerEventsModuleEvent::RET_EVENT_DETAIL_INFO}) {
        HandlerEventsModule::getInstance()->registerEvent(id, this, &Self::updateRankAwardEventsState);
    }
    return true;
}

int PanelBillboardContent::getRankType(RANKING_KIND kind, int period) {
    using Handler = HandlerTournament;
    // Rows follow RANKING_KIND and columns PERIOD: coins by the day is TYPES[1][1], which is
    // DAILY_COINS.
    constexpr int TYPES[][PERIODS] = {{Handler::HOURLY_EXP, Handler::DAILY_EXP, Handler::WEEKLY_EXP},
                                      {Handler::HOURLY_COINS, Handler::DAILY_COINS, Handler::WEEKLY_COINS}};
    return period >= 0 && period < PERIODS ? TYPES[kind][period] : 0;
}

void PanelBillboardContent::setRankingType(RANKING_KIND kind) {
    m_kind = kind;
    for (int period = 0; period < PERIODS; ++period) {
        // All three periods are registered at once, so an answer is taken in even when its sub-tab
        // isn't the chosen one.
        HandlerTournament::getInstance()->registerEvent(
            HandlerTournament::getListUpdateEvent(getRankType(kind, period)), this, &PanelBillboardContent::onRankList);
    }
}

// --- The lists

void PanelBillboardContent::requestRankInfo(RANKING_KIND kind) {
    constexpr int PLACES = 10;
    const int rankType = getRankType(kind, m_period);
    // Leaves before the spinner starts, as no answer would come to stop it.
    if (rankType == 0) return;
    startLoadingAct();
    HandlerTournament::getInstance()->queryRankInfoList(rankType, 0, PLACES);
    // Blocked until the list arrives or the request is refused; both handlers enable it again.
    enableIfPresent(m_rankings[m_period], false);
    // The countdown belongs to the chosen period, so it changes with the sub-tab and doesn't wait
    // for the next update event.
    updateCountDown();
}

void PanelBillboardContent::showRanking(int period) {
    // A ranking that hasn't been told yet is left alone: updateRankAwardEventsState goes through
    // all periods, including those nobody has opened.
    if (!m_rankings[period] || !m_isTold[period]) return;
    const auto* handler = HandlerTournament::getInstance();
    const int rankType = getRankType(m_kind, period);
    m_rankings[period]->updateRankCont(m_kind, handler->getRankList(rankType), handler->getMySelfRankInfo(rankType));
}

void PanelBillboardContent::onRankList(IEvent& event) {
    for (int period = 0; period < PERIODS; ++period) {
        // The event says which ranking has come only by its id. If the player goes from hour to
        // day before the answer, the hourly list still lands in the hourly panel.
        if (event.getId() != HandlerTournament::getListUpdateEvent(getRankType(m_kind, period))) continue;
        // Has to come before showRanking, which skips a period that isn't marked.
        m_isTold[period] = true;
        showRanking(period);
        enableIfPresent(m_rankings[period], true);
    }
    removeLoadingAct();
}

void PanelBillboardContent::onRequestIgnored() {
    removeLoadingAct();
    // The refusal doesn't name a ranking, so all three are enabled.
    for (auto* ranking : m_rankings) enableIfPresent(ranking, true);
}

void PanelBillboardContent::onSubTabChanged() {
    m_period = m_TabBarExpChildMenu->getSelectedIndex();
    requestRankInfo(m_kind);
}

// The next player doesn't see this one's places while he waits for his own.
void PanelBillboardContent::onReset() {
    // Keeps a later change of the award event from drawing the rankings again before new lists
    // have come.
    m_isTold = {};
    for (auto* ranking : m_rankings) {
        if (ranking) ranking->updateRankCont(m_kind, {}, nullptr);
    }
}

void PanelBillboardContent::updateCountDown() {
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
    TimeUtil::getTimeInfo(hours, minutes, seconds, HandlerTournament::getInstance()->getEventsEndSeconds(m_period));
    // Written without leading zeros: five seconds are "5", not "05".
    setTextIfPresent(m_LbHour, std::to_string(hours));
    setTextIfPresent(m_LbMinute, std::to_string(minutes));
    setTextIfPresent(m_LbSecond, std::to_string(seconds));
}

// --- The prizes

void PanelBillboardContent::onViewPrizes() {
    // Filled before it is shown, since the window is shared and may still hold the rules of
    // another ranking.
    setRankAwardRuleInfo();
    PanelBillboardRewardRule::getInstance()->show();
}

void PanelBillboardContent::setRankAwardRuleInfo() {
    // The rules may be null when they haven't been told; the window then shows an empty list.
    PanelBillboardRewardRule::getInstance()->updateRewardRule(
        HandlerTournament::getInstance()->getRankRewardRule(getRankType(m_kind, m_period)));
}

void PanelBillboardContent::setRankAwardEventsLogo() {
    if (m_PicEventsLogo) m_PicEventsLogo->setPieceInfo(getRankingAwardLogo());
}

// The multiplier is already worked into the prize texts, so a change of the event means writing
// them again in the rankings and the rules, and choosing the logo anew. A hidden content leaves
// the rules alone, or it would replace those of the kind on show.
void PanelBillboardContent::updateRankAwardEventsState() {
    for (int period = 0; period < PERIODS; ++period) showRanking(period);
    if (isVisible()) setRankAwardRuleInfo();  // both kinds share the window
    setRankAwardEventsLogo();
}
