#include "modules/role/HandlerOtherUserInfo.h"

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
