/*
 * Copies bytes behind those already written and enlarges the buffer only when they don't fit, so
 * memory is reused after a reset.
 */
#include "utils/StreamWriter.h"

#include <cstring>

bool StreamWriter::write(const void* source, int count) {
    if (!source) return false;
    if (count <= 0) return true;
    const size_t end = static_cast<size_t>(m_written) + static_cast<size_t>(count);
    if (m_buffer.size() < end) m_buffer.resize(end);
    std::memcpy(m_buffer.data() + m_written, source, static_cast<size_t>(count));
    m_written += count;
    return true;
}
