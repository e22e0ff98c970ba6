#pragma once

#include "modules/role/HandlerFriends.h"
#include "ui/IWindow.h"

class Label;
class Picture;
class UserImage;

// The player's own place in a leaderboard, on a scale from the last to the first.
class PanelMyCurrentRankInfo : public Panel {
  public:
    enum RANK_TYPE { BY_COINS = 0, BY_LEVEL = 1 };

    using Panel::Panel;

    static int shortenRank(int rank);  // to four digits

    bool postAttachedFromXml() override;
    void setRankType(RANK_TYPE type) { m_rankType = type; }
    void updateMyRankType();
    void setMyInfo();
    void setMyTop();
    void setMyInfoCardPos();

  private:
    const HandlerFriends::SELF_RANK_INFO_tag* getOwnRank() const;

    Label* m_LaTopRank = nullptr;
    Panel* m_PanelMyInfo = nullptr;
    Picture* m_PicDownBg = nullptr;
    Picture* m_PicUpBg = nullptr;
    UserImage* m_PicHead = nullptr;
    Label* m_LaMyName = nullptr;
    Label* m_LabRankValue = nullptr;
    Picture* m_Picmark = nullptr;
    RANK_TYPE m_rankType = BY_COINS;
};
