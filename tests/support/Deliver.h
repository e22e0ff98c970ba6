#pragma once

#include <functional>
#include <utility>

#include "net/IMsgMgr.h"

// What the server says, by the way it takes in the game: through the message queue.
template <class Msg>
void deliver(Msg message) {
    IMsgMgr::getInstance()->addDispatchMessage(new Msg(std::move(message)));
    IMsgMgr::getInstance()->dispatchMessageQueue();
}

template <class Msg>
void deliver(const std::function<void(Msg&)>& fill) {
    Msg message;
    fill(message);
    deliver(std::move(message));
}
