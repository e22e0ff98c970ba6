/*
 * Plays a guest who ties his account to a login platform, with a fake host app and a sample server
 * at the two ends. A bind goes through stages: the host logs in to the platform, the account
 * service is asked about the signed key, the host binds, and the server is sent a
 * MsgAccountBindRequest and agrees or refuses. The tests break, delay or repeat single stages and
 * then look at the role's login platform, which may change only when the server agrees. The
 * account number must stay the guest's own throughout.
 */
#include <gmock/gmock.h>

#include "loader/LoaderMgr.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/LoginMessages.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/mise/AnswerWatch.h"
#include "tests/modules/lobby/GuestInLobby.h"
#include "tests/support/Deliver.h"
#include "tests/support/LogLines.h"
#include "ui/controls/EditBox.h"

using testing::HasSubstr;

namespace {

struct Bind : GuestInLobby {
    // Messages of earlier attempts are dropped first, so that waitForStep and the counts of bind
    // requests speak of this attempt alone.
    void bindTo(LOGIN_PLATFORM platform) {
        game.server().forgetReceived();
        ASSERT_TRUE(HandlerBind::getInstance()->startBind(platform, IBindHandler::FROM_LOGIN_BOX, false));
    }
    // A result of 0 is success and the tests use 1 for failure. The signed key is made from the
    // platform's number, so each platform leads to an account of its own: platform 2 gives
    // signed-2-70001.
    void letHostAnswer(int loginResult, int bindResult) {
        game.host.answer<MsgPlatformLoginRequest>([=](const MsgPlatformLoginRequest& request) {
            MsgPlatformLoginResponse answer;
            answer.platform = request.platform;
            answer.result = loginResult;
            answer.signedKey = "signed-" + std::to_string(request.platform) + "-70001";
            ToldHost::tell(answer);
        });
        game.host.answer<MsgPlatformBindRequest>([=](const MsgPlatformBindRequest& request) {
            MsgPlatformBindResponse answer;
            answer.platform = request.platform;
            answer.result = bindResult;
            ToldHost::tell(answer);
        });
    }
    // The last step that the server has heard of.
    bool waitForStep(uint32_t step) {
        // Compares the newest log alone, so a step that is quickly followed by another can be
        // missed. It suits the steps that end an attempt.
        return game.waitFor(
            [&] {
                const auto logs = game.server().received<MsgLog>();
                return !logs.empty() && logs.back().step == step;
            },
            30);
    }
    // Breaks the connection from the server's side and follows the player through the box and the
    // loading scene until he is in the lobby again. The game has then started over and logged in
    // anew.
    void cutAndComeBack() {
        game.server().withClient([](Connection& client) { client.cut(); });
        ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 60));
        // Mode 2 takes the host's loading dialog away and mode 1 puts it up. The message must have
        // been sent by the time the box can be tapped.
        EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 2) << "the host's dialog would cover the button";
        game.tap("MsgBoxCommon/m_BtnOk");
        ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOADING, 60));
        reachLobby();
    }
    // Goes from the lobby through the login boxes to the form for a new account. The password is
    // the one that the log is searched for later, so the two must be changed together.
    void signUp(const std::string& email) {
        game.tap("m_BtnLoginOther");
        game.tap("m_BtnGotoOtherLogin");
        game.tap("m_BtnOrvSignUp");
        game.find<EditBox>("m_EdtAccount")->setText(email);
        game.find<EditBox>("m_EdtPassword")->setText("anchor7");
        game.tap("MsgBoxAccountInputBox/m_BtnOk");
    }
};

TEST_F(Bind, LeavesTheGuestAGuestUntilTheServerAgrees) {
    // These are the values of MsgLog's step with which an attempt can end.
    constexpr int BOUND = 4, REFUSED = 5, CANCELLED = 6;
    const int64_t guest = role->getOrvId();
    // First the platform login fails, then the login succeeds and the host's bind fails. Either
    // way the attempt ends as cancelled, the server is asked nothing and no box opens.
    for (const auto& [login, bind] : {std::pair{1, 0}, {0, 1}}) {
        letHostAnswer(login, bind);
        bindTo(LOGIN_PLATFORM_GOOGLE);
        ASSERT_TRUE(waitForStep(CANCELLED));
        EXPECT_TRUE(game.server().received<MsgAccountBindRequest>().empty());
        EXPECT_FALSE(Finger::isBoxOpen());
        EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 2);
    }

    letHostAnswer(0, 0);
    bindTo(LOGIN_PLATFORM_TWITTER);  // he has played there before
    ASSERT_TRUE(waitForStep(REFUSED));
    game.tap("MsgBoxWelcomeBack/m_BtnPlayAsGuest");
    // A response left at its defaults counts as consent. It must change nothing here, because the
    // refusal has already ended the attempt.
    deliver(MsgAccountBindResponse());  // a consent that comes when all is over
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GUEST);

    // The same guest succeeds with another platform, so the refusal has left nothing behind that
    // blocks him. His account number stays, as binding adds a login and doesn't swap accounts.
    bindTo(LOGIN_PLATFORM_GOOGLE);
    ASSERT_TRUE(waitForStep(BOUND));
    EXPECT_THAT(game.getText("MsgBoxCommon/m_LblMessage"), HasSubstr("You have upgraded your account"));
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GOOGLE);
    EXPECT_EQ(role->getOrvId(), guest);
    game.tap("MsgBoxCommon/m_BtnOk");

    // From now on it is a change of accounts. Who breaks that off himself isn't told that it failed.
    letHostAnswer(1, 0);
    // Clears the requests of the binds above, so that the count of 1 below stands for the taps
    // alone.
    game.host.forget();
    game.tap("m_BtnLoginWithFacebook");
    game.tap("m_BtnFacebookLogin");
    game.pass(1);
    EXPECT_EQ(game.host.count<MsgPlatformLoginRequest>(), 1);
    EXPECT_FALSE(Finger::isBoxOpen());
}

TEST_F(Bind, CanBeTriedAgainWhenTheHostIsSilent) {
    letHostAnswer(0, 0);
    // Starts a bind that the host leaves hanging, sees the loading dialog go up, and then runs the
    // timers ahead by the full patience instead of waiting for it. The attempt must end in an
    // error box without the server having been asked.
    const auto expectFailure = [&](LOGIN_PLATFORM platform) {
        bindTo(platform);
        game.pass(3);
        EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 1);
        TimerDispatcher::getInstance()->run(AnswerWatch::PATIENCE);
        ASSERT_TRUE(game.waitForWindow("MsgBoxError/m_BtnOk", 10));
        EXPECT_EQ(game.host.take<MsgShowLoading>()->mode, 2) << "the host's dialog would cover the button";
        game.tap("MsgBoxError/m_BtnOk");
        EXPECT_TRUE(game.server().received<MsgAccountBindRequest>().empty());
    };
    // A null handler makes the host silent for this message. The login is still answered at first,
    // so the bind is the stage that hangs; after the next call it is the login already.
    game.host.answer<MsgPlatformBindRequest>(nullptr);
    expectFailure(LOGIN_PLATFORM_GOOGLE);
    game.host.answer<MsgPlatformLoginRequest>(nullptr);
    expectFailure(LOGIN_PLATFORM_FACEBOOK);
    // The platform that failed first is tried again, so no attempt that timed out may count as
    // still running.
    expectFailure(LOGIN_PLATFORM_GOOGLE);
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GUEST);

    letHostAnswer(0, 0);
    bindTo(LOGIN_PLATFORM_GOOGLE);
    // Stops 5 short of the patience, so an attempt that takes long but is answered in time must
    // still go through.
    TimerDispatcher::getInstance()->run(AnswerWatch::PATIENCE - 5);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 30));
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GOOGLE);
}

TEST_F(Bind, GivesThePlayerHisNameAtTheServerToo) {
    // The account service knows the player by the key that the host will sign, so the name Ada
    // comes with that account and has to reach the game server under the guest's number.
    game.web().accounts().addAccount("key signed-" + std::to_string(LOGIN_PLATFORM_GOOGLE) + "-70001", 400002, "Ada",
                                     "");
    letHostAnswer(0, 0);
    bindTo(LOGIN_PLATFORM_GOOGLE);
    ASSERT_TRUE(game.waitFor([&] { return role->getLastLoginPlatform() == LOGIN_PLATFORM_GOOGLE; }, 30));
    // Keeps the server from changing its accounts while one of them is read.
    const auto lock = game.server().lock();
    EXPECT_EQ(game.server().accountOf(role->getOrvId()).name, "Ada");
}

// Both messages say yes, but no bind was started. Neither may open a box, change the platform or
// send the server a request.
TEST_F(Bind, IgnoresAnswersThatNobodyAskedFor) {
    MsgPlatformBindResponse fromHost;
    fromHost.platform = LOGIN_PLATFORM_GOOGLE;
    fromHost.result = 0;
    deliver(fromHost);
    deliver(MsgAccountBindResponse());
    game.pass(1);
    EXPECT_FALSE(Finger::isBoxOpen());
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GUEST);
    EXPECT_TRUE(game.server().received<MsgAccountBindRequest>().empty());
}

TEST_F(Bind, IsCreditedToItsOwnPlatformWhenThePlayerPicksAnotherMeanwhile) {
    letHostAnswer(0, 0);
    // The consent is held back until another platform has been picked. The request for the first
    // one must be out by then, which the wait below makes sure of.
    game.server().holdAnswers(true);
    bindTo(LOGIN_PLATFORM_GOOGLE);
    ASSERT_TRUE(game.waitFor([&] { return !game.server().received<MsgAccountBindRequest>().empty(); }, 30));
    // Called directly, because bindTo would insist on a return value of true and forget the
    // messages received so far.
    HandlerBind::getInstance()->startBind(LOGIN_PLATFORM_YAHOO, IBindHandler::FROM_LOGIN_BOX, false);
    game.server().holdAnswers(false);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 30));
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GOOGLE);
}

TEST_F(Bind, GoesOnWithThePlatformThatIsPickedLast) {
    letHostAnswer(0, 0);
    // The host stays silent about logins, so the test decides when each platform answers.
    game.host.answer<MsgPlatformLoginRequest>(nullptr);
    const auto logIn = [](LOGIN_PLATFORM platform) {
        MsgPlatformLoginResponse answer;
        answer.platform = platform;
        answer.result = 0;
        answer.signedKey = "signed-" + std::to_string(platform) + "-70001";
        answer.platformUserId = "70001";
        answer.platformKey = "key-1-70001";
        deliver(answer);
    };
    // The second pair runs on the account that the first has just bound, so picking another
    // platform must work after a success too.
    for (const auto& [first, last] :
         {std::pair{LOGIN_PLATFORM_GOOGLE, LOGIN_PLATFORM_YAHOO}, {LOGIN_PLATFORM_FACEBOOK, LOGIN_PLATFORM_MSN}}) {
        bindTo(first);
        logIn(first);  // the account service is asked
        bindTo(last);
        // The account service's answer for the first platform has to be in before the second logs
        // in. Nothing may come of it, as the player has moved on.
        ASSERT_TRUE(game.waitFor([] { return !LoaderMgr::getInstance()->isTransferring(); }, 30));
        game.pass(1);
        logIn(last);
        ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 30));
        EXPECT_EQ(role->getLastLoginPlatform(), last);
        const auto requests = game.server().received<MsgAccountBindRequest>();
        ASSERT_EQ(requests.size(), 1U);
        // The one request must carry the account that belongs to the last platform's key. The size
        // is asserted first, since an empty list has no element to look at.
        EXPECT_EQ(requests[0].orvId, game.web().accounts().accountOf("key signed-" + std::to_string(last) + "-70001"));
        game.tap("MsgBoxCommon/m_BtnOk");
    }
}

TEST_F(Bind, StaysWhenTheConnectionIsCut) {
    const int64_t guest = role->getOrvId();
    letHostAnswer(0, 0);
    bindTo(LOGIN_PLATFORM_GOOGLE);
    ASSERT_TRUE(game.waitForWindow("MsgBoxCommon/m_BtnOk", 30));
    game.tap("MsgBoxCommon/m_BtnOk");
    // The new login must use the bound platform and still lead to the guest's account, coins and
    // all.
    cutAndComeBack();
    EXPECT_EQ(role->getLastLoginPlatform(), LOGIN_PLATFORM_GOOGLE);
    EXPECT_EQ(role->getOrvId(), guest);
}

TEST_F(Bind, IsForgottenWhenTheGameStartsOverMeanwhile) {
    const int64_t guest = role->getOrvId();
    MsgPlatformLoginResponse late;
    late.result = 0;
    late.signedKey = "signed-2-70001";
    late.platformUserId = "70001";
    late.platformKey = "key-1-70001";
    // Starting over must drop the attempt, whichever platform it was for. The host's answer
    // arrives when the guest is back in the lobby and finds no one waiting for it.
    for (const LOGIN_PLATFORM platform : {LOGIN_PLATFORM_FACEBOOK, LOGIN_PLATFORM_GOOGLE}) {
        game.host.answer<MsgPlatformLoginRequest>(nullptr);
        bindTo(platform);
        cutAndComeBack();
        late.platform = platform;
        deliver(late);
        // A false result means that the whole time went by without a change of platform.
        EXPECT_FALSE(game.waitFor([&] { return role->getLastLoginPlatform() != LOGIN_PLATFORM_GUEST; }, 3));
        EXPECT_EQ(role->getOrvId(), guest);
    }
}

TEST_F(Bind, TakesOnlyAFreeAddressAndLogsNoSecret) {
    // Has to exist before the sign-up, so that the lines written on the way are caught.
    LogLines log;
    // Registers the first address at the account service directly, so that it is taken when the
    // player tries it.
    game.web().accounts().answer("/public/orv_register",
                                 {{"email", "ada@sea.example"}, {"m_pass", "pass1"}, {"m_pass2", "pass1"}});
    const int64_t guest = role->getOrvId();
    const std::string name = role->getName();
    signUp("ada@sea.example");
    ASSERT_TRUE(game.waitForWindow("MsgBoxError", 30));
    // The box shows the service's own result, which is 4 for an address in use.
    EXPECT_THAT(game.getText("m_LbErrorDes"), HasSubstr("(Result: 4)"));
    EXPECT_TRUE(game.server().received<MsgAccountBindRequest>().empty());
    game.tap("MsgBoxError/m_BtnOk");

    signUp("bob@sea.example");
    ASSERT_TRUE(game.waitFor([&] { return role->getLastLoginPlatform() == LOGIN_PLATFORM_ORV; }, 30));
    EXPECT_EQ(role->getOrvId(), guest) << "a new account would cost him his coins";
    EXPECT_EQ(role->getName(), name);
    game.savePicture("guest_signed_up");
    // Looks through the lines of the refused and the successful sign-up alike, for the password
    // and for the token held at the end.
    for (const std::string& line : log.all()) {
        EXPECT_THAT(line, Not(HasSubstr("anchor7")));
        EXPECT_THAT(line, Not(HasSubstr(role->getAccessToken())));
    }
}

}  // namespace
