#pragma once

#include "net/Message.h"

// From the server after the login.
struct MsgTimeBonusInit : Message<MsgTimeBonusInit, 1030> {
    uint8_t claimedCount = 0;
    uint8_t maxClaimCount = 0;  // the last claim of a cycle is a spin of the fortune wheel
    int32_t remainSeconds = 0;
    std::vector<uint16_t> wheelRates;  // of each slot

    void body(auto& wire) { wire(claimedCount, maxClaimCount, remainSeconds, list<uint8_t>(wheelRates)); }
};

// From the server after the login and when the bonus changes.
struct MsgTimeBonusWheelInfo : Message<MsgTimeBonusWheelInfo, 1031> {
    int64_t bonusCoins = 0;  // of a plain claim; the wheel's rates multiply it

    void body(auto& wire) { wire(bonusCoins); }
};

// The player claims the time bonus.
struct MsgTimeBonusClaim : Message<MsgTimeBonusClaim, 1032> {
    void body(auto&) {}
};

// Answers MsgTimeBonusClaim.
struct MsgTimeBonusClaimReturn : Message<MsgTimeBonusClaimReturn, 1033> {
    int8_t result = 0;  // 0 success
    int64_t coins = 0;
    int32_t remainSeconds = 0;
    uint8_t claimedCount = 0;

    void body(auto& wire) { wire(result, coins, remainSeconds, claimedCount); }
};

// The player spins the fortune wheel.
struct MsgTimeBonusSpinWheel : Message<MsgTimeBonusSpinWheel, 1034> {
    void body(auto&) {}
};

// Answers MsgTimeBonusSpinWheel.
struct MsgTimeBonusSpinWheelReturn : Message<MsgTimeBonusSpinWheelReturn, 1035> {
    int8_t result = 0;  // 0 success
    int64_t wheelCoins = 0;
    int8_t slotIndex = 0;
    uint8_t claimedCount = 0;
    int32_t remainSeconds = 0;

    void body(auto& wire) { wire(result, wheelCoins, reserved<8>(), slotIndex, claimedCount, remainSeconds); }
};

using TimeBonusMessages = MessageList<MsgTimeBonusInit, MsgTimeBonusWheelInfo, MsgTimeBonusClaim,
                                      MsgTimeBonusClaimReturn, MsgTimeBonusSpinWheel, MsgTimeBonusSpinWheelReturn>;
