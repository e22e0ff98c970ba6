/*
 * Gives each loader test an emptied device folder, a web server over a folder of its own, and
 * loader singletons that start with empty patch lists. Offering a package writes it to the
 * server's folder and fetches the list again; installing goes on to download it through LoaderMgr.
 * Answers come through the message queue, which waitUntil has to pump.
 */
#include "tests/support/LoaderFixture.h"

#include <curl/curl.h>

#include <filesystem>

#include "engine/files/FileSystem.h"
#include "loader/ExternalFileCacheMgr.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "net/IMsgMgr.h"

namespace {

// The folder itself stays for the whole process and just its contents go, because its path must
// not change between tests.
TemporaryFolder& emptyDevice() {
    static TemporaryFolder device;
    for (const auto& file : std::filesystem::directory_iterator(device.path)) std::filesystem::remove_all(file);
    return device;
}

}  // namespace

// Members are set in the order of their declaration: the settings are copied to "before" ahead of
// any change, and the offered folder exists before the server gets its path.
LoaderFixture::LoaderFixture() : device(emptyDevice()), server(std::make_unique<WebServer>(offered.path)) {
    // A static local, so curl is set up once however many fixtures follow.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_ALL);
    EXPECT_EQ(ready, CURLE_OK);
    server->configure(Config::change());
    Config::change().downloadPauseMilliseconds = "0";
    engine::FileSystem::getInstance().setExternalFolder(device.path);
    engine::FileSystem::replaceFile(localPath(PatchFileMgr::LOCAL_PATCH_FILE_LIST), "<Root/>");
    PatchFileMgr::getInstance()->initialize();
    PatchFileMgr::getInstance()->initRemotePatchFileList("<Root/>");
    ExternalFileCacheMgr::getInstance()->initialize();
    LoaderMgr::getInstance()->initialize();
}

// The queue is emptied after the loader's reset, so that nothing left in it reaches the next test.
// The server still runs here, as members go after this body.
LoaderFixture::~LoaderFixture() {
    LoaderMgr::getInstance()->reset();
    IMsgMgr::getInstance()->dispatchMessageQueue();
    engine::FileSystem::getInstance().removeAllSearchRoots();
    Config::change() = before;
}

void LoaderFixture::offerPackage(const std::string& fileId, const std::string& content) {
    engine::FileSystem::replaceFile(offered.path + fileId, content);
    fetchPatchList();
}

void LoaderFixture::installPackage(const std::string& fileId, const std::string& content) {
    offerPackage(fileId, content);
    // Lives on the stack, so the wait below has to see the answer before the method returns.
    Listener listener;
    std::string url;
    PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId);
    LoaderMgr::getInstance()->loadFile(fileId, url, &listener, &Listener::onFile);
    ASSERT_TRUE(waitUntil([&] { return !listener.files.empty(); }));
    ASSERT_TRUE(listener.files[0].isSuccess());
}

void LoaderFixture::fetchPatchList() {
    Listener listener;
    LoaderMgr::getInstance()->loadData(LoaderMgr::getResourceUrl(PatchFileMgr::REMOTE_PATCH_FILE_LIST), &listener,
                                       &Listener::onData);
    ASSERT_TRUE(waitUntil([&] { return !listener.answers.empty(); }));
    ASSERT_TRUE(PatchFileMgr::getInstance()->initRemotePatchFileList(listener.answers[0].getData()));
}
