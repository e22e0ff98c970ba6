// The jackpots of the three special themes, and the timed tournament that two of them share, up to its prize.
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

constexpr const char* POOL = "m_PanelJockpot/m_LbJackpot";
constexpr const char* PRIZE = "MsgBoxTournamentWinResult";

// Leaves the player in the room, so the caller can go on playing there. The name serves both the
// check's message and the picture.
Story enterWithJackpot(Tour& tour, int themeId, std::string name) {
    co_await tour.enterTheme(themeId);
    tour.check(Finger::find(POOL), "the jackpot is shown in " + name);
    tour.savePicture(name);
}

// Expects to start in the theme's room and ends outside it. It first spins to a result without a
// jackpot, because a win still standing from before would satisfy the second wait at once.
Story winJackpot(Tour& tour, std::string name) {
    const auto* role = HandlerRole::getInstance();
    const auto* spin = HandlerGame::getInstance();
    co_await tour.spinUntil([=] { return !spin->isJackpotWin(); }, "an ordinary spin");
    co_await tour.spinUntil([=] { return spin->isJackpotWin(); }, "the jackpot of " + name);
    // Read as soon as the jackpot is won, while its coins are still held back from the display.
    // When the figure drops below this value, they have begun to be released, and that is the
    // moment for the picture.
    const int64_t held = role->getAddCoinsForDisplay();
    co_await tour.carryOnUntil([=] { return role->getAddCoinsForDisplay() < held; }, 30, "its coins");
    co_await tour.look(name + "_jackpot", 1.2F);
    co_await tour.leaveRoom();
}

// Starts in a room and ends in the lobby, so play has to enter the theme again before it can win
// the jackpot there.
Story playARound(Tour& tour) {
    const auto* tournaments = HandlerNewTournaments::getInstance();
    const int64_t me = HandlerRole::getInstance()->getOrvId();
    // Either of the two panels will do as a sign that the round is on.
    co_await tour.carryOnUntil([] { return Finger::find("m_PicMainMenu") || Finger::find("m_PanelRanking"); }, 90,
                               "the round");
    co_await tour.insist("m_BtnBet");
    co_await tour.insist("m_BtnBet");
    // The score has to be above zero before the end of the round is awaited, since the chapter
    // goes on to wait for a prize.
    co_await tour.spinUntil([=] { return tournaments->getMyCurRoundScore(me) > 0; }, "a score");
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxTournamentEnd"); }, 180, "the end of the round");
    co_await tour.look("ended");
    co_await tour.insist("m_BtnLobby");
    co_await tour.carryOnUntil([] { return Finger::find(PRIZE); }, 60, "the prize");
    co_await tour.look("prize");
    co_await tour.reachLobby();
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    tour.openFeature(FEATURE_JACKPOTS);
    co_await enterWithJackpot(tour, GameDefine::THEME_ZEUS, "zeus");
    co_await playARound(tour);
    co_await tour.enterTheme(GameDefine::THEME_ZEUS);
    co_await winJackpot(tour, "zeus");
    co_await enterWithJackpot(tour, GameDefine::THEME_NEW_MEOWING, "new_meowing");
    co_await winJackpot(tour, "new_meowing");
    // The third theme is only entered and its jackpot checked; no win is played for here.
    co_await enterWithJackpot(tour, GameDefine::THEME_AGE_OF_STEAM, "age_of_steam");
}

const bool registered = Tour::addChapter("SpecialJackpots", play);

}  // namespace
