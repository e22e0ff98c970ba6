/*
 * Shows one shop product on a card with a price side and a description side, and carries a
 * purchase from the click to the request. Cards come from a shared pool and are filled by product
 * id; updateTime then rereads the product, so prices, promotion and countdown follow the handler's
 * current data. A purchase is held as a snapshot of what the player was asked, and is compared
 * with the product again when he answers. Turning is a small state machine: an action feeds angles
 * to the card, and its end or abort decides which side comes to rest.
 */
#include "modules/mall/PanelProductEntry.h"

#include <cmath>

#include "modules/item/HandlerItem.h"
#include "modules/mall/HandlerMall.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/TimeUtil.h"

static const bool registered = registerWindow<PanelProductEntry, PanelParser>("PanelProductEntry");

namespace {

// The pool stops growing here: an entry given back while fifty lie idle is deleted.
constexpr size_t MOST_IDLE_ENTRIES = 50;
// About half of pi. The cosine is almost zero there, so the sides change places while the card is
// too thin to see.
constexpr float QUARTER_TURN = 1.57f;

// Type 0 and types past the end of the table give an empty picture name. A negative type turns
// into a huge index on conversion and ends there too.
const char* getFlagPicture(size_t hotType) {
    static constexpr const char* FLAGS[] = {"",
                                            "slots_shop_icon01",
                                            "slots_shop_icon04",
                                            "slots_shop_icon05",
                                            "slots_shop_icon10",
                                            "slots_shop_icon11",
                                            "slots_shop_icon12"};
    return hotType < std::size(FLAGS) ? FLAGS[hotType] : "";
}

// An unknown product and a known one that is off sale both come back as null, so callers need a
// single check.
const ProductInfo* findOnSale(int productId) {
    const ProductInfo* product = HandlerMall::getInstance()->getProductInfo(productId);
    return product && product->isOnSale() ? product : nullptr;
}

}  // namespace

PanelProductEntry::PanelProductEntry(IWindow* parent)
    : Panel(parent), m_flipActionId(ActionMgr::getInstance()->genId()) {
    // Set in the constructor so that it already holds when a layout is attached to the new entry.
    setWindowState(WINDOW_STATE_FETCH_XML, true);
}

// The entry given back last is handed out first and still carries its old product, so setProductId
// has to follow. A new entry is built from the layout text kept by fetchXmlData, which must have
// been called before.
PanelProductEntry* PanelProductEntry::checkOutEntry() {
    if (m_lProductEntryPool.empty()) {
        auto* entry = new PanelProductEntry;
        UiParser::getInstance()->attachFromXml(m_strXmlData, entry);
        return entry;
    }
    PanelProductEntry* entry = m_lProductEntryPool.back();
    m_lProductEntryPool.pop_back();
    return entry;
}

void PanelProductEntry::checkInEntry(PanelProductEntry* entry) {
    // An idle entry must neither go on turning nor listen for touches, so this comes before
    // pooling or deletion.
    entry->resetFlipState();
    if (m_lProductEntryPool.size() < MOST_IDLE_ENTRIES) return m_lProductEntryPool.push_back(entry);
    delete entry;
}

void PanelProductEntry::clearPool() {
    // This reaches the idle entries and no others; those checked out stay with their holders. The
    // layout text is kept, so new entries can still be made afterwards.
    for (PanelProductEntry* entry : m_lProductEntryPool) delete entry;
    m_lProductEntryPool.clear();
}

void PanelProductEntry::fetchXmlData(const std::string& text) {
    // The first text wins. A later layout with a different card does not change what the pool
    // builds.
    if (m_strXmlData.empty()) m_strXmlData = text;
}

bool PanelProductEntry::postAttachedFromXml() {
    Button* info = nullptr;
    Button* purchase = nullptr;
    bind(m_PicFront, "m_PicFront");
    bind(m_PicFlag, "m_PicFront/m_PicFlag");
    bind(m_LblName, "m_PicFront/m_LblName");
    bind(m_LblFreeCount, "m_PicFront/m_LblFreeCount");
    bind(m_LblItemCount, "m_PicFront/m_LblItemCount");
    bind(m_PicIcon, "m_PicFront/m_PicIcon");
    bind(info, "m_PicFront/m_BtnInfo");
    bind(m_PicCountDeleteLine, "m_PicFront/m_PicCountDeleteLine");
    bind(m_PicTimeLimit, "m_PicFront/m_PicTimeLimit");
    bind(m_LblTimeLimit, "m_PicFront/m_PicTimeLimit/m_LblTimeLimit");
    bind(purchase, "m_PicFront/m_BtnPurchase");
    bind(m_LblOriginalPrice, "m_PicFront/m_BtnPurchase/m_LblOriginalPrice");
    bind(m_PicCashIcon, "m_PicFront/m_BtnPurchase/m_PicCashIcon");
    bind(m_LblCurPrice, "m_PicFront/m_BtnPurchase/m_LblCurPrice");
    bind(m_DeleteLine, "m_PicFront/m_BtnPurchase/m_DeleteLine");
    bind(m_PanelBack, "m_PanelBack");
    bind(m_LblDesc, "m_PanelBack/m_LblDesc");
    onClick(info, &PanelProductEntry::onInfo);
    onClick(purchase, &PanelProductEntry::onPurchase);
    // Comes after the bindings because showSide does nothing until both sides are known.
    rest(FS_FRONT);
    return true;
}

// ---- what it shows ----

void PanelProductEntry::setProductId(int productId) {
    m_productId = productId;
    setId(formatText("product%d", productId));
    // A reused card may be on its back or in mid-turn; the new product has to start on its front.
    resetFlipState();
    // This lookup ignores whether the product is on sale, so the name and picture are filled in
    // either way. The updateTime call at the end then disables a card whose product is off sale.
    const ProductInfo* product = HandlerMall::getInstance()->getProductInfo(productId);
    setEnable(product != nullptr);
    if (!product) return;
    const ItemConfig& items = HandlerItem::getInstance()->getItemConfig();
    const int itemId = product->getRecord().itemId;
    setTextIfPresent(m_LblName, items.getItemName(itemId));
    setTextIfPresent(m_LblDesc, items.getItemdDesc(itemId));
    if (m_PicIcon) m_PicIcon->setPieceInfo(items.getItemBigPicID(itemId));
    updateTime();
}

void PanelProductEntry::updateTime() {
    // These are the parts that showPromotion alone brings back. Hiding them first on each pass
    // makes a promotion that has ended disappear, also when the product itself is gone and the
    // method returns early.
    for (IWindow* window : std::initializer_list<IWindow*>{m_DeleteLine, m_LblCurPrice, m_PicTimeLimit, m_LblFreeCount,
                                                           m_PicFlag, m_PicCountDeleteLine}) {
        showIfPresent(window, false);
    }
    const ProductInfo* product = findOnSale(m_productId);
    setEnable(product != nullptr);
    if (!product) return;
    showPrices(*product);
    setTextIfPresent(m_LblItemCount, formatText("X %d", product->getRecord().itemCount));
    if (product->isOnPromotion()) showPromotion(*product);
}

void PanelProductEntry::showPrices(const ProductInfo& product) {
    const auto& record = product.getRecord();
    const bool isForCoins = record.currency == ProductInfo::CURRENCY_COINS;
    // A currency that is neither coins nor gems leaves the prices and the icon empty rather than
    // naming a wrong one.
    const bool isKnown = isForCoins || record.currency == ProductInfo::CURRENCY_CASH;
    const auto format = [&](int64_t price) {
        return isKnown ? CoinsUtil::formatMoney(price, isForCoins ? 2 : 0, 0) : "";
    };
    if (m_PicCashIcon)
        m_PicCashIcon->setPieceInfo(isForCoins ? "slots_lobby_gold_icon3" : isKnown ? "slots_shop_icon09" : "");
    setTextIfPresent(m_LblOriginalPrice, format(record.price));
    // Filled in even without a promotion, but the label stays hidden unless showPromotion finds
    // that the two prices differ.
    setTextIfPresent(m_LblCurPrice, format(record.promotionPrice));
}

void PanelProductEntry::showPromotion(const ProductInfo& product) {
    constexpr int FEWEST_DAYS = 3;
    const auto& record = product.getRecord();
    setTextIfPresent(m_LblFreeCount, formatText("X %d", product.getCount()));
    // Extra items and a lower price are judged apart. A promotion with 5 extra items at an
    // unchanged price strikes out the count and leaves the price alone; one from 100 to 80 without
    // extras does the reverse.
    showIfPresent(m_LblFreeCount, record.promotionExtraCount > 0);
    showIfPresent(m_PicCountDeleteLine, record.promotionExtraCount > 0);
    showIfPresent(m_LblCurPrice, record.promotionPrice != record.price);
    showIfPresent(m_DeleteLine, record.promotionPrice != record.price);

    ProductInfo::PROMOTION_INFO_tag promotion;
    product.getPromotionInfo(promotion);
    int days = 0, hours = 0, minutes = 0, seconds = 0;
    TimeUtil::getTimeInfo(days, hours, minutes, seconds, promotion.secondsToEnd, FEWEST_DAYS);
    // Days are not padded, the rest is: 1 day, 2 hours, 3 minutes and 4 seconds read 1:02:03:04.
    setTextIfPresent(m_LblTimeLimit, formatText("%d:%02d:%02d:%02d", days, hours, minutes, seconds));
    showIfPresent(m_PicTimeLimit, promotion.hasEnd && promotion.isEndLimited);

    if (m_PicFlag) m_PicFlag->setPieceInfo(getFlagPicture(record.hotType));
    showIfPresent(m_PicFlag, true);
}

// ---- buying ----

PanelProductEntry::Offer PanelProductEntry::getOffer(const ProductInfo& product) {
    // Gathers the terms the player agrees to. The values are copied, so a later change of the
    // product shows up as a difference from the stored offer.
    const auto& record = product.getRecord();
    return {record.productId, record.itemId, product.getCount(), record.currency == ProductInfo::CURRENCY_COINS,
            product.getPrice()};
}

void PanelProductEntry::onPurchase() {
    // Until the last request is answered a yes would come to nothing.
    if (HandlerMall::getInstance()->getNetState() != HandlerMall::NS_IDLE) return;
    // Brings the card up to date first, so that it shows the same terms the question is about.
    updateTime();
    if (const ProductInfo* product = findOnSale(m_productId)) ask(getOffer(*product));
}

void PanelProductEntry::ask(const Offer& offer) {
    const auto* role = HandlerRole::getInstance();
    auto* box = MsgBoxCommon::getInstance();
    // A balance equal to the price is enough: 100 coins buy a product for 100, 99 bring the
    // notice.
    if ((offer.isForCoins ? role->getCoins() : role->getCash()) < offer.price) {
        return box->showNotice(locateGetTranslation(offer.isForCoins
                                                        ? "Sorry, you don't have enough coins to buy this product!"
                                                        : "Sorry, you don't have enough gems to buy this product!"));
    }
    // Has to be set before the box can answer, since the answer is checked against it.
    m_askedOffer = offer;
    box->setupUi(locateGetTranslation("Are you sure to buy this product?"), locateGetTranslation("Notice"),
                 MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO);
    box->show(this, &PanelProductEntry::onPurchaseAnswered);
}

// The request names no price, so a promotion that ended while the player was thinking would cost him more.
void PanelProductEntry::onPurchaseAnswered(MsgBoxEvent& event) {
    // Looks up the product that was asked about, not m_productId, which a reused card may have
    // changed meanwhile.
    const ProductInfo* product = findOnSale(m_askedOffer.productId);
    if (event.getButtonType() != MsgBoxEvent::BUTTON_YES || !product) return;
    // If he was asked at 80 and the promotion has ended, the new offer says 100, the two differ
    // and no request is sent.
    if (getOffer(*product) == m_askedOffer) {
        HandlerMall::getInstance()->requestBuy(m_askedOffer.productId);
    } else {
        UiSystem::getInstance()->scheduleUpdateOnce(0, this,
                                                    &PanelProductEntry::tellOfferChanged);  // the box is still closing
    }
}

void PanelProductEntry::tellOfferChanged(SystemEvent& /*event*/) {
    MsgBoxCommon::getInstance()->showNotice(locateGetTranslation("This offer has changed. Nothing was bought."));
}

// ---- turning over ----

void PanelProductEntry::onInfo() {
    // Clicks during a turn or on the back are ignored, so a turn to the back starts from rest.
    if (m_flipState == FS_FRONT) flip(FS_TO_BACK);
}

void PanelProductEntry::flip(FLIP_STATE turning) {
    // Touches stop counting as soon as a turn begins; otherwise another touch would start it over.
    UiSystem::getInstance()->unregisterEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &PanelProductEntry::flipToFront);
    // Set before the action runs, because setFlipAngle and both end handlers read the direction
    // from it.
    m_flipState = turning;
    auto* turn = new ActionLerp(this, &PanelProductEntry::setFlipAngle, 0, 2 * QUARTER_TURN, 1, m_flipActionId);
    turn->registerEvent(ActionEvent::ACTION_STOPPED, this, &PanelProductEntry::onFlipStopped);
    turn->registerEvent(ActionEvent::ACTION_ABORTED, this, &PanelProductEntry::onFlipAborted);
    ActionMgr::getInstance()->runAction(turn, true);
}

void PanelProductEntry::setFlipAngle(float angle) {
    // The first half of a turn shows the side being left, the second half the one being reached.
    // Turning to the back, angle 1.0 shows the front at width 0.54 and angle 2.0 the back at 0.42;
    // turning to the front swaps the sides.
    const bool showsFront = (angle < QUARTER_TURN) == (m_flipState == FS_TO_BACK);
    showSide(showsFront, std::abs(std::cos(angle)));
}

void PanelProductEntry::showSide(bool front, float width) {
    if (!m_PicFront || !m_PanelBack) return;
    m_PicFront->setVisible(front);
    m_PanelBack->setVisible(!front);
    // Both sides get the width, the hidden one too, so neither keeps a stale scale when it is
    // shown next.
    m_PicFront->setScale(width, 1);
    m_PanelBack->setScale(width, 1);
}

// A finished turn rests on the side it was heading for.
void PanelProductEntry::onFlipStopped() { rest(m_flipState == FS_TO_BACK ? FS_BACK : FS_FRONT); }

// A turn that is broken off goes back to the side it came from.
void PanelProductEntry::onFlipAborted() { rest(m_flipState == FS_TO_BACK ? FS_FRONT : FS_BACK); }

void PanelProductEntry::rest(FLIP_STATE state) {
    m_flipState = state;
    showSide(state == FS_FRONT, 1);
    auto* system = UiSystem::getInstance();
    // Removed first in every case, so resting on the back twice does not leave two listeners.
    // While the back rests, the next touch turns the card again.
    system->unregisterEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &PanelProductEntry::flipToFront);
    if (state == FS_BACK) system->registerEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &PanelProductEntry::flipToFront);
}

void PanelProductEntry::resetFlipState() {
    // The order matters: if removal reports an abort during a turn to the front, onFlipAborted
    // rests the card on its back. The rest that follows has the last word.
    ActionMgr::getInstance()->removeActionById(m_flipActionId);
    rest(FS_FRONT);
}
