#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "loader/LoaderEvents.h"
#include "loader/LoaderMgr.h"

class BatchLoaderEvent : public IEvent {
  public:
    // Of one file, to the methods that addFile got.
    inline static const std::string LOAD_FILE_SUCCESS = "LOAD_FILE_SUCCESS";
    inline static const std::string LOAD_FILE_FAILED = "LOAD_FILE_FAILED";
    // Of the batch, to its listeners.
    inline static const std::string DOWNLOAD_PROGRESS = "DOWNLOAD_PROGRESS";
    inline static const std::string DOWNLOAD_COMPLETE = "DOWNLOAD_COMPLETE";

    using IEvent::IEvent;

    std::string fileId;
    float progress = 0;
    bool allFilesDownloadingSuccess = false;
    int32_t failedCode = 0;  // of the file that ended last
};

// Several files as one download with one progress figure.
class BatchLoader : public IEventDispatcher {
  public:
    BatchLoader();
    ~BatchLoader() override;

    // False once the download has begun, until the next reset.
    template <class Listener, class Owner>
    bool addFile(const std::string& fileId, const std::string& url, Listener* listener,
                 void (Owner::*onSuccess)(BatchLoaderEvent&), void (Owner::*onFailure)(BatchLoaderEvent&)) {
        if (!addFile(fileId, url)) return false;
        m_files.back().handlers->registerEvent(BatchLoaderEvent::LOAD_FILE_SUCCESS, listener, onSuccess);
        m_files.back().handlers->registerEvent(BatchLoaderEvent::LOAD_FILE_FAILED, listener, onFailure);
        return true;
    }
    template <class Listener, class Owner>
    bool addFile(const std::string& fileId, Listener* listener, void (Owner::*onSuccess)(BatchLoaderEvent&),
                 void (Owner::*onFailure)(BatchLoaderEvent&)) {
        return addFile(fileId, LoaderMgr::getResourceUrl(fileId), listener, onSuccess, onFailure);
    }
    bool addFile(const std::string& fileId, const std::string& url);
    bool addFile(const std::string& fileId);  // from the resource server

    // With nothing to fetch it is complete before this returns.
    bool startDownload();
    void reset();

    bool isDownloading() const { return m_state == DOWNLOADING; }
    float getDownloadingPercent() const { return m_downloadingPercent; }
    int getNumFiles() const { return static_cast<int>(m_files.size()); }
    int getNumDownloadedFiles() const { return m_succeeded; }
    bool isAllFilesDownloadingSuccess() const { return m_succeeded == getNumFiles(); }

  private:
    enum STATE { IDLE, DOWNLOADING, FINISHED };
    struct ADD_FILE_INFO_tag {
        std::string fileId;
        std::string url;
        std::shared_ptr<IEventDispatcher> handlers;
    };

    void onLoadFileEvent(LoadFileEvent& event);
    void onFileComplete(const LoadFileEvent& event);
    void complete();
    void updatePercent(int64_t downloaded);

    std::vector<ADD_FILE_INFO_tag> m_files;
    STATE m_state = IDLE;
    unsigned m_run = 0;  // a handler may reset the batch and start it again while the one before is still being told
    int m_succeeded = 0;
    int m_completed = 0;
    int64_t m_completedBytes = 0;
    int64_t m_total = 0;
    float m_downloadingPercent = 0;
    int32_t m_lastResult = 0;
};
