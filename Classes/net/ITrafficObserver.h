#pragma once

#include <cstdint>

// Is told of every message to the server, and of every message that arrives before its handlers are.
class ITrafficObserver {
  public:
    static inline ITrafficObserver* current = nullptr;

    virtual void onSent(uint16_t id) = 0;
    virtual void onArrived(uint16_t id) = 0;

  protected:
    ~ITrafficObserver() = default;
};
