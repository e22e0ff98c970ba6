#pragma once

#include "ui/IWindow.h"

class IAction;
class Label;
class Picture;

// The notice of the coin insurance, which refills the coins of a player who has few. It slides out from below the top
// bar when that begins and when it is over, and has the bar show the coins that come.
class PanelInsurance : public Panel {
  public:
    enum SHOW_ACTION_STATE { SAS_STARTING = 0, SAS_RENEWING = 1, SAS_NONE = 2 };
    static const uint32_t ADD_COINS_PIC_COMBINE_ACT_ID;
    static const uint32_t ADD_COINS_PIC_SCALE_ACT_ID;
    static const uint32_t ADD_COINS_PIC_MOVE_ACT_ID;
    static const uint32_t PANEL_SHOWING_ACT_ID;
    static const uint32_t PANEL_HID_ACT_ID;

    using Panel::Panel;
    bool postAttachedFromXml() override;
    void initInsurance() { updateUi(); }

    void slideOut(bool show);
    void close();  // at once
    void panelReset();
    bool isShowing() const { return getPosition().y > 0; }
    int getShowActionState() const { return m_showState; }
    bool isNoticeEnd() const { return m_isNoticeEnd; }

  private:
    void updateUi();
    void onStarted();
    void onOver();
    void onCleared();
    void onStartDue(SystemEvent& event);
    void onTimeOver(SystemEvent& /*event*/) { slideOut(false); }
    void onBuyCoins();

    void snapHidden();
    void slideIn();
    void slideAway();
    IAction* createCoinFlight() const;
    void onCoinLanded(ActionEvent& event);
    void beginRenewing();
    void putCoinBack();
    void showView(const Panel* view);

    Panel* m_PanelRenewStart = nullptr;
    Label* m_LbRenewStartDes = nullptr;
    LivePtr<Picture> m_PicAddCoins;  // in the scene while it flies
    Panel* m_PanelRenewing = nullptr;
    Label* m_LbRenewingDes = nullptr;
    Label* m_LbCurStarLv = nullptr;
    Label* m_LbCurLimit = nullptr;
    Label* m_LbNextStarLv = nullptr;
    Label* m_LbNextLimit = nullptr;
    Panel* m_PanelOverRenew = nullptr;
    Label* m_LbOverRenewDes = nullptr;

    Point m_shownPosition;
    Point m_hiddenPosition;
    Point m_coinPosition;
    SHOW_ACTION_STATE m_showState = SAS_NONE;
    bool m_bIsInit = true;  // no notice since the login
    bool m_isNoticeEnd = true;
    bool m_bStartGrowActShowed = false;
};
