/*
 * Runs one thread that polls an event descriptor, the listening sockets and the connections, cuts
 * what arrives into frames, keeps these and calls the answer registered for their id. Public
 * methods work on the same state under one recursive lock, which the thread lets go while it
 * polls. The lock is recursive so that an answer can call those methods itself. Whoever changes
 * what the thread must look at has to wake it, or it sleeps on with its old list.
 */
#include "server/MessageServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>

namespace {

// Enough for any test; a server that plays for days must not grow.
constexpr size_t KEPT_FRAMES = 10000;

}  // namespace

// The thread starts at once and uses the other members, so m_thread has to stay the last one in
// the class.
MessageServer::MessageServer() : m_wake(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)), m_thread([this] { run(); }) {}

MessageServer::~MessageServer() { stop(); }

// A second call finds the thread joined and returns, which lets the destructor follow an explicit
// stop. Not for use in an answer: the thread can't join itself.
void MessageServer::stop() {
    if (!m_thread.joinable()) return;
    {
        // The guard ends before the join, because run() needs the lock to see m_ending and finish.
        const auto guard = lock();
        m_ending = true;
    }
    wake();
    m_thread.join();
    for (const Listener& listener : m_listeners) close(listener.socket);
    close(m_wake);
}

uint16_t MessageServer::listen(uint16_t port) {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const int reuse = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &reuse, sizeof reuse);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // getsockname writes the port into the address, which is how a port of the system's choice (0
    // asked for) becomes known.
    if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(socket, 16) != 0 ||
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
        close(socket);
        return 0;
    }
    const auto guard = lock();
    m_listeners.push_back({socket, ntohs(address.sin_port)});
    wake();
    return m_listeners.back().port;
}

void MessageServer::onConnect(std::function<void(Connection&)> call) {
    const auto guard = lock();
    m_onConnect = std::move(call);
}

// The call runs on the caller's thread with the lock held, so the connection can't be removed
// under it.
bool MessageServer::withClient(const std::function<void(Connection&)>& call) {
    const auto guard = lock();
    if (m_connections.empty()) return false;
    call(*m_connections.back());
    return true;
}

void MessageServer::forEachClient(const std::function<void(Connection&)>& call) {
    const auto guard = lock();
    for (const auto& connection : m_connections) call(*connection);
}

void MessageServer::holdAnswers(bool hold) {
    const auto guard = lock();
    // Remembered as well as passed on, so that accept() can put later connections on hold too.
    m_holding = hold;
    for (const auto& connection : m_connections) connection->hold(hold);
}

std::optional<uint64_t> MessageServer::catchUp(uint16_t port) {
    const auto guard = lock();
    if (m_connections.empty() || m_connections.back()->getPort() != port) return {};
    Connection& client = *m_connections.back();
    pollfd waiting{client.m_socket, POLLIN, 0};
    // Serves on the caller's thread, without waiting, until nothing is left to read. An ended
    // connection stays readable, so the loop has to leave when serve says so; removing it is left
    // to run().
    while (poll(&waiting, 1, 0) > 0) {
        if (!serve(client)) return {};
    }
    return client.m_sentBytes;
}

std::vector<std::string> MessageServer::receivedFrames() const {
    const auto guard = lock();
    return {m_frames.begin(), m_frames.end()};
}

void MessageServer::forgetReceived() {
    const auto guard = lock();
    m_frames.clear();
}

uint16_t MessageServer::idOf(const std::string& frame) {
    uint16_t id = 0;
    // The id is in bytes 2 and 3, in the machine's own byte order. Copied, because the place need
    // not be aligned for a uint16_t.
    std::memcpy(&id, frame.data() + 2, sizeof id);
    return id;
}

// Frames that came before the call count too, unless they were forgotten or pushed out. Don't call
// it with the lock already held: the wait gives up one level of it only, so the server's thread
// could add nothing.
bool MessageServer::waitForFrames(uint16_t id, size_t count, std::chrono::milliseconds patience) const {
    auto guard = lock();
    return m_arrived.wait_for(guard, patience, [&] {
        return static_cast<size_t>(std::count_if(m_frames.begin(), m_frames.end(),
                                                 [&](const std::string& frame) { return idOf(frame) == id; })) >= count;
    });
}

void MessageServer::wake() {
    const uint64_t one = 1;
    [[maybe_unused]] const ssize_t written = write(m_wake, &one, sizeof one);
}

void MessageServer::run() {
    auto guard = lock();
    while (!m_ending) {
        // Built anew each round: the event descriptor at 0, then the listeners, then the
        // connections from firstConnection on. The loops below rely on this order.
        std::vector<pollfd> waiting{{m_wake, POLLIN, 0}};
        for (const Listener& listener : m_listeners) waiting.push_back({listener.socket, POLLIN, 0});
        const size_t firstConnection = waiting.size();
        for (const auto& connection : m_connections) waiting.push_back({connection->m_socket, POLLIN, 0});
        guard.unlock();
        poll(waiting.data(), waiting.size(), -1);
        guard.lock();

        // Reading sets the counter back to 0, however many wakes it holds; otherwise poll would
        // return at once every time.
        uint64_t wakes = 0;
        if (waiting[0].revents) [[maybe_unused]]
            const ssize_t count = read(m_wake, &wakes, sizeof wakes);
        // Only this thread adds and removes connections, so the two lists still match.
        std::vector<const Connection*> ended;
        for (size_t i = firstConnection; i < waiting.size(); ++i) {
            Connection& connection = *m_connections[i - firstConnection];
            if (waiting[i].revents && !serve(connection)) ended.push_back(&connection);
        }
        // Removed only after the loop, since erasing inside it would shift the connections against
        // their places in waiting.
        std::erase_if(m_connections, [&](const auto& connection) {
            return std::find(ended.begin(), ended.end(), connection.get()) != ended.end();
        });
        // listen() may have added listeners during the poll, but only at the end, so i - 1 still
        // means the same one. The new ones get their turn in the next round.
        for (size_t i = 1; i < firstConnection; ++i) {
            if (waiting[i].revents) accept(m_listeners[i - 1]);
        }
    }
    m_connections.clear();
}

void MessageServer::accept(const Listener& listener) {
    const int socket = accept4(listener.socket, nullptr, nullptr, SOCK_CLOEXEC);
    if (socket < 0) return;
    const int atOnce = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    m_connections.push_back(std::make_unique<Connection>(socket, listener.port));
    // Before m_onConnect, so that a greeting sent from there is held as well.
    m_connections.back()->hold(m_holding);
    if (m_onConnect) m_onConnect(*m_connections.back());
}

bool MessageServer::serve(Connection& connection) {
    // Reads once and then answers every frame that is complete, even when the connection has
    // ended, so last messages aren't lost. The caller learns of the end only afterwards.
    const bool open = connection.receive();
    for (std::string frame = connection.takeFrame(); !frame.empty(); frame = connection.takeFrame()) {
        m_frames.push_back(frame);
        // The oldest frame goes, so no more than KEPT_FRAMES are ever there to be counted or
        // returned.
        if (m_frames.size() > KEPT_FRAMES) m_frames.pop_front();
        m_arrived.notify_all();
        const auto answer = m_answers.find(idOf(frame));
        if (answer == m_answers.end()) continue;
        const auto call = answer->second;  // it may replace itself
        call(connection, frame);
    }
    return open;
}
