// New Meowing: its pay table, and a bonus game in which all three cats turn wild.
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"

namespace {

// After the pay table the story spins until two rare things have come, a near win and then the
// bonus game. From there HandlerNewMeowing's numbers set the pace: the notes collected, then the
// empty note cells, then the spins left, each a later point of the same game. The room can be left
// only when the award has been confirmed.
Story playNewMeowing(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(GameDefine::THEME_NEW_MEOWING);
    tour.savePicture("room");
    co_await tour.insist("m_BtnPayTable");
    co_await tour.tap("NewMeowingPayTable/m_PanelJackpot");
    co_await tour.look("symbols");
    co_await tour.tap("m_PanelAwardInfo");
    co_await tour.look("free_games");
    co_await tour.pressBack();
    co_await tour.insist("m_BtnSpinStart");
    co_await tour.look("win", 7.6F);

    co_await tour.spinUntil([] { return HandlerNewRolling::getInstance()->isNearWin2(); }, "a near win");
    co_await tour.look("near_win", 3.6F);
    co_await tour.spinUntil([] { return Finger::find("MsgBoxBonusGameStart") != nullptr; }, "the bonus game");
    co_await tour.look("rules");
    co_await tour.tap("MsgBoxBonusGameStart/m_BtnStart");

    const auto* cats = HandlerNewMeowing::getInstance();
    // At least 6 and not exactly 6, so a count that goes from 5 to 7 between two looks still ends
    // the wait.
    co_await tour.until([cats] { return cats->getNotesCollected() >= 6; }, 30, "the second cat");
    co_await tour.pause(3);
    co_await tour.watch("cat", 10, 0.7F);
    co_await tour.until([cats] { return cats->getNoteCells().empty(); }, 30, "a spin with all cats wild");
    co_await tour.look("all_wild", 4.6F);
    // The stop button shortens the rest.
    while (cats->getSpinsLeft() > 0 && tour.getProblem().empty()) {
        // A reported problem ends the loop as well: if the taps fail, the spins left may stay
        // above 0, and it would go on without end.
        co_await tour.tap("MiniGameSpinBar/m_BtnStop", 20);
        co_await tour.pause(0.3F);
    }
    co_await tour.untilWindow("MsgBoxBonusGameAward2", 20);
    co_await tour.look("award");
    co_await tour.tap("MsgBoxBonusGameAward2/m_BtnOk");
    co_await tour.leaveRoom();
}

const bool registered =
    Tour::addChapter("NewMeowing", playNewMeowing) && Tour::addWayOn("MsgBoxBonusGameStart/m_BtnStart");

}  // namespace
