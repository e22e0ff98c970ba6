#pragma once

#include <cstdint>
#include <string>

#include "modules/double_special_a/CardDeck.h"
#include "timeline/ProxyTimeLine.h"

class IWindow;
class Label;
class MsgBoxEvent;
struct PanelDsaEvent;

// One card gamble, from the curtain to the curtain. Each state runs a step; when that has ended, the next is chosen.
class DsaATL : public TimeLine {
  public:
    static constexpr int MAX_TRIES = 5;

    struct INFO_tag {
        int gameId = 0;
        int64_t baseCoins = 0;
        IWindow* winTitle = nullptr;  // of the spin bar; either may be absent
        IWindow* winLabel = nullptr;
        int decimalDigits = 2;
    };
    enum STATE {
        STATE_NONE = 0,
        STATE_LOADING = 1,
        STATE_BEGIN = 2,
        STATE_DEAL = 3,
        STATE_CARD_TO_CENTER = 4,
        STATE_CARD_TO_RIGHT = 5,
        STATE_SELECT = 6,
        STATE_SEND_GUESS = 7,
        STATE_ADD_COIN = 8,
        STATE_SHOW_RESULT = 9,
        STATE_JUDGE = 10,
        STATE_LOST = 11,
        STATE_RETRY = 12,
        STATE_CLAIM = 13,
        STATE_CLOSE = 14,
        STATE_EXCEPTION = 15,
        STATE_GEMS_SHORT = 16,
        STATE_LEAVE = 17,
        STATE_END = 18,
    };

    static TimeLine* createATL(const INFO_tag& info, const std::string& name);
    DsaATL(const INFO_tag& info, const std::string& name);

    // By how much the shown win rises in each frame.
    static int64_t getCountUpStep(int64_t growth);

  protected:
    void onBegin() override;
    bool onInternalUpdate(float /*dt*/) override { return m_state != STATE_END; }
    bool onPostUpdate(float dt) override;
    void onEnd() override;

  private:
    static constexpr int NO_GUESS = -1;

    bool mayClose() const { return m_state == STATE_SELECT || m_state == STATE_ADD_COIN || m_state == STATE_LOST; }
    STATE finishState();
    STATE judge();
    STATE fail(const std::string& text);
    void enter(STATE state);
    TimeLine* createStep();
    ProxyTimeLine* createWaitingStep(const std::string& name, ProxyTimeLine::Step onStart);
    TimeLine* createDeal();
    TimeLine* createFlight(const std::string& name, int index, bool toCenter);
    TimeLine* createReveal();
    TimeLine* createCountUp();
    TimeLine* createNotice(const std::string& name, const std::string& text, uint32_t buttons);
    void showWonPanel() const;

    bool isWaiting(float /*dt*/) { return m_isWaiting; }
    bool isCardUnderWay(float dt);
    bool countUp(float dt);
    void closeCurtain(TimeLineEvent& event);
    void openTable() const;
    void startMusic(TimeLineEvent& event);
    void awaitGuess(TimeLineEvent& event);
    void sendGuess(TimeLineEvent& event);
    void showResultOnTable(TimeLineEvent& event);
    void awaitRetryChoice(TimeLineEvent& event);
    void sendRetry(TimeLineEvent& event);
    void sendClaim(TimeLineEvent& event);
    void leaveTable(TimeLineEvent& event);

    void onTake();
    void onRequestClose() { m_isCloseRequested = true; }
    void onCardSelect(PanelDsaEvent& event);
    void onGuessAnswer();
    void onRetryChoice(PanelDsaEvent& event);
    void onRetryAnswer();
    void onClaimAnswer();
    void onNoticeClosed(MsgBoxEvent& event);
    bool takeAnswerIn(STATE state);

    const int64_t m_baseCoins;
    const int m_decimalDigits;
    LivePtr<IWindow> m_winTitle;
    LivePtr<Label> m_winLabel;

    STATE m_state = STATE_NONE;
    LivePtr<TimeLine> m_step;  // gone once it has ended
    bool m_isWaiting = false;  // for the player or the server
    bool m_isCloseRequested = false;
    bool m_isRetryChosen = false;
    std::string m_errorText;

    int64_t m_stake = 0;     // of the next guess
    int64_t m_total = 0;     // what he would take now
    int64_t m_newTotal = 0;  // after the last guess
    int64_t m_counter = 0;
    int64_t m_countUpStep = 0;
    int m_guess = NO_GUESS;
    int m_guessesMade = 0;
    int m_cardIndex = 0;  // the last one that was shown
    CardDeck m_deck;
};
