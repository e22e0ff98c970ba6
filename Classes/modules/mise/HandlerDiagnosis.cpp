/*
 * Pings while the game server is connected, and keeps a server clock that runs on the device's
 * steady clock. A status change starts or stops the ping timer; each tick counts a ping, pongs
 * raise the highest answered number, and too wide a gap between the two breaks the connection.
 * Pongs and server times in seconds both go through synchronize(), and listeners are told after
 * it.
 */
#include "modules/mise/HandlerDiagnosis.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "messages/HeartbeatMessages.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "net/IMsgMgr.h"
#include "utils/OnlyOne.h"
#include "utils/TimeUtil.h"

namespace {

constexpr float PING_INTERVAL = 5;
// Tested at a tick before the next ping is sent. With 12 pings unanswered the gap exceeds 11,
// which at 5 seconds each is noticed 65 seconds after the last answered ping.
constexpr int MOST_UNANSWERED_PINGS = 11;
constexpr double CLOCK_TOLERANCE = 3;  // seconds
constexpr int64_t SECOND = 1000000;

}  // namespace

HandlerDiagnosis* HandlerDiagnosis::getInstance() { return onlyOne<HandlerDiagnosis>(); }

bool HandlerDiagnosis::initialize() {
    HandlerLogin::getInstance()->registerEvent(HandlerLoginEvent::CONNECTION_STATUS_UPDATE, this,
                                               &HandlerDiagnosis::onConnectionStatusUpdate);
    subscribe(&HandlerDiagnosis::onMsgPong);
    subscribe(&HandlerDiagnosis::onMsgServerTime);
    subscribe(&HandlerDiagnosis::onMsgSyncServerTime);
    IMsgMgr::getInstance()->registerNetEvent(IMsgMgrEvent::NET_CHECK, this, &HandlerDiagnosis::onNetCheck);
    TimeUtil::setServerClock([] { return getInstance()->getServerTime(); });
    return true;
}

bool HandlerDiagnosis::reset() {
    stopPing();
    // With 0 the network thread's check does nothing until a ping goes out.
    m_lastPingTime = 0;
    m_lastDelay = 0;
    m_averageDelay = 0;
    m_serverTimeBase = 0;
    m_baseLocalTime = 0;
    m_lastSequence = 0;
    m_highestAnswered = 0;
    m_synchronized = false;
    return true;
}

uint32_t HandlerDiagnosis::getServerTime() const {
    if (!m_synchronized) return 0;
    const int64_t elapsed = engine::Clock::steadyMicroseconds() - m_baseLocalTime;
    return static_cast<uint32_t>(m_serverTimeBase + elapsed / SECOND);
}

void HandlerDiagnosis::onConnectionStatusUpdate(HandlerLoginEvent& event) {
    if (!IMsgMgr::getInstance()->isConnected() ||
        HandlerLogin::getInstance()->getLoginState() != HandlerLogin::LS_CONNECTED_TO_GAME_SERVER) {
        stopPing();
    } else if (!m_pingTimer) {
        // Started only when none runs, so repeated status events don't add timers.
        m_pingTimer =
            TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerDiagnosis::onTimer, PING_INTERVAL);
    }
}

void HandlerDiagnosis::stopPing() {
    if (m_pingTimer) TimerDispatcher::getInstance()->unScheduleTimerFunction(m_pingTimer);
    m_pingTimer = 0;
}

void HandlerDiagnosis::onTimer(const TimerDispatcher::TIMER_INFO* info) {
    if (m_lastSequence > m_highestAnswered + MOST_UNANSWERED_PINGS) {
        // The count begins again, or the next connection would be broken at its first tick.
        m_highestAnswered = m_lastSequence;
        stopPing();
        HandlerLogin::getInstance()->onConnectionBreak(true);
        return;
    }
    m_lastPingTime = engine::Clock::steadyMicroseconds();
    const int64_t now = engine::Clock::nowMicroseconds();
    MsgPing ping;
    ping.seq = ++m_lastSequence;
    ping.sendSeconds = static_cast<int32_t>(now / SECOND);
    ping.sendMicroseconds = static_cast<int32_t>(now % SECOND);
    IMsgMgr::getInstance()->sendMessage(&ping);  // one that could not be sent will not be answered either
}

// On the network thread.
void HandlerDiagnosis::onNetCheck(IEvent& event) {
    // Read once, so that both tests see the same value even if another ping is sent meanwhile.
    const int64_t lastPing = m_lastPingTime;
    if (lastPing != 0 && engine::Clock::steadyMicroseconds() - lastPing > CLOSE_SOCKET_TIME_OUT * SECOND) {
        static_cast<IMsgMgrEvent&>(event).setMask(1, true);
    }
}

void HandlerDiagnosis::onMsgPong(const MsgPong& message) {
    // A late pong doesn't lower the mark, and a number above the last one sent, as from before a
    // reset, is ignored.
    if (message.seq > m_highestAnswered && message.seq <= m_lastSequence) m_highestAnswered = message.seq;

    const int64_t sent = static_cast<uint32_t>(message.sendSeconds) * SECOND + message.sendMicroseconds;
    // Half the round trip: 200000 microseconds there and back give 100 milliseconds.
    m_lastDelay = static_cast<double>(engine::Clock::nowMicroseconds() - sent) / 1000 / 2;
    // An average of 60 and a new delay of 100 give 80. synchronize() comes after, since it sets
    // the flag tested here.
    m_averageDelay = m_synchronized ? (m_lastDelay + m_averageDelay) / 2 : m_lastDelay;
    synchronize(static_cast<uint32_t>(message.serverTime));
    HandlerDiagnosisEvent event(HandlerDiagnosisEvent::SYN_SERVER_TIME);
    dispatchEvent(event);
}

void HandlerDiagnosis::onMsgServerTime(const MsgServerTime& message) {
    synchronize(message.serverTime);
    HandlerDiagnosisEvent event(HandlerDiagnosisEvent::SYN_SERVER_TIME);
    dispatchEvent(event);
}

void HandlerDiagnosis::onMsgSyncServerTime(const MsgSyncServerTime& message) {
    m_formattedServerTime = message.serverTimeValue;
    HandlerDiagnosisEvent event(HandlerDiagnosisEvent::SYN_SERVER_TIME_FORMAT);
    dispatchEvent(event);
}

// Small differences are the network's, and must not make countdowns jump.
void HandlerDiagnosis::synchronize(uint32_t serverTime) {
    const int64_t now = engine::Clock::steadyMicroseconds();
    const double estimate = m_serverTimeBase + static_cast<double>(now - m_baseLocalTime) / SECOND;
    // A base of 1000 set 10.5 seconds ago gives 1010.5: a told 1012 changes nothing, while 1014 is
    // 3.5 off and becomes the new base.
    if (m_synchronized && std::abs(estimate - serverTime) <= CLOCK_TOLERANCE) return;
    m_synchronized = true;
    m_serverTimeBase = serverTime;
    m_baseLocalTime = now;
}
