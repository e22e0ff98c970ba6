/*
 * Declares the prize list panel and its row. The panel owns the request gate and the spinner, and
 * the row only formats the line it is given.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/PanelWithSpinner.h"
#include "custom_controls/TemplateCell.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/ranking/RequestGate.h"

class Label;

class AllPrizesListCell : public TemplateCell<AllPrizesListCell> {
  public:
    using TemplateCell::TemplateCell;
    // Binds the row's controls, which are null until then.
    bool postAttachedFromXml() override;
    void setPrizeListCellData(bool hasBackground, const HandlerNewTournaments::PrizeLine& line);

  private:
    Label* m_LbPlace = nullptr;
    Label* m_LbPrize = nullptr;
    Panel* m_PanelBg = nullptr;
};

// What each place of the player's round wins.
class TournmentsAllPrizes : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void requestPrizesInfo();
    void reset();

  private:
    // Runs when the prizes have arrived, and reads them from the handler.
    void showPrizes();

    CellList<AllPrizesListCell> m_list;
    RequestGate m_gate{3};
};
