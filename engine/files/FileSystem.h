#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// Files by relative path over a stack of search roots, the newest first: folders, and zip packages. What ships with
// the game stands below all of them. Every call may come from any thread.
class FileSystem {
  public:
    static FileSystem& getInstance();

    // The folder of what ships with the application.
    void setResourceFolder(const std::string& folder);
    // A folder or a zip package by its full path, above all others; one that stands there already is opened anew, so
    // that a package which was replaced on disk shows its new content. A missing or damaged one is skipped; what the
    // same path gave before goes on being read then.
    bool addSearchRoot(const std::string& path);
    // The same with the package's bytes. What the name gives then is what they hold, whatever happens on disk.
    bool addPackage(const std::string& name, const std::string& bytes);
    bool isSearchRoot(const std::string& path) const;
    void removeSearchRoot(const std::string& path);
    void removeAllSearchRoots();  // the shipped resources stay

    // The whole file; nothing when it is missing or empty. An absolute path is read as it is.
    std::optional<std::vector<uint8_t>> read(const std::string& path) const;
    std::optional<std::string> readText(const std::string& path) const;
    bool exists(const std::string& path) const;

    // Where the game may write: absolute, ends in "/". Other applications may read and write there too.
    void setExternalFolder(const std::string& folder);
    std::string getExternalFolder() const;
    // The same for this application alone.
    void setPrivateFolder(const std::string& folder);
    std::string getPrivateFolder() const;

    // Written beside the file, then put in its place, so that a kill in between leaves the old one whole.
    static bool replaceFile(const std::string& path, const void* data, size_t size, unsigned mode = 0660);
    static bool replaceFile(const std::string& path, const std::string& text) {
        return replaceFile(path, text.data(), text.size());
    }

    // What writers that were killed have left in the folder. Nobody may be writing there.
    static void removeUnfinished(const std::string& folder);

  private:
    FileSystem();
    ~FileSystem();
    std::string mount(const std::string& path, bool below);

    // A package cannot be closed while somebody reads from it.
    mutable std::mutex m_mutex;
    std::map<std::string, std::string> m_roots;  // by path: the name under which it is mounted
    std::string m_resourceRoot;
    std::string m_externalFolder;
    std::string m_privateFolder;
    int m_mounted = 0;
};

}  // namespace engine
