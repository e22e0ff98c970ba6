#include "engine/files/Xml.h"

#include <tinyxml.h>
#include <utf8.h>

#include <algorithm>
#include <cctype>
#include <iterator>
#include <string_view>

#include "engine/base/Log.h"

namespace engine {
namespace {

// The parser calls itself for every level, so a text that is nested too deeply must not reach it. This reads tags as
// the parser does, so that no text can hide its levels.
bool isNestedTooDeeply(std::string_view text) {
    const auto startsElement = [](unsigned char c) { return std::isalpha(c) || c == '_' || c >= 127; };
    int depth = 0;
    for (size_t at = text.find('<'); at < text.size(); at = text.find('<', at)) {
        const auto skipTo = [&](std::string_view end) {
            const size_t found = text.find(end, at);
            at = found == std::string_view::npos ? text.size() : found + end.size();
        };
        const std::string_view tag = text.substr(at);
        if (tag.starts_with("<!--")) {
            skipTo("-->");
        } else if (tag.starts_with("<![CDATA[")) {
            skipTo("]]>");
        } else if (tag.size() > 1 && startsElement(tag[1])) {
            if (++depth > XmlDocument::MAX_DEPTH) return true;
            char quote = 0;  // within a value
            for (; at < text.size() && (quote || text[at] != '>'); ++at) {
                const char c = text[at];
                if (quote ? c == quote : c == '"' || c == '\'') quote = quote ? 0 : c;
            }
            if (text[at - 1] == '/') --depth;
        } else {
            if (tag.starts_with("</")) depth = std::max(depth - 1, 0);
            skipTo(">");
        }
    }
    return false;
}

// A broken character would take what follows it, a quote for example, with it.
std::string withoutBrokenCharacters(const std::string& text) {
    std::string sound;
    utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(sound), '?');
    return sound;
}

template <class Node>
const TiXmlElement* firstChild(const Node* node, const std::string& name) {
    return name.empty() ? node->FirstChildElement() : node->FirstChildElement(name.c_str());
}

}  // namespace

std::string XmlElement::getName() const { return m_element ? m_element->ValueStr() : ""; }

bool XmlElement::hasAttribute(const std::string& name) const {
    return m_element && m_element->Attribute(name.c_str()) != nullptr;
}

std::string XmlElement::getAttribute(const std::string& name, const std::string& fallback) const {
    const char* value = m_element ? m_element->Attribute(name.c_str()) : nullptr;
    return value ? value : fallback;
}

int XmlElement::getInt(const std::string& name, int fallback) const {
    int value = fallback;
    if (m_element) m_element->QueryIntAttribute(name.c_str(), &value);
    return value;
}

float XmlElement::getFloat(const std::string& name, float fallback) const {
    float value = fallback;
    if (m_element) m_element->QueryFloatAttribute(name.c_str(), &value);
    return value;
}

std::string XmlElement::getText() const {
    const char* text = m_element ? m_element->GetText() : nullptr;
    return text ? text : "";
}

XmlElement XmlElement::getChild(const std::string& name) const {
    return XmlElement(m_element ? firstChild(m_element, name) : nullptr);
}

XmlElement XmlElement::getNext(const std::string& name) const {
    if (!m_element) return {};
    return XmlElement(name.empty() ? m_element->NextSiblingElement() : m_element->NextSiblingElement(name.c_str()));
}

std::vector<XmlElement> XmlElement::getChildren(const std::string& name) const {
    std::vector<XmlElement> children;
    for (XmlElement child = getChild(name); child; child = child.getNext(name)) children.push_back(child);
    return children;
}

std::string XmlElement::print() const {
    if (!m_element) return "";
    TiXmlPrinter printer;
    m_element->Accept(&printer);
    return printer.Str();
}

XmlDocument::XmlDocument(const std::string& given, const std::string& nameForLog)
    : m_document(std::make_unique<TiXmlDocument>()) {
    const std::string text = withoutBrokenCharacters(given);
    if (text.size() > MAX_SIZE || isNestedTooDeeply(text)) {
        logError("%s is too large or too deeply nested", nameForLog.c_str());
        return;
    }
    m_document->Parse(text.c_str(), nullptr, TIXML_ENCODING_UTF8);
    if (m_document->Error()) {
        logError("%s is no XML: %s, line %d", nameForLog.c_str(), m_document->ErrorDesc(), m_document->ErrorRow());
        m_document->Clear();
    }
}

XmlDocument::~XmlDocument() = default;

XmlElement XmlDocument::getRoot() const { return XmlElement(m_document->RootElement()); }

std::string escapeXml(const std::string& text) {
    std::string escaped;
    TiXmlBase::EncodeString(text, &escaped);
    return escaped;
}

}  // namespace engine
