#include "ui/UiParser.h"

#include <cstdlib>

#include "engine/files/FileSystem.h"
#include "ui/IWindow.h"

using engine::XmlDocument;
using engine::XmlElement;

// --- One class

bool IWindowParser::parseWindow(const XmlElement& element, IWindow* window) {
    const float scale = UiParser::getInstance()->getScale();
    window->setId(element.getAttribute("id"));
    window->setPosition(element.getFloat("x") * scale, element.getFloat("y") * scale);
    window->setSize(element.getFloat("width") * scale, element.getFloat("height") * scale);
    if (element.hasAttribute("style")) window->setBgStyle(element.getAttribute("style"));
    window->setVisible(getXmlItemBoolean(element, "visible", true));
    window->setEnable(getXmlItemBoolean(element, "enable", true));
    window->setWindowState(IWindow::WINDOW_STATE_VIRTUAL, getXmlItemBoolean(element, "no_touch", false));
    return true;
}

IWindow* IWindowParser::parse(const XmlElement& element, IWindow* parent, IWindow* window) {
    IWindow* result = window ? window : createWindow(parent);
    if (result && parseWindow(element, result)) return result;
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
    return text.empty() ? fallback : static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
}

float IWindowParser::getXmlItemFloat(const XmlElement& element, const std::string& name, float fallback) {
    const std::string text = getXmlItemString(element, name);
    return text.empty() ? fallback : std::strtof(text.c_str(), nullptr);
}

bool IWindowParser::getXmlItemBoolean(const XmlElement& element, const std::string& name, bool fallback) {
    const std::string text = getXmlItemString(element, name);
    return text.empty() ? fallback : text == "true";
}

// --- All of them

UiParser* UiParser::getInstance() {
    static auto* instance = new UiParser;
    return instance;
}

bool UiParser::initialize() { return true; }

void UiParser::terminate() { m_parsers.clear(); }

bool UiParser::addParser(IWindowParser* parser) {
    std::unique_ptr<IWindowParser> owned(parser);
    return m_parsers.try_emplace(parser->getClassName(), std::move(owned)).second;
}

IWindowParser* UiParser::findParser(const std::string& className) const {
    const auto found = m_parsers.find(className);
    return found == m_parsers.end() ? nullptr : found->second.get();
}

IWindow* UiParser::loadFromFile(const std::string& path, IWindow* parent, float scale) {
    const auto text = engine::FileSystem::getInstance().readText(path);
    return text ? loadFromXml(*text, parent, scale) : nullptr;
}

IWindow* UiParser::loadFromXml(const std::string& text, IWindow* parent, float scale) {
    const XmlDocument document(text, "layout");
    return parseWindowFromXml(document.getRoot(), parent, scale);
}

IWindow* UiParser::parseWindowFromXml(const XmlElement& element, IWindow* parent, float scale) {
    IWindow* window = parse(element, parent, nullptr, scale);
    if (window) window->postAttachedFromXml();
    return window;
}

bool UiParser::attachFromFile(const std::string& path, IWindow* window, float scale) {
    const auto text = engine::FileSystem::getInstance().readText(path);
    return text && attachFromXml(*text, window, scale);
}

bool UiParser::attachFromXml(const std::string& text, IWindow* window, float scale) {
    const XmlDocument document(text, "layout");
    return attachWindowFromXml(document.getRoot(), window, scale);
}

bool UiParser::attachWindowFromXml(const XmlElement& element, IWindow* window, float scale) {
    return window && parse(element, window->getParent(), window, scale) && window->postAttachedFromXml();
}

IWindow* UiParser::parse(const XmlElement& element, IWindow* parent, IWindow* window, float scale) {
    if (!element) return nullptr;
    IWindowParser* parser = findParser(element.getAttribute("implement_class", element.getName()));
    if (!parser) return nullptr;
    m_scale = scale;
    window = parser->parse(element, parent, window);
    if (!window) return nullptr;
    for (const XmlElement& child : element.getChildren()) {
        const char first = child.getName()[0];
        const bool isProperty = first >= 'a' && first <= 'z';
        if (!isProperty) parseWindowFromXml(child, window, scale);
    }
    if (window->checkWindowState(IWindow::WINDOW_STATE_FETCH_XML)) window->fetchXmlData(element.print());
    return window;
}
