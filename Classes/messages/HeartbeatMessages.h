#pragma once

#include "net/Message.h"

// Every few seconds while the player is logged in.
struct MsgPing : Message<MsgPing, 1004> {
    int32_t seq = 0;  // the first ping is 1
    int32_t sendSeconds = 0;
    int32_t sendMicroseconds = 0;

    void body(auto& wire) { wire(seq, sendSeconds, sendMicroseconds); }
};

// Answers MsgPing with its own values and the server's time.
struct MsgPong : Message<MsgPong, 1005> {
    int32_t seq = 0;
    int32_t sendSeconds = 0;
    int32_t sendMicroseconds = 0;
    int32_t serverTime = 0;  // seconds

    void body(auto& wire) { wire(seq, sendSeconds, sendMicroseconds, serverTime); }
};

// From the server after the login; sets the server clock.
struct MsgServerTime : Message<MsgServerTime, 1096> {
    uint32_t serverTime = 0;  // seconds

    void body(auto& wire) { wire(serverTime); }
};

// From the server after the login; the posters wait for it.
struct MsgSyncServerTime : Message<MsgSyncServerTime, 1226> {
    int64_t serverTimeValue = 0;

    void body(auto& wire) { wire(serverTimeValue); }
};

using HeartbeatMessages = MessageList<MsgPing, MsgPong, MsgServerTime, MsgSyncServerTime>;
