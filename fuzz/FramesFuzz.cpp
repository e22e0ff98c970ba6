// Whatever a server sends: no byte may harm the client, and it must not matter in which pieces the bytes arrive.
#include <cstdlib>
#include <memory>
#include <string>

#include "engine/base/Log.h"
#include "net/IMsg.h"
#include "net/SlotMsgDecoder.h"

namespace {

void take(SlotMsgDecoder& decoder, const uint8_t* data, int size, std::string& written) {
    std::unique_ptr<IMsg> message(decoder.decodeMsg(data, size));
    while (message) {
        StreamWriter body;
        const bool complete = message->toStream(&body);
        written += std::to_string(message->getMsgId()) + (complete ? "+" : "-");
        written.append(reinterpret_cast<const char*>(body.getBuffer()), body.getBufferSize());
        message.reset(decoder.decodeMsg(nullptr, 0));
    }
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
    engine::setLogThreshold(static_cast<engine::LogPriority>(3));  // above all lines: writing them takes the time
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const int length = static_cast<int>(size);
    SlotMsgDecoder whole;
    std::string atOnce;
    take(whole, data, length, atOnce);

    SlotMsgDecoder pieces;
    std::string bitByBit;
    const int step = length > 0 ? data[length - 1] % 16 + 1 : 1;
    for (int i = 0; i < length; i += step) take(pieces, data + i, std::min(step, length - i), bitByBit);

    if (atOnce != bitByBit || whole.isBroken() != pieces.isBroken()) std::abort();
    return 0;
}
