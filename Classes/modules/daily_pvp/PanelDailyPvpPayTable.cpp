/*
 * Fills the pay table from the tournament handler's data. The controls are bound first, then the
 * pages are set, and only then is the content written, because fillPages() writes into the bound
 * labels and panels. The same filling runs again each time a room has been entered, so the table
 * follows the room's rules.
 */
#include "modules/daily_pvp/PanelDailyPvpPayTable.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/in_game/windows/PanelAwardInfo.h"
#include "modules/in_game/windows/PanelLineInfo.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelDailyPvpPayTable, PanelParser>("PanelDailyPvpPayTable");

bool PanelDailyPvpPayTable::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    Panel* special = nullptr;
    Panel* jackpot = nullptr;
    Button* closeButton = nullptr;
    bind(special, "m_PanelDailyPvpSpecial");
    bind(jackpot, "m_PanelJackpot");
    bind(m_PanelAwardInfo, "m_PanelAwardInfo");
    bind(m_PanelLineInfo, "m_PanelLineInfo");
    for (int i = 0; i < std::ssize(m_jackpotRows); ++i) {
        bind(m_jackpotRows[i].count, formatText("m_PanelJackpot/m_Panel1/m_LbIconNum%d", i));
        bind(m_jackpotRows[i].amount, formatText("m_PanelJackpot/m_Panel1/m_LbDes%d", i));
        Label* unit = nullptr;
        if (bind(unit, formatText("m_PanelJackpot/m_Panel1/m_LbPoints%d", i)))
            unit->setText(locateGetTranslation("Points:"));
    }
    if (bind(closeButton, "m_BtnClose")) CoordinateUtil::adjustPosition(closeButton, -1, 0);
    onClick(closeButton, &PanelDailyPvpPayTable::close);
    // The order of the pages must match the PAGE enum, since turnToPage() is given its values:
    // special is 0, jackpot is 1.
    setPages({special, jackpot, m_PanelAwardInfo, m_PanelLineInfo}, jackpot);
    turnToPage(PAGE_JACKPOT);
    fillPages();
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_ENTER_ROOM_RETURN, this,
                                                  &PanelDailyPvpPayTable::changedGameTheme);
    return true;
}

void PanelDailyPvpPayTable::changedGameTheme() {
    // The table opens on the jackpots when it is built, but goes to the special page once a room
    // has been entered.
    turnToPage(PAGE_SPECIAL);
    fillPages();
}

void PanelDailyPvpPayTable::fillPages() {
    updateJackPotInfo();
    updateAwardRuleInfo();
    if (m_PanelLineInfo) m_PanelLineInfo->updateLinesInfo(HandlerDailyPvp::getInstance()->getMaxLines());
}

void PanelDailyPvpPayTable::updateJackPotInfo() {
    const auto& rules = HandlerDailyPvp::getInstance()->getJackpotRewardRules();
    for (size_t i = 0; i < std::size(m_jackpotRows); ++i) {
        // There are three rows whatever the number of rules. With two rules, row 2 gets empty
        // texts and rules[2] is never read; a fourth rule would not be shown.
        const bool isRule = i < rules.size();
        setTextIfPresent(m_jackpotRows[i].count, isRule ? formatTranslated("x%d", rules[i].ruleKey) : "");
        setTextIfPresent(m_jackpotRows[i].amount,
                         isRule ? CoinsUtil::formatMoney(rules[i].ruleCoins, 2, 2, 0, false, false, 2) : "");
    }
}

void PanelDailyPvpPayTable::updateAwardRuleInfo() {
    // The award page is optional: without it there is nothing to gather the rules for.
    if (!m_PanelAwardInfo) return;
    const auto* daily = HandlerDailyPvp::getInstance();
    PanelAwardInfo::AWARD_RULE_INFO_tag info;
    info.themeId = daily->getThemeId();
    info.minBonusIcons = daily->getMinBonusIconCount();
    info.minScatterIcons = daily->getMinScatterIconCount();
    for (const auto& icon : daily->getPayTableIcons()) info.icons.push_back({icon.iconId, icon.pays});
    m_PanelAwardInfo->setAwardRule(info);
}
