#pragma once

#include <string>

#include "engine/files/Xml.h"

class IWindow;

// Makes the windows of one class from their layout elements.
class IWindowParser {
  public:
    explicit IWindowParser(const std::string& className) : m_className(className) {}
    virtual ~IWindowParser() = default;
    // Reads the element's attributes and properties into the window. False when it is a window of another kind.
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
