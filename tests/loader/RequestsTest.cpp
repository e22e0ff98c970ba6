/*
 * Loads data and files over real connections from a small web server in the same program, and
 * checks retries, time limits, redirects, certificates, refused file ids and the index of files
 * from other hosts. A typical test sets an answer or a fault on the server, starts a load, waits
 * until a listener has its event, and then compares the result with the number of requests that
 * arrived. Faults and counts go by host name, so one machine can play several servers. Config is
 * shared, so settings are changed before the load that should feel them.
 */
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <atomic>
#include <filesystem>

#include "engine/files/FileSystem.h"
#include "engine/graphics/Image.h"
#include "loader/ExternalFileCacheMgr.h"
#include "loader/HttpTransfer.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "platform/ThreadUtil.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/LogLines.h"
#include "utils/Localization.h"

using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* HOTSPOT = "<html>Log in to this network</html>";
constexpr const char* UNANSWERED_NAME = "nobody-answers.example";
// Both are atomic because the look-up runs on another thread than the test, which sets the flag
// and watches the count.
std::atomic<bool> isNameServiceSilent{false};
std::atomic<int> lookUps{0};

}  // namespace

// Stands before the system's in this program, and says nothing about one name.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    if (name && std::string(name) == UNANSWERED_NAME) {
        // A bound for a test that ends before it clears the flag: after 2000 rounds of 5 ms the
        // look-up gives up by itself. With the flag unset it fails at once.
        constexpr int PATIENCE_MS = 10000;
        ++lookUps;
        for (int waited = 0; isNameServiceSilent && waited < PATIENCE_MS; waited += 5) ThreadUtil::sleep(5);
        // Counted down only after the wait, so zero tells the test that no look-up is held here
        // any longer.
        --lookUps;
        return EAI_AGAIN;
    }
    // RTLD_NEXT finds the definition that comes after this one. A plain call by name would end up
    // here again.
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, found);
}

class Requests : public LoaderFixture {
  protected:
    // Gives the server a real picture to hand out, since the loader turns away pictures that
    // aren't any. The file stays on disk, so a test can read the same bytes again.
    Requests() {
        engine::Image{1, 1, {1, 2, 3, 255}}.savePng(localPath("made.png"));
        server->setAnswer("/face.png", contentOf(localPath("made.png")));
    }
    // Waits for the answer of one request, so tests can be written as if loading were synchronous.
    // If none comes, the expectation has already failed and an empty event is returned, because
    // there is no first answer to read.
    LoadDataEvent get(const std::string& url, int maxAttempts = 1) {
        Listener listener;
        LoaderMgr::getInstance()->loadData(url, &listener, &Listener::onData, 0, maxAttempts);
        EXPECT_TRUE(waitUntil([&] { return !listener.answers.empty(); }, 30));
        return listener.answers.empty() ? LoadDataEvent("", "", "", "", 0, 0, -1) : listener.answers[0];
    }
    // A picture, from another name of the same machine.
    static std::string outsideUrl() {
        std::string url = LoaderMgr::getResourceUrl("face.png");
        // Only the host changes, from "res." to "pics.", so the path still leads to the picture.
        // The resource address must contain "res.", or replace() throws.
        return url.replace(url.find("res."), strlen("res."), "pics.");
    }
    // The query goes into the address as it is, so callers have to percent-encode their values.
    std::string accountUrl(const std::string& query) const {
        return "https://" + Config::get().accountServiceHost + "/public/orv_login?" + query;
    }
};

TEST_F(Requests, AreTriedAsOftenAsTheyMayBe) {
    const struct {
        int maxAttempts;
        // Zero attempts still mean one, and five are cut down to four.
        int tried;
    } cases[] = {{0, 1}, {1, 1}, {2, 2}, {5, 4}};
    for (const auto& c : cases) {
        // All cases ask for the same path, so the count has to start from nothing for each.
        server->forgetRequests();
        EXPECT_EQ(get(LoaderMgr::getResourceUrl("missing"), c.maxAttempts).resultCode, 22);
        EXPECT_EQ(server->countRequests("res.localhost/missing"), c.tried) << c.maxAttempts;
    }
}

TEST_F(Requests, EndWhenAHostFallsSilent) {
    // Shortens the wait for a silent host to well within the time that get() allows.
    Config::change().downloadStallSeconds = "1";
    server->setFault("conf.localhost", WebServer::Fault::Silent);
    const std::string& gameId = Config::get().GAME_ID;
    EXPECT_EQ(get(formatLoaded(Config::get().UPDATE_SERVER_URL, "%s", gameId)).resultCode,
              LoadFileEvent::RESULT_TIMED_OUT);
    EXPECT_TRUE(get(formatLoaded(Config::get().UPDATE_SERVER_URL_RESERVE_1, "%s", gameId)).isSuccess());
}

// A restart stops them, and the player sees no frame until it is done.
TEST_F(Requests, EndAtOnceThoughTheNameServiceIsSilent) {
    // Must be set before the load begins: otherwise the look-up returns at once and the test may
    // never see it counted.
    isNameServiceSilent = true;
    LoaderMgr::getInstance()->loadData("silent", std::string("http://") + UNANSWERED_NAME, LoadHandler());
    ASSERT_TRUE(waitUntil([] { return lookUps == 1; }));
    LoaderMgr::getInstance()->reset();
    // The look-up is still held although reset() has returned. Had reset() waited for the thread,
    // the count would be back at zero by now.
    EXPECT_EQ(lookUps, 1) << "it was waited for";
    isNameServiceSilent = false;
    // Lets the thread leave the look-up before the next test sets the flag or reads the count.
    EXPECT_TRUE(waitUntil([] { return lookUps == 0; }));
}

TEST_F(Requests, ShareOneTransferAndForgetTheDead) {
    Listener first;
    Listener second;
    auto gone = std::make_unique<Listener>();
    // The first listener asks twice, and is still to be told only once. All four calls name the
    // same file and address, so one request has to serve them.
    for (Listener* listener : {&first, &second, &first, gone.get()}) {
        LoaderMgr::getInstance()->loadFile("orv/face.png", outsideUrl(), listener, &Listener::onFile);
    }
    // This one is destroyed while the transfer is under way, and the loader must not call it any
    // more. The second stays alive but is taken off by hand.
    gone.reset();
    LoaderMgr::getInstance()->removeLoadingHandler(&second);
    ASSERT_TRUE(waitUntil([&] { return !first.files.empty(); }));
    EXPECT_EQ(first.files.size(), 1u);
    EXPECT_TRUE(second.files.empty());
    EXPECT_EQ(server->countRequests("pics.localhost"), 1);
}

// Works without the fixture and without a server, as planAttempt() only computes what would be
// sent. So the test itself keeps the old settings and puts them back.
TEST(AccountService, IsAskedOnItsMainHostAndThenOnItsStandby) {
    const Config before = Config::get();
    Config::change().accountServiceHost = "acc.localhost";
    Config::change().accountServiceStandbyHost = "standby.acc.localhost";
    const struct {
        std::string url;
        // Attempts 0 and 1 go to the main host, 2 and 3 to the standby, each pair with 5 and then
        // 3 seconds: 16 seconds in all. The port and the query stay, while http becomes https.
        int seconds;
    } attempts[] = {{"https://acc.localhost:1234/public/x?a=1", 5},
                    {"https://acc.localhost:1234/public/x?a=1", 3},
                    {"https://standby.acc.localhost:1234/public/x?a=1", 5},
                    {"https://standby.acc.localhost:1234/public/x?a=1", 3}};
    for (int i = 0; i < 4; ++i) {
        const TransferAttempt attempt = planAttempt("http://acc.localhost:1234/public/x?a=1", i);
        EXPECT_EQ(attempt.url, attempts[i].url);
        EXPECT_EQ(attempt.timeoutSeconds, attempts[i].seconds);
        EXPECT_TRUE(attempt.httpsOnly);
    }
    // Other hosts get none of this: even at attempt 3 the address stays as it is, with no time
    // limit of its own.
    EXPECT_EQ(planAttempt("http://res.localhost/ui.zip", 3).url, "http://res.localhost/ui.zip");
    EXPECT_EQ(planAttempt("http://res.localhost/ui.zip", 3).timeoutSeconds, 0);
    // Reached because the checks above are EXPECTs. An ASSERT that failed would return first and
    // leave these hosts to later tests.
    Config::change() = before;
}

// A quiet main host doesn't keep the player waiting for ever, and nobody reads his password in the log.
TEST_F(Requests, ReachTheStandbyAndKeepSecretsOutOfTheLog) {
    Config::change().accountServiceSeconds = "1";
    LogLines log;
    server->accounts().setCall("/public/orv_login", [](const AccountService::Query& query) {
        // The server sees the decoded value. Had "%26" been decoded too early, the password would
        // have ended at "p".
        return Json::Value(query.at("m_pass") == "p&ss word" ? "welcome" : "wrong");
    });
    server->setFault("acc.localhost", WebServer::Fault::Silent);
    const auto answer = get(accountUrl("m_name=sailor&m_pass=p%26ss%20word"), 5);
    EXPECT_TRUE(answer.isSuccess());
    EXPECT_THAT(answer.getData(), HasSubstr("welcome"));
    // Attempts 0 and 1 meet the silent host and attempt 2 gets its answer from the standby, so two
    // of the five allowed aren't needed.
    EXPECT_EQ(server->countRequests("acc.localhost"), 2);
    EXPECT_EQ(server->countRequests("standby.acc.localhost"), 1);

    std::string all;
    for (const std::string& line : log.all()) all += line + "\n";
    // Shows that the requests are logged at all. Without this, the two checks below would also
    // pass on an empty log.
    EXPECT_THAT(all, HasSubstr("standby.acc.localhost"));
    EXPECT_THAT(all, Not(HasSubstr("m_pass")));
    // "word" is part of the password both encoded and decoded, so either form would be found.
    EXPECT_THAT(all, Not(HasSubstr("word")));
}

TEST_F(Requests, RefuseACertificateThatNobodyVouchesFor) {
    server = std::make_unique<WebServer>(offered.path, WebServer::Certificate::Untrusted);
    // The new server has to be written into the settings, which still point to the one it
    // replaced.
    server->configure(Config::change());
    EXPECT_EQ(get(accountUrl("m_pass=x")).resultCode, 60);
    // The connection ends at the handshake, before the password is sent.
    EXPECT_TRUE(server->requests().empty());
}

TEST_F(Requests, RefuseFileIdsThatMustNotBecomePaths) {
    // Nothing is expected to answer on port 1, so an id that is let through fails too, but with
    // another result than a refusal.
    const std::string outside = "http://pics.localhost:1/x";
    const std::string resource = LoaderMgr::getResourceUrl("offer_state.xml");
    // Ids are judged by the path they lead to, without regard to case:
    // "orv/../patchlist_LOCAL.xml" is the local patch list. Some depend on the address as well,
    // such as "ui.zip", which is refused from an outside host.
    const struct {
        std::string fileId;
        std::string url;
        bool isRefused;
    } cases[] = {{"", resource, true},
                 {"/tmp/x", resource, true},
                 {"../x", resource, true},
                 {"orv/../../x", resource, true},
                 {"PatchList_Local.xml", resource, true},
                 {"orv/../patchlist_LOCAL.xml", outside, true},
                 {"ex_file_cache.xml", outside, true},
                 {std::string(Config::SETTINGS_FILE) + ".key", outside, true},
                 {"ui.zip", outside, true},
                 {"eventposter/../device-id", outside, true},
                 {"device-id", resource, true},
                 {"theme07_script.zip/theme07_script/main_script.lua", resource, true},
                 {"eventposter/../theme01.zip/x", outside, true},
                 {"orv/123.png", outside, false}};
    for (const auto& c : cases) {
        Listener listener;
        LoaderMgr::getInstance()->loadFile(c.fileId, c.url, &listener, &Listener::onFile);
        ASSERT_TRUE(waitUntil([&] { return !listener.files.empty(); })) << c.fileId;
        EXPECT_EQ(listener.files[0].resultCode == LoadFileEvent::RESULT_REFUSED_FILE, c.isRefused) << c.fileId;
        EXPECT_FALSE(listener.files[0].isSuccess());
    }
}

TEST_F(Requests, FindFilesFromElsewhereInTheirIndex) {
    const std::string url = outsideUrl();
    const auto load = [&] {
        Listener listener;
        // The blank and the ampersand have to come through the index unharmed, as it is written
        // and read again below.
        LoaderMgr::getInstance()->loadFile("eventposter/1 & co.png", url, &listener, &Listener::onFile);
        EXPECT_TRUE(waitUntil([&] { return !listener.files.empty(); }));
        return listener.files.at(0).isSuccess();
    };
    EXPECT_TRUE(load());
    ExternalFileCacheMgr::getInstance()->initialize();  // the next start
    const auto* record = ExternalFileCacheMgr::getInstance()->getCacheRecordByFileId("eventposter/1 & co.png");
    ASSERT_TRUE(record);
    EXPECT_EQ(record->remoteFile, url);
    EXPECT_EQ(record->fileSize, static_cast<int>(std::filesystem::file_size(localPath("eventposter/1 & co.png"))));
    EXPECT_TRUE(load());
    EXPECT_EQ(server->countRequests("pics.localhost"), 1);

    ExternalFileCacheMgr::getInstance()->initialize();
    // Removed after the index was read, so the record is still there and only a look at the disk
    // can tell that the file isn't.
    std::filesystem::remove(localPath("eventposter/1 & co.png"));
    EXPECT_TRUE(load());
    EXPECT_EQ(server->countRequests("pics.localhost"), 2) << "its file was gone";

    ExternalFileCacheMgr::getInstance()->initialize();
    engine::FileSystem::replaceFile(localPath("eventposter/1 & co.png"), HOTSPOT);
    EXPECT_TRUE(load());
    EXPECT_EQ(server->countRequests("pics.localhost"), 3) << "it was no picture";
}

TEST_F(Requests, KeepNoPageThatCameInPlaceOfAPicture) {
    Listener listener;
    const auto load = [&] {
        LoaderMgr::getInstance()->loadFile("eventposter/new.png", outsideUrl(), &listener, &Listener::onFile);
        EXPECT_TRUE(waitUntil([&] { return !listener.files.empty(); }));
        // Empties the list while taking the event out, so the next call waits for an answer of its
        // own.
        return std::exchange(listener.files, {}).at(0).resultCode;
    };
    const std::string picture = contentOf(localPath("made.png"));
    server->setAnswer("/face.png", HOTSPOT);
    EXPECT_EQ(load(), LoadFileEvent::RESULT_UNUSABLE);
    EXPECT_FALSE(std::filesystem::exists(localPath("eventposter/new.png")));
    server->setAnswer("/face.png", picture);
    // The same id succeeds now, so the page before it has left neither a file nor a lasting
    // refusal.
    EXPECT_EQ(load(), LoadFileEvent::RESULT_SUCCESS);
}

TEST_F(Requests, LeaveACircleOfRedirects) {
    constexpr int TOO_MANY_REDIRECTS = 47;
    server->setRedirect("/circle", LoaderMgr::getResourceUrl("circle"));
    EXPECT_EQ(get(LoaderMgr::getResourceUrl("circle")).resultCode, TOO_MANY_REDIRECTS);
    // The first request and ten redirects that were followed.
    EXPECT_EQ(server->countRequests("res.localhost/circle"), 11);
}

TEST_F(Requests, FailWhenTheAnswerIsLongerThanAnyShouldBe) {
    // One byte more than the limit, the shortest answer that must fail.
    server->setAnswer("/endless", std::string(HttpTransfer::LARGEST_ANSWER + 1, 'x'));
    EXPECT_FALSE(get(LoaderMgr::getResourceUrl("endless")).isSuccess());
}

TEST_F(Requests, ThatBeginInPrivateAreNotSentOnIntoTheOpen) {
    const std::string open = LoaderMgr::getResourceUrl("offer_state.xml");
    server->setRedirect("/moved", open);
    EXPECT_TRUE(get(LoaderMgr::getResourceUrl("moved")).isSuccess());
    // Built before the host is changed, so it still leads to acc.localhost. That name then no
    // longer counts as the account service, and the general rule for redirects is what gets
    // tested.
    const std::string secure = "https://" + Config::get().accountServiceHost + "/moved";
    Config::change().accountServiceHost = "elsewhere.localhost";  // which has rules of its own
    EXPECT_FALSE(get(secure).isSuccess());
    EXPECT_EQ(server->countRequests("acc.localhost/moved"), 1);
    // The one request comes from the open load above. The secure one was stopped before it reached
    // this address.
    EXPECT_EQ(server->countRequests("res.localhost/offer_state.xml"), 1);
}
