#include "ui/CoordinateUtil.h"

#include "ui/IWindow.h"

bool CoordinateUtil::initialize(float defineWidth, float defineHeight, float deviceWidth, float deviceHeight) {
    m_DefineSize = {defineWidth, defineHeight};
    m_DeviceSize = {deviceWidth, deviceHeight};
    return true;
}

void CoordinateUtil::centerWindow(IWindow* window) {
    const Size outer = window->getParent() ? window->getParent()->getSize() : m_DeviceSize;
    const Size& size = window->getSize();
    window->setPosition((outer.width - size.width) / 2, (outer.height - size.height) / 2);
}

void CoordinateUtil::adjustPosition(Point& out, const Point& point, float factorX, float factorY) {
    out = {point.x + (m_DefineSize.width - m_DeviceSize.width) * factorX * 0.5f,
           point.y + (m_DefineSize.height - m_DeviceSize.height) * factorY * 0.5f};
}

void CoordinateUtil::adjustPosition(IWindow* window, float factorX, float factorY) {
    Point position;
    adjustPosition(position, window->getPosition(), factorX, factorY);
    window->setPosition(position);
}

bool CoordinateUtil::setScreenPosition(IWindow* window, const Point& screenPosition) {
    const IWindow* parent = window->getParent();
    if (!parent) return false;
    window->setPosition(screenPosition - parent->getScreenPosition() + parent->getScrollPosition());
    return true;
}

void CoordinateUtil::shiftLayer(IWindow* window, IWindow* newParent) {
    IWindow* parent = window->getParent();
    if (!parent || !newParent || parent == newParent) return;
    const Point screenPosition = window->getScreenPosition();
    if (!newParent->addChild(window)) return;
    setScreenPosition(window, screenPosition);
}

bool CoordinateUtil::isInScreen(const Point& point, const Size& size) {
    return point.x < m_DeviceSize.width && point.y < m_DeviceSize.height && point.x + size.width > 0 &&
           point.y + size.height > 0;
}

Point CoordinateUtil::getAlignScreenPosition(const IWindow* window, const IWindow* target) {
    return target->getScreenPositionCenter() - Point{window->getSize().width / 2, window->getSize().height / 2};
}

void CoordinateUtil::alignCenterPoint(IWindow* window, const IWindow* target) {
    setScreenPosition(window, getAlignScreenPosition(window, target));
}

bool CoordinateUtil::replaceWindow(IWindow* old, IWindow* replacement, bool deleteOld, bool copyPosition,
                                   bool copySize) {
    IWindow* parent = old->getParent();
    if (old == replacement || !parent) return false;
    if (replacement->getParent()) replacement->getParent()->removeChild(replacement, false);
    if (!parent->addChild(replacement, parent->getChildIndex(old))) return false;
    if (copyPosition) replacement->setPosition(old->getPosition());
    if (copySize) replacement->setSize(old->getSize());
    parent->removeChild(old, deleteOld);
    return true;
}

Point CoordinateUtil::getScreenPos(const IWindow* window, const IWindow* ancestor) {
    if (!ancestor) return window->getScreenPosition();
    return ancestor->getScreenPosition() + window->getPosition() - window->getScrollPosition();
}

Point CoordinateUtil::getLocalPosByScreenPos(const IWindow* window, const Point& screenPosition,
                                             const IWindow* ancestor) {
    return screenPosition - getScreenPos(window, ancestor) + window->getScrollPosition();
}

Point CoordinateUtil::getScreenPosByLocalPos(const IWindow* window, const Point& localPosition,
                                             const IWindow* ancestor) {
    return getScreenPos(window, ancestor) + localPosition - window->getScrollPosition();
}

Point CoordinateUtil::getLocalPosByOtherWndLocalPos(const IWindow* window, const IWindow* other, const Point& point,
                                                    const IWindow* ancestor, const IWindow* otherAncestor) {
    return getLocalPosByScreenPos(window, getScreenPosByLocalPos(other, point, otherAncestor), ancestor);
}
