#pragma once

#include "messages/TournamentMessages.h"
#include "net/IMsgHandler.h"

struct HandlerTournamentEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string GIFT_INFO_RET = "GIFT_INFO_RET";
};

// The ranking challenges, and the gifts for finished tournament rounds.
class HandlerTournament : public IMsgHandler {
  public:
    static HandlerTournament* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    std::string getRankAwardTitle(int rankType) const;  // empty for anything but a challenge

    void queryTournamentGiftInfo();
    int getCanClaimGiftNum() const { return m_canClaimGiftNum; }

  private:
    void onGiftInit(const MsgTournamentGiftInfoRet& message);

    int m_canClaimGiftNum = 0;
};
