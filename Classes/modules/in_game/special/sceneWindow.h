#pragma once

#include "events/LivePtr.h"

// The one window of a class, made on first use. Its scene owns it, and takes it along when it goes.
template <class Window>
Window* sceneWindow() {
    static LivePtr<Window> instance;
    if (!instance) instance = new Window;
    return instance.get();
}
