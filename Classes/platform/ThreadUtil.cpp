#include "platform/ThreadUtil.h"

#include <pthread.h>
#include <signal.h>

#include <chrono>
#include <thread>

#include "platform/LogUtil.h"

bool ThreadUtil::createThread(void* (*function)(void*), void* argument) {
    // A thread inherits what is blocked. Ours write to sockets whose other end may be gone, which is no crash.
    sigset_t brokenPipe;
    sigset_t before;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, &before);
    pthread_t thread;
    const int error = pthread_create(&thread, nullptr, function, argument);
    pthread_sigmask(SIG_SETMASK, &before, nullptr);
    if (error) {
        LogUtil::getInstance()->error("create thread error with errorNo=%d", error);
        return false;
    }
    pthread_detach(thread);
    return true;
}

void ThreadUtil::sleep(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }
