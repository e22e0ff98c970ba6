/*
 * Shows a picture and rotates it in an endless loop until stopped; the action id taken at
 * construction lets stop find the loop again.
 */
#include "modules/msg_box/WaitingIcon.h"

#include "ui/ActionMgr.h"
#include "ui/Actions.h"

WaitingIcon::WaitingIcon() : m_actionId(ActionMgr::getInstance()->genId()) {}

void WaitingIcon::start(IWindow* picture) {
    constexpr float ONE_TURN = 6.28F, SECONDS_A_TURN = 2;
    // Ends the loop on the previous picture first; with null that is all that happens.
    stop();
    if (!picture) return;
    m_picture = picture;
    picture->setVisible(true);
    auto* turn = new ActionRotateBy(picture, ONE_TURN, SECONDS_A_TURN);
    ActionMgr::getInstance()->runAction(new ActionLoop(turn, -1, m_actionId), true);
}

void WaitingIcon::stop() {
    ActionMgr::getInstance()->removeActionById(m_actionId);
    if (m_picture) m_picture->setVisible(false);
    m_picture = nullptr;
}
