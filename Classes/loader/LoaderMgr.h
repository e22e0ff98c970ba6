#pragma once

#include <memory>
#include <string>

#include "events/IEventDispatcher.h"
#include "loader/LoadHandler.h"

class Loader;
class LoaderCache;

// Everything that the game fetches over HTTP. Nothing here waits: transfers run on threads of their own, and the
// handler is called on the main thread. A file that is there and current is answered before loadFile returns.
//
//     LoaderMgr::getInstance()->loadFile("theme05.zip", url, this, &ThemeResMgr::onLoaded);
//     LoaderMgr::getInstance()->loadData(url, this, &HandlerMall::onProducts, 0, 5);
class LoaderMgr : public IEventDispatcher {
  public:
    static LoaderMgr* getInstance();

    bool initialize();
    void terminate();
    // Drops every request and returns when no transfer runs any more. No handler hears of them.
    bool reset();

    // The file lands in the external folder under its id; without an URL it comes from the resource server.
    template <class Listener, class Owner>
    bool loadFile(const std::string& fileId, const std::string& url, Listener* listener,
                  void (Owner::*method)(LoadFileEvent&), int priority = 0) {
        return loadFile(fileId, url, LoadHandler(listener, method), priority);
    }
    template <class Listener, class Owner>
    bool loadFile(const std::string& fileId, Listener* listener, void (Owner::*method)(LoadFileEvent&),
                  int priority = 0) {
        return loadFile(fileId, getResourceUrl(fileId), LoadHandler(listener, method), priority);
    }
    bool loadFile(const std::string& fileId, const std::string& url, const LoadHandler& handler, int priority = 0);

    // The answer is kept in memory. Tried maxAttempts times, 4 at most; with 0 again only after a time-out. Priority 1
    // always queues for the main one of the threads that fetch data. The last argument has no effect.
    template <class Listener, class Owner>
    bool loadData(const std::string& fileId, const std::string& url, Listener* listener,
                  void (Owner::*method)(LoadDataEvent&), int priority = 0, int maxAttempts = 5, int spare = 0) {
        return loadData(fileId, url, LoadHandler(listener, method), priority, maxAttempts, spare);
    }
    template <class Listener, class Owner>
    bool loadData(const std::string& url, Listener* listener, void (Owner::*method)(LoadDataEvent&), int priority = 0,
                  int maxAttempts = 5, int spare = 0) {
        return loadData(url, url, LoadHandler(listener, method), priority, maxAttempts, spare);
    }
    // LoadHandler() when nobody reads the answer.
    bool loadData(const std::string& fileId, const std::string& url, const LoadHandler& handler, int priority = 0,
                  int maxAttempts = 5, int spare = 0);

    // True when the request was still waiting.
    bool removeLoadingFile(const std::string& fileId);
    // The listener hears no more of any download. It need not be called by one that dies.
    void removeLoadingHandler(IEventDispatcher* listener);

    bool isTransferring() const;

    static std::string getResourceUrl(const std::string& fileId);

  private:
    LoaderMgr();
    ~LoaderMgr() override;
    Loader* getWorkingFileLoader(int priority) { return m_fileLoader.get(); }
    Loader* getWorkingHttpLoader(int priority);

    std::unique_ptr<LoaderCache> m_cache;
    std::unique_ptr<Loader> m_fileLoader;
    std::unique_ptr<Loader> m_overflowDataLoader;
    std::unique_ptr<Loader> m_mainDataLoader;
};
