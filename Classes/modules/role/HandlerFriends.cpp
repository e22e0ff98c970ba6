#include "modules/role/HandlerFriends.h"

#include "platform/ISystemUtil.h"
#include "utils/OnlyOne.h"

HandlerFriends* HandlerFriends::getInstance() { return onlyOne<HandlerFriends>(); }

bool HandlerFriends::initialize() { return true; }

bool HandlerFriends::reset() {
    m_platformFriends.clear();
    m_friends.clear();
    return true;
}

void HandlerFriends::requestPlatformFriendList(LOGIN_PLATFORM platform) {
    MsgPlatformFriendsRequest request;
    request.platform = platform;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}
