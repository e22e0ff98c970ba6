// The jackpot of a standard machine: it grows, the player wins it, and then somebody else does.
#include "modules/in_game/HandlerGame.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

// The story reads the pool's label before and after the spins that win it, then watches
// HandlerJackpot's news for a winner who isn't this player. Both readings are taken in the same
// room, with the bet button tapped beforehand. The board and the mall come last, when nothing is
// left to be won.
constexpr int THEME = 2;
constexpr const char* POOL = "m_PanelJockpot/m_LbJackpot";

Story play(Tour& tour) {
    const auto* jackpots = HandlerJackpot::getInstance();
    co_await tour.reachLobby();
    co_await tour.enterTheme(THEME);
    co_await tour.insist("m_BtnMaxLine");
    co_await tour.spinUntil([] { return Finger::find(POOL) && Tour::canSpin(); }, "the level of the jackpot");
    co_await tour.untilSpinIsPossible();
    tour.savePicture("pool");
    // Kept as a string of its own, so that the check after the win compares two separate readings.
    const std::string pool = Finger::getText(POOL);

    co_await tour.spinUntil([] { return HandlerGame::getInstance()->isJackpotWin(); }, "the jackpot");
    tour.check(Finger::getText(POOL) != pool, "the pool has grown");
    co_await tour.look("symbols", 3.4F);
    co_await tour.look("won", 2.8F);
    co_await tour.untilSpinIsPossible();

    const Tour::Condition hasAnotherWon = [=] {
        // An id of 0 or less counts as no winner, and the player's own id as no other.
        const int64_t winner = jackpots->getCastJackpotRewardInfo().winnerAccountId;
        return winner > 0 && winner != HandlerRole::getInstance()->getOrvId();
    };
    // First the news must not be of somebody else, or a win already announced would pass for the
    // one awaited next.
    co_await tour.carryOnUntil([=] { return !hasAnotherWon(); }, 20, "the news of his win");
    co_await tour.carryOnUntil(hasAnotherWon, 120, "another player's win");
    co_await tour.look("other_winner", 4);
    co_await tour.insist("m_BtnBBS");
    co_await tour.look("board");
    co_await tour.tap("m_BtnBoostMall");
    co_await tour.untilWindow("m_AllProductList");
    co_await tour.pressBack();
    co_await tour.leaveRoom();
    tour.savePicture("lobby");
}

const bool registered = Tour::addChapter("Jackpot", play);

}  // namespace
