#pragma once

#include <string>

#include "ui/controls/Label.h"

// A box or panel whose layout hasn't been read yet has none of its windows.
inline void showIfPresent(IWindow* window, bool visible) {
    if (window) window->setVisible(visible);
}
inline void enableIfPresent(IWindow* window, bool enabled) {
    if (window) window->setEnable(enabled);
}
inline void setTextIfPresent(Label* label, const std::string& text) {
    if (label) label->setText(text);
}
