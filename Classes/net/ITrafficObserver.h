#pragma once

#include <cstdint>

class IMsg;

// Is told of every message to the server, and of every message that arrives before its handlers are.
class ITrafficObserver {
  public:
    static inline ITrafficObserver* current = nullptr;

    virtual void onSent(uint16_t id) = 0;
    virtual void onArrived(const IMsg& message) = 0;

  protected:
    ~ITrafficObserver() = default;
};
