#pragma once

#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

// Finds the platform account that the game account is to be bound to; one for each kind of platform. Raises
// HandlerBindEvent::PLATFORM_BIND_RESULT on itself.
class IBindHandler : public IMsgHandler {
  public:
    enum BIND_FROM { FROM_NONE = 0, FROM_SOCIETY_BAR = 1, FROM_LOGIN_BOX = 2, FROM_UNLOCK_BOX = 3, FROM_STARTUP = 4 };

    virtual bool canHandler(LOGIN_PLATFORM platform) = 0;
    virtual bool startBind(LOGIN_PLATFORM platform, BIND_FROM from, bool flag) = 0;

  protected:
    BIND_FROM m_from = FROM_NONE;
};
