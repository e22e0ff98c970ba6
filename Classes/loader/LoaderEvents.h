#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "events/IEvent.h"

// How a download goes, and how it ended.
class LoadFileEvent : public IEvent {
  public:
    inline static const std::string LOAD_FILE_PROGRESS = "LOAD_FILE_PROGRESS";
    inline static const std::string LOAD_FILE_COMPLETE = "LOAD_FILE_COMPLETE";

    // Every other code is the transfer library's own.
    enum RESULT_CODE : int32_t {
        RESULT_SUCCESS = 0,
        RESULT_FAILED_BY_HOST = 1,
        RESULT_CAN_NOT_WRITE = 23,
        RESULT_TIMED_OUT = 28,
        RESULT_WRONG_DIGEST = 1001,  // not the bytes that the patch list promises
        RESULT_REFUSED_FILE = 1002,  // a file id that must not become a path
        RESULT_UNUSABLE = 1003,      // what has come is no picture, or no theme
    };

    LoadFileEvent(const std::string& id, std::string fileId, int32_t downloadSize, int32_t totalSize,
                  int32_t resultCode = RESULT_SUCCESS)
        : IEvent(id),
          fileId(std::move(fileId)),
          downloadSize(downloadSize),
          totalSize(totalSize),
          resultCode(resultCode) {}

    bool isSuccess() const { return resultCode == RESULT_SUCCESS; }
    int32_t getResultCode() const { return resultCode; }
    float getPercent() const { return totalSize > 0 ? static_cast<float>(downloadSize) / totalSize : 0; }

    std::string fileId;
    int32_t downloadSize;
    int32_t totalSize;  // -1 while the server has not said it
    int32_t resultCode;
};

// An answer kept in memory.
class LoadDataEvent : public IEvent {
  public:
    inline static const std::string LOAD_DATA_COMPLETE = "LOAD_DATA_COMPLETE";

    LoadDataEvent(const std::string& id, std::string fileId, std::string url, std::string data, int32_t downloadSize,
                  int32_t totalSize, int32_t resultCode)
        : IEvent(id),
          downloadSize(downloadSize),
          totalSize(totalSize),
          resultCode(resultCode),
          m_fileId(std::move(fileId)),
          m_url(std::move(url)),
          m_data(std::move(data)) {}

    bool isSuccess() const { return resultCode == LoadFileEvent::RESULT_SUCCESS; }
    int32_t getResultCode() const { return resultCode; }
    float getPercent() const { return totalSize > 0 ? static_cast<float>(downloadSize) / totalSize : 0; }
    const std::string& getFileId() const { return m_fileId; }
    const std::string& getUrl() const { return m_url; }
    const std::string& getData() const { return m_data; }

    int32_t downloadSize;
    int32_t totalSize;
    int32_t resultCode;

  private:
    std::string m_fileId;
    std::string m_url;
    std::string m_data;
};
