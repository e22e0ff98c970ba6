#pragma once

#include <memory>
#include <string>
#include <vector>

class TiXmlDocument;
class TiXmlElement;

namespace engine {

// An element of a document, or none: then every question has its default as the answer. Valid as long as its document.
class XmlElement {
  public:
    XmlElement() = default;
    explicit XmlElement(const TiXmlElement* element) : m_element(element) {}
    explicit operator bool() const { return m_element != nullptr; }

    std::string getName() const;
    bool hasAttribute(const std::string& name) const;
    std::string getAttribute(const std::string& name, const std::string& fallback = "") const;
    int getInt(const std::string& name, int fallback = 0) const;
    float getFloat(const std::string& name, float fallback = 0) const;
    std::string getText() const;

    // By name, or any.
    XmlElement getChild(const std::string& name = "") const;
    XmlElement getNext(const std::string& name = "") const;
    std::vector<XmlElement> getChildren(const std::string& name = "") const;

    std::string print() const;

  private:
    const TiXmlElement* m_element = nullptr;
};

// Every XML text of the game is read through here: whatever is wrong with it, nothing worse happens than an empty
// document.
class XmlDocument {
  public:
    static constexpr size_t MAX_SIZE = 16 * 1024 * 1024;
    static constexpr int MAX_DEPTH = 200;
    static constexpr int MAX_ATTRIBUTES = 200;  // of an element

    // A text that is no XML, or too large or deep to be ours, has no root; the log names it.
    XmlDocument(const std::string& text, const std::string& nameForLog);
    ~XmlDocument();

    XmlElement getRoot() const;

  private:
    std::unique_ptr<TiXmlDocument> m_document;
};

// Text as it may stand in an attribute or between tags.
std::string escapeXml(const std::string& text);

}  // namespace engine
