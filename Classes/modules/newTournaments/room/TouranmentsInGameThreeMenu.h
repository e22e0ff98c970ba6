#pragma once

#include <array>

#include "modules/ranking/RequestGate.h"
#include "modules/ranking/Top3Card.h"
#include "ui/IWindow.h"

class TournmentsAllPrizes;
class TournmentsSwitchGame;

// What the tabs of the secondary menu open.
class TouranmentsInGameThreeMenu : public Panel {
  public:
    enum CHILD_PANEL { SWITCH_GAMES = 0, ALL_PRIZES = 1, TOP3 = 2, NONE = 3 };

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void showChildPanel(CHILD_PANEL panel);
    bool isClickSameOne(CHILD_PANEL panel);  // as the one before; it counts as that from now on
    void resetUI() { m_shown = NONE; }
    void resetData();

    void requestTop3Info();
    void requestAllPrizes();
    void requestSwitchGameTheme();

  private:
    using TOP3_RANK_CARD_tag = Top3Card;

    void setTournamentsTop3CardData();

    TournmentsSwitchGame* m_switchgame = nullptr;
    TournmentsAllPrizes* m_allprizes = nullptr;
    Panel* m_Paneltop3 = nullptr;
    std::array<TOP3_RANK_CARD_tag, 3> m_cards;
    CHILD_PANEL m_shown = NONE;
    RequestGate m_top3Gate{3};
};
