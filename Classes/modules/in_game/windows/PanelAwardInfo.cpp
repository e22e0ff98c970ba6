/*
 * Fills the page that explains a theme's symbols. setAwardRule() looks up the resource id of the
 * theme, then updates the three special symbols and the grid of paying ones. Both steps start from
 * the bound layout and can be repeated for another theme, since positions are taken from saved
 * values and old rules are hidden first. Parts that the layout lacks are skipped.
 */
#include "modules/in_game/windows/PanelAwardInfo.h"

#include <algorithm>

#include "modules/in_game/GameDefine.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/controls/Label.h"
#include "ui/controls/Picture.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelAwardRule, PanelParser>("PanelAwardRule") &&
                               registerWindow<PanelAwardInfo, PanelParser>("PanelAwardInfo");

bool PanelAwardRule::postAttachedFromXml() {
    bind(m_PicIcon, "m_PicIcon");
    bind(m_LbDes, "m_LbDes");
    return true;
}

void PanelAwardRule::setIcon(const std::string& piece) {
    if (m_PicIcon) m_PicIcon->setPieceInfo(piece);
}

void PanelAwardRule::setAwardRuleDes(const std::string& text) {
    if (m_LbDes) m_LbDes->setText(text);
}

// --- The page

bool PanelAwardInfo::postAttachedFromXml() {
    // The rows follow the order of the SPECIAL enum, because one index serves both this table and
    // m_specials.
    static constexpr struct {
        const char *panel, *picture, *label;
    } SPECIALS[] = {{"m_Panel0", "m_Panel0/m_Pic13_Bonus", "m_Panel0/m_LbBonusDes"},
                    {"m_Panel1", "m_Panel1/m_Pic12_Scatter", "m_Panel1/m_LbScatterDes"},
                    {"m_Panel2", "m_Panel2/m_Pic11_Wild", "m_Panel2/m_LbWildDes"}};
    for (int i = 0; i < NUM_SPECIAL; ++i) {
        SPECIAL_ICON_tag& special = m_specials[i];
        // Saved before updateSpecialIcon() moves any panel; read later, it might be a position
        // already shifted.
        if (bind(special.panel, SPECIALS[i].panel)) special.position = special.panel->getPosition();
        bind(special.picture, SPECIALS[i].picture);
        bind(special.label, SPECIALS[i].label);
    }
    bindRules();
    return true;
}

void PanelAwardInfo::bindRules() {
    // The layout counts from 1: m_rules[0] is m_PanelRule1.
    for (int i = 0; i < NUM_RULES; ++i) bind(m_rules[i], formatText("m_PanelRule%d", i + 1));
}

void PanelAwardInfo::setAwardRule(const AWARD_RULE_INFO_tag& info) {
    // Pictures are named by the resource id, whereas texts and features depend on the theme id, so
    // both are passed on.
    const int resId = HandlerLobby::getInstance()->getThemeResId(info.themeId);
    updateSpecialIcon(info.themeId, resId, info.minBonusIcons);
    updateIconRule(resId, info.icons);
}

void PanelAwardInfo::updateSpecialIcon(int themeId, int resId, int minBonusIcons) {
    const bool ageOfSteam = themeId == GameDefine::THEME_AGE_OF_STEAM;
    const auto show = [&](SPECIAL special, int iconId) {
        Picture* picture = m_specials[special].picture;
        // Both numbers are padded to two digits: resource 7 and icon 3 give ingame_icon_07_03.
        if (picture) picture->setPieceInfo(formatText("ingame_icon_%02d_%02d", resId, iconId));
    };
    const auto describe = [&](SPECIAL special, const std::string& text) {
        if (m_specials[special].label) m_specials[special].label->setText(text);
    };
    show(BONUS, GameDefine::ICON_BONUS);
    show(SCATTER, GameDefine::ICON_SCATTER);
    show(WILD, GameDefine::ICON_WILD);
    // This one theme has fixed sentences that name its reels; for the others the number of bonus
    // icons comes from the caller.
    describe(BONUS, ageOfSteam
                        ? "Bonus Game feature is triggered by 3 BONUS symbols scattered on reels 3 through 5."
                        : formatTranslated("%d or more on any active payline starts the Bonus Game.", minBonusIcons));
    describe(SCATTER, ageOfSteam ? "Scatter feature is triggered by 3 SCATTER symbols scattered on reels 1 through 3."
                                 : locateGetTranslation("3 or more on any reel starts Free Spins."));

    // Without a bonus game the others move up.
    const bool noBonus = HandlerLobby::getInstance()->isFeature(themeId, MsgThemeFeatureInfo::TF_PAY_TABLE_PAGE);
    for (int i = 0; i < NUM_SPECIAL; ++i) {
        Panel* panel = m_specials[i].panel;
        if (!panel) continue;
        panel->setVisible(i != BONUS || !noBonus);
        // Without a bonus the scatter takes the bonus's place and the wild takes the scatter's.
        // Working from the saved positions keeps repeated calls from drifting, and puts the panels
        // back for a theme with a bonus.
        panel->setPosition(m_specials[noBonus && i > 0 ? i - 1 : i].position);
    }
}

void PanelAwardInfo::updateIconRule(int resId, const std::vector<ICON_IFNO_tag>& icons) {
    constexpr int ROW = NUM_RULES / 2;
    // Rules left from an earlier theme would otherwise stay visible in the places not filled
    // below.
    for (PanelAwardRule* rule : m_rules) {
        if (rule) rule->setVisible(false);
    }
    const auto isPaying = [](const ICON_IFNO_tag& icon) {
        return std::any_of(icon.pays.begin(), icon.pays.end(), [](int pay) { return pay > 0; });
    };
    // The icons that pay nothing leave gaps at the left of both rows, the larger one in the first.
    const int gaps =
        static_cast<int>(icons.size()) - static_cast<int>(std::count_if(icons.begin(), icons.end(), isPaying));
    // With ten icons of which seven pay there are 3 gaps, so the first row starts at column 2 and
    // the second at column 1. That leaves 3 + 4 places, just enough for the seven.
    const int firstColumns[] = {(gaps + 1) / 2, gaps / 2};
    int place = 0;
    // Only the first ten icons are looked at. The place moves on separately from i, so an icon
    // that is passed over leaves no hole among the others.
    for (size_t i = 0; i < std::min<size_t>(icons.size(), NUM_RULES); ++i) {
        while (place < NUM_RULES && place % ROW < firstColumns[place / ROW]) ++place;
        if (place == NUM_RULES) break;
        if (icons[i].iconId <= 0 || !isPaying(icons[i])) continue;
        if (PanelAwardRule* rule = m_rules[place]) {
            rule->setIcon(formatText("ingame_icon_%02d_%02d", resId, icons[i].iconId));
            rule->setAwardRuleDes(createRuleStr(icons[i].pays));
            rule->setVisible(true);
        }
        // Moves on even if the layout lacks this rule, so the later icons keep their places.
        ++place;
    }
}

std::string PanelAwardInfo::createRuleStr(const std::vector<int16_t>& pays) {
    std::string text;
    // Lists the longest line first and leaves out pays of zero or less. The pays 0, 0, 5, 20, 100
    // become "5 - 100", "4 - 20" and "3 - 5", each on a line of its own. A pay for a single icon
    // is not listed, and an empty list gives an empty text.
    for (size_t count = pays.size(); count > 1; --count) {
        if (pays[count - 1] <= 0) continue;
        if (!text.empty()) text += '\n';
        text += formatText("%d - %d", static_cast<int>(count), static_cast<int>(pays[count - 1]));
    }
    return text;
}
