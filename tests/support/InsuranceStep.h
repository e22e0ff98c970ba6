#pragma once

#include "messages/NoticeMessages.h"
#include "modules/boost/HandlerAutoGrowingCoin.h"

// What the server says of a running coin insurance, a minute before its next step.
inline MsgCoinAutoRecoverNotify makeInsuranceStep(HandlerAutoGrowingCoin::NOTIFY_TYPE type, int64_t grantedCoins = 0) {
    MsgCoinAutoRecoverNotify step;
    step.notifyType = static_cast<int8_t>(type);
    step.autoRecoverCoins = grantedCoins;
    step.remainCoin = 300'000;
    step.remainSeconds = 60;
    return step;
}
