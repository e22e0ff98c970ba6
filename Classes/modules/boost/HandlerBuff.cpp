/*
 * Keeps what the server last said about the double-experience buff and about how long purchases
 * make it last. Both message handlers store the new values before they dispatch their event, so a
 * listener can read the getters at once.
 */
#include "modules/boost/HandlerBuff.h"

#include <algorithm>

#include "net/IMsgMgr.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

HandlerBuff* HandlerBuff::getInstance() { return onlyOne<HandlerBuff>(); }

bool HandlerBuff::initialize() {
    subscribe(&HandlerBuff::onMsgDoubleBuff);
    subscribe(&HandlerBuff::onMsgQueryDoubleBuffCfgRet);
    return true;
}

bool HandlerBuff::reset() {
    m_remainSeconds = 0;
    m_expAddRatePercent = 0;
    m_cfgs.clear();
    m_isCfgInit = false;
    dispatchEvent(HandlerBuffEvent(HandlerBuffEvent::RESET));
    return true;
}

int HandlerBuff::getBuffRemainSecs() const { return getSecondsLeft(m_remainSeconds, m_sinceReceived); }

void HandlerBuff::queryDoubleBuffCfg() { IMsgMgr::getInstance()->sendMessage(MsgQueryDoubleBuffCfg()); }

// Walks the tiers upwards and keeps the last one reached: with tiers at 100 and 500 coins, 300
// coins give the seconds of the 100 tier. Below the first tier, or with no tiers loaded, the
// result is 0.
int HandlerBuff::getBuffSecsForCoins(int64_t coins) const {
    int seconds = 0;
    for (auto& cfg : m_cfgs) {
        if (cfg.minCoins > coins) break;
        seconds = cfg.buffSeconds;
    }
    return seconds;
}

void HandlerBuff::onMsgDoubleBuff(const MsgDoubleBuff& message) {
    m_remainSeconds = message.remainSeconds;
    m_expAddRatePercent = std::clamp<int>(message.expAddRatePercent, 0, 1'000'000);
    m_sinceReceived.reset();
    dispatchEvent(HandlerBuffEvent(HandlerBuffEvent::DOUBLE_BUFF_UPDATE));
}

void HandlerBuff::onMsgQueryDoubleBuffCfgRet(const MsgQueryDoubleBuffRet& message) {
    m_cfgs = message.cfgs;
    m_isCfgInit = true;
    dispatchEvent(HandlerBuffEvent(HandlerBuffEvent::DOUBLE_BUFF_CFG_RET));
}
