#include "modules/lobby/account/HandlerBind.h"

#include "utils/OnlyOne.h"

HandlerBind* HandlerBind::getInstance() { return onlyOne<HandlerBind>(); }

bool HandlerBind::initialize() { return true; }

bool HandlerBind::reset() {
    m_platform = LOGIN_PLATFORM_UNKNOWN;
    m_from = IBindHandler::FROM_NONE;
    m_name.clear();
    m_picUrl.clear();
    return true;
}
