#pragma once

#include "messages/NoticeMessages.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"

struct HandlerAutoGrowingCoinEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string AUTO_COIN_RECOVER_NOTIFY = "AUTO_COIN_RECOVER_NOTIFY";
    inline static const std::string CLEARN_AUTO_GROW_COINS_STATE = "CLEARN_AUTO_GROW_COINS_STATE";
};

// The coin insurance: the server refills the coins of a player who has few, step by step.
class HandlerAutoGrowingCoin : public IMsgHandler {
  public:
    enum NOTIFY_TYPE { NT_NONE = 0, NT_STARTED = 1, NT_GRANTED = 2, NT_OVER = 3 };

    static HandlerAutoGrowingCoin* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    const MsgCoinAutoRecoverInit& getCoinAutoRecoverInfo() const { return m_limits; }
    int getNotifyType() const { return m_step.notifyType; }
    int64_t getAutoRecoverValue() const { return m_step.autoRecoverCoins; }  // granted by the last step
    int64_t getRemainCoin() const { return m_step.remainCoin; }              // still to come
    int getRemainSec() const;                                                // to the next step

  private:
    void initCoinAutoRecover(const MsgCoinAutoRecoverInit& message) { m_limits = message; }
    void notifyCoinAutoRecover(const MsgCoinAutoRecoverNotify& message);

    MsgCoinAutoRecoverInit m_limits;
    MsgCoinAutoRecoverNotify m_step;
    Tick m_sinceStep;
};
