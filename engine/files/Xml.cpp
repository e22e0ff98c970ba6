#include "engine/files/Xml.h"

#include <tinyxml.h>
#include <utf8.h>

#include <algorithm>
#include <cctype>
#include <iterator>
#include <optional>
#include <string_view>

#include "engine/base/Log.h"

namespace engine {
namespace {

// The parser takes everything from "&#" to the next ";" for one character, tags included.
bool hasDoubtfulCharacter(std::string_view text) {
    for (size_t at = text.find("&#"); at != std::string_view::npos; at = text.find("&#", at + 2)) {
        const size_t end = text.find_first_not_of("x0123456789abcdefABCDEF", at + 2);
        if (end == std::string_view::npos || text[end] != ';') return true;
    }
    return false;
}

// Where the ">" of a tag is; nothing unless each of its quotes encloses a value, nor with more attributes than ours
// have: the parser compares each with all others. Only an element's values hold "<", ">" or "=".
std::optional<size_t> findEndOfTag(std::string_view tag, bool isElement) {
    char last = 0;
    int attributes = 0;
    for (size_t at = 1; at < tag.size(); ++at) {
        const char c = tag[at];
        if (c == '>') return at;
        if (c == '<' || (c == '=' && ++attributes > XmlDocument::MAX_ATTRIBUTES)) return {};
        if (c == '"' || c == '\'') {
            const size_t end = tag.find(c, at + 1);
            if (end == std::string_view::npos) return {};
            if (isElement ? last != '=' : tag.substr(at, end - at).find_first_of("<>=") != std::string_view::npos)
                return {};
            at = end;
        }
        if (!std::isspace(static_cast<unsigned char>(c))) last = c;
    }
    return {};
}

// The parser calls itself for every level, so a text that is nested too deeply must not reach it. Nor must one that two
// readers could understand differently: it could hide its levels.
bool isDoubtfulOrTooDeep(std::string_view text) {
    const auto startsElement = [](unsigned char c) { return std::isalpha(c) || c == '_' || c >= 127; };
    if (hasDoubtfulCharacter(text)) return true;
    int depth = 0;
    for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
        const std::string_view tag = text.substr(at);
        if (tag.starts_with("<!-->") || tag.starts_with("<!--->")) return true;
        if (tag.starts_with("<!--") || tag.starts_with("<![CDATA[")) {
            at = text.find(tag[2] == '-' ? "-->" : "]]>", at);
            if (at == std::string_view::npos) return false;  // the parser says what is wrong
            continue;
        }
        const bool isElement = tag.size() > 1 && startsElement(tag[1]);
        const std::optional<size_t> end = findEndOfTag(tag, isElement);
        if (!end) return true;
        // A declaration's values are read as an element's are, up to its own end.
        if (tag[1] == '?' && (depth > 0 || tag[*end - 1] != '?')) return true;
        if (isElement && ++depth > XmlDocument::MAX_DEPTH) return true;
        if (isElement ? tag[*end - 1] == '/' : tag[1] == '/') depth = std::max(depth - 1, 0);
        at += *end;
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
    const std::string text = given.size() > MAX_SIZE ? "" : withoutBrokenCharacters(given);
    if (text.empty() || isDoubtfulOrTooDeep(text)) {
        logError("%s is too large or too deeply nested, or no XML", nameForLog.c_str());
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
