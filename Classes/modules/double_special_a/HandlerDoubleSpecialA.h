#pragma once

#include "messages/CardGambleMessages.h"
#include "net/IMsgHandler.h"

struct HandlerDoubleSpecialAEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DOUBLE_SPECIA_UPDATE = "DOUBLE_SPECIA_UPDATE";
};

// The card gamble that the server offers after a win.
class HandlerDoubleSpecialA : public IMsgHandler {
  public:
    static HandlerDoubleSpecialA* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool isAvailable() const { return m_offer.available == 1; }
    int getGameId() const { return m_offer.gameId; }
    int64_t getBaseCoins() const { return m_offer.baseCoins; }  // the win that it starts from
    void resetState() { m_offer = {}; }

  private:
    void onUpdateDoubleSpecialA(const MsgDoubleSpecailA& message);
    void onLeaveTheme(IEvent&) { resetState(); }

    MsgDoubleSpecailA m_offer;
};
