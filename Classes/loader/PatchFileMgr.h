#pragma once

#include <string>

#include "events/IEventDispatcher.h"
#include "loader/PatchFilesInfo.h"

// Which packages the resource server offers, which are installed and whole, and so which must be fetched. Opens them.
class PatchFileMgr : public IEventDispatcher {
  public:
    inline static const std::string LOCAL_PATCH_FILE_LIST = "PatchList_Local.xml";
    inline static const std::string REMOTE_PATCH_FILE_LIST = "PatchList_1704.xml";

    static PatchFileMgr* getInstance();

    bool initialize();
    void terminate();

    // False when the text is no patch list at all.
    bool initRemotePatchFileList(const std::string& text);
    void addLocalFile(const std::string& fileId, const std::string& md5, uint32_t size);
    void flushLocalFile();

    const PatchFilesInfo::FILE_INFO_tag& getLocalFileInfo(const std::string& fileId) const;
    const PatchFilesInfo::FILE_INFO_tag& getRemoteFileInfo(const std::string& fileId) const;
    const std::string& getLocalFileMd5(const std::string& fileId) const;
    const std::string& getRemoteFileMd5(const std::string& fileId) const;
    bool getRemoteFileUrl(std::string& url, const std::string& fileId) const;
    bool isRemoteFileExist(const std::string& fileId) const;
    // Also true for a package that the server doesn't name: there is nothing to fetch.
    bool isUpToDate(const std::string& fileId) const;
    static std::string getLocalPath(const std::string& fileId);
    static bool isInstalled(const std::string& fileId);
    // A package that is neither what was installed nor what has just arrived is removed: its place is open to other
    // programs. As it is missing then, it is fetched again.
    void discardDamaged(const std::string& fileId) const;
    // Its files go before those of all others. False when it is missing or can't be read; then what the game has
    // serves.
    static bool open(const std::string& fileId);
    // The same with the very bytes that have the digest of the server's list, whatever becomes of the file. False when
    // there are none.
    bool openAsListed(const std::string& fileId) const;
    bool isFileUnzipped(const std::string& fileId) const;
    void setFileUnzipped(const std::string& fileId, bool unzipped);

  private:
    PatchFileMgr();
    ~PatchFileMgr() override;

    PatchFilesInfo m_local;
    PatchFilesInfo m_remote;
    bool m_isLoaded = false;
};
