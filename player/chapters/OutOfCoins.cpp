// Auto spin is still locked, and the coins run out: once he is helped, then he is made an offer. He takes it,
// and the lobby's special bonus too.
#include <chrono>
#include <thread>

#include "modules/role/HandlerRole.h"
#include "player/Tour.h"
#include "server/SampleServer.h"

namespace {

// The fixed order of luck ruins nobody.
Story spinWithoutCoins(Tour& tour) {
    // The reels must have come to rest before the coins are taken, or a win still to be paid could
    // lift them above 0 again.
    co_await tour.untilSpinIsPossible();
    tour.getServer().forEachPlayer([](Player& player) {
        player.account.coins = 0;
        updateCoins(player);
    });
    co_await tour.tap("m_BtnSpinStart");
    co_await tour.untilWindow("MsgBoxOutOfCoins");
}

// The amount is read before the tap, while the offer is still on the screen, and compared with the
// message after the payment. The strings are taken by value: the coroutine's frame then owns them,
// and they outlast the caller's temporaries.
Story buy(Tour& tour, std::string button, std::string amountLabel) {
    const std::string shown = Finger::getText(amountLabel);
    co_await tour.tap(button);
    co_await tour.untilDialog("Store");
    co_await tour.pressInDialog("Pay");
    const Tour::Condition isTold = [] {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));  // the host works in real time
        return Finger::getText("MsgBoxCommon/m_LblMessage").starts_with("You received");
    };
    co_await tour.until(isTold, 120, "the coins");
    // The wait is content with any amount, the check is not: if the offer showed 5,000, the
    // message must begin with "You received 5,000".
    tour.check(Finger::getText("MsgBoxCommon/m_LblMessage").starts_with("You received " + shown), "he got " + shown);
    co_await tour.look("bought");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await tour.insist("m_BtnAutoSpins");
    co_await tour.pause(1);
    co_await tour.tap("m_BtnLimitlessSpin");
    // This box comes before either of the chapter's purchases; a payment made earlier would change
    // what the player is offered.
    co_await tour.untilWindow("MsgBoxFirstRechargeAward");
    tour.check(!Finger::getText("m_LbCoins").empty() && !Finger::getText("m_LbBoosts").empty(),
               "the gift has its amounts");
    co_await tour.look("first_purchase_gift");
    co_await tour.pressBack();

    co_await spinWithoutCoins(tour);
    // The same loss leads to another button each time, m_BtnSmallBuyNow now and m_BtnBuyNow after
    // the second one, so the two rounds can't change places.
    co_await tour.until([] { return Finger::canPress("m_BtnSmallBuyNow"); }, 30, "the small offer");
    co_await tour.look("helped");
    co_await tour.tap("m_BtnBankProtectBackToGame");
    tour.check(HandlerRole::getInstance()->getCoinsForDisplay() > 0, "he has coins again");

    co_await spinWithoutCoins(tour);
    co_await tour.until([] { return Finger::canPress("m_BtnBuyNow"); }, 30, "the big offer");
    co_await tour.look("offer");
    co_await buy(tour, "m_BtnBuyNow", "m_LbBigResult");
    co_await tour.leaveRoom();

    co_await tour.insist("m_BtnSpecialBonus");
    co_await tour.until([] { return Finger::canPress("m_BtnGetCoinsNow"); }, 30, "the special bonus");
    co_await tour.look("special_bonus");
    co_await buy(tour, "m_BtnGetCoinsNow", "m_LblPoint");
    co_await tour.reachLobby();
    // Asked only when the lobby is back, where the button was found before; in another place its
    // absence would prove nothing.
    tour.check(!Finger::find("m_BtnSpecialBonus"), "the special bonus is sold once");
}

const bool registered = Tour::addChapter("OutOfCoins", play);

}  // namespace
