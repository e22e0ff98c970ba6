#pragma once

#include <vector>

#include "messages/ItemMessages.h"
#include "net/IMsgHandler.h"
#include "utils/Tick.h"

struct HandlerBuffEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DOUBLE_BUFF_UPDATE = "DOUBLE_BUFF_UPDATE";
    inline static const std::string DOUBLE_BUFF_CFG_RET = "DOUBLE_BUFF_CFG_RET";
    inline static const std::string RESET = "RESET";
};

// The double-experience buff.
class HandlerBuff : public IMsgHandler {
  public:
    static HandlerBuff* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool isBuffEnable() const { return getBuffRemainSecs() > 0; }
    int getBuffRemainSecs() const;
    int getBuffExpAddRatePercent() const { return m_expAddRatePercent; }

    // How long a purchase of so many coins makes the buff last. The server tells it when asked.
    void queryDoubleBuffCfg();
    bool isDoubleBuffCfgInit() const { return m_isCfgInit; }
    int getBuffSecsForCoins(int64_t coins) const;

  private:
    void onMsgDoubleBuff(const MsgDoubleBuff& message);
    void onMsgQueryDoubleBuffCfgRet(const MsgQueryDoubleBuffRet& message);

    int m_remainSeconds = 0;  // when m_sinceReceived began
    Tick m_sinceReceived;
    int m_expAddRatePercent = 0;
    std::vector<MsgQueryDoubleBuffRet::CDoubleBuffCfgData_tag> m_cfgs;  // ascending by coins
    bool m_isCfgInit = false;
};
