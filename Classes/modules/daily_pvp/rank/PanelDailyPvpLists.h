/*
 * Declares the three list panels, their row types and the striped base that the rows share. A
 * panel owns its CellList and tells each cell which index to show; the cell looks the data up in
 * the handler. Requests are public, while the updates are private, as they are driven by the
 * handler's events.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/PanelWithSpinner.h"
#include "custom_controls/TemplateCell.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/daily_pvp/rank/AwardMark.h"
#include "modules/mise/OpenRequest.h"
#include "modules/ranking/RequestGate.h"
#include "ui/ifPresent.h"

class Button;

// A row of labels, every second one on a stripe.
template <class Cell>
class StripedCell : public TemplateCell<Cell> {
  public:
    using TemplateCell<Cell>::TemplateCell;

  protected:
    // Rows 0, 2 and 4 show the background, rows 1 and 3 hide it. It has to be set both ways,
    // because a cell can be written again with another index. The "this->" is needed since the
    // base class depends on the template parameter.
    void showStripe(int index) { showIfPresent(this->findChildById("m_PanelBg", true), index % 2 == 0); }
};

class PanelDpRankingsCell : public StripedCell<PanelDpRankingsCell> {
  public:
    using StripedCell::StripedCell;
    bool postAttachedFromXml() override;
    void setRankingsCellInfo(int index);

  private:
    Label* m_LbRank = nullptr;
    Label* m_LbAward = nullptr;
};

// What each rank would win of the pool.
class PanelDpRankings : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;
    void requestRankAwardRule();
    // Only the spinner goes; the rows and m_pool stay as they are, still matching each other.
    void reset() { removeLoadingAct(); }

  private:
    void updateRankingAwardRule();
    void updateMyNearbyRank();

    CellList<PanelDpRankingsCell> m_list;
    int64_t m_pool = 0;  // that the rows were reckoned with
};

class PanelDpAllPrizesBonusCell : public StripedCell<PanelDpAllPrizesBonusCell> {
  public:
    using StripedCell::StripedCell;
    bool postAttachedFromXml() override;
    void setPrizesBonusCellInfo(int index);

  private:
    Label* m_LbIntegral = nullptr;
    Label* m_LbReward = nullptr;
    Label* m_LbStatus = nullptr;
};

// The rewards for points.
class PanelDpAllPrizesBonus : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;
    void requestMyAllPrizes();
    void addAwardParticle() { m_award.addAwardParticle(); }
    void removeAwardParticle() { m_award.removeAwardParticle(); }
    void reset();

  private:
    void updateAllPrizes();
    void onBtnReceiveClicked();

    Button* m_BtnReceive = nullptr;
    CellList<PanelDpAllPrizesBonusCell> m_list;
    // Bound to the receive button alone, without a badge.
    AwardMark m_award;
};

class PanelDailyPvpMyHistoryCell : public StripedCell<PanelDailyPvpMyHistoryCell> {
  public:
    using StripedCell::StripedCell;
    bool postAttachedFromXml() override;
    void setDailyPvpHisInfo(int index);

  private:
    Label* m_LbTokens = nullptr;
    Label* m_LbPrize = nullptr;
    Label* m_LbTime = nullptr;
};

// The player's past days.
class PanelDailyPvpMyHistory : public PanelWithSpinner {
  public:
    using PanelWithSpinner::PanelWithSpinner;
    bool postAttachedFromXml() override;
    void requestMyHistInfo();
    void reset();

  private:
    void initMyGameHis();

    CellList<PanelDailyPvpMyHistoryCell> m_list;
    // A plain window is enough, as only its visibility is changed.
    IWindow* m_LbEmpty = nullptr;
    // The two work together: the gate holds back repeated requests, and m_request lets one through
    // all the same when the answer is late.
    RequestGate m_gate{300};
    OpenRequest m_request;
};
