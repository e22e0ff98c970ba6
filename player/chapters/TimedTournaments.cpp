// The list of tournaments, a round in three of its themes, its end, its prize and the history.
#include "modules/in_game/HandlerTheme.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

constexpr const char* END_BOX = "MsgBoxTournamentEnd";
constexpr const char* KEEP_PLAYING = "MsgBoxTournamentEnd/m_BtnKeepPlaying";

// A plain function, so that it can be handed to spinUntil as the condition. The limit is
// inclusive: 6,999 goes on spinning and 7,000 is enough.
bool hasScoredForAPrize() {
    constexpr int64_t ENOUGH = 7000;  // the rival in the last place that wins ends with about 50 coins
    return HandlerNewTournaments::getInstance()->getMyCurRoundScore(HandlerRole::getInstance()->getOrvId()) >= ENOUGH;
}

Story openTournamentList(Tour& tour) {
    // The step back is made only if m_BtnPre can be pressed, so the helper works whether the lobby
    // has been moved along or not. It is used twice, before the round and after it.
    if (Finger::canPress("m_BtnPre")) co_await tour.insist("m_BtnPre");
    co_await tour.pause(1);
    co_await tour.insist("m_PanelDailyPvpIcon/m_BtnIcon");
    co_await tour.untilWindow("m_BtnStretch");
}

// Waits in two steps, because the theme's id may change before its room accepts a spin. Returning
// after the first would let the next press come too early.
Story untilInTheme(Tour& tour, int themeId) {
    const auto isThere = [themeId] { return HandlerTheme::getInstance()->getCurrThemeId() == themeId; };
    co_await tour.carryOnUntil(isThere, 60, "the next theme");
    co_await tour.untilSpinIsPossible();
}

// Needs a room whose ranking panel is on the screen. The steps build on each other: the panel is
// opened before a card is chosen, and m_BtnMore comes before the buttons of its menu. It ends with
// the list of other games open, from which the caller picks one.
Story lookThroughTheMenus(Tour& tour) {
    co_await tour.insist("m_PanelRanking/m_BtnOpen");
    co_await tour.look("sliding", 0.15F);
    co_await tour.pause(0.5F);
    co_await tour.insist("m_BtnCard0");
    co_await tour.look("big_card", 0.3F);
    co_await tour.insist("m_BtnMore");
    co_await tour.insist("m_BtnAllPrizes");
    co_await tour.look("prizes", 4);
    co_await tour.insist("m_BtnTop3");
    co_await tour.look("top_three", 1.5F);
    co_await tour.insist("m_BtnSwitchGames");
    co_await tour.look("switch_games");
}

Story playTimedTournaments(Tour& tour) {
    co_await tour.reachLobby();
    // The round goes from theme 1 to 2 and then to 43, so both later themes must be ready before
    // it begins. Fetching one in the middle could cost the time that the round has left.
    co_await tour.carryOnUntil([] { return Tour::isThemeReady(2) && Tour::isThemeReady(43); }, 120, "the themes");
    co_await openTournamentList(tour);
    co_await tour.look("list");
    co_await tour.tap("m_BtnStretch");
    co_await tour.look("all_games");
    co_await tour.tap("PanelTournmentsList/theme1");
    co_await tour.untilSpinIsPossible();
    tour.savePicture("unranked");

    co_await tour.insist("m_BtnBet");
    co_await tour.insist("m_BtnBet");
    // The score for a prize is made here, in the first theme, before the menus and the changes of
    // room take up the rest of the round.
    co_await tour.spinUntil(hasScoredForAPrize, "a score");
    co_await tour.untilSpinIsPossible();
    tour.savePicture("scale");
    co_await lookThroughTheMenus(tour);
    co_await tour.tap("m_switchgame/m_Button1");
    co_await untilInTheme(tour, 2);
    tour.savePicture("next_theme");
    co_await tour.insist("m_BtnMore");
    co_await tour.insist("m_BtnTournamentsLobby");
    co_await tour.look("my_place");
    co_await tour.tap("m_BtnStretch");
    co_await tour.pause(0.5F);
    co_await tour.tap("PanelTournmentsList/theme43");
    co_await untilInTheme(tour, 43);
    co_await tour.carryOnUntil([] { return Finger::find("m_PanelRanking") != nullptr; }, 30, "the scale");
    co_await tour.look("viking");

    // The round ends by its own clock, so this wait may be long; 180 leaves room for what is left
    // of it.
    co_await tour.carryOnUntil([] { return Finger::find(END_BOX) != nullptr; }, 180, "the end of the round");
    co_await tour.look("ended");
    // Staying in the room shows what it looks like between two rounds. The prize is awaited only
    // after m_BtnLobby has been pressed.
    co_await tour.tap(KEEP_PLAYING);
    co_await tour.look("between_rounds");
    co_await tour.insist("m_BtnLobby");
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxTournamentWinResult") != nullptr; }, 60, "the prize");
    co_await tour.look("prize");
    co_await tour.reachLobby();

    // The list is opened again only now, because the history needs a round that is finished and
    // paid.
    co_await openTournamentList(tour);
    co_await tour.tap("PanelTournmentsList/m_TabBar/tab1");
    co_await tour.untilWindow("m_LbPiace");
    co_await tour.look("history");
}

const bool registered = Tour::addChapter("TimedTournaments", playTimedTournaments) && Tour::addWayOn(KEEP_PLAYING);

}  // namespace
