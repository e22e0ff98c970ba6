#pragma once

#include "net/IMsgHandler.h"

struct HandlerEarnCoinsEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string UPDATE_CAN_RECEIVE_NUM = "UPDATE_CAN_RECEIVE_NUM";
};

// The ways to earn coins. There are none.
class HandlerEarnCoins : public IMsgHandler {
  public:
    static HandlerEarnCoins* getInstance();
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

    int getCanReceiveEarnCoinsNum() const { return m_canReceiveNum; }  // how many have coins to collect

  private:
    int m_canReceiveNum = 0;
};
