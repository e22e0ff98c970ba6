#pragma once

#include <map>
#include <vector>

#include "messages/MetaGameMessages.h"
#include "modules/in_game/PutOff.h"
#include "net/IMsgHandler.h"

struct HandlerMetaGameEvent : IEvent {
    explicit HandlerMetaGameEvent(const std::string& id, int value = 0, int64_t coins = 0)
        : IEvent(id), value(value), coins(coins) {}
    int value;      // a result code
    int64_t coins;  // with RECEIVE_METAGAME_AWARD_SUCC

    inline static const std::string INIT_METAGAME_BASE_INFO = "INIT_METAGAME_BASE_INFO";
    inline static const std::string UPDATE_METAGAME_BASE_INFO = "UPDATE_METAGAME_BASE_INFO";
    inline static const std::string METAGAME_COIN_NUM_CHANGED = "METAGAME_COIN_NUM_CHANGED";
    inline static const std::string METAGAME_BASE_BET_SELECTED = "METAGAME_BASE_BET_SELECTED";
    inline static const std::string RETURN_PLAY_METAGAME_RESULT = "RETURN_PLAY_METAGAME_RESULT";
    inline static const std::string RECEIVE_METAGAME_AWARD_SUCC = "RECEIVE_METAGAME_AWARD_SUCC";
    inline static const std::string RESET_METAGAME_SUCC = "RESET_METAGAME_SUCC";
    inline static const std::string RESET_METAGAME_FAILED = "RESET_METAGAME_FAILED";
    // To the request for the board, for a run or for the end, whichever is under way.
    inline static const std::string METAGAME_REQUEST_REFUSED = "METAGAME_REQUEST_REFUSED";
};

// The tokens that spins have won, and the board that three of them open.
class HandlerMetaGame : public IMsgHandler {
  public:
    static constexpr int METAGAME_CASE_COIN_NUM = 3;
    static constexpr int NUM_CARDS = 18;
    static constexpr int KIND_BIG_AWARD = 9;
    static constexpr int RESET_TOO_FEW_GEMS = 1;
    using Card = MsgSelectBetRet::METAGAME_ICON_INFO_tag;

    struct METAGAME_RESULT_INFO_tag {
        int stopCard = 0;
        int multiplier = 0;         // after the run
        int collectMultiplier = 0;  // what collecting pays after a bomb
        int continueCount = 0;      // above 0 while more runs follow a win
        bool selectedBomb = false;
        int64_t awardBet = 0;
        int64_t awardCoins = 0;
        int previousMultiplier = 0;
    };

    static HandlerMetaGame* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;
    virtual bool resetMetagameInfo();  // the last winner stays

    void doSelectMetaGameCard(int themeId);
    void doPlayMetaGame(int themeId);
    void doResetMetaGame(int themeId);
    void doEndMetaGame(int themeId);

    bool isAboutMetagame() const { return m_isAboutMetagame; }       // the theme has a meta game
    bool isIntMetagameInfo() const { return m_isFirstInfoPending; }  // nothing is known of it yet
    // Three tokens are there.
    bool isAllowPlayMetagame() const { return m_case.isFull && !PutOff::getInstance()->has(PutOff::META_GAME); }
    bool metagameCoinNumChanged() const { return m_case.isTokenCountChanged; }  // by the last spin
    void resetMetagameCoinNumChangeState() { m_case.isTokenCountChanged = false; }
    int getCurThemeId() const { return m_case.themeId; }
    int getMaxRatio() const { return m_case.maxRatio; }
    int64_t getLastWinnerOrvId() const { return m_lastWinnerOrvId; }
    int64_t getLastWinnerCoins() const { return m_lastWinnerCoins; }

    // Each token carries the bet that won it.
    int getLessMetaCoinNum() const;  // still needed
    int getNewAddBetIndex() const;
    int64_t getMetagameNewBet() const;
    int64_t getMetagameBetFromCoinIndex(int index) const;
    bool isNeedSelectBet() const;  // two of them differ
    void clearMetagameBet() { m_case.tokens.clear(); }
    int64_t getCurUsedBet() const { return m_board.usedBet; }
    int64_t randGetNotSelectedBet();  // each of the others once, then 0

    // Null for a card that the server has not told.
    const Card* getMetagameIconFromDataId(int cardId) const { return getMetagameIconInfoFromViewIndex(cardId, true); }
    const Card* getMetagameIconInfoFromViewIndex(int cardId, bool current) const;  // or as before the last run
    const METAGAME_RESULT_INFO_tag& getMetagameResultInfo() const { return m_board.result; }
    bool isSelectedBomb() const { return m_board.result.selectedBomb; }
    void resetSelectedBombState() { m_board.result.selectedBomb = false; }
    const std::vector<int>& getNewBombViewIndex() const { return m_board.newBombs; }
    int getResetCash() const { return m_board.resetCash; }
    int getBeforeCash() const { return m_board.beforeCash; }
    int getOnSalePercent() const { return m_board.onSalePercent; }  // of the full price, which is charged

  private:
    struct Case {
        bool isTokenCountChanged = false;
        bool isFull = false;
        int themeId = 0;
        int maxRatio = 0;
        std::vector<int64_t> tokens;
    };
    struct Board {
        int64_t usedBet = 0;
        std::vector<int64_t> tokensNotUsed;
        int resetCash = 0;
        int beforeCash = 0;
        int onSalePercent = 0;
        std::map<int, Card> cards;
        std::map<int, Card> previousCards;
        METAGAME_RESULT_INFO_tag result;
        std::vector<int> newBombs;
    };

    void onMsgRewardMetaGameInfo(const MsgRewardMetaGameInfo& message);
    void onMsgSelectBetRet(const MsgSelectBetRet& message);
    void onMsgPlayerMetaGameRet(const MsgPlayerMetaGameRet& message);
    void onMsgResetMetaGameRet(const MsgResetMetaGameRet& message);
    void onMsgEndMetaGameRet(const MsgEndMetaGameRet& message);
    void onResetThemeMetagameInfo();
    void raise(const std::string& eventId, int result = 0) { dispatchEvent(HandlerMetaGameEvent(eventId, result)); }
    void onRefused(int result);

    bool m_isFirstInfoPending = true;
    bool m_isAboutMetagame = false;
    int64_t m_lastWinnerOrvId = 0;
    int64_t m_lastWinnerCoins = 0;
    Case m_case;
    Board m_board;
};
