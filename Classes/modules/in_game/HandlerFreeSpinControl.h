#pragma once

#include "net/IMsgHandler.h"

struct HandlerMetaGameEvent;
struct HandlerMiniGameEvent;
struct MsgFreeSpinStatus;

struct FreeSpinControlEvent : IEvent {
    inline static const std::string FREESPIN_STATE_SPINBAR_SCROLL_COINS = "FREESPIN_STATE_MINIGAME_REWARD";
    explicit FreeSpinControlEvent(int64_t coins) : IEvent(FREESPIN_STATE_SPINBAR_SCROLL_COINS), coins(coins) {}
    int64_t coins;  // just added to the total
};

// Whether the spin being played is a free one, and what the free spins have won so far.
class HandlerFreeSpinControl : public IMsgHandler {
  public:
    static HandlerFreeSpinControl* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool isFreeSpining() const { return !m_notFreeSpinning; }
    void initFreeSpinState(int freeCount);    // on entering a theme
    void updateFreeSpinState(int freeCount);  // the spin that used up the last one still counts as free
    void resetFreeSpinState();
    void breakOffFreeSpins();  // what they have won so far is his at once

    void addFreeSpinCoins(int64_t coins);
    void addJackpotCoins(int64_t coins);  // to what the same spin has won
    int64_t getFreeSpinTotalCoins() const { return m_totalCoins; }
    int64_t getFreeSpinAddCoinsBase() const { return m_addCoinsBase; }  // the total before the last addition
    int getBigwinMultiple() const { return m_bigWinMultiple; }
    void setResultDisplayCoins();  // credits the total to the player
    // The role doesn't take the server's coins during free spins: what comes or goes beside their wins counts at once.
    void creditOtherCoins(int64_t coins) const;

  private:
    void onReceivedFreeSpinStatus(const MsgFreeSpinStatus& message);
    void onMiniGameReward(HandlerMiniGameEvent& event);
    void onMetaGameReward(HandlerMetaGameEvent& event);
    void addRewardCoins(int64_t coins);

    bool m_notFreeSpinning = true;
    int m_freeCount = 0;
    int64_t m_totalCoins = 0;
    int64_t m_addCoinsBase = 0;
    int m_bigWinMultiple = 0;
};
