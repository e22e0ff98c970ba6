/*
 * Checks both directions of the channel between host and library with a message made up for the
 * purpose. Frames given to receiveHostFrame wait in the queue until dispatchMessageQueue brings
 * them to the handler. In the other direction a substitute for the host catches the frames that
 * sendLocalMessage makes.
 */
#include "proj.android/jni/HostChannel.h"

#include <gmock/gmock.h>

#include "net/Message.h"
#include "platform/ISystemUtil.h"

namespace {

// Nine bytes with an empty list: length 2, id 2, number 4 and count 1, lowest byte first. 10990 is
// 0x2AEE, which gives 0xEE, 0x2A.
struct MsgHostSample : Message<MsgHostSample, 10990> {
    int32_t number = 0;
    std::vector<int32_t> more;

    template <class Wire>
    void body(Wire& wire) {
        wire(number, list<uint8_t>(more));
    }
};
// Runs before the tests. A frame whose id isn't registered is dropped, as the fourth one below
// shows.
const bool registered = registerMessages<MsgHostSample>();

class SampleHandler : public IMsgHandler {
  public:
    bool initialize() override { return subscribe(&SampleHandler::onSample); }
    void terminate() override {}
    bool reset() override { return true; }
    void onSample(MsgHostSample* message) { numbers.push_back(message->number); }

    std::vector<int> numbers;
};

}  // namespace

TEST(HostChannel, QueuesTheMessageOfAFrame) {
    SampleHandler handler;
    handler.initialize();
    const std::vector<uint8_t> frames[] = {
        {9, 0, 0xEE, 0x2A, 1, 0, 0, 0, 0},
        {9, 0, 0xEE, 0x2A, 2, 0, 0, 0, 0, 9, 0, 0xEE, 0x2A, 8, 0, 0, 0, 0},  // what stands behind it is ignored
        {10, 0, 0xEE, 0x2A, 3, 0, 0, 0, 0},                                  // longer than it is
        {9, 0, 0xEF, 0x2A, 4, 0, 0, 0, 0},                                   // unknown
        {9, 0, 0xEE},
    };
    for (const auto& frame : frames) receiveHostFrame(frame.data(), static_cast<int>(frame.size()));
    IMsgMgr::getInstance()->dispatchMessageQueue();
    EXPECT_THAT(handler.numbers, testing::ElementsAre(1, 2));
}

TEST(HostChannel, FramesWhatTheHostGets) {
    std::vector<std::vector<uint8_t>> sent;
    setHostSubstitute([&](const std::vector<uint8_t>& frame) { sent.push_back(frame); });
    MsgHostSample message;
    message.number = 0x01020304;
    EXPECT_TRUE(ISystemUtil::getInstance()->sendLocalMessage(&message));
    message.more.resize(256);  // one more than its count can say
    EXPECT_FALSE(ISystemUtil::getInstance()->sendLocalMessage(&message));
    // The substitute refers to sent, so it must be gone before sent is.
    setHostSubstitute({});
    // Just one frame: of the message with too long a list nothing went out.
    EXPECT_THAT(sent, testing::ElementsAre(std::vector<uint8_t>{9, 0, 0xEE, 0x2A, 4, 3, 2, 1, 0}));
}
