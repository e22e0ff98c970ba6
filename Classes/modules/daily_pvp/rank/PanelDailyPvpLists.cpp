/*
 * Fills three striped lists of the daily tournament: prizes by rank, rewards for points and the
 * player's past days. Each panel follows the same path: a request method shows the spinner, the
 * handler's event says that data is there, and the update method writes the rows and removes the
 * spinner. Cells hold no data; they read the handler's list by their row index, so an index must
 * be below that list's current size.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpLists.h"

#include <utility>

#include "modules/ranking/RankText.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

// The calls are chained with &&, so a registration that returns false keeps the later ones from
// being made.
static const bool registered = registerWindow<PanelDpRankings, PanelParser>("PanelDpRankings") &&
                               registerWindow<PanelDpRankingsCell, PanelParser>("PanelDpRankingsCell") &&
                               registerWindow<PanelDpAllPrizesBonus, PanelParser>("PanelDpAllPrizesBonus") &&
                               registerWindow<PanelDpAllPrizesBonusCell, PanelParser>("PanelDpAllPrizesBonusCell") &&
                               registerWindow<PanelDailyPvpMyHistory, PanelParser>("PanelDailyPvpMyHistory") &&
                               registerWindow<PanelDailyPvpMyHistoryCell, PanelParser>("PanelDailyPvpMyHistoryCell");

namespace {
HandlerDailyPvp* tournament() { return HandlerDailyPvp::getInstance(); }
}  // namespace

// --- Prizes by rank

bool PanelDpRankingsCell::postAttachedFromXml() {
    bind(m_LbRank, "m_LbRank");
    bind(m_LbAward, "m_LbAward");
    return true;
}

void PanelDpRankingsCell::setRankingsCellInfo(int index) {
    // The rule holds only a share. The amount is worked out from the current pool each time the
    // row is written, so rows must be written anew when the pool changes.
    const auto& rule = tournament()->getDailyPvpAwardRule()[index];
    showStripe(index);
    setTextIfPresent(m_LbRank, std::to_string(rule.rank));
    setTextIfPresent(m_LbAward, RankText::amount(tournament()->getPrizeOfShare(rule.prizeShare)));
}

bool PanelDpRankings::postAttachedFromXml() {
    PanelWithSpinner::postAttachedFromXml();
    m_list.bind(this, "m_ScrollContainer1", "m_PanelDpRankingsCell", "m_PanelScrollBar");
    m_list.scrollByCells();
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_INIT_RANK_AWARD_RULE, this,
                                &PanelDpRankings::updateRankingAwardRule);
    // A reset takes the same path as new rules: the rows are built again from whatever the handler
    // holds then, and the spinner goes.
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_RESET, this, &PanelDpRankings::updateRankingAwardRule);
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_MY_NEARBY_RANK, this,
                                &PanelDpRankings::updateMyNearbyRank);
    return true;
}

void PanelDpRankings::requestRankAwardRule() {
    // Rules that are already there are not asked for again, and the spinner isn't started, as no
    // answer would come to remove it.
    if (!tournament()->getDailyPvpAwardRule().empty()) return;
    startLoadingAct();
    tournament()->requestDailyPvpRankAwardRule();
}

void PanelDpRankings::updateRankingAwardRule() {
    // Remembers the pool these rows are written with, for updateMyNearbyRank() to compare.
    m_pool = tournament()->getDailyPvpPool();
    m_list.fill(tournament()->getDailyPvpAwardRule().size(),
                [](auto& cell, int index) { cell.setRankingsCellInfo(index); });
    removeLoadingAct();
}

void PanelDpRankings::updateMyNearbyRank() {
    // exchange() stores the new pool and returns the old one. With 1000 stored and 1200 now, 1000
    // differs from 1200, so the rows are rewritten and 1200 is kept; at the next notice with 1200
    // nothing is done. The rows are rewritten in place, which needs as many rules as at the last
    // fill.
    if (std::exchange(m_pool, tournament()->getDailyPvpPool()) == tournament()->getDailyPvpPool()) return;
    for (int index = 0; index < m_list.getCount(); ++index) m_list.getCell(index).setRankingsCellInfo(index);
}

// --- Rewards for points

bool PanelDpAllPrizesBonusCell::postAttachedFromXml() {
    bind(m_LbIntegral, "m_LbIntegral");
    bind(m_LbReward, "m_LbReward");
    bind(m_LbStatus, "m_LbStatus");
    return true;
}

void PanelDpAllPrizesBonusCell::setPrizesBonusCellInfo(int index) {
    // Both arrays are indexed by the reward's state and must keep the same order and length: state
    // 2 gives "Available" in "cs_mint".
    constexpr const char* STATES[] = {"Incomplete", "Claimed", "Available"};
    constexpr const char* COLORS[] = {"cs_Grey", "cs_label", "cs_mint"};
    const auto& award = tournament()->getIntegralAwardInfo()[index];
    showStripe(index);
    setTextIfPresent(m_LbIntegral, RankText::amount(award.firstAmount));
    setTextIfPresent(m_LbReward, RankText::amount(award.secondAmount));
    // With an unknown state, such as 3, the amounts are written but the status label keeps its
    // former text and colour.
    if (!m_LbStatus || award.state < 0 || award.state >= std::ssize(STATES)) return;
    m_LbStatus->setText(locateGetTranslation(STATES[award.state]));
    m_LbStatus->setColorStyle(COLORS[award.state]);
}

bool PanelDpAllPrizesBonus::postAttachedFromXml() {
    PanelWithSpinner::postAttachedFromXml();
    m_list.bind(this, "m_ScrollContainer1", "m_PanelDpAllPrizeBonusCell", "m_PanelScrollBar");
    m_list.scrollByCells();
    bind(m_BtnReceive, "m_BtnReceive");
    onClick(m_BtnReceive, &PanelDpAllPrizesBonus::onBtnReceiveClicked);
    // No badge here: this mark only puts sparks around the receive button.
    m_award.bind(nullptr, m_BtnReceive);
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO, this,
                                &PanelDpAllPrizesBonus::updateAllPrizes);
    // Rewards may have arrived before this panel was built, so what is there is shown at once
    // instead of waiting for the next event.
    updateAllPrizes();
    return true;
}

// The main menu's requests bring them.
void PanelDpAllPrizesBonus::requestMyAllPrizes() {
    // Nothing is requested here. With no rewards yet the spinner turns until updateAllPrizes()
    // removes it; otherwise the sparks are lit, if there is something to claim.
    tournament()->getIntegralAwardInfo().empty() ? startLoadingAct() : addAwardParticle();
}

void PanelDpAllPrizesBonus::updateAllPrizes() {
    const size_t count = tournament()->getIntegralAwardInfo().size();
    // With 8 rewards and 8 rows the cells are only rewritten; with 9 rewards the list is filled
    // anew.
    if (count == static_cast<size_t>(m_list.getCount())) {  // they come again and again, perhaps under the finger
        for (int index = 0; index < m_list.getCount(); ++index) m_list.getCell(index).setPrizesBonusCellInfo(index);
    } else {
        m_list.fill(count, [](auto& cell, int index) { cell.setPrizesBonusCellInfo(index); });
    }
    enableIfPresent(m_BtnReceive, tournament()->getIntegralAwardNum() > 0);
    // This also puts out the sparks when nothing is left to claim.
    m_award.updateAwardNum();
    removeLoadingAct();
}

void PanelDpAllPrizesBonus::onBtnReceiveClicked() {
    tournament()->requestGiveIntegralAward();
    // The sparks go at once, without waiting for the answer. The rows and the button's state are
    // left to updateAllPrizes().
    removeAwardParticle();
}

void PanelDpAllPrizesBonus::reset() {
    removeLoadingAct();
    removeAwardParticle();
}

// --- The history

bool PanelDailyPvpMyHistoryCell::postAttachedFromXml() {
    bind(m_LbTokens, "m_LbTokens");
    bind(m_LbPrize, "m_LbPrize");
    bind(m_LbTime, "m_LbTime");
    return true;
}

void PanelDailyPvpMyHistoryCell::setDailyPvpHisInfo(int index) {
    const auto& day = tournament()->getDailyPvpHis()[index];
    showStripe(index);
    setTextIfPresent(m_LbTokens, RankText::amount(day.firstAmount));
    setTextIfPresent(m_LbPrize, RankText::amount(day.secondAmount, 1));
    setTextIfPresent(m_LbTime, RankText::pastTime(day.awardTime));
}

bool PanelDailyPvpMyHistory::postAttachedFromXml() {
    PanelWithSpinner::postAttachedFromXml();
    m_list.bind(this, "m_ScrollContainer1", "m_PanelHistoryCell", "m_PanelScrollBar");
    m_list.scrollByCells();
    bind(m_LbEmpty, "m_LbEmpty");
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_INIT_GAME_HIS, this,
                                &PanelDailyPvpMyHistory::initMyGameHis);
    tournament()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_RESET, this, &PanelDailyPvpMyHistory::initMyGameHis);
    return true;
}

void PanelDailyPvpMyHistory::requestMyHistInfo() {
    // A request goes out when the gate lets it pass or when the last one is late; it is dropped
    // only if neither holds. The gate is asked first, so isLate() matters only after a refusal.
    if (!m_gate.pass() && !m_request.isLate()) return;
    // Begun before the request is sent, so that the end() in initMyGameHis() can't come ahead of
    // it.
    m_request.begin();
    startLoadingAct();
    tournament()->requestDialyPvpHis();
}

void PanelDailyPvpMyHistory::initMyGameHis() {
    // Runs for an answer and for a tournament reset alike, so either one ends the pending request.
    m_request.end();
    m_list.fill(tournament()->getDailyPvpHis().size(), [](auto& cell, int index) { cell.setDailyPvpHisInfo(index); });
    showIfPresent(m_LbEmpty, m_list.getCount() == 0);
    removeLoadingAct();
}

void PanelDailyPvpMyHistory::reset() {
    // The gate is reset along with the spinner, but m_request isn't touched: it ends only in
    // initMyGameHis().
    m_gate.reset();
    removeLoadingAct();
}
