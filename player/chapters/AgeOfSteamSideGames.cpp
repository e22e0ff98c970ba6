// The games that the standard rooms offer too lead back into Age of Steam.
#include "modules/in_game/GameDefine.h"
#include "player/Tour.h"

namespace {

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(GameDefine::THEME_AGE_OF_STEAM);
    // The button alone isn't enough: the reels must also be ready for a spin. As spinUntil tests
    // this before it presses, the offer isn't lost to another spin.
    co_await tour.spinUntil([] { return Finger::find("m_BtnDoubleSpecialA") && Tour::canSpin(); }, "a gamble");
    co_await tour.insist("m_BtnDoubleSpecialA");
    co_await tour.untilWindow("m_Picture8");
    co_await tour.look("gamble");
    co_await tour.tap("m_Panel2/m_Button1");
    // The next picture shows that the first guess is settled. Only then is the gamble ended and
    // the panel with the win closed.
    co_await tour.untilWindow("m_Picture9");
    co_await tour.pause(0.3F);
    co_await tour.tap("PanelDsa/m_Button1");
    co_await tour.pause(0.3F);
    co_await tour.tap("PanelDsaWon5/m_Button1");
    co_await tour.spinUntil([] { return Finger::find("PanelMetaGame") != nullptr; }, "the meta game");
    co_await tour.look("meta_game", 2);
    co_await tour.untilSpinIsPossible();
    co_await tour.look("back");
    co_await tour.leaveRoom();
}

const bool registered = Tour::addChapter("AgeOfSteamSideGames", play);

}  // namespace
