/*
 * Plays the cut scenes that lead into the meta game's scene and out of it. Both ways wait for the
 * action on the covered room, play a particle over the screen, wait for the room again and only
 * then push or pop the scene. On the way in the tokens are used up first; on the way out the sign
 * in the top bar starts its round again.
 */
#include "modules/meta_game/MetaGameMgr.h"

#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/PanelMetagameInfo.h"
#include "modules/scene/roomCovered.h"
#include "modules/scene/SceneMgr.h"
#include "utils/OnlyOne.h"

MetaGameMgr* MetaGameMgr::getInstance() { return onlyOne<MetaGameMgr>(); }

void MetaGameMgr::enterMetagame() {
    auto* handler = HandlerMetaGame::getInstance();
    // Has to come before the sign is updated, since the sign reads the count from the handler:
    // with no tokens left it shows 3 as needed.
    handler->clearMetagameBet();
    handler->resetMetagameCoinNumChangeState();
    if (auto* sign = PanelMetagameInfo::ofTopBar()) {
        sign->reset();
        sign->updateMetagameCoinNum(false);
    }
    enterMetaGameAct();
}

void MetaGameMgr::enterMetaGameAct() {
    m_cutScenes.start()
        .then(createRoomCoveredAction())
        .call([] { CutSceneParticle::playOverScreen("play"); })
        .wait(CutSceneParticle::DURATION)
        .then(createRoomCoveredAction())  // he may have opened the shop in the last moment
        .call([] { SceneMgr::getInstance()->pushSubScene(SceneMgr::SCENE_META_GAME); });
}

void MetaGameMgr::leaveMetaGame() {
    leaveMetaGameAct();
    // Does not wait for the cut scene, whose steps are only lined up by the call above.
    if (auto* sign = PanelMetagameInfo::ofTopBar()) sign->restartIntroduceAct();
}

void MetaGameMgr::leaveMetaGameAct() {
    m_cutScenes.start()
        .then(createRoomCoveredAction())
        .call([] { CutSceneParticle::playOverScreen("over"); })
        .wait(0.7f)
        .then(createRoomCoveredAction())
        .call([this] {
            // The scene is popped before the end is announced, so listeners are not called ahead
            // of the request to leave it.
            SceneMgr::getInstance()->popSubScene(SceneMgr::SCENE_META_GAME);
            dispatchEvent(MetaGameMgrEvent(MetaGameMgrEvent::META_GAME_END));
        });
}
