#pragma once

// Not recursive. Locked with std::lock_guard<IMutex>.
class IMutex {
  public:
    static IMutex* createIMutex();  // the caller owns it
    virtual ~IMutex() = default;
    virtual void lock() = 0;
    virtual void unlock() = 0;
};
