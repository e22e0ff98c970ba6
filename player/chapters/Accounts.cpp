// A guest is welcomed back by an account he had, signs up with an e-mail address, and changes between the two.
#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"

namespace {

constexpr const char* EMAIL = "skipper@harbor.example";
constexpr float SLOW_HOST = 300;  // the host doesn't keep step with the frames

// Starts from the login button of the lobby and goes through the list of platforms, so the button
// named must be one in that list.
Story chooseOther(Tour& tour, std::string button) {
    co_await tour.insist("m_BtnLoginWithFacebook");
    co_await tour.tap("m_BtnGotoOtherLogin");
    co_await tour.tap(button);
}

// Each field is filled through a dialog of the host that typeInto opens and closes again, so both
// are done before the picture is taken and the box is confirmed.
Story fillIn(Tour& tour, std::string password) {
    co_await tour.typeInto("m_EdtAccount", EMAIL);
    co_await tour.typeInto("m_EdtPassword", password);
    co_await tour.look("typed", 0.3F);
    co_await tour.tap("MsgBoxAccountInputBox/m_BtnOk");
}

Story startOver(Tour& tour) {
    // The loading scene has to be seen first. Otherwise the lobby that is still on the screen
    // could pass for the new one.
    co_await tour.untilScene(SceneMgr::SCENE_LOADING, SLOW_HOST);
    co_await tour.reachLobby();
}

// Only who has logged in before is told of it, and only once in a process.
Story lookAtMakersGame(Tour& tour) {
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxOrvPromotion"); }, SLOW_HOST, "the maker's game");
    // The box opens before its picture has arrived, so the loading sign must be gone before the
    // look.
    co_await tour.until([] { return !Finger::find("m_PicLoading"); }, 30, "its picture");
    co_await tour.look("makers_game");
}

Story play(Tour& tour) {
    const auto* role = HandlerRole::getInstance();
    co_await tour.reachLobby();
    // Noted before any change of account. Both later checks compare with these values, after the
    // sign-up and after the last sign-in.
    const int64_t own = role->getOrvId();
    const int64_t coins = role->getCoins();
    co_await tour.insist("m_BtnLoginOther");
    co_await tour.look("facebook");
    co_await tour.tap("m_BtnGotoOtherLogin");
    co_await tour.look("platforms", 0.3F);
    co_await tour.tap("m_BtnTwitter");
    co_await tour.untilWindow("MsgBoxWelcomeBack", SLOW_HOST);
    co_await tour.look("welcome_back");
    co_await tour.tap("m_BtnPlayAsGuest");

    co_await chooseOther(tour, "m_BtnOrvSignUp");
    co_await fillIn(tour, "anchor7");
    co_await tour.untilWindow("MsgBoxCommon/m_BtnOk", SLOW_HOST);
    co_await tour.look("signed_up");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
    tour.check(role->getOrvId() == own && role->getCoins() == coins, "he keeps his account and his coins");

    co_await chooseOther(tour, "m_BtnTwitter");
    // If the box was already shown in this process, it isn't waited for, and the passing of the
    // loading scene is the sign of the new login. Otherwise the box itself is that sign.
    if (MsgBoxOrvPromotion::getInstance()->isAlreadyShowed()) {
        co_await startOver(tour);
    } else {
        co_await lookAtMakersGame(tour);
    }
    co_await tour.reachLobby();
    // A level above 1 tells the old account from that of a beginner.
    tour.check(role->getLevel() > 1, "he has his old account");
    tour.savePicture("old_account");

    // Announced before the wrong password is sent, so that the refusal is expected when it comes.
    tour.expectError("the account service refuses");
    co_await chooseOther(tour, "m_BtnOrvSignIn");
    co_await fillIn(tour, "wrong");
    co_await tour.untilWindow("MsgBoxCommon/m_BtnOk");
    co_await tour.look("wrong_password");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
    co_await tour.tap("m_BtnLoginStart");
    co_await tour.pause(1);
    co_await chooseOther(tour, "m_BtnOrvSignIn");
    // The password is the one from the sign-up, so this login must lead back to the account noted
    // at the start.
    co_await fillIn(tour, "anchor7");
    co_await startOver(tour);
    tour.check(role->getOrvId() == own && role->getCoins() == coins, "he has his own account again");
}

const bool registered = Tour::addChapter("Accounts", play);

}  // namespace
