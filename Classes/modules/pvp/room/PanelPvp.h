#pragma once

#include <vector>

#include "modules/pvp/room/PanelPvpBuff.h"
#include "modules/pvp/room/PanelPvpPlayerList.h"
#include "modules/pvp/room/PanelPvpPlayerTip.h"
#include "modules/pvp/room/PanelPvpTitleBar.h"

// What a PvP match adds to the standard room. It is never shown itself: its parts go to the scenes that need them.
class PanelPvp : public Panel {
  public:
    static PanelPvp* getInstance();
    bool initialize();  // once
    void terminate();
    bool isInited() const { return static_cast<bool>(m_Panel_TitleBar); }
    bool postAttachedFromXml() override;

    PanelPvpTitleBar* getTitleBar() const { return m_Panel_TitleBar.get(); }
    PanelPvpPlayerList* getPlayerListPanel() const { return m_Panel_PlayerList.get(); }
    PanelPvpBuff* getBuffPanel() const { return m_Panel_Buff.get(); }
    PanelPvpPlayerTip* getTipPanel() const { return m_Panel_Tip.get(); }
    Panel* getLeftShade() const { return m_PanelLeftShade.get(); }
    Panel* getRightShade() const { return m_PanelRightShade.get(); }
    Panel* getPvpMask() const { return m_PanelPvpMask.get(); }
    std::vector<IWindow*> getRoomParts() const;  // those that lie in the game room, from bottom to top

    void adjustPanelPos();  // once, when the game room stands
    void resetPlayListPos();
    void resetBuffPos();
    void setPvpMaskVisible(bool visible);
    void setPvpOutOfCoinsView();

  private:
    template <class Part>
    void takeOut(LivePtr<Part>& part, const std::string& id);

    LivePtr<PanelPvpTitleBar> m_Panel_TitleBar;
    LivePtr<PanelPvpPlayerList> m_Panel_PlayerList;
    LivePtr<PanelPvpBuff> m_Panel_Buff;
    LivePtr<PanelPvpPlayerTip> m_Panel_Tip;
    LivePtr<Panel> m_PanelLeftShade;
    LivePtr<Panel> m_PanelRightShade;
    LivePtr<Panel> m_PanelPvpMask;
    Point m_playerListPlace;
    Point m_buffPlace;
};
