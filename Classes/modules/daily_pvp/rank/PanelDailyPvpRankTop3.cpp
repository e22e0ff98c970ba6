/*
 * Shows the three best players on fixed cells, each of which hands its texts to a Top3Card. The
 * panel redraws from the handler's stored list, once when it is attached and again on every
 * top-three event.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpRankTop3.h"

#include "modules/ranking/RankText.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelDailyPvpRankTop3, PanelParser>("PanelDailyPvpRankTop3") &&
                               registerWindow<PanelDailyPvpRankTop3Cell, PanelParser>("PanelDailyPvpRankTop3Cell");

bool PanelDailyPvpRankTop3Cell::postAttachedFromXml() {
    m_card.bind(this);
    return true;
}

void PanelDailyPvpRankTop3Cell::updateRankTop3Cell(const HandlerDailyPvp::PLAYER_DAILY_PVP_RANKINFO_tag& player) {
    // The record gives a share, which the handler turns into an amount at the time of drawing.
    const int64_t prize = HandlerDailyPvp::getInstance()->getPrizeOfShare(player.prizeShare);
    m_card.show(player.accountId, player.name, formatTranslated("POINTS: %s", RankText::amount(player.points)),
                formatTranslated("PRIZE: %s", RankText::amount(prize)));
}

bool PanelDailyPvpRankTop3::postAttachedFromXml() {
    for (int i = 0; i < std::ssize(m_cells); ++i) bind(m_cells[i], formatText("m_PanelRankCell%d", i));
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_TOP3_RANK, this,
                                                  &PanelDailyPvpRankTop3::updateRankInfo);
    // Draws at once what the handler already holds, since its event may have come before this
    // panel was registered.
    updateRankInfo();
    return true;
}

void PanelDailyPvpRankTop3::updateRankInfo() {
    const auto& best = HandlerDailyPvp::getInstance()->getTop3RankInfo();
    for (size_t i = 0; i < std::size(m_cells); ++i) {
        // With two players in the list the third cell is cleared of any earlier one.
        if (m_cells[i]) i < best.size() ? m_cells[i]->updateRankTop3Cell(best[i]) : m_cells[i]->resetRankTop3Cell();
    }
}
