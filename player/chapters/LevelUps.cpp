// The highest bets, up to the level that opens a theme; there, and back to what waits in the lobby.
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "player/Tour.h"

namespace {

constexpr const char* MAX_BET = "m_BtnMaxLine";

Story betHighUntil(Tour& tour, std::string window) {
    const auto isThere = [&] { return Finger::find(window) != nullptr; };
    for (int spin = 0; spin < 40 && !isThere(); ++spin) {
        co_await tour.carryOnUntil([&] { return isThere() || Finger::canPress(MAX_BET); }, 600, window + ", or a bet");
        // A box that is due comes a moment after the bar, when the one before it has gone.
        co_await tour.pause(0.5F);
        if (isThere() || !Finger::canPress(MAX_BET)) continue;
        co_await tour.tap(MAX_BET);
        co_await tour.pause(1);
    }
    tour.check(isThere(), window + " comes");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await betHighUntil(tour, "MsgBoxLevelUp");
    co_await tour.look("level_up");
    co_await tour.tap("m_BtnContinue");
    co_await betHighUntil(tour, "m_PicJackpot");
    co_await tour.look("jackpots_open");
    co_await betHighUntil(tour, "MsgBoxLevelupAndThemeUnlock");
    co_await tour.look("theme_open", 1.5F);

    const int newTheme = HandlerLobby::getInstance()->getLastUnlockThemeId();
    co_await tour.tap("m_BtnEnterNewGame");
    const auto isInNewTheme = [=] {
        return HandlerTheme::getInstance()->getCurrThemeId() == newTheme && Tour::canSpin();
    };
    co_await tour.carryOnUntil(isInNewTheme, 60, "the new theme");
    co_await tour.look("new_theme");

    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnLobby");
    co_await tour.carryOnUntil([] { return Finger::find("MsgBoxPushAward"); }, 30, "the present");
    co_await tour.look("present");
    co_await tour.tap("m_BtnCollect");
    co_await tour.carryOnUntil([] { return Finger::find("MsgboxQvaPromotion"); }, 10, "the other games");
    co_await tour.look("other_games");
    co_await tour.reachLobby();
}

const bool registered = Tour::addChapter("LevelUps", play);

}  // namespace
