#pragma once

#include <vector>

#include "custom_controls/ClipPanel.h"
#include "modules/role/HandlerFriends.h"

class ButtonFriendInfoCard;

// A row of players that the finger drags along; the first stands at the right. It has one card more than it shows: a
// card that leaves at one end comes back at the other.
class PanelFriendBar : public ClipPanel {
  public:
    using ClipPanel::ClipPanel;

    bool postAttachedFromXml() override;
    void onPostTouchBegin(const Point& point, IWindow* touched) override;
    void onPostTouchMove(const Point& point, IWindow* touched) override;
    void onPostTouchEnd(const Point& point, IWindow* touched) override;
    void onPostTouchCancelled(const Point& point, IWindow* touched) override { onPostTouchEnd(point, touched); }

    void initFriendCardList(int cards);
    void setFriendCardData(HandlerFriends::PLAYER_LIST list, int count);

  private:
    static constexpr float FIRST_SNAP_SPEED = 2600;

    int getVisibleCount() const { return static_cast<int>(m_cards.size()) - 1; }
    float getMaxOffset() const;
    int getFirstIndex() const;
    float getX(int index) const;
    void updateFriendCardPos(float step);
    void updateScrollBar();
    void onSnap(SystemEvent& event);
    void stopSnapping();

    Panel* m_PanelScrollBar = nullptr;
    Panel* m_PanelsliderBlock = nullptr;
    std::vector<ButtonFriendInfoCard*> m_cards;  // player i is on card i modulo their number

    HandlerFriends::PLAYER_LIST m_list = HandlerFriends::FRIENDS;
    int m_count = 0;
    float m_slot = 0;    // from card to card
    float m_offset = 0;  // how far the row has been dragged to the right

    bool m_isPressed = false;
    float m_touchStartX = 0;
    float m_lastTouchX = 0;
    bool m_isSnapping = false;
    float m_snapTarget = 0;
    float m_snapSpeed = FIRST_SNAP_SPEED;
};
