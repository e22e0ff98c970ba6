#include "modules/in_game/loops/GameProxy.h"

#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

void GameProxy::endStay() {
    restoreRoom();
    if (auto* effects = UiSystem::getInstance()->getParticleLayer()) effects->removeAllNodes();
    SoundMgr::getInstance()->stopAllSfx();
    showHeldCoins();
    showHeldPoints();
    HandlerDoubleSpecialA::getInstance()->resetState();  // the way from room to room tells nobody of the leave
}
