/*
 * Scrolls a long list of players with a handful of cards. m_offset says where the row stands: for
 * each step of a drag or a glide, updateFriendCardPos clamps it, places the cards, gives them
 * their players and moves the scroll bar. The end of a touch may start a glide, which onSnap
 * carries on at each HIGH_FREQ_UPDATE until whole cards are in place. initFriendCardList must come
 * before the data, as the number of cards and m_slot decide the geometry.
 */
#include "modules/lobby/social/PanelFriendBar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "modules/lobby/social/ButtonFriendInfoCard.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"

static const bool registered = registerWindow<PanelFriendBar, PanelParser>("PanelFriendBar");

bool PanelFriendBar::postAttachedFromXml() {
    bind(m_PanelScrollBar, "m_PanelScrollBar");
    bind(m_PanelsliderBlock, "m_PanelScrollBar/m_PanelsliderBlock");
    showIfPresent(m_PanelScrollBar, false);
    return true;
}

void PanelFriendBar::initFriendCardList(int cards) {
    for (int i = 0; i < cards; ++i) {
        ButtonFriendInfoCard* card = nullptr;
        if (bind(card, "m_BtnInfoCard" + std::to_string(i))) m_cards.push_back(card);
    }
    // Card 0 stands to the right of card 1, so the difference is positive. With fewer than two
    // cards it stays 0, and the row cannot be dragged.
    if (m_cards.size() > 1) m_slot = m_cards[0]->getPosition().x - m_cards[1]->getPosition().x;
}

// The lists grow one player at a time, and begin anew with another account.
void PanelFriendBar::setFriendCardData(HandlerFriends::PLAYER_LIST list, int count) {
    // A higher count of the same list is growth and keeps the cards; an equal or lower one counts
    // as a new list. Emptying the cards resets their indices, without which updateFriendCardPos
    // would leave the old players on them.
    const bool isAnotherList = list != m_list || count <= m_count;
    m_list = list;
    m_count = count;
    if (isAnotherList) {
        for (ButtonFriendInfoCard* card : m_cards) card->setFriendInfo(ButtonFriendInfoCard::NOBODY);
        stopSnapping();
    }
    updateFriendCardPos(0);
}

// --- Where the cards are

float PanelFriendBar::getMaxOffset() const {
    // With 20 players, 6 cards and a slot of 100 this is 15 times 100, or 1500; with 5 players or
    // fewer it is 0.
    return std::max(static_cast<float>(m_count - getVisibleCount()), 0.0f) * std::max(m_slot, 0.0f);
}

int PanelFriendBar::getFirstIndex() const { return m_slot > 0 ? static_cast<int>(m_offset / m_slot) : 0; }

float PanelFriendBar::getX(int index) const {
    return static_cast<float>(getVisibleCount() - 1 - index) * m_slot + m_offset;
}

void PanelFriendBar::updateFriendCardPos(float step) {
    m_offset = std::clamp(m_offset + step, 0.0f, getMaxOffset());
    const int first = getFirstIndex();
    // With 6 cards, a slot of 100 and an offset of 250, first is 2: players 2 to 7 go on cards 2,
    // 3, 4, 5, 0 and 1, from x 450 down to -50.
    for (int index = first; index < first + std::ssize(m_cards); ++index) {
        ButtonFriendInfoCard* card = m_cards[index % m_cards.size()];
        card->setPosition(getX(index), card->getPosition().y);
        // At the far end the spare card has no player: with 20 players first is 15, and index 20
        // is past the list.
        if (index >= m_count) {
            card->setFriendInfo(ButtonFriendInfoCard::NOBODY);
        } else if (card->getFriendDataIndex() != index) {
            card->setFriendInfo(index, HandlerFriends::getInstance()->getPlayerInfoFromKeyIndex(m_list, index), m_list);
        }
    }
    updateScrollBar();
}

void PanelFriendBar::updateScrollBar() {
    if (!m_PanelScrollBar || !m_PanelsliderBlock || getMaxOffset() <= 0) return;
    const float track = m_PanelScrollBar->getSize().width;
    const float thumb = track * static_cast<float>(getVisibleCount()) / static_cast<float>(m_count);
    m_PanelsliderBlock->setSize(thumb, m_PanelsliderBlock->getSize().height);
    // The thumb runs against the offset: at 0 it is at the right end, where the first player
    // stands, and at the maximum it is at the left. The early return above keeps this from
    // dividing by 0.
    m_PanelsliderBlock->setPosition((track - thumb) * (1 - m_offset / getMaxOffset()),
                                    m_PanelsliderBlock->getPosition().y);
}

// --- The finger

void PanelFriendBar::onPostTouchBegin(const Point& point, IWindow* touched) {
    UiSystem::getInstance()->captureMouseEvent(touched);
    // A touch during a glide does not drag: m_isPressed stays false, and the move and end handlers
    // stop at that.
    if (m_isSnapping) return;
    m_isPressed = true;
    m_touchStartX = m_lastTouchX = point.x;
    showIfPresent(m_PanelScrollBar, getMaxOffset() > 0);
}

void PanelFriendBar::onPostTouchMove(const Point& point, IWindow* /*touched*/) {
    if (!m_isPressed || getMaxOffset() <= 0) return;
    const float step = point.x - std::exchange(m_lastTouchX, point.x);
    if (step < 0) {
        LogUtil::getInstance()->debug("MOVING ----- card data index==%d,card pos =%f,surplusDes = %f", getFirstIndex(),
                                      getX(getFirstIndex()), m_offset);
    }
    updateFriendCardPos(step);
}

// The row goes on the way it was dragged, until whole cards are shown.
void PanelFriendBar::onPostTouchEnd(const Point& point, IWindow* touched) {
    UiSystem::getInstance()->releaseMouseEvent(touched);
    showIfPresent(m_PanelScrollBar, false);
    if (!std::exchange(m_isPressed, false) || getMaxOffset() <= 0 || point.x == m_touchStartX) return;
    const bool wentRight = point.x > m_touchStartX;
    // From an offset of 250 with a slot of 100, a drag to the right goes on to 300 and one to the
    // left to 200.
    const float slots = wentRight ? std::ceil(m_offset / m_slot) : std::floor(m_offset / m_slot);
    m_snapTarget = std::min(slots * m_slot, getMaxOffset());
    if (!wentRight) {
        LogUtil::getInstance()->debug("END******m_DestOffset==%f,pFriendCard index =%d, pFriendCard pos =%f",
                                      m_offset - m_snapTarget, getFirstIndex(), getX(getFirstIndex()));
    }
    m_isSnapping = m_snapTarget != m_offset;
    if (m_isSnapping)
        UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelFriendBar::onSnap);
}

void PanelFriendBar::onSnap(SystemEvent& event) {
    constexpr float LAST_SNAP_SPEED = 1600;
    constexpr float SLOWING = 100;
    if (m_snapSpeed > LAST_SNAP_SPEED) m_snapSpeed -= SLOWING;
    const float reach = m_snapSpeed * event.value;
    const float left = m_snapTarget - m_offset;
    if (std::abs(left) > reach) return updateFriendCardPos(std::copysign(reach, left));
    // Set exactly, so that the glide neither passes the target nor stops beside it through
    // rounding.
    m_offset = m_snapTarget;
    updateFriendCardPos(0);
    stopSnapping();
}

// Also called when no glide is running; it restores the first speed for the next one.
void PanelFriendBar::stopSnapping() {
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelFriendBar::onSnap);
    m_isSnapping = false;
    m_snapSpeed = FIRST_SNAP_SPEED;
}
