/*
 * Puts a forgiving front on jsoncpp: each question checks the type first, because jsoncpp throws
 * on many wrong ones. A parsed tree is shared and never changed. Children point into it without
 * copying and keep all of it alive, so a child may outlive the value it came from, and a small one
 * can hold a large tree in memory.
 */
#include "utils/Json.h"

#include <json/json.h>

#include <cstdlib>

namespace {

// One null node serves all values that hold nothing, so the methods can use m_value without a
// pointer check.
const std::shared_ptr<const Json::Value>& nothing() {
    static const auto value = std::make_shared<const Json::Value>();
    return value;
}

}  // namespace

JsonValue::JsonValue() : m_value(nothing()) {}

JsonValue JsonValue::parse(const std::string& text) {
    Json::CharReaderBuilder builder;
    builder["collectComments"] = false;
    // The parser recurses for each level of nesting, so without a limit a deeply nested text could
    // use up the stack.
    builder["stackLimit"] = 200;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    auto value = std::make_shared<Json::Value>();
    std::string errors;
    try {
        if (!reader->parse(text.data(), text.data() + text.size(), value.get(), &errors)) return {};
    } catch (const Json::Exception&) {  // nested deeper than the limit
        return {};
    }
    return JsonValue(std::move(value));
}

bool JsonValue::isNothing() const { return m_value->isNull(); }
bool JsonValue::isObject() const { return m_value->isObject(); }
bool JsonValue::isArray() const { return m_value->isArray(); }

bool JsonValue::has(const std::string& key) const { return isObject() && m_value->isMember(key); }

JsonValue JsonValue::operator[](const std::string& key) const {
    if (!has(key)) return {};
    // This shared_ptr constructor shares ownership of the tree but points at the child.
    return JsonValue(std::shared_ptr<const Json::Value>(m_value, &(*m_value)[key]));
}

std::vector<JsonValue> JsonValue::getItems() const {
    std::vector<JsonValue> items;
    if (!isArray()) return items;
    for (const auto& item : *m_value) items.push_back(JsonValue(std::shared_ptr<const Json::Value>(m_value, &item)));
    return items;
}

std::vector<std::string> JsonValue::getKeys() const {
    return isObject() ? m_value->getMemberNames() : std::vector<std::string>{};
}

std::string JsonValue::asString(const std::string& fallback) const {
    // jsoncpp throws when asked for an object or array as text, and gives an empty string for
    // null, which would hide the fallback.
    if (m_value->isNull() || m_value->isObject() || m_value->isArray()) return fallback;
    return m_value->asString();
}

int64_t JsonValue::asInt(int64_t fallback) const {
    if (m_value->isInt64()) return m_value->asInt64();
    if (m_value->isBool()) return m_value->asBool();
    // Whole numbers that fit were answered above. A fraction is cut toward zero, 2.9 to 2, and a
    // number too large gets the fallback, since casting it would be undefined.
    if (m_value->isDouble())
        return m_value->asDouble() > -9e18 && m_value->asDouble() < 9e18 ? static_cast<int64_t>(m_value->asDouble())
                                                                         : fallback;
    if (!m_value->isString()) return fallback;
    const std::string text = m_value->asString();
    char* end = nullptr;
    const int64_t number = std::strtoll(text.c_str(), &end, 10);
    // A number at the start is enough: "12 days" gives 12. For "days" strtoll leaves end at the
    // start, so the fallback is used.
    return end == text.c_str() ? fallback : number;
}

double JsonValue::asDouble(double fallback) const {
    if (m_value->isNumeric()) return m_value->asDouble();
    if (!m_value->isString()) return fallback;
    const std::string text = m_value->asString();
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    return end == text.c_str() ? fallback : number;
}

bool JsonValue::asBool(bool fallback) const {
    if (m_value->isBool()) return m_value->asBool();
    // Other text, such as "yes", is false; the fallback doesn't apply to text.
    if (m_value->isString()) return m_value->asString() == "true" || m_value->asString() == "1";
    return m_value->isNumeric() ? asInt() != 0 : fallback;
}
