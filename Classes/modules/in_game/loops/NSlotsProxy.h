/*
 * Declares the standard loop as a set of overrides of BettingProxy, plus follow-ups and effects
 * that derived loops may reuse. The protected part is open to them; the private part keeps the
 * waiting for special icons and the introduction to itself. Both rest on small pieces of state:
 * m_effect is renewed for each spin, and m_introOpen lives as long as the introduction window.
 */
#pragma once

#include "modules/in_game/loops/BettingProxy.h"
#include "modules/in_game/reels/NRollingATL.h"

class NReel;
class PanelThemeIntroductionEvent;

// The game loop of every theme that plays in the standard game room, and of those that offer all its features in a room
// of their own.
class NSlotsProxy : public BettingProxy {
  public:
    static constexpr int FIRST_NID = 10000;

    // A derived loop passes its own name and first number on to BettingProxy.
    explicit NSlotsProxy(const std::string& name = "NSlotsProxy", int firstNid = FIRST_NID);

  protected:
    void initInGameUi() override;
    void initIcons() override;
    void registerEvents() override;
    void unregisterEvents() override;
    void onEnd() override;
    void updateSpinBarEnableState() override;
    bool isStoppable() override;
    void updateFreeSpinEffect() override;
    void setBetInfo(PanelSpinBar::BET_INFO_tag info) override;
    int sendSpinRequestToServer() override;
    void stopReels() override;

    TimeLine* createOnGameBeginATL() override;
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
    TimeLine* createNextRollingATL(float& delay) override;
    TimeLine* createScatterGameATL();
    TimeLine* createNextMetaGameATL();
    TimeLine* createNextDsaGameATL();
    void requestFreeSpin() override;
    void onFreeSpinSummaryATLStart(TimeLineEvent& event) override;
    void showFreeSpinBet();
    void hideFreeSpinBet();

  private:
    NReel* getReel() const;
    void collectAnticipation();
    bool isAnticipating() const { return m_effect.scatterAnticipation || m_effect.bonusAnticipation; }
    void stopQuickSpeedSfx();

    void onRollingEnd(RollingATLEvent& event);
    void onSpinBarDoubleSpecialAClick(PanelSpinBarEvent& event);
    void onDoubleSpecialInfoUpdate(IEvent& event);
    void onIntroductionStart(TimeLineEvent& event);
    // True keeps the introduction's time line running; the close event clears the flag and so ends
    // it.
    bool onIntroductionUpdate(float /*dt*/) { return m_introOpen; }
    void onThemeIntroductionClose(PanelThemeIntroductionEvent& event);
    void onJackpotHeadEffectStart(TimeLineEvent& event);

    bool m_introOpen = false;
    VolatileRollingATL::EFFECT_INFO_tag m_effect;  // which columns keep the player waiting
    // The handle of the running sound, 0 if there is none.
    int m_quickSpeedSfx = 0;
    // Empties through removePart(), which also takes the effect out of the loop.
    LivePtr<TimeLine> m_freeSpinBet;
};
