/*
 * Carries frames between the Java host and the message manager. An array from Java is copied,
 * decoded into a message and queued; one entry point leaves it in the queue, the other also
 * dispatches the queue. Outgoing frames go to a static Java method, or to the substitute while one
 * is set.
 */
#include "HostChannel.h"

#include <jni.h>

#include <memory>

#include "engine/jni/Jvm.h"
#include "net/IMsg.h"
#include "net/IMsgMgr.h"
#include "platform/IUiInterface.h"
#include "platform/LogUtil.h"

namespace {

std::function<void(const std::vector<uint8_t>&)> hostSubstitute;

// Unlike a frame of the server, one that can't be read is dropped. What stands behind the body is ignored.
std::unique_ptr<IMsg> decodeHostFrame(const void* bytes, int size) {
    if (!bytes || size < 1) return nullptr;
    StreamReader reader(bytes, size);
    uint16_t length = 0;
    uint16_t id = 0;
    // The length counts its own two bytes, the two of the id and the body. A body of 3 bytes makes
    // 7: an array of 6 is dropped, one of 9 is read.
    if (!reader.read(&length, sizeof length) || length > size || !reader.read(&id, sizeof id)) return nullptr;

    auto* log = LogUtil::getInstance();
    std::unique_ptr<IMsg> message(IMsgMgr::getInstance()->createMessage(id));
    if (!message) {
        log->debug("unknown local message msgId=%d, size=%d", id, length);
        return nullptr;
    }
    const std::string& name = message->getRtti()->getClsName();
    if (!message->fromStream(&reader)) {
        log->debug("parse local message failed, type=%s, id=%d", name.c_str(), id);
        return nullptr;
    }
    log->debug("receive local message: type=%s, size=%d", name.c_str(), length);
    return message;
}

void receive(JNIEnv* env, jbyteArray data) {
    const std::vector<uint8_t> bytes = engine::Jvm::toBytes(env, data);
    receiveHostFrame(bytes.data(), static_cast<int>(bytes.size()));
}

}  // namespace

void sendDataToJava(int size, const void* bytes) {
    if (hostSubstitute) {
        const auto* begin = static_cast<const uint8_t*>(bytes);
        // The bytes are copied into a vector that lives only for this call.
        hostSubstitute({begin, begin + size});
        return;
    }
    engine::Jvm::callStatic("com/orv/quova/reelsharbor/msgs/MsgMgr", "sendDataToJava", bytes, size);
}

void sendGameIdToJava(const std::string& gameId) {
    engine::Jvm::callStatic("com/orv/quova/reelsharbor/HandlerMisc", "sendGameIdToJava", gameId);
}

void receiveHostFrame(const void* bytes, int size) {
    if (!bytes || size == 0) ASSERT_ERROR();
    std::unique_ptr<IMsg> message = decodeHostFrame(bytes, size);
    if (!message) return;
    LogUtil::getInstance()->debug("recvLocalMessage %s", message->getRtti()->getClsName().c_str());
    // Ownership leaves with release, so the message mustn't be touched after this line.
    IMsgMgr::getInstance()->addDispatchMessage(message.release());
}

void setHostSubstitute(std::function<void(const std::vector<uint8_t>&)> receiver) {
    hostSubstitute = std::move(receiver);
}

extern "C" {

JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_sendDataToCpp(JNIEnv* env, jclass, jbyteArray data) {
    receive(env, data);
}

// Only from the thread that draws: the handlers run at once.
JNIEXPORT void Java_com_orv_quova_reelsharbor_DataLayer_invokeMsg(JNIEnv* env, jclass, jbyteArray data) {
    // A frame that is dropped here doesn't stop the dispatch below, which still runs what was
    // queued before.
    receive(env, data);
    IMsgMgr::getInstance()->dispatchMessageQueue();
}
}
