// The daily tournament: its rules, points, the card game, free spins, a jackpot, its menus, and the day's prize.
#include "player/DailyEntry.h"
#include "player/Tour.h"

namespace {

Story spin(Tour& tour) {
    co_await tour.tap("m_BtnSpinStart", 30);
    // The vanished button shows that the press has started the reels. Without this wait, a
    // following wait for a possible spin could be met by the state before the press.
    co_await tour.until([] { return !Finger::find("m_BtnSpinStart"); }, 5, "the reels");
}

Story open(Tour& tour, std::string path, std::string picture) {
    co_await tour.tap(path, 30);
    co_await tour.look(picture);
}

Story playCards(Tour& tour) {
    co_await spin(tour);
    co_await tour.untilWindow("m_PanelAnimals", 40);
    co_await tour.look("cards", 1.2F);
    // Turns the cards 2, 8 and 14, with a pause after each so that it is open before the next tap.
    for (int card = 2; card <= 14; card += 6) {
        co_await tour.tap("m_Button" + std::to_string(card));
        co_await tour.pause(1.4F);
    }
    tour.savePicture("cards_turned");
    co_await tour.untilWindow("MsgBoxDailyPvpMiniGameAward");
    co_await tour.look("cards_award");
    co_await tour.tap("MsgBoxDailyPvpMiniGameAward/m_BtnOk");
}

Story lookAtMenus(Tour& tour) {
    co_await tour.tap("m_BtnOper");
    co_await open(tour, "m_TabBtnAllPrizes", "rankings");
    co_await open(tour, "m_TabBar10/tab1", "rewards");
    co_await tour.tap("m_BtnReceive");
    // The tap only asks for the rewards. The number falling to 0 shows that they have been
    // received, and the chapter moves on only then.
    co_await tour.until([] { return HandlerDailyPvp::getInstance()->getIntegralAwardNum() == 0; }, 5, "the rewards");
    co_await open(tour, "m_TabBtnTop3", "best");
    co_await tour.tap("m_BtnOper");
    co_await open(tour, "m_BtnPayTable", "jackpots");
    co_await tour.drag("PanelDailyPvpPayTable", 400, 0);
    co_await tour.look("rules");
    co_await tour.pressBack();
}

Story play(Tour& tour) {
    // Lives in the coroutine's frame, so it lasts until the whole chapter is over.
    DailyEntry entry;
    // The invitation has to be met before reachLobby, which waits for a lobby without open boxes.
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxDailyPvpNotice"); }, 180, "the lobby's invitation");
    co_await tour.look("invitation", 0.4F);
    co_await tour.reachLobby();
    tour.check(entry.enter(), "the way into the daily tournament");
    co_await tour.untilWindow("MsgBoxDailyPvpIntroduction", 60);
    co_await tour.look("introduction");
    co_await open(tour, "MsgBoxDailyPvpIntroduction/m_Btn_PlayNow", "room");

    // The spins have a fixed order: the first brings points, the second the card game, the third
    // free spins and the fourth the jackpot. A spin added between them would upset what the waits
    // after it expect.
    co_await spin(tour);
    co_await tour.untilSpinIsPossible();
    co_await tour.look("points", 0.9F);
    co_await playCards(tour);
    co_await spin(tour);
    co_await tour.until([] { return HandlerDailyPvp::getInstance()->getFreeSpinCount() == 1; }, 40, "free spins");
    tour.savePicture("free_spins");
    // Closes the award of the free spins, without which the start button for the next spin
    // couldn't be reached.
    co_await tour.tap("m_BtnBackToGame", 40);
    co_await spin(tour);
    // The start button was gone when spin returned, so its return marks the end of this spin.
    co_await tour.until([] { return Finger::find("m_BtnSpinStart"); }, 20, "the jackpot");
    co_await tour.look("jackpot", 3);
    co_await tour.untilSpinIsPossible();
    co_await lookAtMenus(tour);

    // No spin is made while he waits for the prize: the tournament's own time has to run out.
    co_await tour.untilWindow("MsgBoxDailyPvpReward", 120);
    co_await tour.look("prize");
    co_await tour.tap("m_BtnCollectNow");
    co_await tour.tap("m_BtnOper");
    co_await open(tour, "m_TabBtnMyHis", "history");
    // Leaving for the other tournaments has to be confirmed. The chapter ends at the entrance to
    // those rooms and not in the lobby.
    co_await tour.tap("m_TabBtnTournaments");
    co_await tour.tap("MsgBoxCommon/m_BtnYes");
    co_await tour.carryOnUntil([] { return Finger::find("m_Panel_PvpEntrance"); }, 20, "the PvP rooms");
}

const bool registered = Tour::addChapter("DailyTournament", play);

}  // namespace
