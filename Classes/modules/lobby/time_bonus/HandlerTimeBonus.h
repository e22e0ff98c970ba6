#pragma once

#include <vector>

#include "messages/TimeBonusMessages.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"

struct HandlerTimeBonusEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string BONUS_INIT = "BONUS_INIT";
    inline static const std::string BONUS_UPDATE = "BONUS_UPDATE";
    inline static const std::string BONUS_CLAIM_RETURN = "BONUS_CLAIM_RETURN";
    inline static const std::string BONUS_WHEEL_SPIN_RETURN = "BONUS_WHEEL_SPIN_RETURN";

    const MsgTimeBonusClaimReturn* claim = nullptr;     // with BONUS_CLAIM_RETURN
    const MsgTimeBonusSpinWheelReturn* spin = nullptr;  // with BONUS_WHEEL_SPIN_RETURN
};

// The free coins of the lobby: plain claims, and the fortune wheel as the last of a cycle.
class HandlerTimeBonus : public IMsgHandler {
  public:
    static HandlerTimeBonus* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool isInit() const { return m_isInit; }
    int getRemainSeconds() const;
    int getClaimedCount() const { return m_claimedCount; }
    bool isFortuneWheelMode() const { return m_claimedCount == m_maxClaimCount - 1; }
    int getFortuneWheelRate(int index) const;  // 0 for a sector that isn't there
    int getNumFortuneWheelRate() const { return static_cast<int>(m_wheelRates.size()); }
    int64_t getFortuneWheelBase() const { return m_bonusCoins; }
    int64_t getTimeBonus() const { return m_bonusCoins; }
    int64_t getFortuneWheelBonus() const { return m_wheelCoins; }

    // False while another request is out, and before the server has told of the bonus.
    bool claimTimeBonus();
    bool spinFortuneWheel();

  private:
    enum STATE { NOT_READY, IDLE, CLAIMING, SPINNING };

    bool request(IMsg&& message, STATE state);
    void setCountdown(int claimedCount, int remainSeconds);
    void onTimeBonusInit(const MsgTimeBonusInit& message);
    void onTimeBonusWheelInfo(const MsgTimeBonusWheelInfo& message);
    void onTimeBonusClaimReturn(const MsgTimeBonusClaimReturn& message);
    void onTimeBonusWheelSpinReturn(const MsgTimeBonusSpinWheelReturn& message);

    STATE m_state = NOT_READY;
    bool m_isInit = false;
    int m_claimedCount = 0;
    int m_maxClaimCount = 0;
    int m_remainSeconds = 0;  // when m_sinceReceived began
    Tick m_sinceReceived;
    int64_t m_bonusCoins = 0;
    int64_t m_wheelCoins = 0;
    std::vector<uint16_t> m_wheelRates;
};
