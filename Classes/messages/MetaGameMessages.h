#pragma once

#include "net/Message.h"

// From the server: the tokens that the player has collected for the board.
struct MsgRewardMetaGameInfo : Message<MsgRewardMetaGameInfo, 1150> {
    int32_t themeId = 0;
    int32_t maxRatio = 0;  // the highest multiple of the board
    int64_t lastWinnerAccountId = 0;
    int64_t lastWinnerCoins = 0;
    bool allowPlay = false;
    std::vector<int64_t> tokenBets;  // of each token, the newest last; three make a game

    void body(auto& wire) {
        wire(themeId, maxRatio, lastWinnerAccountId, lastWinnerCoins, allowPlay, list<int32_t>(tokenBets));
    }
};

// The player opens the board.
struct MsgSelectBet : Message<MsgSelectBet, 1151> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgSelectBet.
struct MsgSelectBetRet : Message<MsgSelectBetRet, 1152> {
    struct METAGAME_ICON_INFO_tag {
        int32_t dataId = 0;  // the card on the board
        int32_t value = 0;   // 0 or less is a bomb
        int8_t state = 0;    // its picture; 9 is the big award

        void body(auto& wire) { wire(dataId, value, state); }
    };

    int32_t result = 0;  // 0 success
    int64_t usedBet = 0;
    int32_t resetCash = 0;      // gems for a reset of the board
    int32_t beforeCash = 0;     // the same before the discount
    int32_t onSalePercent = 0;  // of that, which is charged
    int32_t boardValue = 0;
    std::vector<METAGAME_ICON_INFO_tag> cards;

    void body(auto& wire) {
        wire(result, usedBet, resetCash, beforeCash, onSalePercent, boardValue, list<uint8_t>(cards));
    }
};

// How a board stands.
struct MetaGameScore {
    int32_t multiplier = 0;
    int32_t collectMultiplier = 0;  // what collecting pays after a bomb
    int32_t boardValue = 0;
    int32_t continueCount = 0;  // 0 ends the board

    void body(auto& wire) { wire(multiplier, collectMultiplier, boardValue, continueCount); }
};

// The player stops the light.
struct MsgPlayerMetaGame : Message<MsgPlayerMetaGame, 1153> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgPlayerMetaGame.
struct MsgPlayerMetaGameRet : Message<MsgPlayerMetaGameRet, 1154> {
    int8_t result = 0;  // 0 success
    int8_t pickedDataId = 0;
    int32_t runValue = 0;
    MetaGameScore score;
    std::vector<MsgSelectBetRet::METAGAME_ICON_INFO_tag> cards;  // those that changed

    void body(auto& wire) { wire(result, pickedDataId, runValue, score, list<uint8_t>(cards)); }
};

// The player resets the board for gems.
struct MsgResetMetaGame : Message<MsgResetMetaGame, 1155> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgResetMetaGame.
struct MsgResetMetaGameRet : Message<MsgResetMetaGameRet, 1156> {
    int8_t result = 0;  // 0 reset, 1 too few gems, 2 no reset left, 3 nothing to reset
    MetaGameScore score;

    void body(auto& wire) { wire(result, score); }
};

// The player collects the win of the board.
struct MsgEndMetaGame : Message<MsgEndMetaGame, 1157> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgEndMetaGame.
struct MsgEndMetaGameRet : Message<MsgEndMetaGameRet, 1158> {
    int8_t result = 0;        // 0 success
    int64_t awardCoins = 0;   // the bet that is multiplied
    int32_t boardValue3 = 0;  // what collecting pays after a bomb
    int32_t bonusValue = 0;   // the multiplier
    int64_t paidCoins = 0;

    void body(auto& wire) { wire(result, awardCoins, boardValue3, bonusValue, paidCoins); }
};

using MetaGameMessages =
    MessageList<MsgRewardMetaGameInfo, MsgSelectBet, MsgSelectBetRet, MsgPlayerMetaGame, MsgPlayerMetaGameRet,
                MsgResetMetaGame, MsgResetMetaGameRet, MsgEndMetaGame, MsgEndMetaGameRet>;
