/*
 * Logs in by password and through Facebook, Google and Yahoo, with the test standing in for the
 * host that talks to the platforms. A test marks the terms as seen, sets what the host or the
 * account service answers and restarts the game on a platform; waitForLogin() then tells when that
 * login has reached the theme list. The host is asked for the device's identifiers first and for
 * the platform's login after that. An answer that is missing or refused has to end in a box with
 * which the player can go on.
 */
#include <gmock/gmock.h>

#include "app/ReelHarbor.h"
#include "engine/files/FileSystem.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/LoginMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"
#include "ui/controls/EditBox.h"

using testing::HasSubstr;
using S = GameSettingMgrEvent;

namespace {

// The guid in the fifth place is empty, which leaves the four identifiers that are bound to the
// account below.
const DeviceIdentity DEVICE{"advertising-1234", "device-5678", "02:00:00:00:00:99", "android-9012", "", "2.3.4"};

bool waitForLogin(GameRun& game, LOGIN_PLATFORM platform) {
    return game.waitFor(
        [&] {
            const auto* login = HandlerLogin::getInstance();
            // The platform has to fit too, or an earlier login by another way, such as the
            // guest's, would be taken for the one that is awaited.
            return !game.server().received<MsgClientLoginToG>().empty() &&
                   login->getLastRequestPlatform() == platform &&
                   login->getLoginState() == HandlerLogin::LS_RECEIVED_THEME_LIST;
        },
        100);
}

// Keeps the box with the terms from covering the windows a test wants to tap. The parameter goes
// unused, but it asks for a running game.
void acceptTerms(GameRun&) { GameSettingMgr::getInstance()->setBool(S::SETTING_SHOW_TERMS_OF_SERVICES, true); }

// The player is logged in there.
void answerWithKeys(GameRun& game) {
    game.host.answer<MsgPlatformLoginRequest>([](const MsgPlatformLoginRequest& request) {
        MsgPlatformLoginResponse answer;
        answer.platform = request.platform;
        answer.result = 0;
        // The platform is part of the key, so a test can tell whose answer was used: Google,
        // number 2, gives signed-2-70001.
        answer.signedKey = "signed-" + std::to_string(request.platform) + "-70001";
        answer.platformUserId = "70001";
        answer.platformKey = "key-1-70001";
        answer.userName = "Skipper";
        ToldHost::tell(answer);
    });
}

}  // namespace

TEST(PlatformLogin, TakesAPasswordAndTellsItNobody) {
    LogLines log;
    GameRun game({.withServer = true, .device = DEVICE});
    acceptTerms(game);
    // The account is made at the service directly, without the game's own screens.
    game.web().accounts().answer("/public/orv_register",
                                 {{"email", "ada@sea.example"}, {"m_pass", "pass1"}, {"m_pass2", "pass1"}});
    ReelHarbor::restartGame(LOGIN_PLATFORM_ORV, false);
    const auto enter = [&](const std::string& account, const std::string& password) {
        // The box for the password comes back after a refusal, so this wait serves the first try
        // and the later ones.
        ASSERT_TRUE(game.waitForWindow("MsgBoxAccountInputBox", 100));
        game.find<EditBox>("m_EdtAccount")->setText(account);
        game.find<EditBox>("m_EdtPassword")->setText(password);
        game.savePicture("sign_in");
        game.tap("m_BtnOk");
    };
    enter("ada", "pass1");
    // Read without a wait: the game turns down so short an account by itself, while the wrong
    // password below is judged by the service.
    EXPECT_EQ(game.getText("MsgBoxCommon/m_LblMessage"), "Invalidate account format must greater then 4");
    game.tap("MsgBoxCommon/m_BtnOk");
    enter("ada@sea.example", "wrong1");
    ASSERT_TRUE(game.waitForWindow("MsgBoxError", 60));
    EXPECT_EQ(game.getText("MsgBoxError/m_LbErrorDes"), "Wrong account or password.");
    game.tap("MsgBoxError/m_BtnOk");
    enter("ada@sea.example", "pass1");
    ASSERT_TRUE(waitForLogin(game, LOGIN_PLATFORM_ORV));

    // The device leads back to the account; what isn't bound is tried again.
    const auto* settings = GameSettingMgr::getInstance();
    // The identifiers are bound after the login, so the theme list alone doesn't mean that they
    // are there.
    ASSERT_TRUE(game.waitFor([&] { return !settings->getString(S::SETTING_DEVICEID_NORMAL_ID).empty(); }, 60));
    EXPECT_EQ(settings->getString(S::SETTING_DEVICEID_GOOGLE_ADVERTISING_ID), "RHadvertising-1234");
    EXPECT_EQ(game.web().accounts().find(HandlerRole::getInstance()->getOrvId())->devices.size(), 4U);

    // The game server may want it typed once more. A line that is lost after that doesn't.
    game.server().answerOnce<MsgClientLoginToG>([](Connection& client, auto&) {
        MsgGameServerLoginResp checkTimedOut;
        checkTimedOut.result = 7;
        client.send(checkTimedOut);
    });
    ReelHarbor::restartGame(LOGIN_PLATFORM_ORV, false);
    enter("ada@sea.example", "pass1");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 60));
    // Forgotten before the cut, so that waitForLogin() can't be satisfied by the login before it.
    // No password is entered after this point.
    game.server().forgetReceived();
    game.server().withClient([](Connection& client) { client.cut(); });
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 60));
    game.tap("MsgBoxCommon/m_BtnOk");
    ASSERT_TRUE(waitForLogin(game, LOGIN_PLATFORM_ORV));

    const std::string token = HandlerRole::getInstance()->getAccessToken();
    EXPECT_EQ(token.size(), 32U);
    auto texts = log.all();
    const auto& files = engine::FileSystem::getInstance();
    texts.push_back(files.readText(files.getPrivateFolder() + Config::SETTINGS_FILE).value_or(""));
    // A file that couldn't be read would give an empty text, in which no secret is ever found.
    // This line proves that the settings were read.
    EXPECT_THAT(texts.back(), HasSubstr("last_access_token"));
    for (const std::string& line : texts) {
        // The mistyped password counts as a secret too, and so do two of the device's identifiers.
        for (const std::string& secret : {std::string("pass1"), std::string("wrong1"), token,
                                          std::string("advertising-1234"), std::string("device-5678")}) {
            EXPECT_THAT(line, Not(HasSubstr(secret)));
        }
    }
}

TEST(PlatformLogin, LetsThePlayerChooseWhenHeCancels) {
    GameRun game({.withServer = true});
    acceptTerms(game);
    ReelHarbor::restartGame(LOGIN_PLATFORM_FACEBOOK, false);
    // No answer with keys has been set yet, so the login at Facebook comes to nothing and the
    // choice appears.
    ASSERT_TRUE(game.waitForWindow("MsgBoxLoginPlatform", 100));
    game.savePicture("choose_account");
    // Set before the tap, since the tap brings the next question to the host.
    answerWithKeys(game);
    game.tap("m_BtnNotGuestGoogle");
    ASSERT_TRUE(waitForLogin(game, LOGIN_PLATFORM_GOOGLE));
    // The signed key from the host serves as the access token.
    EXPECT_EQ(HandlerRole::getInstance()->getAccessToken(), "signed-2-70001");
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));

    // Bound elsewhere: nothing happens until the player chooses, and then everything starts over.
    MsgAccountBinded bound;
    bound.platformId = LOGIN_PLATFORM_YAHOO;
    game.server().send(std::move(bound));
    ASSERT_TRUE(game.waitForWindow("MsgBoxLoginPlatform", 10));
    game.server().forgetReceived();
    // Long enough for a heartbeat to start the game over, if it still ran behind the box.
    game.pass(120);
    ASSERT_TRUE(game.find("MsgBoxLoginPlatform"));
    game.tap("m_BtnNotGuestYahoo");
    ASSERT_TRUE(waitForLogin(game, LOGIN_PLATFORM_YAHOO));
    ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 30));
}

// Without the device's identifiers a guest would be another one, so nothing but the host's answer leads on.
TEST(PlatformLogin, LetsThePlayerAskASilentHostAgain) {
    GameRun game({.withServer = true});
    acceptTerms(game);
    // With nullptr the host stays silent, though its requests can still be counted and taken.
    game.host.answer<MsgColletDeviceInfoRequest>(nullptr);
    game.host.answer<MsgPlatformLoginRequest>(nullptr);
    ReelHarbor::restartGame(LOGIN_PLATFORM_FACEBOOK, false);
    // The first tap on OK meets silence again, and the second gets an answer.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(game.waitFor([&] { return game.host.take<MsgColletDeviceInfoRequest>() != nullptr; }, 100));
        // The timers are moved to 5 before the end of the patience, where no box may be open, and
        // then over the end.
        TimerDispatcher::getInstance()->run(AnswerWatch::PATIENCE - 5);
        game.pass(1);
        EXPECT_FALSE(Finger::isBoxOpen());
        TimerDispatcher::getInstance()->run(5);
        ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 10));
        ToldHost::tell(MsgCollectAdidEnd());  // too late
        game.pass(1);
        // The late answer must not carry the login on behind the box.
        EXPECT_EQ(game.host.count<MsgPlatformLoginRequest>(), 0);
        // In the second round the host learns to answer before the tap that asks it again.
        if (i) game.host.answer<MsgColletDeviceInfoRequest>([](auto&) { ToldHost::tell(MsgCollectAdidEnd()); });
        game.tap("MsgBoxCommon/m_BtnOk");
    }
    ASSERT_TRUE(game.waitFor([&] { return game.host.take<MsgPlatformLoginRequest>() != nullptr; }, 100));
    // Mode 1 puts up the host's waiting dialog, and mode 2 below takes it away.
    EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 1);
    // The platform's login is watched with the same patience as the identifiers.
    TimerDispatcher::getInstance()->run(AnswerWatch::PATIENCE);
    ASSERT_TRUE(game.waitForWindow("MsgBoxError/m_BtnOk", 10));
    EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 2) << "the host's dialog would cover the button";
    answerWithKeys(game);
    game.tap("MsgBoxError/m_BtnOk");
    EXPECT_TRUE(waitForLogin(game, LOGIN_PLATFORM_FACEBOOK));
}

TEST(PlatformLogin, AsksSixTimesForTheAccountOfAFacebookPlayer) {
    GameRun game({.withServer = true});
    acceptTerms(game);
    answerWithKeys(game);
    game.web().accounts().setCall("/public/3rd_guest_login_orv_by_key", [](const AccountService::Query&) {
        throw AccountService::Refusal{5, "not yet"};
        // Not reached; it gives the function its return type.
        return Json::Value();
    });
    ReelHarbor::restartGame(LOGIN_PLATFORM_FACEBOOK, false);
    ASSERT_TRUE(game.waitForWindow("MsgBoxError", 100));
    EXPECT_EQ(game.getText("m_LbErrorId"), "Error ID #5");
    EXPECT_EQ(game.getText("m_LbErrorDes"), "Can not login to platform: facebook\nError Code: 5");
    // The box comes only after the sixth refusal and shows the code of the service, 5.
    EXPECT_EQ(game.web().countRequests("acc.localhost/public/3rd_guest_login_orv_by_key"), 6);
}
