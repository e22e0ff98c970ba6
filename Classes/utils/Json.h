#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Json {
class Value;
}

// Every JSON text of the game is read through here. A wrong shape is as good as a missing value: every question has its
// default as the answer, and nothing throws. Text and number both serve where one of them is asked for.
class JsonValue {
  public:
    JsonValue();  // nothing
    // Nothing when the text is no JSON.
    static JsonValue parse(const std::string& text);

    bool isNothing() const;
    bool isObject() const;
    bool isArray() const;

    bool has(const std::string& key) const;
    JsonValue operator[](const std::string& key) const;
    std::vector<JsonValue> getItems() const;   // of an array
    std::vector<std::string> getKeys() const;  // of an object

    std::string asString(const std::string& fallback = "") const;
    int64_t asInt(int64_t fallback = 0) const;
    double asDouble(double fallback = 0) const;
    bool asBool(bool fallback = false) const;

  private:
    explicit JsonValue(std::shared_ptr<const Json::Value> value) : m_value(std::move(value)) {}
    std::shared_ptr<const Json::Value> m_value;
};
