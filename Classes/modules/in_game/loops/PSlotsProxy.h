/*
 * Narrows the betting loop to the terms of a match by overriding its hooks. The bet hooks offer
 * one fixed bet on the full number of lines, and the spin hooks replace how a spin is sent and how
 * its result is collected. The loop learns through isLeaveRequested() that m_matchEnded is set,
 * while private handlers take the events of the introduction and the forfeit question.
 */
#pragma once

#include "modules/in_game/loops/BettingProxy.h"

class MsgBoxEvent;

// The game loop of a PvP match: one bet for everybody, paid from the match's credits; what is won is score.
class PSlotsProxy : public BettingProxy {
  public:
    static constexpr int NID_BONUS_GAME = 20000;
    static constexpr int NID_FREE_SPIN = 20001;
    static constexpr int NID_OUT_OF_COINS = 20002;

    PSlotsProxy() : BettingProxy("PSlotsProxy", NID_BONUS_GAME) {}
    void requestExitGame() override;

  protected:
    void collectThemeInfo() override;
    void initInGameUi() override;
    void initSpinBar() override;
    void initIcons() override;
    void registerEvents() override;
    void stopListeningToHandlers() override;
    void restoreRoom() override;
    void updateSpinBarEnableState() override;
    TimeLine* createOnGameBeginATL() override;

    bool isSpinHandlerIdle() override;
    int sendSpin(const PanelSpinBar::BET_INFO_tag& bet) override;
    int getSpinResultCode() override;
    int getDefaultLines() override { return m_maxLines; }
    // Index 0 is the sole valid one, because getNumBetIndex() returns 1; the default has to stay
    // below that count.
    int getDefaultBetIndex() override { return 0; }
    int getNumBetIndex() override { return 1; }
    int64_t getBetCoins(int index) override;
    bool isFixedMaxBet() override { return true; }
    int getFreeCount() override;
    int getBonusGameCount() override;
    // Reads the flag afresh on each call, so the loop sees the end of the match at its next check
    // without being told.
    bool isLeaveRequested() override { return m_matchEnded; }
    bool requestLeave() override;
    bool isQuickSpin() override { return false; }

    int sendSpinRequestToServer() override;
    void collectPreSpinInfo() override;
    void collectPostSpinInfo() override;
    void collectFlyCoinsATLInfo(FlyCoinsATL::INFO_tag& info) override;
    void onRollingATLSkipOrEnd(TimeLineEvent& event) override;
    void onRollResultATLSkipOrEnd(TimeLineEvent& event) override;
    void onNextRollingATLSkipOrEnd(TimeLineEvent& event) override;

    int getNidOf(SEQUENCE sequence) const override;
    TimeLine* createNextRollingATL(float& delay) override;
    TimeLine* createBonusGameATL() override;
    // Marked as a free spin, with auto spin and quick spin off, in keeping with isQuickSpin().
    void requestFreeSpin() override { requestSpin(true, false, false); }

  private:
    void onIntroductionStart(TimeLineEvent& event);
    bool onIntroductionUpdate(float dt);
    void onIntroductionAbort(TimeLineEvent& event);
    void onIntroductionClosed(MsgBoxEvent& event);
    void onSpinBarRequestPvpSpin();
    void onOutOfCoinsATLStart(TimeLineEvent& /*event*/) { showOutOfCoins(); }
    void showOutOfCoins();
    void onMatchEnd();
    void onForfeitAnswered(MsgBoxEvent& event);
    void closeForfeitQuestion();

    bool m_outOfCoinsShown = false;
    bool m_matchEnded = false;
    bool m_isAskedToForfeit = false;
};
