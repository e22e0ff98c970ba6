/*
 * Has the host application download pictures and turns its progress reports into the
 * MsgLoadingFile messages that Loader sends too, so both ways of loading end alike. The cache
 * decides whether a request is needed and names the local path; setLoaderCache must have run
 * before the first loadHeadPic.
 */
#include "loader/HandlerLoaderFromPlatform.h"

#include "loader/LoaderCache.h"
#include "messages/HostFileMessages.h"
#include "platform/ISystemUtil.h"

namespace {

constexpr int KIND_FILE = 1;
constexpr int HOST_FINISHED = 1;
constexpr int HOST_FAILED = 2;

}  // namespace

HandlerLoaderFromPlatform* HandlerLoaderFromPlatform::getInstance() {
    static auto* instance = new HandlerLoaderFromPlatform;
    return instance;
}

HandlerLoaderFromPlatform::HandlerLoaderFromPlatform() = default;
HandlerLoaderFromPlatform::~HandlerLoaderFromPlatform() = default;

bool HandlerLoaderFromPlatform::initialize() {
    subscribe(&HandlerLoaderFromPlatform::onLoaderFileProgress);
    return true;
}

bool HandlerLoaderFromPlatform::loadHeadPic(const std::string& fileId, const std::string& url,
                                            const LoadHandler& handler) {
    const auto* file = m_cache->startFile(fileId, url, handler);
    // Null from the cache means there is nothing to ask the host for, and the call still counts as
    // done.
    if (!file) return true;
    MsgRequestLoaderFile request;
    request.fileId = fileId;
    request.url = url;
    request.localPath = file->localPath;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
    return true;
}

void HandlerLoaderFromPlatform::onLoaderFileProgress(MsgFileLoaderProgressInfo* message) {
    if (message->kind != KIND_FILE) return;
    auto report = std::make_unique<MsgLoadingFile>();
    report->fileId = message->fileId;
    report->downloaded = message->downloaded;
    report->total = message->total;
    // A state that is neither finished nor failed leaves the report at its default state.
    if (message->state == HOST_FINISHED) report->state = MsgLoadingFile::LS_FINISHED;
    if (message->state == HOST_FAILED) {
        report->state = MsgLoadingFile::LS_FAILED;
        report->resultCode = LoadFileEvent::RESULT_FAILED_BY_HOST;
    }
    // release gives the message away, so it must not be touched afterwards.
    IMsgMgr::getInstance()->addDispatchMessage(report.release());
}
