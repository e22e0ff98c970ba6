/*
 * Performs one HTTP GET with libcurl and stores the body in a file or a string. planAttempt
 * chooses host and time limit, perform sets up the handle, and libcurl then calls onData and
 * progressFunc on the same thread until the transfer ends or the watcher asks for a stop. The
 * counters and the text start afresh with each perform, so one object can serve several attempts.
 */
#include "loader/HttpTransfer.h"

#include <curl/curl.h>
#include <strings.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <utility>

#include "platform/Config.h"

namespace {

constexpr long CURL_CONNECTION_TIMEOUT = 10;
constexpr long MOST_REDIRECTS = 10;

constexpr int ATTEMPTS_A_HOST = 2;
constexpr int SECONDS_FOR_SECOND_ATTEMPT = 3;

struct HostRange {
    size_t begin;
    size_t end;
};

// The host and its port.
HostRange findHost(const std::string& url) {
    const size_t scheme = url.find("://");
    const size_t begin = scheme == std::string::npos ? 0 : scheme + 3;
    return {begin, std::min(url.find_first_of("/?#", begin), url.size())};
}

std::string replaceHost(const std::string& url, std::string host) {
    const auto [begin, end] = findHost(url);
    const size_t port = url.find(':', begin);
    if (host.find(':') == std::string::npos && port < end) host += url.substr(port, end - port);
    return "https://" + host + url.substr(end);
}

int32_t toInt32(int64_t size) {
    return static_cast<int32_t>(std::clamp<int64_t>(size, 0, std::numeric_limits<int32_t>::max()));
}

// The library's own way looks up only once a second while a host is silent, and a restart would wait so long.
CURLcode performUntilStopped(CURL* handle, const std::function<bool()>& isStopped) {
    constexpr int LOOK_UP_MILLISECONDS = 20;
    CURLM* transfers = curl_multi_init();
    if (!transfers) return CURLE_OUT_OF_MEMORY;
    curl_multi_add_handle(transfers, handle);
    for (int running = 1; curl_multi_perform(transfers, &running) == CURLM_OK && running && !isStopped();) {
        curl_multi_poll(transfers, nullptr, 0, LOOK_UP_MILLISECONDS, nullptr);
    }
    int left = 0;
    const CURLMsg* end = curl_multi_info_read(transfers, &left);
    // Without an end message the transfer was stopped or broke off, which counts as aborted. The
    // result is copied now because the message does not outlive the removal of the handle.
    const CURLcode result = end ? end->data.result : CURLE_ABORTED_BY_CALLBACK;
    curl_multi_remove_handle(transfers, handle);
    curl_multi_cleanup(transfers);
    return result;
}

}  // namespace

// The index counts from 0. With 8 seconds configured, indexes 0 to 3 give main host 8, main 3,
// standby 8, standby 3.
TransferAttempt planAttempt(const std::string& url, int index) {
    const Config& config = Config::get();
    if (url.find(config.accountServiceHost) == std::string::npos) return {url};
    const bool onMainHost = index < ATTEMPTS_A_HOST;
    const std::string& host = onMainHost ? config.accountServiceHost : config.accountServiceStandbyHost;
    // atoi gives 0 for text that is no number, and 0 would mean no limit at all.
    int seconds = std::max(1, atoi(config.accountServiceSeconds.c_str()));
    if (index % ATTEMPTS_A_HOST) seconds = std::min(seconds, SECONDS_FOR_SECOND_ATTEMPT);
    return {replaceHost(url, host), seconds, true};
}

std::string withoutQuery(const std::string& url) {
    std::string shown = url.substr(0, url.find_first_of("?#"));
    const auto [begin, end] = findHost(shown);
    const size_t user = shown.rfind('@', end);
    if (user != std::string::npos && user >= begin) shown.erase(begin, user + 1 - begin);
    return shown;
}

int HttpTransfer::perform(void* handle, const TransferAttempt& attempt) {
    total = -1;
    downloaded = 0;
    data.clear();
    m_written = 0;

    const Config& config = Config::get();
    // What begins in private stays so, wherever it is sent on to.
    const bool isPrivate = attempt.httpsOnly || strncasecmp(attempt.url.c_str(), "https:", 6) == 0;
    const char* protocols = isPrivate ? "https" : "http,https";
    curl_easy_setopt(handle, CURLOPT_URL, attempt.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, protocols);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    if (!config.trustedCertificates.empty()) {
        curl_easy_setopt(handle, CURLOPT_CAINFO, config.trustedCertificates.c_str());
    }
    // Transfers run on worker threads, where libcurl must not use signals for its timeouts.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // The end of a transfer, which a restart waits for, must not wait for a name service that doesn't answer.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    // Makes a status of 400 or above a failure, so that an error page is not kept as the file.
    curl_easy_setopt(handle, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, CURL_CONNECTION_TIMEOUT);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, static_cast<long>(attempt.timeoutSeconds));
    // A large package may take its time, but a server that falls silent has failed.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    // At least 1, since 0 would switch the check off. Running into it yields the same result code
    // as a timeout.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, std::max(1L, atol(config.downloadStallSeconds.c_str())));
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &HttpTransfer::onData);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    // libcurl calls the progress function only when this is off.
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &HttpTransfer::progressFunc);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);

    CURLcode result = performUntilStopped(handle, m_watcher.isStopped);
    // The handle serves later transfers too and must not keep pointers to this one. Open
    // connections survive the reset.
    curl_easy_reset(handle);
    // An empty body never reaches onData, so the file is created here for the caller to find.
    if (result == CURLE_OK && !m_path.empty() && !m_file && !write("", 0)) result = CURLE_WRITE_ERROR;  // an empty file
    // Closes the file in any case, but an earlier error keeps its own code.
    if (!closeFile() && result == CURLE_OK) result = CURLE_WRITE_ERROR;
    return result;
}

size_t HttpTransfer::onData(const char* data, size_t size, size_t count, void* transfer) {
    auto* self = static_cast<HttpTransfer*>(transfer);
    const bool taken = !self->m_watcher.isStopped() && self->write(data, size * count);
    return taken ? size * count : CURL_WRITEFUNC_ERROR;
}

int HttpTransfer::progressFunc(void* transfer, int64_t total, int64_t downloaded, int64_t, int64_t) {
    auto* self = static_cast<HttpTransfer*>(transfer);
    if (self->m_watcher.isStopped()) return 1;
    self->total = total > 0 ? toInt32(total) : -1;  // a redirect to an answer without a length had one of its own
    // libcurl calls this even when nothing has arrived; the watcher hears only of a changed count.
    if (self->downloaded == toInt32(downloaded)) return 0;
    self->downloaded = toInt32(downloaded);
    self->m_watcher.onProgress();
    return 0;
}

bool HttpTransfer::write(const char* bytes, size_t size) {
    m_written += size;
    // Counts the bytes that really arrive, whatever length the server announced.
    if (m_written > m_mostBytes) return false;
    if (m_path.empty()) {
        data.append(bytes, size);
        return true;
    }
    // Opened with the first bytes; "w" empties what an earlier attempt left.
    if (!m_file) m_file = fopen(m_path.c_str(), "wbe");
    return m_file && fwrite(bytes, 1, size, m_file) == size;
}

// False when the disk did not take everything.
bool HttpTransfer::closeFile() {
    if (!m_file) return true;
    const bool written = fflush(m_file) == 0 && fsync(fileno(m_file)) == 0;
    // The exchange comes first, so a second call, as from the destructor, finds nothing to close.
    // fclose runs even if flushing failed.
    return fclose(std::exchange(m_file, nullptr)) == 0 && written;
}
