#pragma once

#include <memory>
#include <vector>

#include "modules/lobby/account/IBindHandler.h"

struct MsgAccountBindResponse;

// Binds a guest's game account to the account of a platform, and raises a HandlerBindEvent when that has ended.
class HandlerBind : public IMsgHandler {
  public:
    HandlerBind();
    static HandlerBind* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // False for a platform that can't be bound, and while the server still has to answer for another one.
    bool startBind(LOGIN_PLATFORM platform, IBindHandler::BIND_FROM from, bool mayReuse);
    void requestServerBind(int64_t targetOrvId, LOGIN_PLATFORM platform);

  private:
    void onPlatformBindResponse(HandlerBindEvent& event);
    void onServerBindResponse(const MsgAccountBindResponse& message);
    void takeNewPlatform();
    void logStep(int step, int reason = 0) const;

    std::vector<std::unique_ptr<IBindHandler>> m_handlers;
    LOGIN_PLATFORM m_platform = LOGIN_PLATFORM_UNKNOWN;
    bool m_isServerAsked = false;
    IBindHandler::BIND_FROM m_from = IBindHandler::FROM_NONE;
    std::string m_name;
    std::string m_picUrl;
};
