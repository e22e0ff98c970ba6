/*
 * Carries messages between the connection and their handlers. sendMessage() packs a message into a
 * frame and flushes it; decodeMsg() turns received bytes into messages and queues them, and
 * dispatchMessageQueue() takes them out one by one for the subscribers of their id. The queue is
 * guarded by a lock that is never held while handlers run. Subscriber lists are replaced, not
 * changed, so that handlers may subscribe and leave during a call.
 */
#include "net/IMsgMgr.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <mutex>

#include "net/ITrafficObserver.h"
#include "net/MsgConnectionState.h"
#include "net/MsgMgr_Impl_Android.h"
#include "net/SlotMsgDecoder.h"
#include "platform/IMutex.h"
#include "platform/LogUtil.h"

namespace {

constexpr float DISPATCH_INTERVAL = 0.2f;

IMutex& queueLock() {
    static IMutex* lock = IMutex::createIMutex();
    return *lock;
}

}  // namespace

bool IMsgMgrEvent::setMask(uint32_t bits, bool on) {
    const uint32_t before = m_mask;
    m_mask = on ? m_mask | bits : m_mask & ~bits;
    return m_mask != before;
}

// Never deleted, so a handler destroyed late can still unsubscribe from its destructor.
IMsgMgr* IMsgMgr::getInstance() {
    static IMsgMgr* instance = new MsgMgr_Impl_Android;
    return instance;
}

IMsgMgr::IMsgMgr() = default;
IMsgMgr::~IMsgMgr() = default;

bool IMsgMgr::initialize() {
    m_sentBuffer.reset();
    m_decoder = std::make_unique<SlotMsgDecoder>();
    if (!m_schedule) m_schedule = engine::make<ScheduleProxy>();
    m_schedule->scheduleUpdate(DISPATCH_INTERVAL, this, &IMsgMgr::onSchedule);
    // The manager is a subscriber like the others. Initializing twice doesn't double it, because
    // subscribeMessage() refuses a handler that the id already has.
    subscribe(&IMsgMgr::onConnectionState);
    return true;
}

void IMsgMgr::terminate() {
    if (m_schedule) m_schedule->unscheduleUpdate();
    disconnect();
    m_decoder.reset();
    m_subscribers.clear();  // whoever starts again subscribes again
}

bool IMsgMgr::reset() {
    disconnect();
    // A handler may call this in the middle of a dispatch. The new count stops the current message
    // from reaching further subscribers, and the loop below empties the queue.
    ++m_resets;
    while (takeMessage()) {
    }
    return true;
}

bool IMsgMgr::addMsgFuncCreator(uint16_t id, CREATE_FUNC create) {
    // The first creator for an id stays; emplace doesn't overwrite.
    if (m_creators.emplace(id, create).second) return true;
    LogUtil::getInstance()->debug("duplicate add message func creator %d", id);
    return false;
}

IMsgMgr::CREATE_FUNC IMsgMgr::findMsgFuncCreator(uint16_t id) const {
    const auto found = m_creators.find(id);
    return found == m_creators.end() ? nullptr : found->second;
}

IMsg* IMsgMgr::createMessage(uint16_t id) const {
    const CREATE_FUNC create = findMsgFuncCreator(id);
    return create ? create() : nullptr;
}

// Works on a copy and then swaps it in, since dispatchMessageQueue() may be walking the old list.
// A handler can hold one subscription for each id; a second is refused.
bool IMsgMgr::subscribeMessage(uint16_t id, IMsgHandler* handler, std::function<void(IMsg*)> call) {
    if (!handler || !call) return false;
    auto& current = m_subscribers[id];
    auto subscribers = current ? std::make_shared<Subscribers>(*current) : std::make_shared<Subscribers>();
    if (std::any_of(subscribers->begin(), subscribers->end(),
                    [&](const auto& subscriber) { return subscriber.handler == handler; })) {
        return false;
    }
    subscribers->push_back({handler, std::move(call)});
    current = std::move(subscribers);
    return true;
}

bool IMsgMgr::unsubscribeMessage(uint16_t id, IMsgHandler* handler) {
    const auto found = m_subscribers.find(id);
    if (found == m_subscribers.end()) return false;
    auto rest = std::make_shared<Subscribers>(*found->second);
    if (std::erase_if(*rest, [&](const auto& subscriber) { return subscriber.handler == handler; }) == 0) return false;
    found->second = std::move(rest);
    return true;
}

bool IMsgMgr::unsubscribeMessage(IMsgHandler* handler) {
    if (!handler) return false;
    // Safe to do while walking the map: the inner call replaces a list, possibly with an empty
    // one, but never erases the entry.
    for (const auto& [id, subscribers] : m_subscribers) unsubscribeMessage(id, handler);
    return true;
}

bool IMsgMgr::sendMessage(IMsg* message) {
    if (!message) return false;
    auto* log = LogUtil::getInstance();
    const char* name = message->getRtti()->getClsName().c_str();

    const uint16_t id = message->getMsgId();
    // Built apart from m_sentBuffer, so a message that fails halfway leaves no partial frame among
    // the bytes to send.
    m_frame.reset();
    m_frame.write(&id, sizeof id);
    if (!message->toStream(&m_frame)) {
        log->debug("%s::toStream failed", name);
        return false;
    }
    // The length counts itself: a body of 10 bytes makes 12 with the id and is sent as 14. A
    // 16-bit length thus allows bodies of up to 65531 bytes.
    const int size = m_frame.getBufferSize() + static_cast<int>(sizeof(uint16_t));
    if (size > std::numeric_limits<uint16_t>::max()) {
        log->error("%s is too large for a frame: size=%d", name, size);
        return false;
    }
    const auto length = static_cast<uint16_t>(size);
    m_sentBuffer.write(&length, sizeof length);
    m_sentBuffer.write(m_frame.getBuffer(), m_frame.getBufferSize());
    // Told before the flush, so the observer also hears of messages whose sending then fails.
    if (ITrafficObserver::current) ITrafficObserver::current->onSent(id);
    if (!flushSentBuffer()) {
        log->debug("send message %s failed, errorNo=%d", name, m_lastError.load());
        return false;
    }
    log->debug("message sent: %s", name);
    return true;
}

bool IMsgMgr::decodeMsg(const void* data, int size) {
    if (!m_decoder) {
        LogUtil::getInstance()->error("can not decode the data, no message decoder set");
        return false;
    }
    // One read may hold several frames. The first call hands over the bytes, the next ones only
    // ask for what the decoder can still make of them.
    IMsg* message = m_decoder->decodeMsg(data, size);
    while (message) {
        addDispatchMessage(message);
        message = m_decoder->decodeMsg(nullptr, 0);
    }
    m_receivedBytes += static_cast<uint64_t>(size);
    // Messages decoded before the stream broke are already queued and stay there.
    return !m_decoder->isBroken();
}

void IMsgMgr::addDispatchMessage(IMsg* message) {
    if (!message) return;
    std::lock_guard guard(queueLock());
    m_queue.emplace_back(message);
}

// Holds the lock only to take one message out. Handlers then run without it and may queue or drain
// messages themselves.
std::unique_ptr<IMsg> IMsgMgr::takeMessage() {
    std::lock_guard guard(queueLock());
    if (m_queue.empty()) return nullptr;
    auto message = std::move(m_queue.front());
    m_queue.pop_front();
    return message;
}

void IMsgMgr::dispatchMessageQueue() {
    // Runs until the queue is empty, including what is added meanwhile. Each message is deleted
    // after its subscribers were called, so a handler must not keep the pointer.
    while (const auto message = takeMessage()) {
        if (ITrafficObserver::current) ITrafficObserver::current->onArrived(*message);
        const auto found = m_subscribers.find(message->getMsgId());
        if (found == m_subscribers.end()) continue;
        // Who subscribes or leaves during the calls does so from the next message on; who died is not called.
        const auto subscribers = found->second;
        const unsigned resets = m_resets;
        for (const auto& subscriber : *subscribers) {
            if (subscriber.handler) subscriber.call(message.get());
            if (resets != m_resets) break;  // the game began anew, and this message belongs to the one before
        }
    }
}

void IMsgMgr::dropConnectionStates() {
    std::deque<std::unique_ptr<IMsg>> dropped;  // deleted after the lock is free
    std::lock_guard guard(queueLock());
    // Messages to keep go to the front in their old order; the rest are moved out before the
    // erase, which then only removes empty pointers.
    const auto first = std::stable_partition(m_queue.begin(), m_queue.end(), [](const auto& message) {
        return message->getMsgId() != MsgConnectionState::ID;
    });
    std::move(first, m_queue.end(), std::back_inserter(dropped));
    m_queue.erase(first, m_queue.end());
}

bool IMsgMgr::onConnectionState(MsgConnectionState* message) {
    const uint32_t state = message->getState();
    if (state == MsgConnectionState::CS_CONNECT_FAILED || state == MsgConnectionState::CS_CONNECTION_LOST) disconnect();
    return true;
}

// True only if all the bits are set: with state 5, asking for 4 succeeds and asking for 6 fails.
bool IMsgMgr::checkConnectionState(uint32_t bits) const { return (m_connectionState & bits) == bits; }

// Tells whether this call changed anything. The old value comes from the same atomic step, so of
// two threads setting the same bit only one gets true.
bool IMsgMgr::setConnectionState(uint32_t bits, bool on) {
    const uint32_t before = on ? m_connectionState.fetch_or(bits) : m_connectionState.fetch_and(~bits);
    return (on ? before | bits : before & ~bits) != before;
}
