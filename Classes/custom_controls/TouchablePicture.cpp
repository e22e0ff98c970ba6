#include "custom_controls/TouchablePicture.h"

#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<TouchablePicture, PictureParser>("TouchablePicture");

bool TouchablePicture::isInside(const Point& point) const {
    return Rect{0, 0, getSize().width, getSize().height}.contains(point);
}

void TouchablePicture::release() {
    if (!m_scale.isPressed()) return;
    m_scale.release();
    UiSystem::getInstance()->releaseMouseEvent(this);
}

void TouchablePicture::onTouchBegin(const Point& /*point*/) {
    if (UiSystem::getInstance()->captureMouseEvent(this)) m_scale.press();
}

void TouchablePicture::onTouchMove(const Point& point) {
    if (!isInside(point)) release();
}

void TouchablePicture::onTouchEnd(const Point& point) {
    if (!m_scale.isPressed()) return;
    release();
    if (isInside(point)) dispatchEvent(ButtonEvent(ButtonEvent::BUTTON_CLICKED));
}
