/*
 * Sends queued requests to the host as local messages, and counts those under way against the same
 * limit that threads would have. Each carries a number, and the host's response with that number
 * frees the slot and starts the next request. The response is read for nothing else here.
 */
#include "loader/NativeLoader.h"

#include "loader/LoaderCache.h"
#include "messages/HostFileMessages.h"
#include "platform/ISystemUtil.h"

int32_t NativeLoader::m_nNextRequestId = 1;

NativeLoader::NativeLoader(LoaderCache* cache, int maxRunningThread) : Loader(cache, maxRunningThread) {}

bool NativeLoader::initialize() { return Loader::initialize() && subscribe(&NativeLoader::onMsgNativerLoaderResponse); }

void NativeLoader::terminate() {
    IMsgMgr::getInstance()->unsubscribeMessage(this);
    m_requests.clear();
}

// There is no thread to wait for.
bool NativeLoader::reset() {
    m_queue.clear();
    m_requests.clear();
    m_running = 0;
    return true;
}

bool NativeLoader::startLoadingThread() {
    if (m_running >= getMaxRunningThread() || m_queue.empty()) return false;
    ++m_running;
    const int32_t requestId = m_nNextRequestId++;
    const DOWNLOADING_INFO_tag& request = m_requests[requestId] = std::move(m_queue.front());
    m_queue.pop_front();
    // Marked before the host is asked, because isUsable hashes a package only when this flag is
    // set.
    m_cache->setFileByHost(request.fileId);

    MsgNativeLoaderRequest message;
    message.requestId = requestId;
    message.fileId = request.fileId;
    message.url = request.url;
    message.isFile = request.type == LoaderCache::LOADING_FILE;
    message.localPath = request.localPath;
    return ISystemUtil::getInstance()->sendLocalMessage(&message);
}

void NativeLoader::onMsgNativerLoaderResponse(MsgNativeLoaderResponse* message) {
    // Numbers of requests dropped by reset or already answered are not in the map. Letting them
    // through would push m_running below zero and admit too many requests.
    if (!m_requests.erase(message->requestId)) return;
    --m_running;
    startLoadingThread();
}
