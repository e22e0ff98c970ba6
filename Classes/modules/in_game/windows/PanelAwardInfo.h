/*
 * Declares the page of symbols and the small panel used for each paying one. The caller packs a
 * theme's data into AWARD_RULE_INFO_tag and passes it to setAwardRule(), which spreads it over the
 * bound parts.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/IWindow.h"

class Label;
class Picture;

// One symbol and what it pays.
class PanelAwardRule : public Panel {
  public:
    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setIcon(const std::string& piece);
    void setAwardRuleDes(const std::string& text);

  private:
    Picture* m_PicIcon = nullptr;
    Label* m_LbDes = nullptr;
};

// The page of the symbols.
class PanelAwardInfo : public Panel {
  public:
    struct ICON_IFNO_tag {
        int iconId = 0;
        std::vector<int16_t> pays;  // entry k for k + 1 icons on a line
    };
    struct AWARD_RULE_INFO_tag {
        int themeId = 0;
        int minBonusIcons = 0;
        int minScatterIcons = 0;
        std::vector<ICON_IFNO_tag> icons;
    };

    using Panel::Panel;
    bool postAttachedFromXml() override;

    void setAwardRule(const AWARD_RULE_INFO_tag& info);
    // Needs no page, so the text can be made without an instance.
    static std::string createRuleStr(const std::vector<int16_t>& pays);

  protected:
    void bindRules();
    // Called from setAwardRule(), so a derived page can present the special symbols in its own
    // way.
    virtual void updateSpecialIcon(int themeId, int resId, int minBonusIcons);

  private:
    // updateIconRule() takes half of this as the length of a row, so it has to stay even.
    static constexpr int NUM_RULES = 10;  // in two rows
    // Used as indices into m_specials. BONUS must stay first, since the others move up by one when
    // it is hidden.
    enum SPECIAL { BONUS, SCATTER, WILD, NUM_SPECIAL };
    struct SPECIAL_ICON_tag {
        Panel* panel = nullptr;
        Picture* picture = nullptr;
        Label* label = nullptr;
        Point position;  // as laid out
    };

    void updateIconRule(int resId, const std::vector<ICON_IFNO_tag>& icons);

    SPECIAL_ICON_tag m_specials[NUM_SPECIAL];
    PanelAwardRule* m_rules[NUM_RULES] = {};
};
