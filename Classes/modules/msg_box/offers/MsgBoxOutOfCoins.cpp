/*
 * Runs the box for a player short of coins: it shows a grant or a plain message, loads an offer
 * and adapts its panels to the answer. A show method sets the first view and, where an offer is
 * wanted, starts the waiting state and the requests. The recharge handler's event then leads to
 * loadRechargeInfoEnd, which picks the final view, fills in the offer and ends the waiting. What
 * was bought is settled from the closing event in buyAsChosen.
 */
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"

#include "modules/mall/HandlerRecharge.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/AmountText.h"
#include "modules/star/HandlerStar.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxOutOfCoins* MsgBoxOutOfCoins::getInstance() { return onlyOne<MsgBoxOutOfCoins>(); }

// Going back to the game matches neither code and does nothing. The offer's id is read at this
// moment, so this has to run before another offer starts loading, which clears it.
void MsgBoxOutOfCoins::buyAsChosen(const MsgBoxEvent& closing) const {
    if (closing.getButtonType() == BUTTON_BUY) PanelMall::getInstance()->openRechargeCoinPage();
    if (closing.getButtonType() == BUTTON_BUY_NOW)
        HandlerRecharge::getInstance()->requestBillingBankruptPromotion(getPcId());
}

void MsgBoxOutOfCoins::terminate() {
    // These undo the two registrations made when the layout was attached; without them the
    // handlers would go on calling a box that is taken down.
    HandlerRecharge::getInstance()->unregisterEvent(this);
    HandlerStar::getInstance()->unregisterEvent(this);
    m_waitingIcon.stop();
    MsgBoxBase::terminate();
}

bool MsgBoxOutOfCoins::postAttachedFromXml() {
    const std::string grant = "m_PanelCont/m_PanelBankrupcyprotect";
    bind(m_PanelBankrupcyprotect, grant);
    bind(m_LbBankrupcyprotectDes, grant + "/m_Panel1/m_LbBankrupcyprotectDes");
    bindButton(grant + "/m_BtnBankProtectBackToGame", BUTTON_BACK_TO_GAME);

    const std::string small = "m_PanelCont/m_NPanelCoin";
    bind(m_NPanelCoin, small);
    bind(m_LbSmallForOnly, small + "/m_PanelSmallRechargeCont/m_Panel2/m_LbSmallForOnly");
    bind(m_LbSmallBuyPrice, small + "/m_PanelSmallRechargeCont/m_Panel2/m_LbSmallBuyPrice");
    bind(m_LbSmallResult, small + "/m_PanelSmallRechargeCont/m_Panel2/m_LbSmallResult");
    bind(m_PicSmallLoading, small + "/m_PicSmallLoading");
    m_BtnSmallBuyNow = bindButton(small + "/m_PanelSmallRechargeCont/m_BtnSmallBuyNow", BUTTON_BUY_NOW);

    bind(m_PanelCoin, "m_PanelCont/m_PanelCoin");
    bindButton("m_PanelCont/m_PanelCoin/m_BtnBuy", BUTTON_BUY);

    const std::string recharge = "m_PanelCont/m_PanelRecharge";
    bind(m_PanelRecharge, recharge);
    bind(m_Lbl_RechargeMsg, recharge + "/m_Panel1/m_Lbl_RechargeMsg");
    bindButton(recharge + "/m_BtnRechargeBackToGame", BUTTON_BACK_TO_GAME);
    m_BtnGetCoinsNow = bindButton(recharge + "/m_BtnGetCoinsNow", BUTTON_BUY);

    const std::string big = "m_PanelCont/m_PanelNeverRecharge";
    bind(m_PanelNeverRecharge, big);
    bind(m_LbBigForOnly, big + "/m_PanelNeverRechargeCont/m_LbBigForOnly");
    bind(m_LbBigBuyPrice, big + "/m_PanelNeverRechargeCont/m_LbBigBuyPrice");
    bind(m_LbBigResult, big + "/m_PanelNeverRechargeCont/m_LbBigResult");
    bind(m_PicBigLoading, big + "/m_PicBigLoading");
    m_BtnBuyNow = bindButton(big + "/m_PanelNeverRechargeCont/m_BtnBuyNow", BUTTON_BUY_NOW);

    m_grantText.attach(m_LbBankrupcyprotectDes);
    m_rechargeText.attach(m_Lbl_RechargeMsg);
    // A defined view is in place before the events are registered, since loadRechargeInfoEnd
    // decides by m_views.
    showViews(RECHARGE);
    HandlerRecharge::getInstance()->registerEvent(HandlerRechargeEvent::BANKRUPT_PROMOTION_INFO, this,
                                                  &MsgBoxOutOfCoins::loadRechargeInfoEnd);
    HandlerStar::getInstance()->registerEvent(HandlerStarEvent::STAR_EXP_UPDATE, this,
                                              &MsgBoxOutOfCoins::onStarExpUpdate);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxOutOfCoins::showBankrupcyprotect(const std::string& text) {
    m_grantText.set(text);
    // A player who has paid before gets the plain way to the shop, and no offer is requested for
    // him.
    if (!HandlerMise::getInstance()->isNeverRecharge()) return showViews(GRANT | PLAIN_BUY);
    showViews(GRANT | SMALL_OFFER);
    loadingRechargeInfo(OFFER_SMALL);
}

void MsgBoxOutOfCoins::showRechargeUi(const std::string& text) {
    m_rechargeText.set(text);
    // The big offer is shown in advance; if none arrives, loadRechargeInfoEnd changes to the
    // RECHARGE view.
    showViews(BIG_OFFER);
    loadingRechargeInfo(OFFER_BIG);
}

void MsgBoxOutOfCoins::showViews(uint32_t views) {
    // The views are bits: GRANT | SMALL_OFFER is 1 | 2 = 3, which shows those two panels and hides
    // the other three.
    m_views = views;
    showIfPresent(m_PanelBankrupcyprotect, views & GRANT);
    showIfPresent(m_NPanelCoin, views & SMALL_OFFER);
    showIfPresent(m_PanelCoin, views & PLAIN_BUY);
    showIfPresent(m_PanelRecharge, views & RECHARGE);
    showIfPresent(m_PanelNeverRecharge, views & BIG_OFFER);
}

void MsgBoxOutOfCoins::loadingRechargeInfo(OFFER_KIND kind) {
    // With the id cleared and the button disabled, the previous offer can't be bought while the
    // new one loads. All of the waiting state is set before the requests go out, so that the
    // answer finds it in place and can end it.
    m_productId.clear();
    enableIfPresent(kind == OFFER_SMALL ? m_BtnSmallBuyNow : m_BtnBuyNow, false);
    startLoadingAct(kind == OFFER_SMALL ? m_PicSmallLoading : m_PicBigLoading);
    showOfferInfo(false);
    HandlerRecharge::getInstance()->loadProductionList();
    HandlerRecharge::getInstance()->loadBankrupcyprotectpPromotion();
}

void MsgBoxOutOfCoins::loadRechargeInfoEnd() {
    const auto* recharge = HandlerRecharge::getInstance();
    std::string productId;
    int64_t coins = 0;
    float price = 0;
    const bool hasOffer = recharge->getBankruptPromotion(productId, coins, price);
    // Has to be set before removeLoadingAct, which enables the purchase buttons by it.
    m_productId = hasOffer ? productId : "";
    // Without a grant the view follows the offer either way. With a grant the panel that tells of
    // it stays, and just the part beside it falls back: from GRANT | SMALL_OFFER, 3, to GRANT |
    // PLAIN_BUY, 5.
    if (!(m_views & GRANT)) {
        showViews(hasOffer ? BIG_OFFER : RECHARGE);
    } else if (!hasOffer) {
        showViews(GRANT | PLAIN_BUY);
    }
    if (hasOffer) setOfferInfo(coins, price);
    showOfferInfo(hasOffer);
    // With no offer but a loaded catalogue, the shop button is enabled while the purchase buttons
    // stay disabled for want of an id. With neither, all three stay disabled, and the waiting icon
    // stops all the same.
    removeLoadingAct(hasOffer || !recharge->getRechargeOrderInfo().empty());
}

// An earlier purchase may arrive, and bring another discount, while this one is on show.
void MsgBoxOutOfCoins::onStarExpUpdate() {
    // An empty id means that the offer is still loading or that there is none, so there is no
    // price to refresh.
    if (!m_productId.empty()) loadRechargeInfoEnd();
}

void MsgBoxOutOfCoins::showOfferInfo(bool isKnown) {
    // The labels of both offer panels are switched together; those in the hidden panel don't show
    // anyway, so the kind of offer needn't be known.
    for (Label* label :
         {m_LbBigResult, m_LbBigForOnly, m_LbBigBuyPrice, m_LbSmallResult, m_LbSmallForOnly, m_LbSmallBuyPrice}) {
        showIfPresent(label, isKnown);
    }
}

void MsgBoxOutOfCoins::setOfferInfo(int64_t coins, float price) {
    for (Label* label : {m_LbBigResult, m_LbSmallResult}) {
        setTextIfPresent(label, formatTranslated("%s Coins", AmountText::billions(coins)));
    }
    for (Label* label : {m_LbBigBuyPrice, m_LbSmallBuyPrice}) {
        // Two decimals are kept, so a price of 5 is formatted as 5.00.
        setTextIfPresent(label, formatTranslated("$%0.2f", price));
    }
}

// The way to the shop needs a catalogue, a purchase needs an offer.
void MsgBoxOutOfCoins::removeLoadingAct(bool enable) {
    enableIfPresent(m_BtnGetCoinsNow, enable);
    for (Button* button : {m_BtnSmallBuyNow, m_BtnBuyNow}) enableIfPresent(button, enable && !m_productId.empty());
    m_waitingIcon.stop();
}
