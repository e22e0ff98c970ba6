#pragma once

#include <cstdint>
#include <map>

#include "loader/Loader.h"

struct MsgNativeLoaderResponse;

// The same queue, worked on by the host: for platforms that bring a downloader of their own.
class NativeLoader : public Loader {
  public:
    explicit NativeLoader(LoaderCache* cache, int maxRunningThread = 1);

    bool initialize() override;
    void terminate() override;
    bool reset() override;
    bool startLoadingThread() override;

  private:
    void onMsgNativerLoaderResponse(MsgNativeLoaderResponse* message);

    static int32_t m_nNextRequestId;
    std::map<int32_t, DOWNLOADING_INFO_tag> m_requests;
};
