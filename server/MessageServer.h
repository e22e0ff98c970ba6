#pragma once

#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "server/Connection.h"

// Accepts connections on the loopback interface and answers messages; it knows nothing of the game. Answers run on the
// server's own thread, one at a time, and so does nothing else meanwhile: every public method waits for them.
class MessageServer {
  public:
    MessageServer();
    MessageServer(const MessageServer&) = delete;
    MessageServer& operator=(const MessageServer&) = delete;
    ~MessageServer();

    // Opens a port, of the system's choice unless one is named, and returns it; 0 when that fails.
    uint16_t listen(uint16_t port = 0);

    // What happens when a message arrives. A later answer for the same message replaces the one before; an empty one is
    // silence.
    template <class Msg>
    void answer(std::function<void(Connection&, Msg&)> call) {
        const std::lock_guard guard(m_lock);
        m_answers[Msg::ID] = [call](Connection& connection, const std::string& frame) {
            Msg message = decode<Msg>(frame);
            if (call) call(connection, message);
        };
    }
    // Only for the next one of its kind; those after it are answered as before.
    template <class Msg>
    void answerOnce(std::function<void(Connection&, Msg&)> call) {
        const std::lock_guard guard(m_lock);
        m_answers[Msg::ID] = [this, call, before = m_answers[Msg::ID]](Connection& connection,
                                                                       const std::string& frame) {
            m_answers.erase(Msg::ID);
            if (before) m_answers[Msg::ID] = before;
            Msg message = decode<Msg>(frame);
            call(connection, message);
        };
    }
    template <class Msg>
    void ignore() {
        answer<Msg>(nullptr);
    }
    // Called with every new connection, before it says anything.
    void onConnect(std::function<void(Connection&)> call);

    // To the client that connected last, from any thread. False when there is none.
    bool withClient(const std::function<void(Connection&)>& call);
    bool send(IMsg&& message) {
        return withClient([&](Connection& client) { client.send(message); });
    }

    void forEachClient(const std::function<void(Connection&)>& call);

    // A slow line: whatever is sent waits, and arrives together when this is switched off.
    void holdAnswers(bool hold);
    // Answers what has arrived before it returns. The result is how many bytes the last client has been sent on this
    // port; nothing when there is no such client.
    std::optional<uint64_t> catchUp(uint16_t port);

    // What clients have sent, oldest first: the messages of one kind, or all frames as they came.
    template <class Msg>
    std::vector<Msg> received() const {
        std::vector<Msg> messages;
        for (const std::string& frame : receivedFrames()) {
            if (idOf(frame) == Msg::ID) messages.push_back(decode<Msg>(frame));
        }
        return messages;
    }
    std::vector<std::string> receivedFrames() const;
    // Waits until so many messages of this kind have come.
    template <class Msg>
    bool waitFor(size_t count = 1, std::chrono::milliseconds patience = std::chrono::seconds(60)) const {
        return waitForFrames(Msg::ID, count, patience);
    }
    void forgetReceived();

    // What the answers work on may be read and changed under this lock.
    std::unique_lock<std::recursive_mutex> lock() const { return std::unique_lock(m_lock); }

    void stop();  // before what the answers work on is destroyed

  private:
    struct Listener {
        int socket;
        uint16_t port;
    };

    template <class Msg>
    static Msg decode(const std::string& frame) {
        Msg message;
        StreamReader reader(frame.data() + 4, static_cast<int>(frame.size()) - 4);
        message.fromStream(&reader);
        return message;
    }
    static uint16_t idOf(const std::string& frame);

    bool waitForFrames(uint16_t id, size_t count, std::chrono::milliseconds patience) const;
    void run();
    void wake();
    void accept(const Listener& listener);
    bool serve(Connection& connection);

    mutable std::recursive_mutex m_lock;
    mutable std::condition_variable_any m_arrived;
    std::map<uint16_t, std::function<void(Connection&, const std::string&)>> m_answers;
    std::function<void(Connection&)> m_onConnect;
    std::vector<Listener> m_listeners;
    std::vector<std::unique_ptr<Connection>> m_connections;
    std::deque<std::string> m_frames;
    bool m_holding = false;
    bool m_ending = false;
    int m_wake;
    std::thread m_thread;
};
