#pragma once

#include <map>
#include <memory>
#include <string>

#include "ui/IWindowParser.h"

// Builds windows from layout files.
class UiParser {
  public:
    static UiParser* getInstance();

    bool initialize();
    void terminate();

    // The first parser of a class name stays; a second one is deleted, and the answer is false.
    bool addParser(IWindowParser* parser);
    IWindowParser* findParser(const std::string& className) const;
    // Adds what registerWindow() collected.
    void addRegisteredParsers();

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
