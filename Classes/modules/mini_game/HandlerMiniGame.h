/*
 * Keeps the client's side of a bonus game: the state of the exchange with the server and what its
 * answers said. The requests and the answer handlers share one state, so a screen or script sends
 * a request, waits for the event and then reads the outcome through the getters. The results lie
 * in four groups: one common to the games, and one each for the re-spin, the find-pair and the
 * reel games. Since raise() sends an id without numbers, these groups have to hold the outcome for
 * the listener to fetch.
 */
#pragma once

#include <array>
#include <vector>

#include "messages/MiniGameMessages.h"
#include "modules/in_game/HandlerGame.h"
#include "net/IMsgHandler.h"
#include "utils/ByteArray.h"

struct HandlerMiniGameEvent : IEvent {
    // Both numbers may be left out, because an event can merely say that an answer has come; its
    // listener then asks HandlerMiniGame for the details.
    explicit HandlerMiniGameEvent(const std::string& id, int value = 0, int64_t coins = 0)
        : IEvent(id), value(value), coins(coins) {}
    int value;
    int64_t coins;

    inline static const std::string ENTER_MINI_GAME_RESPONSE = "ENTER_MINI_GAME_RESPONSE";
    inline static const std::string TIME_TO_ENTER_MINI_GAME = "TIME_TO_ENTER_MINI_GAME";
    inline static const std::string TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM = "TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM";
    // The text repeats the constant's spelling, NIMI included. A listener that names the event by
    // its text depends on the two staying alike.
    inline static const std::string TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45 =
        "TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45";
    inline static const std::string TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46 =
        "TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46";
    inline static const std::string MINI_GAME_STAGE_RESPONSE = "MINI_GAME_STAGE_RESPONSE";
    inline static const std::string MINI_GAME_RESPIN_SPIN_RESPONSE = "MINI_GAME_RESPIN_SPIN_RESPONSE";
    inline static const std::string MINI_GAME_FIND_PAIR_RESPONSE = "MINI_GAME_FIND_PAIR_RESPONSE";
    // Never raised; scripts may name it.
    inline static const std::string MINI_GAEME_RESPIN_COUNT_RESPONSE = "MINI_GAEME_RESPIN_COUNT_RESPONSE";
    inline static const std::string MINIGAME_SPIN_RETURN = "MINIGAME_SPIN_RETURN";
    inline static const std::string NOTICE_MINIGAME_REWARD_COINS = "NOTICE_MINIGAME_REWARD_COINS";
    inline static const std::string LEAVE_MINI_GAME_RESPONSE = "LEAVE_MINI_GAME_RESPONSE";
    inline static const std::string LEAVE_MINI_GAME_AGE_OF_STEAM_RESPONSE = "LEAVE_MINI_GAME_AGE_OF_STEAM_RESPONSE";
    inline static const std::string LEAVE_MINI_GAME_ROLLING_ICON_THEME45_RESPONSE =
        "LEAVE_MINI_GAME_ROLLING_ICON_THEME45_RESPONSE";
    inline static const std::string LEAVE_MINI_GAME_ROLLING_ICON_THEME46_RESPONSE =
        "LEAVE_MINI_GAME_ROLLING_ICON_THEME46_RESPONSE";
};

// The protocol of all bonus games: enter, play, leave. A request in the wrong state shows the assert box, sends nothing
// and answers false.
class HandlerMiniGame : public IMsgHandler {
  public:
    // The numbers are set by hand and 5 is free, so a state added in between doesn't shift the
    // later ones. While an enter, stage or re-spin request is unanswered, MiniGameMgr puts off its
    // own request to leave.
    enum STATE {
        MGS_IDLE = 0,
        MGS_REQUESTING_ENTER = 1,
        MGS_IN_GAME = 2,
        MGS_REQUESTING_STAGE = 3,
        MGS_REQUESTING_LEAVE = 4,
        MGS_REQUESTING_RESPIN_SPIN = 6,
    };
    // Any other type is played by a script that has no request of its own.
    enum GAME_TYPE {
        GAME_TYPE_FLIP_CARD = 1,
        GAME_TYPE_RESPIN = 2,
        GAME_TYPE_PICK = 3,        // played like the first
        GAME_TYPE_ONE_ANSWER = 4,  // its whole outcome comes before it starts
        GAME_TYPE_FIND_PAIR = 5,
        GAME_TYPE_AGE_OF_STEAM = 7,
        GAME_TYPE_NEW_MEOWING = 8,
        GAME_TYPE_ZEUS = 9,
    };
    // What the server's log is told of the way into a game.
    enum ENTER_STEP {
        STEP_ENTER_SENT = 1,
        STEP_ENTER_NOT_SENT = 2,
        STEP_ENTERED = 3,
        STEP_ENTER_REFUSED = 4,
        // This step and the next two are reported by MiniGameMgr while it fetches the packages. A
        // retry after a failure reports this one again, so it can occur several times on one way
        // in.
        STEP_PACKAGES_REQUESTED = 5,
        STEP_PACKAGES_READY = 6,
        STEP_PACKAGES_FAILED = 7,
    };

    static HandlerMiniGame* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;  // the functions that scripts have registered go too

    bool requestEnterMiniGame();
    bool requestMiniGameStage();
    bool requestMiniGameFindPair(int pick);
    bool requestMiniGameRespinSpin();
    bool requestMiniGameAgeOfSteamSelect();
    bool requestMiniGameNewMeowingSpin();
    bool requestMiniGameZeusSpin();
    bool requestLeaveMiniGame();
    void logEnterStep(ENTER_STEP step, int miniGameId) const;

    int getCurrThemeId() const;
    int getMaxLines() const;  // of the PvP room while the player is in one

    STATE getState() const { return m_eState; }
    // Already true while the enter request is unanswered, and still true while leaving. Code that
    // wants to send a request has to compare getState() with MGS_IN_GAME instead.
    bool isInMiniGame() const { return m_eState != MGS_IDLE; }
    // An int and not a GAME_TYPE, since the type may be one that the enum doesn't list.
    int getMiniGameType() const { return m_eGametype; }
    int getFindPairResult() const { return m_game.result; }  // of the last answer; 0 success
    int64_t getBet() const { return m_game.bet; }
    int getStage() const { return m_game.stage; }
    // Stage 0 marks the end. A fresh Game starts at stage 1, so a game whose first answer is still
    // to come doesn't count as over.
    bool isGameOver() const { return m_game.stage == 0; }
    // With a bet of 200 and a total rate of 15, the win is 3000 coins.
    int getTotalRate() const { return m_game.totalRate; }  // times the bet
    int getRateInfo(int index) const;                      // 0 outside the list
    // Points into m_game, not at a copy: the caller must not delete it, and its content changes as
    // soon as m_game is filled anew.
    ByteArray* getResultByteArray() { return &m_game.resultBytes; }

    // The re-spin game. Cells are numbered row by row, five a row.
    int getRemainSpin() const { return 0; }  // no message tells either
    int getAddedRate() const { return 0; }
    bool obtainWild() const { return m_respin.wildPos != NO_WILD; }
    int getWildPos() const { return m_respin.wildPos; }
    int getIconId(int row, int reel) const;  // 0 outside the result
    bool hasWildIconAtPos(int row, int reel) const;
    // Returns a copy, so a caller can walk through it while later re-spins add lines to the
    // original.
    std::vector<int> getWinLineIndex() const { return m_respin.winLines; }
    int getRespinResult(int index) const;

    // The find-pair game.
    int getIndex() const { return m_pair.index; }
    int getRemainSec() const { return m_pair.remainSec; }
    int getPercent() const { return m_pair.percent; }
    int64_t getPairValue() const { return m_pair.pairValue; }

    // The last spin of New Meowing's or Zeus's bonus game.
    int getSpinOperateId() const { return m_game.spinOperateId; }  // counts the requests
    int64_t getAddCoins() const { return m_spin.win; }
    int64_t getBigWinCoins() const { return m_spin.bigWin; }
    int64_t getJackpotCoins() const { return m_spin.jackpot; }
    bool isJackpotWin() const { return m_spin.isJackpotWin; }
    // A reference into m_spin, which the next spin overwrites. Copy the list if it has to outlive
    // the current spin.
    const HandlerGame::IconInfos& getIconInfoList() const { return m_spin.icons; }
    IconCell getIconInfo(int row, int reel) const;  // an ordinary icon outside the result
    const HandlerGame::WinInfos& getWinInfoList() const { return m_spin.wins; }
    int64_t getTotalWinCoins() const { return m_game.totalWin; }  // of all its spins

  private:
    static constexpr int NO_WILD = -1;

    // The default values describe a game before its first answer, so assigning a new Game{} clears
    // everything at once. The type isn't in here and has to be set separately.
    struct Game {
        int result = 0;
        int64_t bet = 0;
        int stage = 1;
        int totalRate = 0;
        std::vector<int16_t> rates;
        ByteArray resultBytes;
        int64_t totalWin = 0;
        int spinOperateId = 0;
    };
    struct Respin {
        int wildPos = NO_WILD;
        // The braces set all three results to 0. Valid indexes are 0 to 2, and getRespinResult()
        // takes its index from outside.
        std::array<int32_t, 3> results{};
        std::vector<uint8_t> icons;
        // These two grow over all re-spins of a game.
        std::vector<int> wildCells;
        std::vector<int> winLines;
    };
    struct Spin {
        int64_t win = 0;
        int64_t bigWin = 0;
        int64_t jackpot = 0;
        bool isJackpotWin = false;
        HandlerGame::IconInfos icons;
        HandlerGame::WinInfos wins;
    };

    // One number serves as a stage or as an index, depending on the type of request; it stays 0
    // for a request that needs neither.
    bool requestStep(MsgMiniGameStageRequest::REQUEST_TYPE type, STATE nextState, int stageOrIndex = 0);
    // False until the type of a reel game has been stored, as m_eGametype starts out as the
    // flip-card game.
    bool isPlayedOnReels() const { return m_eGametype == GAME_TYPE_NEW_MEOWING || m_eGametype == GAME_TYPE_ZEUS; }
    bool requestRollingSpin(MsgMiniGameStageRequest::REQUEST_TYPE type);
    static void holdBackWin(int64_t coins);
    void holdBackTotalWin() const;
    void addWildCell(int cell);
    // The event leaves with value 0 and coins 0. Store the answer's data before calling this,
    // because listeners read it through the getters; an event that needs numbers must go through
    // dispatchEvent() directly.
    void raise(const std::string& eventId) { dispatchEvent(HandlerMiniGameEvent(eventId)); }

    void onMiniGameEnterResponse(const MsgMiniGameEnterResponse& message);
    void onStepRefused(int8_t result);
    void onMiniGameStageResponse(const MsgMiniGameStageResponse& message);
    void onMiniGameAgeOfSteamResponse(const MsgMiniGameChoiceBetReturn& message);
    void onMiniGameResult(const MsgMiniGameResult& message);
    void onMiniGameLeaveResponse(const MsgMiniGameLeaveResponse& message);
    void onMiniGameRespinSpinResult(const MsgMiniGameRespinSpinResult& message);
    void onMiniGameRespinLineReturn(const MsgMiniGameRespinLineReturn& message);
    void onMiniGameFindPairReturn(const MsgFindPairMiniGameAck& message);
    void onMiniGameRewardReturn(const MsgMiniGameReward& message);
    void onMiniGameSpinReturn(const MsgMiniGameStartSpinReturn& message);
    void onMiniGameSpinRewardLineReturn(const MsgMiniGameSpinRewardLineReturn& message);
    // Fills in one field of the current spin and raises no event. If m_spin is cleared for a new
    // spin, that has to happen before this message arrives, or the amount is lost.
    void onMiniGameBigWinInfo(const MsgMiniGameBigWin& message) { m_spin.bigWin = message.bigWinCoins; }
    // Sets the amount alone; isJackpotWin is a separate field and doesn't follow from it.
    void onMiniGameJackpotAward(const MsgMiniGameJackpotReward& message) { m_spin.jackpot = message.jackpotCoins; }

    STATE m_eState = MGS_IDLE;
    int m_eGametype = GAME_TYPE_FLIP_CARD;
    Game m_game;
    Respin m_respin;
    // The last find-pair answer is kept whole, and getIndex(), getRemainSec(), getPercent() and
    // getPairValue() read straight from it.
    MsgFindPairMiniGameAck m_pair;
    Spin m_spin;
};
