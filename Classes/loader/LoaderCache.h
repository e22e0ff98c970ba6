#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "loader/LoadHandler.h"
#include "net/IMsgHandler.h"

struct MsgLoadingData;
struct MsgLoadingFile;

// What is being downloaded and who wants to hear of it. Hears the work threads' reports on the main thread, records
// what has arrived and tells the handlers.
class LoaderCache : public IMsgHandler {
  public:
    enum LOADING_TYPE : int32_t { LOADING_FILE = 1, LOADING_DATA = 2 };
    struct FILE_INFO_tag {
        std::string fileId;
        std::string localPath;
        std::string url;
        std::string md5;
        int32_t type = 0;
        bool isByHost = false;  // else the digest was checked before the file took its place
        std::unique_ptr<IEventDispatcher> handlers;
    };

    LoaderCache();
    ~LoaderCache() override;

    bool initialize() override;
    void terminate() override;
    bool reset() override;

    // What must be transferred, or null: the file is there, on its way, or must not become one. The handler hears of it
    // in each case.
    const FILE_INFO_tag* startFile(const std::string& fileId, const std::string& url, const LoadHandler& handler);

    static std::string getFileLocalPath(const std::string& fileId);
    bool isFileInfoCached(const std::string& fileId) const { return m_files.count(fileId) != 0; }
    bool addFileInfo(const std::string& fileId, const std::string& url, LOADING_TYPE type);
    bool addFileInfoHandler(const std::string& fileId, const LoadHandler& handler);
    void setFileByHost(const std::string& fileId);
    void removeFileInfo(const std::string& fileId) { m_files.erase(fileId); }
    void removeLoadingHandler(IEventDispatcher* listener);
    // False when the file must be fetched.
    static bool loadFileFromCache(const std::string& fileId, const std::string& url, const LoadHandler& handler);

  private:
    void onLoadingFile(MsgLoadingFile* message);
    void onLoadingData(MsgLoadingData* message);
    static void record(const FILE_INFO_tag& file, int32_t size);
    FILE_INFO_tag take(const std::string& fileId);

    std::map<std::string, FILE_INFO_tag> m_files;
};
