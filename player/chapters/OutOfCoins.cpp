// Auto spin is still locked, and the coins run out: once he is helped, then he is made an offer.
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"
#include "server/SampleServer.h"

namespace {

// The fixed order of luck ruins nobody.
Story spinWithoutCoins(Tour& tour) {
    co_await tour.untilSpinIsPossible();
    tour.getServer().forEachPlayer([](Player& player) {
        player.account.coins = 0;
        updateCoins(player);
    });
    co_await tour.tap("m_BtnSpinStart");
    co_await tour.untilWindow("MsgBoxOutOfCoins");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await tour.insist("m_BtnAutoSpins");
    co_await tour.pause(1);
    co_await tour.tap("m_BtnLimitlessSpin");
    co_await tour.untilWindow("MsgBoxFirstRechargeAward");
    tour.check(!Finger::getText("m_LbCoins").empty() && !Finger::getText("m_LbBoosts").empty(),
               "the gift has its amounts");
    co_await tour.look("first_purchase_gift");
    co_await tour.pressBack();

    co_await spinWithoutCoins(tour);
    co_await tour.until([] { return Finger::canPress("m_BtnSmallBuyNow"); }, 30, "the small offer");
    co_await tour.look("helped");
    co_await tour.tap("m_BtnBankProtectBackToGame");
    tour.check(HandlerRole::getInstance()->getCoinsForDisplay() > 0, "he has coins again");

    co_await spinWithoutCoins(tour);
    co_await tour.until([] { return Finger::canPress("m_BtnBuyNow"); }, 30, "the big offer");
    co_await tour.look("offer");
    co_await tour.pressBack();
    co_await tour.leaveRoom();
}

const bool registered = Tour::addChapter("OutOfCoins", play);

}  // namespace
