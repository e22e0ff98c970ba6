#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/files/Xml.h"

class IWindow;

// Makes the windows of one class from their layout elements.
class IWindowParser {
  public:
    explicit IWindowParser(const std::string& className) : m_className(className) {}
    virtual ~IWindowParser() = default;
    // Reads the element's attributes and properties into the window.
    virtual bool parseWindow(const engine::XmlElement& element, IWindow* window);
    virtual IWindow* createWindow(IWindow* parent) = 0;

    const std::string& getClassName() const { return m_className; }
    bool canParse(const std::string& className) const { return className == m_className; }
    // Into the given window, or into a new one under the parent. Null when it fails.
    IWindow* parse(const engine::XmlElement& element, IWindow* parent, IWindow* window);

  protected:
    // A property: the text of a child element.
    static std::string getXmlItemString(const engine::XmlElement& element, const std::string& name,
                                        const std::string& fallback = "");
    static int getXmlItemInt(const engine::XmlElement& element, const std::string& name, int fallback);
    static float getXmlItemFloat(const engine::XmlElement& element, const std::string& name, float fallback);
    static bool getXmlItemBoolean(const engine::XmlElement& element, const std::string& name, bool fallback);

  private:
    std::string m_className;
};

// Builds windows from layout files.
class UiParser {
  public:
    static UiParser* getInstance();

    bool initialize();
    void terminate();

    // The first parser of a class name stays; a second one is deleted, and the answer is false.
    bool addParser(IWindowParser* parser);
    IWindowParser* findParser(const std::string& className) const;

    // A new window under the parent, or null.
    IWindow* loadFromFile(const std::string& path, IWindow* parent, float scale = 1);
    IWindow* loadFromXml(const std::string& text, IWindow* parent, float scale = 1);
    IWindow* parseWindowFromXml(const engine::XmlElement& element, IWindow* parent, float scale = 1);
    // Into a window that stands already: a panel with its own layout.
    bool attachFromFile(const std::string& path, IWindow* window, float scale = 1);
    bool attachFromXml(const std::string& text, IWindow* window, float scale = 1);
    bool attachWindowFromXml(const engine::XmlElement& element, IWindow* window, float scale = 1);

    float getScale() const { return m_scale; }  // of the layout being read

  private:
    UiParser() = default;
    // The window and all below it.
    IWindow* parse(const engine::XmlElement& element, IWindow* parent, IWindow* window, float scale);

    std::map<std::string, std::unique_ptr<IWindowParser>> m_parsers;
    float m_scale = 1;
};
