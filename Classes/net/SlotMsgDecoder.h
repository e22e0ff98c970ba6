#pragma once

#include "net/IMsgDecoder.h"
#include "utils/StreamWriter.h"

// Cuts what the server sends into frames: uint16 length of the whole frame, uint16 message id, body.
class SlotMsgDecoder : public IMsgDecoder {
  public:
    // Ids from here on belong to the host application.
    static constexpr uint16_t FIRST_HOST_ID = 10000;

    IMsg* decodeMsg(const void* data, int size) override;
    int getRemainSize() const override { return m_pending.getBufferSize() - m_consumed; }
    const uint8_t* getRemainBuffer() const override { return m_pending.getBuffer() + m_consumed; }
    void reset() override;
    bool isBroken() const override { return m_broken; }

  private:
    void append(const void* data, int size);
    IMsg* decodeFrame(const uint8_t* frame, uint16_t length) const;

    StreamWriter m_pending;
    int m_consumed = 0;
    bool m_broken = false;
};
