/*
 * Compares two lists, the one the server offers and the one kept on disk of what was installed, to
 * tell which packages must be fetched. initialize reads the local list, initRemotePatchFileList
 * replaces the server's, and addLocalFile followed by flushLocalFile notes an arrival. isUpToDate
 * relies on the listed digests and the file's size, so it is cheap; discardDamaged and
 * openAsListed read the package itself and hash it.
 */
#include "loader/PatchFileMgr.h"

#include <cstdint>
#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/files/FileSystem.h"
#include "engine/graphics/TextureCache.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Md5.h"

namespace {

std::string getLocalListPath() { return PatchFileMgr::getLocalPath(PatchFileMgr::LOCAL_PATCH_FILE_LIST); }

// A package may have been deleted or cut short since it was installed.
bool isWhole(const PatchFilesInfo::FILE_INFO_tag& package) {
    std::error_code missing;
    // With an error_code a missing file is reported here and doesn't throw.
    const auto size = std::filesystem::file_size(PatchFileMgr::getLocalPath(package.fileId), missing);
    // A listed size of "-1" becomes UINT32_MAX when it is parsed, and one without digits becomes
    // 0. For both, it is enough that the file exists.
    const bool isSizeKnown = package.size != 0 && package.size != UINT32_MAX;  // older lists may not have it
    return !missing && (!isSizeKnown || size == package.size);
}

}  // namespace

PatchFileMgr* PatchFileMgr::getInstance() {
    static auto* instance = new PatchFileMgr;
    return instance;
}

PatchFileMgr::PatchFileMgr() = default;
PatchFileMgr::~PatchFileMgr() = default;

bool PatchFileMgr::initialize() {
    m_local = {};  // another game in this process may have had another folder
    const std::string path = getLocalListPath();
    if (ISystemUtil::getInstance()->checkFileExist(path)) m_local.loadFromXmlFile(path);
    m_isLoaded = true;
    return true;
}

// A start that failed before the list was read has nothing to say about it.
void PatchFileMgr::terminate() {
    // The flag is cleared in the same step, so a second call writes nothing. Without it, an empty
    // list would replace the one on disk.
    if (std::exchange(m_isLoaded, false)) flushLocalFile();
}

bool PatchFileMgr::initRemotePatchFileList(const std::string& text) {
    // A list that breaks off at a bad entry still serves with those before it: three good ones and
    // a fourth without md5 give true. A page without a PatchList leaves the list empty and gives
    // false.
    return m_remote.parsePatchFile(text) || !m_remote.isEmpty();
}

void PatchFileMgr::addLocalFile(const std::string& fileId, const std::string& md5, uint32_t size) {
    // A new arrival counts as not yet unzipped, even if its predecessor was.
    m_local.addFileInfo(fileId, md5, size, "", false);
}

void PatchFileMgr::flushLocalFile() { m_local.saveToFile(getLocalListPath()); }

const PatchFilesInfo::FILE_INFO_tag& PatchFileMgr::getLocalFileInfo(const std::string& fileId) const {
    return m_local.getFileInfo(fileId);
}

const PatchFilesInfo::FILE_INFO_tag& PatchFileMgr::getRemoteFileInfo(const std::string& fileId) const {
    return m_remote.getFileInfo(fileId);
}

const std::string& PatchFileMgr::getLocalFileMd5(const std::string& fileId) const { return m_local.getFileMd5(fileId); }

const std::string& PatchFileMgr::getRemoteFileMd5(const std::string& fileId) const {
    return m_remote.getFileMd5(fileId);
}

bool PatchFileMgr::getRemoteFileUrl(std::string& url, const std::string& fileId) const {
    return m_remote.getFileUrl(url, fileId);
}

bool PatchFileMgr::isRemoteFileExist(const std::string& fileId) const {
    // The list is fetched from the server like a package but needn't name itself.
    return fileId == REMOTE_PATCH_FILE_LIST || m_remote.isFileExist(fileId);
}

bool PatchFileMgr::isUpToDate(const std::string& fileId) const {
    // The server's list has to be fetched anew each time, as nothing local can tell whether it has
    // changed.
    if (fileId == REMOTE_PATCH_FILE_LIST) return false;
    if (!m_remote.isFileExist(fileId)) return true;
    if (m_local.getFileMd5(fileId) != m_remote.getFileMd5(fileId)) return false;
    // Equal digests only compare the lists, so the disk is asked too: a package listed with 4096
    // bytes of which 1000 are left must be fetched again.
    return !m_local.isFileExist(fileId) || isWhole(m_local.getFileInfo(fileId));
}

std::string PatchFileMgr::getLocalPath(const std::string& fileId) {
    return ISystemUtil::getInstance()->getExternalFileDir() + fileId;
}

bool PatchFileMgr::isInstalled(const std::string& fileId) {
    return ISystemUtil::getInstance()->checkFileExist(getLocalPath(fileId));
}

void PatchFileMgr::discardDamaged(const std::string& fileId) const {
    if (!m_local.isFileExist(fileId) || !isInstalled(fileId)) return;
    const std::string digest = md5OfFile(getLocalPath(fileId));
    // Either digest will do, since a new package may lie in place before the local list has been
    // updated.
    if (isSameDigest(digest, getLocalFileMd5(fileId)) || isSameDigest(digest, getRemoteFileMd5(fileId))) return;
    LogUtil::getInstance()->error("%s is damaged and will be fetched again", fileId.c_str());
    // The local entry stays. If the server lists the same digest, it is isWhole that then notices
    // the missing file.
    ISystemUtil::getInstance()->removeFile(getLocalPath(fileId));
}

bool PatchFileMgr::open(const std::string& fileId) {
    engine::TextureCache::getInstance().forgetFailures();  // pictures that were missed may have come
    return isInstalled(fileId) && engine::FileSystem::getInstance().addSearchRoot(getLocalPath(fileId));
}

bool PatchFileMgr::openAsListed(const std::string& fileId) const {
    auto& files = engine::FileSystem::getInstance();
    const auto package = files.readText(getLocalPath(fileId));
    if (package && isSameDigest(md5OfText(*package), getRemoteFileMd5(fileId))) {
        return files.addPackage(fileId, *package);
    }
    LogUtil::getInstance()->error("%s is not what the server lists", fileId.c_str());
    return false;
}

bool PatchFileMgr::isFileUnzipped(const std::string& fileId) const {
    // A package that the local list doesn't name also counts as unzipped.
    return !m_local.isFileExist(fileId) || m_local.getFileInfo(fileId).unzipped;
}

void PatchFileMgr::setFileUnzipped(const std::string& fileId, bool unzipped) {
    // This changes the list in memory; it reaches the disk with the next flushLocalFile.
    m_local.setFileUnzipped(fileId, unzipped);
}
