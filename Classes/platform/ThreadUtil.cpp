#include "platform/ThreadUtil.h"

#include <pthread.h>

#include <chrono>
#include <thread>

#include "platform/LogUtil.h"

bool ThreadUtil::createThread(void* (*function)(void*), void* argument) {
    pthread_t thread;
    if (const int error = pthread_create(&thread, nullptr, function, argument)) {
        LogUtil::getInstance()->error("create thread error with errorNo=%d", error);
        return false;
    }
    pthread_detach(thread);
    return true;
}

void ThreadUtil::sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }
