/*
 * Turns a wheel of pages by a single value, m_angle: page i is in front at i * PAGE_STEP, and
 * updateTablesPos() derives positions and opacity from it. A touch stops the wheel and a drag
 * changes the angle; the release sets m_targetAngle, towards which onUpdate() turns until it
 * arrives and unregisters itself. setPages() comes before turnToPage(), which places the pages.
 */
#include "custom_controls/PanelCarousel.h"

#include <algorithm>
#include <cmath>

#include "ui/UiSystem.h"

void PanelCarousel::show() { UiSystem::getInstance()->showModalWindow(this); }

// A wheel that is closed while it turns is found on a page the next time.
void PanelCarousel::close() {
    // The clamp is needed because a drag can go beyond both ends. An angle of 0.3 is 1.25 steps
    // and gives page 1.
    turnToPage(static_cast<int>(std::lround(std::clamp(m_angle, 0.0f, lastAngle()) / PAGE_STEP)));
    UiSystem::getInstance()->closeModalWindow(this);
}

bool PanelCarousel::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

void PanelCarousel::setPages(std::vector<IWindow*> pages, const IWindow* model) {
    m_pages = std::move(pages);
    if (!model) return;
    m_pageSize = model->getSize();
    m_center = {getSize().width / 2, model->getPosition().y + m_pageSize.height / 2};
}

void PanelCarousel::turnToPage(int page) {
    stopTurning();
    m_dragging = false;
    m_angle = static_cast<float>(page) * PAGE_STEP;
    updateTablesPos();
}

void PanelCarousel::updateTablesPos() {
    for (size_t i = 0; i < m_pages.size(); ++i) {
        IWindow* page = m_pages[i];
        if (!page) continue;
        page->setPosition(calculatePosition(static_cast<int>(i)));
        // The neighbours hang in as bare sheets: the edge of the screen would cut what they say.
        const float pagesAway = std::abs(static_cast<float>(i) - m_angle / PAGE_STEP);
        // Full up to about 0.62 pages away and gone from 0.95 on; at 0.8 it is 0.15 * 3 = 0.45.
        const float alpha = std::clamp((0.95f - pagesAway) * 3, 0.0f, 1.0f);
        for (uint32_t child = 0; child < page->getNumChildren(); ++child) page->getChild(child)->setAlpha(alpha);
    }
}

Point PanelCarousel::calculatePosition(int page) const {
    const float turned = static_cast<float>(page) * PAGE_STEP - m_angle;
    // The page in front has turned by 0 and lies on the centre. Its neighbour, at 0.24, hangs
    // about 951 to the side and 115 lower.
    return {RADIUS * std::sin(turned) + m_center.x - m_pageSize.width / 2,
            RADIUS * (1 - std::cos(turned)) + m_center.y - m_pageSize.height / 2};
}

float PanelCarousel::lastAngle() const {
    return m_pages.empty() ? 0 : static_cast<float>(m_pages.size() - 1) * PAGE_STEP;
}

void PanelCarousel::onPostTouchBegin(const Point& point, IWindow* /*touched*/) {
    stopTurning();
    m_dragging = true;
    m_touchPoint = point;
    m_touchAngle = m_angle;
}

void PanelCarousel::onPostTouchMove(const Point& point, IWindow* /*touched*/) {
    if (!m_dragging) return;
    constexpr float BEYOND = 0.4f * PAGE_STEP;
    // A page near the front moves sideways by RADIUS times the sine, so the arcsine makes it
    // follow the finger. The clamp keeps the value within the arcsine's domain.
    const float moved = std::clamp((point.x - m_touchPoint.x) / RADIUS, -1.0f, 1.0f);
    m_touchPoint = point;
    m_angle = std::clamp(m_angle - std::asin(moved), -BEYOND, lastAngle() + BEYOND);
    updateTablesPos();
}

// Released, it goes on to the next page, or back to the one before when it was dragged that way.
void PanelCarousel::onPostTouchEnd(const Point& /*point*/, IWindow* /*touched*/) {
    if (!m_dragging) return;
    const float lowerPage = std::floor(m_angle / PAGE_STEP + 0.001f);  // three steps are not quite 0.72 in floats
    const bool draggedBack = m_angle - m_touchAngle < -0.1f * PAGE_STEP;
    // A tap on page 1 leads to 2. Dragged from 2 back to 1.7, the wheel goes to 1; dragged from 1
    // on to 1.3, it goes to 2. On the last page snapTo() holds it there.
    snapTo((draggedBack ? lowerPage : lowerPage + 1) * PAGE_STEP);
}

void PanelCarousel::onPostTouchCancelled(const Point& /*point*/, IWindow* /*touched*/) {
    if (m_dragging) snapTo(std::round(m_angle / PAGE_STEP) * PAGE_STEP);
}

void PanelCarousel::snapTo(float angle) {
    m_dragging = false;
    m_targetAngle = std::clamp(angle, 0.0f, lastAngle());
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelCarousel::onUpdate);
}

void PanelCarousel::stopTurning() {
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelCarousel::onUpdate);
}

void PanelCarousel::onUpdate(SystemEvent& event) {
    const float way = m_targetAngle - m_angle;
    const float step = 2 * PAGE_STEP * event.value;
    // The last step lands on the target itself; a full one would overshoot and swing back.
    if (std::abs(way) <= step) {
        m_angle = m_targetAngle;
        stopTurning();
    } else {
        m_angle += std::copysign(step, way);
    }
    updateTablesPos();
}
