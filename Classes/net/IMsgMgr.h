#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "net/IMsgDecoder.h"
#include "net/IMsgHandler.h"
#include "net/ScheduleProxy.h"
#include "utils/StreamWriter.h"

class IMsg;
struct MsgConnectionState;

// Raised on the network thread while it waits: a listener that wants the connection closed sets mask bit 1.
class IMsgMgrEvent : public IEvent {
  public:
    static constexpr const char* NET_CHECK = "NET_CHECK";  // that thread may still read it as the process ends

    using IEvent::IEvent;
    bool setMask(uint32_t bits, bool on);
    bool checkMask(uint32_t bits) const { return (m_mask & bits) == bits; }

  private:
    uint32_t m_mask = 0;
};

// The connection to the game server and the queue of everything that arrived, from the server, the host and the
// download threads. One for the process; exists before main, because message classes register while static data is set
// up, and is never destroyed, because handlers unsubscribe when the process ends.
class IMsgMgr : public IMsgHandler {
  public:
    enum CONNECTION_BITS : uint32_t { CONNECTED = 1, CONNECTING = 2 };
    using CREATE_FUNC = IMsg* (*)();

    static IMsgMgr* getInstance();

    bool initialize() override;
    void terminate() override;
    bool reset() override;
    virtual bool connectToServer(const char* address, uint16_t port) = 0;
    virtual bool connectToServer(uint32_t address, uint16_t port) = 0;
    virtual void disconnect() = 0;
    virtual bool flushSentBuffer() = 0;

    bool addMsgFuncCreator(uint16_t id, CREATE_FUNC create);
    CREATE_FUNC findMsgFuncCreator(uint16_t id) const;
    IMsg* createMessage(uint16_t id) const;

    // One subscription a handler and id. IMsgHandler::subscribe is the pleasant way here.
    bool subscribeMessage(uint16_t id, IMsgHandler* handler, std::function<void(IMsg*)> call);
    bool unsubscribeMessage(uint16_t id, IMsgHandler* handler);
    bool unsubscribeMessage(IMsgHandler* handler);

    // The message stays the caller's.
    bool sendMessage(IMsg* message);
    bool sendMessage(IMsg&& message) { return sendMessage(&message); }
    bool decodeMsg(const void* data, int size);
    void addDispatchMessage(IMsg* message);  // the queue owns it from now on
    void dispatchMessageQueue();

    template <class Listener>
    void registerNetEvent(const std::string& eventId, Listener* listener, void (Listener::*method)(IEvent&)) {
        m_netEvents.registerEvent(eventId, listener, method);
    }

    bool isConnected() const { return checkConnectionState(CONNECTED); }
    bool isConnecting() const { return checkConnectionState(CONNECTING); }
    bool checkConnectionState(uint32_t bits) const;
    bool setConnectionState(uint32_t bits, bool on);
    int getLastError() const { return m_lastError; }  // the system's number for the last socket call that failed
    // Of this connection. Their messages are in the queue.
    uint64_t getReceivedBytes() const { return m_receivedBytes; }

  protected:
    IMsgMgr();
    ~IMsgMgr() override;

    // A state of the old connection must not be taken for one of the next.
    void dropConnectionStates();
    void raiseNetEvent(IMsgMgrEvent& event) { m_netEvents.dispatchEvent(event); }

    std::unique_ptr<IMsgDecoder> m_decoder;
    StreamWriter m_sentBuffer;  // framed, not yet accepted by the socket
    std::atomic<int> m_lastError{0};
    std::atomic<uint64_t> m_receivedBytes{0};

  private:
    struct SUBSCRIBE_INFO_tag {
        LivePtr<IMsgHandler> handler;
        std::function<void(IMsg*)> call;
    };
    using Subscribers = std::vector<SUBSCRIBE_INFO_tag>;

    void onSchedule(IEvent& event) { dispatchMessageQueue(); }
    bool onConnectionState(MsgConnectionState* message);
    std::unique_ptr<IMsg> takeMessage();

    std::atomic<uint32_t> m_connectionState{0};
    std::map<uint16_t, CREATE_FUNC> m_creators;
    std::map<uint16_t, std::shared_ptr<const Subscribers>> m_subscribers;  // a list is replaced, never changed
    std::deque<std::unique_ptr<IMsg>> m_queue;                             // under the queue lock
    unsigned m_resets = 0;
    StreamWriter m_frame;
    engine::RefPtr<ScheduleProxy> m_schedule;
    IEventDispatcher m_netEvents;
};
