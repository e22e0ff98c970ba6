#pragma once

#include "modules/in_game/loops/SlotsProxy.h"
#include "modules/in_game/windows/PanelSpinBar.h"

class FreeSpinControlEvent;
class PanelLinesEvent;

// A game loop that the player drives with the spin bar: lines and bets, single spins and auto spin, and the sequences
// that follow from a spin. A room says in createNextRollingATL() which of them it has, and in what order.
class BettingProxy : public SlotsProxy {
  public:
    // What follows a spin. Unless a room says otherwise, the last digit of the sequence's nid.
    enum SEQUENCE {
        SEQUENCE_NONE = 0,
        SEQUENCE_FREE_SPIN = 1,
        SEQUENCE_AUTO_SPIN = 2,
        SEQUENCE_BONUS_GAME = 3,
        SEQUENCE_SCATTER_GAME = 4,
        SEQUENCE_META_GAME = 5,
        SEQUENCE_NOTIFICATION = 7,  // and the summary of free spins
        SEQUENCE_CARD_GAMBLE = 9,
        SEQUENCE_OTHER = 10,  // what has no number here
    };

    BettingProxy(const std::string& name, int firstNid) : SlotsProxy(name), m_firstNid(firstNid) {}

    void requestExitGame() override;

  protected:
    // The spin bar and its neighbours.
    void initInGameUi() override;
    void initSpinBar() override;
    void registerEvents() override;
    void unregisterEvents() override;
    bool onPostUpdate(float dt) override;
    void onEnd() override;
    virtual void updateSpinBarEnableState();
    virtual bool isStoppable() { return m_rolling && m_rolling->isStoppable(); }
    virtual void updateFreeSpinEffect();
    virtual int getFreeCountForDisplay();
    bool isShowRunning() const;
    bool areControlsFree() const { return isIdle() && !isShowRunning(); }

    // What is asked of the handlers. A room that has its own answers these, and all else here serves it as it is.
    virtual void listenToHandlers();  // for onSpinResultReturn(), onLeaveFailed() and what else the room hears
    virtual void stopListeningToHandlers();
    virtual bool isSpinHandlerIdle();
    virtual int sendSpin(const PanelSpinBar::BET_INFO_tag& bet);  // the request's id, 0 when it wasn't sent
    virtual int getSpinResultCode();                              // 0: success
    virtual int getDefaultLines();
    virtual int getDefaultBetIndex();
    virtual int getFreeCount();
    virtual int getBonusGameCount();
    virtual bool isLeaveRequested();  // by whomever
    virtual bool requestLeave();
    virtual bool isQuickSpin();
    bool isLeaving() { return m_exitRequested || isLeaveRequested(); }  // nothing begins any more
    bool isFreeSpinDue();
    bool isBonusGameDue();

    // A spin.
    bool isPreparedToSpin() override;
    int sendSpinRequestToServer() override;
    virtual void stopReels() { m_rolling->onGetSpinResult({m_postSpin.displayLayout}); }  // on the result
    void onPreSpin() override;
    void collectThemeInfo() override;
    void collectPreSpinInfo() override;
    void collectPostSpinInfo() override;
    virtual void onSpinResultReturn(IEvent& event);
    virtual void onSpinRefused();
    void requestOwnSpin();        // the player's
    void stopSpinningByItself();  // until the player's next spin

    // Lines and bets.
    virtual int getNumBetIndex();
    virtual int64_t getBetCoins(int index);
    virtual bool isFixedMaxBet();  // all lines and the highest bet, and nothing else
    void calculateBetInfo(PanelSpinBar::BET_INFO_tag& info);
    virtual void setBetInfo(PanelSpinBar::BET_INFO_tag info);
    void selectLine(int lines);
    void selectBet(int index);
    void selectMaxBet();
    void betTheMost();
    void betTheDefault();
    TimeLine* createLineATL(int first, int count, bool show, bool remove);

    // What may follow a spin.
    virtual int getNidOf(SEQUENCE sequence) const { return m_firstNid + sequence; }
    SEQUENCE getSequence() const;
    template <class T>
    T* tag(T* sequence, SEQUENCE number) {
        if (sequence) sequence->setNid(getNidOf(number));
        return sequence;
    }
    TimeLine* createNextFreeSpinATL();
    TimeLine* createNextAutoSpinATL();  // null without auto spin
    TimeLine* createNextBonusGameATL();
    virtual TimeLine* createBonusGameATL();
    TimeLine* createNotificationATL();
    TimeLine* createFreeSpinSummaryATL(int kind, int spinsPlayed, int64_t total);
    virtual void requestFreeSpin();
    void onNextFreeSpinATLStart(TimeLineEvent& event);
    void onNextRollingATLSkipOrEnd(TimeLineEvent& event) override;
    void onNextAutoSpinATLStart(TimeLineEvent& event);
    virtual void onFreeSpinSummaryATLStart(TimeLineEvent& /*event*/) {}

    void onSpinBarRequestSpin(PanelSpinBarEvent& event);
    void onSpinBarRequestStop(PanelSpinBarEvent& event);
    void onSpinBarRequestMaxSpin(PanelSpinBarEvent& event);
    void onSpinBarBtnLineClick(PanelSpinBarEvent& event);
    void onSpinBarBtnBetClick(PanelSpinBarEvent& event);
    void onBtnAutoSpinClicked(IEvent& event);
    void onQuickSpinChecked(IEvent& /*event*/) {}
    void onAutoSpinMenuSelected(IEvent& event);
    void onLineSelected(PanelLinesEvent& event);
    void onLevelUpdateBetInfo(IEvent& event);
    void onLeaveFailed(IEvent& event);
    void onFreeSpinStateSpinBarScrollCoins(FreeSpinControlEvent& event);

    bool m_autoSpin = false;
    bool m_exitRequested = false;

  private:
    void onSelectBetAndLines(TimeLineEvent& event);
    void onMaxBetRequestSpin(TimeLineEvent& /*event*/) { requestOwnSpin(); }

    int m_firstNid;
    int m_bonusGamesBefore = 0;  // the one that was begun last
};
