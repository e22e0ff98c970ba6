/*
 * Writes and reads the basic values of message bodies; 64-bit numbers travel as strings.
 */
#include "net/IMsg.h"

#include <cstdlib>

Rtti* IMsg::__RttiData() {
    static auto* rtti = new Rtti("IMsg", nullptr);
    return rtti;
}

bool IMsg::writeString(const std::string& text, StreamWriter* writer) {
    const auto length = static_cast<int32_t>(text.size());
    writer->write(&length, sizeof length);
    writer->write(text.data(), length);
    return true;
}

bool IMsg::readString(std::string& text, StreamReader* reader) {
    int32_t length = 0;
    reader->read(&length, sizeof length);
    text.clear();
    if (length <= 0 || length > reader->getSize()) return true;
    text.assign(reinterpret_cast<const char*>(reader->getBuffer()), static_cast<size_t>(length));
    // The text is cut at the zero byte, but the whole count is skipped: 5 bytes "ab", zero, "cd"
    // give "ab", and the next field starts after "cd".
    text.resize(text.find('\0') == std::string::npos ? text.size() : text.find('\0'));
    reader->skip(length);
    return true;
}

bool IMsg::writeInt64ToString(int64_t value, StreamWriter* writer) {
    return writeString(std::to_string(value), writer);
}

bool IMsg::readInt64FromString(int64_t& value, StreamReader* reader) {
    std::string text;
    readString(text, reader);
    // Text that doesn't start with a number gives 0.
    value = std::strtoll(text.c_str(), nullptr, 10);
    return true;
}
