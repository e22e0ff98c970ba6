/*
 * Runs the boost button of the game room and keeps its selection in step with the boost the server
 * has in use. A choice goes through selectItem(), which sends the request it needs and shows the
 * result before the answer comes; a refusal undoes it later. Count changes, spin notifications and
 * bag events lead to updateAllItems(), which drops a selected boost that no longer covers a spin
 * or asks for it again. setSelection() brings button, pop-up and glow in line with m_selectedItem
 * and sends nothing itself. Item 0 stands for no boost throughout.
 */
#include "modules/boost/PanelBoostMainNew.h"

#include <utility>

#include "modules/boost/BoostCounts.h"
#include "modules/boost/PanelBoostNew.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/item/HandlerItem.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelBoostMainNew, PanelParser>("PanelBoostMainNew");

PanelBoostMainNew::PanelBoostMainNew(IWindow* parent) : Panel(parent) { m_pInstance = this; }

PanelBoostMainNew::~PanelBoostMainNew() {
    // A newer panel may have taken over the pointer by now, and its registration must survive the
    // end of this one.
    if (m_pInstance == this) m_pInstance = nullptr;
}

bool PanelBoostMainNew::postAttachedFromXml() {
    const std::string button = "m_PanelBoostButton/m_BtnBoost/";
    bind(m_BtnBoost, "m_PanelBoostButton/m_BtnBoost");
    bind(m_BtnBoostArrow, "m_PanelBoostButton/m_BtnBoostArrow");
    bind(m_PicArrow, "m_PanelBoostButton/m_BtnBoostArrow/m_PicArrow");
    bind(m_PicBoostHint, "m_PanelBoostButton/m_PicBoostHint");
    bind(m_PanelSelBoost, button + "m_PanelSelBoost");
    bind(m_PicBoost, button + "m_PanelSelBoost/m_PicBoost");
    bind(m_LblSelectBoost, button + "m_LblSelectBoost");
    bind(m_LblBoostCount, button + "m_LblBoostCount");
    bind(m_LblBoostState, button + "m_LblBoostState");
    if (PanelBoostNew* popUp = nullptr; bind(popUp, "m_PanelBoost")) {
        m_PanelBoost = popUp;
        // Must be read before updateDownAndUpPos(), which moves the pop-up to its closed position.
        // adjustBoostLayer() needs the position from the layout.
        m_popUpPosition = popUp->getPosition();
        popUp->updateDownAndUpPos();
        popUp->registerEvent(PanelBoostNewEvent::SLIDE_STATE_CHANGE, this, &PanelBoostMainNew::onSlideStateChange);
        popUp->registerEvent(PanelBoostNewEvent::SELECT_ITEM, this, &PanelBoostMainNew::onSelectItem);
    }
    onClick(m_BtnBoost, &PanelBoostMainNew::onBoostButton);
    onClick(m_BtnBoostArrow, &PanelBoostMainNew::togglePanelBoost);
    initUi();
    listen();
    // The configuration and the bag may have arrived before listen() registered, in which case no
    // event would fill the panel. If the configuration is still missing, this does nothing and
    // ITEM_CFG_INIT does the work later.
    onItemsKnown();
    return true;
}

void PanelBoostMainNew::initUi() {
    setDisplayItem(0);
    setArrowUp(true);
}

void PanelBoostMainNew::listen() {
    using Self = PanelBoostMainNew;
    auto* items = HandlerItem::getInstance();
    items->registerEvent(HandlerItemEvent::ITEM_CFG_INIT, this, &Self::onItemsKnown);
    items->registerEvent(HandlerItemEvent::BAG_INIT, this, &Self::onItemsKnown);
    items->registerEvent(HandlerItemEvent::ADD_NEW_BOOST, this, &Self::updateAllItems);
    items->registerEvent(HandlerItemEvent::UPDATE_BOOST_COUNT, this, &Self::onBoostCount);
    items->registerEvent(HandlerItemEvent::USE_SPIN_ASS_ITEM_SUCCESS, this, &Self::onBoostUsed);
    items->registerEvent(HandlerItemEvent::USE_SPIN_ASS_ITEM_FAIL, this, &Self::onBoostRefused);
    items->registerEvent(HandlerItemEvent::USE_INS_EFFECT_ITEM_SUCCESS, this, &Self::onInstantEffect);
    items->registerEvent(HandlerItemEvent::USE_INS_EFFECT_ITEM_FAIL, this, &Self::onInstantEffect);
    items->registerEvent(HandlerItemEvent::CANCEL_BOOST, this, &Self::cancelBoost);
    items->registerEvent(HandlerItemEvent::CANCEL_BOOST_FAIL, this, &Self::onCancelRefused);
    items->registerEvent(HandlerItemEvent::RE_LOGIN_RESET_VIEW, this, &Self::reset);
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::BOOST_CONSUME_INFO, this, &Self::onSpinCosts);
}

void PanelBoostMainNew::adjustBoostLayer(IWindow* layer) {
    if (m_PanelBoost && layer) {
        addChild(m_PanelBoost.get());
        // Going back to the layout position first keeps repeated calls from adding up their
        // shifts. The open and closed positions are then measured anew from where the pop-up
        // stands in its layer.
        m_PanelBoost->setPosition(m_popUpPosition);
        CoordinateUtil::shiftLayer(m_PanelBoost.get(), layer);
        m_PanelBoost->updateDownAndUpPos();
    }
    if (!m_glow) m_glow = MovieClipParticle::create("movie_clips/ingame_sfx_1.xml");
    if (!m_glow) return;
    m_glow->setBlendFunc(BLEND_ADDITIVE);
    m_glow->bindToWindow(m_BtnBoost, EFFECT_CENTERED);
    m_glow->setVisible(m_isGlowing);
}

void PanelBoostMainNew::reset() {
    m_isSpinning = false;
    m_consumedCount = 0;
    setSelection(0);
    if (m_PanelBoost) m_PanelBoost->reset();
}

// ---- spins ----

void PanelBoostMainNew::spinReset() {
    closeBoostPanel();
    setSpinning(false);
}

void PanelBoostMainNew::setSpinning(bool spinning) {
    m_isSpinning = spinning;
    // The count belongs to a single spin, so both the beginning and the end of one clear it. The
    // refresh comes last because it reads both fields through getNumSpinAssItemsBeingUsed().
    m_consumedCount = 0;
    updateAllItems();
}

int PanelBoostMainNew::getNumSpinAssItemsBeingUsed(int itemId) const {
    return m_isSpinning && itemId == m_selectedItem ? m_consumedCount : 0;
}

Point PanelBoostMainNew::getBoostBtnScreenCenterPos() const {
    return m_BtnBoost ? m_BtnBoost->getScreenPositionCenter() : getScreenPositionCenter();
}

// ---- the selection ----

bool PanelBoostMainNew::selectItem(int itemId) {
    if (itemId == m_selectedItem) return false;
    auto* items = HandlerItem::getInstance();
    // Choosing a boost of which none is held sends no request and is accepted at once. Choosing 0
    // sends a cancel request just when the selected boost is the one in use; if its use is still
    // being requested, onBoostUsed() finds nothing selected and cancels it then. A request that
    // returns false leaves the selection as it was.
    const bool isAccepted = itemId != 0 ? BoostCounts::getHeld(itemId) <= 0 || items->requestUseSpinAssItem(itemId)
                                        : m_selectedItem != items->getSpinAssItemInUse() || items->requestCancelItem();
    if (isAccepted) setSelection(itemId);
    return isAccepted;
}

void PanelBoostMainNew::setSelection(int itemId) {
    m_selectedItem = itemId;
    setDisplayItem(itemId);
    if (m_PanelBoost) m_PanelBoost->selectItem(itemId);
    updateBoostState();
}

void PanelBoostMainNew::updateAllItems() {
    if (m_PanelBoost) m_PanelBoost->updateAllItems();
    if (m_selectedItem != 0) updateItem(m_selectedItem);
}

void PanelBoostMainNew::updateItem(int itemId) {
    // With a cost of 3 and a shown count of 2 the selection falls to 0. Otherwise the server is
    // asked again where needed, which may also clear the selection, so the member and not the
    // argument is passed on below.
    if (itemId == m_selectedItem && BoostCounts::getShown(itemId) < BoostCounts::getSpinCost(itemId)) {
        m_selectedItem = 0;
    } else {
        useSelectItemIfNotUsedByServer();
    }
    if (m_PanelBoost) m_PanelBoost->updateItem(itemId);
    setSelection(m_selectedItem);
}

// Free spins take no boost. The one that won them stays on the button until the reels have shown it.
void PanelBoostMainNew::useSelectItemIfNotUsedByServer() {
    auto* items = HandlerItem::getInstance();
    if (m_selectedItem == 0 || m_selectedItem == items->getSpinAssItemInUse()) return;
    if (!BoostCounts::holdsEnough(m_selectedItem)) return;
    // With free spins left no request goes out. If this spin has already taken, say, 1 of the
    // boost, the selection stays, and a later update drops it once setSpinning() has cleared that
    // count.
    if (HandlerTheme::getInstance()->getFreeCount() <= 0) {
        items->requestUseSpinAssItem(m_selectedItem);
    } else if (getNumSpinAssItemsBeingUsed(m_selectedItem) <= 0) {
        setSelection(0);
    }
}

// Spins would use it up unseen.
void PanelBoostMainNew::cancelUnselectedBoost() {
    if (m_selectedItem == 0) HandlerItem::getInstance()->requestCancelItem();
}

// ---- what it shows ----

void PanelBoostMainNew::setDisplayItem(int itemId) {
    const bool hasItem = itemId != 0;
    showIfPresent(m_PanelSelBoost, hasItem);
    showIfPresent(m_LblBoostCount, hasItem);
    showIfPresent(m_LblBoostState, hasItem);
    showIfPresent(m_LblSelectBoost, !hasItem);
    showIfPresent(m_PicBoostHint, !hasItem);
    if (m_BtnBoost) m_BtnBoost->setBgStyle(hasItem ? "ngs_slots_ingame_boosts_btn2" : "ngs_slots_ingame_boosts_btn4");
    if (m_BtnBoostArrow)
        m_BtnBoostArrow->setBgStyle(hasItem ? "ngs_slots_ingame_boosts_btn1" : "ngs_slots_ingame_boosts_btn3");
    if (!hasItem) return;
    if (m_PicBoost) m_PicBoost->setPieceInfo(HandlerItem::getInstance()->getItemPicID(itemId));
    setTextIfPresent(m_LblBoostCount, std::to_string(BoostCounts::getShown(itemId)));
    setTextIfPresent(m_LblBoostState, locateGetTranslation("Cancel"));
}

void PanelBoostMainNew::updateBoostState() {
    const auto* items = HandlerItem::getInstance();
    // A selection alone does not glow: the server must have the same boost in use, and it must
    // have taken effect.
    playBoostMc(m_selectedItem != 0 && items->hasBoostTakenEffect() && m_selectedItem == items->getSpinAssItemInUse());
}

void PanelBoostMainNew::playBoostMc(bool play) {
    // Without a glow the test stops before the exchange, so m_isGlowing stays false and a later
    // update can still start the effect. With one, an unchanged state returns here and the running
    // clip is not started over.
    if (!m_glow || std::exchange(m_isGlowing, play) == play) return;
    m_glow->setVisible(play);
    play ? m_glow->play(0, true) : m_glow->stop();
}

void PanelBoostMainNew::setArrowUp(bool up) {
    if (m_PicArrow) m_PicArrow->setPieceInfo(up ? "slots_ingame_boosts_picture1_u" : "slots_ingame_boosts_picture1_d");
}

// ---- the buttons and the pop-up ----

void PanelBoostMainNew::enableButtons(bool enabled) {
    enableIfPresent(m_BtnBoost, enabled);
    enableIfPresent(m_BtnBoostArrow, enabled);
    if (!enabled) closeBoostPanel();
}

void PanelBoostMainNew::onBoostButton() {
    // A press on the button first gives up the current boost, then opens or closes the list. The
    // arrow leaves the selection alone.
    selectItem(0);
    togglePanelBoost();
}

void PanelBoostMainNew::togglePanelBoost() {
    if (!m_PanelBoost) return;
    m_PanelBoost->isOpenOrOpening() ? m_PanelBoost->close(true) : m_PanelBoost->open(true);
}

void PanelBoostMainNew::closeBoostPanel() {
    if (m_PanelBoost) m_PanelBoost->close(true);
}

void PanelBoostMainNew::onSlideStateChange() { setArrowUp(!m_PanelBoost->isOpenOrOpening()); }

void PanelBoostMainNew::onSelectItem(PanelBoostNewEvent& event) {
    // PanelBoostNew sends 0 when the boost already selected is pressed; that just closes the
    // pop-up and keeps the selection.
    if (event.itemId != 0 && BoostCounts::holdsEnough(event.itemId)) selectItem(event.itemId);
    closeBoostPanel();
}

// ---- what the server says ----

void PanelBoostMainNew::onItemsKnown() {
    if (HandlerItem::getInstance()->isItemConfigReceived()) updateAllItems();
}

void PanelBoostMainNew::onBoostCount(HandlerItemEvent& event) {
    // A change of -2 during a spin records 2 as used by it. It has to be stored before the
    // refresh, which may otherwise drop the boost during free spins.
    if (m_isSpinning && event.itemId == m_selectedItem && event.change < 0) m_consumedCount = -event.change;
    onItemsKnown();
}

void PanelBoostMainNew::onBoostUsed() {
    updateBoostState();
    // The player may have dropped the boost while the request was under way, so a success can
    // arrive with nothing selected.
    cancelUnselectedBoost();
}

void PanelBoostMainNew::onBoostRefused(HandlerItemEvent& event) {
    // If another boost has been chosen since, the late refusal of the earlier one must not clear
    // it.
    if (event.itemId == m_selectedItem) setSelection(0);
    cancelUnselectedBoost();
}

void PanelBoostMainNew::onInstantEffect(HandlerItemEvent& event) {
    const std::string& name = HandlerItem::getInstance()->getItemConfig().getItemName(event.itemId);
    MsgBoxCommon::getInstance()->showNotice(event.getId() == HandlerItemEvent::USE_INS_EFFECT_ITEM_SUCCESS
                                                ? formatTranslated("You have successfuly used [%s].", name)
                                                : formatTranslated("You failed to use [%s].", name));
}

void PanelBoostMainNew::cancelBoost() {
    // The selection may have moved on to another boost while the old one was being cancelled, so
    // that one is requested now.
    useSelectItemIfNotUsedByServer();
    updateBoostState();
}

// Takes the item named by the event back as the selection, since selectItem(0) had cleared it
// before the answer.
void PanelBoostMainNew::onCancelRefused(HandlerItemEvent& event) { setSelection(event.itemId); }

// Another theme is entered, where a spin may take more.
void PanelBoostMainNew::onSpinCosts() {
    // The selection must be 0 before cancelUnselectedBoost(), which does nothing while a boost is
    // selected.
    setSelection(0);
    cancelUnselectedBoost();
    updateAllItems();
}
