/*
 * Lists the ways to earn coins as cards, carries out what a clicked card stands for, and lets
 * awarded coins run up on the display. The cards refer to entries by their index in the handler's
 * list, so the panel fills them anew when that list is rebuilt. A click first closes the box
 * around the panel and then opens a shop, page, theme or question according to the entry's type.
 * An award is released frame by frame until nothing of it is held back.
 */
#include "modules/earn_coins/PanelEarnCoins.h"

#include <algorithm>
#include <numeric>

#include "messages/HostMessages.h"
#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/promotions/MsgBoxLoveReelsHarbor.h"
#include "modules/role/HandlerRole.h"
#include "platform/ISystemUtil.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Placeholders.h"
#include "utils/Saturated.h"

namespace {

const bool registered = registerWindow<PanelEarnCoins, PanelParser>("PanelEarnCoins");

// The server takes the question for the visit.
void visitPage(int type) {
    auto* handler = HandlerEarnCoins::getInstance();
    MsgShowView page;
    page.url =
        fillPlaceholders(handler->getEarnCoinsOrderLinkFromType(type), {ISystemUtil::getInstance()->getPackageName()});
    // Without a link the game's store page is opened instead. Type 17 is the exception, and its
    // message goes out even with an empty link.
    if (page.url.empty() && type != HandlerEarnCoins::TYPE_VISIT_OTHER_PAGE) {
        HandlerMise::getInstance()->openAppPageInStore();
    } else {
        ISystemUtil::getInstance()->sendLocalMessage(&page);
    }
    handler->earncoinsStateReq(type);
}

void turnToTheme(int themeId, bool isAnimated) {
    auto* lobby = PanelLobby::getInstance();
    // Going back is skipped if the theme menu is already showing.
    if (lobby->getViewState() != PanelLobby::VIEW_THEME_MENU) lobby->forceGoBackThemeMenu(isAnimated);
    lobby->showWantUnlockTheme(themeId);
}

void offerUpgrade() {
    auto* box = MsgBoxLoginPlatform::getInstance();
    box->setupUi(MsgBoxLoginPlatform::MODE_UPGRADE_ACCOUNT, HandlerRole::getInstance()->getLastLoginPlatform());
    box->show();
}

}  // namespace

bool PanelEarnCoins::postAttachedFromXml() {
    const std::string list = "m_PanelCont/m_ScrollContainer";
    Panel* next = nullptr;
    bind(next, list + "/m_PanelPosReference");
    // The reference panel marks where the second card would begin. With the first card at 10, a
    // height of 80 and the reference at 100, the gap below comes to 10.
    const float nextY = next ? next->getPosition().y : 0;
    m_cards.bind(this, list, "m_PanelTemple", "m_PanelCont/m_PanelScrollBar");
    if (const auto* card = m_cards.getPrototype()) {
        m_cards.getContainer()->setGapSize({0, nextY - card->getPosition().y - card->getSize().height});
        // At least 1, so a card without height doesn't give an empty page size.
        m_cards.getContainer()->setPageSize(1, std::max(card->getSize().height, 1.0F));
    }
    // The list may have been built before this panel subscribed, so it isn't left to the event.
    initEarnCoinsOrderInfoCard();
    auto* handler = HandlerEarnCoins::getInstance();
    handler->registerEvent(HandlerEarnCoinsEvent::INIT_EARNCOINS_ORDER_INFO, this,
                           &PanelEarnCoins::initEarnCoinsOrderInfoCard);
    handler->registerEvent(HandlerEarnCoinsEvent::ADD_EARN_COINS_AWARD_COINS, this, &PanelEarnCoins::onCoinsAwarded);
    return true;
}

void PanelEarnCoins::initEarnCoinsOrderInfoCard() {
    const auto& entries = HandlerEarnCoins::getInstance()->getEarnCoinsInfo();
    // Indexes are sorted, not entries, because a card's index must still fit the handler's own
    // list when it is clicked.
    std::vector<int> order(entries.size());
    std::iota(order.begin(), order.end(), 0);
    // What is over moves to the end, and the order within both groups stays. States over, ready,
    // in progress give the order 1, 2, 0.
    std::ranges::stable_partition(order,
                                  [&](int index) { return entries[index].state != HandlerEarnCoins::STATE_OVER; });
    m_cards.fill(order.size(), [&](PanelEarnCoinsInfoCard& card, int place) {
        card.setEarnCoinInfo(order[place]);
        card.registerEvent(PanelEarnCoinsInfoCardEvent::GOTO_RECEIVE_COIN, this, &PanelEarnCoins::onGo);
    });
}

void PanelEarnCoins::onEarnCardGoBtnClicked(int index) {
    const auto* entry = HandlerEarnCoins::getInstance()->getEarnCoinsInfoFromIdex(index);
    // The list may have become shorter since the card was filled.
    if (!entry) return;
    // Copied before the event, because the entry lies in the handler's list and a listener that
    // causes a rebuild would leave the pointer dangling.
    const int type = entry->type, themeId = entry->param;
    dispatchEvent(PanelEarnCoinsEvent(PanelEarnCoinsEvent::CLOSE_PANEL));
    switch (type) {
        case HandlerEarnCoins::TYPE_UPGRADE_ACCOUNT:
            return offerUpgrade();
        case HandlerEarnCoins::TYPE_BUY_AMOUNT:
        case HandlerEarnCoins::TYPE_BUY_COINS:
            return PanelMall::getInstance()->openRechargeCoinPage();
        case HandlerEarnCoins::TYPE_VISIT_PAGE:
        case HandlerEarnCoins::TYPE_VISIT_OTHER_PAGE:
            return visitPage(type);
        case HandlerEarnCoins::TYPE_UNLOCK_THEME:
            return turnToTheme(themeId, true);
        case HandlerEarnCoins::TYPE_RATE_GAME:
            // The page is visited after a yes in onRateBox(), so a refusal sends nothing to the
            // server.
            return MsgBoxLoveReelsHarbor::getInstance()->show(this, &PanelEarnCoins::onRateBox);
        case HandlerEarnCoins::TYPE_HOST_OFFERS:
            return HandlerMise::getInstance()->getOfferState();
        case HandlerEarnCoins::TYPE_TASK:
            // The lobby turns to the theme without animation here, as the theme is entered right
            // after.
            turnToTheme(themeId, false);
            return PanelLobby::getInstance()->requestEnterTheme(themeId);
        // Lucky gifts end up here too, and nothing follows the closing.
        default:
            return;
    }
}

void PanelEarnCoins::onRateBox(MsgBoxEvent& event) {
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) visitPage(HandlerEarnCoins::TYPE_RATE_GAME);
}

// The role holds an award back on top of one that is still being counted.
void PanelEarnCoins::onCoinsAwarded(HandlerEarnCoinsEvent& event) {
    // What remains of an earlier award joins the new one and the second starts again: 400 left and
    // 1000 more make 1400 to count.
    m_coinsToCount = saturatedSum(m_coinsToCount, event.coins);
    m_secondsToCount = 1;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelEarnCoins::countUp);
}

void PanelEarnCoins::countUp(SystemEvent& event) {
    const bool isLast = event.value >= m_secondsToCount;
    // The share is of the time that remains, which keeps the pace even. Of 1000 coins, a first
    // step of 0.25 seconds releases 250, and the next takes a third of the 750 left, again 250.
    const double share = isLast ? 1 : double{event.value} / m_secondsToCount;
    // The last step takes all that is left, so rounding neither loses nor adds a coin.
    const int64_t coins = isLast ? m_coinsToCount : saturatedProduct(m_coinsToCount, share);
    m_coinsToCount -= coins;
    m_secondsToCount -= event.value;
    if (isLast) UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelEarnCoins::countUp);
    // The released part is taken off what is held back before the display is told to refresh.
    HandlerRole::getInstance()->decAddCoinsForDisplay(coins);
    HandlerRole::getInstance()->notifyCoinsUpdate();
}
