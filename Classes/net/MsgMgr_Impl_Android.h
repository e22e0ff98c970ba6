#pragma once

#include <atomic>

#include "net/IMsgMgr.h"

// One TCP connection at a time. A thread of its own connects and reads; writing blocks whoever sends.
class MsgMgr_Impl_Android : public IMsgMgr {
  public:
    // So many connection resets while reading, and the connection counts as lost.
    static constexpr int SOCKET_MAX_RETRY = 10;
    // For a server to take the connection. The system alone would try for minutes, and the next login server wait.
    static inline int secondsToConnect = 20;

    bool connectToServer(const char* address, uint16_t port) override;
    bool connectToServer(uint32_t address, uint16_t port) override;
    void disconnect() override;
    bool flushSentBuffer() override;

  private:
    static constexpr int NO_SOCKET = -1;

    static void* run(void* manager);
    void runConnection();
    bool connectSocket();
    void receive();
    bool isCloseRequested();
    void queueState(uint32_t state);

    int m_socket = NO_SOCKET;  // written by the main thread alone, and never while the network thread runs
    uint32_t m_address = 0;
    uint16_t m_port = 0;
    std::atomic<bool> m_stopRequested{false};
    std::atomic<bool> m_threadRunning{false};
};
