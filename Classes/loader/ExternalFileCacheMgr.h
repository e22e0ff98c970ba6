#pragma once

#include <cstdint>
#include <list>
#include <string>

#include "events/IEventDispatcher.h"

// What was downloaded from elsewhere than the resource server, so that it need not be fetched again: pictures.
class ExternalFileCacheMgr : public IEventDispatcher {
  public:
    struct CACHE_RECORD_tag {
        std::string fileId;
        std::string localFile;
        std::string remoteFile;
        int32_t fileSize = 0;
        bool validated = false;  // seen on disk since the start
    };

    static ExternalFileCacheMgr* getInstance();

    bool initialize();
    bool reset() { return true; }
    void terminate() {}

    void saveCachesToFile() const;
    // The record that the file id has; one that is there already stays as it is.
    CACHE_RECORD_tag* addCacheRecord(const CACHE_RECORD_tag& record);

    // Null when there is none. A validated record's file is there.
    CACHE_RECORD_tag* getCacheRecordByFileId(const std::string& fileId);
    CACHE_RECORD_tag* getCacheRecordByRemoteFile(const std::string& url);
    CACHE_RECORD_tag* getCacheRecordByLocalFile(const std::string& path);
    CACHE_RECORD_tag* getValidatedCacheRecordByFileId(const std::string& fileId);
    CACHE_RECORD_tag* getValidatedCacheRecordByRemoteFile(const std::string& url);
    CACHE_RECORD_tag* getValidatedCacheRecordByLocalFile(const std::string& path);
    bool isFileDownloadedByFileId(const std::string& fileId) { return getValidatedCacheRecordByFileId(fileId); }
    bool isFileDownloadedByRemoteFile(const std::string& url) { return getValidatedCacheRecordByRemoteFile(url); }
    bool isFileDownloadedByLocalFile(const std::string& path) { return getValidatedCacheRecordByLocalFile(path); }
    // Null, and the record gone, when its file is, or is no picture.
    CACHE_RECORD_tag* validateCacheRecord(CACHE_RECORD_tag* record);

    // A network that wants a login answers with its page, whatever was asked for.
    static bool isPicture(const std::string& path);

    inline static const std::string INDEX_FILE = "ex_file_cache.xml";

  private:
    ExternalFileCacheMgr();
    ~ExternalFileCacheMgr() override;
    CACHE_RECORD_tag* find(std::string CACHE_RECORD_tag::*field, const std::string& value);

    std::list<CACHE_RECORD_tag> m_records;
    std::string m_indexFile;
};
