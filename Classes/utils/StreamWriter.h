/*
 * Collects bytes in a vector whose size is only the room; m_written is the length. A write that
 * grows it invalidates earlier getBuffer() pointers.
 */
#pragma once

#include <cstdint>
#include <vector>

// Appends raw bytes to a growing buffer.
class StreamWriter {
  public:
    StreamWriter() : m_buffer(128) {}
    virtual ~StreamWriter() = default;

    bool write(const void* source, int count);
    void reset() { m_written = 0; }

    const uint8_t* getBuffer() const { return m_buffer.data(); }
    int getBufferSize() const { return m_written; }

  private:
    std::vector<uint8_t> m_buffer;
    int m_written = 0;
};
