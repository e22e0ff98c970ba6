/*
 * Keeps the player's items in step with the server and tells the views through HandlerItemEvents.
 * Server messages fill the bag, the daily gifts and the queue of system gifts, while the request
 * methods send messages whose answers come back to the on...Ack handlers. A guarded request
 * records its kind in m_pendingRequest, and the answer is interpreted by that. Types and
 * parameters come from the server's config message, names and pictures from the local file. Gift
 * windows wait until onLoadOver reports the lobby.
 */
#include "modules/item/HandlerItem.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "engine/files/Xml.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/CoinsUtil.h"
#include "utils/FileUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"

namespace {

using E = HandlerItemEvent;

// Brings a server amount into the range of a bag count: −3 becomes 0, and 3,000,000,000 becomes
// INT_MAX.
int toCount(int64_t count) { return static_cast<int>(std::clamp<int64_t>(count, 0, INT_MAX)); }

}  // namespace

HandlerItem* HandlerItem::getInstance() { return onlyOne<HandlerItem>(); }

bool HandlerItem::initialize() {
    subscribe(&HandlerItem::onBagDataInit);
    subscribe(&HandlerItem::onBagDataUpdate);
    subscribe(&HandlerItem::onItemUseAck);
    subscribe(&HandlerItem::onBoostCancelAck);
    subscribe(&HandlerItem::onDailyGiftInit);
    subscribe(&HandlerItem::onItemConfig);
    subscribe(&HandlerItem::onGiftAck);
    subscribe(&HandlerItem::onItemSysGift);
    loadItemConfig();
    return true;
}

// The boost in use is the server's to end: the next room asks it to.
bool HandlerItem::reset() {
    // m_spinAssItemInUse, m_itemConfig and m_isLobbyLoaded are left as they are. The views are
    // told last, when the bag and gifts are already empty.
    m_dailyGiftClaimState = 0;
    m_dailyGiftDay = 0;
    m_isConfigReceived = false;
    endRequest();
    m_requestedItem = 0;
    m_hasBoostTakenEffect = false;
    m_dailyGifts.clear();
    m_bag.clear();
    m_systemGifts.clear();
    dispatchEvent(E(E::RE_LOGIN_RESET_VIEW));
    return true;
}

void HandlerItem::loadItemConfig() {
    std::string text;
    // If the file can't be read, or below has no root, the configuration loaded earlier stays in
    // force.
    if (!FileUtil::readFileIntoString(text, "config/ItemConfig.xml")) {
        return LogUtil::getInstance()->debug("load item config file failed");
    }
    const engine::XmlDocument document(text, "item config");
    if (document.getRoot()) m_itemConfig.fromXml(document.getRoot());
}

void HandlerItem::onItemConfig(const MsgItemConifg& message) {
    m_isConfigReceived = true;
    // The message replaces the whole list of types and parameters, so items that it leaves out
    // become unknown.
    m_itemConfig.clearItemConfig();
    for (auto& item : message.items) m_itemConfig.addItemConfig(item.itemId, item.itemType, item.itemParam);
    dispatchEvent(E(E::ITEM_CFG_INIT));
}

// ---- the bag ----

int HandlerItem::getItemNum(int itemId) const {
    const auto found = m_bag.find(itemId);
    return found == m_bag.end() ? 0 : found->second;
}

int HandlerItem::getItemNumByType(int type) const {
    // Summed in 64 bits because several stacks near INT_MAX would overflow an int; the total is
    // clamped at the end.
    int64_t sum = 0;
    for (const auto& [itemId, count] : m_bag) {
        if (getItemType(itemId) == type) sum += count;
    }
    return toCount(sum);
}

bool HandlerItem::isBoostItem(int itemId) const {
    return std::ranges::count(SUPPORTED_BOOST_TYPE, getItemType(itemId)) > 0;
}

int HandlerItem::getBoostItemID() const {
    // The map is ordered by id, so the lowest id of this type is returned, or 0 if there is none.
    for (const auto& [itemId, count] : m_bag) {
        if (getItemType(itemId) == ItemConfig::IT_MULTIPLIER_BOOST_12) return itemId;
    }
    return 0;
}

void HandlerItem::onBagDataInit(const MsgBagDataInit& message) {
    // Sets the count of each item named and leaves other entries alone; only reset empties the
    // bag.
    for (const auto& item : message.items) m_bag[item.itemId] = toCount(item.amount);
    dispatchEvent(E(E::BAG_INIT));
}

void HandlerItem::onBagDataUpdate(const MsgBagDataUpdate& message) {
    constexpr int8_t ADD = 1;
    const int amount = toCount(message.amount);
    const int change = message.operation == ADD ? amount : -amount;
    const auto found = m_bag.find(message.itemId);
    if (found == m_bag.end()) {
        // A new item is stored before the event is raised, so adding 3 reports a count of 3, with
        // a change of 0.
        if (change > 0) m_bag[message.itemId] = change;
        return raiseWithCount(E::ADD_NEW_BOOST, message.itemId, 0);
    }
    // Widened before adding, as INT_MAX plus 1 would overflow. Taking 8 from 5 leaves 0, and the
    // entry stays in the bag, while the event reports the full change of −8.
    found->second = toCount(int64_t{found->second} + change);
    raiseWithCount(E::UPDATE_BOOST_COUNT, message.itemId, change);
}

void HandlerItem::raiseWithCount(const std::string& eventId, int itemId, int change) {
    // The count is read from the bag at this moment, so callers must update the bag first.
    dispatchEvent(E(eventId, itemId, getItemPicID(itemId), getItemNum(itemId), change));
}

// ---- boosts ----

bool HandlerItem::requestUseSpinAssItem(int itemId) {
    // The type is checked first, so an unsuitable item neither opens a request nor sends anything.
    return m_itemConfig.isSpinAssItem(itemId) && requestUse(REQUEST_SPIN_ASS, itemId);
}

bool HandlerItem::requestUseInstantEffectItem(int itemId) {
    return m_itemConfig.isInstantEffectItem(itemId) && requestUse(REQUEST_INSTANT_EFFECT, itemId);
}

bool HandlerItem::requestUse(REQUEST request, int itemId) {
    // Leaves before m_pendingItem is touched, since the answer still awaited will need the item of
    // the earlier request.
    if (!startRequest(request)) return false;
    m_pendingItem = itemId;
    MsgItemUseReq message;
    message.itemId = itemId;
    IMsgMgr::getInstance()->sendMessage(&message);
    return true;
}

bool HandlerItem::startRequest(REQUEST request) {
    if (m_request.isOpen()) return false;
    m_pendingRequest = request;
    m_request.begin();
    return true;
}

void HandlerItem::endRequest() {
    m_pendingRequest = REQUEST_NONE;
    m_request.end();
}

bool HandlerItem::requestCancelItem() {
    // With no boost in use there is nothing to cancel, and the short circuit keeps a request from
    // being opened for it.
    if (m_spinAssItemInUse == 0 || !startRequest(REQUEST_CANCEL)) return false;
    IMsgMgr::getInstance()->sendMessage(MsgBoostCancelReq());
    return true;
}

void HandlerItem::requestUseItem(int itemId) {
    m_requestedItem = itemId;
    MsgItemUseReq message;
    message.itemId = itemId;
    IMsgMgr::getInstance()->sendMessage(&message);
}

bool HandlerItem::requestCancelItem(int itemId) {
    // The message carries no item id. As m_pendingRequest is not set either, a refusal raises no
    // event.
    m_requestedItem = itemId;
    IMsgMgr::getInstance()->sendMessage(MsgBoostCancelReq());
    return true;
}

void HandlerItem::onItemUseAck(const MsgItemUseAck& message) {
    const bool isAccepted = message.result == 0;
    // Once set, this survives a later refusal; a successful cancel or a reset clears it.
    m_hasBoostTakenEffect |= isAccepted;
    if (m_pendingRequest == REQUEST_SPIN_ASS) {
        // Closed before the event goes out, so a listener may send its next request from within
        // the handler.
        endRequest();
        if (isAccepted) m_spinAssItemInUse = m_pendingItem;
        dispatchEvent(E(isAccepted ? E::USE_SPIN_ASS_ITEM_SUCCESS : E::USE_SPIN_ASS_ITEM_FAIL, m_pendingItem));
    } else if (m_pendingRequest == REQUEST_INSTANT_EFFECT) {
        endRequest();
        dispatchEvent(E(isAccepted ? E::USE_INS_EFFECT_ITEM_SUCCESS : E::USE_INS_EFFECT_ITEM_FAIL, m_pendingItem));
    } else if (isAccepted) {
        // An accepted use without a guarded request ends here, for the item last given to
        // requestUseItem. A refusal is passed over silently.
        raiseWithCount(E::USE_BOOST_SUCCESS, m_requestedItem, 0);
    }
}

// The server may cancel unasked, too.
void HandlerItem::onBoostCancelAck(const MsgBoostCancelAck& message) {
    const bool wasAsked = m_pendingRequest == REQUEST_CANCEL;
    if (wasAsked) endRequest();
    if (message.result == 0) {
        m_spinAssItemInUse = 0;
        m_hasBoostTakenEffect = false;
        dispatchEvent(E(E::CANCEL_BOOST));
    } else if (wasAsked) {
        dispatchEvent(E(E::CANCEL_BOOST_FAIL, m_spinAssItemInUse));
    }
}

// ---- gifts ----

void HandlerItem::onDailyGiftInit(const MsgDailyGiftInitEx& message) {
    m_dailyGiftClaimState = message.claimedToday;
    // Login day 3 gives 3 while today's gift is unclaimed and 2 once it is claimed. Day 0 when
    // claimed wraps round to 255, so the value must be checked before it serves as an index.
    m_dailyGiftDay = static_cast<uint8_t>(message.loginDay - (message.claimedToday != 0));
    m_dailyGifts.clear();
    for (const auto& day : message.days) {
        auto& gifts = m_dailyGifts.emplace_back(_ST_DAILY_GIFT{day.day, {}}).gifts;
        for (const auto& [itemId, amount] : day.gifts) {
            // Coins become one sum, so a parameter of 1000 and an amount of 5 give 5000. Other
            // items keep their id, amount and picture. The types are looked up once, here, so the
            // item config must have arrived before this message.
            gifts.push_back(getItemType(itemId) == ItemConfig::IT_COINS
                                ? _ST_GIFT_INFO{true, 0, saturatedProduct(getItemParam(itemId), amount), ""}
                                : _ST_GIFT_INFO{false, itemId, amount, m_itemConfig.getItemBigPicID(itemId)});
        }
    }
    dispatchEvent(E(E::DIALY_GIFT_INFO_INIT));
    // Set before the lobby is checked: if it isn't loaded yet, onLoadOver finds the flag and shows
    // the gift then.
    m_isDailyGiftDeferred = m_dailyGiftClaimState == 0;
    if (m_isLobbyLoaded) showDailyGift();
}

void HandlerItem::showDailyGift() {
    // Takes the flag down as it reads it, so one message from the server brings up the window at
    // most once.
    if (!std::exchange(m_isDailyGiftDeferred, false)) return;
    MsgBoxMixedBonus::getInstance()->setSelectedIndex(MsgBoxMixedBonus::PAGE_DAILY_GIFT);
    NotificationMgr::getInstance()->addMixedBonusMsg();
}

void HandlerItem::requestCollectDailyGift() { IMsgMgr::getInstance()->sendMessage(MsgGiftReq()); }

void HandlerItem::onGiftAck(const MsgGiftAck& message) {
    dispatchEvent(E(message.result == 0 ? E::DIALY_GIFT_CLAIM_SUCC : E::DIALY_GIFT_CLAIM_FAIL));
}

void HandlerItem::onLoadOver() {
    m_isLobbyLoaded = true;
    showDailyGift();
    notifySysGifts();
}

void HandlerItem::onItemSysGift(const MsgItemSysGift& message) {
    m_systemGifts.push_back({message.itemId, message.itemCount});
    if (m_isLobbyLoaded) notifySysGifts();
}

void HandlerItem::notifySysGifts() {
    // Without the config the types and parameters are missing, so the gifts stay queued for a
    // later call.
    if (!m_isConfigReceived) return;
    // The queue is emptied before the first notice, so a gift that arrives meanwhile joins a fresh
    // queue and does not disturb the loop.
    for (const ITEM_STACK_tag& gift : std::exchange(m_systemGifts, {})) {
        MsgBoxCommon::getInstance()->showNotice(describeGift(gift));
    }
}

std::string HandlerItem::describeGift(const ITEM_STACK_tag& gift) const {
    // Meaningful for the three types below: 2 items with a parameter of 500 are worth 1000. Other
    // items are announced by their plain count.
    const int64_t worth = saturatedProduct(getItemParam(gift.itemId), gift.amount);
    switch (getItemType(gift.itemId)) {
        case ItemConfig::IT_COINS:
            return formatTranslated("You got %s coins from the system.", CoinsUtil::formatMoney(worth));
        case ItemConfig::IT_EXP:
            return formatTranslated("You got %s exp from the system.", CoinsUtil::formatMoney(worth, 0));
        case ItemConfig::IT_STAR_EXP:
            return formatTranslated("You got %s star points from the system", CoinsUtil::formatMoney(worth, 0));
        default:
            break;
    }
    // A name is given only for ids that the local file lists as supported; any other gift gets the
    // hint to update the app.
    if (m_itemConfig.isSupportedItem(gift.itemId)) {
        return formatTranslated("You got %d [%s] from the system.", gift.amount, m_itemConfig.getItemName(gift.itemId));
    }
    return locateGetTranslation(
        "You got some unknown items from the system. You may need to update the app to the latest version in order to "
        "use them.");
}
