#pragma once

#include <atomic>

#include "net/IMsgHandler.h"
#include "utils/TimerDispatcher.h"

struct HandlerLoginEvent;
struct MsgPong;
struct MsgServerTime;
struct MsgSyncServerTime;

class HandlerDiagnosisEvent : public IEvent {
  public:
    inline static const std::string SYN_SERVER_TIME = "SYN_SERVER_TIME";
    inline static const std::string SYN_SERVER_TIME_FORMAT = "SYN_SERVER_TIME_FORMAT";

    using IEvent::IEvent;
};

// The heartbeat: pings the game server, notices when it no longer answers, and keeps the server's clock, which every
// countdown of the game reads.
class HandlerDiagnosis : public IMsgHandler {
  public:
    // A connection that has not pinged for so many seconds is closed: the game has been in the background.
    static constexpr int CLOSE_SOCKET_TIME_OUT = 1800;

    static HandlerDiagnosis* getInstance();

    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    uint32_t getServerTime() const;  // in seconds; 0 until the server has told its time
    bool isTimeSynchronized() const { return m_synchronized; }
    int64_t getFormattedServerTime() const { return m_formattedServerTime; }
    double getLastDelay() const { return m_lastDelay; }  // milliseconds, one way
    double getAverageDelay() const { return m_averageDelay; }

  private:
    void onConnectionStatusUpdate(HandlerLoginEvent& event);
    void onTimer(const TimerDispatcher::TIMER_INFO* info);
    void onNetCheck(IEvent& event);
    void onMsgPong(const MsgPong& message);
    void onMsgServerTime(const MsgServerTime& message);
    void onMsgSyncServerTime(const MsgSyncServerTime& message);

    void stopPing();
    void synchronize(uint32_t serverTime);

    // Local times are the steady clock's: a device whose clock is set keeps its connection and the server's time.
    std::atomic<int64_t> m_lastPingTime{0};  // the network thread reads it
    double m_lastDelay = 0;
    double m_averageDelay = 0;
    uint32_t m_serverTimeBase = 0;
    int64_t m_baseLocalTime = 0;
    int m_lastSequence = 0;
    int m_highestAnswered = 0;
    int m_pingTimer = 0;
    bool m_synchronized = false;
    int64_t m_formattedServerTime = 0;
};
