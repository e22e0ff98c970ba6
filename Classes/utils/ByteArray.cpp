/*
 * Keeps a byte store with a used size and one position, under the rule 0 <= position <= size <=
 * capacity, which the bounds checks rely on. Writes go through makeRoom, which grows the store and
 * moves position and size. The typed reads first compare with what is left and move the position
 * only on success. To read back what was just written, the position must first be set back.
 */
#include "utils/ByteArray.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "utils/StreamReader.h"
#include "utils/StreamWriter.h"

bool ByteArray::setPosition(int position) {
    // The end itself is allowed: a write there appends, and a read finds nothing.
    if (position < 0 || position > m_size) return false;
    m_position = position;
    return true;
}

bool ByteArray::reSize(int size) {
    if (size < 0 || size > getCapacity()) return false;
    m_size = size;
    m_position = 0;
    return true;
}

void ByteArray::setCapcity(int capacity) {
    m_data.resize(static_cast<size_t>(std::max(capacity, 0)));
    m_data.shrink_to_fit();
    m_size = std::min(m_size, getCapacity());
    m_position = 0;
}

bool ByteArray::memSet(int value, int size) {
    if (!reSize(size)) return false;
    std::fill_n(m_data.begin(), size, static_cast<uint8_t>(value));
    return true;
}

bool ByteArray::expand(int capacity) {
    if (getCapacity() >= capacity) return false;
    m_data.resize(static_cast<size_t>(capacity));
    return true;
}

uint8_t* ByteArray::makeRoom(int count) {
    constexpr int64_t most = std::numeric_limits<int>::max();
    const int64_t end = int64_t{m_position} + count;
    if (count <= 0 || end > most) return nullptr;
    // Doubling keeps many small writes cheap. With capacity 8 and position 8, one more byte makes
    // the capacity 16, while 20 bytes make it 28. The sums are done in int64_t because they could
    // overflow an int.
    if (end > getCapacity()) expand(static_cast<int>(std::min(std::max(int64_t{2} * getCapacity(), end), most)));
    // Taken after expand, which may move the store. The pointer is good only until the store is
    // resized again.
    uint8_t* room = m_data.data() + m_position;
    m_position = static_cast<int>(end);
    m_size = std::max(m_size, m_position);
    return room;
}

void ByteArray::writeBuffer(const void* source, int count) {
    if (!source) return;
    if (auto* room = makeRoom(count)) std::memcpy(room, source, static_cast<size_t>(count));
}

// The 1 is for the NUL that c_str() ends with.
void ByteArray::writeString(const std::string& text) { writeBuffer(text.c_str(), static_cast<int>(text.size()) + 1); }

bool ByteArray::writeByteArray(const ByteArray& other, int count) {
    if (count < 0 || count > other.m_size - other.m_position) return false;
    // Copied first, since growing this array could move the bytes while they are still the source.
    const std::vector<uint8_t> bytes(other.m_data.begin() + other.m_position,
                                     other.m_data.begin() + other.m_position + count);  // the other may be this one
    writeBuffer(bytes.data(), count);
    return true;
}

std::string ByteArray::readString() const {
    const auto begin = m_data.begin() + m_position;
    // Searches the used size, not the capacity, so leftovers behind it are never taken for text.
    const auto end = std::find(begin, m_data.begin() + m_size, 0);
    if (end == m_data.begin() + m_size) return {};
    m_position += static_cast<int>(end - begin) + 1;
    return {begin, end};
}

std::string ByteArray::readString(int count) const {
    if (count <= 0 || count > m_size - m_position) return {};
    const auto begin = m_data.begin() + m_position;
    m_position += count;
    return {begin, begin + count};
}

bool ByteArray::readBuffer(void* destination, int count) const {
    if (!destination || count < 0 || count > m_size - m_position) return false;
    if (count > 0) std::memcpy(destination, m_data.data() + m_position, static_cast<size_t>(count));
    return true;
}

void ByteArray::fromStreamReader(StreamReader* reader, int count) {
    auto* room = reader ? makeRoom(count) : nullptr;
    if (!room || reader->read(room, count)) return;
    // Clears the whole room, also what the reader may have filled before it failed. Position and
    // size stay moved by count.
    std::memset(room, 0, static_cast<size_t>(count));
}

bool ByteArray::toStreamWriter(StreamWriter* writer, int count) const {
    if (m_data.empty()) return writer != nullptr;
    return writer && writer->write(m_data.data() + m_position, std::min(count, m_size - m_position));
}
