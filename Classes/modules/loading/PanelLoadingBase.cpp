/*
 * Runs the displayed progress after the target of LoadingMgr and reports when it is done. An
 * update calls the derived updatePercent, which calls advance; at 1 that begins the end, and after
 * a rest onRested cleans up and has the event sent.
 */
#include "modules/loading/PanelLoadingBase.h"

#include <algorithm>

#include "modules/loading/LoadingMgr.h"
#include "ui/UiSystem.h"

namespace {

constexpr float REST_WHEN_FULL = 0.5F;

}  // namespace

bool PanelLoadingBase::startLoading(int destScene) {
    // What begins while the last loading rests at its end takes its place.
    cancelEnd();
    if (isUpdating()) return false;
    m_destScene = destScene;
    m_speedUp = 1;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelLoadingBase::onUpdate);
    return true;
}

void PanelLoadingBase::endLoading(int destScene, bool stop) {
    m_destScene = destScene;
    if (stop) stopUpdate();
    cancelEnd();
    UiSystem::getInstance()->scheduleUpdateOnce(REST_WHEN_FULL, this, &PanelLoadingBase::onRested);
}

void PanelLoadingBase::cancelLoading() {
    stopUpdate();
    cancelEnd();
}

float PanelLoadingBase::advance(float target, float elapsed) {
    // In 0.1 seconds the bar gains 0.03, or 0.15 with a speed-up of 5, and never passes the
    // target.
    m_displayed = std::min(target, m_displayed + elapsed * LOADING_SPEED * m_speedUp);
    if (m_displayed >= 1) {
        m_displayed = 1;
        // Stops the updates, so the end is begun once and the rest isn't started over at each
        // frame.
        endLoading(m_destScene, true);
    }
    return m_displayed;
}

bool PanelLoadingBase::isUpdating() const {
    return UiSystem::getInstance()->findRegisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelLoadingBase::onUpdate);
}

void PanelLoadingBase::stopUpdate() {
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelLoadingBase::onUpdate);
}

void PanelLoadingBase::cancelEnd() {
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelLoadingBase::onRested);
    // The end has two steps, the rest and the notice. Both must go, or a cancelled loading would
    // still be reported.
    UiSystem::getInstance()->unscheduleUpdate(this, &PanelLoadingBase::onNotify);
}

void PanelLoadingBase::onUpdate(SystemEvent& event) {
    const auto* loading = LoadingMgr::getInstance();
    updatePercent(loading->getLoadingPercent(), event.value, loading->getLoadingState());
}

void PanelLoadingBase::onRested(SystemEvent&) {
    // Needed after endLoading without stop, which leaves the updates running.
    stopUpdate();
    notifyLoadingComplete();
    onLoadingEnd();
}

void PanelLoadingBase::notifyLoadingComplete() {
    // Goes through the scheduler, so cancelEnd can still hold it back.
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &PanelLoadingBase::onNotify);
}

void PanelLoadingBase::onNotify(SystemEvent&) { dispatchEvent(PanelLoadingEvent(PanelLoadingEvent::LOADING_COMPLETE)); }
