/*
 * Declares a row of the benefit table and the event by which it asks for its tip to be shown, with
 * the place and the text.
 */
#pragma once

#include <array>

#include "custom_controls/TemplateCell.h"
#include "modules/star/StarDefine.h"

class Button;
class Label;

struct BenefitTipsEvent : IEvent {
    inline static const std::string BENEFIT_TIPS = "BENEFIT_TIPS";
    BenefitTipsEvent(const Point& position, std::string text)
        : IEvent(BENEFIT_TIPS), position(position), text(std::move(text)) {}
    Point position;  // on the screen
    std::string text;
};

// One benefit, and what it is worth at each rank.
class PanelStarBenefitEntry : public TemplateCell<PanelStarBenefitEntry> {
  public:
    using TemplateCell::TemplateCell;

    bool postAttachedFromXml() override;
    // Needed before a tip makes sense, as onTip() takes its text from the type stored here.
    void setBenefitType(int type);

  private:
    void onTip();

    int m_type = 0;
    Label* m_Benefit_Type = nullptr;
    Button* m_Btn_Tip = nullptr;
    // Indexed by rank - 1.
    std::array<Label*, StarDefine::MAX_RANK> m_values{};
};
