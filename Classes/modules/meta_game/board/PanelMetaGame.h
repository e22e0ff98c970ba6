#pragma once

#include <array>

#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/Sequences.h"
#include "ui/IWindow.h"

class Button;
class Label;
class MsgBoxBase;
class MsgBoxEvent;
class PanelMetaGameCard;
class PanelMetaGameMask;
class Picture;

// The board of the meta game: a light runs round its cards until the player stops it, and comes to rest where the
// server says. In the middle a drum shows either the stop button or, after a bomb, the choice to undo it or collect.
class PanelMetaGame : public Panel {
  public:
    static constexpr int NUM_CARDS = HandlerMetaGame::NUM_CARDS;
    static constexpr int NUM_SPEEDS = 8;
    // From the fastest to the slowest: how long a light takes to fade, and until the next one is lit.
    static constexpr float ACC_DEALY[NUM_SPEEDS] = {0.28f, 0.30f, 0.34f, 0.40f, 0.48f, 0.60f, 0.84f, 1.04f};
    static constexpr float ACC_GAP_FACTOR[NUM_SPEEDS] = {0.04f, 0.06f, 0.08f, 0.10f, 0.12f, 0.16f, 0.22f, 0.30f};
    static const uint32_t ACTID_START_RUN;
    static const uint32_t ACTID_CONSTANT_SPEED_RUN;
    static const uint32_t ACTID_START_RUNLIGHT;
    static const uint32_t ACTID_PRESS_BTN_CIRCLE_LIGHT;
    static const uint32_t ACTID_SHOW_NORMAL_OPER_PANEL;
    static const uint32_t ACTID_SHOW_RESET_OPER_PANEL;

    static PanelMetaGame* getInstance();
    bool initialize();
    void terminate() {}
    bool postAttachedFromXml() override;
    void onEnterScreen();
    void onExitScreen();
    void reset();
    void updateData();

    PanelMetaGameCard* getCard(int cardId) const;  // null outside the board
    bool isStopAllowed() const { return m_isStopAllowed; }
    bool isResetAllowed() const { return m_isResetAllowed; }

  private:
    enum RUN_STATE { RUN_IDLE = 4, RUN_ACCELERATING = 5, RUN_CONSTANT = 6, RUN_RESULT_RECEIVED = 7 };
    enum REQUEST { REQUEST_NONE, REQUEST_RUN, REQUEST_RESET, REQUEST_END };

    bool bindWindows();
    bool isOver() const { return m_isAwardReceived || m_request == REQUEST_END; }

    // The light.
    void playOpening();
    void lightEveryOther(int parity);
    void startRunLight();
    void accelerateFrom(int cardId);
    void startConstantRun();
    void onFrame(SystemEvent& event);
    void stopConstantRun();
    void decelerateFrom(int cardId);
    void playWin();
    void playNextRound();
    void playBomb();

    // The player and the server.
    void allowStop(bool allowed);
    void allowReset(bool allowed);
    void onPress();
    void onResetLastSpin();
    void onCashOut();
    void onCollect();
    void requestEnd();
    void onRunResult();
    void onResetSucceeded();
    void onResetFailed(HandlerMetaGameEvent& event);
    void onRefused();
    void onAward();
    void slideIn(MsgBoxBase* box, void (PanelMetaGame::*onClose)(MsgBoxEvent&));
    void onIntroductionClosed(MsgBoxEvent& event);
    void onOutOfGemsClosed(MsgBoxEvent& event);
    void onLastBoxClosed(MsgBoxEvent& event);

    // The middle of the board.
    void turnDrum(bool toResetFace);
    void showReversalOperPanelLerp(float angle);
    void showDrumFace(bool resetFace);
    void resetOperPanelIndex() { showDrumFace(false); }
    void updateCards();
    void updatePrices();
    void updateGems();
    void showPlainScore();
    void showWinScore();
    void showBombScore();
    void setRisingScore(float multiplier);
    void setFallingScore(float multiplier);
    void showNotice(const std::string& text);
    void hideNotice();
    void shake();
    void showCashOut();
    void showMask();
    void hideMask();

    std::array<PanelMetaGameCard*, NUM_CARDS> m_cards{};
    PanelMetaGameMask* m_Panel_Mask = nullptr;
    Panel* m_PanelOper = nullptr;
    Picture* m_PicOperNormalArea = nullptr;
    Label* m_LbNormalPanelBonus = nullptr;
    Label* m_LbNormalPanelLost = nullptr;
    Button* m_BtnCashOut = nullptr;
    Picture* m_PicPress = nullptr;
    Picture* m_PicCircleLight = nullptr;
    Picture* m_PicOperResetArea = nullptr;
    Label* m_LbResetPanelBonus = nullptr;
    Label* m_LbResetPanelLost = nullptr;
    Picture* m_PicResetLastSpin = nullptr;
    Button* m_BtnCollect = nullptr;
    Label* m_LabCollect = nullptr;
    Label* m_LbResetPrice = nullptr;
    Label* m_LbCurGems = nullptr;
    Panel* m_PanelOnSale = nullptr;
    Label* m_LbOnSaleValue = nullptr;
    Panel* m_PanelOperNotice = nullptr;
    Label* m_LbOperNotice = nullptr;
    Panel* m_PanelSmog = nullptr;
    Point m_operHome;
    Point m_faceHome;
    Point m_cashOutHome;
    bool m_isComplete = false;  // the layout has every window

    int m_lightPosition = 0;  // the card that is lit next
    RUN_STATE m_runState = RUN_IDLE;
    int m_stopRunStart = 0;  // the card from which the light slows down
    float m_sinceStep = 0;
    REQUEST m_request = REQUEST_NONE;  // whose answer is awaited
    bool m_isStopAllowed = false;
    bool m_isResetAllowed = false;
    bool m_isAwardReceived = false;
    Sequences m_sequences;
};
