// Packs for money: one cancelled, one failed, one paid, one restored. The star ranks, and the gift for the first.
#include <chrono>
#include <thread>

#include "modules/boost/HandlerBuff.h"
#include "modules/item/HandlerItem.h"
#include "modules/mise/HandlerMise.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "player/Tour.h"
#include "server/economy/Bag.h"
#include "utils/CoinsUtil.h"

namespace {

constexpr const char* OK = "MsgBoxCommon/m_BtnOk";

// Waits until the common box's message contains the words, anywhere in the text. Each check first
// sleeps for two real milliseconds, so that a run of quick frames doesn't use up the limit of 120
// before the host has answered. The condition keeps its own copy of the words.
Story untilBoxSays(Tour& tour, std::string words) {
    const Tour::Condition says = [words] {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));  // the host works in real time
        return Finger::getText("MsgBoxCommon/m_LblMessage").find(words) != std::string::npos;
    };
    co_await tour.until(says, 120, "a box with " + words);
}

// The choice is the text of a button in the store's dialog. The picture is taken for exactly
// "Pay", so "Pay, lose receipt" goes through without one.
Story buy(Tour& tour, std::string choice) {
    co_await tour.tap("m_BtnBuy");
    co_await tour.untilDialog("Store");
    if (choice == "Pay") tour.savePicture("store");
    co_await tour.pressInDialog(choice);
}

Story buyCoins(Tour& tour) {
    co_await tour.insist("m_BtnRecharge");
    co_await tour.until([] { return Finger::canPress("m_BtnBuy"); }, 20, "the packs");
    co_await tour.look("coins", 1.2F);
    co_await tour.tap("m_BtnBuffHelp");
    co_await tour.look("buff_tip", 0.3F);
    co_await tour.tap("rh_coins_2/m_BtnCheck");

    // A cancelled purchase is followed at once by the next one, while a failed one brings a box
    // that must be closed before m_BtnBuy is pressed again.
    co_await buy(tour, "Cancel");
    co_await buy(tour, "Fail");
    co_await untilBoxSays(tour, "failed");
    co_await tour.tap(OK);
    co_await tour.pause(0.5F);
    // The promised sum and the balance are both read after the two attempts that bring nothing and
    // before the paid one, so the difference below is this purchase alone.
    const std::string shown = Finger::getText("rh_coins_2/m_LbCoinsFinal");
    const int64_t before = HandlerRole::getInstance()->getCoins();
    co_await buy(tour, "Pay");
    co_await untilBoxSays(tour, "You received");
    co_await tour.look("received");
    // The gain is formatted before it is compared, because the label holds formatted text and not
    // a number.
    tour.check(CoinsUtil::formatMoney(HandlerRole::getInstance()->getCoins() - before) == shown,
               "he got what was shown");
    tour.check(HandlerStar::getInstance()->getStarRank() == 2, "the purchase brought a star rank");
    tour.check(HandlerBuff::getInstance()->isBuffEnable(), "the purchase brought the buff");
    co_await tour.tap(OK);
}

Story restoreGems(Tour& tour) {
    co_await tour.tap("m_BtnClose");
    co_await tour.insist("m_BtnGem");
    // The payment goes through but its receipt is lost, which leaves something for m_BtnRestore to
    // bring back. Only then does a box say "You received".
    co_await buy(tour, "Pay, lose receipt");
    co_await tour.tap(OK);
    co_await tour.look("gems");
    co_await tour.tap("m_BtnRestore");
    co_await tour.look("restore");
    co_await tour.tap(OK);
    co_await untilBoxSays(tour, "You received");
    co_await tour.tap(OK);
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await buyCoins(tour);
    co_await restoreGems(tour);

    co_await tour.tap("m_TabBar/tab3");
    co_await tour.look("stars");
    co_await tour.tap("m_Btn_Tip");
    co_await tour.look("star_tip", 0.3F);
    co_await tour.pressBack();

    co_await tour.insist("m_BtnFirstRechargeAward");
    co_await tour.look("first_gift");
    co_await tour.tap("m_BtnCollectRewards");
    // The gift is known by its effect: the chapter goes on once at least ten of ITEM_DOUBLE are
    // held, so nine would keep it waiting.
    co_await tour.until([] { return HandlerItem::getInstance()->getItemNum(ITEM_DOUBLE) >= 10; }, 10, "the gift");
    co_await tour.reachLobby();
    tour.savePicture("buff");
}

const bool registered = Tour::addChapter("Shop", play);

}  // namespace
