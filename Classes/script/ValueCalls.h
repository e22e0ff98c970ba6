/*
 * Puts limits in front of the lists, texts and byte arrays that a script works with. Each number
 * from the script is held to a range first, and a failed check ends the call before the container
 * is touched. Objects made here pass through made, so that the next push hands them to the script.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/base/Types.h"
#include "engine/text/TextLayout.h"
#include "script/Runtime.h"
#include "utils/ByteArray.h"

// The ...Calls headers have what stands between a script and those of the game's functions that trust their caller.
namespace script {

// 1 << 20 is 1,048,576.
inline constexpr int MOST_ELEMENTS = 1 << 20;  // of a list or a byte array
inline constexpr size_t LONGEST_TEXT = 2048;   // of a label or an event's id

inline const std::string& requireShortText(const std::string& text) {
    require(text.size() <= LONGEST_TEXT, "the text is too long");
    return text;
}

// Counted from 0.
template <class T>
struct List : std::vector<T> {
    // An empty list has the range 0 to -1, so every index is refused.
    const T& operator[](int index) const { return this->begin()[requireInRange(index, 0, size() - 1)]; }
    T& operator[](int index) { return this->begin()[requireInRange(index, 0, size() - 1)]; }
    // Hides the vector's unsigned size. With that one, size() - 1 on an empty list would wrap to a
    // huge number instead of giving -1.
    int size() const { return static_cast<int>(std::vector<T>::size()); }
    // pushObject looks for a method of this name and, where it finds one, uses it to weigh a list
    // that the script owns.
    size_t getCapacity() const {  // in bytes
        // Counts the room reserved, not the elements in use: with 4-byte ints, a capacity of 8
        // gives 32 bytes.
        size_t bytes = this->capacity() * sizeof(T);
        if constexpr (std::is_same_v<T, std::string>) {
            for (const T& text : *this) bytes += text.capacity();
        }
        return bytes;
    }
    // Hides the vector's own push_back, which isn't virtual, so the limit holds only for calls
    // made through List. The element that brings the size to 1,048,576 still goes in; the next is
    // refused.
    void push_back(const T& element) {
        require(size() < MOST_ELEMENTS, "the list is full");
        std::vector<T>::push_back(element);
    }
};
using vector_int_ = List<int>;
using vector_short_ = List<short>;
using vector_string_ = List<std::string>;
using PointList = List<Point>;
using Color = Color4F;
struct TextAlign {
    static constexpr int LEFT = static_cast<int>(engine::TextAlign::Left);
    static constexpr int CENTER = static_cast<int>(engine::TextAlign::Center);
    static constexpr int RIGHT = static_cast<int>(engine::TextAlign::Right);
};

inline int requireCount(int count) { return requireInRange(count, 0, MOST_ELEMENTS); }

inline ByteArray* newByteArray(int capacity) { return made(new ByteArray(requireCount(capacity))); }
inline ByteArray* copyByteArray(const ByteArray& other) { return made(new ByteArray(other)); }
// Takes everything from the start of the buffer to its size, zero bytes included, wherever the
// position stands.
inline std::string getBytes(ByteArray* bytes) { return {bytes->getBuffer(), bytes->getBuffer() + bytes->getSize()}; }
inline bool resizeBytes(ByteArray* bytes, int size) { return bytes->reSize(requireCount(size)); }
inline void setByteCapacity(ByteArray* bytes, int capacity) { bytes->setCapcity(requireCount(capacity)); }
inline bool expandBytes(ByteArray* bytes, int capacity) { return bytes->expand(requireCount(capacity)); }
inline void fillBytes(ByteArray* bytes, int value, int size) { bytes->memSet(value, requireCount(size)); }
inline void appendBytes(ByteArray* bytes, const ByteArray& other, int count) {
    // The count is checked alone before the sum; otherwise position 100 with count -10 would pass
    // as 90. Position 1,048,570 with count 10 makes 1,048,580 and is refused.
    requireCount(bytes->getPosition() + requireCount(count));
    bytes->writeByteArray(other, count);
}
inline void appendString(ByteArray* bytes, const std::string& text) {
    // The end must stay below the limit: from position 0, a text of 1,048,575 bytes passes and one
    // of 1,048,576 doesn't.
    require(bytes->getPosition() + text.size() < MOST_ELEMENTS, "the text is too long");
    bytes->writeString(text);
}
// The only memory that a script can name is another byte array.
inline void copyBytesFrom(ByteArray* bytes, ByteArray source, int count) {
    // The source came by value, so this rewinds the copy. Starting at 0 is what makes its whole
    // size the right upper bound for the count.
    source.setPosition(0);
    appendBytes(bytes, source, requireInRange(count, 0, source.getSize()));
}
inline void copyBytesTo(ByteArray* bytes, ByteArray& destination, int count) {
    // At most what is left after the position: with size 10 and position 4, up to 6 bytes. They go
    // through a buffer of their own, so reading is over before writing begins, even if both names
    // mean the same array.
    std::vector<uint8_t> read(requireInRange(count, 0, bytes->getSize() - bytes->getPosition()));
    bytes->readBuffer(read.data(), count);
    destination.setPosition(0);
    destination.writeBuffer(read.data(), count);
    // Rewound again, so that the next read of the destination begins with the copied bytes.
    destination.setPosition(0);
}

}  // namespace script
