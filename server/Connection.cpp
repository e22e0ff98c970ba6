/*
 * Carries messages over a socket as frames: two bytes of length, two of message number, then the
 * body. Outgoing bytes pass through sendBytes, which gathers them while hold is on. Incoming ones
 * pile up in m_received by receive, until takeFrame finds a whole frame. The object owns the
 * socket and closes it at its end.
 */
#include "server/Connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <utility>

namespace {

constexpr size_t HEADER_SIZE = 4;

// Needs two bytes at least, and reads them in the machine's own byte order.
uint16_t lengthOf(const std::string& frame) {
    uint16_t length = 0;
    std::memcpy(&length, frame.data(), sizeof length);
    return length;
}

}  // namespace

Connection::Connection(int socket, uint16_t port) : m_socket(socket), m_port(port) {}

Connection::~Connection() { ::close(m_socket); }

void Connection::send(IMsg& message) {
    StreamWriter body;
    message.toStream(&body);
    // The length counts the header too: a body of 10 bytes gives 14. Bodies up to 65531 bytes fit.
    const uint16_t header[] = {static_cast<uint16_t>(HEADER_SIZE + body.getBufferSize()), message.getMsgId()};
    std::string frame(reinterpret_cast<const char*>(header), sizeof header);
    frame.append(reinterpret_cast<const char*>(body.getBuffer()), body.getBufferSize());
    sendBytes(frame);
}

void Connection::sendBytes(const std::string& bytes) {
    if (m_held) {
        *m_held += bytes;
        return;
    }
    for (size_t sent = 0; sent < bytes.size();) {
        // May take only a part, hence the loop. The flag prevents a signal that would end the
        // process when the client has gone.
        const ssize_t count = ::send(m_socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return;  // gone; the next read says so
        sent += static_cast<size_t>(count);
        m_sentBytes += static_cast<uint64_t>(count);
    }
}

void Connection::hold(bool hold) {
    if (hold == m_held.has_value()) return;
    if (hold) {
        m_held.emplace();
    } else {
        // m_held is emptied first, or sendBytes would just hold the bytes again.
        sendBytes(*std::exchange(m_held, std::nullopt));
    }
}

void Connection::close() {
    // What is held must go out before the shutdown.
    hold(false);
    shutdown(m_socket, SHUT_RDWR);
}

void Connection::cut() {
    // Without lingering, the end of the socket is a reset instead of a farewell.
    const linger atOnce{1, 0};
    setsockopt(m_socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    shutdown(m_socket, SHUT_RD);
}

bool Connection::receive() {
    char buffer[4096];
    const ssize_t count = recv(m_socket, buffer, sizeof buffer, MSG_DONTWAIT);
    if (count < 0) return errno == EAGAIN || errno == EINTR;
    // The client's system keeps his next message back until this one is acknowledged, which could take 40 ms.
    const int atOnce = 1;
    // The system doesn't keep this setting for good, so it is renewed after each read.
    setsockopt(m_socket, IPPROTO_TCP, TCP_QUICKACK, &atOnce, sizeof atOnce);
    m_received.append(buffer, static_cast<size_t>(count));
    return count > 0;
}

std::string Connection::takeFrame() {
    if (m_received.size() < HEADER_SIZE) return "";
    const size_t length = lengthOf(m_received);
    // A shorter length can't even cover the header, and with 0 the same bytes would be found again
    // for ever.
    if (length < HEADER_SIZE) {
        m_received.clear();
        close();
        return "";
    }
    if (m_received.size() < length) return "";
    std::string frame = m_received.substr(0, length);
    m_received.erase(0, length);
    return frame;
}
