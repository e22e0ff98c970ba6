#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "net/IMsgMgr.h"

// For what other threads and programs do in real time: takes in the game's messages until it is so. False when it never
// was.
inline bool waitUntil(const std::function<bool()>& isSo, int seconds = 60) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    while (!isSo()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        IMsgMgr::getInstance()->dispatchMessageQueue();
    }
    return true;
}
