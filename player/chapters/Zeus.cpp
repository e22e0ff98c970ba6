// Zeus: its pay table, a stack of wilds, and a bonus game in which they lock their columns.
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "player/Tour.h"

namespace {

Story playZeus(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(GameDefine::THEME_ZEUS);
    tour.savePicture("room");
    co_await tour.insist("m_BtnPayTable");
    co_await tour.look("jackpot");
    // The pages are turned in two ways: by a drag from the first, and by a tap on the panel for
    // the next two.
    co_await tour.drag("ZeusPayTable/m_PanelJackpot", -300, 0);
    co_await tour.look("symbols");
    co_await tour.tap("m_PanelAwardInfo");
    co_await tour.look("bonus_game");
    co_await tour.tap("m_PanelNewResult");
    co_await tour.look("lines");
    co_await tour.tap("ZeusPayTable/m_BtnClose");
    // This spin is pressed just once and expects the stack of wilds straight away; the later
    // results are reached by spinning until they come.
    co_await tour.insist("m_BtnSpinStart");
    co_await tour.look("wild_stack", 7.6F);

    co_await tour.spinUntil([] { return HandlerNewRolling::getInstance()->isNearWin2(); }, "a near win");
    co_await tour.look("near_win", 3.2F);
    co_await tour.spinUntil([] { return Finger::find("MsgBoxBonusGameStart") != nullptr; }, "the bonus game");
    co_await tour.look("rules");
    co_await tour.tap("MsgBoxBonusGameStart/m_BtnStart");

    const auto* zeus = HandlerZeus::getInstance();
    // The two waits on hasNewLock catch its change: true when a column locks, false again when the
    // next spin has begun. Asking only for false would pass before anything had locked.
    co_await tour.until([zeus] { return zeus->hasNewLock(); }, 30, "a column that locks");
    co_await tour.pause(3.1F);
    co_await tour.watch("lock", 8, 0.35F);
    co_await tour.until([zeus] { return !zeus->hasNewLock(); }, 30, "the next spin");
    co_await tour.look("locked", 1);
    // The bonus spins run without a press, so the chapter just waits for the count to reach zero.
    // The last win is still to be shown then, and the award box comes after it.
    co_await tour.until([zeus] { return zeus->getSpinsLeft() == 0; }, 180, "the last spin");
    co_await tour.look("last_win", 11.5F);
    co_await tour.untilWindow("MsgBoxBonusGameAward2", 30);
    co_await tour.look("award");
    co_await tour.tap("MsgBoxBonusGameAward2/m_BtnOk");
    co_await tour.leaveRoom();
}

const bool registered = Tour::addChapter("Zeus", playZeus);

}  // namespace
