#include "modules/in_game/loops/GameProxy.h"

#include "custom_controls/PanelCarousel.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

namespace {

// Takes it only when its turn comes: who is off to another theme before that, maybe through the list of tournaments,
// sees it there.
class NextPopUpATL : public TimeLine {
    using TimeLine::TimeLine;

    void onStart() override {
        TimeLine* popUp = nullptr;
        NotificationMgr::getInstance()->giveOverInGameNotificationATL(popUp);
        addSubTimeLine(popUp);
    }
};

}  // namespace

// A box above it may lead straight into another theme.
static void closePayTable() {
    const IWindow* boxes = UiSystem::getInstance()->getModalLayer();
    for (uint32_t i = 0; boxes && i < boxes->getNumChildren(); ++i) {
        if (auto* table = dynamic_cast<PanelCarousel*>(boxes->getChild(i))) return table->close();
    }
}

void GameProxy::endStay() {
    restoreRoom();
    closePayTable();
    if (auto* effects = UiSystem::getInstance()->getParticleLayer()) effects->removeAllNodes();
    SoundMgr::getInstance()->stopAllSfx();
    showHeldCoins();
    showHeldPoints();
    HandlerDoubleSpecialA::getInstance()->resetState();  // the way from room to room tells nobody of the leave
}

TimeLine* GameProxy::createPopUpATL() { return new NextPopUpATL("GameProxy:PopUpATL"); }
