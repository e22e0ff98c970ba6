/*
 * Defines small messages for the network tests: one of numbers, one without a body, one of
 * variable length and one that refuses to be read. Including it also registers them.
 */
#pragma once

#include <string>
#include <vector>

#include "net/Message.h"

// Messages of these tests alone, under ids that the game does not use.
struct MsgTestCoins : Message<MsgTestCoins, 9001> {
    int64_t coins = 0;
    int32_t gems = 7;

    template <class Wire>
    void body(Wire& wire) {
        wire(coins, gems);
    }
};

struct MsgTestPing : Message<MsgTestPing, 9002> {
    template <class Wire>
    void body(Wire& wire) {}
};

struct MsgTestText : Message<MsgTestText, 9003> {
    std::string text;
    std::vector<uint8_t> bytes;

    template <class Wire>
    void body(Wire& wire) {
        wire(text, list<uint8_t>(bytes));
    }
};

struct MsgTestBroken : Message<MsgTestBroken, 9004> {
    bool fromStream(StreamReader* reader) override { return false; }
    template <class Wire>
    void body(Wire& wire) {}
};

// An inline variable is a single one for all files that include this, so its initializer registers
// the messages once.
inline const bool testMessagesRegistered = registerMessages<MsgTestCoins, MsgTestPing, MsgTestText, MsgTestBroken>();
