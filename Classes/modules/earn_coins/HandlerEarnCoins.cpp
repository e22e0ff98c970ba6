/*
 * Merges the offers, tasks and gifts that arrive in separate server messages into the one list the
 * player sees. Each kind is kept in its own source list. The offers message also starts loading
 * the XML list, and when that arrives rebuild() joins the source lists in the order the XML gives.
 * A new set of tasks or gifts doesn't rebuild by itself, so it shows at the next rebuild. Later
 * updates go through change(), which patches the source lists and the joined list together and
 * then tells the listeners.
 */
#include "modules/earn_coins/HandlerEarnCoins.h"

#include <algorithm>

#include "engine/files/Xml.h"
#include "loader/LoaderMgr.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/timeline/HeldCoins.h"
#include "modules/item/HandlerItem.h"
#include "modules/msg_box/AmountText.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

using EarnEvent = HandlerEarnCoinsEvent;
using Entry = HandlerEarnCoins::EARN_COINS_INFO_tag;

constexpr const char* OFFER_LIST = "earncoin.xml";

// Only lucky gifts can be told from each other.
Entry describeGift(const FreeGiftsDefine::GIFTS_INFO_Tag& gift) {
    // A gift of kind 1 with id 7 becomes type 1000, id 7, while a gift of another kind gets type 0
    // and id 0.
    const bool isLucky = gift.giftType == HandlerEarnCoins::LUCKY_GIFT_KIND;
    return {.type = isLucky ? HandlerEarnCoins::TYPE_LUCKY_GIFT : 0,
            .id = isLucky ? gift.giftId : 0,
            .coins = gift.coins,
            .state = gift.collected ? HandlerEarnCoins::STATE_OVER : HandlerEarnCoins::STATE_READY};
}

}  // namespace

HandlerEarnCoins* HandlerEarnCoins::getInstance() { return onlyOne<HandlerEarnCoins>(); }

bool HandlerEarnCoins::initialize() {
    subscribe(&HandlerEarnCoins::onEarnCoinOrderListInit);
    subscribe(&HandlerEarnCoins::onEarnCoinsNotify);
    subscribe(&HandlerEarnCoins::onEarnCoinsStateAck);
    subscribe(&HandlerEarnCoins::onTaskInfoInit);
    subscribe(&HandlerEarnCoins::onTaskInfoChanged);
    subscribe(&HandlerEarnCoins::onGiveTaskRet);
    subscribe(&HandlerEarnCoins::onGiftsInfoInit);
    subscribe(&HandlerEarnCoins::onCollectGiftReturn);
    subscribe(&HandlerEarnCoins::onCollectGiftUpdate);
    return true;
}

bool HandlerEarnCoins::reset() {
    // The titles are kept, so loadMissingOfferList() won't fetch the XML again just because of a
    // reset.
    for (Entries* list : {&m_offers, &m_tasks, &m_gifts}) list->clear();
    // With no types and no gifts left this empties the joined list and tells the listeners. If the
    // list is already empty, no event goes out.
    if (!m_entries.empty()) rebuild({});
    return true;
}

bool HandlerEarnCoins::isValidType(int type) {
    // Valid are 1 to 6, 17 to 19 and 1000, so 0, 7 and 16 are refused.
    return (type >= TYPE_UPGRADE_ACCOUNT && type <= TYPE_BUY_COINS) ||
           (type >= TYPE_VISIT_OTHER_PAGE && type <= TYPE_TASK) || type == TYPE_LUCKY_GIFT;
}

const Entry* HandlerEarnCoins::getEarnCoinsInfoFromIdex(int index) const {
    // A negative index turns into a huge unsigned number, so the one comparison refuses it as
    // well.
    return static_cast<size_t>(index) < m_entries.size() ? &m_entries[index] : nullptr;
}

int HandlerEarnCoins::getCanReceiveEarnCoinsNum() const {
    return static_cast<int>(std::ranges::count(m_entries, STATE_READY, &Entry::state));
}

int HandlerEarnCoins::getNotEndEarnCoinsNum() const {
    // Counts what is in progress as well as what is ready: five entries with two over give 3.
    return static_cast<int>(std::ssize(m_entries) - std::ranges::count(m_entries, STATE_OVER, &Entry::state));
}

HandlerEarnCoins::EARN_COIN_TITLE_INFO_tag HandlerEarnCoins::findTitle(int type) const {
    // An unknown type gives a pair of empty strings. The result is a copy, so it outlives a later
    // clearing of the titles.
    const auto found = m_titles.find(type);
    return found == m_titles.end() ? EARN_COIN_TITLE_INFO_tag() : found->second;
}

void HandlerEarnCoins::announceCounts() { dispatchEvent(EarnEvent(EarnEvent::UPDATE_CAN_RECEIVE_NUM)); }

// ---- the list ----

void HandlerEarnCoins::onEarnCoinOrderListInit(const MsgEarnCoinsInit& message) {
    // Offers carry no id, so theirs stays 0 and change() finds them by type and 0.
    m_offers.clear();
    for (const auto& offer : message.offers) {
        m_offers.push_back(
            {.type = offer.offerType, .param = offer.targetValue, .coins = offer.offerCoins, .state = offer.state});
    }
    // The joined list keeps its old contents until the XML has arrived and onOfferList() rebuilds
    // it.
    loadOfferList();
}

void HandlerEarnCoins::loadOfferList() {
    LoaderMgr::getInstance()->loadData(LoaderMgr::getResourceUrl(OFFER_LIST), this, &HandlerEarnCoins::onOfferList);
}

void HandlerEarnCoins::loadMissingOfferList() {
    // Empty titles stand for a list that couldn't be loaded, because onOfferList() clears them
    // before it looks for failures.
    if (m_titles.empty()) loadOfferList();
}

void HandlerEarnCoins::onTaskInfoInit(const MsgTaskInfo& message) {
    m_tasks.clear();
    for (const auto& task : message.tasks) {
        // The values go by position in the order of the entry's fields, and the reward count lands
        // in coins until rebuild() converts it in a copy.
        m_tasks.push_back({task.taskType, task.taskId, task.progress, task.param, task.target, task.rewardItemId,
                           task.rewardCount, task.state});
    }
}

void HandlerEarnCoins::onGiftsInfoInit(const MsgCollectGiftsInit& message) {
    m_gifts.clear();
    for (const auto& gift : message.gifts) {
        if (isValidType(gift.giftType)) m_gifts.push_back(describeGift(gift));
    }
}

void HandlerEarnCoins::onOfferList(LoadDataEvent& event) {
    // Cleared before the checks so that a failed load can be told from a good one. The joined list
    // is left as it was in that case.
    m_titles.clear();
    if (!event.isSuccess()) return LogUtil::getInstance()->error("get platform earn coins list failed");
    const engine::XmlDocument document(event.getData(), OFFER_LIST);
    if (!document.getRoot()) return LogUtil::getInstance()->error("Parse platform earn coins list failed");
    std::vector<int> types;
    for (auto info = document.getRoot().getChild("info"); info; info = info.getNext()) {
        const int type = info.getInt("type");
        // For a repeated type insert keeps the first title. A type that isValidType() refuses gets
        // a title too, but none of its entries are listed.
        m_titles.insert({type, {locateGetTranslation(info.getAttribute("des")), info.getAttribute("link")}});
        if (isValidType(type)) types.push_back(type);
    }
    rebuild(types);
}

// Offers come first, then tasks, each in the order of the types, and gifts last. With types {19,
// 3} the offer of type 3 still stands before the tasks of type 19.
void HandlerEarnCoins::rebuild(const std::vector<int>& types) {
    m_entries.clear();
    for (const int type : types) {
        const auto offer = std::ranges::find(m_offers, type, &Entry::type);
        if (offer != m_offers.end()) m_entries.push_back(*offer);
    }
    for (const int type : types) {
        // Each task is taken as a copy because m_tasks must keep the number of items. Through a
        // reference, the next rebuild would convert the amount a second time.
        for (Entry task : m_tasks) {
            // A task of type 19 is left out if its theme isn't valid. For the other types param
            // isn't checked against the themes.
            if (task.type != type || (type == TYPE_TASK && !HandlerTheme::getInstance()->isVaildTheme(task.param)))
                continue;
            task.coins = AmountText::times(task.coins, HandlerItem::getInstance()->getItemParam(task.rewardItemId));
            m_entries.push_back(task);
        }
    }
    // Gifts are appended whatever types the XML names.
    m_entries.insert(m_entries.end(), m_gifts.begin(), m_gifts.end());
    announceCounts();
    dispatchEvent(EarnEvent(EarnEvent::INIT_EARNCOINS_ORDER_INFO));
}

// ---- changes ----

void HandlerEarnCoins::change(int type, int64_t id, const Change& apply) {
    // The source lists are patched along with the joined one, so a later rebuild doesn't bring
    // back old values. As apply may run on both copies of an entry, it must set values and not add
    // to them. For a task it must leave coins alone, since they are a number of items in m_tasks
    // and real coins in m_entries.
    for (Entries* list : {&m_offers, &m_tasks, &m_gifts, &m_entries}) {
        for (Entry& entry : *list) {
            if (entry.type == type && entry.id == id) apply(entry);
        }
    }
    // Both events go out even if no entry matched.
    dispatchEvent(EarnEvent(EarnEvent::UPDATE_EARN_COINS_ORDER_INFO, type, id));
    announceCounts();
}

void HandlerEarnCoins::onEarnCoinsNotify(const MsgEarnCoinsNotify& message) {
    change(message.offerType, 0, [&](Entry& offer) {
        offer.state = static_cast<uint8_t>(message.state);
        offer.param = message.targetValue;
        offer.coins = message.offerCoins;
    });
    if (message.awardCoins == 0) return;
    // The award is held back before the event goes out, because PanelEarnCoins answers the event
    // by releasing the same amount bit by bit.
    holdMoreCoins(message.awardCoins);
    dispatchEvent(EarnEvent(EarnEvent::ADD_EARN_COINS_AWARD_COINS, message.offerType, 0, message.awardCoins));
}

void HandlerEarnCoins::onEarnCoinsStateAck(const MsgEarnCoinsStateAck& message) {
    change(message.offerType, 0, [&](Entry& offer) { offer.state = static_cast<uint8_t>(message.state); });
}

// Gifts count their ids by themselves, so one may have a task's.
void HandlerEarnCoins::changeTask(int taskId, const Change& apply) {
    // The message has just the id, but change() needs the type too, so it is looked up among the
    // tasks: id 42 kept with type 4 gives change(4, 42). An unknown id is tried as TYPE_TASK.
    const auto kept = std::ranges::find(m_tasks, taskId, &Entry::id);
    change(kept == m_tasks.end() ? TYPE_TASK : kept->type, taskId, apply);
}

void HandlerEarnCoins::onTaskInfoChanged(const MsgSycTaskData& message) {
    changeTask(message.taskId, [&](Entry& task) {
        task.state = message.state;
        task.progress = message.progress;
    });
}

// After a refusal nothing has changed but that he may ask again.
void HandlerEarnCoins::onGiveTaskRet(const MsgGiveTaskRet& message) {
    changeTask(message.taskId, [&](Entry& task) {
        // The result is tested in here, not before the call, so that the update event also goes
        // out after a refusal.
        if (message.result == 0) task.state = STATE_OVER;
    });
}

void HandlerEarnCoins::changeGift(const FreeGiftsDefine::GIFTS_INFO_Tag& gift) {
    const Entry changed = describeGift(gift);
    // The entry is replaced as a whole, so coins and state come from the message together.
    change(changed.type, gift.giftId, [&](Entry& entry) { entry = changed; });
}

void HandlerEarnCoins::onCollectGiftReturn(const MsgCollectGiftsReturn& message) {
    changeGift({message.giftType, message.giftId, message.collected, message.coins});
}

void HandlerEarnCoins::onCollectGiftUpdate(const MsgCollectGiftsUpdate& message) {
    // Each gift sends its own pair of events.
    for (const auto& gift : message.gifts) changeGift(gift);
}

// ---- requests ----

void HandlerEarnCoins::earncoinsStateReq(int type) {
    MsgEarnCoinsStateReq request;
    // The field holds eight bits, enough for offer types up to 19. TYPE_LUCKY_GIFT would turn from
    // 1000 into -24, so lucky gifts are asked for with requestLucyGiftCoins().
    request.offerType = static_cast<int8_t>(type);
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerEarnCoins::receiveEarnCoinReq(int type) {
    // The requests change nothing in the lists. The state moves on when the server's answer
    // reaches one of the handlers above.
    MsgEarnCoinsReq request;
    request.offerType = static_cast<int8_t>(type);
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerEarnCoins::receiveTaskAwardReq(int taskId) {
    MsgGiveTask request;
    request.taskId = taskId;
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerEarnCoins::requestLucyGiftCoins(int8_t kind, int64_t id) {
    MsgCollectGiftsReq request;
    request.giftType = kind;
    request.giftId = id;
    IMsgMgr::getInstance()->sendMessage(&request);
}
