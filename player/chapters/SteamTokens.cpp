// The tokens and their board in Age of Steam, whose room has an overlay of its own.
#include "modules/in_game/GameDefine.h"
#include "player/Tour.h"

namespace {

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(GameDefine::THEME_AGE_OF_STEAM);
    co_await tour.spinUntil([] { return Finger::find("m_PicIcon1") != nullptr; }, "a token");
    co_await tour.look("new_token", 0.7F);
    co_await tour.look("token_in_case", 1.6F);
    co_await tour.spinUntil([] { return Finger::find("PanelMetaGame") != nullptr; }, "the board");
    co_await tour.carryOnUntil([] { return Finger::find("MsgboxMetagameAward") != nullptr; }, 90, "the award");
    co_await tour.look("award", 1.3F);
    co_await tour.untilSpinIsPossible();
    co_await tour.look("back");
}

const bool registered = Tour::addChapter("SteamTokens", play);

}  // namespace
