/*
 * Fills windows from layout elements. parse() takes the given window or has the subclass create
 * one, then passes it to the virtual parseWindow(), which reads id, place, size and style from
 * attributes and the switches from child elements.
 */
#include "ui/IWindowParser.h"

#include <cmath>
#include <cstdlib>

#include "ui/IWindow.h"
#include "ui/UiParser.h"

using engine::XmlElement;

namespace {

float finiteOr(float value, float fallback) { return std::isfinite(value) ? value : fallback; }

}  // namespace

bool IWindowParser::parseWindow(const XmlElement& element, IWindow* window) {
    const auto length = [&](const char* name) {
        // Scaled from layout units, so 10 at a scale of 2 becomes 20; a result that isn't finite
        // becomes 0.
        return finiteOr(element.getFloat(name) * UiParser::getInstance()->getScale(), 0);
    };
    window->setId(element.getAttribute("id"));
    window->setPosition(length("x"), length("y"));
    window->setSize(length("width"), length("height"));
    if (element.hasAttribute("style")) window->setBgStyle(element.getAttribute("style"));
    window->setVisible(getXmlItemBoolean(element, "visible", true));
    window->setEnable(getXmlItemBoolean(element, "enable", true));
    // A virtual window is passed over by the hit test in isOnMe(), together with its children.
    window->setWindowState(IWindow::WINDOW_STATE_VIRTUAL, getXmlItemBoolean(element, "no_touch", false));
    return true;
}

IWindow* IWindowParser::parse(const XmlElement& element, IWindow* parent, IWindow* window) {
    IWindow* result = window ? window : createWindow(parent);
    if (result && parseWindow(element, result)) return result;
    // Only a window made here is deleted. The caller keeps its own, with whatever was already read
    // into it.
    if (!window) delete result;
    return nullptr;
}

std::string IWindowParser::getXmlItemString(const XmlElement& element, const std::string& name,
                                            const std::string& fallback) {
    const std::string text = element.getChild(name).getText();
    return text.empty() ? fallback : text;
}

int IWindowParser::getXmlItemInt(const XmlElement& element, const std::string& name, int fallback) {
    const std::string text = getXmlItemString(element, name);
    // Reads the leading number: "12px" gives 12. Text without a number gives 0, not the fallback.
    return text.empty() ? fallback : static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
}

float IWindowParser::getXmlItemFloat(const XmlElement& element, const std::string& name, float fallback) {
    const std::string text = getXmlItemString(element, name);
    return text.empty() ? fallback : finiteOr(std::strtof(text.c_str(), nullptr), fallback);
}

bool IWindowParser::getXmlItemBoolean(const XmlElement& element, const std::string& name, bool fallback) {
    const std::string text = getXmlItemString(element, name);
    // Only the exact text "true" counts; "1" and "True" are false.
    return text.empty() ? fallback : text == "true";
}
