#include "modules/role/HandlerOtherUserInfo.h"

#include <algorithm>

#include "utils/OnlyOne.h"

HandlerOtherUserInfo* HandlerOtherUserInfo::getInstance() { return onlyOne<HandlerOtherUserInfo>(); }

bool HandlerOtherUserInfo::initialize() { return true; }

bool HandlerOtherUserInfo::reset() { return true; }

const OTHER_USER_INFO_tag* HandlerOtherUserInfo::getOtherUserInfo(int64_t orvId) const {
    auto found = m_users.find(orvId);
    return found == m_users.end() ? nullptr : &found->second;
}

bool HandlerOtherUserInfo::isOwnGameDBData(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && !checkDataState(user->state, OTHER_USER_INFO_tag::NEEDS_GAME_DATA);
}

bool HandlerOtherUserInfo::isOwnPlatformData(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && !checkDataState(user->state, OTHER_USER_INFO_tag::NEEDS_NAME_AND_PICTURE);
}

bool HandlerOtherUserInfo::otherUserInfoIsFull(int64_t orvId) const {
    auto* user = getOtherUserInfo(orvId);
    return user && checkDataState(user->state, OTHER_USER_INFO_tag::COMPLETE);
}

void HandlerOtherUserInfo::getUserInfoFromOrvId(int64_t orvId, EventCallback callback, int dataKind) {
    const bool isKnown =
        (dataKind == GAME_DATA || isOwnPlatformData(orvId)) && (dataKind == NAME_AND_PICTURE || isOwnGameDBData(orvId));
    const auto [begin, end] = m_waiting.equal_range(orvId);
    const bool isWaiting = std::any_of(begin, end, [&](const auto& entry) { return entry.second == callback; });
    if (!isWaiting) m_waiting.emplace(orvId, callback);
    if (isKnown) tell(orvId);
}

void HandlerOtherUserInfo::learn(const OTHER_USER_INFO_tag& user) {
    m_users[user.orvId] = user;
    tell(user.orvId);
}

void HandlerOtherUserInfo::tell(int64_t orvId) {
    const auto [begin, end] = m_waiting.equal_range(orvId);
    const std::multimap<int64_t, EventCallback> waiting(begin, end);
    m_waiting.erase(begin, end);
    HandlerOtherUserInfoEvent event;
    event.orvId = orvId;
    event.result = HandlerOtherUserInfoEvent::ANSWERED;
    for (const auto& [id, callback] : waiting) callback(event);
}
