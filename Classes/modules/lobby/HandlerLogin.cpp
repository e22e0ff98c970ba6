#include "modules/lobby/HandlerLogin.h"

#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

HandlerLogin* HandlerLogin::getInstance() { return onlyOne<HandlerLogin>(); }

bool HandlerLogin::initialize() { return true; }

bool HandlerLogin::reset() {
    m_needStartupBind = false;
    m_serverIndex = 0;
    return true;
}

void HandlerLogin::onConnectionBreak(bool forced) {
    LogUtil::getInstance()->info("connection break, forced=%d", forced);
    setLoginState(LS_IDLE);
    IMsgMgr::getInstance()->disconnect();
}

void HandlerLogin::setLoginState(LOGIN_STATE state) {
    m_lastLoginState = m_loginState;
    m_loginState = state;
}

void HandlerLogin::clearServerList() { m_servers.clear(); }

const HandlerLogin::SERVER_INFO_tag& HandlerLogin::getCurrServerInfo() const {
    static const SERVER_INFO_tag none;
    return m_serverIndex < m_servers.size() ? m_servers[m_serverIndex] : none;
}

bool HandlerLogin::nextLoginServerAddrIndex() {
    if (m_serverIndex + 1 >= m_servers.size()) return false;
    ++m_serverIndex;
    return true;
}

void HandlerLogin::resetLoginServerAddrIndex() { m_serverIndex = 0; }
