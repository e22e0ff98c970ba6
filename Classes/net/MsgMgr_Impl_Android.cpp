/*
 * Runs one TCP connection. connectToServer opens the socket and starts a thread, whose run()
 * connects, reads and hands the bytes to decodeMsg, while flushSentBuffer writes on the caller's
 * thread. The course of the connection is kept in the state bits and also queued as messages. Both
 * threads share the socket, so disconnect has to stop the reading thread and wait for its end
 * before it closes anything.
 */
#include "net/MsgMgr_Impl_Android.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <vector>

#include "net/MsgConnectionState.h"
#include "platform/LogUtil.h"
#include "platform/ThreadUtil.h"

namespace {

constexpr int WAIT_MILLISECONDS = 100;

// Errors and hangups count as ready too, since poll reports them unasked; the caller has to ask
// the socket what happened. A failing poll counts as not ready.
bool isReady(int socket, short events) {
    pollfd waiting{socket, events, 0};
    return poll(&waiting, 1, WAIT_MILLISECONDS) > 0;
}

void setBlocking(int socket, bool blocking) {
    const int flags = fcntl(socket, F_GETFL);
    fcntl(socket, F_SETFL, blocking ? flags & ~O_NONBLOCK : flags | O_NONBLOCK);
}

}  // namespace

// Takes dotted IPv4 text; host names are not looked up.
bool MsgMgr_Impl_Android::connectToServer(const char* address, uint16_t port) {
    in_addr parsed{};
    if (!address || inet_pton(AF_INET, address, &parsed) != 1) parsed.s_addr = 0;
    return connectToServer(parsed.s_addr, port);
}

bool MsgMgr_Impl_Android::connectToServer(uint32_t address, uint16_t port) {
    // Ends the former thread, so that the address, port and socket can be written without a lock.
    disconnect();
    m_address = address;
    m_port = port;
    m_socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (m_socket < 0) {
        LogUtil::getInstance()->error("create socket failed, socket: %d", m_socket);
        m_socket = NO_SOCKET;
        return false;
    }
    // Set before the thread starts, because the thread clears this bit itself once it is
    // connected.
    setConnectionState(CONNECTING, true);
    // disconnect() above left this true, and the new thread would give up at once.
    m_stopRequested = false;
    m_threadRunning = true;
    // True means only that the attempt began; its outcome arrives as a queued state message.
    if (ThreadUtil::createThread(&MsgMgr_Impl_Android::run, this)) return true;
    // No thread will ever clear this now, and the next disconnect would wait forever. That
    // disconnect also closes the socket.
    m_threadRunning = false;
    setConnectionState(CONNECTING, false);
    LogUtil::getInstance()->error("create network thread failed");
    return false;
}

// Must not be called on the network thread, which would wait for its own end. Without a socket or
// thread it just clears the state.
void MsgMgr_Impl_Android::disconnect() {
    m_stopRequested = true;
    // The thread may be reading: the socket is shut down first, which wakes it, and closed when nobody uses it.
    if (m_socket != NO_SOCKET) shutdown(m_socket, SHUT_RDWR);
    if (m_threadRunning) {
        LogUtil::getInstance()->debug("waiting for thread end");
        m_threadRunning.wait(true);
    }
    if (m_socket != NO_SOCKET) {
        close(m_socket);
        m_socket = NO_SOCKET;
        LogUtil::getInstance()->debug("disconnect from server");
    }
    // Half a frame of the old connection must not end up in front of the next one's bytes.
    m_sentBuffer.reset();
    m_receivedBytes = 0;
    if (m_decoder) m_decoder->reset();
    setConnectionState(CONNECTED | CONNECTING, false);
    // Comes after the thread's end, when it can queue no further state.
    dropConnectionStates();
}

// Sends until the buffer is empty or the socket fails. If 600 of 1000 bytes go out before an
// error, the other 400 stay for the next call and the result is false.
bool MsgMgr_Impl_Android::flushSentBuffer() {
    const uint8_t* bytes = m_sentBuffer.getBuffer();
    const int size = m_sentBuffer.getBufferSize();
    int sent = 0;
    while (sent < size) {
        // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE, which ends the
        // process by default.
        const ssize_t count = send(m_socket, bytes + sent, static_cast<size_t>(size - sent), MSG_NOSIGNAL);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) {
            m_lastError = errno;
            break;
        }
        sent += static_cast<int>(count);
    }
    // Copied out first, because bytes points into the buffer that is reset next.
    const std::vector<uint8_t> rest(bytes + sent, bytes + size);
    m_sentBuffer.reset();
    m_sentBuffer.write(rest.data(), static_cast<int>(rest.size()));
    return rest.empty();
}

void* MsgMgr_Impl_Android::run(void* manager) {
    auto* self = static_cast<MsgMgr_Impl_Android*>(manager);
    self->runConnection();
    // Comes after the last use of the socket: from here on a waiting disconnect may close it.
    self->m_threadRunning = false;
    self->m_threadRunning.notify_all();
    return nullptr;
}

void MsgMgr_Impl_Android::runConnection() {
    auto* log = LogUtil::getInstance();
    char address[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &m_address, address, sizeof address);

    queueState(MsgConnectionState::CS_CONNECTING);
    if (!connectSocket()) {
        // A requested stop is no failure to report.
        if (m_stopRequested) return;
        log->error("connect to server %s:%d failed", address, m_port);
        queueState(MsgConnectionState::CS_CONNECT_FAILED);
        return;
    }
    // Both bits change before the state is queued, so they are already up to date when
    // CS_CONNECTED is handled.
    setConnectionState(CONNECTING, false);
    setConnectionState(CONNECTED, true);
    log->debug("connect to server %s:%d success", address, m_port);
    queueState(MsgConnectionState::CS_CONNECTED);
    receive();
}

// In steps, so that a disconnect does not wait for a server that never answers.
bool MsgMgr_Impl_Android::connectSocket() {
    sockaddr_in server{};
    server.sin_family = AF_INET;
    server.sin_port = htons(m_port);
    server.sin_addr.s_addr = m_address;

    // connect then returns at once with EINPROGRESS, and the waiting is done in the loop below.
    setBlocking(m_socket, false);
    if (connect(m_socket, reinterpret_cast<sockaddr*>(&server), sizeof server) != 0) {
        if (errno != EINPROGRESS && errno != EINTR) {
            m_lastError = errno;
            return false;
        }
        // Each round waits up to 100 ms, so 20 seconds are about 200 rounds, and a stop is noticed
        // within one of them.
        for (int waited = 0; !isReady(m_socket, POLLOUT); waited += WAIT_MILLISECONDS) {
            if (m_stopRequested) return false;
            if (waited < secondsToConnect * 1000) continue;
            m_lastError = ETIMEDOUT;
            return false;
        }
        // A socket becomes writable after a failed attempt as well; only SO_ERROR tells the two
        // apart.
        int error = 0;
        socklen_t size = sizeof error;
        getsockopt(m_socket, SOL_SOCKET, SO_ERROR, &error, &size);
        if (error != 0) {
            m_lastError = error;
            return false;
        }
    }
    // flushSentBuffer relies on a send that waits. Reading asks for MSG_DONTWAIT by itself.
    setBlocking(m_socket, true);
    return !m_stopRequested;
}

void MsgMgr_Impl_Android::receive() {
    auto* log = LogUtil::getInstance();
    char buffer[1024];
    // Never refilled by successful reads: the tenth reset ends the connection, however far apart
    // they were.
    int retries = SOCKET_MAX_RETRY;
    while (!m_stopRequested) {
        const ssize_t length = recv(m_socket, buffer, sizeof buffer, MSG_DONTWAIT);
        if (length > 0) {
            // When decoding reports false, reading ends and the connection counts as lost.
            if (decodeMsg(buffer, static_cast<int>(length))) continue;
            break;
        }
        if (length == 0) {
            log->debug("connection close by peer");
            break;
        }
        const int error = errno;
        if (error == EINTR) continue;
        if (error == EAGAIN || error == EWOULDBLOCK) {
            // The result isn't needed, as the next recv tells what came. Listeners are asked only
            // when a read found nothing.
            isReady(m_socket, POLLIN);
            if (m_stopRequested || !isCloseRequested()) continue;
            shutdown(m_socket, SHUT_RDWR);  // closed by the disconnect that follows
            log->debug("force close socket");
            queueState(MsgConnectionState::CS_FORCED_CLOSE);
            // Leaves without passing the end of the method, so CS_CONNECTION_LOST does not follow
            // the forced close.
            return;
        }
        m_lastError = error;
        log->error("receive message failed: recvLength=%d, errno=%d, errno string=%s", static_cast<int>(length), error,
                   std::generic_category().message(error).c_str());
        if (error != ECONNRESET || --retries <= 0) break;
    }
    if (!m_stopRequested) queueState(MsgConnectionState::CS_CONNECTION_LOST);
}

// The mask is read right after the dispatch, so a listener has to set its bit within the call. It
// starts at 0, which means stay connected.
bool MsgMgr_Impl_Android::isCloseRequested() {
    IMsgMgrEvent event(IMsgMgrEvent::NET_CHECK);
    raiseNetEvent(event);
    return event.checkMask(1);
}

void MsgMgr_Impl_Android::queueState(uint32_t state) { addDispatchMessage(new MsgConnectionState(state)); }
