/*
 * Fills the history tab with one cell for each round played and with the totals below.
 * requestMyHistInfo() runs when the tab is chosen and asks the server, unless the gate holds it
 * back; the answer arrives as an event and showHistory() redraws from the handler's list. A reset
 * of the tournaments takes the same path.
 */
#include "modules/newTournaments/lobby/PanelTournmentsHistory.h"

#include "modules/ranking/RankText.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelTournmentsHistory, PanelParser>("PanelTournmentsHistory") &&
                               registerWindow<TouranmentsHistoryTemplate, PanelParser>("TouranmentsHistoryTemplate");

bool TouranmentsHistoryTemplate::postAttachedFromXml() {
    bind(m_PicThemeLogo, "m_PicThemeLogo");
    bind(m_LbPrize, "m_LbPrize");
    bind(m_LbPiace, "m_LbPiace");
    bind(m_LbDate, "m_LbDate");
    return true;
}

void TouranmentsHistoryTemplate::setHistoryCellData(const HandlerNewTournaments::HistoryLine& line) {
    // The number is padded to two digits: 7 gives slots_lobby_icon07, 12 gives slots_lobby_icon12.
    if (m_PicThemeLogo) m_PicThemeLogo->setPieceInfo(formatText("slots_lobby_icon%02d", line.iconNumber));
    setTextIfPresent(m_LbPrize, RankText::amount(line.prize, 1));
    setTextIfPresent(m_LbPiace, std::to_string(line.rank));
    setTextIfPresent(m_LbDate, RankText::pastTime(line.endTime));
}

bool PanelTournmentsHistory::postAttachedFromXml() {
    m_list.bind(this, "m_ScrollContainer", "m_TouranmentsHistoryTemplate", "m_Panel_ScrollBar");
    m_list.scrollByCells();
    bind(m_LbTotalWin, "m_Panel6/m_LbTotalWin");
    bind(m_LbTotalCoins, "m_Panel6/m_LbTotalCoins");
    auto* handler = HandlerNewTournaments::getInstance();
    handler->registerEvent(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_HISTORY_INFO, this,
                           &PanelTournmentsHistory::showHistory);
    handler->registerEvent(HandlerNewTournamentsEvent::TOURNAMENTS_RESET, this, &PanelTournmentsHistory::onReset);
    return PanelWithSpinner::postAttachedFromXml();
}

void PanelTournmentsHistory::requestMyHistInfo() {
    // A request the gate refuses still goes out when the one before is late. Otherwise the tab
    // keeps the lines it has, and no spinner is started that no answer would end.
    if (!m_gate.pass() && !m_request.isLate()) return;
    m_request.begin();
    startLoadingAct();
    HandlerNewTournaments::getInstance()->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_MY_HISTORY,
                                                                         0);
}

void PanelTournmentsHistory::showHistory() {
    m_request.end();
    const auto* handler = HandlerNewTournaments::getInstance();
    const auto& lines = handler->getHistoryList();
    // Reads the handler's list from its end: of three lines, cell 0 shows lines[2] and cell 2
    // shows lines[0].
    m_list.fill(lines.size(), [&](auto& cell, int index) { cell.setHistoryCellData(lines.rbegin()[index]); });
    setTextIfPresent(m_LbTotalWin, std::to_string(handler->getHistoryTotalWins()));
    setTextIfPresent(m_LbTotalCoins, RankText::amount(handler->getHistoryTotalCoins(), 1));
    removeLoadingAct();
}

// The next player is not shown this one's history.
void PanelTournmentsHistory::onReset() {
    // Lets the next request through at once, however recent the last player's was.
    m_gate.reset();
    showHistory();
}
