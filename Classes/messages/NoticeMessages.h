#pragma once

#include "net/Message.h"

// From the server after the login and when it changes: which features the player may use.
struct MsgUnlockInfo : Message<MsgUnlockInfo, 1055> {
    struct UNLOCK_INFO_tag {
        uint8_t featureId = 0;  // 1 automatic spins, 5 the jackpot panel
        uint8_t unlocked = 0;

        void body(auto& wire) { wire(featureId, unlocked); }
    };

    std::vector<UNLOCK_INFO_tag> unlocks;

    void body(auto& wire) { wire(list<uint8_t>(unlocks)); }
};

// From the server: a text for the scrolling notice bar.
struct MsgNotice : Message<MsgNotice, 1056> {
    std::string text;

    void body(auto& wire) { wire(string16(text)); }
};

// From the server: up to how many coins the coin insurance recovers.
struct MsgCoinAutoRecoverInit : Message<MsgCoinAutoRecoverInit, 1097> {
    int32_t curStarLevel = 0;
    int64_t curLimit = 0;
    int32_t nextStarLevel = 0;
    int64_t nextLimit = 0;

    void body(auto& wire) { wire(curStarLevel, curLimit, nextStarLevel, nextLimit); }
};

// From the server while the coin insurance recovers.
struct MsgCoinAutoRecoverNotify : Message<MsgCoinAutoRecoverNotify, 1098> {
    int8_t notifyType = 0;         // 1 it begins, 2 it goes on, 3 it is over
    int64_t autoRecoverCoins = 0;  // added now
    int64_t remainCoin = 0;        // still to come
    int32_t remainSeconds = 0;     // to the next step

    void body(auto& wire) { wire(notifyType, autoRecoverCoins, remainCoin, remainSeconds); }
};

// From the server: the timed events that run or will.
struct MsgEventDetailInfo : Message<MsgEventDetailInfo, 1136> {
    struct EVENT_NET_DATA_tag {
        uint8_t eventType = 0;
        int32_t startSeconds = 0;  // from arrival on; 0 it runs
        int32_t endSeconds = 0;    // from arrival on; 0 it is over
        int32_t param = 0;         // the theme of an event that has one, otherwise the bonus in percent
        int32_t value = 0;         // the bonus of a theme's event, or the level that opens the theme

        void body(auto& wire) { wire(reserved<4>(), eventType, startSeconds, endSeconds, param, value, reserved<4>()); }
    };

    std::vector<EVENT_NET_DATA_tag> events;

    void body(auto& wire) { wire(list<uint8_t>(events)); }
};

using NoticeMessages =
    MessageList<MsgUnlockInfo, MsgNotice, MsgCoinAutoRecoverInit, MsgCoinAutoRecoverNotify, MsgEventDetailInfo>;
