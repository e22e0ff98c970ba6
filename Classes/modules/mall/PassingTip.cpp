/*
 * Makes a window visible and hides it at the next touch end or, if a limit was given, when the
 * time is over.
 */
#include "modules/mall/PassingTip.h"

#include "ui/UiSystem.h"

void PassingTip::show(IWindow* tip, float seconds) {
    // Drops the previous tip with its timer and touch listener, so that an old time limit cannot
    // cut the new tip short.
    hide();
    if (!tip) return;
    m_tip = tip;
    tip->setVisible(true);
    auto* system = UiSystem::getInstance();
    system->scheduleUpdateOnce(0, this, &PassingTip::listenToTouches);  // not to the one that asked for it
    if (seconds > 0) system->scheduleUpdateOnce(seconds, this, &PassingTip::onTimeOver);
}

void PassingTip::hide() {
    if (m_tip) m_tip->setVisible(false);
    auto* system = UiSystem::getInstance();
    system->unscheduleUpdate(this, &PassingTip::listenToTouches);
    system->unscheduleUpdate(this, &PassingTip::onTimeOver);
    system->unregisterEvent(this);
}

void PassingTip::listenToTouches(SystemEvent& /*event*/) {
    UiSystem::getInstance()->registerEvent(TouchEvent::TOUCH_EVENT_END, this, &PassingTip::hide);
}
