#pragma once

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/ranking/Top3Card.h"
#include "ui/IWindow.h"

class PanelDailyPvpRankTop3Cell : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;
    void updateRankTop3Cell(const HandlerDailyPvp::PLAYER_DAILY_PVP_RANKINFO_tag& player);
    void resetRankTop3Cell() { m_card.clear(); }

  private:
    Top3Card m_card;
};

// The three best of the day, as the server last told them: nobody asks.
class PanelDailyPvpRankTop3 : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

  private:
    void updateRankInfo();

    PanelDailyPvpRankTop3Cell* m_cells[3] = {};
};
