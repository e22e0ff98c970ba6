/*
 * Copies bytes out of a block while moving a position that stays between 0 and the size; null data
 * counts as size 0.
 */
#include "utils/StreamReader.h"

#include <algorithm>
#include <cstring>

StreamReader::StreamReader(const void* data, int size, bool ownsBuffer)
    : m_ownsBuffer(ownsBuffer), m_data(static_cast<const uint8_t*>(data)), m_size(data ? std::max(size, 0) : 0) {}

StreamReader::~StreamReader() {
    if (m_ownsBuffer) delete[] m_data;
}

bool StreamReader::read(void* destination, int count) {
    if (!destination) return false;
    if (count <= 0) return true;
    if (count > getSize()) {
        // Stays set through later reads that succeed, so one check after a series is enough.
        m_failed = true;
        return false;
    }
    std::memcpy(destination, getBuffer(), static_cast<size_t>(count));
    m_position += count;
    return true;
}

bool StreamReader::skip(int count) {
    if (count > getSize()) {
        m_failed = true;
        return false;
    }
    // A negative count goes back, at most to the start: -8 at position 5 gives 0.
    m_position = count < -m_position ? 0 : m_position + count;
    return true;
}

void StreamReader::reset() {
    m_position = 0;
    m_failed = false;
}
