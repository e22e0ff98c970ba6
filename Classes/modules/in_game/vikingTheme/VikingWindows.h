#pragma once

#include <array>
#include <source_location>
#include <string>

#include "ui/IWindow.h"

// What the theme's windows have in common.

inline constexpr const char* VIKING_NUMBER_FONT = "fonts/viking_num1.fnt";

// IWindow::bind() for a row of children: "#0" in the path stands for the index.
std::string fillNumber(std::string text, int number);
template <class Window, size_t N>
void bindRow(IWindow* owner, std::array<Window*, N>& members, const std::string& path,
             const std::source_location& caller = std::source_location::current()) {
    for (size_t i = 0; i < N; ++i) owner->bind(members[i], fillNumber(path, static_cast<int>(i)), caller);
}

// Null outside the row.
template <class Window, size_t N>
Window* windowAt(const std::array<Window*, N>& windows, int index) {
    return index >= 0 && index < static_cast<int>(N) ? windows[index] : nullptr;
}

// The one window of its class. It goes with its scene, and the next scene gets a new one.
template <class Window>
Window* oneForTheScene() {
    static LivePtr<Window> instance;
    if (!instance) instance = new Window;
    return instance.get();
}

// A window over the room that only its buttons close. The back key must not reach a box that it hides.
class VikingDialog : public Panel {
  public:
    bool onKeyPressed(int /*key*/) override { return true; }
};

bool attachVikingLayout(const std::string& fileName, IWindow* window);
void bringToFront(IWindow* window);  // of its siblings

std::string formatVikingCoins(int64_t coins);  // with a fraction, if there is one
std::string formatVikingPool(int64_t coins);   // whole coins
std::string formatVikingBoardPool(int64_t coins);
