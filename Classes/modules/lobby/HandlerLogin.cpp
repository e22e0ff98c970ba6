/*
 * Keeps the login state and a list of servers with a position in it. The list is cleared, filled
 * and then shuffled; after that getCurrServerInfo gives the entry at the position, and
 * nextLoginServerAddrIndex moves on until it returns false at the last one.
 */
#include "modules/lobby/HandlerLogin.h"

#include <cstdlib>
#include <utility>

#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

HandlerLogin* HandlerLogin::getInstance() { return onlyOne<HandlerLogin>(); }

bool HandlerLogin::initialize() { return true; }

bool HandlerLogin::reset() {
    m_needStartupBind = false;
    // The servers themselves stay; only the position returns to the first.
    m_serverIndex = 0;
    return true;
}

// No platform can be asked yet.
bool HandlerLogin::requestPlatformLogin(LOGIN_PLATFORM, bool) { return false; }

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

bool HandlerLogin::addServerInfo(bool isOpen, const std::string& hostAndPort) {
    std::vector<std::string> parts;
    StringUtil::splitString(parts, hostAndPort, ":");
    if (parts.size() != 2) return false;
    int port = std::atoi(parts[1].c_str());
    // atoi gives 0 for text that is no number, which is refused here together with ports above
    // 65535. The range must be checked before the cast, which would cut 70000 down to 4464.
    if (port <= 0 || port > 0xffff) return false;
    m_servers.push_back({isOpen, parts[0], static_cast<uint16_t>(port)});
    return true;
}

void HandlerLogin::randomServerList() {
    // Swaps each entry with one at 0 to i, itself included. Three servers give 2 * 3 = 6 ways, one
    // for each order.
    for (size_t i = 1; i < m_servers.size(); ++i) std::swap(m_servers[i], m_servers[lrand48() % (i + 1)]);
    for (auto& server : m_servers) LogUtil::getInstance()->info("server list: %s", server.host.c_str());
}

const HandlerLogin::SERVER_INFO_tag& HandlerLogin::getCurrServerInfo() const {
    // Static, because a reference to it is returned when the list is empty.
    static const SERVER_INFO_tag none;
    return m_serverIndex < m_servers.size() ? m_servers[m_serverIndex] : none;
}

bool HandlerLogin::nextLoginServerAddrIndex() {
    // Written with + 1, since size() - 1 would wrap round for an empty list.
    if (m_serverIndex + 1 >= m_servers.size()) return false;
    ++m_serverIndex;
    return true;
}

void HandlerLogin::resetLoginServerAddrIndex() { m_serverIndex = 0; }
