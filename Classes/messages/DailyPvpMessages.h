#pragma once

#include "messages/WinLine.h"

// The player enters the daily tournament.
struct MsgDailyPvpJoinRoom : Message<MsgDailyPvpJoinRoom, 1187> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgDailyPvpJoinRoom.
struct MsgDailyPvpJoinRoomRet : Message<MsgDailyPvpJoinRoomRet, 1188> {
    struct JACKPOT_REWARD_RULE_tag {
        int8_t ruleKey = 0;  // how many jackpot icons
        int64_t ruleCoins = 0;

        void body(auto& wire) { wire(ruleKey, ruleCoins); }
    };
    struct ICON_IFNO_tag {
        int32_t iconId = 0;
        std::vector<int16_t> pays;  // by the number of icons

        void body(auto& wire) { wire(iconId, list<uint8_t>(pays)); }
    };

    int8_t result = 0;    // 0 success
    int32_t roomKey = 0;  // goes back with every spin
    int32_t minBonusIcons = 0;
    int32_t minScatterIcons = 0;
    int32_t roomValue3 = 0;   // the most lines
    int16_t roomValue16 = 0;  // the lines that are played
    int64_t defaultBet = 0;
    int32_t freeSpinsLeft = 0;
    std::vector<int64_t> bets;
    std::vector<JACKPOT_REWARD_RULE_tag> jackpotRules;
    std::vector<ICON_IFNO_tag> iconRules;

    void body(auto& wire) {
        wire(result, roomKey, minBonusIcons, minScatterIcons, roomValue3, roomValue16, defaultBet, freeSpinsLeft,
             list<int16_t>(bets), list<uint8_t>(jackpotRules), list<uint8_t>(iconRules));
    }
};

// The player presses spin in the tournament.
struct MsgDailyPvpStartSpin : Message<MsgDailyPvpStartSpin, 1189> {
    int32_t roomKey = 0;
    int16_t betIndex = 0;
    int64_t bet = 0;

    void body(auto& wire) { wire(roomKey, betIndex, bet); }
};

// Answers MsgDailyPvpStartSpin. A MsgDailyPvpLineInfo follows for each line that wins, and one that closes the spin.
struct MsgDailyPvpStartSpinRet : Message<MsgDailyPvpStartSpinRet, 1190> {
    using ICON_INFO_tag = IconCell;

    int8_t result = 0;  // 0 success
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<ICON_INFO_tag> oldIcons;   // row by row, before the server changed icons
    std::vector<ICON_INFO_tag> realIcons;  // the grid to show
    int64_t winCoins = 0;
    int64_t awardPoints = 0;
    int32_t spinValue = 0;
    int8_t bonusGame = 0;  // not 0: the spin won the card game, and this goes back with every pick
    int32_t freeSpinsLeft = 0;
    int8_t spinFlag = 0;
    int16_t roomValue16 = 0;  // the lines of the next spin
    int64_t nextBet = 0;

    void body(auto& wire) {
        wire(result, rows, columns, grid(rows, columns, oldIcons), grid(rows, columns, realIcons), winCoins,
             awardPoints, spinValue, bonusGame, freeSpinsLeft, spinFlag, roomValue16, nextBet);
    }
};

// From the server when the card game is won: its cards.
struct MsgDailyPvpMiniGameInfo : Message<MsgDailyPvpMiniGameInfo, 1191> {
    struct MINIGAME_ICON_INFO_tag {
        int32_t pictureIndex = 0;
        int32_t opened = 0;  // 0: it can still be picked
        int32_t cardValue = 0;

        void body(auto& wire) { wire(reserved<4>(), pictureIndex, opened, cardValue); }
    };

    int8_t miniGameValue = 0;
    int8_t picksLeft = 0;
    std::vector<MINIGAME_ICON_INFO_tag> cards;

    void body(auto& wire) { wire(miniGameValue, picksLeft, list<uint8_t>(cards)); }
};

// Follows MsgDailyPvpStartSpinRet.
struct MsgDailyPvpLineInfo : Message<MsgDailyPvpLineInfo, 1192>, WinLine {
    using LINE_INFO_tag = CellPosition;

    bool isLast = false;  // closes the spin and carries no line

    void body(auto& wire) { bodyAfter(wire, oneIsTrue(isLast)); }
};

// Nobody sends it.
struct MsgRequestRankInfo : Message<MsgRequestRankInfo, 1193> {
    int32_t rankValue1 = 0;
    int32_t rankValue2 = 0;

    void body(auto& wire) { wire(rankValue1, rankValue2); }
};

// Nobody takes it.
struct MsgRequestRankInfoRet : Message<MsgRequestRankInfoRet, 1194> {
    struct DAILY_PVP_RANK_INFO_tag {
        int64_t rankValue64a = 0;
        int64_t rankValue64b = 0;
        int32_t rankValue32 = 0;

        void body(auto& wire) { wire(rankValue64a, rankValue64b, rankValue32); }
    };

    std::vector<DAILY_PVP_RANK_INFO_tag> ranks;

    void body(auto& wire) { wire(list<int32_t>(ranks)); }
};

// Asks for the rewards for points.
struct MsgIntegralAwardInfo : Message<MsgIntegralAwardInfo, 1197> {
    void body(auto&) {}
};

// Answers MsgIntegralAwardInfo.
struct MsgIntegralAwardInfoRet : Message<MsgIntegralAwardInfoRet, 1198> {
    struct INTEGRAL_AWARD_INFO_tag {
        int16_t awardId = 0;
        int64_t firstAmount = 0;   // the points it takes
        int64_t secondAmount = 0;  // the coins it brings
        int8_t state = 0;          // 0 incomplete, 1 claimed, 2 available

        void body(auto& wire) { wire(awardId, firstAmount, secondAmount, state); }
    };

    std::vector<INTEGRAL_AWARD_INFO_tag> awards;

    void body(auto& wire) { wire(list<uint8_t>(awards)); }
};

// The player claims the rewards for points that are available.
struct MsgGiveIntegralAward : Message<MsgGiveIntegralAward, 1199> {
    void body(auto&) {}
};

// Answers MsgGiveIntegralAward with the rewards that changed.
struct MsgGiveIntegralAwardRet : Message<MsgGiveIntegralAwardRet, 1200> {
    int64_t claimCoins = 0;
    std::vector<MsgIntegralAwardInfoRet::INTEGRAL_AWARD_INFO_tag> awards;

    void body(auto& wire) { wire(claimCoins, list<int32_t>(awards)); }
};

// From the server to everybody: who leads the tournament.
struct MsgCastRankInfo : Message<MsgCastRankInfo, 1201> {
    struct RANK_PLAYER_INTEGRAL_INFO_tag {
        int16_t rank = 0;
        int64_t points = 0;
        int64_t prizeCoins = 0;
        std::string name;

        void body(auto& wire) { wire(rank, reserved<8>(), points, prizeCoins, chars<32>(name)); }
    };

    std::vector<RANK_PLAYER_INTEGRAL_INFO_tag> ranks;

    void body(auto& wire) { wire(list<int32_t>(ranks)); }
};

// The player picks a card.
struct MsgSelectDailyMiniGame : Message<MsgSelectDailyMiniGame, 1206> {
    int32_t bonusGame = 0;  // as the spin gave it
    int8_t cardIndex = 0;

    void body(auto& wire) { wire(bonusGame, cardIndex); }
};

// Answers MsgSelectDailyMiniGame.
struct MsgSelectDailyMiniGameRet : Message<MsgSelectDailyMiniGameRet, 1207> {
    int8_t result = 0;  // 0 success
    int8_t picksLeft = 0;
    int32_t resultValue = 0;
    int64_t baseCoins = 0;
    int32_t multiple = 0;
    int32_t resultValue2 = 0;
    int64_t totalCoins = 0;

    void body(auto& wire) { wire(result, picksLeft, resultValue, baseCoins, multiple, resultValue2, totalCoins); }
};

// The card game is over.
struct MsgEndDailyMiniGame : Message<MsgEndDailyMiniGame, 1208> {
    int32_t bonusGame = 0;

    void body(auto& wire) { wire(bonusGame); }
};

// Answers MsgEndDailyMiniGame.
struct MsgEndDailyMiniGameRet : Message<MsgEndDailyMiniGameRet, 1209> {
    int8_t result = 0;  // 0 success
    int64_t coins = 0;

    void body(auto& wire) { wire(result, coins); }
};

// The player leaves the tournament.
struct MsgDailyPvpLeaveRoom : Message<MsgDailyPvpLeaveRoom, 1210> {
    int32_t themeId = 0;

    void body(auto& wire) { wire(themeId); }
};

// Answers MsgDailyPvpLeaveRoom.
struct MsgDailyPvpLeaveRoomRet : Message<MsgDailyPvpLeaveRoomRet, 1211> {
    int8_t result = 0;  // 0 success

    void body(auto& wire) { wire(result); }
};

// From the server when the day is over: what the player has won.
struct MsgDailyPvpRankAward : Message<MsgDailyPvpRankAward, 1212> {
    int32_t rank = 0;
    int64_t coins = 0;

    void body(auto& wire) { wire(rank, coins); }
};

// The player collects the day's prize.
struct MsgGiveDailyPvpRankAward : Message<MsgGiveDailyPvpRankAward, 1213> {
    void body(auto&) {}
};

// Asks for the ranking.
struct MsgShowDailyPvpRank : Message<MsgShowDailyPvpRank, 1214> {
    int8_t rankType = 0;  // 0 the player's neighbourhood, 1 the first three

    void body(auto& wire) { wire(rankType); }
};

// Answers MsgShowDailyPvpRank.
struct MsgShowDailyPvpRankRet : Message<MsgShowDailyPvpRankRet, 1215> {
    struct PLAYER_DAILY_PVP_RANKINFO_tag {
        int16_t rank = 0;
        int64_t accountId = 0;
        int64_t points = 0;
        std::string name;
        int64_t prizeShare = 0;  // in ten-thousandths of the pool

        void body(auto& wire) { wire(rank, accountId, points, chars<32>(name), prizeShare); }
    };

    int8_t rankType = 0;
    int64_t pool = 0;
    int32_t statValue = 0;   // how many play
    int32_t endSeconds = 0;  // from arrival on
    std::vector<PLAYER_DAILY_PVP_RANKINFO_tag> ranks;

    void body(auto& wire) { wire(rankType, pool, statValue, endSeconds, list<uint8_t>(ranks)); }
};

// Asks what the places pay.
struct MsgDailyPvpRankAwardRule : Message<MsgDailyPvpRankAwardRule, 1216> {
    void body(auto&) {}
};

// Answers MsgDailyPvpRankAwardRule.
struct MsgDailyPvpRankAwardRuleRet : Message<MsgDailyPvpRankAwardRuleRet, 1217> {
    struct DAILY_PVP_RANK_AWARD_RULE_tag {
        uint8_t rank = 0;
        int64_t prizeShare = 0;  // in ten-thousandths of the pool

        void body(auto& wire) { wire(rank, prizeShare); }
    };

    std::vector<DAILY_PVP_RANK_AWARD_RULE_tag> rules;

    void body(auto& wire) { wire(list<uint8_t>(rules)); }
};

// Asks for the player's past results.
struct MsgHisDailyPvpRankAward : Message<MsgHisDailyPvpRankAward, 1218> {
    void body(auto&) {}
};

// Answers MsgHisDailyPvpRankAward.
struct MsgHisDailyPvpRankAwardRet : Message<MsgHisDailyPvpRankAwardRet, 1219> {
    struct HISDAILY_PVP_AWARDINFO_tag {
        int8_t historyValue = 0;
        int64_t firstAmount = 0;   // the points
        int64_t secondAmount = 0;  // the prize in coins
        int32_t awardTime = 0;     // server time in seconds

        void body(auto& wire) { wire(historyValue, firstAmount, secondAmount, awardTime); }
    };

    std::vector<HISDAILY_PVP_AWARDINFO_tag> history;

    void body(auto& wire) { wire(list<uint8_t>(history)); }
};

// From the server: today's tournament.
struct MsgDailyPvpRoomInfo : Message<MsgDailyPvpRoomInfo, 1220> {
    int32_t themeId = 0;
    int16_t roomValue = 0;  // the level that unlocks it
    int16_t themeResId = 0;
    int16_t miniGameId = 0;

    void body(auto& wire) { wire(themeId, roomValue, themeResId, miniGameId); }
};

// From the server when a spin in the tournament wins big.
struct MsgNotifyDailyPvpBigWinInfo : Message<MsgNotifyDailyPvpBigWinInfo, 1221> {
    int32_t bigWinValue = 0;
    int64_t bigWinCoins = 0;

    void body(auto& wire) { wire(bigWinValue, bigWinCoins); }
};

// The player enters the card game.
struct MsgEnterDailyPvpMiniGame : Message<MsgEnterDailyPvpMiniGame, 1222> {
    int32_t miniGameId = 0;

    void body(auto& wire) { wire(miniGameId); }
};

// Answers MsgEnterDailyPvpMiniGame.
struct MsgEnterDailyPvpMiniGameRet : Message<MsgEnterDailyPvpMiniGameRet, 1223> {
    int8_t result = 0;  // 0 success

    void body(auto& wire) { wire(result); }
};

// From the server when the last free spin in the tournament is played.
struct MsgDailyPvpFreeSpinEnd : Message<MsgDailyPvpFreeSpinEnd, 1224> {
    uint16_t freeSpinCount = 0;
    int64_t freeSpinWin = 0;

    void body(auto& wire) { wire(freeSpinCount, freeSpinWin); }
};

// From the server when the prize pool grows.
struct MsgUpdateDailyPvpTotalPool : Message<MsgUpdateDailyPvpTotalPool, 1225> {
    int64_t totalPool = 0;

    void body(auto& wire) { wire(totalPool); }
};

using DailyPvpMessages =
    MessageList<MsgDailyPvpJoinRoom, MsgDailyPvpJoinRoomRet, MsgDailyPvpStartSpin, MsgDailyPvpStartSpinRet,
                MsgDailyPvpMiniGameInfo, MsgDailyPvpLineInfo, MsgRequestRankInfo, MsgRequestRankInfoRet,
                MsgIntegralAwardInfo, MsgIntegralAwardInfoRet, MsgGiveIntegralAward, MsgGiveIntegralAwardRet,
                MsgCastRankInfo, MsgSelectDailyMiniGame, MsgSelectDailyMiniGameRet, MsgEndDailyMiniGame,
                MsgEndDailyMiniGameRet, MsgDailyPvpLeaveRoom, MsgDailyPvpLeaveRoomRet, MsgDailyPvpRankAward,
                MsgGiveDailyPvpRankAward, MsgShowDailyPvpRank, MsgShowDailyPvpRankRet, MsgDailyPvpRankAwardRule,
                MsgDailyPvpRankAwardRuleRet, MsgHisDailyPvpRankAward, MsgHisDailyPvpRankAwardRet, MsgDailyPvpRoomInfo,
                MsgNotifyDailyPvpBigWinInfo, MsgEnterDailyPvpMiniGame, MsgEnterDailyPvpMiniGameRet,
                MsgDailyPvpFreeSpinEnd, MsgUpdateDailyPvpTotalPool>;
