/*
 * Raises a window by removing it from its parent and adding it again, and writes a script's texts
 * to the log.
 */
#include "script/luautil.h"

#include "platform/LogUtil.h"
#include "ui/IWindow.h"

bool luautil::bringToTop(IWindow* window) {
    IWindow* parent = window ? window->getParent() : nullptr;
    // Each step runs only if the one before it succeeded; without a parent the result is false.
    return parent && parent->removeChild(window, false) && parent->addChild(window);
}

// Passed as an argument, so a percent sign in the text isn't read as a format.
void luautil::log(const std::string& text) { LogUtil::getInstance()->info("%s", text.c_str()); }
