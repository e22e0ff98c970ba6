#include "loader/BatchLoader.h"

#include <algorithm>

#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "platform/LogUtil.h"

BatchLoader::BatchLoader() = default;
BatchLoader::~BatchLoader() = default;

bool BatchLoader::addFile(const std::string& fileId) { return addFile(fileId, LoaderMgr::getResourceUrl(fileId)); }

bool BatchLoader::addFile(const std::string& fileId, const std::string& url) {
    if (m_state != IDLE) return false;
    m_files.push_back({fileId, url, std::make_shared<IEventDispatcher>()});
    m_total += PatchFileMgr::getInstance()->getRemoteFileInfo(fileId).size;
    return true;
}

bool BatchLoader::startDownload() {
    if (m_state != IDLE) return false;
    m_state = DOWNLOADING;
    if (m_files.empty()) {
        complete();
        return true;
    }
    // A file that is there is answered at once, and whoever hears of it may reset this batch or end it.
    const LivePtr<BatchLoader> self(this);
    const unsigned run = m_run;
    const auto files = m_files;
    for (auto file = files.begin(); file != files.end() && self && run == m_run; ++file) {
        const bool isAsked =
            std::any_of(files.begin(), file, [&](const auto& other) { return other.fileId == file->fileId; });
        if (!isAsked) LoaderMgr::getInstance()->loadFile(file->fileId, file->url, this, &BatchLoader::onLoadFileEvent);
    }
    return true;
}

void BatchLoader::reset() {
    if (!m_files.empty()) LoaderMgr::getInstance()->removeLoadingHandler(this);
    m_files.clear();
    m_state = IDLE;
    ++m_run;
    m_succeeded = 0;
    m_completed = 0;
    m_completedBytes = 0;
    m_total = 0;
    m_downloadingPercent = 0;
    m_lastResult = 0;
}

void BatchLoader::updatePercent(int64_t downloaded) {
    // The patch list need not know the size of every file.
    const double share = m_total > 0 ? static_cast<double>(m_completedBytes + downloaded) / m_total : 0;
    m_downloadingPercent = static_cast<float>(std::min(share, 1.0));
}

void BatchLoader::onLoadFileEvent(LoadFileEvent& event) {
    if (m_state != DOWNLOADING) return;
    if (event.getId() == LoadFileEvent::LOAD_FILE_COMPLETE) return onFileComplete(event);
    updatePercent(event.downloadSize);
    BatchLoaderEvent progress(BatchLoaderEvent::DOWNLOAD_PROGRESS);
    progress.fileId = event.fileId;
    progress.progress = m_downloadingPercent;
    dispatchEvent(progress);
}

void BatchLoader::onFileComplete(const LoadFileEvent& event) {
    std::vector<std::shared_ptr<IEventDispatcher>> handlers;
    for (const auto& file : m_files) {
        if (file.fileId == event.fileId) handlers.push_back(file.handlers);
    }
    const int count = static_cast<int>(handlers.size());
    m_completed += count;
    if (event.isSuccess()) m_succeeded += count;
    m_completedBytes += std::max(event.totalSize, event.downloadSize);
    updatePercent(0);
    m_lastResult = event.resultCode;
    LogUtil::getInstance()->debug("last loading result %d", m_lastResult);

    const LivePtr<BatchLoader> self(this);
    const unsigned run = m_run;
    BatchLoaderEvent ended(event.isSuccess() ? BatchLoaderEvent::LOAD_FILE_SUCCESS
                                             : BatchLoaderEvent::LOAD_FILE_FAILED);
    ended.fileId = event.fileId;
    ended.failedCode = event.resultCode;
    for (const auto& handler : handlers) handler->dispatchEvent(ended);
    if (self && run == m_run && m_completed >= getNumFiles()) complete();
}

void BatchLoader::complete() {
    m_state = FINISHED;
    LogUtil::getInstance()->debug("last loading complete %d", m_lastResult);
    BatchLoaderEvent event(BatchLoaderEvent::DOWNLOAD_COMPLETE);
    event.failedCode = m_lastResult;
    event.progress = 1;
    event.allFilesDownloadingSuccess = isAllFilesDownloadingSuccess();
    dispatchEvent(event);
}
