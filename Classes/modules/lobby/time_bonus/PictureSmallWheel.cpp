/*
 * Turns a picture by setting its rotation from the time passed since spin(), at each
 * high-frequency update until stopSpin().
 */
#include "modules/lobby/time_bonus/PictureSmallWheel.h"

#include <utility>

#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PictureSmallWheel, PictureParser>("PictureSmallWheel");

void PictureSmallWheel::spin(float degreesPerSecond) {
    m_speed = degreesPerSecond;
    // A call while turning only changes the speed and does not register again.
    if (std::exchange(m_isSpinning, true)) return;
    m_elapsed = 0;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PictureSmallWheel::onUpdate);
}

void PictureSmallWheel::stopSpin() {
    m_isSpinning = false;
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PictureSmallWheel::onUpdate);
}

void PictureSmallWheel::onUpdate(SystemEvent& event) {
    m_elapsed += event.value;
    // At 90 degrees a second, 2 seconds give 180 degrees, or 3.14 radians.
    setRotation(toRadians(m_elapsed * m_speed));
}
