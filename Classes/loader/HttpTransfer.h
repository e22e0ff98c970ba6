#pragma once

#include <cstdint>
#include <cstdio>
#include <functional>
#include <memory>
#include <string>

// Where one attempt goes, and how long it may take.
struct TransferAttempt {
    std::string url;
    int timeoutSeconds = 0;  // 0: as long as data comes
    bool httpsOnly = false;
};

// Requests to the account service go to its main host twice, then to its standby, always over HTTPS; all others go
// where they say.
TransferAttempt planAttempt(const std::string& url, int index);

// As it may stand in the log: queries hold passwords and tokens.
std::string withoutQuery(const std::string& url);

// What one GET brings: a file, or a text kept in memory.
class HttpTransfer {
  public:
    // Asked and told on the thread of the transfer.
    struct Watcher {
        std::function<bool()> isStopped;
        std::function<void()> onProgress;
    };

    static constexpr size_t LARGEST_ANSWER = 16 << 20;  // of a text or a picture; a longer one fails
    static constexpr size_t LARGEST_PACKAGE = 512 << 20;

    explicit HttpTransfer(Watcher watcher) : m_watcher(std::move(watcher)) {}
    HttpTransfer(const HttpTransfer&) = delete;
    HttpTransfer& operator=(const HttpTransfer&) = delete;
    ~HttpTransfer() { closeFile(); }

    // Into this file, which every attempt begins anew; without one the answer is kept in `data`.
    void setFile(const std::string& path, size_t mostBytes) {
        m_path = path;
        m_mostBytes = mostBytes;
    }
    // The transfer library's result: 0 success.
    int perform(void* handle, const TransferAttempt& attempt);

    int32_t total = -1;  // unknown until the server says it
    int32_t downloaded = 0;
    std::string data;

  private:
    static size_t onData(const char* data, size_t size, size_t count, void* transfer);
    static int progressFunc(void* transfer, int64_t total, int64_t downloaded, int64_t, int64_t);
    bool write(const char* data, size_t size);
    bool closeFile();

    Watcher m_watcher;
    std::string m_path;
    size_t m_mostBytes = LARGEST_ANSWER;
    size_t m_written = 0;
    FILE* m_file = nullptr;
};
