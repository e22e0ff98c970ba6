#pragma once

#include "messages/WinLine.h"

// A step inside a bonus game. What the answer is depends on the type: MsgMiniGameStageResponse,
// MsgMiniGameRespinSpinResult, MsgFindPairMiniGameAck, or that of the theme's own bonus game.
struct MsgMiniGameStageRequest : Message<MsgMiniGameStageRequest, 1026> {
    enum REQUEST_TYPE : uint16_t {
        RT_STAGE = 1,
        RT_RESPIN = 2,
        RT_FIND_PAIR = 4,
        RT_AGE_OF_STEAM = 6,
        RT_NEW_MEOWING = 7,
        RT_ZEUS = 8,
    };

    uint16_t requestType = 0;
    int32_t themeId = 0;
    int32_t stageOrIndex = 0;  // the stage, or the card that was picked; the other types don't send it

    void body(auto& wire) {
        wire(requestType, themeId);
        if (requestType == RT_STAGE || requestType == RT_FIND_PAIR) wire(stageOrIndex);
    }
};

// Answers RT_STAGE.
struct MsgMiniGameStageResponse : Message<MsgMiniGameStageResponse, 1027> {
    int8_t result = 0;  // anything but 0 ends the body
    int32_t stage = 0;  // the next one; 0 when the game is over
    int16_t totalRate = 0;
    std::vector<int16_t> rates;  // of each pick of the stage

    void body(auto& wire) {
        wire(result);
        if (result == 0) wire(stage, totalRate, list<uint8_t>(rates));
    }
};

// The player enters the bonus game that a spin has won.
struct MsgMiniGameEnterRequest : Message<MsgMiniGameEnterRequest, 1048> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgMiniGameEnterRequest.
struct MsgMiniGameEnterResponse : Message<MsgMiniGameEnterResponse, 1049> {
    int8_t result = 0;         // 0 entered
    int64_t bet = 0;           // the game's rates multiply it
    uint8_t miniGameType = 1;  // HandlerMiniGame::GAME_TYPE

    void body(auto& wire) { wire(result, bet, miniGameType); }
};

// The bonus game is over.
struct MsgMiniGameLeaveRequest : Message<MsgMiniGameLeaveRequest, 1050> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgMiniGameLeaveRequest.
struct MsgMiniGameLeaveResponse : Message<MsgMiniGameLeaveResponse, 1051> {
    int32_t themeId = 0;
    uint8_t bonusGameCount = 0;  // still to be played

    void body(auto& wire) { wire(themeId, bonusGameCount); }
};

// Nobody takes it.
struct MsgMiniGameRespinCount : Message<MsgMiniGameRespinCount, 1052> {
    int8_t result = 0;
    std::array<int32_t, 3> respinValues{};

    void body(auto& wire) { wire(result, respinValues); }
};

// Answers RT_RESPIN. A MsgMiniGameRespinLineReturn follows for each line that wins.
struct MsgMiniGameRespinSpinResult : Message<MsgMiniGameRespinSpinResult, 1053> {
    int8_t result = 0;
    int16_t wildPos = -1;  // the cell that became wild, -1 for none
    uint8_t rows = 0;
    uint8_t columns = 0;
    int16_t totalRate = 0;
    std::array<int32_t, 3> respinResults{};  // for the game's script
    std::vector<uint8_t> icons;              // row by row

    void body(auto& wire) {
        wire(result, wildPos, rows, columns, totalRate, respinResults, grid(rows, columns, icons));
    }
};

// Follows MsgMiniGameRespinSpinResult.
struct MsgMiniGameRespinLineReturn : Message<MsgMiniGameRespinLineReturn, 1057>, RewardLine {};

// From the server: the result of a scripted bonus game, which starts with it.
struct MsgMiniGameResult : Message<MsgMiniGameResult, 1099> {
    int64_t winCoins = 0;
    std::vector<uint8_t> resultData;  // for the game's script

    void body(auto& wire) { wire(reserved<2>(), winCoins, list<uint16_t>(resultData)); }
};

// Answers RT_FIND_PAIR.
struct MsgFindPairMiniGameAck : Message<MsgFindPairMiniGameAck, 1100> {
    uint8_t result = 0;
    uint8_t index = 0;
    uint16_t remainSec = 0;
    uint16_t percent = 0;
    uint8_t extra = 0;
    int64_t pairValue = 0;

    void body(auto& wire) { wire(result, index, remainSec, percent, extra, pairValue); }
};

// From the server: what a bonus game paid.
struct MsgMiniGameReward : Message<MsgMiniGameReward, 1234> {
    int32_t rewardValue = 0;
    int64_t rewardCoins = 0;

    void body(auto& wire) { wire(rewardValue, rewardCoins); }
};

// In the Age of Steam theme, when a spin wins free spins.
struct MsgWinFreeSpin : Message<MsgWinFreeSpin, 1263> {
    int32_t freeSpins = 0;
    int32_t winValue = 0;
    std::vector<uint8_t> columns;

    void body(auto& wire) { wire(freeSpins, winValue, list<uint8_t>(columns)); }
};

// In the Age of Steam theme, when a spin wins its bonus game.
struct MsgWinMiniGame : Message<MsgWinMiniGame, 1264> {
    int32_t miniGameValue = 0;
    std::vector<uint8_t> columns;

    void body(auto& wire) { wire(miniGameValue, list<uint8_t>(columns)); }
};

// Answers RT_AGE_OF_STEAM.
struct MsgMiniGameChoiceBetReturn : Message<MsgMiniGameChoiceBetReturn, 1270> {
    enum PRIZE_KIND : int32_t { PK_COINS = 1, PK_MULTIPLIER = 2 };  // the multiplier rises by one

    struct ChoiceBetOption {
        int32_t optionValue = 0;  // PRIZE_KIND
        int64_t optionCoins = 0;

        void body(auto& wire) { wire(optionValue, optionCoins); }
    };

    int8_t result = 0;      // 1 no game left, 3 other error, 4 no spin left, 5 no coins left
    int32_t picksLeft = 0;  // 0 ends the game
    int32_t prizeKind = 0;
    int64_t prizeCoins = 0;
    int64_t totalCoins = 0;  // before the multiplier
    int32_t choiceValue3 = 0;
    std::vector<ChoiceBetOption> options;  // what the icons held that were not picked

    void body(auto& wire) {
        wire(result, picksLeft, prizeKind, prizeCoins, totalCoins, choiceValue3, list<int32_t>(options));
    }
};

// Answers RT_NEW_MEOWING.
struct MsgRollingIconMinigameSpinReturn : Message<MsgRollingIconMinigameSpinReturn, 1271> {
    struct COLLECT_ICON_INFO_tag {
        int8_t key = 0;  // the cat
        int8_t collectCount = 0;
        std::array<int8_t, 3> collectValues{};

        void body(auto& wire) { wire(key, collectCount, collectValues); }
    };

    int8_t result = 0;
    int8_t spinsLeft = 0;
    std::map<int8_t, COLLECT_ICON_INFO_tag> collects;
    int32_t collectTotal = 0;  // over all records that came, also a second one of the same cat

    void body(auto& wire) {
        wire(result, spinsLeft,
             mapList<uint8_t>(collects, &COLLECT_ICON_INFO_tag::key, [this](const COLLECT_ICON_INFO_tag& collect) {
                 collectTotal += collect.collectCount;
                 return true;
             }));
    }
};

// A spin inside a bonus game. A MsgMiniGameSpinRewardLineReturn follows for each line that wins.
struct MsgMiniGameStartSpinReturn : Message<MsgMiniGameStartSpinReturn, 1272> {
    int8_t result = 0;
    int64_t winCoins = 0;
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<IconCell> cells;  // row by row
    int8_t spinFlag1 = 0;
    int8_t spinFlag2 = 0;

    void body(auto& wire) { wire(result, winCoins, rows, columns, grid(rows, columns, cells), spinFlag1, spinFlag2); }
};

// Follows MsgMiniGameStartSpinReturn.
struct MsgMiniGameSpinRewardLineReturn : Message<MsgMiniGameSpinRewardLineReturn, 1273>, WinLine {
    using LINE_INFO_tag = CellPosition;

    bool isLast = false;  // closes the spin and carries no line

    void body(auto& wire) { bodyAfter(wire, oneIsTrue(isLast)); }
};

// From the server when a spin inside a bonus game wins big.
struct MsgMiniGameBigWin : Message<MsgMiniGameBigWin, 1274> {
    int32_t bigWinValue = 0;
    int64_t bigWinCoins = 0;

    void body(auto& wire) { wire(bigWinValue, bigWinCoins); }
};

// From the server when a bonus game wins the jackpot.
struct MsgMiniGameJackpotReward : Message<MsgMiniGameJackpotReward, 1275> {
    int64_t jackpotCoins = 0;

    void body(auto& wire) { wire(jackpotCoins); }
};

// Answers RT_ZEUS.
struct MsgNewZeusMinigameSpinReturn : Message<MsgNewZeusMinigameSpinReturn, 1276> {
    int8_t spinsLeft = 0;

    void body(auto& wire) { wire(spinsLeft); }
};

using MiniGameMessages =
    MessageList<MsgMiniGameStageRequest, MsgMiniGameStageResponse, MsgMiniGameEnterRequest, MsgMiniGameEnterResponse,
                MsgMiniGameLeaveRequest, MsgMiniGameLeaveResponse, MsgMiniGameRespinCount, MsgMiniGameRespinSpinResult,
                MsgMiniGameRespinLineReturn, MsgMiniGameResult, MsgFindPairMiniGameAck, MsgMiniGameReward,
                MsgWinFreeSpin, MsgWinMiniGame, MsgMiniGameChoiceBetReturn, MsgRollingIconMinigameSpinReturn,
                MsgMiniGameStartSpinReturn, MsgMiniGameSpinRewardLineReturn, MsgMiniGameBigWin,
                MsgMiniGameJackpotReward, MsgNewZeusMinigameSpinReturn>;
