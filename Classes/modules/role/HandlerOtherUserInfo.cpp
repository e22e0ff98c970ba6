/*
 * Fetches and keeps the levels, coins, names and pictures of other players. A caller subscribes
 * under an account id or a platform user id; a platform id is first exchanged for an account id
 * and then takes the same path. Three queues limit the requests under way, and an answer frees its
 * place before the next request starts. Answers fill m_users and clear the NEEDS bits in the
 * state, and subscribers are dropped from the list before they are called, so a subscription
 * serves for one answer.
 */
#include "modules/role/HandlerOtherUserInfo.h"

#include <algorithm>

#include "messages/RoleMessages.h"
#include "modules/lobby/login/AccountRequest.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

using User = OTHER_USER_INFO_tag;
using Event = HandlerOtherUserInfoEvent;

// The limit holds for each Requests queue by itself, so the three queues together may have six
// requests open.
constexpr size_t MOST_UNDER_WAY = 2;
const std::string ORV_ID_KEY = "orv_id_";
const std::string FACEBOOK_ID_KEY = "facebook_id_";

// The file id carries the player's id through the web request and back: "orv_id_42" gives 42. It
// must begin with the prefix, as substr throws when the text is shorter than that.
int64_t idBehind(const std::string& prefix, const LoadDataEvent& event) {
    long long id = 0;
    StringUtil::str2int64(id, event.getFileId().substr(prefix.size()));
    return id;
}

// The same callback with the same data kind counts once, however often it asks. With another data
// kind it is a second subscriber and gets its own call.
template <class Subscriber>
void addOnce(std::vector<Subscriber>& subscribers, const Subscriber& subscriber) {
    if (std::find(subscribers.begin(), subscribers.end(), subscriber) == subscribers.end()) {
        subscribers.push_back(subscriber);
    }
}

}  // namespace

// The newest id goes to the front, and one that waits already moves there: with 5 and 7 waiting,
// add(7) leaves 7, 5. An id under way is not queued again, since its answer will serve the later
// subscribers too.
void HandlerOtherUserInfo::Requests::add(int64_t id) {
    std::erase(m_waiting, id);
    if (!isUnderWay(id)) return m_waiting.push_front(id);
    LogUtil::getInstance()->error("the request for player %lld is under way already", static_cast<long long>(id));
}

std::optional<int64_t> HandlerOtherUserInfo::Requests::start() {
    // Requests that are no longer open are swept out first; otherwise unanswered ones would fill
    // the limit and block the queue.
    std::erase_if(m_underWay, [](const auto& request) { return !request.second.isOpen(); });
    if (m_waiting.empty() || m_underWay.size() >= MOST_UNDER_WAY) return {};
    const int64_t id = m_waiting.front();
    m_waiting.pop_front();
    m_underWay[id].begin();
    return id;
}

bool HandlerOtherUserInfo::Requests::isUnderWay(int64_t id) const {
    const auto found = m_underWay.find(id);
    return found != m_underWay.end() && found->second.isOpen();
}

bool HandlerOtherUserInfo::Requests::has(int64_t id) const {
    return isUnderWay(id) || std::find(m_waiting.begin(), m_waiting.end(), id) != m_waiting.end();
}

HandlerOtherUserInfo* HandlerOtherUserInfo::getInstance() { return onlyOne<HandlerOtherUserInfo>(); }

bool HandlerOtherUserInfo::initialize() {
    subscribe(&HandlerOtherUserInfo::onPlayerInGameInfoResponse);
    return true;
}

// Late answers to requests from before the reset do no harm to the flow: they may still fill a
// record in m_users, but find no subscriber to call.
bool HandlerOtherUserInfo::reset() {
    m_subscribers.clear();
    m_platformSubscribers.clear();
    m_gameInfoRequests = m_platformInfoRequests = m_platformIdRequests = {};
    return true;
}

// ---- what is known ----

const User* HandlerOtherUserInfo::getOtherUserInfo(int64_t orvId) const {
    auto found = m_users.find(orvId);
    return found == m_users.end() ? nullptr : &found->second;
}

bool HandlerOtherUserInfo::isOwnGameDBData(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && !checkDataState(user->state, User::NEEDS_GAME_DATA);
}

bool HandlerOtherUserInfo::isOwnPlatformData(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && !checkDataState(user->state, User::NEEDS_NAME_AND_PICTURE);
}

bool HandlerOtherUserInfo::otherUserInfoIsFull(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && checkDataState(user->state, User::COMPLETE);
}

LOGIN_PLATFORM HandlerOtherUserInfo::getUserPlatformType(int64_t platformUserId) const {
    const auto found = m_platformSubscribers.find(platformUserId);
    // front() needs a list that is not empty. That holds because an entry gets its first
    // subscriber as soon as it is made, and the answer removes the entry whole.
    return found == m_platformSubscribers.end() ? LOGIN_PLATFORM_UNKNOWN : found->second.front().platform;
}

// The record replaces the old one together with its state, so the caller has to set the state
// bits; nothing here works out COMPLETE. Subscribers of all data kinds are told.
void HandlerOtherUserInfo::learn(const User& user) {
    m_users[user.orvId] = user;
    operationCallback(user.orvId, Event::ANSWERED);
}

void HandlerOtherUserInfo::complete(User& user, uint32_t learned) {
    // A new player starts with 4 | 8 = 12. Learning the game data leaves 8, learning the name and
    // picture then leaves 0, and COMPLETE makes it 2. The order of the two does not matter.
    user.state &= ~learned;
    if (!(user.state & (User::NEEDS_GAME_DATA | User::NEEDS_NAME_AND_PICTURE))) user.state |= User::COMPLETE;
}

// ---- requests ----

void HandlerOtherUserInfo::getUserInfoFromOrvId(int64_t orvId, EventCallback callback, int dataKind) {
    // The subscriber must be listed before the request, because a player known in full is answered
    // within that call.
    addOnce(m_subscribers[orvId], {callback, dataKind});
    requestUserInfoFromOrvId(orvId);
}

void HandlerOtherUserInfo::getUserInfoFromPlatformId(int64_t platformUserId, EventCallback callback,
                                                     LOGIN_PLATFORM platform, const std::string& name,
                                                     const std::string& picUrl) {
    addOnce(m_platformSubscribers[platformUserId], {callback, name, picUrl, platform});
    m_platformIdRequests.add(platformUserId);
    startPlatformIdRequest();
}

void HandlerOtherUserInfo::requestUserInfoFromOrvId(int64_t orvId) {
    if (otherUserInfoIsFull(orvId)) return operationCallback(orvId, Event::ANSWERED);
    if (!getOtherUserInfo(orvId)) {
        User& user = m_users[orvId];
        user.orvId = orvId;
        // Only a new record gets both needs; one that exists keeps what it has learned so far.
        user.state = User::NEEDS_GAME_DATA | User::NEEDS_NAME_AND_PICTURE;
    }
    addRequestGameInfo(orvId);
}

void HandlerOtherUserInfo::addRequestGameInfo(int64_t orvId) {
    // Game data goes first if even one subscriber wants more than the name and picture.
    // onPlayerInGameInfoResponse then asks for the name if that is still needed, so the two
    // requests run one after the other.
    if (!wantsOnly(orvId, NAME_AND_PICTURE)) {
        m_gameInfoRequests.add(orvId);
        requestGameInfo();
    } else if (isOwnPlatformData(orvId)) {
        operationCallback(orvId, Event::ANSWERED);
    } else {
        m_platformInfoRequests.add(orvId);
        startPlatformInfoRequest();
    }
}

void HandlerOtherUserInfo::requestGameInfo() {
    const auto orvId = m_gameInfoRequests.start();
    if (!orvId) return;
    MsgPlayerInfoRequest request;
    request.orvId = *orvId;
    IMsgMgr::getInstance()->sendMessage(&request);
    // Or those who wait would wait for ever behind players of whom the server never tells.
    TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerOtherUserInfo::onGameInfoOverdue,
                                                          AnswerWatch::PATIENCE + 1, 1);
}

void HandlerOtherUserInfo::startPlatformInfoRequest() {
    const auto orvId = m_platformInfoRequests.start();
    if (!orvId) return;
    const std::string id = std::to_string(*orvId);
    AccountRequest("/public/getUserInfoById")
        .add("m_id", id)
        .send(ORV_ID_KEY + id, this, &HandlerOtherUserInfo::onPlatformUserInfoResponse);
}

void HandlerOtherUserInfo::startPlatformIdRequest() {
    // The loop fills the free places at once and ends when start() gives nothing, either at the
    // limit or with an empty queue.
    while (const auto platformUserId = m_platformIdRequests.start()) {
        const std::string id = std::to_string(*platformUserId);
        AccountRequest("/public/GetMIDBy3rdId")
            .add("b_key", id)
            .add("s_type", "Facebook")
            .send(FACEBOOK_ID_KEY + id, this, &HandlerOtherUserInfo::onOrvIdFromPlatformIdResponse);
    }
}

// ---- answers ----

void HandlerOtherUserInfo::onPlayerInGameInfoResponse(const MsgPlayerInfoResponse& message) {
    // The place is freed before anything can return early, so that requestGameInfo below can use
    // it for the next player.
    m_gameInfoRequests.finish(message.orvId);
    const auto found = m_users.find(message.orvId);
    if (found == m_users.end()) {
        LogUtil::getInstance()->error(
            "onPlayerInGameInfoResponse can not find request orvid from database, returnId = %lld",
            static_cast<long long>(message.orvId));
        return requestGameInfo();
    }
    User& user = found->second;
    const bool isFound = message.found == 1;
    if (isFound) {
        user.level = message.level;
        user.coins = message.coins;
    }
    // The need is cleared even for a player the server does not know, whose level and coins stay
    // as they were. The chain can then go on to the name.
    complete(user, User::NEEDS_GAME_DATA);
    // With a name still to fetch nobody is told yet; onPlatformUserInfoResponse does that later.
    // Subscribers for game data alone wait along if others want the name.
    if (!wantsOnly(user.orvId, GAME_DATA) && !isOwnPlatformData(user.orvId)) {
        m_platformInfoRequests.add(user.orvId);
        startPlatformInfoRequest();
    } else {
        operationCallback(user.orvId, isFound ? Event::ANSWERED : Event::UNKNOWN_PLAYER);
    }
    requestGameInfo();
}

void HandlerOtherUserInfo::onPlatformUserInfoResponse(LoadDataEvent& event) {
    const int64_t orvId = idBehind(ORV_ID_KEY, event);
    m_platformInfoRequests.finish(orvId);
    const auto found = m_users.find(orvId);
    if (found == m_users.end()) {
        LogUtil::getInstance()->error(
            "onPlatformUserInfoResponse can not find request orvid from database, returnId = %lld",
            static_cast<long long>(orvId));
        return startPlatformInfoRequest();
    }
    User& user = found->second;
    const AccountAnswer answer(event);
    const bool isGood = answer.state == AccountAnswer::GOOD;
    user.name = isGood ? answer.result["0"]["m_fullname"].asString() : "";
    StringUtil::formatHeadePicUrl(user.picUrl, isGood ? answer.result["0"]["m_photo"].asString() : "");
    // A failed answer counts as an empty name, so a screen has something to show: account 42
    // becomes the translation of "Guest 42".
    if (user.name.empty()) user.name = formatTranslated("Guest %lld", orvId);
    complete(user, User::NEEDS_NAME_AND_PICTURE);
    // Whoever wants the game data too is told when it is there.
    operationCallback(orvId, isGood ? Event::ANSWERED : Event::REQUEST_FAILED, m_gameInfoRequests.has(orvId));
    startPlatformInfoRequest();
}

void HandlerOtherUserInfo::onOrvIdFromPlatformIdResponse(LoadDataEvent& event) {
    const int64_t platformUserId = idBehind(FACEBOOK_ID_KEY, event);
    m_platformIdRequests.finish(platformUserId);
    // The list is taken out of the map before any callback runs. A callback that asks for the same
    // friend again starts a new entry instead of changing the list being walked.
    const auto node = m_platformSubscribers.extract(platformUserId);
    const AccountAnswer answer(event);
    // 0 stands for no account, whether the request failed or the service returned no id.
    const int64_t orvId = answer.state == AccountAnswer::GOOD ? answer.result["0"]["return"].asInt() : 0;
    if (node && orvId > 0) {
        const auto& first = node.mapped().front();
        const auto [place, isNew] = m_users.try_emplace(orvId);
        User& user = place->second;
        // The platform has already given the name and picture, so a new record lacks only the game
        // data. A known player keeps the state it had.
        if (isNew) user.state = User::NEEDS_GAME_DATA;
        user.orvId = orvId;
        user.platformUserId = platformUserId;
        user.name = first.name;
        user.picUrl = first.picUrl;
        // The subscribers move over to the account id, and must be there before
        // requestUserInfoFromOrvId, which may answer at once.
        for (const auto& subscriber : node.mapped()) {
            addOnce(m_subscribers[orvId], {subscriber.callback, GAME_DATA});
        }
        requestUserInfoFromOrvId(orvId);
    } else if (node) {
        // The event's orvId stays 0 here, so listeners have to recognise the friend by
        // platformUserId.
        Event failure;
        failure.platformUserId = platformUserId;
        failure.result = Event::NO_GAME_ACCOUNT;
        for (const auto& subscriber : node.mapped()) subscriber.callback(failure);
    }
    startPlatformIdRequest();
}

// Those who are gone by now want nothing.
bool HandlerOtherUserInfo::wantsOnly(int64_t orvId, int dataKind) const {
    // Without subscribers the answer is true for either kind, so no further request is made on
    // nobody's behalf.
    const auto found = m_subscribers.find(orvId);
    return found == m_subscribers.end() ||
           std::all_of(found->second.begin(), found->second.end(), [dataKind](const SUBSCRIBE_INFO_tag& subscriber) {
               return subscriber.dataKind == dataKind || !subscriber.callback;
           });
}

// Whoever is told may ask again.
void HandlerOtherUserInfo::operationCallback(int64_t orvId, int result, bool nameOnly) {
    const auto found = m_subscribers.find(orvId);
    if (found == m_subscribers.end()) return;
    auto& subscribers = found->second;
    // Those who must wait are moved to the front and the rest are told. With nameOnly, a list of
    // ALL_DATA, NAME_AND_PICTURE, GAME_DATA keeps the first and third and calls the second;
    // without it everyone is called.
    const auto told = std::stable_partition(subscribers.begin(), subscribers.end(), [nameOnly](const auto& subscriber) {
        return nameOnly && subscriber.dataKind != NAME_AND_PICTURE;
    });
    // The callbacks work from a copy, since a new request from one of them may change this vector
    // or the map. Neither found nor subscribers may be used once the calls begin.
    const std::vector<SUBSCRIBE_INFO_tag> called(told, subscribers.end());
    subscribers.erase(told, subscribers.end());
    if (subscribers.empty()) m_subscribers.erase(found);

    Event event;
    event.orvId = orvId;
    if (const User* user = getOtherUserInfo(orvId)) event.platformUserId = user->platformUserId;
    event.result = result;
    for (const auto& subscriber : called) subscriber.callback(event);
}
