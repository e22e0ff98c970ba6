/*
 * Makes the pthread mutex the one that the interface's factory hands out.
 */
#include "platform/Mutex_Android.h"

IMutex* IMutex::createIMutex() { return new Mutex_Android; }
