#pragma once

#include <string>

class IEvent;
class IWindow;

// Small helpers for scripts.
class luautil {
  public:
    static IEvent* toIEvent(IEvent& event) { return &event; }
    static bool bringToTop(IWindow* window);  // among its parent's children
    static void log(const std::string& text);
};
