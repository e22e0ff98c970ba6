// Boosts: bought, chosen, shown on the reels and used up.
#include "modules/boost/HandlerBuff.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/item/HandlerItem.h"
#include "player/Tour.h"
#include "server/economy/Bag.h"

namespace {

int held(int itemId) { return HandlerItem::getInstance()->getItemNum(itemId); }

// A purchase takes a question and then a receipt, and both come in the same kind of box. The
// receipt has to be closed before the next product can be tapped.
Story buy(Tour& tour, std::string product) {
    co_await tour.tap(product + "/m_BtnPurchase");
    co_await tour.tap("MsgBoxCommon/m_BtnYes");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
}

// The wait for a possible spin keeps the panel from being opened while the reels still turn, and
// the pause lets it come to rest before a boost is tapped.
Story openPanel(Tour& tour) {
    co_await tour.untilSpinIsPossible();
    co_await tour.insist("m_BtnBoostArrow");
    co_await tour.pause(0.8F);
}

Story shop(Tour& tour) {
    co_await tour.tap("m_BtnBuyMore");
    co_await tour.untilWindow("product1");
    co_await tour.tap("product4/m_BtnInfo");
    co_await tour.look("products", 1.2F);
    co_await buy(tour, "product1");
    co_await buy(tour, "product5");
    co_await buy(tour, "product8");
    // The drag to the left comes after the purchases, as it moves the products in the list.
    co_await tour.drag("product3", -400, 0);
    co_await tour.look("more_products");
    co_await tour.tap("m_BtnHot");
    co_await tour.look("hot_products");
    co_await tour.tap("m_BtnClose");
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await openPanel(tour);
    tour.savePicture("no_boosts");
    co_await shop(tour);

    co_await openPanel(tour);
    co_await tour.tap("m_TgbBoostItem0");
    co_await tour.look("chosen", 1);
    // Counted before the spin, since the bag and the label change at different times. With 10
    // held, the bag drops to 9 first while the label still reads 10, and the label follows once
    // the boost is shown on the reels.
    const int doubles = held(ITEM_DOUBLE);
    co_await tour.insist("m_BtnSpinStart");
    co_await tour.until([=] { return held(ITEM_DOUBLE) == doubles - 1; }, 10, "a boost taken");
    tour.check(Finger::getText("m_BtnBoost/m_LblBoostCount") == std::to_string(doubles), "it counts until it is shown");
    co_await tour.until([=] { return Finger::getText("m_BtnBoost/m_LblBoostCount") != std::to_string(doubles); }, 10,
                        "the boost shown");
    co_await tour.look("doubled", 0.9F);

    co_await openPanel(tour);
    tour.savePicture("panel");
    co_await tour.tap("m_TgbBoostItem2");
    co_await tour.pause(0.5F);
    co_await tour.insist("m_BtnSpinStart");
    // The two waits mark two moments of the same spin: first the game knows which symbol will
    // change, then the label drops. The label must read exactly 9, so this step depends on how
    // many of these boosts are held before the spin.
    co_await tour.until([] { return HandlerGame::getInstance()->isItemSpeci(); }, 10, "a symbol to change");
    co_await tour.until([] { return Finger::getText("m_BtnBoost/m_LblBoostCount") == "9"; }, 10, "the beam");
    co_await tour.look("beam", 0.3F);
    co_await tour.look("wild", 1);

    co_await tour.untilSpinIsPossible();
    // Pressing the boost button itself, and not the arrow, takes back the choice. The check makes
    // sure that no item is still in use before the tonic is tapped.
    co_await tour.insist("m_BtnBoost");
    co_await tour.pause(0.8F);
    tour.check(HandlerItem::getInstance()->getSpinAssItemInUse() == 0, "the boost is cancelled");
    co_await tour.tap("m_TgbBoostItem3");
    co_await tour.untilWindow("MsgBoxCommon/m_BtnOk");
    co_await tour.look("tonic");
    // Checked while the message is still open, so the buff must be there by the time the player is
    // told of it.
    tour.check(HandlerBuff::getInstance()->isBuffEnable(), "the tonic brought the buff");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
    co_await tour.leaveRoom();
}

const bool registered = Tour::addChapter("Boosts", play);

}  // namespace
