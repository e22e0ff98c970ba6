#pragma once

#include <array>

#include "modules/double_special_a/CardData.h"
#include "modules/double_special_a/PanelDsaEvent.h"
#include "modules/sound/SoundPanel.h"

class Button;
class Label;
class PictureCard;
class TimeLine;
class TimeLineEvent;
struct PictureCardGuessEvent;

// The card table: the pile on the left, the card to guess in the middle, those that were seen on the right.
class PanelDsa : public SoundPanel {
  public:
    static constexpr int NUM_CARDS = 13;
    static constexpr int NUM_DEALT = 8;
    static constexpr int SPARE_CARD = -1;

    static PanelDsa* getInstance();
    ~PanelDsa() override;
    bool initialize();
    void terminate() {}
    void onEnterScreen() {}
    void onExitScreen() {}
    bool postAttachedFromXml() override;
    void reset();

    static std::string formatStake(int64_t coins, int times = 1);
    void setPromptVisible(int guessesLeft);
    void setTitleWinCoins(int64_t coins);
    void setWinCoins(int64_t coins);  // and what the guesses make of them
    void cover(IWindow* panel);

    void setCardData(const CardData& card, int index);
    CardData getCardData(int index) const;
    void setShowCardBack(bool back);                  // of the card that was moved or turned last
    bool hasArrived() const { return m_hasArrived; }  // that card, or the last one of the deal

    TimeLine* createCardFlyLeftToRightATL(int index, bool flip, bool toCenter, bool toRight, bool enlarge);
    TimeLine* createCardFlipOpenATL(int index);
    TimeLine* createCardFlipCloseATL();

    void setToastMsg(const int& guessesMade);
    TimeLine* createToastATL(const int& guessesMade);
    void hideToast(bool hide);

  private:
    void bindBackground();
    void bindGuesses();
    void bindCards();
    PictureCard* getCard(int index) const;
    void onGuess(PictureCardGuessEvent& event);
    void onTake();

    void onFlyStart(TimeLineEvent& event);
    void onFlyAbort(TimeLineEvent& event);
    void onFlyTurned(ActionEvent& event);
    void onFlyStop(TimeLineEvent& event);
    void setFlipAngle(float angle);
    void showBack(TimeLineEvent& event);
    void showFace(TimeLineEvent& event);
    void onToastStart(TimeLineEvent& event);
    void onToastOver(TimeLineEvent& event);

    std::array<PictureCard*, NUM_CARDS> m_cards{};
    PictureCard* m_PictureCard = nullptr;
    Label* m_LblPrompt = nullptr;
    Label* m_LblWinCoins = nullptr;
    Label* m_LblParity = nullptr;
    Label* m_LblSuit = nullptr;
    Panel* m_PanelToast = nullptr;
    Label* m_LblToast = nullptr;
    Button* m_Button1 = nullptr;

    int m_handledCard = 0;  // its index
    int m_cardsDealt = 0;
    bool m_isDealing = true;
    bool m_hasArrived = false;
    Point m_flipScale{1, 1};
};
