/*
 * Gives out the one instance of its class; reset empties m_orvId and the access token.
 */
#include "modules/lobby/HandlerRegister.h"

#include "utils/OnlyOne.h"

HandlerRegister* HandlerRegister::getInstance() { return onlyOne<HandlerRegister>(); }

bool HandlerRegister::initialize() { return true; }

bool HandlerRegister::reset() {
    m_orvId.clear();
    m_accessToken.clear();
    return true;
}
