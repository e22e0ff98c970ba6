/*
 * Shows the result of the free spins in a modal window, with one panel for a win and another for
 * none. show() fills and opens it, and the button of either panel leads to close(), which clears
 * the flag that show() has set.
 */
#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinAward.h"

#include "custom_controls/LabelBMFont.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

bool PanelVikingFreeSpinAward::initialize() { return attachVikingLayout("VikingFreeSpinAward.xml", this); }

bool PanelVikingFreeSpinAward::postAttachedFromXml() {
    bind(m_PanelWin, "m_PanelWin");
    m_PanelWin->bind(m_LbAward, "m_LbAward");
    bind(m_Panelfaild, "m_Panelfaild");
    m_LbAward->setFontName(AWARD_COINS_FONT);
    for (const char* path : {"m_PanelWin/m_BtnClaim", "m_Panelfaild/m_BtnOk"}) {
        if (Button* button = nullptr; bind(button, path)) onClick(button, &PanelVikingFreeSpinAward::close);
    }
    return true;
}

void PanelVikingFreeSpinAward::show(int64_t coins) {
    m_isShow = true;
    // Exactly one panel is visible: zero or a negative amount counts as no win and leaves the
    // award label untouched.
    m_PanelWin->setVisible(coins > 0);
    m_Panelfaild->setVisible(coins <= 0);
    if (coins > 0) m_LbAward->setText(formatTranslated("$%s", formatVikingCoins(coins)));
    UiSystem::getInstance()->showModalWindow(this);
}

void PanelVikingFreeSpinAward::close() {
    UiSystem::getInstance()->closeModalWindow(this);
    m_isShow = false;
}

VikingFreeSpinSummaryATL* VikingFreeSpinSummaryATL::createATL(const INFO_tag& info, const std::string& name) {
    // Without coins there is no timeline, so callers must be ready for null.
    return info.coins > 0 ? new VikingFreeSpinSummaryATL(info.coins, name) : nullptr;
}
