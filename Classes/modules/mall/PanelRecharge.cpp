/*
 * Sells packs of one type for money and shows how far the player is towards his next star rank.
 * Call init once with the pack type before the page is shown. Each showing asks for the packs and
 * spins until they arrive; then the cards are filled, promotions laid out and one card chosen. The
 * choice is remembered by product id, because the cards are filled again whenever packs or star
 * points change. Buying and restoring each disable their button for a while and pass the request
 * to the recharge handler.
 */
#include "modules/mall/PanelRecharge.h"

#include <algorithm>
#include <utility>

#include "messages/HostBillingMessages.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxMgr.h"
#include "modules/star/HandlerStar.h"
#include "platform/ISystemUtil.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelRecharge, PanelParser>("PanelRecharge");

namespace {

// A missing window counts as an edge at 0.
float getRightEdge(const IWindow* window) { return window ? window->getPosition().x + window->getSize().width : 0; }

}  // namespace

PanelRecharge::PanelRecharge(IWindow* parent)
    : SubPagePanel(parent), m_spinnerActionId(ActionMgr::getInstance()->genId()) {}

// The spinner loops without an end of its own and turns a picture of this panel, so it must be
// stopped before the panel goes.
PanelRecharge::~PanelRecharge() { ActionMgr::getInstance()->removeActionById(m_spinnerActionId); }

bool PanelRecharge::postAttachedFromXml() {
    Button* buffHelp = nullptr;
    Button* freeCoins = nullptr;
    bind(m_BtnRestore, "m_Panel1/m_BtnRestore");
    bind(m_LbStar, "m_Panel1/m_LbStar");
    bind(m_PicStarNow, "m_Panel1/m_PicStarNow");
    bind(m_PicStarNext, "m_Panel1/m_PicStarNext");
    bind(m_Progress, "m_Panel1/m_Progress");
    bind(m_LbProgress, "m_Panel1/m_Progress/m_LbProgress");
    bind(m_LblComingSoon, "m_Panel1/m_LblComingSoon");
    bind(m_Panel2, "m_Panel1/m_Panel2");
    bind(m_PanelExpBffBg, "m_Panel1/m_Panel2/m_PanelExpBffBg");
    bind(m_PanelFreeCashBg, "m_Panel1/m_Panel2/m_PanelFreeCashBg");
    bind(m_PanelBuffTips, "m_Panel1/m_Panel2/m_PanelBuffTips");
    bind(buffHelp, "m_Panel1/m_Panel2/m_BtnBuffHelp");
    bind(m_BtnBuy, "m_Panel1/m_BtnBuy");
    bind(m_LbBenefitsPrompt, "m_Panel1/m_LbBenefitsPrompt");
    bind(m_LbBenefits, "m_Panel1/m_LbBenefits");
    bind(freeCoins, "m_Panel1/m_BtnFreeCoins");
    bind(m_PicLoading, "m_PicLoading");
    m_cards.bind(this, "m_Panel1/m_Panel2/m_SCBuy", "m_PanelBuyTemplate", "m_Panel1/m_Panel2/m_pSB");
    m_cards.scrollByCells();
    showIfPresent(m_PanelBuffTips, false);
    showIfPresent(freeCoins, SHOW_OFFER);
    onClick(m_BtnRestore, &PanelRecharge::onRestore);
    onClick(buffHelp, &PanelRecharge::onBuffHelp);
    onClick(m_BtnBuy, &PanelRecharge::onBuy);
    onClick(freeCoins, &PanelRecharge::onFreeCoins);
    return true;
}

void PanelRecharge::init(const std::string& packType) {
    m_packType = packType;
    m_isLoading = true;
    // Shows the rank at once if it is already known; otherwise the event registered below brings
    // it.
    showRank();
    auto* star = HandlerStar::getInstance();
    star->registerEvent(HandlerStarEvent::STAR_RANK_INFO, this, &PanelRecharge::showRank);
    star->registerEvent(HandlerStarEvent::STAR_EXP_UPDATE, this, &PanelRecharge::onStarExpUpdate);
    auto* recharge = HandlerRecharge::getInstance();
    recharge->registerEvent(HandlerRechargeEvent::RECEIVE_RECHARGE_ORDER_INFO, this, &PanelRecharge::onPacksReceived);
    recharge->registerEvent(HandlerRechargeEvent::UPDATE_RESTORE_STATE, this, &PanelRecharge::updateRestoreState);
}

void PanelRecharge::onPageShow() {
    m_isLoading = true;
    // Each showing starts from the suggested pack, not from what was clicked last time.
    m_chosenProduct.clear();
    showSpinner(true);
    m_buffTip.hide();
    if (m_timer == 0)
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelRecharge::onSecond, 1.0f);
    // Asked for last, so that an answer finds the loading state already set and can clear it.
    HandlerRecharge::getInstance()->loadProductionList();
}

void PanelRecharge::onPageHide() { TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0)); }

void PanelRecharge::showSpinner(bool spins) {
    // The whole page takes no input while it waits.
    setEnable(!spins);
    showIfPresent(m_PicLoading, spins);
    auto* actions = ActionMgr::getInstance();
    // Removes the old loop first, so calling this twice with true does not leave two spinners on
    // the picture.
    actions->removeActionById(m_spinnerActionId);
    if (spins)
        actions->runAction(new ActionLoop(new ActionRotateBy(m_PicLoading, 6.28f, 2), -1, m_spinnerActionId), true);
}

// ---- the star rank ----

void PanelRecharge::onStarExpUpdate() {
    showRank();
    showPacks();
}

void PanelRecharge::showRank() {
    const auto* star = HandlerStar::getInstance();
    // Until the rank is known, the labels keep what they have.
    if (!star->isRankInfoInitialized()) return;
    const int rank = std::max(star->getStarRank(), 0);
    // Capped at the top rank. Rank 2, if below the top, aims at 3 and shows pictures 2 and 3; the
    // top rank aims at itself and shows the last two pictures.
    const int next = std::min(rank, StarDefine::MAX_RANK - 1) + 1;
    const int goal = star->getTotalExpOfRank(next);
    // At the top rank the points are set to the goal, so the bar is full whatever the real total
    // is.
    const int points = rank < StarDefine::MAX_RANK ? star->getStarExp() : goal;
    setTextIfPresent(m_LbStar, formatTranslated("STAR %u", rank));
    setTextIfPresent(m_LbProgress, formatTranslated("%d/%d STAR Points", points, goal));
    if (m_Progress) m_Progress->setProgress(points, goal);
    if (m_PicStarNow) m_PicStarNow->setPieceInfo(StarDefine::getRankPicId(next - 1));
    if (m_PicStarNext) m_PicStarNext->setPieceInfo(StarDefine::getRankPicId(next));
}

// ---- the packs ----

void PanelRecharge::onPacksReceived() {
    // Cleared before showPacks, which uses it to tell an empty answer from one still awaited and
    // to stop the spinner.
    m_isLoading = false;
    showPacks();
}

void PanelRecharge::showPacks() {
    const HandlerRecharge::Packs packs = HandlerRecharge::getInstance()->getRechargeOrderInfoByPcType(m_packType);
    m_cards.fill(packs.size(), [&](PictureRechargeInfoCard& card, int index) {
        card.setId(packs[index].productId);
        card.setRechargeOrderInfo(packs[index], m_packType);
        card.setIndex(index);
        // All cards start unchecked; choosePack then checks one. A reused card would otherwise
        // keep its old mark.
        card.setChecked(false);
        card.registerEvent(RechargeInfoCardEvent::RECHARGE_BUTTON_CLICKED, this, &PanelRecharge::onCardClicked);
    });
    // Goes through the filled cards, so it has to follow the fill.
    showPromotions();
    showIfPresent(m_Panel2, !packs.empty());
    showIfPresent(m_BtnBuy, !packs.empty());
    showIfPresent(m_LbBenefitsPrompt, !packs.empty());
    // An empty list means that nothing is for sale only once the answer is in.
    showIfPresent(m_LblComingSoon, packs.empty() && !m_isLoading);
    choosePack(packs);
    // Star points may change while the packs are still loading; the spinner then goes on.
    if (!m_isLoading) showSpinner(false);
}

// One may begin or end while he reads the list, and he pays for what it shows.
void PanelRecharge::showPromotions() {
    const auto* recharge = HandlerRecharge::getInstance();
    bool givesGems = false;
    for (int i = 0; i < m_cards.getCount(); ++i) {
        // A single pack that gives free gems is enough to show the gem column for all of them, so
        // every card is asked before any is laid out.
        givesGems |= recharge->getPromotionFreeCash(m_cards.getCell(i).getProductId()) > 0;
    }
    // Without the gem column the prices move by the distance between the two right edges: 300 and
    // 420 give an offset of -120.
    const float priceOffset = givesGems ? 0 : getRightEdge(m_PanelExpBffBg) - getRightEdge(m_PanelFreeCashBg);
    for (int i = 0; i < m_cards.getCount(); ++i) {
        m_cards.getCell(i).showPromotions();
        m_cards.getCell(i).setRightMostPartOffset(priceOffset);
    }
    showIfPresent(m_PanelFreeCashBg, givesGems);
}

// The list is also made anew while he reads it. What he has chosen stays, or he would buy another one.
void PanelRecharge::choosePack(const HandlerRecharge::Packs& packs) {
    constexpr int USUAL_CHOICE = 3;
    // Searched by product id, since the same pack may stand at another place in a new list.
    const auto chosen = std::ranges::find(packs, m_chosenProduct, &HandlerRecharge::RECHARGE_ORDER_INFO_tag::productId);
    m_chosenCard = chosen != packs.end() ? static_cast<int>(chosen - packs.begin())
                                         : HandlerRecharge::getInstance()->getSelectedOrderIndexByPcType(m_packType);
    // The choice falls back step by step: the clicked pack, the handler's suggestion, the fourth
    // card, the first. With two packs and no valid suggestion it is card 0; with none, index 0 is
    // no card either and the method ends below.
    if (!isCard(m_chosenCard)) m_chosenCard = isCard(USUAL_CHOICE) ? USUAL_CHOICE : 0;
    showIfPresent(m_LbBenefits, isCard(m_chosenCard));
    if (!isCard(m_chosenCard)) return;
    m_cards.getCell(m_chosenCard).setChecked(true);
    setTextIfPresent(m_LbBenefits, formatTranslated("%s STAR Point", getChosenCreditRate()));
    m_cards.getContainer()->showSelectedChild(m_chosenCard);
}

void PanelRecharge::onCardClicked(RechargeInfoCardEvent& event) {
    if (!isCard(event.index) || !isCard(m_chosenCard)) return;
    // Unchecked before the new one is checked, so clicking the chosen card again leaves it
    // checked.
    m_cards.getCell(m_chosenCard).setChecked(false);
    m_chosenCard = event.index;
    m_cards.getCell(m_chosenCard).setChecked(true);
    // Set by a click alone. A suggested pack is not remembered, so a new list may suggest another.
    m_chosenProduct = m_cards.getCell(m_chosenCard).getProductId();
    setTextIfPresent(m_LbBenefits, formatTranslated("%s STAR Points with every order", getChosenCreditRate()));
}

std::string PanelRecharge::getChosenCreditRate() const {
    // Callers make sure first that m_chosenCard is a card.
    return CoinsUtil::formatMoney(m_cards.getCell(m_chosenCard).getCreditRate(), 0);
}

// ---- buttons ----

void PanelRecharge::onBuy() {
    constexpr float REST_SECONDS = 3;
    if (!isCard(m_chosenCard)) return;
    // Disabled before the request goes out, so a double click cannot order twice. The button
    // returns after three seconds, whether or not an answer has come.
    m_BtnBuy->setEnable(false);
    UiSystem::getInstance()->scheduleUpdateOnce(REST_SECONDS, this, &PanelRecharge::enableBuy);
    HandlerRecharge::getInstance()->requestBilling(m_cards.getCell(m_chosenCard).getProductId());
}

void PanelRecharge::enableBuy(SystemEvent& /*event*/) { m_BtnBuy->setEnable(true); }

// The same button opens the tip and closes it.
void PanelRecharge::onBuffHelp() { m_buffTip.isShown() ? m_buffTip.hide() : m_buffTip.show(m_PanelBuffTips); }

void PanelRecharge::onFreeCoins() { HandlerMise::getInstance()->getOfferState(); }

void PanelRecharge::onRestore() {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation(
                     "Have you made a purchase in the game that does not show up? Try restoring In-App purchases."),
                 locateGetTranslation("Restore purchases"), MsgBoxCommon::FLAG_OK_CLOSE, MsgBoxCommon::STR_YES,
                 locateGetTranslation("Restore"));
    MsgBoxMgr::getInstance()->addShowMsgBox(box, this, &PanelRecharge::onRestoreAnswered);
}

void PanelRecharge::onRestoreAnswered(MsgBoxEvent& event) {
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) return;
    // Marks the next restore state as asked for by the player; updateRestoreState ignores one that
    // comes unasked.
    m_isRestoreAsked = true;
    m_BtnRestore->setEnable(false);
    UiSystem::getInstance()->scheduleUpdateOnce(RESTORE_TIME_INTERVAL, this, &PanelRecharge::enableRestore);
    HandlerRecharge::getInstance()->getRestoreState();
}

void PanelRecharge::enableRestore(SystemEvent& /*event*/) { m_BtnRestore->setEnable(true); }

void PanelRecharge::updateRestoreState(HandlerRechargeEvent& event) {
    constexpr int OPEN = 1;
    // The mark is cleared by the first answer, whatever it says, so one request leads to at most
    // one restore message.
    if (!std::exchange(m_isRestoreAsked, false) || event.restoreState != OPEN) return;
    MsgRestore restore;
    ISystemUtil::getInstance()->sendLocalMessage(&restore);
}
