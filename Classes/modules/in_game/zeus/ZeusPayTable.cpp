/*
 * Fills in the parts of the pay table that are special to Zeus: the bonus icon's description and
 * the page of bonus rates. The table listens for entry into the theme, and its labels are bound
 * once and then refreshed from the rates HandlerTheme holds.
 */
#include "modules/in_game/zeus/ZeusPayTable.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

// The name must match the one used in the layout, or the parser cannot create this class.
static const bool registered = registerWindow<ZeusAwardInfo, PanelParser>("ZeusAwardInfo");

// The minimum count is ignored because the text itself says 3.
void ZeusAwardInfo::updateSpecialIcon(int /*themeId*/, int resId, int /*minBonusIcons*/) {
    showIcon(m_Pic13_Bonus, resId, GameDefine::ICON_BONUS);
    setTextIfPresent(m_LbBonusDes,
                     locateGetTranslation("3 or more  consecutive Symbols(BONUS or WILD) beginning with the leftmost "
                                          "reel can trigger Bonus Game."));
}

ZeusPayTable::ZeusPayTable() : SpecialPayTable("theme46/huds/1280x720/zeus_pay_table.xml") {
    // Registered in the constructor, so the table must exist before the theme is entered to hear
    // of it.
    HandlerZeus::getInstance()->registerEvent(HandlerZeusEvent::ENTER_ZEUS_GAME, this, &ZeusPayTable::changedGameTheme);
}

ZeusPayTable* ZeusPayTable::getInstance() { return sceneWindow<ZeusPayTable>(); }

IWindow* ZeusPayTable::bindBonusPage() {
    Panel* page = nullptr;
    bind(page, "m_PanelNewResult");
    for (int i = 0; i < NUM_RATES; ++i) {
        // The index is part of the child's name, from m_LbBonusIconBet0 to m_LbBonusIconBet2.
        bind(m_LbBonusIconBet[i], "m_PanelNewResult/m_Panel1/" + formatText("m_LbBonusIconBet%d", i));
    }
    return page;
}

void ZeusPayTable::updateBounsIconBet() {
    const auto& rates = HandlerTheme::getInstance()->getSpecificIconRates();
    for (int i = 0; i < NUM_RATES; ++i) {
        // With two rates the third label is hidden; rates beyond the third are not shown. A label
        // comes back once its rate exists again.
        const bool hasRate = i < std::ssize(rates);
        showIfPresent(m_LbBonusIconBet[i], hasRate);
        if (!hasRate) continue;
        setTextIfPresent(m_LbBonusIconBet[i], formatText("%d - %d", int{rates[i].iconCount}, int{rates[i].rate}));
    }
}
