/*
 * Fills the pages of the pay table from HandlerViking and the bet on the spin bar. Binding the
 * layout sets up the pages and subscribes to the handler's events. The pays are worked out again
 * at each show() and whenever new pay data arrives; the free spin schemes are read at binding and
 * on entering the game. Paging, opening and closing are left to PanelCarousel.
 */
#include "modules/in_game/vikingTheme/ui/VikingPayTable.h"

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingSpinBar.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

bool VikingPayTable::postAttachedFromXml() {
    std::vector<IWindow*> pages;
    for (const char* id :
         {"m_PanelWinRule", "m_PanelIconRule", "m_PanelFreeSpinRule", "m_PanelBonusTrigger", "m_PaneBonusGameRule"}) {
        // emplace_back() adds an empty slot and returns a reference to it, which bind() fills. It
        // is used before the vector can grow again, which could invalidate it.
        bind(pages.emplace_back(), id);
        pages.back()->setVisible(true);
    }
    bindRow(this, m_PicIcon, "m_PanelIconRule/m_Panel3/m_Panel5/m_PanelRule#0/m_PicIcon");
    bindRow(this, m_LbDes, "m_PanelIconRule/m_Panel3/m_Panel5/m_PanelRule#0/m_LbDes");
    bind(m_LbBonusDec, "m_PanelIconRule/m_Panel3/m_Panel4/m_LbBonusDec");
    bind(m_LbIconPayDes, "m_PanelIconRule/m_Panel3/m_Panel5/m_LbIconPayDes");
    bindRow(this, m_LbLowBetMultiple, "m_PanelFreeSpinRule/m_Panel7/m_PicScheme#0/m_LbLowBetMultiple");
    bindRow(this, m_LbHighBetMultiple, "m_PanelFreeSpinRule/m_Panel7/m_PicScheme#0/m_LbHighBetMultiple");
    bindRow(this, m_LbSpinTime, "m_PanelFreeSpinRule/m_Panel7/m_PicScheme#0/m_LbSpinTime");
    bind(m_LbFreeSpinDes, "m_PanelFreeSpinRule/m_Panel7/m_LbFreeSpinDes");
    Button* closeButton = nullptr;
    bind(closeButton, "m_BtnClose");
    onClick(closeButton, &VikingPayTable::close);

    setPages(pages, pages.front());
    reset();
    auto* handler = HandlerViking::getInstance();
    handler->registerEvent(HandlerVikingEvent::ENTER_VIKING_GAME, this, &VikingPayTable::updateFreeSpinRule);
    handler->registerEvent(HandlerVikingEvent::UPDATE_VIKING_PAYTABLE_INFO, this, &VikingPayTable::updateIconPaysInfo);
    updateFreeSpinRule();  // it is made in the middle of a stay
    return true;
}

void VikingPayTable::show() {
    // The bar doesn't announce a change of bet to the table, so the pays are worked out before the
    // pages appear.
    updateIconPaysInfo();
    PanelCarousel::show();
}

void VikingPayTable::close() {
    PanelCarousel::close();
    // The next show() thus starts at the first page.
    reset();
}

// Closed with the back key it opens at the same page again.
bool VikingPayTable::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    // The base method is named outright: a plain close() would run the override above and turn the
    // page back.
    PanelCarousel::close();
    return true;
}

void VikingPayTable::updateIconPaysInfo() {
    const auto* handler = HandlerViking::getInstance();
    const auto& table = handler->getPayTable();
    const int64_t totalBet = m_spinBar.getBetInfo().totalBet;
    // How often the base bet fits into the total bet, rounded down: a base of 50 and a total of
    // 520 give 10. A base of zero or less gives 0, which avoids dividing by zero and makes the
    // pays 0.
    const int64_t multiplier = handler->getPayTableBaseBet() > 0 ? totalBet / handler->getPayTableBaseBet() : 0;
    m_LbIconPayDes->setText(
        formatTranslated("The following pay table is based on bets of %s Coins.", formatVikingCoins(totalBet)));

    if (const auto bonus = table.find(VikingGameDefine::ICON_BN); bonus != table.end() && !bonus->second.pays.empty()) {
        // The first entry of the bonus icon supplies the number for both texts. Without such an
        // entry they stay as they are.
        const int count = bonus->second.pays.front().iconCount;
        m_LbBonusDec->setText(formatTranslated("%d BONUS in any position triggers the Free Game bonus.", count));
        m_LbFreeSpinDes->setText(formatTranslated("Free Games are triggered by matching %d together.", count));
    }
    for (size_t row = 0; row < PAY_ICON_NAME.size(); ++row) {
        const auto icon = table.find(PAY_ICON_NAME[row]);
        // An icon that is missing from the table, or has no pays, hides its row. Its old text is
        // then not touched.
        const bool pays = icon != table.end() && !icon->second.pays.empty();
        m_PicIcon[row]->setVisible(pays);
        m_LbDes[row]->setVisible(pays);
        if (!pays) continue;
        std::vector<std::string> lines;
        for (const auto& pay : icon->second.pays) {
            int64_t coins = 0;
            // A pay of 25 with a multiplier of 10 gives 250 coins. A product too large for 64 bits
            // is held at the maximum instead of wrapping round.
            if (__builtin_mul_overflow(pay.pay, multiplier, &coins)) coins = INT64_MAX;
            lines.push_back(formatText("%d - %s", static_cast<int>(pay.iconCount), formatVikingCoins(coins)));
        }
        // The same name serves as the key into the table and as the end of the picture's name.
        m_PicIcon[row]->setPieceInfo(formatText("ingame_icon_43_%s", PAY_ICON_NAME[row]));
        m_LbDes[row]->setText(StringUtil::joinString(lines, "\n"));
    }
}

void VikingPayTable::updateFreeSpinRule() {
    const auto& schemes = HandlerViking::getInstance()->getSchemes();
    // Schemes beyond the three rows are ignored; with fewer, the remaining rows keep their text.
    for (size_t i = 0; i < schemes.size() && i < SCHEMES; ++i) {
        m_LbLowBetMultiple[i]->setText(formatTranslated("%dX", schemes[i].lowMultiple));
        m_LbHighBetMultiple[i]->setText(formatTranslated("%dX", schemes[i].highMultiple));
        m_LbSpinTime[i]->setInt(schemes[i].freeSpins);
    }
}
