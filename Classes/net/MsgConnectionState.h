#pragma once

#include "net/Message.h"

// The course of the connection, queued by the network thread so that it arrives in order with what the server sent.
struct MsgConnectionState : Message<MsgConnectionState, 1> {
    enum CONNECTION_STATE : uint32_t {
        CS_INITIAL = 1,
        CS_CONNECTING = 2,
        CS_CONNECTED = 3,
        CS_CONNECT_FAILED = 4,
        CS_CONNECTION_LOST = 5,
        CS_FORCED_CLOSE = 6,
    };

    explicit MsgConnectionState(uint32_t state = CS_INITIAL) : state(state) {}
    uint32_t getState() const { return state; }

    uint32_t state;

    template <class Wire>
    void body(Wire& wire) {
        wire(state);
    }
};
