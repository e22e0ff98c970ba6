// The PvP rooms, a match with fire and ice, a broken line and the way back in, the result and the history.
#include "modules/lobby/PanelLobby.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "server/SampleServer.h"

namespace {

// A match is followed from the choice of a room to its entry in the history, with spin() as the
// unit of play. spinUntilBox makes a fixed number of spins and then expects a certain box, so the
// numbers in play follow the order in which fire and ice come: one spin more or less shifts all
// that follows. loseTheLine cuts the connection in the middle and ends in the room again, where
// the match goes on.
constexpr const char* SPIN = "m_BtnPvpMaxBet";
constexpr const char* FIRST_ROOM = "m_Scr_Themes/m_Btn_Template";

// Until a box comes up, or the reels can be spun again.
Story spin(Tour& tour) {
    co_await tour.tap(SPIN, 30);
    // The button goes away while the reels turn. Without this wait the next one could be met at
    // once by the button that has just been tapped.
    co_await tour.until([] { return !Finger::find(SPIN); }, 5, "the reels");
    co_await tour.until([] { return Finger::isBoxOpen() || Finger::canPress(SPIN); }, 30, "the end of the spin");
}

// The box is looked for only after the last spin, so `spins` must be the exact number that brings
// it: with 3, the first two have to pass without a box.
Story spinUntilBox(Tour& tour, int spins, std::string box, std::string picture) {
    for (int i = 0; i < spins; ++i) co_await spin(tour);
    co_await tour.untilWindow(box, 30);
    co_await tour.look(picture, 0.4F);
}

Story chooseRoom(Tour& tour) {
    tour.openFeature(FEATURE_PVP);
    PanelLobby::getInstance()->showTournamentIcon();
    co_await tour.pause(1);
    co_await tour.insist("m_PanelTournamentMenu/m_BtnTournaments");
    co_await tour.untilWindow("MsgBoxPvpIntroduction");
    co_await tour.look("introduction");
    co_await tour.tap("MsgBoxPvpIntroduction/m_Btn_PlayNow");
    co_await tour.look("rooms");
    co_await tour.tap("m_Panel_Main/m_Btn_Next");
    co_await tour.look("more_rooms");
    co_await tour.tap("m_Panel_Main/m_Btn_Prev");
    co_await tour.pause(1);
    co_await tour.tap(FIRST_ROOM);
    co_await tour.look("prizes");
    co_await tour.tap("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
}

Story loseTheLine(Tour& tour) {
    // Announced before the line is cut, so the error is already expected when it is reported.
    tour.expectError("Can not access the internet");
    {
        // Held while the connections are closed and released with the block, before the story is
        // suspended again.
        const auto lock = tour.getServer().lock();
        tour.getServer().forEachPlayer([](Player& player) { player.connection.close(); });
    }
    co_await tour.tap("m_BtnOk", 30);
    co_await tour.untilWindow("MsgBoxPvpRepeatEnter", 60);
    co_await tour.look("way_back");
    co_await tour.tap("MsgBoxPvpRepeatEnter/m_BtnStart");
    co_await tour.until([] { return Finger::canPress(SPIN); }, 30, "the room");
    co_await tour.look("back_in", 0.3F);
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await chooseRoom(tour);
    co_await tour.untilWindow("MsgBoxPvpBuffIntroduction", 30);
    co_await tour.look("fire_and_ice");
    co_await tour.tap("MsgBoxPvpBuffIntroduction/m_BtnOk");
    co_await tour.look("room");

    co_await spin(tour);
    co_await tour.look("warm", 1.2F);
    co_await spinUntilBox(tour, 1, "MsgBoxPvpBuffNotice", "on_fire");
    co_await tour.tap("MsgBoxPvpBuffNotice/m_BtnOk");
    co_await spin(tour);
    co_await tour.tap("m_Panel_Player1");
    co_await tour.look("fire_bonus", 0.3F);
    // One spin has been made since the notice and two follow here, so the fire lasts three. The
    // ice below gets one and one, thus two. With the spins between them that makes ten before the
    // line is cut.
    co_await spinUntilBox(tour, 2, "MsgBoxPvpBuffSummary", "fire_over");
    co_await tour.tap("MsgBoxPvpBuffSummary/m_BtnOk");
    co_await spinUntilBox(tour, 3, "MsgBoxPvpBuffNotice", "on_ice");
    co_await tour.tap("MsgBoxPvpBuffNotice/m_BtnOk");
    co_await spin(tour);
    co_await tour.look("ice_bonus", 0.3F);
    co_await spinUntilBox(tour, 1, "MsgBoxPvpBuffSummary", "ice_over");
    co_await tour.tap("MsgBoxPvpBuffSummary/m_BtnOk");

    co_await loseTheLine(tour);
    co_await tour.tap("m_Btn_Lobby");
    co_await tour.look("forfeit");
    // The answer keeps him in the match, as the next tap is on the spin button of the same room.
    co_await tour.tap("MsgBoxCommon/m_BtnYes");
    co_await tour.tap(SPIN);
    co_await tour.until([] { return HandlerPvp::getInstance()->getFreeSpinCount() == 1; }, 30, "free spins");
    tour.savePicture("free_spins");
    co_await spin(tour);
    co_await tour.tap("MsgBoxBonusGameStart/m_BtnStart", 30);
    co_await tour.look("bonus_game", 1.5F);
    // From here the bonus game is carried on without single taps, until the box about the credits
    // shows.
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxPvpOutOfCoins"); }, 60, "the end of the credits");
    co_await tour.look("out_of_credits", 1.5F);
    co_await tour.tap("MsgBoxPvpOutOfCoins/m_BtnStay");
    co_await tour.look("watching");

    co_await tour.untilWindow("MsgBoxPvpResult", 120);
    co_await tour.look("result");
    co_await tour.tap("MsgBoxPvpResult/m_Btn_Ok");
    co_await tour.reachLobby();
    PanelLobby::getInstance()->quickPvpEntrance();
    co_await tour.tap("m_Panel_Main/m_TabBar/tab1");
    // Exactly one entry is wanted, so the player must come to this chapter without an earlier
    // match.
    co_await tour.until([] { return HandlerPvp::getInstance()->getHistory().size() == 1; }, 5, "the history");
    co_await tour.look("history");
}

const bool registered = Tour::addChapter("PvpMatch", play);

}  // namespace
