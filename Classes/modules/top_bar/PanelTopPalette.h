#pragma once

#include <array>
#include <cstdint>

#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundPanel.h"
#include "particles/GeneralParticle.h"
#include "particles/MovieClipParticle.h"
#include "utils/Tick.h"
#include "utils/TimerDispatcher.h"

class Button;
class Label;
class PanelInsurance;
class PanelJackpot;
class PanelJackpotBBS;
class PanelLevelInfo;
class PanelMetagameInfo;
class Picture;
class PictureCoin;
class ProgressBarExp;

// The bar at the top of the lobby and of every room: coins, gems, level, and the way to the shop, the settings and the
// lobby. There is one; it moves from scene to scene.
class PanelTopPalette : public SoundPanel {
  public:
    static const uint32_t GROW_COIN_ADD_COINS_ACT;
    static const uint32_t COIN_GROWING_ACT;
    static const uint32_t INSURANCE_BTN_SHINE_ACTION;
    static const uint32_t EXP_ACT_ID;
    static const uint32_t EXP_BUFF_BORDER_ACT;
    static const uint32_t EVENT_SHINE_ACT;

    static PanelTopPalette* getInstance();
    PanelTopPalette() = default;
    ~PanelTopPalette() override;

    bool initialize();  // once
    void terminate() {}
    bool isInited() const { return m_isInited; }  // its layout is there
    bool postAttachedFromXml() override;

    // Which buttons a scene has.
    void showComponents(bool lobby, bool setting, bool goldLines, bool eventsAndNews, bool mall);
    void setLobbyVisible(bool visible);  // in place of the news

    void updateCoins();
    void updateCash();
    void updateLevelInfo(bool force);  // also when no experience came
    void updateNews();
    void setStarRank();
    void setEventsNum();

    // On the screen: where coins fly to.
    Point getPicCoinCenterPos() const;
    Point getPicCoinScreenPos() const;

    // Windows of their own, each placed where the scene wants it. Null while the bar has no layout.
    PanelLevelInfo* getLevelInfoPanel() const { return m_PanelLevelInfo.get(); }
    PanelInsurance* getInsurancePanel() const { return m_PanelInsurance.get(); }
    PanelJackpot* getJackPotPanel() const { return m_PanelJockpot.get(); }
    PanelJackpotBBS* getJackpotBBSPanel() const { return m_PaneJackpotBBS.get(); }
    PanelMetagameInfo* getMetaGameInfoPanel() const { return m_PanelMetGame.get(); }
    void closeLevelInfo(bool now = false);
    void actionJackpotHeadEffect();

    // How the coins of the insurance arrive: first, at every step, at the end. Unless forced, the end waits for a step
    // that is on its way.
    void startGrowCoinsAction();
    void growingCoinsAction();
    void endGrowCoinsAction(bool force);
    void detectionGrowingCoinsState();  // after another scene has come

  private:
    void bindCoins();
    void bindExp();
    void bindButtons();
    void bindDetachedPanels();
    void listen();

    void onRoleInitialized();
    void onRoleInfoUpdate();
    void onExpUpdate() { updateLevelInfo(false); }
    void onRoleReset();
    void onEventStateChanged();

    void onLobby();
    void onSetting();
    void onMall();
    void onRechargeCoins();
    void onRechargeCash();
    void onExp();
    void onInsurance();
    void onEvents();
    void onNew();
    void onJackpotBBS();

    void updateExpInfo(bool force);
    void showExp(bool withBuffPart);
    void onFlashEnd(ActionEvent& event);
    void onlyShowExp(bool show);
    void onBuffUpdate();
    void enableExpBuffState(bool on);
    void updateBuffTexts();
    void onBuffTick(const TimerDispatcher::TIMER_INFO* info);

    void showGrowing();
    void setRemainCoins(bool hideNone);
    void onCountDownTick(const TimerDispatcher::TIMER_INFO* info);
    void flyGrownCoins();
    void onGrownCoinsLanded(ActionEvent& event);
    void countGrownCoins(float progress);
    void removeEventsShine();

    bool m_isInited = false;
    int64_t m_shownCoins = 0;

    HandlerRole::EXP_INFO_tag m_expInfo;
    int m_shownExpUpdate = -1;
    Tick m_sinceExpUpdate;
    int m_buffTimer = 0;
    std::array<engine::RefPtr<GeneralParticle>, 2> m_buffSparks;

    bool m_bGrowCoinsAct = false;  // a step is on its way to the coins
    bool m_isGrowEndRequested = false;
    int64_t m_grownCoins = 0;    // of the last step
    int64_t m_countedCoins = 0;  // of those, already shown
    int m_countDownTimer = 0;
    engine::RefPtr<MovieClipParticle> m_insuranceShine;
    engine::RefPtr<MovieClipParticle> m_growingEffect;

    engine::RefPtr<MovieClipParticle> m_eventsShine;
    bool m_isEventsShineAllowed = true;

    Panel* m_PanelGoldLineL = nullptr;
    Panel* m_PanelGoldLineR = nullptr;

    Picture* m_PicGrowing = nullptr;
    PictureCoin* m_PicCoin = nullptr;
    Label* m_LblCoins = nullptr;
    Button* m_BtnInsurance = nullptr;
    Label* m_LbGrowActCoins = nullptr;
    Label* m_LaGrowTotalCoins = nullptr;
    Label* m_LblCash = nullptr;
    Panel* m_PanelCountDown = nullptr;
    Label* m_LbCountDown = nullptr;
    Picture* m_PicStar = nullptr;

    ProgressBarExp* m_ExpProgressBar = nullptr;
    Panel* m_PanelBuffProgress = nullptr;
    ProgressBarExp* m_ProgressBarHExpWhenBuff = nullptr;
    Panel* m_PanelBuffBorder = nullptr;
    Panel* m_PanelEffectLayer = nullptr;
    Label* m_LblExp = nullptr;
    Label* m_LblBuff = nullptr;
    Label* m_LblExpWhenBuff = nullptr;
    Panel* m_Panel_ExpCover = nullptr;
    Label* m_LblLevel = nullptr;

    Button* m_BtnLobby = nullptr;
    Button* m_BtnNew = nullptr;
    Button* m_BtnMall = nullptr;
    Button* m_BtnEvents = nullptr;
    Button* m_BtnSetting = nullptr;
    Picture* m_PicNewsRed = nullptr;
    Picture* m_PicEventRed = nullptr;
    Picture* m_PicEventLogo = nullptr;

    LivePtr<PanelLevelInfo> m_PanelLevelInfo;
    LivePtr<PanelInsurance> m_PanelInsurance;
    LivePtr<PanelJackpot> m_PanelJockpot;
    LivePtr<PanelJackpotBBS> m_PaneJackpotBBS;
    LivePtr<PanelMetagameInfo> m_PanelMetGame;
};
