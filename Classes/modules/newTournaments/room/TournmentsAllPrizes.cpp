/*
 * Lists what each range of places wins. requestPrizesInfo starts the spinner and sends the query;
 * the answer arrives as a handler event, on which showPrizes fills the list and takes the spinner
 * away.
 */
#include "modules/newTournaments/room/TournmentsAllPrizes.h"

#include "modules/ranking/RankText.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<TournmentsAllPrizes, PanelParser>("TournmentsAllPrizes") &&
                               registerWindow<AllPrizesListCell, PanelParser>("AllPrizesListCell");

bool AllPrizesListCell::postAttachedFromXml() {
    bind(m_LbPlace, "m_LbPlace");
    bind(m_LbPrize, "m_LbPrize");
    bind(m_PanelBg, "m_PanelBg");
    return true;
}

void AllPrizesListCell::setPrizeListCellData(bool hasBackground, const HandlerNewTournaments::PrizeLine& line) {
    showIfPresent(m_PanelBg, hasBackground);
    // A range of one place is written as a single number: 4 to 4 gives "#4", while 4 to 10 gives
    // "#4 to #10".
    setTextIfPresent(m_LbPlace, line.rankFrom == line.rankTo
                                    ? formatText("#%d", line.rankFrom)
                                    : formatTranslated("#%d to #%d", line.rankFrom, line.rankTo));
    setTextIfPresent(m_LbPrize, RankText::amount(line.prize, 1));
}

bool TournmentsAllPrizes::postAttachedFromXml() {
    m_list.bind(this, "m_pPrizesList", "m_AllPrizesListCell", "m_PrizesListScrollBar");
    m_list.scrollByCells();
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENT_PRIZE_INFO, this,
                                                        &TournmentsAllPrizes::showPrizes);
    return PanelWithSpinner::postAttachedFromXml();
}

void TournmentsAllPrizes::requestPrizesInfo() {
    // The gate is asked before the spinner starts. The other way round, a refused request would
    // leave a spinner with no answer on its way to remove it.
    if (!m_gate.pass()) return;
    startLoadingAct();
    auto* handler = HandlerNewTournaments::getInstance();
    handler->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_PRIZES, handler->getCurRoundId());
}

// Also ends a spinner whose answer has not come yet. The rows stay until the next showPrizes.
void TournmentsAllPrizes::reset() {
    m_gate.reset();
    removeLoadingAct();
}

void TournmentsAllPrizes::showPrizes() {
    const auto& lines = HandlerNewTournaments::getInstance()->getPrizeList();
    // Rows 0, 2, 4 and so on get the background, which makes the stripes.
    m_list.fill(lines.size(), [&](auto& cell, int index) { cell.setPrizeListCellData(index % 2 == 0, lines[index]); });
    removeLoadingAct();
}
