#pragma once

#include "messages/MiniGameMessages.h"
#include "net/IMsgHandler.h"

struct HandlerMiniGameEvent : IEvent {
    explicit HandlerMiniGameEvent(const std::string& id, int value = 0, int64_t coins = 0)
        : IEvent(id), value(value), coins(coins) {}
    int value;
    int64_t coins;

    inline static const std::string TIME_TO_ENTER_MINI_GAME = "TIME_TO_ENTER_MINI_GAME";
    inline static const std::string NOTICE_MINIGAME_REWARD_COINS = "NOTICE_MINIGAME_REWARD_COINS";
};

// The protocol of the bonus games. It tells what they paid; none can be entered.
class HandlerMiniGame : public IMsgHandler {
  public:
    static HandlerMiniGame* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool requestEnterMiniGame() { return false; }
    bool isInMiniGame() const { return m_isInMiniGame; }
    int getStage() const { return m_stage; }  // 0: the game is over
    bool isGameOver() const { return m_stage == 0; }

  private:
    void onMiniGameRewardReturn(const MsgMiniGameReward& message);

    bool m_isInMiniGame = false;
    int m_stage = 0;
};
