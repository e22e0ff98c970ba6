#pragma once

#include "modules/role/HandlerFriends.h"
#include "ui/controls/Button.h"

class UserImage;

// A friend, or a player of a leaderboard, in a row of cards.
class ButtonFriendInfoCard : public Button {
  public:
    static constexpr int NOBODY = -1;

    explicit ButtonFriendInfoCard(IWindow* parent = nullptr) : Button(parent) {}

    bool postAttachedFromXml() override;

    void setFriendInfo(int index);  // NOBODY empties the card
    // The list says whether coins are shown, the level, or both. Without info the card stays as it is.
    void setFriendInfo(int index, const OTHER_USER_INFO_tag* info, HandlerFriends::PLAYER_LIST list);
    void fillPlayerInfo(const OTHER_USER_INFO_tag& info, HandlerFriends::PLAYER_LIST list);
    int getFriendDataIndex() const { return m_index; }

  private:
    UserImage* m_PicHead = nullptr;
    Label* m_LaLv = nullptr;
    Label* m_LaName = nullptr;
    Panel* m_PanelMoney = nullptr;
    Label* m_LaMoney = nullptr;
    Label* m_LaRank = nullptr;
    int m_index = NOBODY;
};
