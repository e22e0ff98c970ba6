/*
 * Turns a stream of bytes into messages. append() collects what arrived, decodeMsg() cuts off
 * whole frames, and decodeFrame() builds a message through the manager's creators. A call returns
 * at most one message and keeps the remaining bytes, so a further call without data yields the
 * next one, until null.
 */
#include "net/SlotMsgDecoder.h"

#include <cstring>
#include <memory>
#include <vector>

#include "net/IMsgMgr.h"
#include "net/MsgConnectionState.h"
#include "net/MsgUnknown.h"
#include "platform/LogUtil.h"

namespace {

constexpr int HEADER_SIZE = 4;

// What the host and the game's own network thread say: a server must not speak in their name.
bool isFromServer(uint16_t id) { return id != MsgConnectionState::ID && id < SlotMsgDecoder::FIRST_HOST_ID; }

}  // namespace

IMsg* SlotMsgDecoder::decodeMsg(const void* data, int size) {
    if (m_broken) return nullptr;
    append(data, size);
    while (getRemainSize() >= 2) {
        uint16_t length = 0;
        std::memcpy(&length, getRemainBuffer(), sizeof length);
        // The length includes the header. A smaller one hides where the next frame starts, and 0
        // would keep this loop on the same spot.
        if (length < HEADER_SIZE) {
            LogUtil::getInstance()->error("a frame can not have a length of %d", length);
            reset();
            // Set after reset(), which clears it. Further data is ignored until the next reset.
            m_broken = true;
            return nullptr;
        }
        // With a length of 10 and only 7 bytes here, nothing is consumed and the next call tries
        // again.
        if (getRemainSize() < length) return nullptr;
        const uint8_t* frame = getRemainBuffer();
        // Consumed before decoding, so that a frame without a message is passed over and the loop
        // goes on.
        m_consumed += length;
        if (IMsg* message = decodeFrame(frame, length)) return message;
    }
    return nullptr;
}

void SlotMsgDecoder::reset() {
    m_pending.reset();
    m_consumed = 0;
    m_broken = false;
}

void SlotMsgDecoder::append(const void* data, int size) {
    if (!data || size <= 0) return;
    // Moves the unread bytes to the front, by way of a copy because they lie in the buffer being
    // reset.
    if (m_consumed > 0) {
        const std::vector<uint8_t> rest(getRemainBuffer(), getRemainBuffer() + getRemainSize());
        m_pending.reset();
        m_consumed = 0;
        m_pending.write(rest.data(), static_cast<int>(rest.size()));
    }
    m_pending.write(data, size);
}

IMsg* SlotMsgDecoder::decodeFrame(const uint8_t* frame, uint16_t length) const {
    auto* log = LogUtil::getInstance();
    // The frame's end is the reader's end: a short body must not take its last fields from the next frame.
    StreamReader reader(frame, length);
    uint16_t id = 0;
    reader.skip(sizeof length);
    reader.read(&id, sizeof id);

    std::unique_ptr<IMsg> message(isFromServer(id) ? IMsgMgr::getInstance()->createMessage(id) : nullptr);
    if (message) {
        if (!message->fromStream(&reader)) return nullptr;
        log->debug("receive message: type=%s, size=%d", message->getRtti()->getClsName().c_str(), length);
    } else {
        log->error("unknown message msgId=%d, size=%d", id, length);
        // An unregistered id such as 500 becomes a MsgUnknown; id 1 and those from 10000 on are
        // dropped.
        if (!isFromServer(id)) return nullptr;
        message = std::make_unique<MsgUnknown>(id);
    }
    // A mismatch is only logged, and the message is delivered with what was read.
    if (reader.getPosition() != length || reader.hasFailed()) {
        log->error("error decode message: type=%s, desire size=%d, read size=%d",
                   message->getRtti()->getClsName().c_str(), length, reader.getPosition());
    }
    return message.release();
}
