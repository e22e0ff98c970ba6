/*
 * Declares the card: setPlayerInfo is the entry that copes with a missing player, while
 * fillPlayerInfo needs one; the controls are null until postAttachedFromXml binds them.
 */
#pragma once

#include "modules/role/HandlerFriends.h"
#include "ui/IWindow.h"

class Label;
class UserImage;

// One of the first three of a leaderboard.
class PanelPlayerInfoCard : public Panel {
  public:
    using Panel::Panel;

    bool postAttachedFromXml() override;
    void setPlayerInfo(const OTHER_USER_INFO_tag* info, HandlerFriends::PLAYER_LIST list);  // null: nobody
    void fillPlayerInfo(const OTHER_USER_INFO_tag& info, HandlerFriends::PLAYER_LIST list);

  private:
    Label* m_LbRankValue = nullptr;
    Label* m_LbName = nullptr;
    UserImage* m_PicHead = nullptr;
};
