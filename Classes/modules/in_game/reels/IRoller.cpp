/*
 * Works out icon sizes, the screen positions of rows, and where a scrolling strip has to stop. For
 * a stop, getShowTargetIconIndex counts back along the strip and getTargetIconOffset turns a strip
 * index into a scroll offset.
 */
#include "modules/in_game/reels/IRoller.h"

#include <algorithm>
#include <cmath>

#include "platform/LogUtil.h"
#include "ui/UiResMgr.h"

void IRoller::getIconSize(const std::string& name, Size& size) {
    const auto known = m_iconSizes.find(name);
    if (known != m_iconSizes.end()) {
        size = known->second;
        return;
    }
    size = {};
    const std::string piece = getIconPieceName(name);
    if (!UiResMgr::getInstance()->hasPieceInfo(piece)) return;
    // Known sizes alone are cached, so a piece that is missing now is looked up again at the next
    // call.
    size = m_iconSizes[name] = UiResMgr::getInstance()->findPieceInfo(piece)->getSize();
}

void IRoller::getIconSize(Size& size, int windowIndex) {
    // An index without a window leaves the size as the caller passed it.
    if (hasWindow(windowIndex)) getIconSize(m_icons[windowIndex].name, size);
}

Point IRoller::getIconScreenPosition(int row) const {
    const Point column = getScreenPosition();
    return hasWindow(row) ? column + m_firstIconPosition + Point{0, row * m_iconSize.height} : column;
}

Point IRoller::getIconScreenCenterPosition(int row) const {
    return hasWindow(row) ? calculateIconScreenGenterPosition(row) : getScreenPosition();
}

Point IRoller::calculateIconScreenGenterPosition(int row) const {
    // With icons of 100 by 80, the centre of row 2 lies 50 across and 2 * 80 + 40 = 200 down from
    // the first icon.
    return getScreenPosition() + m_firstIconPosition +
           Point{m_iconSize.width / 2, row * m_iconSize.height + m_iconSize.height / 2};
}

void IRoller::setIconVisable(int row, bool visible) {
    if (hasWindow(row) && m_icons[row].window) m_icons[row].window->setVisible(visible);
}

int IRoller::getShowTargetIconIndex(int steps) const {
    // At least 1, so the remainder below never divides by zero.
    const int turn = std::max(m_stripCount, 0) + 1;
    int target = m_currentIndex - steps;
    // In C++ the remainder of a negative number is not positive, hence the second step. With
    // m_stripCount 9, index 2 and 5 steps, -3 becomes (-3 + 10) % 10 = 7.
    if (target < 0) target = (target % turn + turn) % turn;  // more than a turn on a short strip
    LogUtil::getInstance()->debug("ROLLER %d curren icon index is %d, targetindex is %d", m_rollerIndex, m_currentIndex,
                                  target);
    return target;
}

float IRoller::getTargetIconOffset(int index, float turns) const {
    // An unknown index or an empty strip gives the current offset, so the column has nowhere to
    // move.
    if (index < 0 || index >= static_cast<int>(m_iconOffsets.size()) || m_stripLength <= 0) return m_offset;
    const float distance = m_stripLength - m_iconOffsets[index];
    // Rounding up keeps the target from lying behind the current offset when turns is 0 or more.
    // With length 1000, icon offset 300 and current offset 1800, distance is 700 and ceil(1.1) =
    // 2; one extra turn makes 700 + 3 * 1000 = 3700.
    return distance + (std::ceil((m_offset - distance) / m_stripLength) + turns) * m_stripLength;
}
