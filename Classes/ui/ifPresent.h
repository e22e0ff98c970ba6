#pragma once

#include <string>

#include "ui/controls/Label.h"

// A layout may lack any window: that is reported once, when it is bound, and the game goes on without it.
inline void showIfPresent(IWindow* window, bool visible) {
    if (window) window->setVisible(visible);
}
inline void enableIfPresent(IWindow* window, bool enabled) {
    if (window) window->setEnable(enabled);
}
inline void setTextIfPresent(Label* label, const std::string& text) {
    if (label) label->setText(text);
}
