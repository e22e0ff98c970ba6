/*
 * Starts or stops a button's glow, and does nothing when it is already in the wanted state.
 */
#include "modules/lobby/Shine.h"

#include "ui/Actions.h"
#include "ui/IWindow.h"
#include "ui/UiAnimationUtil.h"

void Shine::set(IWindow* button, bool isOn) {
    auto* actions = ActionMgr::getInstance();
    if (!button || isOn == actions->isActionRunning(m_actionId)) return;
    if (isOn) {
        actions->runAction(UiAnimationUtil::getShineAction(button, m_actionId), true);
    } else {
        actions->removeActionById(m_actionId);
        // The glow may stop halfway, so the colour is put back.
        button->setTintColor(UiAnimationUtil::DEFAULT_SHINE_COLOR_FROM);
    }
}
