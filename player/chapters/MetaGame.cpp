// Three tokens, the pick of one, and the board: a win, a bomb that is undone, another win, a bomb, the award.
#include "modules/meta_game/board/PanelMetaGame.h"
#include "modules/meta_game/PanelMetagameOperationIngame.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "server/SampleServer.h"
#include "ui/UiResMgr.h"

namespace {

// Small predicates ask the open windows what is allowed at the moment; they serve the waits in
// play as well as getWayThroughMetaGame, which turns the same state into the name of a button.
// play fills the case by spinning, picks a token and then stops the light four times: win, bomb,
// win, bomb. The first bomb is undone and the second can't be, because the gems are taken away
// only after it.
constexpr int THEME_OF_TOKENS = 2;
constexpr const char* TOKEN = "m_PicIcon1";

bool mayPickToken() {
    // The cast gives null for a missing window and for one of another type, so both mean that no
    // pick is allowed.
    const auto* tokens = dynamic_cast<PanelMetagameOperationIngame*>(Finger::find("PanelMetagameOperationIngame"));
    return tokens && tokens->isPickAllowed();
}

// The window is looked for first, so the panel's instance is asked only while the board is there.
bool mayStop() { return Finger::find("PanelMetaGame") && PanelMetaGame::getInstance()->isStopAllowed(); }
bool mayUndo() { return Finger::find("PanelMetaGame") && PanelMetaGame::getInstance()->isResetAllowed(); }
bool isTokenShown() { return Finger::find(TOKEN); }

// If several acts are allowed, the first in this order is named: token, cash-out, stopping the
// light, collecting. After a bomb this way collects and never undoes.
std::string getWayThroughMetaGame() {
    if (mayPickToken()) return TOKEN;
    if (Finger::canPress("PanelMetaGame/m_BtnCashOut")) return "m_BtnCashOut";
    return mayStop() ? "m_PicPress" : mayUndo() ? "m_BtnCollect" : "";
}

// Begins by waiting for a light that may be stopped, so two calls in a row stop two different
// runs. A mask that is there with an alpha of 0 doesn't count as a result yet.
Story stopLight(Tour& tour) {
    co_await tour.until(mayStop, 20, "the running light");
    co_await tour.tap("m_PicPress");
    const auto isResultShown = [] {
        const IWindow* mask = Finger::find("m_Panel_Mask");
        return mask && mask->getAlpha() > 0;
    };
    co_await tour.until(isResultShown, 10, "the card on which the light rests");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(THEME_OF_TOKENS);
    tour.savePicture("sign");
    co_await tour.spinUntil(isTokenShown, "a token");
    tour.check(UiResMgr::getInstance()->hasPieceInfo("ingame_icon_metagame_13"), "a picture of the token on the reels");
    co_await tour.look("new_token", 0.7F);
    co_await tour.look("token_in_case", 1.6F);
    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnBet");
    co_await tour.spinUntil(mayPickToken, "a full case");
    co_await tour.look("pick_a_token");
    co_await tour.tap(TOKEN);
    co_await tour.look("bets", 1.9F);

    co_await tour.untilWindow("MsgBoxStartMetaGame");
    co_await tour.look("introduction", 1.3F);
    co_await tour.tap("MsgBoxStartMetaGame/m_BtnOk");
    co_await tour.look("opening", 3);
    co_await tour.untilWindow("m_PanelOperNotice");
    co_await tour.look("get_ready");
    // stopLight waits for the same thing, but here the light must be pictured while it still runs.
    co_await tour.until(mayStop, 20, "the running light");
    co_await tour.look("running", 0.3F);
    co_await stopLight(tour);
    co_await tour.look("win", 1.5F);
    co_await tour.look("new_bombs", 1.1F);

    co_await stopLight(tour);
    co_await tour.look("bomb", 0.76F);
    co_await tour.until(mayUndo, 10, "the choice after the bomb");
    co_await tour.look("drum_turns", 0.2F);
    co_await tour.look("undo_or_collect");
    co_await tour.tap("m_PicResetLastSpin");
    co_await tour.until(mayStop, 20, "the light after the undoing");
    co_await stopLight(tour);
    co_await stopLight(tour);
    co_await tour.until(mayUndo, 10, "the second bomb");
    tour.getServer().forEachPlayer([](Player& player) {
        player.account.gems = 0;
        updateCoins(player);
    });
    // Gives the new amount a moment to arrive, since the tap that undid the first bomb must now
    // lead to MsgBoxOutOfGems.
    co_await tour.pause(1);
    co_await tour.tap("m_PicResetLastSpin");
    co_await tour.untilWindow("MsgBoxOutOfGems");
    co_await tour.look("out_of_gems");
    co_await tour.tap("MsgBoxOutOfGems/m_BtnClose");
    co_await tour.tap("m_BtnCollect");
    co_await tour.untilWindow("MsgboxMetagameAward");
    co_await tour.look("award", 1.3F);
    co_await tour.untilSpinIsPossible();
    co_await tour.look("last_winner", 10.5F);
}

const bool registered = Tour::addChapter("MetaGame", play) && Tour::addWayOn(getWayThroughMetaGame);

}  // namespace
