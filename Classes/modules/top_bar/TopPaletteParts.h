#pragma once

#include <cstdint>
#include <string>

#include "ui/controls/Label.h"
#include "utils/CoinsUtil.h"

// For the top bar's sources: the layout may lack any window.
namespace top_palette {

inline void show(IWindow* window, bool visible) {
    if (window) window->setVisible(visible);
}
inline void setText(Label* label, const std::string& text) {
    if (label) label->setText(text);
}
inline std::string formatCoins(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 0, 0, true, false, 2); }

}  // namespace top_palette
