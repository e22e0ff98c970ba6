#include "modules/lobby/HandlerLogin.h"

#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"

HandlerLogin* HandlerLogin::getInstance() {
    static auto* instance = new HandlerLogin;
    return instance;
}

void HandlerLogin::onConnectionBreak(bool forced) {
    LogUtil::getInstance()->info("connection break, forced=%d", forced);
    m_state = LS_IDLE;
    IMsgMgr::getInstance()->disconnect();
}
