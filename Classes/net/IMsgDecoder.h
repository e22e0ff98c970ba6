#pragma once

#include <cstdint>

class IMsg;

// Turns the bytes of a connection into messages.
class IMsgDecoder {
  public:
    virtual ~IMsgDecoder() = default;

    // Takes the bytes and returns the next message, which is the caller's, or null; without bytes it goes on with those
    // it holds.
    virtual IMsg* decodeMsg(const void* data, int size) = 0;
    virtual int getRemainSize() const = 0;
    virtual const uint8_t* getRemainBuffer() const = 0;
    virtual void reset() = 0;
    // The bytes made no sense, and where the next frame begins is unknown. Only a reset mends it.
    virtual bool isBroken() const = 0;
};
