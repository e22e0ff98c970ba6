/*
 * Downloads queued requests on a limited number of worker threads and reports through the message
 * manager. loadFile and loadData ask the cache whether a download is new, then enqueue it and try
 * to start a thread; each thread takes requests until the queue is empty or a stop is asked for.
 * m_mutex guards the queue and the count of running threads. Workers go by their copy of the
 * request and leave m_cache to the calling side.
 */
#include "loader/Loader.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <mutex>

#include "loader/HttpTransfer.h"
#include "loader/LoaderCache.h"
#include "loader/PatchFileMgr.h"
#include "messages/HostFileMessages.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "platform/ThreadUtil.h"
#include "utils/Md5.h"
#include "utils/StringUtil.h"

namespace {

// Above MAX_ATTEMPTS, so a file is tried again after any failure until the loop in transfer ends
// at four.
constexpr int FILE_ATTEMPTS = 5;
constexpr int MAX_ATTEMPTS = 4;
constexpr int WAIT_FOR_THREADS_MS = 5;

// With a maximum of 2, any failure is repeated after attempt 1 but not after 2. With 0 or less,
// only a timeout is.
bool isWorthAnotherAttempt(int result, int attempt, int maxAttempts) {
    return maxAttempts > 0 ? attempt < maxAttempts : result == CURLE_OPERATION_TIMEDOUT;
}

// A package is about as long as the patch list says, if it does. The list may only make the limit lower.
size_t getMostBytes(const std::string& fileId) {
    if (!fileId.ends_with(".zip")) return HttpTransfer::LARGEST_ANSWER;
    const size_t promised = PatchFileMgr::getInstance()->getRemoteFileInfo(fileId).size;
    // A size of 0 sets no limit of its own. Otherwise 100 MiB promised allows 116 MiB, and 500 MiB
    // is held to 512.
    if (promised == 0) return HttpTransfer::LARGEST_PACKAGE;
    return std::min(promised + HttpTransfer::LARGEST_ANSWER, HttpTransfer::LARGEST_PACKAGE);
}

// Checks what has arrived, and only then puts it in the place of the file that the game may be reading.
int32_t putInPlace(const std::string& arrived, const Loader::DOWNLOADING_INFO_tag& request) {
    if (!request.md5.empty() && !isSameDigest(md5OfFile(arrived), request.md5)) {
        return LoadFileEvent::RESULT_WRONG_DIGEST;
    }
    // The rename replaces the old file in one step, so a reader finds either the old or the new
    // one whole. Both names lie in the same directory.
    return rename(arrived.c_str(), request.localPath.c_str()) == 0 ? LoadFileEvent::RESULT_SUCCESS
                                                                   : LoadFileEvent::RESULT_CAN_NOT_WRITE;
}

}  // namespace

Loader::Loader(LoaderCache* cache, int maxRunningThread)
    : m_mutex(IMutex::createIMutex()), m_cache(cache), m_maxRunning(maxRunningThread) {}

Loader::~Loader() = default;

// Only asks: waiting requests are dropped at once, while running transfers end when they next
// look.
void Loader::requestStop() {
    {
        const std::lock_guard lock(*m_mutex);
        m_queue.clear();
    }
    ++m_stopsRequested;
}

// Blocks until the last worker has left, so a worker must never call it: it would wait for itself.
bool Loader::reset() {
    requestStop();
    if (isLoading()) LogUtil::getInstance()->debug("waiting for downloading thread end");
    while (isLoading()) ThreadUtil::sleep(WAIT_FOR_THREADS_MS);
    // Only now, with no worker left that still has to see the stop.
    m_stopsAcknowledged = m_stopsRequested.load();
    return true;
}

bool Loader::loadFile(const std::string& fileId, const std::string& url, const LoadHandler& handler) {
    if (const auto* file = m_cache->startFile(fileId, url, handler)) {
        enqueue(
            {fileId, file->localPath, url, file->md5, LoaderCache::LOADING_FILE, FILE_ATTEMPTS, getMostBytes(fileId)});
    }
    return true;
}

bool Loader::loadData(const std::string& fileId, const std::string& url, const LoadHandler& handler, int maxAttempts,
                      int) {
    const bool isNew = m_cache->addFileInfo(fileId, url, LoaderCache::LOADING_DATA);
    // Added even when the download is already known, so several callers share one. It comes before
    // the queueing, so no answer can overtake it.
    m_cache->addFileInfoHandler(fileId, handler);
    if (isNew) enqueue({fileId, "", url, "", LoaderCache::LOADING_DATA, maxAttempts});
    return true;
}

void Loader::enqueue(DOWNLOADING_INFO_tag request) {
    {
        const std::lock_guard lock(*m_mutex);
        // Queued before a thread is started, or the new thread could find nothing and end.
        m_queue.push_back(std::move(request));
    }
    startLoadingThread();
}

// Reaches waiting requests only. One that a thread has taken goes on, and the result is false.
bool Loader::removeLoadingFile(const std::string& fileId) {
    const std::lock_guard lock(*m_mutex);
    const auto waiting = std::find_if(m_queue.begin(), m_queue.end(),
                                      [&](const DOWNLOADING_INFO_tag& request) { return request.fileId == fileId; });
    if (waiting == m_queue.end()) return false;
    m_queue.erase(waiting);
    return true;
}

bool Loader::isFullLoaded() const {
    const std::lock_guard lock(*m_mutex);
    // Also full when the waiting requests will fill the free places: of 3 threads with 1 running,
    // 2 waiting are enough.
    return m_running >= m_maxRunning || static_cast<int>(m_queue.size()) >= m_maxRunning - m_running;
}

bool Loader::isLoading() const {
    const std::lock_guard lock(*m_mutex);
    return m_running > 0;
}

bool Loader::startLoadingThread() {
    {
        const std::lock_guard lock(*m_mutex);
        if (m_running >= m_maxRunning) return false;
        // The place is taken before the thread exists, so that callers at the same time cannot
        // exceed the limit. It is given back if creation fails, and the request stays queued.
        ++m_running;
    }
    if (ThreadUtil::createThread(&Loader::loadingThreadFunc, this)) return true;
    const std::lock_guard lock(*m_mutex);
    --m_running;
    LogUtil::getInstance()->error("create loading thread failed");
    return false;
}

void* Loader::loadingThreadFunc(void* loader) {
    static_cast<Loader*>(loader)->runThread();
    return nullptr;
}

void Loader::runThread() {
    CURL* handle = nullptr;
    {
        const std::lock_guard lock(*m_mutex);
        // The first call may also set up the library as a whole, so threads of this loader take
        // turns.
        handle = curl_easy_init();
        if (!handle) {
            LogUtil::getInstance()->debug("curl easy init failed");
            --m_running;
            return;
        }
    }
    while (const auto request = takeRequest(handle)) transfer(handle, *request);
}

// Nothing means the end of the thread. A request that comes after this decision finds its place free.
std::optional<Loader::DOWNLOADING_INFO_tag> Loader::takeRequest(void* handle) {
    const std::lock_guard lock(*m_mutex);
    if (m_queue.empty() || isRequestingStop()) {
        curl_easy_cleanup(handle);
        // Comes after the handle is freed, because reset takes a count of 0 to mean that the
        // workers are through.
        --m_running;
        return {};
    }
    DOWNLOADING_INFO_tag request = std::move(m_queue.front());
    m_queue.pop_front();
    return request;
}

void Loader::transfer(void* handle, const DOWNLOADING_INFO_tag& request) {
    auto* log = LogUtil::getInstance();
    auto* system = ISystemUtil::getInstance();
    // The second callback refers to the object being built here, which works because it is called
    // only during perform.
    HttpTransfer transfer(
        {[this] { return isRequestingStop(); }, [&] { report(request, transfer, MsgLoadingFile::LS_PROGRESS, 0); }});
    const std::string arriving = request.localPath + ".part";
    const bool isFile = request.type == LoaderCache::LOADING_FILE;
    if (isFile) {
        system->makeDir(StringUtil::getFileDir(request.localPath));
        transfer.setFile(arriving, request.mostBytes);
    }

    int32_t result = 0;
    for (int attempt = 1; attempt <= MAX_ATTEMPTS; ++attempt) {
        // Attempts count from 1 here and from 0 there: for the account service, 1 and 2 go to the
        // main host, 3 and 4 to the standby.
        const TransferAttempt plan = planAttempt(request.url, attempt - 1);
        const std::string shownUrl = withoutQuery(plan.url);
        log->debug("curl downloading start url=%s", shownUrl.c_str());
        result = transfer.perform(handle, plan);
        if (isRequestingStop()) break;
        log->error("curl downloading %s, index:%d max:%d timeout:%d result=%d url=%s", result ? "failed" : "success",
                   attempt, request.maxAttempts, plan.timeoutSeconds, result, shownUrl.c_str());
        ThreadUtil::sleep(atoi(Config::get().downloadPauseMilliseconds.c_str()));
        // Asks for a stop again, since one may have come during the pause.
        if (!result || isRequestingStop() || !isWorthAnotherAttempt(result, attempt, request.maxAttempts)) break;
    }

    // Asked once and kept, so that the steps below agree even if a stop comes between them.
    const bool isStopped = isRequestingStop();
    // The loop is over by now, so a wrong digest or a failed rename is reported without another
    // attempt.
    if (isFile && !isStopped && !result) result = putInPlace(arriving, request);
    if (isFile && (isStopped || result)) system->removeFile(arriving);
    // A stopped request ends without any message.
    if (!isStopped) {
        report(request, transfer, result ? MsgLoadingFile::LS_FAILED : MsgLoadingFile::LS_FINISHED, result);
    }
}

void Loader::report(const DOWNLOADING_INFO_tag& request, HttpTransfer& transfer, int32_t state, int32_t result) {
    const auto send = [&](auto message) {
        message->fileId = request.fileId;
        message->state = state;
        message->downloaded = transfer.downloaded;
        message->total = transfer.total;
        message->resultCode = result;
        IMsgMgr::getInstance()->addDispatchMessage(message.release());
    };
    if (request.type == LoaderCache::LOADING_FILE) return send(std::make_unique<MsgLoadingFile>());
    auto message = std::make_unique<MsgLoadingData>();
    message->url = request.url;
    // Moved out only with the last report; during progress the transfer is still filling it.
    if (state != MsgLoadingFile::LS_PROGRESS) message->data = std::move(transfer.data);
    send(std::move(message));
}
