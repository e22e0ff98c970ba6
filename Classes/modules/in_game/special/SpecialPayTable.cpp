/*
 * Builds a theme's pay table and fills its pages. initialize() attaches the layout, and
 * postAttachedFromXml() binds the pages, gives them to the carousel and refreshes them through
 * updatePages(). A derived table supplies the bonus page, and can call changedGameTheme() to
 * return to the first page with fresh contents.
 */
#include "modules/in_game/special/SpecialPayTable.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/windows/PanelLineInfo.h"
#include "modules/in_game/windows/PanelPayTable.h"
#include "ui/controls/Button.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

bool SpecialAwardInfo::postAttachedFromXml() {
    bind(m_Pic11_Wild, "m_Panel2/m_Pic11_Wild");
    bind(m_LbWildDes, "m_Panel2/m_LbWildDes");
    bind(m_Pic13_Bonus, "m_Panel0/m_Pic13_Bonus");
    bind(m_LbBonusDes, "m_Panel0/m_LbBonusDes");
    bindRules();
    return true;
}

void SpecialAwardInfo::showIcon(Picture* picture, int resId, int iconId) {
    // A resId of 7 and an iconId of 3 give ingame_icon_07_03.
    if (picture) picture->setPieceInfo(formatText("ingame_icon_%02d_%02d", resId, iconId));
}

// --- The table

bool SpecialPayTable::initialize() {
    return m_isAttached || UiParser::getInstance()->attachFromFile(m_layoutFile, this);
}

bool SpecialPayTable::postAttachedFromXml() {
    constexpr int SYMBOL_PAGE = 1;
    CoordinateUtil::centerWindow(this);
    bind(m_PanelJackpot, "m_PanelJackpot");
    bind(m_LbDes, "m_PanelJackpot/m_PanelContent/m_LbDes");
    bind(m_PanelAwardInfo, "m_PanelAwardInfo");
    // The derived table binds its page here, before setPages() takes it as the third one.
    IWindow* bonusPage = bindBonusPage();
    bind(m_PanelLineInfo, "m_PanelLineInfo");
    if (bind(m_BtnClose, "m_BtnClose")) CoordinateUtil::adjustPosition(m_BtnClose, -1, 0);
    onClick(m_BtnClose, &SpecialPayTable::close);

    // The order gives the page numbers: 0 is the jackpot, and 1, the SYMBOL_PAGE, is the award
    // page.
    setPages({m_PanelJackpot, m_PanelAwardInfo, bonusPage, m_PanelLineInfo}, m_PanelAwardInfo);
    turnToPage(SYMBOL_PAGE);
    updatePages();
    m_isAttached = true;
    return true;
}

void SpecialPayTable::changedGameTheme() {
    // Goes to the jackpot, unlike a new table, which opens on the symbols.
    turnToPage(0);
    updatePages();
}

void SpecialPayTable::updatePages() {
    updateJackPotInfo();
    updateAwardRuleInfo();
    updateBonusPage();
    updateLinesInfo();
}

void SpecialPayTable::updateJackPotInfo() { setTextIfPresent(m_LbDes, PanelPayTable::describeJackpot()); }

void SpecialPayTable::updateAwardRuleInfo() {
    if (m_PanelAwardInfo) m_PanelAwardInfo->setAwardRule(PanelPayTable::collectAwardRule());
}

void SpecialPayTable::updateLinesInfo() {
    if (m_PanelLineInfo) m_PanelLineInfo->updateLinesInfo(HandlerTheme::getInstance()->getMaxLines());
}
