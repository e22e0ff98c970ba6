/*
 * Declares the window with the prizes of a ranking and the card for one of its lines; the window
 * works out the texts, and the card just displays them.
 */
#pragma once

#include "custom_controls/CellList.h"
#include "custom_controls/TemplateCell.h"
#include "modules/billboard/HandlerTournament.h"
#include "modules/sound/SoundPanel.h"

class Label;

class PanelBillboardRuleCard : public TemplateCell<PanelBillboardRuleCard> {
  public:
    using TemplateCell::TemplateCell;
    bool postAttachedFromXml() override;
    // Takes finished texts, so ranges and multipliers are no concern of the card.
    void updateCardInfo(const std::string& rankText, const std::string& rewardText);

  private:
    Label* m_LbRank = nullptr;
    Label* m_LbReward = nullptr;
};

// What each place of a ranking challenge wins.
class PanelBillboardRewardRule : public SoundPanel {
  public:
    static PanelBillboardRewardRule* getInstance();
    PanelBillboardRewardRule();
    bool postAttachedFromXml() override;
    bool onKeyPressed(int key) override;

    void show();
    void close();
    // Null stands for no rules and empties the list.
    void updateRewardRule(const HandlerTournament::RewardRules* rules);

  private:
    IWindow* m_BtnClose = nullptr;
    CellList<PanelBillboardRuleCard> m_list;
};
