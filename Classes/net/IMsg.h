#pragma once

#include <cstdint>
#include <string>

#include "net/Rtti.h"
#include "utils/StreamReader.h"
#include "utils/StreamWriter.h"

// A message: its id, and a body that is written to a stream and read back. Message (Message.h) builds one from a list
// of its fields.
class IMsg {
  public:
    explicit IMsg(uint16_t id) : m_id(id) {}

    virtual Rtti* getRtti() const { return __RttiData(); }
    virtual ~IMsg() = default;
    virtual bool fromStream(StreamReader* reader) = 0;
    virtual bool toStream(StreamWriter* writer) = 0;

    uint16_t getMsgId() const { return m_id; }
    static Rtti* __RttiData();

    // A signed 32-bit byte count, then the text without a terminator.
    static bool writeString(const std::string& text, StreamWriter* writer);
    // Up to the first zero byte. A count that the bytes left can't hold gives an empty text and takes the count alone.
    static bool readString(std::string& text, StreamReader* reader);
    // 64 bits as decimal text.
    static bool writeInt64ToString(int64_t value, StreamWriter* writer);
    static bool readInt64FromString(int64_t& value, StreamReader* reader);

  private:
    uint16_t m_id;
};
