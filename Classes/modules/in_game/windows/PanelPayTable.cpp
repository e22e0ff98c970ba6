/*
 * Fills the three pages of the pay table, for jackpot, awards and pay lines, from the theme that
 * is being played. The pages are filled once when the layout is attached and again whenever a
 * theme is entered, so opening the table needs no update. fillPages() reads everything from
 * HandlerTheme; the jackpot text also depends on the rule that HandlerJackpot reports. The two
 * static methods keep no state, so other tables can build the same text and award data.
 */
#include "modules/in_game/windows/PanelPayTable.h"

#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelLineInfo.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"

static const bool registered = registerWindow<PanelPayTable, PanelParser>("PanelPayTable");

bool PanelPayTable::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bind(m_PanelJackpot, "m_PanelJackpot");
    bind(m_LbDes, "m_PanelJackpot/m_PanelContent/m_LbDes");
    bind(m_PanelAwardInfo, "m_PanelAwardInfo");
    bind(m_PanelLineInfo, "m_PanelLineInfo");
    if (bind(m_BtnClose, "m_BtnClose")) CoordinateUtil::adjustPosition(m_BtnClose, -1, 0);
    onClick(m_BtnClose, &PanelPayTable::close);
    // The award page has index 1 in this list, the value of FIRST_PAGE. Reordering the pages means
    // changing that constant too.
    setPages({m_PanelJackpot, m_PanelAwardInfo, m_PanelLineInfo}, m_PanelAwardInfo);

    // The table is loaded when the player first asks for it, after the theme was entered. Waiting
    // for the next event would leave it empty until then.
    fillPages();
    // Entering a theme is announced by two handlers, one of them for the Age of Steam room, and
    // both lead to the same refill.
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::ENTER_THE_THEME, this,
                                               &PanelPayTable::changedGameTheme);
    HandlerAgeOfSteam::getInstance()->registerEvent(HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME, this,
                                                    &PanelPayTable::changedGameTheme);
    return true;
}

void PanelPayTable::show() {
    // The table is kept between openings, so it would otherwise reappear on the page where the
    // player left it.
    turnToPage(FIRST_PAGE);
    PanelCarousel::show();
}

void PanelPayTable::changedGameTheme(IEvent& /*event*/) { fillPages(); }

void PanelPayTable::fillPages() {
    turnToPage(FIRST_PAGE);
    updateJackPotInfo();
    updateAwardRuleInfo();
    if (m_PanelLineInfo) m_PanelLineInfo->updateLinesInfo(HandlerTheme::getInstance()->getMaxLines());
}

void PanelPayTable::updateJackPotInfo() {
    // A theme that asks for no jackpot icons has no jackpot to explain, so its page is hidden.
    showIfPresent(m_PanelJackpot, HandlerTheme::getInstance()->getSpecialIconConfig().jackpotIconCount >= 1);
    setTextIfPresent(m_LbDes, describeJackpot());
}

std::string PanelPayTable::describeJackpot() {
    const auto& config = HandlerTheme::getInstance()->getSpecialIconConfig();
    // The old rule is settled first, so under it the Age of Steam theme gets the general text as
    // well.
    if (!HandlerJackpot::getInstance()->isOpenJackpotNewRule()) {
        return formatTranslated("Roll %d JACKPOTS on any payline and  you'll win %d%% of the JACKPOT pool!",
                                config.jackpotIconCount, config.jackpotSharePermille / 10);
    }
    if (HandlerTheme::getInstance()->getCurrThemeId() == GameDefine::THEME_AGE_OF_STEAM) {
        return locateGetTranslation(
            "Win the entire Jackpot prize pool when you land 5 Jackpot Symbols on an active payline!");
    }
    return formatTranslated(
        "Win %s times what you bet when you get %d Jackpot symbols on one payline! If your payout exceeds the "
        "jackpot, you'll get the entire jackpot!",
        CoinsUtil::formatMoney(saturatedProduct(config.jackpotBetMultiple, 100), 2, 2, 0, true, false, 2),
        config.jackpotIconCount);
}

void PanelPayTable::updateAwardRuleInfo() {
    if (m_PanelAwardInfo) m_PanelAwardInfo->setAwardRule(collectAwardRule());
}

PanelAwardInfo::AWARD_RULE_INFO_tag PanelPayTable::collectAwardRule() {
    const auto* theme = HandlerTheme::getInstance();
    PanelAwardInfo::AWARD_RULE_INFO_tag info;
    info.themeId = theme->getCurrThemeId();
    info.minBonusIcons = theme->getMinBonusIconCount();
    info.minScatterIcons = theme->getMinScatterIconCount();
    // The icons keep the order in which the theme lists them.
    for (const auto& icon : theme->getIconInfo()) info.icons.push_back({icon.iconId, icon.pays});
    return info;
}
