/*
 * Keeps one entry per requested file id, from the request to its final report, and answers whoever
 * asked. startFile answers from disk at once, joins a request under way, or hands back an entry
 * for the caller to transfer. Reports arrive later as messages, which onLoadingFile and
 * onLoadingData match to an entry by its id and type. A final report takes the entry out of the
 * map first; a file is then checked and recorded before its handlers are called. A report that
 * finds no entry, as after reset, is dropped.
 */
#include "loader/LoaderCache.h"

#include <algorithm>
#include <filesystem>

#include "engine/files/FileSystem.h"
#include "loader/ExternalFileCacheMgr.h"
#include "loader/HttpTransfer.h"
#include "loader/PatchFileMgr.h"
#include "messages/HostFileMessages.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Md5.h"
#include "utils/StringUtil.h"

namespace {

bool isOnResourceServer(const std::string& url) { return url.starts_with(Config::get().RESOURCE_SERVER); }

// Some file ids come from outside, and each becomes a path below the external folder. Only the resource server may
// bring packages, and nobody the files in which the game keeps its own state; all others bring pictures, into their
// folders.
bool mayBecomeFile(const std::string& fileId, const std::string& url) {
    // A std::string may hold a NUL, but C file functions stop at it, so the name checked here and
    // the name opened later could differ.
    if (fileId.find('\0') != std::string::npos) return false;
    const std::filesystem::path path(fileId);
    const auto isStep = [](const std::filesystem::path& name) { return name == ".." || name == "."; };
    // An empty id or one that ends in a slash has no file name. A step such as the one in
    // "orv/../x.zip" would lead out of the folder that the next test compares.
    if (path.is_absolute() || !path.has_filename() || std::any_of(path.begin(), path.end(), isStep)) return false;
    const std::filesystem::path folder = path.parent_path();
    // The whole parent path is compared: "orv/a.png" has the parent "orv" and passes from any
    // server, while "orv/b/a.png" has "orv/b" and is refused.
    if (folder == "orv" || folder == "eventposter") return true;
    std::string name;
    StringUtil::tolower(name, fileId);
    // "theme05.zip" has an empty parent and passes if the resource server sends it.
    // "PatchList_Local.xml" fails on its ending, wherever it comes from.
    return isOnResourceServer(url) && folder.empty() && name.ends_with(".zip");
}

// Whatever has no digest is a picture. A package's was checked on its way, unless the host has fetched it.
bool isUsable(const LoaderCache::FILE_INFO_tag& file) {
    if (file.md5.empty()) return ExternalFileCacheMgr::isPicture(file.localPath);
    return !file.isByHost || isSameDigest(md5OfFile(file.localPath), file.md5);
}

}  // namespace

LoaderCache::LoaderCache() = default;
LoaderCache::~LoaderCache() = default;

bool LoaderCache::initialize() {
    subscribe(&LoaderCache::onLoadingFile);
    subscribe(&LoaderCache::onLoadingData);
    return true;
}

void LoaderCache::terminate() { IMsgMgr::getInstance()->unsubscribeMessage(this); }

bool LoaderCache::reset() {
    // The handlers go with their entries and are not told.
    m_files.clear();
    return true;
}

std::string LoaderCache::getFileLocalPath(const std::string& fileId) {
    return ISystemUtil::getInstance()->getExternalFileDir() + fileId;
}

const LoaderCache::FILE_INFO_tag* LoaderCache::startFile(const std::string& fileId, const std::string& url,
                                                         const LoadHandler& handler) {
    // Decided before the disk is asked, so a refused id is never looked up there.
    const bool isAllowed = mayBecomeFile(fileId, url);
    if (isAllowed && loadFileFromCache(fileId, url, handler)) return nullptr;
    // A refused id gets an entry too, because the failure message sent below finds its handlers
    // through it.
    const bool isNew = addFileInfo(fileId, url, LOADING_FILE);
    addFileInfoHandler(fileId, handler);
    // Someone else has already asked for this id: the handler has joined that entry, and null
    // keeps the caller from starting a second transfer.
    if (!isNew) return nullptr;
    // The pointer stays good while other entries come and go, as std::map doesn't move its nodes,
    // but ends with this entry.
    if (isAllowed) return &m_files[fileId];

    LogUtil::getInstance()->error("refused to download %s", withoutQuery(url).c_str());
    // The refusal takes the path of any failed transfer: onLoadingFile removes the entry and calls
    // the handlers. As the code isn't zero, it neither checks nor deletes anything at the refused
    // path.
    auto* message = new MsgLoadingFile;
    message->fileId = fileId;
    message->state = MsgLoadingFile::LS_FAILED;
    message->resultCode = LoadFileEvent::RESULT_REFUSED_FILE;
    IMsgMgr::getInstance()->addDispatchMessage(message);
    return nullptr;
}

bool LoaderCache::addFileInfo(const std::string& fileId, const std::string& url, LOADING_TYPE type) {
    // try_emplace leaves an existing entry as it is, so the URL and digest of the first request
    // stand even when a later one names another URL.
    const auto [place, isNew] = m_files.try_emplace(fileId);
    if (!isNew) return false;
    FILE_INFO_tag& file = place->second;
    file.fileId = fileId;
    file.url = url;
    file.type = type;
    file.handlers = std::make_unique<IEventDispatcher>();
    if (type == LOADING_FILE) {
        file.localPath = getFileLocalPath(fileId);
        // This digest later decides how the file is treated: with one it is a package for
        // PatchFileMgr, without one a picture for ExternalFileCacheMgr.
        file.md5 = PatchFileMgr::getInstance()->getRemoteFileMd5(fileId);
    }
    return true;
}

bool LoaderCache::addFileInfoHandler(const std::string& fileId, const LoadHandler& handler) {
    const auto file = m_files.find(fileId);
    // False covers an unknown id and an empty handler, and further down a duplicate; the transfer
    // goes on in each of these cases.
    if (file == m_files.end() || !handler) return false;
    if (handler.addTo(*file->second.handlers)) return true;
    LogUtil::getInstance()->debug("duplicate add event handler to loading file info %s", withoutQuery(fileId).c_str());
    return false;
}

void LoaderCache::setFileByHost(const std::string& fileId) {
    const auto file = m_files.find(fileId);
    if (file != m_files.end()) file->second.isByHost = true;
}

void LoaderCache::removeLoadingHandler(IEventDispatcher* listener) {
    // Only the listener goes. The entries stay, so the downloads still end in a record.
    for (auto& [fileId, file] : m_files) file.handlers->unregisterEvent(listener);
}

bool LoaderCache::loadFileFromCache(const std::string& fileId, const std::string& url, const LoadHandler& handler) {
    auto* patches = PatchFileMgr::getInstance();
    const bool isThere = isOnResourceServer(url)
                             ? patches->isUpToDate(fileId)
                             : ExternalFileCacheMgr::getInstance()->isFileDownloadedByFileId(fileId);
    if (!isThere) return false;
    const auto size = static_cast<int32_t>(patches->getLocalFileInfo(fileId).size);
    // A dispatcher for this one call lets the handler be reached in the same way as after a
    // download, but before this method returns.
    IEventDispatcher once;
    handler.addTo(once);
    once.dispatchEvent(LoadFileEvent(LoadFileEvent::LOAD_FILE_COMPLETE, fileId, size, size));
    return true;
}

// Whoever is told may start the same request anew.
LoaderCache::FILE_INFO_tag LoaderCache::take(const std::string& fileId) {
    // The entry now belongs to the caller, so its dispatcher outlives whatever the handlers do to
    // the map. An unknown id would give a null dispatcher, which is why both callers look the id
    // up first.
    auto node = m_files.extract(fileId);
    return node ? std::move(node.mapped()) : FILE_INFO_tag();
}

void LoaderCache::onLoadingFile(MsgLoadingFile* message) {
    const auto known = m_files.find(message->fileId);
    // Files and data share one map, so the type is compared as well; on a mismatch the entry stays
    // for its own kind of report.
    if (known == m_files.end() || known->second.type != LOADING_FILE) return;
    if (message->state == MsgLoadingFile::LS_PROGRESS) {
        known->second.handlers->dispatchEvent(
            LoadFileEvent(LoadFileEvent::LOAD_FILE_PROGRESS, message->fileId, message->downloaded, message->total));
        return;
    }
    if (message->state != MsgLoadingFile::LS_FINISHED && message->state != MsgLoadingFile::LS_FAILED) return;

    const FILE_INFO_tag file = take(message->fileId);
    int32_t result = message->resultCode;
    // A failure that carries code 0 would otherwise pass as a success below and be recorded.
    if (message->state == MsgLoadingFile::LS_FAILED && !result) result = LoadFileEvent::RESULT_FAILED_BY_HOST;
    if (!result && !isUsable(file)) {
        ISystemUtil::getInstance()->removeFile(file.localPath);
        result = file.md5.empty() ? LoadFileEvent::RESULT_UNUSABLE : LoadFileEvent::RESULT_WRONG_DIGEST;
    }
    // The total is -1 while the server hasn't named a size; then the received bytes count, so -1
    // and 5120 record 5120. This comes before the handlers are called, so one that asks for the
    // file again finds it recorded.
    if (!result) record(file, message->total > 0 ? message->total : message->downloaded);
    LogUtil::getInstance()->debug("Loading file result %d, fileId: %s", result, file.fileId.c_str());
    file.handlers->dispatchEvent(
        LoadFileEvent(LoadFileEvent::LOAD_FILE_COMPLETE, file.fileId, message->downloaded, message->total, result));
}

void LoaderCache::record(const FILE_INFO_tag& file, int32_t size) {
    if (file.md5.empty()) {
        auto* index = ExternalFileCacheMgr::getInstance();
        index->addCacheRecord({file.fileId, file.localPath, file.url, size, true});
        index->saveCachesToFile();
        return;
    }
    auto* patches = PatchFileMgr::getInstance();
    // The promised digest is noted as the installed one, which is what isUpToDate compares. The
    // list is written at once and not left for terminate.
    patches->addLocalFile(file.fileId, file.md5, static_cast<uint32_t>(size));
    patches->flushLocalFile();
    // A package that is being read shows its new content.
    if (engine::FileSystem::getInstance().isSearchRoot(file.localPath)) PatchFileMgr::open(file.fileId);
}

void LoaderCache::onLoadingData(MsgLoadingData* message) {
    if (message->state != MsgLoadingFile::LS_FINISHED && message->state != MsgLoadingFile::LS_FAILED) return;
    const auto known = m_files.find(message->fileId);
    if (known == m_files.end() || known->second.type != LOADING_DATA) return;
    const FILE_INFO_tag file = take(message->fileId);
    // The answer is moved out of the message, not copied, so the message no longer holds it
    // afterwards.
    file.handlers->dispatchEvent(LoadDataEvent(LoadDataEvent::LOAD_DATA_COMPLETE, file.fileId, file.url,
                                               std::move(message->data), message->downloaded, message->total,
                                               message->resultCode));
}
