#pragma once

#include <cstdint>

// Reads raw little-endian bytes from a block of memory. A read past the end fails, copies nothing and stays where it
// is.
class StreamReader {
  public:
    StreamReader(const void* data, int size, bool ownsBuffer = false);
    StreamReader(const StreamReader&) = delete;
    StreamReader& operator=(const StreamReader&) = delete;
    virtual ~StreamReader();

    bool read(void* destination, int count);
    bool skip(int count);
    void reset();

    const uint8_t* getBuffer() const { return m_data + m_position; }  // from the current position on
    int getSize() const { return m_size - m_position; }               // the bytes left
    int getPosition() const { return m_position; }
    bool hasFailed() const { return m_failed; }  // a read or skip went past the end since the last reset

  private:
    bool m_ownsBuffer;
    const uint8_t* m_data;
    int m_size;
    int m_position = 0;
    bool m_failed = false;
};
