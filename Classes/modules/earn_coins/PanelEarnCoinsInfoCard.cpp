/*
 * Draws one entry of HandlerEarnCoins' list and passes on the player's taps. The card keeps the
 * entry's index, not the entry, and looks it up afresh for each redraw and tap, so setEarnCoinInfo
 * has to come before anything can be shown. A tap on the go button leaves as an event for the
 * list's owner, while a tap on the receive button goes straight to the handler as a request. The
 * handler's update event then brings the card back to setEarnCoinsInfoCard.
 */
#include "modules/earn_coins/PanelEarnCoinsInfoCard.h"

#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/AmountText.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/Placeholders.h"

namespace {

const bool registered = registerWindow<PanelEarnCoinsInfoCard, PanelParser>("PanelEarnCoinsInfoCard");

// Ids of zero or less and ids unknown to the lobby give "---". A valid id is first turned into the
// lobby's resource id, because the name is looked up by that.
std::string getThemeName(int themeId) {
    const auto* lobby = HandlerLobby::getInstance();
    if (themeId <= 0 || !lobby->isValidThemeId(themeId)) return "---";
    return HandlerTheme::getInstance()->getThemeNameFromId(lobby->getThemeResId(themeId));
}

std::string makeTitle(const HandlerEarnCoins::EARN_COINS_INFO_tag& entry) {
    const std::string text = HandlerEarnCoins::getInstance()->getEarnCoinsOrderTitleFromType(entry.type);
    switch (entry.type) {
        case HandlerEarnCoins::TYPE_BUY_AMOUNT:
            return fillPlaceholders(text, {std::to_string(entry.param)});
        case HandlerEarnCoins::TYPE_UNLOCK_THEME:
            return fillPlaceholders(text, {getThemeName(entry.param)});
        // A task with progress 20 of 50 hands over "50", the theme's name and "20/50", in this
        // order.
        case HandlerEarnCoins::TYPE_TASK:
            return fillPlaceholders(text, {std::to_string(entry.target), getThemeName(entry.param),
                                           formatText("%d/%d", entry.progress, entry.target)});
        case HandlerEarnCoins::TYPE_LUCKY_GIFT:
            return fillPlaceholders(text, {AmountText::whole(entry.coins)});
        default:
            return text;
    }
}

}  // namespace

bool PanelEarnCoinsInfoCard::postAttachedFromXml() {
    bind(m_PicKind, "m_PicKind");
    bind(m_LbTitle, "m_LbTitle");
    bind(m_PanelOper, "m_PanelOper");
    // The coins and both buttons lie inside m_PanelOper, so hiding that one panel takes all three
    // away when the entry is over.
    bind(m_PanelCoins, "m_PanelOper/m_PanelCoins");
    bind(m_LbCoins, "m_PanelOper/m_PanelCoins/m_LbCoins");
    bind(m_BtnReceive, "m_PanelOper/m_BtnReceive");
    bind(m_BtnGo, "m_PanelOper/m_BtnGo");
    bind(m_PicOver, "m_PicOver");
    onClick(m_BtnReceive, &PanelEarnCoinsInfoCard::onReceive);
    onClick(m_BtnGo, &PanelEarnCoinsInfoCard::onGo);
    HandlerEarnCoins::getInstance()->registerEvent(HandlerEarnCoinsEvent::UPDATE_EARN_COINS_ORDER_INFO, this,
                                                   &PanelEarnCoinsInfoCard::onEntryChanged);
    return SoundPanel::postAttachedFromXml();
}

void PanelEarnCoinsInfoCard::setEarnCoinInfo(int index) {
    m_index = index;
    setId(formatText("earn%d", index));
    setEarnCoinsInfoCard();
}

void PanelEarnCoinsInfoCard::setEarnCoinsInfoCard() {
    const auto* entry = HandlerEarnCoins::getInstance()->getEarnCoinsInfoFromIdex(m_index);
    // Without an entry the card keeps what it showed before.
    if (!entry) return;
    if (m_PicKind) m_PicKind->setPieceInfo(formatText("earn_kind_%d", entry->type));
    setTextIfPresent(m_LbTitle, makeTitle(*entry));
    setTextIfPresent(m_LbCoins, AmountText::twoDecimals(entry->coins));
    showIfPresent(m_PanelCoins, entry->coins > 0);
    showIfPresent(m_PanelOper, entry->state != HandlerEarnCoins::STATE_OVER);
    showIfPresent(m_PicOver, entry->state == HandlerEarnCoins::STATE_OVER);
    // At most one button shows: go while in progress, receive once ready. Any other state hides
    // both.
    showIfPresent(m_BtnGo, entry->state == HandlerEarnCoins::STATE_IN_PROGRESS);
    showIfPresent(m_BtnReceive, entry->state == HandlerEarnCoins::STATE_READY);
    // Undoes the disabling in onReceive, so that a redrawn card can be tapped again.
    enableIfPresent(m_BtnReceive, true);
}

// Another card's change must not wake a button that waits for its answer.
void PanelEarnCoinsInfoCard::onEntryChanged(HandlerEarnCoinsEvent& event) {
    const auto* entry = HandlerEarnCoins::getInstance()->getEarnCoinsInfoFromIdex(m_index);
    if (entry && entry->type == event.type && entry->id == event.entryId) setEarnCoinsInfoCard();
}

// A finger on a button doesn't move the list.
void PanelEarnCoinsInfoCard::onPostTouchBegin(const Point& /*point*/, IWindow* touched) {
    if (touched == m_BtnReceive || touched == m_BtnGo) UiSystem::getInstance()->captureMouseEvent(this);
}

// Runs at the end of each touch, also one that began beside the buttons and captured nothing.
void PanelEarnCoinsInfoCard::releaseTouch() { UiSystem::getInstance()->releaseMouseEvent(this); }

void PanelEarnCoinsInfoCard::onGo() {
    dispatchEvent(PanelEarnCoinsInfoCardEvent(PanelEarnCoinsInfoCardEvent::GOTO_RECEIVE_COIN, m_index));
}

void PanelEarnCoinsInfoCard::onReceive() {
    auto* handler = HandlerEarnCoins::getInstance();
    const auto* entry = handler->getEarnCoinsInfoFromIdex(m_index);
    if (!entry) return;
    // Disabled before the request goes out, so that a second tap can't ask for the same coins
    // again. The next redraw enables it.
    m_BtnReceive->setEnable(false);
    // Tasks and lucky gifts are told apart by their own ids, the remaining kinds by type alone.
    if (entry->type == HandlerEarnCoins::TYPE_TASK) {
        handler->receiveTaskAwardReq(static_cast<int>(entry->id));
    } else if (entry->type == HandlerEarnCoins::TYPE_LUCKY_GIFT) {
        handler->requestLucyGiftCoins(HandlerEarnCoins::LUCKY_GIFT_KIND, entry->id);
    } else if (HandlerEarnCoins::isValidType(entry->type)) {
        handler->receiveEarnCoinReq(entry->type);
    }
}
