#pragma once

#include "net/Message.h"

// Asks for the gifts for finished PvP matches.
struct MsgTournamentGiftInfo : Message<MsgTournamentGiftInfo, 1119> {
    void body(auto&) {}
};

// Answers MsgTournamentGiftInfo.
struct MsgTournamentGiftInfoRet : Message<MsgTournamentGiftInfoRet, 1120> {
    struct TOURNAMENT_ROUNDS_GIFT_tag {
        int16_t giftId = 0;
        int8_t claimState = 0;  // 1 claimed
        int32_t roundsToWin = 0;
        int64_t rewardCoins = 0;

        void body(auto& wire) { wire(giftId, claimState, roundsToWin, rewardCoins, reserved<4>()); }
    };

    int32_t roundsPlayed = 0;
    std::vector<TOURNAMENT_ROUNDS_GIFT_tag> gifts;

    void body(auto& wire) { wire(roundsPlayed, list<uint8_t>(gifts)); }
};

// The player claims a gift.
struct MsgTournamentGift : Message<MsgTournamentGift, 1121> {
    int32_t giftId = 0;

    void body(auto& wire) { wire(giftId); }
};

// Answers MsgTournamentGift.
struct MsgTournamentGiftRet : Message<MsgTournamentGiftRet, 1122> {
    int8_t result = 0;  // 0 claimed
    int64_t coins = 0;
    int16_t wheelSpins = 0;  // above 0 the gift is a spin of the prize wheel
    int16_t boosts = 0;

    void body(auto& wire) { wire(result, coins, wheelSpins, boosts); }
};

// The player spins the prize wheel.
struct MsgTournamentWheelSpin : Message<MsgTournamentWheelSpin, 1128> {
    void body(auto&) {}
};

// Answers MsgTournamentWheelSpin.
struct MsgTournamentWheelSpinRet : Message<MsgTournamentWheelSpinRet, 1129> {
    int8_t result = 0;  // 0 success
    int32_t slotIndex = 0;
    int32_t itemId = 0;
    int32_t amount = 0;

    void body(auto& wire) { wire(result, slotIndex, itemId, amount); }
};

// Everything about the timed tournaments is asked for with this one.
struct MsgTournamentsQueryInfoReq : Message<MsgTournamentsQueryInfoReq, 1278> {
    enum REQUEST_TYPE : int32_t {
        REQUEST_LIST = 1,        // MsgTournamentsListAck, then MsgTournamentsUpdateRoundInfo
        REQUEST_MY_HISTORY = 2,  // MsgTournamentsQueryHistoryAck
        REQUEST_TOP3 = 3,        // MsgTournamentsQueryTop3Ack
        REQUEST_PRIZES = 4,      // MsgTournamentsQueryPrizeAck
        REQUEST_ROUND_INFO = 5,  // MsgTournamentsUpdateRoundInfo
        REQUEST_ROUND_RANK = 6,  // MsgTournamentsUpdateRoundRank
    };

    int64_t accountId = 0;
    int32_t requestType = REQUEST_LIST;
    int64_t roundId = 0;  // 0 for none
    int32_t playerLevel = 0;

    void body(auto& wire) { wire(reserved<8>(), accountId, requestType, roundId, playerLevel); }
};

// Answers REQUEST_LIST. The rounds themselves come behind it.
struct MsgTournamentsListAck : Message<MsgTournamentsListAck, 1279> {
    struct SINGLE_TOURNAMENTS_INFO_tag {
        int64_t roundId = 0;
        std::vector<int32_t> themeIds;  // where the round may be played

        void body(auto& wire) { wire(roundId, list<uint8_t>(themeIds)); }
    };

    int64_t listValue = 0;
    std::map<int64_t, SINGLE_TOURNAMENTS_INFO_tag> tournaments;  // by round

    void body(auto& wire) { wire(listValue, mapList<uint8_t>(tournaments, &SINGLE_TOURNAMENTS_INFO_tag::roundId)); }
};

// Answers REQUEST_ROUND_INFO, and follows MsgTournamentsListAck.
struct MsgTournamentsUpdateRoundInfo : Message<MsgTournamentsUpdateRoundInfo, 1280> {
    struct TOURNAMENTS_UPDATE_ROUND_INFO_tag {
        int64_t roundId = 0;
        int64_t prizePool = 0;
        int32_t playerCount = 0;
        int32_t roundValue = 0;   // how many places win a prize
        int32_t secondsLeft = 0;  // 0: the round is over
        int32_t durationSeconds = 0;
        int32_t refreshSeconds = 0;  // after its end, until the round is asked for again
        int32_t myPlace = 0;

        void body(auto& wire) {
            wire(roundId, prizePool, playerCount, roundValue, secondsLeft, durationSeconds, refreshSeconds, myPlace);
        }
    };

    int64_t updateValue = 0;
    int8_t isSingle = 0;  // 0 all rounds, otherwise the first record alone counts
    std::vector<TOURNAMENTS_UPDATE_ROUND_INFO_tag> rounds;

    void body(auto& wire) { wire(updateValue, isSingle, list<uint8_t>(rounds)); }
};

// Answers REQUEST_ROUND_RANK.
struct MsgTournamentsUpdateRoundRank : Message<MsgTournamentsUpdateRoundRank, 1281> {
    struct TOURNAMENTS_ROUND_RANK_INFO_tag {
        int64_t accountId = 0;
        std::string name;
        int32_t rank = 0;  // below 1: none yet
        int64_t score = 0;

        void body(auto& wire) { wire(accountId, chars<32>(name), rank, score); }
    };

    int64_t roundId = 0;
    int64_t rankValue = 0;
    int32_t playerCount = 0;  // in the round
    std::vector<TOURNAMENTS_ROUND_RANK_INFO_tag> ranks;

    void body(auto& wire) { wire(roundId, rankValue, playerCount, list<uint8_t>(ranks)); }
};

// Answers REQUEST_MY_HISTORY.
struct MsgTournamentsQueryHistoryAck : Message<MsgTournamentsQueryHistoryAck, 1282> {
    struct TOURNAMENTS_HISTERY_INFO_tag {
        int32_t iconNumber = 0;  // of the theme's picture in the lobby
        int64_t prize = 0;
        int32_t rank = 0;
        int32_t endTime = 0;  // server time in seconds

        void body(auto& wire) { wire(iconNumber, prize, rank, endTime); }
    };

    int64_t historyValue1 = 0;
    int32_t historyValue2 = 0;  // all wins
    int64_t historyValue3 = 0;  // all coins won
    std::vector<TOURNAMENTS_HISTERY_INFO_tag> history;

    void body(auto& wire) { wire(historyValue1, historyValue2, historyValue3, list<uint8_t>(history)); }
};

// Answers REQUEST_TOP3.
struct MsgTournamentsQueryTop3Ack : Message<MsgTournamentsQueryTop3Ack, 1283> {
    struct TOURNAMENTS_RANK_TOP3_tag {
        int64_t accountId = 0;
        int64_t score = 0;
        int64_t prize = 0;
        std::string name;

        void body(auto& wire) { wire(accountId, score, prize, chars<32>(name)); }
    };

    int64_t topValue1 = 0;
    int64_t topValue2 = 0;
    std::vector<TOURNAMENTS_RANK_TOP3_tag> top;

    void body(auto& wire) { wire(topValue1, topValue2, list<uint8_t>(top)); }
};

// Answers REQUEST_PRIZES.
struct MsgTournamentsQueryPrizeAck : Message<MsgTournamentsQueryPrizeAck, 1284> {
    struct TOURNAMENTS_PRIZE_INFO_tag {
        int32_t rankFrom = 0;
        int32_t rankTo = 0;
        int64_t prize = 0;

        void body(auto& wire) { wire(rankFrom, rankTo, prize); }
    };

    int64_t prizeValue1 = 0;
    int64_t prizeValue2 = 0;
    std::vector<TOURNAMENTS_PRIZE_INFO_tag> prizes;

    void body(auto& wire) { wire(prizeValue1, prizeValue2, list<uint8_t>(prizes)); }
};

// From the server when the player has won a prize.
struct MsgTournamentsPrizeNodify : Message<MsgTournamentsPrizeNodify, 1285> {
    int64_t notifyValue1 = 0;
    int64_t notifyValue2 = 0;
    int64_t prizeCoins = 0;
    int32_t rank = 0;
    int32_t themeId = 0;
    int32_t notifyValue3 = 0;
    int32_t durationSeconds = 0;  // of the round

    void body(auto& wire) {
        wire(notifyValue1, notifyValue2, prizeCoins, rank, themeId, notifyValue3, durationSeconds);
    }
};

// From the server when the player's spins begin to count for a round.
struct MsgTournamentsEnterSuccess : Message<MsgTournamentsEnterSuccess, 1286> {
    int64_t enterValue1 = 0;
    int8_t enterValue2 = 0;
    int32_t enterValue3 = 0;
    int64_t roundId = 0;
    int32_t result = 1;  // 0 entered

    void body(auto& wire) { wire(enterValue1, enterValue2, enterValue3, roundId, result); }
};

using TournamentMessages =
    MessageList<MsgTournamentGiftInfo, MsgTournamentGiftInfoRet, MsgTournamentGift, MsgTournamentGiftRet,
                MsgTournamentWheelSpin, MsgTournamentWheelSpinRet, MsgTournamentsQueryInfoReq, MsgTournamentsListAck,
                MsgTournamentsUpdateRoundInfo, MsgTournamentsUpdateRoundRank, MsgTournamentsQueryHistoryAck,
                MsgTournamentsQueryTop3Ack, MsgTournamentsQueryPrizeAck, MsgTournamentsPrizeNodify,
                MsgTournamentsEnterSuccess>;
