/*
 * Puts off an award box while the room is covered, and shows it once the room is clear.
 */
#include "modules/msg_box/AwardBox.h"

#include "modules/scene/roomCovered.h"
#include "modules/scene/SceneMgr.h"
#include "ui/Actions.h"

bool AwardBox::makeWait(const EventCallback& newcomer) {
    if (isShown() || !isRoomCovered()) return false;
    // The script form of show() passes an empty callback; setting that would wipe the handler it
    // has just stored.
    if (newcomer) setCallBackFunction(newcomer);
    m_sceneId = SceneMgr::getInstance()->getCurrSceneId();
    auto* wait = new ActionSequeue;
    wait->addAction(createRoomCoveredAction());
    wait->addAction(new ActionCallback(this, &AwardBox::onRoomClear));
    ActionMgr::getInstance()->runAction(wait, true);
    return true;
}

// A new login may have taken him out of the game meanwhile.
void AwardBox::onRoomClear(ActionEvent& /*event*/) {
    if (SceneMgr::getInstance()->getCurrSceneId() == m_sceneId) specialShow();
}
