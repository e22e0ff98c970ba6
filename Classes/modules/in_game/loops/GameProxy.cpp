#include "modules/in_game/loops/GameProxy.h"

#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

void GameProxy::endStay() {
    restoreRoom();
    if (auto* effects = UiSystem::getInstance()->getParticleLayer()) effects->removeAllNodes();
    SoundMgr::getInstance()->stopAllSfx();
    showHeldCoins();
    showHeldPoints();
}
