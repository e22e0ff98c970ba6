/*
 * Turns layout XML into a tree of windows. The load functions create the top window and the attach
 * functions fill one that exists, but both end in parse(), which picks a parser by class name and
 * goes back through parseWindowFromXml() for child windows. Parsers therefore have to be added
 * before the first layout is read.
 */
#include "ui/UiParser.h"

#include "engine/base/Missing.h"
#include "engine/files/FileSystem.h"
#include "platform/LogUtil.h"
#include "ui/IWindow.h"
#include "ui/registerWindow.h"
#include "ui/WindowParsers.h"

using engine::XmlDocument;
using engine::XmlElement;

UiParser* UiParser::getInstance() {
    static auto* instance = new UiParser;
    return instance;
}

static std::optional<std::string> readLayout(const std::string& path) {
    auto text = engine::FileSystem::getInstance().readText(path);
    if (!text) engine::logMissing("layout", path);
    return text;
}

bool UiParser::initialize() {
    addParser(new PanelParser);
    addParser(new ButtonParser);
    addParser(new LabelParser);
    addParser(new PictureParser);
    addParser(new EditBoxParser);
    addParser(new ProgressBarHParser);
    addParser(new ScrollContainerParser);
    addParser(new TabButtonParser);
    addParser(new TabBarParser);
    addParser(new ToggleButtonParser);
    return true;
}

void UiParser::terminate() { m_parsers.clear(); }

// The pointer must not be null. It is owned from the first line on, and try_emplace() leaves it
// unmoved when the name is taken, so a duplicate dies with the local variable.
bool UiParser::addParser(IWindowParser* parser) {
    std::unique_ptr<IWindowParser> owned(parser);
    return m_parsers.try_emplace(parser->getClassName(), std::move(owned)).second;
}

// Built on first use, so code that runs before main() can already add to it.
std::vector<ParserFactory>& getRegisteredParsers() {
    static std::vector<ParserFactory> parsers;
    return parsers;
}

void UiParser::addRegisteredParsers() {
    for (const auto& create : getRegisteredParsers()) addParser(create());
}

IWindowParser* UiParser::findParser(const std::string& className) const {
    const auto found = m_parsers.find(className);
    return found == m_parsers.end() ? nullptr : found->second.get();
}

IWindow* UiParser::loadFromFile(const std::string& path, IWindow* parent, float scale) {
    const auto text = readLayout(path);
    // The temporary document lives until the whole expression is done, so its elements stay valid
    // during parsing.
    return text ? parseWindowFromXml(XmlDocument(*text, path).getRoot(), parent, scale) : nullptr;
}

IWindow* UiParser::loadFromXml(const std::string& text, IWindow* parent, float scale) {
    return parseWindowFromXml(XmlDocument(text, "layout").getRoot(), parent, scale);
}

// Children come through here too, so postAttachedFromXml() reaches a child before its parent.
IWindow* UiParser::parseWindowFromXml(const XmlElement& element, IWindow* parent, float scale) {
    IWindow* window = parse(element, parent, nullptr, scale);
    if (window) window->postAttachedFromXml();
    return window;
}

bool UiParser::attachFromFile(const std::string& path, IWindow* window, float scale) {
    const auto text = readLayout(path);
    return text && attachWindowFromXml(XmlDocument(*text, path).getRoot(), window, scale);
}

bool UiParser::attachFromXml(const std::string& text, IWindow* window, float scale) {
    return attachWindowFromXml(XmlDocument(text, "layout").getRoot(), window, scale);
}

// False for a null window, for a failed parse and when postAttachedFromXml() refuses.
bool UiParser::attachWindowFromXml(const XmlElement& element, IWindow* window, float scale) {
    return window && parse(element, window->getParent(), window, scale) && window->postAttachedFromXml();
}

IWindow* UiParser::parse(const XmlElement& element, IWindow* parent, IWindow* window, float scale) {
    if (!element) return nullptr;
    // The attribute wins over the element's name, so an element can ask for another parser.
    const std::string className = element.getAttribute("implement_class", element.getName());
    IWindowParser* parser = findParser(className);
    if (!parser) {
        LogUtil::getInstance()->error("a layout names %s, which has no parser", className.c_str());
        return nullptr;
    }
    // Set anew for each element before its parser runs, so a nested layout with another scale
    // doesn't affect the siblings that follow.
    m_scale = scale;
    window = parser->parse(element, parent, window);
    if (!window) return nullptr;
    for (const XmlElement& child : element.getChildren()) {
        // A lower-case first letter marks a property of this window, such as "text"; "Panel" would
        // be a child window. A child that fails is skipped and its siblings still load.
        const char first = child.getName()[0];
        const bool isProperty = first >= 'a' && first <= 'z';
        if (!isProperty) parseWindowFromXml(child, window, scale);
    }
    if (window->checkWindowState(IWindow::WINDOW_STATE_FETCH_XML)) window->fetchXmlData(element.print());
    return window;
}
