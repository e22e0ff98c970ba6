#pragma once

#include <cstdint>
#include <map>
#include <string>

// A list of packages: what the resource server offers, or what is installed here.
class PatchFilesInfo {
  public:
    struct FILE_INFO_tag {
        std::string fileId;
        std::string md5;
        std::string redir;  // its folder on the resource server
        uint32_t size = 0;
        bool unzipped = false;
    };

    // Replaces the list. False when it is none, and at the first entry that names no file or no digest; what stands
    // before that is kept.
    bool parsePatchFile(const std::string& text);
    bool loadFromXmlFile(const std::string& path);
    bool saveToFile(const std::string& path) const;

    void addFileInfo(const std::string& fileId, const std::string& md5, uint32_t size, const std::string& redir,
                     bool unzipped);
    const FILE_INFO_tag& getFileInfo(const std::string& fileId) const;  // an empty one when it is not listed
    const std::string& getFileMd5(const std::string& fileId) const { return getFileInfo(fileId).md5; }
    bool isEmpty() const { return m_files.empty(); }
    bool isFileExist(const std::string& fileId) const { return m_files.count(fileId) != 0; }
    void setFileUnzipped(const std::string& fileId, bool unzipped);
    bool getFileUrl(std::string& url, const std::string& fileId) const;

  private:
    std::map<std::string, FILE_INFO_tag> m_files;
};
