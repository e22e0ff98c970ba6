#include "ui/controls/ProgressBarH.h"

#include <algorithm>

#include "ui/UiSystem.h"

float ProgressBarH::calculateProgressPercent(int64_t value, int64_t maximum) {
    value = std::min(value, maximum);
    return value <= 0 ? 0 : static_cast<float>(static_cast<double>(value) / static_cast<double>(maximum));
}

bool ProgressBarH::setProgress(int64_t value, int64_t maximum) {
    value = std::min(value, maximum);
    const bool changed = value != m_value || maximum != m_maximum;
    m_value = value;
    m_maximum = maximum;
    m_percent = calculateProgressPercent(value, maximum);
    return changed;
}

void ProgressBarH::render(const Point& origin, int state) {
    IWindow::render(origin, state);
    renderFill(origin, getSize().width * m_percent, state);
}

void ProgressBarH::renderFill(const Point& origin, float width, int state) {
    const Point corner = origin + getPosition();
    const float height = getSize().height;
    const float naturalWidth = m_innerStyle->getBestSize().width;
    if (width <= 0) return;
    if (naturalWidth <= width) {
        m_innerStyle->render(corner, {width, height}, state);
        return;
    }
    auto* system = UiSystem::getInstance();
    system->pushClipInfo({true, {corner.x, corner.y, width, height}});
    m_innerStyle->render(corner, {naturalWidth, height}, state);
    system->popClipInfo();
}
