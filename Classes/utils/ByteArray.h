#pragma once

#include <cstdint>
#include <string>
#include <vector>

class StreamReader;
class StreamWriter;

// A growing buffer with one position for reading and writing, little-endian. Scripts get all of it: a read past the end
// yields 0 or an empty text and stays where it is, a write never leaves the buffer.
class ByteArray {
  public:
    ByteArray() = default;
    explicit ByteArray(int capacity) { setCapcity(capacity); }
    ByteArray(const ByteArray&) = default;
    ByteArray& operator=(const ByteArray&) = default;
    virtual ~ByteArray() = default;

    uint8_t* getBuffer() { return m_data.data(); }
    const uint8_t* getBuffer() const { return m_data.data(); }
    int getSize() const { return m_size; }
    int getCapacity() const { return static_cast<int>(m_data.size()); }
    int getPosition() const { return m_position; }
    bool setPosition(int position);

    // These put the position back to 0.
    bool reSize(int size);  // false past the capacity
    void setCapcity(int capacity);
    bool memSet(int value, int size);  // false past the capacity

    bool expand(int capacity);  // true when it had to grow

    void writeBuffer(const void* source, int count);
    void writeChar(int8_t value) { writeBuffer(&value, sizeof value); }
    void writeUChar(uint8_t value) { writeBuffer(&value, sizeof value); }
    void writeShort(int16_t value) { writeBuffer(&value, sizeof value); }
    void writeUshort(uint16_t value) { writeBuffer(&value, sizeof value); }
    void writeInt(int32_t value) { writeBuffer(&value, sizeof value); }
    void writeUInt(uint32_t value) { writeBuffer(&value, sizeof value); }
    void writeInt64(int64_t value) { writeBuffer(&value, sizeof value); }
    void writeUInt64(uint64_t value) { writeBuffer(&value, sizeof value); }
    void writeString(const std::string& text);               // and a NUL
    bool writeByteArray(const ByteArray& other, int count);  // from the other's position, which stays

    uint8_t readChar() const { return read<uint8_t>(); }  // 0 to 255, like the next
    uint8_t readUChar() const { return read<uint8_t>(); }
    int16_t readShort() const { return read<int16_t>(); }
    uint16_t readUshort() const { return read<uint16_t>(); }
    int32_t readInt() const { return read<int32_t>(); }
    uint32_t readUInt() const { return read<uint32_t>(); }
    int64_t readInt64() const { return read<int64_t>(); }
    uint64_t readUInt64() const { return read<uint64_t>(); }
    std::string readString() const;  // up to a NUL
    std::string readString(int count) const;
    bool readBuffer(void* destination, int count) const;  // the position stays

    // What the reader lacks is filled with zeros.
    void fromStreamReader(StreamReader* reader, int count);
    bool toStreamWriter(StreamWriter* writer, int count) const;  // the position stays

  private:
    template <class Value>
    Value read() const {
        Value value = 0;
        if (readBuffer(&value, sizeof value)) m_position += static_cast<int>(sizeof value);
        return value;
    }
    uint8_t* makeRoom(int count);  // for a write at the position, which moves behind it

    std::vector<uint8_t> m_data;  // as long as the capacity
    int m_size = 0;
    mutable int m_position = 0;
};
