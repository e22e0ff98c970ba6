#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "loader/LoadHandler.h"
#include "net/IMsgHandler.h"
#include "platform/IMutex.h"

class HttpTransfer;
class LoaderCache;

// A queue of requests, and the threads that work on it: they start when there is something to do and end when the
// queue is empty. They report through the message queue and touch nothing else of the game.
class Loader : public IMsgHandler {
  public:
    struct DOWNLOADING_INFO_tag {
        std::string fileId;
        std::string localPath;  // empty for an answer kept in memory
        std::string url;
        std::string md5;   // what the patch list promises; empty when it promises nothing
        int32_t type = 0;  // LoaderCache::LOADING_TYPE
        int32_t maxAttempts = 0;
        size_t mostBytes = 0;  // of a file
    };

    explicit Loader(LoaderCache* cache, int maxRunningThread = 1);
    ~Loader() override;

    bool initialize() override { return true; }
    void terminate() override {}
    void requestStop();
    // Returns when all threads have ended.
    bool reset() override;

    virtual bool loadFile(const std::string& fileId, const std::string& url, const LoadHandler& handler);
    virtual bool loadData(const std::string& fileId, const std::string& url, const LoadHandler& handler,
                          int maxAttempts, int spare);
    virtual bool startLoadingThread();

    bool removeLoadingFile(const std::string& fileId);
    bool isFullLoaded() const;
    bool isLoading() const;
    int getMaxRunningThread() const { return m_maxRunning; }
    void setMaxRunningThread(int count) { m_maxRunning = count; }
    void setLoaderCache(LoaderCache* cache) { m_cache = cache; }

  protected:
    // Guards the queue, the count of running threads and the making of transfer handles.
    const std::unique_ptr<IMutex> m_mutex;
    std::deque<DOWNLOADING_INFO_tag> m_queue;
    int m_running = 0;
    LoaderCache* m_cache;

  private:
    static void* loadingThreadFunc(void* loader);
    void runThread();
    std::optional<DOWNLOADING_INFO_tag> takeRequest(void* handle);
    void transfer(void* handle, const DOWNLOADING_INFO_tag& request);
    static void report(const DOWNLOADING_INFO_tag& request, HttpTransfer& transfer, int32_t state, int32_t result);
    void enqueue(DOWNLOADING_INFO_tag request);
    bool isRequestingStop() const { return m_stopsRequested != m_stopsAcknowledged; }

    int m_maxRunning;
    std::atomic<int> m_stopsRequested{1};
    std::atomic<int> m_stopsAcknowledged{1};
};
