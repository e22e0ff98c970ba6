/*
 * Keeps settings as strings in a map and rewrites the whole file when one changes; as long as no
 * path is set, they live in memory only. The typed getters and setters go through getString and
 * setString, which take the lock, while save relies on its caller holding it. Secrets take the
 * same way as sealed text, with their key in a second file beside the settings.
 */
#include "engine/files/SettingsStore.h"

#include <unistd.h>

#include <charconv>
#include <optional>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/files/Seal.h"

namespace engine {
namespace {

constexpr const char* FIRST_LINE = "settings 1";
constexpr const char* LAST_LINE = "end";
constexpr const char* KEY_ENDING = ".key";

// Leaves no bare "=" or line break in a key or value, so the first "=" of a line is the separator.
// The key "a=b" is written as "a\eb".
std::string escape(const std::string& text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '\\') {
            escaped += "\\\\";
        } else if (c == '\n') {
            escaped += "\\n";
        } else if (c == '=') {
            escaped += "\\e";
        } else {
            escaped += c;
        }
    }
    return escaped;
}

std::string unescape(const std::string& text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A lone backslash at the very end is kept as it is; there is no character after it to
        // read.
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char c = text[++i];
        plain += c == 'n' ? '\n' : c == 'e' ? '=' : c;
    }
    return plain;
}

std::optional<std::map<std::string, std::string>> parse(const std::string& text) {
    std::istringstream lines(text);
    std::string line;
    if (!std::getline(lines, line) || line != FIRST_LINE) return {};
    std::map<std::string, std::string> values;
    while (std::getline(lines, line) && line != LAST_LINE) {
        const size_t middle = line.find('=');
        if (middle == std::string::npos) return {};
        values[unescape(line.substr(0, middle))] = unescape(line.substr(middle + 1));
    }
    // The last line shows that the file is complete: a text cut off earlier ends the loop without
    // it and is rejected. No entry can be taken for it, since each contains "=".
    if (line != LAST_LINE) return {};
    return values;
}

// With the key to their secrets, which goes first: once the settings are there, nothing more is taken over. False when
// they have to stay where they were.
bool moveSettings(const std::string& from, const std::string& to) {
    const auto& files = FileSystem::getInstance();
    // Determined once, before anything is written. If there are settings at the new place already,
    // nothing is copied and the earlier files are just removed.
    const bool isFirst = !files.exists(to);
    for (const char* part : {KEY_ENDING, ""}) {
        const auto text = isFirst ? files.readText(from + part) : std::nullopt;
        if (text && !FileSystem::replaceFile(to + part, text->data(), text->size(), 0600)) return false;
    }
    // Reached only when no copy failed; after a failure both earlier files are still there.
    for (const char* part : {KEY_ENDING, ""}) unlink((from + part).c_str());
    return true;
}

}  // namespace

SettingsStore& SettingsStore::getInstance() {
    static auto* instance = new SettingsStore;
    return *instance;
}

SettingsStore::SettingsStore() = default;
SettingsStore::~SettingsStore() = default;

void SettingsStore::open(const std::string& path, const std::string& earlier) {
    const std::lock_guard lock(m_mutex);
    m_path = path;
    // With equal paths the move would delete the very file that is to be read. When a move fails,
    // the earlier path stays in use for reading and saving.
    if (!earlier.empty() && earlier != path && !moveSettings(earlier, path)) m_path = earlier;
    m_values.clear();
    m_saved = true;
    const auto text = FileSystem::getInstance().readText(m_path);
    if (!text) return;
    if (auto values = parse(*text)) {
        m_values = std::move(*values);
    } else {
        // The map is empty here, so the next save replaces the damaged file.
        logError("The settings in %s are damaged, starting with none", m_path.c_str());
    }
}

bool SettingsStore::getBool(const std::string& key, bool fallback) const { return getInt(key, fallback) != 0; }

int SettingsStore::getInt(const std::string& key, int fallback) const {
    const std::string text = getString(key, "");
    int value = 0;
    const auto end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    // The whole text has to be a number that fits: "12px", an empty text or an overflow gives the
    // fallback.
    return result.ec == std::errc() && result.ptr == end ? value : fallback;
}

std::string SettingsStore::getString(const std::string& key, const std::string& fallback) const {
    const std::lock_guard lock(m_mutex);
    const auto value = m_values.find(key);
    return value == m_values.end() ? fallback : value->second;
}

// Stored as "1" or "0"; getBool takes any number but 0 for true.
void SettingsStore::setBool(const std::string& key, bool value) { setInt(key, value); }

void SettingsStore::setInt(const std::string& key, int value) { setString(key, std::to_string(value)); }

void SettingsStore::setString(const std::string& key, const std::string& value) {
    const std::lock_guard lock(m_mutex);
    const auto [known, added] = m_values.try_emplace(key, value);
    // An unchanged value costs no write, unless the last save failed: then setting it again is a
    // new attempt.
    if (!added && known->second == value && m_saved) return;
    known->second = value;
    save();
}

void SettingsStore::remove(const std::string& key) {
    const std::lock_guard lock(m_mutex);
    if (m_values.erase(key) > 0) save();
}

std::string SettingsStore::getSecret(const std::string& key, const std::string& fallback) const {
    // Takes no lock around the whole, as getString locks by itself and the mutex is not recursive.
    const std::string stored = getString(key, fallback);
    if (!isSealed(stored)) return stored;
    if (auto text = unseal(stored, key, readSecretKey())) return *text;
    logError("The protected setting %s cannot be read", key.c_str());
    return fallback;
}

void SettingsStore::protect(const std::string& key) {
    const std::string stored = getString(key, "");
    // Sealing a sealed text again would make getSecret return the inner sealed form.
    if (!stored.empty() && !isSealed(stored)) setSecret(key, stored);
}

void SettingsStore::setSecret(const std::string& key, const std::string& value) {
    if (m_path.empty()) return setString(key, value);  // nothing reaches the disk
    // The setting's key serves as the label, so a sealed value copied to another setting does not
    // open there.
    const std::string sealed = seal(value, key, makeSecretKey());
    if (sealed.empty()) {
        logError("The protected setting %s cannot be stored", key.c_str());
        // Drops the previous value too, so that getSecret gives its fallback rather than an
        // outdated secret.
        remove(key);
    } else {
        setString(key, sealed);
    }
}

// Beside the settings, for nobody but the game's own user.
std::string SettingsStore::readSecretKey() const {
    return FileSystem::getInstance().readText(m_path + KEY_ENDING).value_or("");
}

std::string SettingsStore::makeSecretKey() const {
    std::string key = readSecretKey();
    if (key.size() != SEAL_KEY_SIZE) {
        key = makeSealKey();
        // A key that could not be written is given up: what it sealed would be unreadable after a
        // restart. The empty key makes seal fail, and setSecret then stores nothing.
        if (!key.empty() && !FileSystem::replaceFile(m_path + KEY_ENDING, key.data(), key.size(), 0600)) key.clear();
    }
    return key;
}

void SettingsStore::save() {
    if (m_path.empty()) return;
    std::string text = std::string(FIRST_LINE) + "\n";
    for (const auto& [key, value] : m_values) text += escape(key) + "=" + escape(value) + "\n";
    // The result is remembered for setString, which otherwise skips equal values.
    m_saved = FileSystem::replaceFile(m_path, text + LAST_LINE + "\n");
}

}  // namespace engine
