#pragma once

#include "net/Message.h"

// From the server after a win: the player may double it.
struct MsgDoubleSpecailA : Message<MsgDoubleSpecailA, 1173> {
    int8_t available = 0;  // 1 offered
    int32_t gameId = 0;
    int64_t baseCoins = 0;  // the win that the gamble starts from
    int32_t offerValue1 = 0;
    int32_t offerValue2 = 0;
    int64_t offerCoins = 0;
    int32_t retryGems = 0;  // the price of going on after a wrong card

    void body(auto& wire) { wire(available, gameId, baseCoins, offerValue1, offerValue2, offerCoins, retryGems); }
};

// The player picks a card.
struct MsgStartDoubleSpecialA : Message<MsgStartDoubleSpecialA, 1174> {
    enum SELECT_TYPE : int32_t { ST_DOUBLE = 1, ST_QUADRUPLE = 2 };

    int32_t gameId = 0;
    int32_t selectType = 0;

    void body(auto& wire) { wire(gameId, selectType); }
};

// Answers MsgStartDoubleSpecialA.
struct MsgStartDoubleSpecialARet : Message<MsgStartDoubleSpecialARet, 1175> {
    int8_t result = 0;  // 0 success
    int32_t cardValue = 0;
    int64_t cardCoins = 0;
    int32_t cardValue2 = 0;
    int64_t winCoins = 0;  // after this card
    bool cardFlag = false;
    int32_t retryGems = 0;

    void body(auto& wire) { wire(result, cardValue, cardCoins, cardValue2, winCoins, cardFlag, retryGems); }
};

// The player takes the win.
struct MsgClaimDoubleSpecialA : Message<MsgClaimDoubleSpecialA, 1176> {
    int32_t gameId = 0;

    void body(auto& wire) { wire(gameId); }
};

// Answers MsgClaimDoubleSpecialA.
struct MsgClaimDoubleSpecialARet : Message<MsgClaimDoubleSpecialARet, 1177> {
    int8_t result = 1;  // 0 success
    int64_t coins = 0;

    void body(auto& wire) { wire(result, coins); }
};

// The player pays gems to go on after a wrong card.
struct MsgRetryDoubleSpecialA : Message<MsgRetryDoubleSpecialA, 1178> {
    int32_t gameId = 0;

    void body(auto& wire) { wire(gameId); }
};

// Answers MsgRetryDoubleSpecialA.
struct MsgRetryDoubleSpecialARet : Message<MsgRetryDoubleSpecialARet, 1179> {
    int8_t result = 0;  // 0 the gamble goes on, 2 too few gems, anything else refused
    int64_t coins = 0;  // the win that it goes on with

    void body(auto& wire) { wire(result, coins); }
};

using CardGambleMessages =
    MessageList<MsgDoubleSpecailA, MsgStartDoubleSpecialA, MsgStartDoubleSpecialARet, MsgClaimDoubleSpecialA,
                MsgClaimDoubleSpecialARet, MsgRetryDoubleSpecialA, MsgRetryDoubleSpecialARet>;
