// Packages, login, terms, lobby, a machine and its first win, another theme for gems, goodbye.
#include "engine/scene/Director.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"

namespace {

// A single coroutine goes from the loading scene to the director's end, each step awaiting the one
// before. Two steps depend on what the player already has: the terms are pictured only if the
// lobby hasn't come first, and the theme is bought only while it is locked. So the same chapter
// suits a new player and one who has been here before.
constexpr const char* TERMS = "MsgBoxTermsOfServices/m_BtnOk";
constexpr int FIRST_THEME = 1;
constexpr int THEME_FOR_GEMS = 3;

Story play(Tour& tour) {
    co_await tour.untilScene(SceneMgr::SCENE_LOADING);
    co_await tour.look("loading", 0.5F);

    // Only a new player is asked.
    co_await tour.until([] { return Finger::find(TERMS) || Tour::isInLobby(); }, 120, "the terms or the lobby");
    if (!Tour::isInLobby()) co_await tour.look("terms");
    co_await tour.reachLobby();
    tour.savePicture("lobby");

    co_await tour.enterTheme(FIRST_THEME);
    tour.savePicture("room");
    co_await tour.insist("m_BtnSpinStart");
    co_await tour.look("spin", 1);
    // Added coins alone don't end the wait: canSpin() must hold as well, so the machine is ready
    // for the next spin.
    co_await tour.spinUntil([] { return HandlerGame::getInstance()->getAddCoins() > 0 && Tour::canSpin(); }, "a win");
    co_await tour.look("win", 2.2F);  // the coins have landed

    co_await tour.insist("m_BtnPayTable");
    co_await tour.look("pay_table", 1.5F);
    co_await tour.tap("m_BtnClose");
    co_await tour.leaveRoom();

    if (!HandlerLobby::getInstance()->isUnlocked(THEME_FOR_GEMS)) {
        // The window's name holds the 3 of THEME_FOR_GEMS as text, so the two must change
        // together.
        co_await tour.insist("theme3");
        co_await tour.untilWindow("MsgBoxCommon/m_BtnYes");
        co_await tour.look("offer");
        co_await tour.tap("MsgBoxCommon/m_BtnYes");
        // The question and its answer are both a MsgBoxCommon; waiting for m_BtnOk tells the
        // second from the first.
        co_await tour.untilWindow("MsgBoxCommon/m_BtnOk");
        co_await tour.look("unlocked");
        co_await tour.tap("MsgBoxCommon/m_BtnClose");
        co_await tour.reachLobby();
    }

    co_await tour.pressBack();
    co_await tour.untilWindow("MsgBoxCommon/m_BtnYes");
    co_await tour.look("goodbye");
    co_await tour.tap("MsgBoxCommon/m_BtnYes");
    co_await tour.until([] { return engine::Director::getInstance().isEnding(); }, 10, "the end");
}

const bool registered = Tour::addChapter("FirstRound", play);

}  // namespace
