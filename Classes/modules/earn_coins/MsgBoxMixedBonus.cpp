/*
 * Shows one of three bonus pages at a time and keeps the numbers on the tabs up to date. When the
 * layout is attached, the page panels are bound first, then the tabs that refer to them, and the
 * handlers' events are subscribed to last. Each showing asks the handlers for what may be missing
 * or stale. A button on a page comes back as an event of its panel and closes the box with a value
 * that tells which page it was.
 */
#include "modules/earn_coins/MsgBoxMixedBonus.h"

#include <algorithm>

#include "modules/billboard/HandlerTournament.h"
#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/earn_coins/PanelDailyGift.h"
#include "modules/earn_coins/PanelEarnCoins.h"
#include "modules/earn_coins/PanelTournamentBonus.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxMixedBonus* MsgBoxMixedBonus::getInstance() { return onlyOne<MsgBoxMixedBonus>(); }

void MsgBoxMixedBonus::terminate() {
    // Unsubscribing comes first, so that no count arrives once the widgets are gone.
    HandlerEarnCoins::getInstance()->unregisterEvent(this);
    HandlerTournament::getInstance()->unregisterEvent(this);
    MsgBoxBase::terminate();
    m_PanelTournament = nullptr;
    m_PanelDailyGift = nullptr;
    m_LblTitle = nullptr;
    m_tabs = {};
}

bool MsgBoxMixedBonus::postAttachedFromXml() {
    bind(m_LblTitle, "m_PanelCommon/m_LblTitle");
    // A page that the layout lacks stays null, and the rest of the box works without it.
    if (bind(m_PanelTournament, "m_PanelTournament")) {
        m_PanelTournament->registerEvent(PanelTournamentBonusEvent::BUTTON_CLICKED, this,
                                         &MsgBoxMixedBonus::onTournamentBonusStarted);
    }
    if (bind(m_PanelEarnCoins, "m_PanelEarnCoins")) {
        m_PanelEarnCoins->registerEvent(PanelEarnCoinsEvent::CLOSE_PANEL, this, &MsgBoxMixedBonus::onEarnCoinsLeft);
    }
    if (bind(m_PanelDailyGift, "m_PanelDailyGift")) {
        m_PanelDailyGift->registerEvent(PanelDailyGiftEvent::BUTTON_CLICKED, this,
                                        &MsgBoxMixedBonus::onDailyGiftCollected);
    }
    // The page pointers are handed over by value, so the panels must be bound before this.
    bindTab(PAGE_TOURNAMENT, m_PanelTournament, "m_BtnTournament", "m_PanelTour", "m_LblNumTournament");
    bindTab(PAGE_EARN_COINS, m_PanelEarnCoins, "m_BtnEarnCoins", "m_PanelCoins", "m_LblNumEarnCoins");
    // The daily gift has no counter; the empty name leaves its label null.
    bindTab(PAGE_DAILY_GIFT, m_PanelDailyGift, "m_BtnDailyGift", "m_PanelDaily", "");
    // setSelectedIndex() would refuse page 0 if it was still selected from an earlier attachment,
    // and the fresh widgets would never get their looks.
    switchTab(PAGE_TOURNAMENT);
    HandlerEarnCoins::getInstance()->registerEvent(HandlerEarnCoinsEvent::UPDATE_CAN_RECEIVE_NUM, this,
                                                   &MsgBoxMixedBonus::onEarnCoinsCounted);
    HandlerTournament::getInstance()->registerEvent(HandlerTournamentEvent::GIFT_INFO_RET, this,
                                                    &MsgBoxMixedBonus::onTournamentGiftsCounted);
    HandlerTournament::getInstance()->registerEvent(HandlerTournamentEvent::REET_GAME_STATE, this,
                                                    &MsgBoxMixedBonus::onTournamentReset);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxMixedBonus::bindTab(PAGE index, Panel* page, const std::string& button, const std::string& looks,
                               const std::string& counter) {
    const std::string bar = "m_PanelTabBar/";
    _ST_MSG_BOX_TAB& tab = m_tabs[index];
    tab.page = page;
    // For PAGE_EARN_COINS this finds "m_PanelTabBar/m_BtnEarnCoins", the looks
    // "m_PanelCoinsSelected" and "m_PanelCoinsUnselected" beside it, and the counter below the
    // button.
    bind(tab.button, bar + button);
    bind(tab.selectedLook, bar + looks + "Selected");
    bind(tab.unselectedLook, bar + looks + "Unselected");
    if (!counter.empty()) bind(tab.counter, bar + button + "/" + counter);
    onClick(tab.button, &MsgBoxMixedBonus::onTab);
    // Zero hides the counter until a handler reports a number.
    showCount(index, 0);
}

bool MsgBoxMixedBonus::setSelectedIndex(int index) {
    if (index < 0 || index >= std::ssize(m_tabs) || index == m_selectedIndex) return false;
    switchTab(index);
    return true;
}

void MsgBoxMixedBonus::showMsgBoxMixedBonus(int index) {
    // The result doesn't matter: with a refused index the box opens on the page it already has.
    setSelectedIndex(index);
    show();
}

void MsgBoxMixedBonus::switchTab(int index) {
    // In the order of PAGE. The index isn't checked here, so callers must pass 0 to 2.
    constexpr const char* TITLES[] = {"Tournament Bonus", "Earn Coins", "Daily Bonus"};
    m_selectedIndex = index;
    for (const _ST_MSG_BOX_TAB& tab : m_tabs) {
        const bool isSelected = &tab == &m_tabs[index];
        showIfPresent(tab.page, isSelected);
        showIfPresent(tab.selectedLook, isSelected);
        showIfPresent(tab.unselectedLook, !isSelected);
    }
    setTextIfPresent(m_LblTitle, locateGetTranslation(TITLES[index]));
}

void MsgBoxMixedBonus::showCount(PAGE index, int number) {
    // At zero the label is hidden, though its text is still set to "0".
    showIfPresent(m_tabs[index].counter, number != 0);
    setTextIfPresent(m_tabs[index].counter, std::to_string(number));
}

// What was claimed, and refused or never answered, may be claimed again.
void MsgBoxMixedBonus::onShow() {
    HandlerTournament::getInstance()->queryTournamentGiftInfo();
    // Does nothing once the titles are loaded.
    HandlerEarnCoins::getInstance()->loadMissingOfferList();
    if (m_PanelEarnCoins) m_PanelEarnCoins->initEarnCoinsOrderInfoCard();
    // The panel disables its button on a click, and this is where it comes back if no new gift
    // information did it.
    if (m_PanelDailyGift) m_PanelDailyGift->enableCollect();
}

void MsgBoxMixedBonus::onTab(ButtonEvent& event) {
    // All three buttons share this handler, and the place of the clicked one in the array is its
    // page. If none matched, the place would be 3, which setSelectedIndex() refuses.
    const auto tab =
        std::ranges::find_if(m_tabs, [&](const auto& each) { return each.button == event.getEventDispatcher(); });
    setSelectedIndex(static_cast<int>(tab - m_tabs.begin()));
}

void MsgBoxMixedBonus::onDailyGiftCollected() {
    // The page isn't marked as collected here. The panel does that itself when the handler reports
    // success.
    HandlerItem::getInstance()->requestCollectDailyGift();
    closeWith(BUTTON_DAILY_GIFT);
}

void MsgBoxMixedBonus::onEarnCoinsCounted() {
    // The number is counted afresh from the list, so missed or repeated events can't make it
    // drift.
    setNumEarnCoins(HandlerEarnCoins::getInstance()->getCanReceiveEarnCoinsNum());
}

void MsgBoxMixedBonus::onTournamentGiftsCounted() {
    setNumTournament(HandlerTournament::getInstance()->getCanClaimGiftNum());
}

void MsgBoxMixedBonus::onTournamentReset() {
    // The counter is refreshed even if the layout has no tournament page.
    onTournamentGiftsCounted();
    if (m_PanelTournament) m_PanelTournament->clear();
}
