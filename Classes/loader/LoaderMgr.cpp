/*
 * Spreads requests over three loaders that share one cache: one for files, and a main and an
 * overflow one for data. Whether they hand their work to the host or run threads is settled once,
 * when the manager is built. The methods here only choose a loader and pass the call on; the cache
 * keeps the handlers and answers them.
 */
#include "loader/LoaderMgr.h"

#include "loader/HandlerLoaderFromPlatform.h"
#include "loader/LoaderCache.h"
#include "loader/NativeLoader.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"

namespace {

constexpr int PRIORITY_FIRST = 1;

std::unique_ptr<Loader> createLoader(LoaderCache* cache, int maxRunningThread) {
    if (ISystemUtil::getInstance()->isHttpsLoaderSupported()) {
        return std::make_unique<NativeLoader>(cache, maxRunningThread);
    }
    return std::make_unique<Loader>(cache, maxRunningThread);
}

}  // namespace

LoaderMgr* LoaderMgr::getInstance() {
    // Never destroyed: a work thread may outlive main.
    static auto* instance = new LoaderMgr;
    return instance;
}

// The loaders take the cache's raw pointer, so it must exist before them. Members are built in the
// order of their declaration, so m_cache has to stay first in the header.
LoaderMgr::LoaderMgr()
    : m_cache(std::make_unique<LoaderCache>()),
      m_fileLoader(createLoader(m_cache.get(), 1)),
      m_overflowDataLoader(createLoader(m_cache.get(), 2)),
      m_mainDataLoader(createLoader(m_cache.get(), 1)) {
    HandlerLoaderFromPlatform::getInstance()->setLoaderCache(m_cache.get());
}

LoaderMgr::~LoaderMgr() = default;

bool LoaderMgr::initialize() {
    m_cache->initialize();
    m_fileLoader->initialize();
    m_overflowDataLoader->initialize();
    m_mainDataLoader->initialize();
    return true;
}

void LoaderMgr::terminate() {
    m_fileLoader->terminate();
    m_overflowDataLoader->terminate();
    m_mainDataLoader->terminate();
    m_cache->terminate();
}

bool LoaderMgr::reset() {
    // All three are told to stop before the first is waited for, so that they wind down side by
    // side and the waits don't add up.
    for (Loader* loader : {m_fileLoader.get(), m_overflowDataLoader.get(), m_mainDataLoader.get()})
        loader->requestStop();
    m_fileLoader->reset();
    m_overflowDataLoader->reset();
    m_mainDataLoader->reset();
    // Last, when no transfer works for these entries any more.
    return m_cache->reset();
}

std::string LoaderMgr::getResourceUrl(const std::string& fileId) { return Config::get().RESOURCE_SERVER + fileId; }

Loader* LoaderMgr::getWorkingHttpLoader(int priority) {
    // With priority 0 a request goes to the overflow loader only while the main one is full.
    // Priority 1 stays with the main one even then and waits its turn.
    const bool isMain = priority == PRIORITY_FIRST || !m_mainDataLoader->isFullLoaded();
    return isMain ? m_mainDataLoader.get() : m_overflowDataLoader.get();
}

bool LoaderMgr::loadFile(const std::string& fileId, const std::string& url, const LoadHandler& handler, int priority) {
    return getWorkingFileLoader(priority)->loadFile(fileId, url, handler);
}

bool LoaderMgr::loadData(const std::string& fileId, const std::string& url, const LoadHandler& handler, int priority,
                         int maxAttempts, int spare) {
    return getWorkingHttpLoader(priority)->loadData(fileId, url, handler, maxAttempts, spare);
}

bool LoaderMgr::removeLoadingFile(const std::string& fileId) {
    const bool wasWaiting = m_overflowDataLoader->removeLoadingFile(fileId) ||
                            m_mainDataLoader->removeLoadingFile(fileId) || m_fileLoader->removeLoadingFile(fileId);
    // Who asks for it again must not wait for a transfer that never comes.
    if (wasWaiting) m_cache->removeFileInfo(fileId);
    return wasWaiting;
}

void LoaderMgr::removeLoadingHandler(IEventDispatcher* listener) { m_cache->removeLoadingHandler(listener); }

bool LoaderMgr::isTransferring() const {
    for (const Loader* loader : {m_fileLoader.get(), m_overflowDataLoader.get(), m_mainDataLoader.get()}) {
        if (loader && loader->isLoading()) return true;
    }
    return false;
}
