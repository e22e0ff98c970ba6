#pragma once

#include <map>
#include <mutex>
#include <string>

namespace engine {

// Values by key, kept in one file. Every change is on disk when the call returns, and the file is replaced whole.
class SettingsStore {
  public:
    static SettingsStore& getInstance();

    // Reads what is there; a damaged file counts as empty. Where there is none yet, the settings that an earlier
    // version kept elsewhere move here.
    void open(const std::string& path, const std::string& earlier = "");

    bool getBool(const std::string& key, bool fallback) const;
    int getInt(const std::string& key, int fallback) const;
    std::string getString(const std::string& key, const std::string& fallback) const;
    void setBool(const std::string& key, bool value);
    void setInt(const std::string& key, int value);
    void setString(const std::string& key, const std::string& value);

    // Not readable in the file. A clear text that an earlier run stored under the key is still read.
    std::string getSecret(const std::string& key, const std::string& fallback) const;
    void protect(const std::string& key);  // a secret that an earlier run has left in the clear
    void setSecret(const std::string& key, const std::string& value);

    void remove(const std::string& key);

  private:
    SettingsStore();
    ~SettingsStore();
    void save();
    std::string readSecretKey() const;
    std::string makeSecretKey() const;

    mutable std::mutex m_mutex;
    std::string m_path;
    std::map<std::string, std::string> m_values;
    bool m_saved = true;
};

}  // namespace engine
