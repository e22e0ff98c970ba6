/*
 * Feeds the decoder byte streams made by hand and compares the ids of the messages that come out,
 * and in places their fields and log lines. A frame starts with its length and its id, two bytes
 * each with the low byte first, and the length includes these four. A ping behind a doubtful frame
 * shows whether the decoder finds its way to the next one.
 */
#include "net/SlotMsgDecoder.h"

#include <gmock/gmock.h>

#include <memory>

#include "net/MsgUnknown.h"
#include "tests/net/TestMessages.h"
#include "tests/support/LogLines.h"

using testing::ElementsAre;

namespace {

std::string bytes(std::initializer_list<int> values) { return {values.begin(), values.end()}; }

// 9001 is 0x2329.
const std::string COINS = bytes({16, 0, 0x29, 0x23, 1, 2, 0, 0, 0, 0, 0, 0, 5, 0, 0, 0});
// The length 12 is 4 of header and 8 for coins, which leaves nothing for gems.
const std::string COINS_ONLY = bytes({12, 0, 0x29, 0x23, 1, 2, 0, 0, 0, 0, 0, 0});
const std::string PING = bytes({4, 0, 0x2A, 0x23});
const std::string BROKEN = bytes({4, 0, 0x2C, 0x23});

// Hands over the data once and then asks with null and 0 until no message is left, since one call
// returns at most one.
std::vector<std::unique_ptr<IMsg>> decode(SlotMsgDecoder& decoder, const std::string& data) {
    std::vector<std::unique_ptr<IMsg>> messages;
    std::unique_ptr<IMsg> message(decoder.decodeMsg(data.data(), static_cast<int>(data.size())));
    while (message) {
        messages.push_back(std::move(message));
        message.reset(decoder.decodeMsg(nullptr, 0));
    }
    return messages;
}

std::vector<int> idsOf(const std::vector<std::unique_ptr<IMsg>>& messages) {
    std::vector<int> ids;
    for (const auto& message : messages) ids.push_back(message->getMsgId());
    return ids;
}

}  // namespace

TEST(SlotMsgDecoder, CutsTheStreamIntoFramesHoweverItArrives) {
    SlotMsgDecoder decoder;
    const std::string stream = COINS + PING + COINS_ONLY + PING;
    EXPECT_THAT(idsOf(decode(decoder, stream)), ElementsAre(9001, 9002, 9001, 9002));

    std::vector<size_t> arrivedAt;
    for (size_t i = 0; i < stream.size(); ++i) {
        if (!decode(decoder, stream.substr(i, 1)).empty()) arrivedAt.push_back(i + 1);
    }
    // Counts of bytes fed when a message came out, which are the ends of the frames: 16, 16 + 4,
    // 20 + 12 and 32 + 4.
    EXPECT_THAT(arrivedAt, ElementsAre(16, 20, 32, 36));
    EXPECT_EQ(decoder.getRemainSize(), 0);
}

TEST(SlotMsgDecoder, LeavesTheFieldsOfAShortBodyAsTheyWere) {
    LogLines log;
    SlotMsgDecoder decoder;
    const auto messages = decode(decoder, COINS_ONLY + PING);
    ASSERT_THAT(idsOf(messages), ElementsAre(9001, 9002));
    const auto* coins = static_cast<const MsgTestCoins*>(messages[0].get());
    // The bytes 1, 2 read low byte first give 0x201, while gems keeps its default of 7.
    EXPECT_EQ(coins->coins, 0x201);
    EXPECT_EQ(coins->gems, 7);
    EXPECT_TRUE(log.has("error decode message: type=MsgTestCoins, desire size=12, read size=12"));
}

TEST(SlotMsgDecoder, GoesOnBehindFramesItCannotUse) {
    // The last 9002 of each case is the ping sent behind the frame; a frame that yields a message
    // adds its id before it. BROKEN is complete, but its fromStream() refuses it.
    struct {
        std::string frame;
        std::vector<int> ids;
        std::vector<std::string> lines;
    } cases[] = {
        {bytes({14, 0, 0xF4, 0x03, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10}),  // 1012 is nobody's
         {1012, 9002},
         {"unknown message msgId=1012, size=14", "error decode message: type=MsgUnknown, desire size=14, read size=4"}},
        {bytes({6, 0, 0x20, 0x27, 0, 0}), {9002}, {"unknown message msgId=10016, size=6"}},  // the host's alone
        {bytes({8, 0, 1, 0, 3, 0, 0, 0}), {9002}, {"unknown message msgId=1, size=8"}},      // "connected"
        {bytes({6, 0, 0x2A, 0x23, 0, 0}),
         {9002, 9002},
         {"error decode message: type=MsgTestPing, desire size=6, read size=4"}},
        {BROKEN, {9002}, {}},
    };
    for (const auto& c : cases) {
        LogLines log;
        SlotMsgDecoder decoder;
        EXPECT_EQ(idsOf(decode(decoder, c.frame + PING)), c.ids);
        for (const auto& line : c.lines) EXPECT_TRUE(log.has(line)) << line;
    }
}

TEST(SlotMsgDecoder, GivesUpOnALengthThatNoFrameCanHave) {
    for (const int length : {0, 1, 2, 3}) {
        SlotMsgDecoder decoder;
        // A length below the header's 4 leaves no way to tell where the next frame begins, so the
        // ping behind it is lost and even a later one is refused until reset().
        EXPECT_THAT(idsOf(decode(decoder, PING + bytes({length, 0}) + PING)), ElementsAre(9002));
        EXPECT_TRUE(decoder.isBroken());
        EXPECT_THAT(decode(decoder, PING), testing::IsEmpty());
        decoder.reset();
        EXPECT_THAT(idsOf(decode(decoder, PING)), ElementsAre(9002));
    }
}
