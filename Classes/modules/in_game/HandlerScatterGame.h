/*
 * Declares the scatter game's handler, the data of its spins and the events that announce changes.
 * A listener gets an event without data and then asks the handler, so getSpinResult is worth
 * reading once SCATTER_SPIN_RET has been raised. The owner of the display calls requestSpin, shows
 * the layouts, may call requestClaimReward, and must call endGame at the end, since a newly
 * announced game is held back until then.
 */
#pragma once

#include <optional>
#include <vector>

#include "messages/ScatterGameMessages.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/PutOff.h"
#include "net/IMsgHandler.h"

// Raised without data: listeners read the handler.
struct HandlerScatterGameEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string SCATTER_GAME_INFO = "SCATTER_GAME_INFO";
    // Raised for a refused spin too; the layouts are empty then.
    inline static const std::string SCATTER_SPIN_RET = "SCATTER_SPIN_RET";
    // Raised whether or not the claim succeeded; isClaimed tells which.
    inline static const std::string SCATTER_CLAIM_REWARD_RET = "SCATTER_CLAIM_REWARD_RET";
};

// The scatter game: one request brings all of its spins, one claim pays them.
class HandlerScatterGame : public IMsgHandler {
  public:
    // A spin walks from NS_IDLE through the states in order up to NS_LINES_COMPLETE, and the
    // summary brings it back to NS_IDLE. A single layout skips NS_RECEIVING_LAYOUTS, and a spin
    // without winning lines skips NS_RECEIVING_LINES.
    enum NET_STATE {
        NS_IDLE = 0,
        NS_SPIN_REQUESTED = 1,
        NS_RECEIVING_LAYOUTS = 2,
        NS_LAYOUTS_COMPLETE = 3,
        NS_RECEIVING_LINES = 4,
        NS_LINES_COMPLETE = 5,
        NS_CLAIM_REQUESTED = 6,
    };
    struct CELL_INFO_tag {
        IconCell icon;
        int row = 0;
        int column = 0;
    };
    struct ICON_LAYOUT_INFO_tag {
        IconCell base[GameDefine::ROWS][GameDefine::COLUMNS];    // what the reels stop on
        IconCell layout[GameDefine::ROWS][GameDefine::COLUMNS];  // what there really is
        // Holds the cells of both kinds in the order of the grid; each is also in one of the two
        // lists below, with its real icon.
        std::vector<CELL_INFO_tag> specialCells;
        std::vector<CELL_INFO_tag> specialCells2;  // of kind 2
        std::vector<CELL_INFO_tag> specialCells1;  // of kind 1
    };
    struct REWARD_LINE_INFO_tag {
        int lineId = 0;
        int64_t coins = 0;
        std::vector<CELL_INFO_tag> cells;
    };
    struct SPIN_RESULT_tag {
        std::vector<ICON_LAYOUT_INFO_tag> layouts;  // one a spin
        std::vector<REWARD_LINE_INFO_tag> rewardLines;
        int64_t totalWin = 0;
        int32_t summaryValue1 = 0;
        int32_t summaryValue2 = 0;
        int32_t summaryValue3 = 0;
        int64_t summaryCoins = 0;
    };

    static HandlerScatterGame* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    bool requestSpin();
    bool requestClaimReward();
    void endGame();  // it has been shown to its end, claimed or not

    bool isGameAvailable() const { return m_gameAvailable; }
    // Stricter than isGameAvailable: the game must belong to this theme and must not have been put
    // off after a failure.
    bool isAvailableIn(int themeId) const {
        return m_gameAvailable && m_themeId == themeId && !PutOff::getInstance()->has(PutOff::SCATTER_GAME);
    }
    bool isClaimed() const { return m_claimed; }
    int getThemeId() const { return m_themeId; }
    int getSpinCount() const { return m_spinCount; }
    // 0 when the server sent a bet that GameDefine::isBet rejects.
    int64_t getBet() const { return m_bet; }  // of each line
    int getNetState() const { return m_netState; }
    const SPIN_RESULT_tag& getSpinResult() const { return m_spinResult; }
    static void generateRandomIcon(IconCell& cell);  // an ordinary one

  private:
    void onScatterGameInfo(const MsgScatterGameInfo& message);
    void onScatterGameIconInfoRet(const MsgScatterGameIconInfoRet& message);
    void onScatterGameRewardLineInfoRet(const MsgScatterGameRewardLineInfo& message);
    void onScatterGameSummaryInfoRet(const MsgScatterGameRewardSummary& message);
    void onScatterGameRewardClaimRet(const MsgScatterGameClaimRewardRet& message);
    static ICON_LAYOUT_INFO_tag readIconLayoutInfo(const MsgScatterGameIconInfoRet& message);
    void readRewardLineInfo(const MsgScatterGameRewardLineInfo& message);

    int m_netState = NS_IDLE;
    bool m_gameAvailable = false;
    int m_themeId = 0;
    int m_spinCount = 0;
    int64_t m_bet = 0;
    SPIN_RESULT_tag m_spinResult;
    bool m_claimed = false;
    // True from a sent spin request until endGame or reset, so it outlasts the network exchange.
    bool m_isPlaying = false;
    std::optional<MsgScatterGameInfo> m_nextGame;  // announced while one is played
};
