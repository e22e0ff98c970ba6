#pragma once

#include <cstdint>

#include "events/LivePtr.h"
#include "ui/IWindow.h"

// Turns a picture for as long as something is on its way, one picture at a time.
class WaitingIcon {
  public:
    WaitingIcon();
    WaitingIcon(const WaitingIcon&) = delete;
    WaitingIcon& operator=(const WaitingIcon&) = delete;
    ~WaitingIcon() { stop(); }

    void start(IWindow* picture);
    void stop();  // and hides it

  private:
    const uint32_t m_actionId;
    LivePtr<IWindow> m_picture;
};
