/*
 * Wraps a pthread mutex with default attributes as an IMutex, and adds an attempt that doesn't
 * wait.
 */
#pragma once

#include <pthread.h>

#include "platform/IMutex.h"

class Mutex_Android : public IMutex {
  public:
    Mutex_Android() { pthread_mutex_init(&m_mutex, nullptr); }
    ~Mutex_Android() override { pthread_mutex_destroy(&m_mutex); }
    /* A copied pthread mutex is not a usable one, so copying is barred. */
    Mutex_Android(const Mutex_Android&) = delete;
    Mutex_Android& operator=(const Mutex_Android&) = delete;

    void lock() override { pthread_mutex_lock(&m_mutex); }
    void unlock() override { pthread_mutex_unlock(&m_mutex); }
    /* After true the caller must unlock. */
    bool tryLock() { return pthread_mutex_trylock(&m_mutex) == 0; }

  private:
    pthread_mutex_t m_mutex;
};
