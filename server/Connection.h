#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "net/IMsg.h"

// One client's line to the server.
class Connection {
  public:
    Connection(int socket, uint16_t port);
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;
    ~Connection();

    void send(IMsg& message);
    void send(IMsg&& message) { send(message); }
    // Whatever a test wants the client to see.
    void sendBytes(const std::string& bytes);
    // Everything sent so far still arrives.
    void close();
    // The line is cut: the client's next read fails.
    void cut();

    uint16_t getPort() const { return m_port; }  // the server's port it came in by

    int64_t userId = 0;  // 0 until the player has logged in

  private:
    friend class MessageServer;

    void hold(bool hold);
    // False when the client has gone or speaks nonsense.
    bool receive();
    // The next whole frame, or an empty text.
    std::string takeFrame();

    int m_socket;
    uint16_t m_port;
    std::string m_received;
    std::optional<std::string> m_held;
    uint64_t m_sentBytes = 0;
};
