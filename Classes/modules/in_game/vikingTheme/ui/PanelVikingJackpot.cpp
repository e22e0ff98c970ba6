/*
 * Shows the amounts of the four Viking pools and keeps them current. Binding the layout hides the
 * schedules, subscribes to two events of HandlerViking and fills the labels once. Each event then
 * leads back to updatePrizePool(), which reads the pools afresh.
 */
#include "modules/in_game/vikingTheme/ui/PanelVikingJackpot.h"

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/controls/Label.h"
#include "ui/controls/Picture.h"
#include "ui/PieceInfo.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

// Runs during static initialization, before any layout is parsed. The second class is registered
// only if the first succeeds.
static const bool registered = registerWindow<PanelVikingJackpot, PanelParser>("PanelVikingJackpot") &&
                               registerWindow<PanelVikingJackpotSchedule, PanelParser>("PanelVikingJackpotSchedule");

bool PanelVikingJackpotSchedule::postAttachedFromXml() {
    bindRow(this, m_PicSched, "m_PicSched#0");
    // Stops after two of the three pictures, since m_pieceIds sets the bound.
    for (size_t i = 0; i < m_pieceIds.size(); ++i) m_pieceIds[i] = m_PicSched[i]->getPieceInfo()->getId();
    return true;
}

bool PanelVikingJackpot::postAttachedFromXml() {
    bind(m_values[0], "m_LbMiniValue");
    bind(m_values[1], "m_LbMinorValue");
    bind(m_values[2], "m_LbMajorValue");
    bind(m_values[3], "m_LbMegaValue");
    for (const char* id :
         {"m_PanelMinSchedule", "m_PanelMinorSchedule", "m_PanelMajorSchedule", "m_PanelMegaSchedule"}) {
        if (Panel* schedule = nullptr; bind(schedule, id)) schedule->setVisible(false);
    }
    auto* handler = HandlerViking::getInstance();
    handler->registerEvent(HandlerVikingEvent::ENTER_VIKING_GAME, this, &PanelVikingJackpot::updatePrizePool);
    handler->registerEvent(HandlerVikingEvent::UPDATE_VIKING_POOL, this, &PanelVikingJackpot::updatePrizePool);
    updatePrizePool();
    return true;
}

void PanelVikingJackpot::updatePrizePool() {
    const auto& pools = HandlerViking::getInstance()->getPools();
    // Bounded by both sizes: surplus pools are ignored, and a label without a pool keeps its text.
    for (size_t i = 0; i < pools.size() && i < m_values.size(); ++i) {
        m_values[i]->setText(formatTranslated("$%s", formatVikingPool(pools[i])));
    }
}
