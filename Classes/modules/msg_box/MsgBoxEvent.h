#pragma once

#include <cstdint>

#include "events/IEvent.h"

// A box was closed, and how. Its dispatcher is the box.
class MsgBoxEvent : public IEvent {
  public:
    inline static const std::string BUTTON_CLICKED = "BUTTON_CLICKED";
    enum BUTTON_TYPE : uint32_t {
        BUTTON_CLOSE = 1,  // or the back key
        BUTTON_YES = 2,
        BUTTON_NO = 3,
        BUTTON_OK = 4,  // from 5 on each box has its own
    };

    explicit MsgBoxEvent(uint32_t buttonType) : IEvent(BUTTON_CLICKED), m_buttonType(buttonType) {}

    uint32_t getButtonType() const { return m_buttonType; }

  private:
    uint32_t m_buttonType;
};
