/*
 * Runs the guest login up to the theme list against a sample server and a web server, and checks
 * the way back when a station refuses, falls silent or cuts the line. A test starts a GameRun,
 * waits for a login by its number, disturbs something and waits for the next one. The number
 * counts the logins at the game server since they were last forgotten, so it goes on across
 * restarts and begins at one again after forgetReceived(). Raw frames and the log show what the
 * messages alone don't: the exact layout and the order of the stages.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "messages/HeartbeatMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/LoginMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"
#include "tests/support/RefuseWith.h"
#include "utils/Md5.h"
#include "utils/StringUtil.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Of the login with this number.
bool waitForThemeList(GameRun& game, size_t logins = 1) {
    return game.waitFor(
        [&] {
            // The state alone could still be that of the login before, so the count has to fit as
            // well. It must be equal: a login too many makes the wait fail.
            return game.server().received<MsgClientLoginToG>().size() == logins &&
                   HandlerLogin::getInstance()->getLoginState() == HandlerLogin::LS_RECEIVED_THEME_LIST;
        },
        150);
}

std::string frameOf(const SampleServer& server, int id) {
    for (const std::string& frame : server.receivedFrames()) {
        // The id stands in bytes 2 and 3, low byte first: 1000 is 232 + 256 * 3. Without the casts
        // a signed char would turn 232 into a negative number.
        if (static_cast<uint8_t>(frame[2]) + 256 * static_cast<uint8_t>(frame[3]) == id) return frame;
    }
    // An empty frame fails the check of its size in the test before anything is read from it.
    return "";
}

template <class Number>
Number at(const std::string& frame, size_t offset) {
    Number number{};
    // Copied because an offset such as 105 needn't be aligned for the number. The length isn't
    // checked here, so the caller has to do it first.
    std::memcpy(&number, frame.data() + offset, sizeof number);
    return number;
}

// The stages of the login, in their order.
std::vector<int> statesIn(const LogLines& log) {
    std::vector<int> states;
    int before = 0, now = 0;
    for (const std::string& line : log.all()) {
        // Both numbers must be read for a line to count; other lines of the log are passed over.
        // The second number is the stage that was entered.
        if (std::sscanf(line.c_str(), "last login state %d, curr login state %d", &before, &now) == 2) {
            states.push_back(now);
        }
    }
    return states;
}

TEST(GuestLogin, LeadsToTheThemeList) {
    // Created before the game, so that it catches the first stages too.
    LogLines log;
    GameRun game({.withServer = true});
    ASSERT_TRUE(waitForThemeList(game));
    EXPECT_EQ(game.host.count<MsgColletDeviceInfoRequest>(), 1);

    std::vector<WebServer::Request> calls;
    for (const auto& request : game.web().requests()) {
        if (request.host == "acc.localhost") calls.push_back(request);
    }
    ASSERT_EQ(calls.size(), 2U);
    EXPECT_TRUE(calls[0].isSecure && calls[1].isSecure);
    EXPECT_EQ(calls[0].path, "/public/guest_user_login_orv");
    // The identifiers are sent with RH in front of them and joined by commas.
    const std::string guest = "adid=RHA1,RHD1,02:00:00:00:00:00";
    EXPECT_EQ(calls[0].query["m_guest"], guest);
    // The signature covers the guest's text, the public key and the m_key that is sent along, in
    // this order.
    EXPECT_EQ(calls[0].query["m_data"], md5OfText(guest + Config::get().PUBLIC_KEY + calls[0].query["m_key"]));
    EXPECT_EQ(calls[1].path, "/public/getUserInfoById");

    const auto orvId = HandlerRole::getInstance()->getOrvId();
    EXPECT_GT(orvId, 0);
    const std::string toLoginServer = frameOf(game.server(), 1000);
    // 4 bytes of head, 8 for the account, 32 for the token and 128 zero bytes make 172.
    ASSERT_EQ(toLoginServer.size(), 172U);
    EXPECT_EQ(at<int64_t>(toLoginServer, 4), orvId);
    EXPECT_EQ(toLoginServer.substr(12, 32), HandlerRole::getInstance()->getAccessToken());
    EXPECT_EQ(toLoginServer.substr(44), std::string(128, '\0'));
    const std::string toGameServer = frameOf(game.server(), 1003);
    ASSERT_EQ(toGameServer.size(), 109U);
    EXPECT_EQ(at<int32_t>(toGameServer, 4), 1704);
    // This number ends the frame: 105 + 4 = 109.
    EXPECT_EQ(at<int32_t>(toGameServer, 105), 2304);

    // The whole list is compared, so a stage that is skipped or entered once too often fails.
    // Stage 6 is entered twice in a row.
    EXPECT_THAT(statesIn(log), ElementsAre(3, 4, 6, 6, 7, 8, 9, 11, 13));
    EXPECT_EQ(LoadingMgr::getInstance()->getLoadingPercent(), LoadingMgr::LOADING_PERCENT_RECEIVED_THEME_INFO);
    EXPECT_GT(HandlerLobby::getInstance()->getNumThemes(), 0);
    const auto role = game.host.take<MsgRoleInfo>();
    ASSERT_TRUE(role);
    EXPECT_EQ(role->kind, 7);
    EXPECT_EQ(role->accountId, orvId);
    std::string scrambled;
    // The host gets the payment key in another form than the configuration holds; this call turns
    // it back for the comparison.
    StringUtil::xorBase64String(scrambled, role->paymentKey, Config::get().ANDROID_ENCRYPTED_SECRET_KEY);
    EXPECT_EQ(scrambled, Config::get().ANDROID_ENCRYPTED_PAYMENT_KEY);
    EXPECT_EQ(game.host.take<MsgConnectTapjoy>()->userId, role->userId);
    const std::string token = HandlerRole::getInstance()->getAccessToken();
    for (const std::string& line : log.all()) EXPECT_THAT(line, Not(HasSubstr(token)));
}

TEST(GuestLogin, StartsOverWhenTheServerFallsSilent) {
    GameRun game({.withServer = true});
    game.server().answer<MsgPing>([](Connection& client, MsgPing& ping) {
        // The first two pings of a connection are answered, and later ones are swallowed.
        if (ping.seq > 2) return;
        MsgPong pong;
        pong.seq = ping.seq;
        client.send(pong);
    });
    const auto countUnanswered = [&] {
        const auto pings = game.server().received<MsgPing>();
        return std::count_if(pings.begin(), pings.end(), [](auto& ping) { return ping.seq > 2; });
    };
    ASSERT_TRUE(waitForThemeList(game));
    ASSERT_TRUE(game.waitFor([&] { return countUnanswered() == 1; }, 60));
    game.pass(50);
    ASSERT_TRUE(waitForThemeList(game, 2));
    // Twelve pings have gone unanswered by the time the second login is through.
    EXPECT_EQ(countUnanswered(), 12);
}

int countAccountCalls(GameRun& game) { return game.web().countRequests("acc.localhost/"); }

TEST(GuestLogin, AsksOnceForTheTermsAndGoesOnWithTheKeptLogin) {
    GameRun game({.withServer = true});
    ASSERT_TRUE(waitForThemeList(game));
    ASSERT_TRUE(game.find("MsgBoxTermsOfServices"));
    game.savePicture("terms");
    game.tap("MsgBoxTermsOfServices/m_BtnOk");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    // Themes are fetched in the background: the open ones, and the only one that is locked.
    for (const auto& theme : HandlerLobby::getInstance()->getAllThemeInfo()) {
        ASSERT_TRUE(game.waitFor([&] { return ThemeResMgr::checkThemeResUpToDate(theme.resId); }, 120)) << theme.resId;
    }
    const int calls = countAccountCalls(game);
    // Each theme is up to date by now, so this count is final. A package still on its way would
    // spoil the comparison after the second start.
    const int packages = game.web().countRequests("res.localhost/packages/");
    EXPECT_GT(packages, 0);

    // The server and the stored settings outlast this start, so the next login is number 2 and
    // needs no call to the account service.
    game.startAgain();
    ASSERT_TRUE(waitForThemeList(game, 2));
    EXPECT_EQ(countAccountCalls(game), calls);
    EXPECT_EQ(game.web().countRequests("res.localhost/packages/"), packages);
    EXPECT_FALSE(game.find("MsgBoxTermsOfServices"));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));

    // After 29 days the kept login is still taken. After 31 more it isn't, and both calls of a
    // first login are made again, hence calls + 2.
    engine::Clock::advance(29 * 86400.0);
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForThemeList(game, 3));
    EXPECT_EQ(countAccountCalls(game), calls);
    engine::Clock::advance(31 * 86400.0);
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(waitForThemeList(game, 4));
    EXPECT_EQ(countAccountCalls(game), calls + 2);
}

// Without it the device is another guest.
TEST(GuestLogin, WaitsForTheAdvertisingId) {
    // The first field, the advertising id, is empty.
    const DeviceIdentity early{"", "D1", "", "", "U1", "2.3.4"};
    for (const bool comes : {true, false}) {
        GameRun game({.withServer = true, .device = early});
        ASSERT_TRUE(game.waitFor([&] { return game.host.count<MsgColletDeviceInfoRequest>() == 1; }, 60));
        game.run(1.5F);
        // The host has been asked, but no account may be fetched while the id can still come.
        EXPECT_EQ(countAccountCalls(game), 0);
        if (comes) setDevice({"A2", "D1", "", "", "U1", "2.3.4"});
        game.run(4);
        ASSERT_TRUE(waitForThemeList(game));
        for (const auto& request : game.web().requests()) {
            const auto guest = request.query.find("m_guest");
            if (guest != request.query.end()) {
                // If the id doesn't come, the guid takes its place.
                EXPECT_EQ(guest->second, comes ? "adid=RHA2,RHD1" : "guid=U1,RHD1");
            }
        }
    }
}

TEST(GuestLogin, LogsInAnewWhenTheGameServerRefusesTheAccount) {
    GameRun game({.withServer = true});
    int refusals = 1;
    // Copied before the member is replaced; the new function would otherwise end up calling
    // itself.
    const auto isAccountKey = game.server().isAccountKey;
    game.server().isAccountKey = [&](int64_t id, const std::string& key) {
        // With refusals at 1 the first check finds 1, refuses and leaves 0; the second finds 0 and
        // asks the real check.
        return refusals-- <= 0 && isAccountKey(id, key);
    };
    ASSERT_TRUE(waitForThemeList(game, 2));
    // Two calls for each of the two logins: the refused token isn't used again.
    EXPECT_EQ(countAccountCalls(game), 4);

    // A server that never takes the account is left to the player.
    {
        // The function above reads refusals on the server's side, so it is changed under the
        // server's lock. The block ends before the restart, when the server is needed again.
        const auto lock = game.server().lock();
        refusals = 1000;
    }
    ReelHarbor::restartGame(0, false);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_LblMessage", 60));
    EXPECT_THAT(game.getText("m_LblTitle"), "Game Updated");
    // The logins so far are forgotten, so that one behind the box would be noticed.
    game.server().forgetReceived();
    game.pass(100);  // no heartbeat starts the game over behind the box
    EXPECT_TRUE(game.server().received<MsgClientLoginToG>().empty());
    {
        const auto lock = game.server().lock();
        refusals = 0;
    }
    game.tap("MsgBoxCommon/m_BtnOk");
    // The terms were never accepted in this run, so their box shows that the login got through.
    ASSERT_TRUE(game.waitForWindow("MsgBoxTermsOfServices", 60));
}

// The other refusals say nothing; the heartbeat notices.
TEST(GuestLogin, StartsOverAMinuteAfterAPlainRefusal) {
    // The refusal is set up before the game starts, so it meets the first login already.
    GameRun game({.withServer = true, .prepare = [](GameRun& run) {
                      run.server().answer<MsgClientLoginToG>(refuseWith<MsgGameServerLoginResp>(3));
                  }});
    const auto logins = [&] { return game.server().received<MsgClientLoginToG>().size(); };
    ASSERT_TRUE(game.waitFor([&] { return logins() == 1; }, 60));
    game.pass(55);
    EXPECT_EQ(logins(), 1U);
    EXPECT_FALSE(game.find("MsgBoxCommon"));
    EXPECT_TRUE(game.waitFor([&] { return logins() == 2; }, 150));
}

TEST(GuestLogin, TriesEveryLoginServerAndTheStandbyOfTheAccountService) {
    LogLines log;
    // Declared before the game, so it outlives it.
    std::unique_ptr<WebServer> impostor;
    GameRun game({.withServer = true, .prepare = [&](GameRun& run) {
                      impostor = std::make_unique<WebServer>("", WebServer::Certificate::Untrusted);
                      // The impostor writes its addresses into a configuration of its own, from
                      // which just the host of the account service is taken over. The rest still
                      // leads to the good servers.
                      Config its;
                      impostor->configure(its);
                      Config::change().accountServiceHost = its.accountServiceHost;
                      const std::string good = "127.0.0.1:" + std::to_string(run.server().getLoginPort());
                      // The good address comes last, so the login succeeds only if the four before
                      // it are passed over.
                      run.web().setLoginServers({"127.0.0.1:1", "127.0.0.1:2", "nonsense", "no.address:7000", good});
                  }});
    ASSERT_TRUE(waitForThemeList(game));
    EXPECT_FALSE(log.has("server list: no.address"));
    // The connection has to end at the certificate, before a request is sent.
    EXPECT_TRUE(impostor->requests().empty());
    // Both account calls of the login are answered by the standby.
    EXPECT_EQ(game.web().countRequests("standby.acc.localhost/"), 2);
    const auto lines = log.all();
    const auto isFailure = [](const std::string& line) {
        return line.find("curl downloading failed") == 0 && line.find("guest_user_login") != std::string::npos;
    };
    // The guest login is tried twice at the first host before the standby gets it.
    EXPECT_EQ(std::count_if(lines.begin(), lines.end(), isFailure), 2);
}

// The player is told at every station, and one tap brings him back.
TEST(GuestLogin, ComesBackWhenTheConnectionIsCut) {
    GameRun game({.withServer = true});
    ASSERT_TRUE(waitForThemeList(game));
    game.tap("MsgBoxTermsOfServices/m_BtnOk");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    const auto comesBack = [&](const std::string& station) {
        SCOPED_TRACE(station);
        ASSERT_TRUE(game.waitForWindow("MsgBoxCommon", 60));
        EXPECT_EQ(game.getText("MsgBoxCommon/m_LblTitle"), "Game Updated");
        // Forgotten before the tap, so that the login that follows is number one again.
        game.server().forgetReceived();
        game.tap("MsgBoxCommon/m_BtnOk");
        ASSERT_TRUE(waitForThemeList(game));
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
    };
    game.server().withClient([](Connection& client) { client.cut(); });
    comesBack("in the lobby");

    // Each of these cuts once, and then the server is itself again.
    for (const uint16_t port : {game.server().getLoginPort(), game.server().getGamePort()}) {
        int cuts = 1;
        game.server().onConnect([&](Connection& client) {
            // The port is compared first, so a connection to the other one doesn't use up the cut.
            // The first at this port finds 1 and is closed; the next finds 0 and stays.
            if (client.getPort() == port && cuts-- > 0) client.close();
        });
        ReelHarbor::restartGame(0, false);
        comesBack(port == game.server().getLoginPort() ? "at the login server" : "at the game server");
    }
    game.server().onConnect(nullptr);
}

}  // namespace
