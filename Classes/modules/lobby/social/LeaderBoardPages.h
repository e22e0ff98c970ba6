/*
 * Declares the shared leaderboard page and its two concrete pages. The base does the work from one
 * Kind, while each derived class adds public names that forward to the protected setShown and
 * setRankInfo.
 */
#pragma once

#include <array>

#include "modules/lobby/social/PanelMyCurrentRankInfo.h"

class PanelFriendBar;
class PanelPlayerInfoCard;

// A leaderboard: the first three on large cards, the others in a row, and the player's own place.
class LeaderBoardPage : public Panel {
  public:
    bool postAttachedFromXml() override;

    void requestRankInfo();  // unless the list is there
    // Asks even when the row is already filled.
    void sendRequest();

  protected:
    struct Kind {
        HandlerFriends::RANK_TYPE rankType;
        HandlerFriends::PLAYER_LIST rowList;
        HandlerFriends::PLAYER_LIST top3List;
        PanelMyCurrentRankInfo::RANK_TYPE ownType;
        // The lists and the event name are references, so what they refer to must outlive the
        // page; the lists' sizes are read anew on each update.
        const HandlerFriends::OrvIds& row;
        const HandlerFriends::OrvIds& top3;
        const std::string& rowEvent;
    };

    LeaderBoardPage(IWindow* parent, const Kind& kind) : Panel(parent), m_kind(kind) {}

    void setShown(bool isShown);
    void setRankInfo();

  private:
    void onRowUpdate();

    const Kind m_kind;
    // Null until postAttachedFromXml binds them, so their users test each one.
    std::array<PanelPlayerInfoCard*, 3> m_PanelTopInfo{};
    PanelFriendBar* m_PanelFriendBar = nullptr;
    PanelMyCurrentRankInfo* m_PanelRankDec = nullptr;
};

class PanelLeaderBoardCoins : public LeaderBoardPage {
  public:
    explicit PanelLeaderBoardCoins(IWindow* parent);

    void showCoinsLeaderBorad() { setShown(true); }
    void hidCoinsLeaderBorad() { setShown(false); }
    void setCoinsRankInfo() { setRankInfo(); }
};

class PanelLeaderBoardLevel : public LeaderBoardPage {
  public:
    explicit PanelLeaderBoardLevel(IWindow* parent);

    void showLevelLeaderBorad() { setShown(true); }
    void hidLevelLeaderBorad() { setShown(false); }
    void setLevelRankInfo() { setRankInfo(); }
};
