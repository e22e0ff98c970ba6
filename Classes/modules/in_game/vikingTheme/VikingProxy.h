#pragma once

#include "modules/in_game/loops/GameProxy.h"
#include "modules/in_game/vikingTheme/freeSpins/VikingFreespinFireATL.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/reels/VikingRollResultATL.h"

class PanelVikingGameRoom;
class PanelVikingSpinBar;

// The game loop of the Viking theme: spins, their results, and whatever follows from them.
class VikingProxy : public GameProxy {
  public:
    enum NID {
        NID_FREE_SPIN = 17001,
        NID_AUTO_SPIN = 17002,
        NID_BONUS_GAME = 17003,
        NID_CARD_GAMBLE = 17004,
        NID_NOTIFICATION = 17005,  // and the summary of free spins
        NID_MUSIC = 17006,
    };

    explicit VikingProxy(const std::string& name);

    void setReel(VikingReel* reel) { m_reel = reel; }  // it stays the gateway's
    void onEnterScreen() override;
    void onExitScreen() override;
    void requestExitGame() override;

  protected:
    void onBegin() override;
    bool onInternalUpdate(float dt) override;
    bool onPostUpdate(float dt) override;
    void onPreEnd() override;
    void onEnd() override;
    void restoreRoom() override;

  private:
    template <class Part>
    void add(LivePtr<Part>& slot, Part* part, TimeLine* after = nullptr, float delay = 0) {
        addPart(slot, part, &VikingProxy::onPartSkipOrEnd, after, delay);
    }
    void onPartSkipOrEnd(TimeLineEvent& event);
    int getNextNid() const { return m_nextSequence ? m_nextSequence->getNid() : 0; }
    bool isIdle() const { return !m_rolling && !m_nextSequence; }

    // Entering.
    void initGameRes();
    void initIcons();
    void registerEvents();
    TimeLine* createLoadingATL();
    TimeLine* createEnterRoomATL();
    bool isRoomStillHidden(float dt);

    // A spin.
    bool isPreparedToSpin() const;
    static bool areFreeSpinsWaiting();
    bool requestSpin(bool freeSpin, bool autoSpin, bool quickSpin);
    void stopSpinningByItself();  // until the player's next spin
    void onSpinResult(HandlerVikingEvent& event);
    bool isNearWin() const;
    void presentResult();
    VikingRollResultATL::INFO_tag collectRollResultATLInfo() const;
    VikingWinSchemeATL::INFO_tag collectWinningIcons() const;

    // What follows it.
    TimeLine* createNextRollingATL();
    TimeLine* createNextFreeSpinATL();
    TimeLine* createFreeSpinSummaryATL();
    TimeLine* createNextAutoSpinATL();
    void startFreeSpinFire();
    void removeFreeSpinFire() { removePart(m_freeSpinFire); }
    void onFreeSpinFireSkipOrEnd(TimeLineEvent& event);
    void onSchemeAccepted();
    void onSchemeRefused();
    void updateFreeSpinInfo();

    // The spin bar.
    void onSpinClicked();
    void onStopClicked();
    void onAutoSpinClicked();
    void onBetClicked();
    void onMaxBetClicked();
    void onGambleClicked();
    void selectBet(int index);
    void wishLuck();
    void updateGameRoomUI();

    void startMusic();

    PanelVikingGameRoom* m_room;
    PanelVikingSpinBar* m_spinBar;
    VikingReel* m_reel = nullptr;
    bool m_hasIcons = false;
    int m_themeId = 0;
    int m_requestedSpinId = 0;
    int m_resultSpinId = 0;   // its answer has arrived
    int m_handledSpinId = 0;  // and is being presented
    int64_t m_bet = 0;
    // The last answer. The handler forgets it with the next request.
    HandlerViking::SPIN_INFO_tag m_result;
    HandlerViking::FREE_SPIN_INFO_tag m_freeSpin;
    bool m_isBigWin = false;

    bool m_autoSpin = false;
    bool m_isNextAllowed = true;     // false while a scheme is being chosen
    bool m_isSchemeRefused = false;  // the last one that he chose
    int m_enterSfx = -1;
    engine::RefPtr<BigWinShow> m_bigWin;

    // The running parts; each empty when there is none.
    LivePtr<TimeLine> m_loading;
    LivePtr<TimeLine> m_enterRoom;
    LivePtr<VikingRollingATL> m_rolling;
    LivePtr<VikingRollResultATL> m_rollResult;
    LivePtr<TimeLine> m_nextSequence;
    LivePtr<VikingPostWinATL> m_postWin;
    LivePtr<VikingFreespinFireATL> m_freeSpinFire;
    LivePtr<TimeLine> m_music;
};
