/*
 * Puts files into a batch, fetches them from the test web server and checks what is reported. Each
 * file ends in its own callback, loaded or failed, while progress and the end of the whole are
 * events of the batch. Once started, a batch takes no more files until it is reset. Files already
 * on the device need no fetching, so a batch made of them ends before startDownload returns.
 */
#include "loader/BatchLoader.h"

#include <algorithm>

#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "tests/support/LoaderFixture.h"

namespace {

struct BatchListener : IEventDispatcher {
    void onProgress(BatchLoaderEvent& event) { progress.push_back(event.progress); }
    void onComplete(BatchLoaderEvent& event) { completed.push_back(event); }
    void onLoaded(BatchLoaderEvent& event) { loaded.push_back(event.fileId); }
    void onFailed(BatchLoaderEvent& event) { failed.push_back(event.fileId); }

    std::vector<float> progress;
    std::vector<BatchLoaderEvent> completed;
    std::vector<std::string> loaded;
    std::vector<std::string> failed;
};

using Names = std::vector<std::string>;

}  // namespace

class Batches : public LoaderFixture {
  protected:
    Batches() {
        batch.registerEvent(BatchLoaderEvent::DOWNLOAD_PROGRESS, &listener, &BatchListener::onProgress);
        batch.registerEvent(BatchLoaderEvent::DOWNLOAD_COMPLETE, &listener, &BatchListener::onComplete);
    }
    // Gives back what addFile says, so a test can see whether the batch still takes files.
    bool add(const std::string& fileId) {
        std::string url;
        PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId);
        return batch.addFile(fileId, url, &listener, &BatchListener::onLoaded, &BatchListener::onFailed);
    }

    BatchListener listener;
    BatchLoader batch;
};

TEST_F(Batches, AreCompleteWhenEveryFileHasEnded) {
    installPackage("here.zip", "here");
    offerPackage("a.zip", std::string(100000, 'a'));
    offerPackage("b.zip", std::string(100000, 'b'));
    // This file arrives with the wrong content, so one of the four ends in failure while the
    // others go on.
    server->setFault("res.localhost/packages/b.zip", WebServer::Fault::Garbage);
    for (const char* fileId : {"here.zip", "a.zip", "b.zip", "a.zip"}) EXPECT_TRUE(add(fileId));
    EXPECT_TRUE(batch.startDownload());
    EXPECT_FALSE(add("late.zip"));
    ASSERT_TRUE(waitUntil([&] { return !listener.completed.empty(); }));

    EXPECT_FALSE(listener.completed[0].allFilesDownloadingSuccess);
    // The batch as a whole carries the code of the file that failed.
    EXPECT_EQ(listener.completed[0].failedCode, LoadFileEvent::RESULT_WRONG_DIGEST);
    // The installed file is told first, and a.zip twice because it was added twice.
    EXPECT_EQ(listener.loaded, (Names{"here.zip", "a.zip", "a.zip"}));
    EXPECT_EQ(listener.failed, Names{"b.zip"});
    // Progress may stand still but never fall, not even when a file fails.
    EXPECT_TRUE(std::is_sorted(listener.progress.begin(), listener.progress.end()));
    ASSERT_FALSE(listener.progress.empty());
    EXPECT_GT(listener.progress.back(), 0.5f);
    EXPECT_LE(listener.progress.back(), 1.0f);
}

TEST_F(Batches, KeepTheirProgressWithinBoundsWhenTheListIsWrongAboutASize) {
    offerPackage("a.zip", std::string(100000, 'a'));
    auto* lists = PatchFileMgr::getInstance();
    // The new list keeps the right digest, read before the old list is replaced, so only the size
    // is wrong. Measured against it, 100000 bytes of 1 would be a progress of 100000 instead of at
    // most 1.
    lists->initRemotePatchFileList("<Root><PatchList redir='packages'><Patch file_id='a.zip' size='1' md5='" +
                                   lists->getRemoteFileMd5("a.zip") + "'/></PatchList></Root>");
    add("a.zip");
    batch.startDownload();
    ASSERT_TRUE(waitUntil([&] { return !listener.completed.empty(); }));
    ASSERT_FALSE(listener.progress.empty());
    EXPECT_EQ(std::ranges::max(listener.progress), 1.0f);
}

TEST_F(Batches, EndAtOnceWhenThereIsNothingToFetch) {
    EXPECT_TRUE(batch.startDownload());
    // Nothing is waited for: an empty batch ends inside startDownload, and as a success.
    ASSERT_EQ(listener.completed.size(), 1u);
    EXPECT_TRUE(listener.completed[0].allFilesDownloadingSuccess);

    installPackage("here.zip", "here");
    EXPECT_FALSE(add("here.zip")) << "a finished batch takes no files";
    batch.reset();
    EXPECT_TRUE(add("here.zip"));
    batch.startDownload();
    // Again without waiting, since the file is already installed. The first completion is still in
    // the list, hence 2.
    EXPECT_EQ(listener.completed.size(), 2u);
}

// Whoever hears that a file is there may begin anew while the others are still being added.
TEST_F(Batches, MayBeResetByTheirListeners) {
    struct Resetter : IEventDispatcher {
        void onLoaded(BatchLoaderEvent&) { batch->reset(); }
        BatchLoader* batch;
    } resetter;
    resetter.batch = &batch;
    installPackage("here.zip", "here");
    installPackage("there.zip", "there");
    std::string url;
    PatchFileMgr::getInstance()->getRemoteFileUrl(url, "here.zip");
    // The same method hears of success and failure, so the reset comes either way.
    batch.addFile("here.zip", url, &resetter, &Resetter::onLoaded, &Resetter::onLoaded);
    EXPECT_TRUE(add("there.zip"));
    batch.startDownload();
    // The reset happens inside startDownload, before there.zip has its turn. That file was
    // accepted, yet it is neither reported nor counted any more, and no completion follows for the
    // batch that was dropped.
    EXPECT_TRUE(listener.loaded.empty());
    EXPECT_TRUE(listener.completed.empty());
    EXPECT_EQ(batch.getNumFiles(), 0);
}
