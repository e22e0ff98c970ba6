#include "modules/in_game/loops/GameProxy.h"

#include <utility>

#include "custom_controls/PanelCarousel.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/lobby/login/HandlerLogin.h"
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

// The first time he plays on. A server that refuses again may never let him out, and a new login leads to the lobby.
void GameProxy::onExitRefused() {
    if (std::exchange(m_wasExitRefused, true)) HandlerLogin::getInstance()->onConnectionBreak(true);
}

TimeLine* GameProxy::createPopUpATL() { return new NextPopUpATL("GameProxy:PopUpATL"); }
