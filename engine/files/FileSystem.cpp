/*
 * Serves reads from two sides: an absolute path goes straight to the operating system, a relative
 * one is normalised and looked up through PhysicsFS in the mounted roots. One mutex covers
 * mounting, unmounting and these lookups, and the folder names too. m_roots leads from a
 * normalised path to the name PhysicsFS knows it by, which for a package changes with each mount.
 * Writing goes past the roots and the mutex: a temporary file is filled, synced and renamed.
 */
#include "engine/files/FileSystem.h"

#include <fcntl.h>
#include <physfs.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <memory>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/files/PackageIo.h"

namespace engine {
namespace {

// No file of the game comes near this, and no text near its part of it; a damaged package may claim any size.
template <class Bytes>
constexpr int64_t MAX_FILE_SIZE = 256 * 1024 * 1024;
// The type that is read into chooses the limit: readText gets 16 MiB, read gets 256 MiB.
template <>
constexpr int64_t MAX_FILE_SIZE<std::string> = 16 * 1024 * 1024;

// Fetching the code also resets it in PhysicsFS, so a second call for the same failure finds no
// error.
const char* getLastError() { return PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode()); }

// One name for a root, however its path was put together.
std::string normalizeRoot(const std::string& path) {
    // "/data/a/../b/" becomes "/data/b/" here and "/data/b" after the loop, which leaves a lone
    // "/" as it is.
    std::string normal = std::filesystem::path(path).lexically_normal();
    while (normal.size() > 1 && normal.back() == '/') normal.pop_back();
    return normal;
}

// The path from a search root, without ".." and "."; nothing when it would leave the root.
std::string normalizeRelative(const std::string& path) {
    // Normalising gathers any ".." that is left at the front, so looking at the start is enough:
    // "a/../b" becomes "b", while "a/../../b" becomes "../b" and is refused.
    std::string normal = std::filesystem::path(path).lexically_normal();
    if (normal == ".." || normal.starts_with("../")) return "";
    return normal;
}

// Owns a file descriptor and closes it at the end of the scope; a negative number from a failed
// open is left alone. It cannot be copied, as two owners would close the same number twice.
class Descriptor {
  public:
    explicit Descriptor(int number) : m_number(number) {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (m_number >= 0) close(m_number);
    }
    int get() const { return m_number; }

  private:
    int m_number;
};

// Non-blocking, so that a path which names a pipe is refused instead of waited for.
template <class Bytes>
std::optional<Bytes> readAbsolute(const std::string& path) {
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK));
    struct stat status {};
    // Asks the open descriptor and not the path, so the type and size belong to the very file that
    // is read below, even if the path is replaced meanwhile.
    if (file.get() < 0 || fstat(file.get(), &status) != 0 || !S_ISREG(status.st_mode) || status.st_size == 0) return {};
    if (status.st_size > MAX_FILE_SIZE<Bytes>) {
        logError("%s is too large to be read", path.c_str());
        return {};
    }
    Bytes bytes(static_cast<size_t>(status.st_size), 0);
    size_t done = 0;
    while (done < bytes.size()) {
        // One read may return less than was asked for, so the loop goes on from where it stopped.
        // A count of 0 before the end means that the file shrank after fstat.
        const ssize_t count = ::read(file.get(), bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) {
            logError("%s cannot be read: %s", path.c_str(), count < 0 ? strerror(errno) : "it became shorter");
            return {};
        }
        done += static_cast<size_t>(count);
    }
    return bytes;
}

template <class Bytes>
std::optional<Bytes> readFromRoots(const std::string& path) {
    const std::unique_ptr<PHYSFS_File, int (*)(PHYSFS_File*)> file(PHYSFS_openRead(path.c_str()), PHYSFS_close);
    if (!file) return {};
    const int64_t size = PHYSFS_fileLength(file.get());
    if (size == 0) return {};
    // PhysicsFS reports -1 for a length it cannot determine, which must not reach the cast to
    // size_t.
    if (size < 0 || size > MAX_FILE_SIZE<Bytes>) {
        logError("%s is too large to be read", path.c_str());
        return {};
    }
    Bytes bytes(static_cast<size_t>(size), 0);
    if (PHYSFS_readBytes(file.get(), bytes.data(), bytes.size()) != size) {
        logError("%s cannot be read: %s", path.c_str(), getLastError());
        return {};
    }
    return bytes;
}

template <class Bytes>
std::optional<Bytes> readFile(const std::string& path, std::mutex& roots) {
    if (path.starts_with('/')) return readAbsolute<Bytes>(path);
    const std::string relative = normalizeRelative(path);
    if (relative.empty()) return {};
    // Held until readFromRoots has closed its file, because PhysicsFS refuses to unmount a root
    // with files open in it. Absolute paths touch no root and need no lock.
    const std::lock_guard lock(roots);
    return readFromRoots<Bytes>(relative);
}

// Sets the mode explicitly, since mkostemp creates files for the owner alone. An interrupted write
// neither returns nor advances and is tried again. The fsync has to come before the caller's
// rename, or a power loss could leave the new name on incomplete content.
bool writeWhole(int descriptor, const void* data, size_t size, unsigned mode) {
    if (fchmod(descriptor, mode) != 0) return false;
    for (size_t done = 0; done < size;) {
        const ssize_t count = write(descriptor, static_cast<const char*>(data) + done, size - done);
        if (count < 0 && errno != EINTR) return false;
        if (count > 0) done += static_cast<size_t>(count);
    }
    return fsync(descriptor) == 0;
}

}  // namespace

FileSystem& FileSystem::getInstance() {
    // Never destroyed: threads may still read while the process ends.
    static auto* instance = new FileSystem;
    return *instance;
}

FileSystem::FileSystem() {
    if (!PHYSFS_init(nullptr)) {
        logError("No search roots: %s", getLastError());
        return;
    }
    PHYSFS_permitSymbolicLinks(1);
    // Packages are zip files; what looks like another kind of archive is a damaged one.
    std::vector<std::string> archivers;
    // The extensions are copied first, because deregistering changes the list that is being
    // walked.
    for (const PHYSFS_ArchiveInfo** info = PHYSFS_supportedArchiveTypes(); *info; ++info) {
        archivers.emplace_back((*info)->extension);
    }
    for (const std::string& extension : archivers) {
        if (extension != "ZIP") PHYSFS_deregisterArchiver(extension.c_str());
    }
}

FileSystem::~FileSystem() = default;

// A package always gets a new name: PhysicsFS takes one that it knows for done and goes on with the old content.
static std::string mountPackage(PHYSFS_Io* package, const std::string& path, int number, bool below) {
    // The third mount, of "/data/a.zip", is named "/data/a.zip#3.zip".
    const std::string name = path + "#" + std::to_string(number) + ".zip";
    // PhysicsFS owns the package only once this succeeds; after a failure it has to be destroyed
    // here.
    if (PHYSFS_mountIo(package, name.c_str(), nullptr, below)) return name;
    package->destroy(package);
    return "";
}

// The name under which PhysicsFS has it, or nothing.
std::string FileSystem::mount(const std::string& path, bool below) {
    // The caller holds m_mutex, which also guards the counter m_mounted.
    std::error_code ignored;
    if (std::filesystem::is_directory(path, ignored)) {
        // Told apart from the same folder as a search root.
        const std::string name = below ? path + "/" : path;
        if (PHYSFS_mount(name.c_str(), nullptr, below)) return name;
    } else if (PHYSFS_Io* package = openPackage(path)) {
        const std::string name = mountPackage(package, path, ++m_mounted, below);
        if (!name.empty()) return name;
    } else {
        logError("Search root %s is skipped: there is no such file", path.c_str());
        return "";
    }
    logError("Search root %s is skipped: %s", path.c_str(), getLastError());
    return "";
}

void FileSystem::setResourceFolder(const std::string& folder) {
    const std::lock_guard lock(m_mutex);
    if (!m_resourceRoot.empty()) PHYSFS_unmount(m_resourceRoot.c_str());
    m_resourceRoot = mount(normalizeRoot(folder), true);
}

bool FileSystem::addSearchRoot(const std::string& path) {
    const std::string root = normalizeRoot(path);
    const std::lock_guard lock(m_mutex);
    const auto known = m_roots.find(root);
    // A folder is mounted under its own path, a package under a name with a number added.
    // Comparing this name with the root therefore tells which of the two stood here.
    const std::string before = known == m_roots.end() ? "" : known->second;
    // A folder keeps its name and must go before it can come back on top; a package only when the new one can be read.
    if (before == root) {
        PHYSFS_unmount(before.c_str());
        m_roots.erase(known);
    }
    const std::string now = mount(root, false);
    if (now.empty()) return false;
    // The new package is already mounted on top by now, and an unreadable one has returned above,
    // so the old one stays until it has a successor.
    if (!before.empty() && before != root) PHYSFS_unmount(before.c_str());
    m_roots[root] = now;
    return true;
}

bool FileSystem::addPackage(const std::string& name, const std::string& bytes) {
    const std::lock_guard lock(m_mutex);
    PHYSFS_Io* package = openPackageOf(bytes);
    const std::string now = package ? mountPackage(package, name, ++m_mounted, false) : "";
    if (now.empty()) {
        logError("Package %s is skipped: %s", name.c_str(), getLastError());
        return false;
    }
    // A new name creates an empty entry here, which means that there is nothing to unmount.
    std::string& root = m_roots[normalizeRoot(name)];
    if (!root.empty()) PHYSFS_unmount(root.c_str());
    root = now;
    return true;
}

bool FileSystem::isSearchRoot(const std::string& path) const {
    const std::lock_guard lock(m_mutex);
    return m_roots.count(normalizeRoot(path)) != 0;
}

void FileSystem::removeSearchRoot(const std::string& path) {
    const std::lock_guard lock(m_mutex);
    const auto root = m_roots.find(normalizeRoot(path));
    if (root == m_roots.end()) return;
    PHYSFS_unmount(root->second.c_str());
    m_roots.erase(root);
}

void FileSystem::removeAllSearchRoots() {
    const std::lock_guard lock(m_mutex);
    // The shipped resources are kept in m_resourceRoot and not in this map, so they are not
    // touched.
    for (const auto& [path, name] : m_roots) PHYSFS_unmount(name.c_str());
    m_roots.clear();
}

std::optional<std::vector<uint8_t>> FileSystem::read(const std::string& path) const {
    return readFile<std::vector<uint8_t>>(path, m_mutex);
}

std::optional<std::string> FileSystem::readText(const std::string& path) const {
    return readFile<std::string>(path, m_mutex);
}

// Looks at the type only: an empty file exists, although read returns nothing for it, and a folder
// does not.
bool FileSystem::exists(const std::string& path) const {
    if (path.starts_with('/')) {
        std::error_code ignored;
        return std::filesystem::is_regular_file(path, ignored);
    }
    const std::string relative = normalizeRelative(path);
    PHYSFS_Stat status;
    const std::lock_guard lock(m_mutex);
    return PHYSFS_stat(relative.c_str(), &status) && status.filetype == PHYSFS_FILETYPE_REGULAR;
}

void FileSystem::setExternalFolder(const std::string& folder) {
    const std::lock_guard lock(m_mutex);
    m_externalFolder = folder.ends_with('/') ? folder : folder + "/";
}

std::string FileSystem::getExternalFolder() const {
    const std::lock_guard lock(m_mutex);
    return m_externalFolder;
}

void FileSystem::setPrivateFolder(const std::string& folder) {
    const std::lock_guard lock(m_mutex);
    m_privateFolder = folder.ends_with('/') ? folder : folder + "/";
}

std::string FileSystem::getPrivateFolder() const {
    const std::lock_guard lock(m_mutex);
    return m_privateFolder;
}

// A name of its own for each writer, so that nobody waits for another or writes into his file.
static constexpr std::string_view UNFINISHED = ".new-XXXXXX";

bool FileSystem::replaceFile(const std::string& path, const void* data, size_t size, unsigned mode) {
    std::string beside = path + std::string(UNFINISHED);
    // Replaces the six X in place, so that beside then holds the real name for rename and unlink.
    // Being in the same folder keeps both names on one file system, where rename swaps them in one
    // step.
    const Descriptor file(mkostemp(beside.data(), O_CLOEXEC));
    if (file.get() >= 0 && writeWhole(file.get(), data, size, mode) && rename(beside.c_str(), path.c_str()) == 0) {
        return true;
    }
    // Logged before the unlink, which could overwrite errno.
    logError("%s cannot be written: %s", path.c_str(), strerror(errno));
    if (file.get() >= 0) unlink(beside.c_str());
    return false;
}

void FileSystem::removeUnfinished(const std::string& folder) {
    constexpr size_t RANDOM_PART = 6;
    const std::string_view known = UNFINISHED.substr(0, UNFINISHED.size() - RANDOM_PART);
    std::error_code error;
    // The calls that take an error code don't throw; a folder that is missing or cannot be read
    // just ends the loop.
    for (std::filesystem::directory_iterator file(folder, error), end; !error && file != end; file.increment(error)) {
        const std::string path = file->path().string();
        // The size check keeps the subtraction from wrapping round. For "save.json.new-a1B2c3", 20
        // characters long, the comparison starts at 20 - 11 = 9 and finds ".new-"; the six random
        // characters are not looked at.
        if (path.size() > UNFINISHED.size() &&
            path.compare(path.size() - UNFINISHED.size(), known.size(), known) == 0) {
            unlink(path.c_str());
        }
    }
}

}  // namespace engine
