/*
 * Passes picture downloads to the host and listens for its progress messages, with one shared
 * instance that works on a LoaderCache set from outside.
 */
#pragma once

#include <string>

#include "loader/LoadHandler.h"
#include "net/IMsgHandler.h"

class LoaderCache;
struct MsgFileLoaderProgressInfo;

// Player pictures, which the host downloads.
class HandlerLoaderFromPlatform : public IMsgHandler {
  public:
    static HandlerLoaderFromPlatform* getInstance();

    bool initialize() override;
    void terminate() override {}
    bool reset() override { return true; }

    // Packs listener and method into a LoadHandler, so that only the overload below has to know
    // how to start a download.
    template <class Listener, class Owner>
    bool loadHeadPic(const std::string& fileId, const std::string& url, Listener* listener,
                     void (Owner::*method)(LoadFileEvent&)) {
        return loadHeadPic(fileId, url, LoadHandler(listener, method));
    }
    bool loadHeadPic(const std::string& fileId, const std::string& url, const LoadHandler& handler);

    void setLoaderCache(LoaderCache* cache) { m_cache = cache; }

  private:
    HandlerLoaderFromPlatform();
    ~HandlerLoaderFromPlatform() override;
    void onLoaderFileProgress(MsgFileLoaderProgressInfo* message);

    // Not owned: the destructor leaves it alone. It must be set before loadHeadPic, which uses it
    // unchecked.
    LoaderCache* m_cache = nullptr;
};
