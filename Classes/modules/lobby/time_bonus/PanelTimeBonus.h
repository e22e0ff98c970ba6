#pragma once

#include <array>

#include "modules/lobby/Shine.h"
#include "ui/IWindow.h"
#include "utils/TimerDispatcher.h"

class Button;
class Label;
class LabelBMFont;
class PanelFortuneWheel;
class Picture;
class PictureSmallWheel;
struct HandlerTimeBonusEvent;

// The free coins in the lobby's bottom bar: the time until the next ones, or the button that claims them.
class PanelTimeBonus : public Panel {
  public:
    using Panel::Panel;
    ~PanelTimeBonus() override;

    bool postAttachedFromXml() override;
    // What pops up above the bar when the wheel can be spun.
    void setWheelTip(Picture* tip, PictureSmallWheel* wheel);

  private:
    enum CLAIM_STATE { IDLE = 0, WHEEL_OPEN = 1, CLAIMING = 2 };

    void listen();
    void checkActionAndTimer();
    void updateUi();
    void updateCountdown();
    void showWheelTip(bool isUp);
    void turnSmallWheel(bool turns);
    void onWheelTipMoved(ActionEvent& event);
    bool isDue() const;

    void onBonusInit();
    void onSceneTransitionEnd();
    void onTick(const TimerDispatcher::TIMER_INFO* info);

    void onNormalBonus();
    void onClaimReturn(HandlerTimeBonusEvent& event);
    void onMegaBonus();
    void onWheelClaimed();
    void flyCoins(const IWindow* from, int64_t coins);
    void raiseAmount(int64_t coins);
    void onAmountRisen(ActionEvent& event);
    void endClaimSoon();
    void onClaimShown(SystemEvent& /*event*/) { endClaim(); }
    void endClaim();

    Button* m_Btn_NormalBonus = nullptr;
    Picture* m_Pic_Coins = nullptr;
    Label* m_Lbl_Bonus = nullptr;
    Button* m_Btn_MegaBonus = nullptr;
    Picture* m_Pic_CountDown = nullptr;
    Label* m_LblRemainTime = nullptr;
    Picture* m_PicProgress = nullptr;
    std::array<Label*, 5> m_Lbl_Progress{};
    LivePtr<LabelBMFont> m_LblFlyHint;  // in the particle layer, or nowhere
    Picture* m_Pic_WheelTip = nullptr;
    PictureSmallWheel* m_Pic_Wheel = nullptr;
    LivePtr<PanelFortuneWheel> m_fortuneWheel;  // in the modal layer, or nowhere

    CLAIM_STATE m_claimState = IDLE;
    int m_timer = 0;
    Point m_tipPlace;
    bool m_isTipUp = false;
    const uint32_t m_tipActionId = ActionMgr::getInstance()->genId();
    const uint32_t m_hintActionId = ActionMgr::getInstance()->genId();
    Shine m_normalShine{1112};
    Shine m_megaShine{1113};
};
