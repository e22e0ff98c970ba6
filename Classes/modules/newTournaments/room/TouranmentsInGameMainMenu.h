/*
 * Declares the round menu of the room and the events by which it tells its owner what was clicked.
 * The public methods let the owner refresh, blank or reset the menu, while the private ones run
 * from handler events and button clicks.
 */
#pragma once

#include <array>

#include "modules/newTournaments/HandlerNewTournaments.h"
#include "ui/IWindow.h"

class Label;
class ProgressBarH;
class UserImage;

struct TouranmentsInGameMainMenuEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string OPEN_CHILD_MENU = "OPEN_CHILD_MENU";
    inline static const std::string CLOSE_CHILD_MENU = "CLOSE_CHILD_MENU";
    inline static const std::string CLOSE_MAIN_MENU = "CLOSE_MAIN_MENU";
};

// The round that is being played: its time, its prize pool, and the player between his two neighbours.
class TouranmentsInGameMainMenu : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void updateCurRoundInfo();
    void controlCloseBtnState(bool on);
    void closeBigCard();
    void resetRoundRankInfo();
    void reset();

  private:
    // The layout has to supply buttons m_BtnCard0 to m_BtnCard2 to match this number.
    static constexpr int CARDS = 3;
    // The parts of one ranking card, small or enlarged. The pointers refer to controls of the
    // layout, and those that a kind of card lacks stay null.
    struct PLAYER_INFO_CARD_tag {
        IWindow* card = nullptr;
        IWindow* myFrame = nullptr;
        UserImage* head = nullptr;
        Label* rank = nullptr;
        Label* score = nullptr;
        Label* winToRank = nullptr;
        Label* name = nullptr;
    };

    void bindCards();
    void updateRoundDetails();
    void updateRankCards();
    void updateTime();
    static void setRankCardData(const HandlerNewTournaments::RankLine& line, const PLAYER_INFO_CARD_tag& card);
    void showChildMenuState(bool isOpen);
    void onMore();
    void onClose();
    void onCard(ButtonEvent& event);

    IWindow* m_PicNormalbg = nullptr;
    IWindow* m_PicShowChildMenuBg = nullptr;
    IWindow* m_PicMainMenuMask = nullptr;
    ProgressBarH* m_ProgressBarHTime = nullptr;
    IWindow* m_BtnClose = nullptr;
    IWindow* m_PicClose = nullptr;
    IWindow* m_PicOpen = nullptr;
    Label* m_LaTime = nullptr;
    Label* m_LbPrizePool = nullptr;
    Label* m_LbPlayerNum = nullptr;
    IWindow* m_BtnMore = nullptr;
    IWindow* m_PicInfoBigCard = nullptr;
    std::array<PLAYER_INFO_CARD_tag, CARDS> m_cards;
    PLAYER_INFO_CARD_tag m_bigCard;

    // A copy taken by updateRoundDetails, so it is only as fresh as the last call of that method.
    TournamentRound m_round;
    bool m_isChildMenuOpen = false;
    // Calls of updateTime since the enlarged card was last closed or opened.
    int m_bigCardTicks = 0;
};
