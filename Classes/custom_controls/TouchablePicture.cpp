#include "custom_controls/TouchablePicture.h"

#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<TouchablePicture, PictureParser>("TouchablePicture");

void TouchablePicture::release() {
    if (!m_scale.isPressed()) return;
    m_scale.release();
    UiSystem::getInstance()->releaseMouseEvent(this);
}

void TouchablePicture::onTouchBegin(const Point& /*point*/) {
    if (UiSystem::getInstance()->captureMouseEvent(this)) m_scale.press();
}

void TouchablePicture::onTouchMove(const Point& point) {
    if (!m_scale.isUnder(point)) release();
}

void TouchablePicture::onTouchEnd(const Point& point) {
    if (!m_scale.isPressed()) return;
    release();
    if (m_scale.isUnder(point)) dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
}
