/*
 * Declares the history tab and its cell. The panel only reads the history that
 * HandlerNewTournaments holds, and its two request members decide together whether opening the tab
 * asks for it again.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/PanelWithSpinner.h"
#include "custom_controls/TemplateCell.h"
#include "modules/mise/OpenRequest.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/ranking/RequestGate.h"

class Label;
class Picture;

class TouranmentsHistoryTemplate : public TemplateCell<TouranmentsHistoryTemplate> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    void setHistoryCellData(const HandlerNewTournaments::HistoryLine& line);

  private:
    Picture* m_PicThemeLogo = nullptr;
    Label* m_LbPrize = nullptr;
    Label* m_LbPiace = nullptr;
    Label* m_LbDate = nullptr;
};

// The rounds that the player has played, the latest first.
class PanelTournmentsHistory : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;

    void requestMyHistInfo();

  private:
    void showHistory();
    void onReset();

    CellList<TouranmentsHistoryTemplate> m_list;
    Label* m_LbTotalWin = nullptr;
    Label* m_LbTotalCoins = nullptr;
    RequestGate m_gate{120};
    // Begun with each request and ended in showHistory(), so that a request whose answer is late
    // can be repeated before m_gate would allow it.
    OpenRequest m_request;
};
