/*
 * Gives out the one instance of its class; reset drops the stored callback.
 */
#include "modules/lobby/HandlerPlatformLogin.h"

#include "utils/OnlyOne.h"

HandlerPlatformLogin* HandlerPlatformLogin::getInstance() { return onlyOne<HandlerPlatformLogin>(); }

bool HandlerPlatformLogin::initialize() { return true; }

bool HandlerPlatformLogin::reset() {
    m_callback = {};
    return true;
}
