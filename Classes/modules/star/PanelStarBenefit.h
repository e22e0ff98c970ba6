#pragma once

#include "custom_controls/CellList.h"
#include "modules/mall/PassingTip.h"
#include "modules/mall/SubPagePanel.h"
#include "modules/star/PanelStarBenefitEntry.h"

// The shop's page of the star ranks and what they bring.
class PanelStarBenefit : public SubPagePanel {
  public:
    using SubPagePanel::SubPagePanel;

    bool postAttachedFromXml() override;

  private:
    void showBenefits();
    void showTips(BenefitTipsEvent& event);

    CellList<PanelStarBenefitEntry> m_rows;
    PassingTip m_tip;
    Panel* m_PanelTips = nullptr;
    Button* m_BtnTips = nullptr;
    Label* m_LbTips = nullptr;
};
