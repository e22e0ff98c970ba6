#pragma once

class ThreadUtil {
  public:
    // Starts a thread that is never joined; false when the system refuses.
    static bool createThread(void* (*function)(void*), void* argument);
    static void sleep(int milliseconds);
};
