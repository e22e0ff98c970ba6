#pragma once

#include <cstdint>
#include <functional>

#include "events/IEventDispatcher.h"

class IMsg;

// The base of every handler of server and host messages. Its subscriptions end with it.
class IMsgHandler : public IEventDispatcher {
  public:
    ~IMsgHandler() override;

    virtual bool initialize() = 0;
    virtual void terminate() = 0;
    virtual bool reset() = 0;

  protected:
    // The message's class says which id it is: subscribe(&HandlerStar::onStarRankInfo) for a method that takes a
    // MsgStarRankInfo* (or a const reference to one) and returns bool or nothing.
    template <class Handler, class Msg, class Result>
    bool subscribe(Result (Handler::*method)(Msg*)) {
        auto* handler = static_cast<Handler*>(this);
        return subscribeId(Msg::ID,
                           [handler, method](IMsg* message) { (handler->*method)(static_cast<Msg*>(message)); });
    }
    template <class Handler, class Msg, class Result>
    bool subscribe(Result (Handler::*method)(const Msg&)) {
        auto* handler = static_cast<Handler*>(this);
        return subscribeId(Msg::ID,
                           [handler, method](IMsg* message) { (handler->*method)(*static_cast<Msg*>(message)); });
    }

  private:
    bool subscribeId(uint16_t id, std::function<void(IMsg*)> call);
};
