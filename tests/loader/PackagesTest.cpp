/*
 * Fetches packages from the test web server through the shared LoaderMgr and checks the files on
 * disk, the record kept of them and what is read out of them. A download grows in a .part file and
 * takes the place of the old package only when it is complete and its digest is right. A package
 * that is recorded and whole is answered from disk; a missing or shortened one is fetched again.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <filesystem>
#include <thread>

#include "engine/files/FileSystem.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "platform/ThreadUtil.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/Zip.h"

namespace {

// The address comes from the remote list, so the package must have been offered first.
std::string packageUrl(const std::string& fileId) {
    std::string url;
    EXPECT_TRUE(PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId));
    return url;
}

// Looks through the search roots, so it sees the package as the game would. Empty if the file
// isn't found.
std::string readPackaged() { return engine::FileSystem::getInstance().readText("ui/box.xml").value_or(""); }

}  // namespace

class Packages : public LoaderFixture {
  protected:
    // Waits for the end of the one download.
    LoadFileEvent load(const std::string& fileId) {
        Listener listener;
        LoaderMgr::getInstance()->loadFile(fileId, packageUrl(fileId), &listener, &Listener::onFile);
        EXPECT_TRUE(waitUntil([&] { return !listener.files.empty(); }));
        // If the wait runs out, an event with code -1 stands in, so the caller's check fails
        // instead of reading an empty list.
        return listener.files.empty() ? LoadFileEvent("", "", 0, 0, -1) : listener.files[0];
    }
};

TEST_F(Packages, AreFetchedOnceAndThenAnsweredFromDisk) {
    const std::string zip = makeZip({{"ui/box.xml", "new"}});
    offerPackage("ui.zip", zip);
    EXPECT_FALSE(PatchFileMgr::getInstance()->isUpToDate("ui.zip"));

    const auto first = load("ui.zip");
    EXPECT_TRUE(first.isSuccess());
    EXPECT_EQ(first.totalSize, static_cast<int32_t>(zip.size()));
    EXPECT_EQ(contentOf(localPath("ui.zip")), zip);

    // The next start reads what was recorded.
    PatchFileMgr::getInstance()->initialize();
    Listener listener;
    LoaderMgr::getInstance()->loadFile("ui.zip", packageUrl("ui.zip"), &listener, &Listener::onFile);
    // Nothing was dispatched in between: the answer came from inside the call, and no second
    // request reached the server.
    ASSERT_EQ(listener.files.size(), 1u) << "before loadFile returned";
    EXPECT_EQ(listener.files[0].totalSize, static_cast<int32_t>(zip.size()));
    EXPECT_EQ(server->countRequests("res.localhost/packages/ui.zip"), 1);

    std::filesystem::remove(localPath("ui.zip"));
    EXPECT_TRUE(load("ui.zip").isSuccess());
    EXPECT_EQ(server->countRequests("res.localhost/packages/ui.zip"), 2) << "deleted, so it was fetched again";
    // A single missing byte must be noticed although the record still holds the right digest, so
    // the file itself has to be looked at.
    std::filesystem::resize_file(localPath("ui.zip"), zip.size() - 1);
    EXPECT_TRUE(load("ui.zip").isSuccess());
    EXPECT_EQ(contentOf(localPath("ui.zip")), zip) << "cut short, so it was fetched again";
}

TEST_F(Packages, StayWholeUntilTheNextOneIsThere) {
    const std::string old = makeZip({{"ui/box.xml", "old"}});
    // Longer than the old entry, 25 characters against 3, so sizes remembered from the old package
    // would give a clipped text.
    const std::string next = makeZip({{"ui/box.xml", "next, and a little longer"}});
    installPackage("ui.zip", old);
    const std::string oldDigest = PatchFileMgr::getInstance()->getLocalFileMd5("ui.zip");
    // The old package is open for reading throughout, and neither a failure nor the exchange may
    // disturb that.
    ASSERT_TRUE(engine::FileSystem::getInstance().addSearchRoot(localPath("ui.zip")));
    offerPackage("ui.zip", next);

    struct {
        WebServer::Fault fault;
        int result;
    } cases[] = {{WebServer::Fault::Garbage, LoadFileEvent::RESULT_WRONG_DIGEST}, {WebServer::Fault::Cut, 18}};
    for (const auto& c : cases) {
        // Each failure must leave the old bytes, the open package and the recorded digest as they
        // were, and no partial file behind.
        server->setFault("res.localhost/packages", c.fault);
        EXPECT_EQ(load("ui.zip").resultCode, c.result);
        EXPECT_EQ(contentOf(localPath("ui.zip")), old);
        EXPECT_EQ(readPackaged(), "old");
        EXPECT_EQ(PatchFileMgr::getInstance()->getLocalFileMd5("ui.zip"), oldDigest);
        EXPECT_FALSE(std::filesystem::exists(localPath("ui.zip.part")));
    }

    server->setFault("res.localhost/packages", WebServer::Fault::None);
    EXPECT_TRUE(load("ui.zip").isSuccess());
    EXPECT_EQ(readPackaged(), "next, and a little longer") << "the package that is being read shows its new content";
}

// They lie in their place a little before they are recorded.
TEST_F(Packages, AreNotTakenForDamagedWhenTheyHaveJustArrived) {
    const std::string next = makeZip({{"ui/box.xml", "next"}});
    installPackage("ui.zip", makeZip({{"ui/box.xml", "old"}}));
    offerPackage("ui.zip", next);
    Listener listener;
    LoaderMgr::getInstance()->loadFile("ui.zip", packageUrl("ui.zip"), &listener, &Listener::onFile);
    // Watches only the disk and dispatches no messages, to catch the new file while the record may
    // still describe the old one.
    for (int wait = 0; wait < 10000 && contentOf(localPath("ui.zip")) != next; ++wait) ThreadUtil::sleep(1);
    // In that gap the new content doesn't match the old digest, and yet the file must not be
    // thrown away.
    PatchFileMgr::getInstance()->discardDamaged("ui.zip");
    ASSERT_TRUE(waitUntil([&] { return !listener.files.empty(); }));
    EXPECT_EQ(contentOf(localPath("ui.zip")), next);
}

TEST_F(Packages, AreWholeAlsoFromAMirrorThatTellsNoLength) {
    const std::string zip = makeZip({{"ui/box.xml", "new"}});
    // Sends the package in chunks and so without a length; only the digest can tell whether all of
    // it came.
    httplib::Server mirror;
    mirror.Get("/ui.zip", [&](const httplib::Request&, httplib::Response& response) {
        response.set_chunked_content_provider("application/zip", [&](size_t, httplib::DataSink& sink) {
            sink.write(zip.data(), zip.size());
            sink.done();
            return true;
        });
    });
    // Bound before the thread starts, so the port is known for the redirect.
    const int port = mirror.bind_to_any_port("127.0.0.1");
    std::thread listening([&] { mirror.listen_after_bind(); });
    offerPackage("ui.zip", zip);
    server->setRedirect("/packages/ui.zip", "http://127.0.0.1:" + std::to_string(port) + "/ui.zip");
    EXPECT_TRUE(load("ui.zip").isSuccess());
    EXPECT_TRUE(PatchFileMgr::getInstance()->isUpToDate("ui.zip"));
    // The thread returns from listening only after stop, so joining first would hang.
    mirror.stop();
    listening.join();
}

TEST_F(Packages, ResetEndsDownloadsAndTellsNobody) {
    // Large and slow, so the reset comes while the download is still under way.
    offerPackage("ui.zip", std::string(1000000, 'x'));
    server->setFault("res.localhost/packages", WebServer::Fault::Slow);
    Listener listener;
    auto* loader = LoaderMgr::getInstance();
    loader->loadFile("ui.zip", packageUrl("ui.zip"), &listener, &Listener::onFile);
    loader->loadFile("orv/waiting.png", "http://pics.localhost/waiting.png", &listener, &Listener::onFile);
    // The partial file proves that the transfer has really begun.
    ASSERT_TRUE(waitUntil([&] { return std::filesystem::exists(localPath("ui.zip.part")); }));

    loader->reset();
    EXPECT_FALSE(std::filesystem::exists(localPath("ui.zip.part")));
    // Anything still queued would reach the listener here, so the check after it means something.
    IMsgMgr::getInstance()->dispatchMessageQueue();
    EXPECT_TRUE(listener.files.empty());

    server->setFault("res.localhost/packages", WebServer::Fault::None);
    // The loader can be used again after a reset, even for the same file.
    EXPECT_TRUE(load("ui.zip").isSuccess());
}
