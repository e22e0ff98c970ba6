/*
 * Plays the host to a NativeLoader, which sends its transfers out as messages instead of fetching
 * files itself. A test takes a request and answers it with a file, a report and a response; the
 * loader then checks the file against the patch list, tells the listener and sends the next
 * request. Loader and cache belong to the fixture, so each test starts with new ones.
 */
#include "loader/NativeLoader.h"

#include "engine/files/FileSystem.h"
#include "loader/LoaderCache.h"
#include "loader/PatchFileMgr.h"
#include "messages/HostFileMessages.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/ToldHost.h"

using engine::FileSystem;

// Transfers by a host that can do HTTPS better.
class NativeTransfers : public LoaderFixture {
  protected:
    NativeTransfers() {
        cache.initialize();
        loader.initialize();
    }
    void load(const std::string& fileId) {
        std::string url;
        PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId);
        loader.loadFile(fileId, url, LoadHandler(&listener, &Listener::onFile));
    }
    // The host writes the file, reports it and is free for the next one.
    void answer(const MsgNativeLoaderRequest& request, const std::string& content) {
        // The file must lie in its place before the report, because its digest is checked on
        // arrival.
        FileSystem::replaceFile(request.localPath, content);
        MsgLoadingFile report;
        report.fileId = request.fileId;
        report.state = MsgLoadingFile::LS_FINISHED;
        report.total = static_cast<int32_t>(content.size());
        ToldHost::tell(report);
        MsgNativeLoaderResponse done;
        done.requestId = request.requestId;
        ToldHost::tell(done);
        // Delivers both messages, so the listener has been told by the time answer returns.
        IMsgMgr::getInstance()->dispatchMessageQueue();
    }

    ToldHost host;
    Listener listener;
    LoaderCache cache;
    // Holds a pointer to the cache, so the cache is declared first and outlives it. The 1 lets a
    // single transfer run at a time.
    NativeLoader loader{&cache, 1};
};

TEST_F(NativeTransfers, GoToTheHostOneByOneAndAreChecked) {
    offerPackage("a.zip", "the first");
    offerPackage("b.zip", "the second");
    load("a.zip");
    load("b.zip");
    // The second file waits until the first is answered.
    EXPECT_EQ(host.count<MsgNativeLoaderRequest>(), 1);
    const auto first = host.take<MsgNativeLoaderRequest>();
    ASSERT_TRUE(first);
    EXPECT_TRUE(first->isFile);
    EXPECT_EQ(first->localPath, localPath("a.zip"));

    answer(*first, "the first");
    ASSERT_EQ(listener.files.size(), 1U);
    EXPECT_TRUE(listener.files[0].isSuccess());
    EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate("a.zip"));

    const auto second = host.take<MsgNativeLoaderRequest>();
    ASSERT_TRUE(second);
    EXPECT_EQ(second->fileId, "b.zip");
    // The host reports success, but the content isn't what the list promises, so the file is
    // deleted and not recorded.
    answer(*second, "something else");
    ASSERT_EQ(listener.files.size(), 2U);
    EXPECT_EQ(listener.files[1].resultCode, LoadFileEvent::RESULT_WRONG_DIGEST);
    EXPECT_FALSE(PatchFileMgr::getInstance()->isUpToDate("b.zip"));
    EXPECT_FALSE(FileSystem::getInstance().exists(localPath("b.zip")));
    EXPECT_FALSE(loader.isLoading());

    load("b.zip");
    const auto again = host.take<MsgNativeLoaderRequest>();
    ASSERT_TRUE(again);
    loader.reset();
    cache.reset();
    // The content is right this time, but the answer comes too late.
    answer(*again, "the second");
    EXPECT_EQ(listener.files.size(), 2U) << "nobody hears of what was asked before a reset";
    EXPECT_FALSE(loader.isLoading());
}
