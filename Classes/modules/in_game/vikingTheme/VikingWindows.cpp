/*
 * Fills numbers into window paths, attaches the theme's layouts, reorders siblings and turns coin
 * amounts into text for the theme's windows.
 */
#include "modules/in_game/vikingTheme/VikingWindows.h"

#include "ui/UiParser.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

// Works on its own copy of the text, so the caller's pattern stays intact: "m_PicJackpot#0" with 2
// gives "m_PicJackpot2".
std::string fillNumber(std::string text, int number) {
    StringUtil::replaceString(text, "#0", std::to_string(number));
    return text;
}

bool attachVikingLayout(const std::string& fileName, IWindow* window) {
    return UiParser::getInstance()->attachFromFile("theme43/huds/1280x720/" + fileName, window);
}

void bringToFront(IWindow* window) {
    IWindow* parent = window->getParent();
    // The window goes straight back in, so it has to survive its removal. One without a parent is
    // left alone.
    if (parent && parent->removeChild(window, false)) parent->addChild(window);
}

std::string formatVikingCoins(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 2, 0, true, false, 2); }
std::string formatVikingPool(int64_t coins) { return CoinsUtil::formatMoney(coins, 2, 0, 0, true, false, 2); }

std::string formatVikingBoardPool(int64_t coins) {
    std::string text = locateGetTranslation("$ #0");
    StringUtil::replaceString(text, "#0", formatVikingPool(coins));
    return text;
}
