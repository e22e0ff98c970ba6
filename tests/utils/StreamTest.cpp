/*
 * Checks the byte streams in memory: a reader over a fixed block, a writer that grows, and
 * ByteArray, which reads and writes at one shared position. Requests that do not fit have to fail
 * without moving the position or touching the target. ByteArray grows when values are written past
 * its end, but its position cannot be set outside the buffer. The last test passes bytes from a
 * reader through a ByteArray into a writer.
 */
#include <gmock/gmock.h>

#include <cstring>
#include <numeric>

#include "utils/ByteArray.h"
#include "utils/StreamReader.h"
#include "utils/StreamWriter.h"

TEST(StreamReader, StaysWhereItIsWhenTheBlockIsTooShort) {
    const uint8_t block[10] = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
    uint8_t target[4] = {};
    StreamReader reader(block, 10);
    EXPECT_TRUE(reader.skip(8));
    // Two bytes are left at position 8. The larger count would overflow an int if it were added to
    // the position.
    for (const int count : {4, 0x7FFFFFFF}) {
        EXPECT_FALSE(reader.read(target, count));
        EXPECT_FALSE(reader.skip(count));
    }
    EXPECT_EQ(target[0], 0);
    EXPECT_EQ(reader.getPosition(), 8);
    EXPECT_EQ(reader.getSize(), 2);
    // A null target fails even for zero bytes, while a real one succeeds.
    EXPECT_FALSE(reader.read(nullptr, 0));
    EXPECT_TRUE(reader.read(target, 0));
    EXPECT_TRUE(reader.read(target, 2));
    EXPECT_EQ(target[1], 9);
    EXPECT_EQ(reader.getSize(), 0);
    // Skipping backwards stops at the start of the block.
    reader.skip(-100);
    EXPECT_EQ(reader.getPosition(), 0);
}

TEST(StreamWriter, GrowsAndBeginsAnew) {
    std::vector<uint8_t> bytes(200);
    std::iota(bytes.begin(), bytes.end(), uint8_t{0});
    StreamWriter writer;
    EXPECT_EQ(writer.getBufferSize(), 0);
    EXPECT_FALSE(writer.write(nullptr, 1));
    writer.write(bytes.data(), 100);
    writer.write(bytes.data() + 100, 100);
    ASSERT_EQ(writer.getBufferSize(), 200);
    EXPECT_EQ(std::memcmp(writer.getBuffer(), bytes.data(), 200), 0);
    writer.reset();
    writer.write("x", 1);
    EXPECT_EQ(writer.getBufferSize(), 1);
    EXPECT_EQ(writer.getBuffer()[0], 'x');
}

TEST(ByteArray, WritesAndReadsValuesAtOnePosition) {
    ByteArray array(4);
    array.writeInt(1);
    array.writeInt(2);
    EXPECT_EQ(array.getCapacity(), 8);
    array.writeShort(-1);
    array.writeInt64(-5);
    array.writeString("ab");
    // 4 + 4 + 2 + 8 bytes for the numbers and 3 for "ab" with its closing zero.
    EXPECT_EQ(array.getSize(), 21);
    EXPECT_TRUE(array.setPosition(0));
    EXPECT_EQ(array.readInt(), 1);
    EXPECT_EQ(array.readUInt(), 2U);
    int16_t peeked = 0;
    array.readBuffer(&peeked, 2);
    EXPECT_EQ(peeked, -1);
    // readBuffer left the position alone, so the same two bytes are read again, now without a
    // sign.
    EXPECT_EQ(array.readUshort(), 65535);
    EXPECT_EQ(array.readInt64(), -5);
    const int text = array.getPosition();
    EXPECT_EQ(array.readString(), "ab");
    array.setPosition(text);
    // With a length given, the zero is part of the result instead of its end.
    EXPECT_EQ(array.readString(3), std::string("ab\0", 3));

    ByteArray copy;
    // The copy takes over the position but has bytes of its own: the -1 written into the original
    // below does not reach it.
    copy = array;
    array.setPosition(0);
    array.writeChar(-1);
    EXPECT_EQ(copy.getPosition(), 21);
    copy.setPosition(0);
    EXPECT_EQ(copy.readChar(), 1);
    array.setPosition(0);
    EXPECT_EQ(array.readChar(), 255);
    EXPECT_EQ(array.getSize(), 21);
}

TEST(ByteArray, ChangesItsCapacity) {
    ByteArray array;
    array.writeChar(1);
    EXPECT_EQ(array.getCapacity(), 1);
    EXPECT_TRUE(array.expand(5));
    // The capacity is 5 already, so there is nothing to expand.
    EXPECT_FALSE(array.expand(5));
    EXPECT_EQ(array.getPosition(), 1);
    EXPECT_TRUE(array.memSet(7, 5));
    array.setPosition(3);
    // Setting the capacity also moves the position back to the start.
    array.setCapcity(5);
    EXPECT_EQ(array.getPosition(), 0);
    EXPECT_EQ(array.getSize(), 5);
    array.setCapcity(2);
    EXPECT_EQ(array.getSize(), 2);
    EXPECT_EQ(array.readShort(), 0x0707);
    array.setCapcity(0);
    EXPECT_EQ(array.getSize(), 0);
}

TEST(ByteArray, NothingLeavesTheBuffer) {
    ByteArray array(2);
    array.writeShort(5);
    EXPECT_FALSE(array.setPosition(3));
    EXPECT_FALSE(array.setPosition(-1));
    EXPECT_FALSE(array.reSize(3));
    EXPECT_FALSE(array.memSet(0, 3));
    EXPECT_FALSE(array.writeByteArray(array, 1));
    // The position is at the end after the write, and a read with nothing left gives 0 or an empty
    // string.
    EXPECT_EQ(array.readInt(), 0);
    EXPECT_EQ(array.readString(), "");
    EXPECT_EQ(array.readString(0x7FFFFFFF), "");
    array.setPosition(0);
    // Two bytes are too few for an int. The position stays at 0, so the short after it is read
    // whole.
    EXPECT_EQ(array.readInt(), 0);
    EXPECT_EQ(array.readShort(), 5);
    EXPECT_EQ(ByteArray().readString(), "");
}

TEST(ByteArray, TakesAndGivesStreams) {
    const uint8_t block[] = {1, 2, 3};
    StreamReader reader(block, 3);
    ByteArray array(4);
    array.memSet(9, 4);
    array.fromStreamReader(&reader, 2);
    array.fromStreamReader(&reader, 4);  // one is left
    EXPECT_EQ(array.getSize(), 6);
    array.setPosition(0);
    // Bytes 1 and 2 arrive first. The second call asks for four with one left and leaves four
    // zeros in place of the nines, which makes 2 + 4 bytes.
    EXPECT_EQ(array.readInt(), 0x0201);
    EXPECT_EQ(array.readShort(), 0);
    array.setPosition(1);
    StreamWriter writer;
    // Asks for 100 and gets the five bytes after position 1, without moving the position.
    EXPECT_TRUE(array.toStreamWriter(&writer, 100));
    EXPECT_EQ(writer.getBufferSize(), 5);
    EXPECT_EQ(array.getPosition(), 1);
}
