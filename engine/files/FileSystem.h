#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// Files by relative path over a stack of search roots, the newest first: folders, and zip packages. What ships with
// the game stands below all of them.
class FileSystem {
  public:
    static FileSystem& getInstance();

    // The folder of what ships with the application.
    void setResourceFolder(const std::string& folder);
    // A folder or a zip package by its full path, above all others; one that stands there already is opened anew, so
    // that a package which was replaced on disk shows its new content. A missing or damaged one is skipped.
    bool addSearchRoot(const std::string& path);
    void removeSearchRoot(const std::string& path);
    void removeAllSearchRoots();  // the shipped resources stay

    // The whole file; nothing when it is missing or empty. An absolute path is read as it is.
    std::optional<std::vector<uint8_t>> read(const std::string& path) const;
    std::optional<std::string> readText(const std::string& path) const;
    bool exists(const std::string& path) const;

    // Where the game may write: absolute, ends in "/".
    void setExternalFolder(const std::string& folder);
    const std::string& getExternalFolder() const;

    // Written beside the file, then put in its place, so that a kill in between leaves the old one whole.
    static bool replaceFile(const std::string& path, const void* data, size_t size);
    static bool replaceFile(const std::string& path, const std::string& text) {
        return replaceFile(path, text.data(), text.size());
    }

  private:
    FileSystem();
    ~FileSystem();
};

}  // namespace engine
