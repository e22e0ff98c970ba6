#pragma once

#include "messages/SpinMessages.h"

// The player enters a room.
struct MsgPvpRequestEnterRoom : Message<MsgPvpRequestEnterRoom, 1104> {
    int32_t roomId = 0;

    void body(auto& wire) { wire(roomId); }
};

// Answers MsgPvpRequestEnterRoom.
struct MsgPvpRequestEnterRoomResult : Message<MsgPvpRequestEnterRoomResult, 1105> {
    enum RESULT : int8_t {
        R_ENTERED = 0,
        R_STAR_RANK_TOO_LOW = 1,
        R_NOT_ENOUGH_COINS = 2,
        R_SYSTEM_ERROR = 3,
        R_ALREADY_IN_ROOM = 4,
        R_LEVEL_TOO_LOW = 5,
        R_MAINTENANCE = 6,
    };

    int8_t result = 0;
    int64_t scores = 0;
    int64_t points = 0;  // what the player may still bet in the room
    int32_t roomId = 0;
    int32_t bet = 0;  // for each line
    int32_t lines = 0;
    int64_t matchUid = 0;
    int64_t remainSeconds = 0;

    void body(auto& wire) { wire(result, scores, points, roomId, bet, lines, matchUid, remainSeconds); }
};

// The player presses spin in a room.
struct MsgPvpStartSpin : Message<MsgPvpStartSpin, 1106> {
    void body(auto&) {}
};

// Answers MsgPvpStartSpin. A MsgPvpSpinRewardLineReturn follows for each line that wins, and one that closes the spin.
struct MsgPvpStartSpinReturn : Message<MsgPvpStartSpinReturn, 1107> {
    using ICON_INFO_tag = IconCell;

    uint8_t result = 0;  // anything but 0 ends the spin: no reward lines follow
    int64_t addScores = 0;
    int32_t freeSpinCount = 0;
    uint8_t bonusGameCount = 0;
    uint8_t rows = 0;
    uint8_t columns = 0;
    std::vector<ICON_INFO_tag> icons;  // row by row

    void body(auto& wire) {
        wire(result, addScores, freeSpinCount, bonusGameCount, rows, columns, grid(rows, columns, icons));
    }
};

// Follows MsgPvpStartSpinReturn; the coins of the line are scores.
struct MsgPvpSpinRewardLineReturn : Message<MsgPvpSpinRewardLineReturn, 1108>, RewardLine {};

// From the server when another player of the room scores.
struct MsgPvpUpdateOtherScore : Message<MsgPvpUpdateOtherScore, 1109> {
    int64_t orvId = 0;
    int64_t scores = 0;
    int64_t points = 0;
    int32_t buffType = 0;  // HandlerPvp::BUFF_TYPE

    void body(auto& wire) { wire(orvId, scores, points, buffType); }
};

// From the server on entering a room: who is there.
struct MsgPvpUserList : Message<MsgPvpUserList, 1110> {
    struct USER_INFO_tag {
        int64_t orvId = 0;
        int64_t scores = 0;
        int64_t points = 0;
        int32_t buffType = 0;

        void body(auto& wire) { wire(orvId, scores, points, buffType); }
    };

    std::vector<USER_INFO_tag> users;

    void body(auto& wire) { wire(list<int32_t>(users)); }
};

// From the server when a match is over, also after the player has left it.
struct MsgPvpEnd : Message<MsgPvpEnd, 1111> {
    int32_t rewardCoins = 0;
    int32_t rank = 0;
    int64_t matchUid = 0;
    int32_t roomId = 0;

    void body(auto& wire) { wire(rewardCoins, rank, matchUid, roomId); }
};

// From the server when a buff scores for the player.
struct MsgPvpBuffAddScore : Message<MsgPvpBuffAddScore, 1112> {
    int32_t buffType = 0;
    int64_t addScore = 0;

    void body(auto& wire) { wire(buffType, addScore); }
};

// From the server after the login: the rooms in their order.
struct MsgPvpRoomList : Message<MsgPvpRoomList, 1113> {
    struct PVP_THEME_INFO_tag {
        int32_t roomId = 0;
        int32_t themeId = 0;
        int64_t buyInCoins = 0;
        int64_t prizePool = 0;
        int32_t durationMinutes = 0;
        int32_t prizeCount = 0;  // a claim of the server: never show more than there are prizes
        int32_t requiredStarRank = 0;
        int32_t requiredLevel = 0;
        std::array<int32_t, 40> prizes{};  // by place

        void body(auto& wire) {
            wire(roomId, themeId, buyInCoins, prizePool, durationMinutes, prizeCount, requiredStarRank, requiredLevel,
                 prizes);
        }
    };

    std::vector<PVP_THEME_INFO_tag> rooms;

    void body(auto& wire) { wire(list<int32_t>(rooms)); }
};

// From the server when the player's own score changes.
struct MsgPvpUpdateScore : Message<MsgPvpUpdateScore, 1114> {
    int64_t scores = 0;
    int64_t points = 0;
    int32_t buffType = 0;
    int32_t buffRate = 0;
    int32_t freeSpinCount = 0;

    void body(auto& wire) { wire(scores, points, buffType, buffRate, freeSpinCount); }
};

// Asks for the player's past matches.
struct MsgPvpHistory : Message<MsgPvpHistory, 1115> {
    void body(auto&) {}
};

// The player leaves the room.
struct MsgPvpQuitRoom : Message<MsgPvpQuitRoom, 1117> {
    void body(auto&) {}
};

// Answers MsgPvpHistory.
struct MsgNewPvpHistoryReturn : Message<MsgNewPvpHistoryReturn, 1125> {
    struct PVP_HISTORY_tag {
        int32_t roomId = 0;
        int64_t matchTime = 0;  // server time in seconds
        int32_t rank = 0;
        int32_t rewardCoins = 0;
        int32_t rankNote = 0;  // in brackets behind the rank; none below 1

        void body(auto& wire) { wire(roomId, matchTime, rank, rewardCoins, rankNote); }
    };

    std::vector<PVP_HISTORY_tag> history;

    void body(auto& wire) { wire(list<int32_t>(history)); }
};

// From the server: the room from which the connection was lost.
struct MsgDownLinePvpRoom : Message<MsgDownLinePvpRoom, 1126> {
    int32_t roomId = 0;         // 0 for none
    int32_t remainSeconds = 0;  // to go back in

    void body(auto& wire) { wire(roomId, remainSeconds); }
};

// From the server ahead of a maintenance.
struct MsgStopEnterPvpRoom : Message<MsgStopEnterPvpRoom, 1127> {
    int32_t stopSeconds = 0;

    void body(auto& wire) { wire(stopSeconds); }
};

using PvpMessages =
    MessageList<MsgPvpRequestEnterRoom, MsgPvpRequestEnterRoomResult, MsgPvpStartSpin, MsgPvpStartSpinReturn,
                MsgPvpSpinRewardLineReturn, MsgPvpUpdateOtherScore, MsgPvpUserList, MsgPvpEnd, MsgPvpBuffAddScore,
                MsgPvpRoomList, MsgPvpUpdateScore, MsgPvpHistory, MsgPvpQuitRoom, MsgNewPvpHistoryReturn,
                MsgDownLinePvpRoom, MsgStopEnterPvpRoom>;
