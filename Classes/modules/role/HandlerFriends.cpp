#include "modules/role/HandlerFriends.h"

#include "utils/OnlyOne.h"

HandlerFriends* HandlerFriends::getInstance() { return onlyOne<HandlerFriends>(); }

bool HandlerFriends::initialize() { return true; }

bool HandlerFriends::reset() {
    m_platformFriends.clear();
    m_friends.clear();
    return true;
}
