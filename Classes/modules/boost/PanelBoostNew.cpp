/*
 * Lists the boosts in a fixed set of toggles and slides the list in and out. A press does not
 * change the selection here: onToggle() sends SELECT_ITEM, and the owner answers through
 * selectItem(), which moves the check mark. Instant-effect items skip that path and are requested
 * directly, and a boost that costs more than one per spin may first need a confirmation. For the
 * sliding, m_slideState holds the direction or end state while m_slide tells whether a slide is
 * still running, so the two must be read together.
 */
#include "modules/boost/PanelBoostNew.h"

#include <cmath>
#include <utility>

#include "modules/boost/BoostCounts.h"
#include "modules/boost/TgbBoostItem.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/item/HandlerItem.h"
#include "modules/mall/PanelMall.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelBoostNew, PanelParser>("PanelBoostNew");

namespace {

constexpr int BOOST_PLACES = 9;
constexpr float SLIDE_SPEED = 500;
constexpr float AS_GOOD_AS_THERE = 5;
constexpr auto SETTING_ASK_FIRST = GameSettingMgrEvent::SETTING_NOTIFY_USE_MORE_THAN_ONE_BOOST;

}  // namespace

bool PanelBoostNew::postAttachedFromXml() {
    Button* buyMore = nullptr;
    bind(buyMore, "m_BtnBuyMore");
    onClick(buyMore, &PanelBoostNew::onBuyMore);
    for (int i = 0; i < BOOST_PLACES; ++i) {
        TgbBoostItem* toggle = nullptr;
        // A place missing from the layout is skipped, so m_toggles holds no null and the other
        // methods need no check.
        if (!bind(toggle, formatText("m_PanelBg/m_TgbBoostItem%d", i))) continue;
        toggle->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &PanelBoostNew::onToggle);
        m_toggles.push_back(toggle);
    }
    return true;
}

void PanelBoostNew::reset() {
    // Goes before jumpClosed() so that a slide under way can neither move the panel afterwards nor
    // report its end.
    dropSlide();
    jumpClosed();
    m_selectedItem = 0;
    clearAllItems();
    correctToggleBtnStates();
}

// ---- the boosts ----

void PanelBoostNew::selectItem(int itemId) {
    m_selectedItem = itemId;
    correctToggleBtnStates();
}

void PanelBoostNew::updateAllItems() {
    const auto* items = HandlerItem::getInstance();
    const ItemConfig& config = items->getItemConfig();
    auto toggle = m_toggles.begin();
    for (const int itemId : config.getSupportedItems()) {
        const bool isListed = config.isPersisDisplayItem(itemId) || BoostCounts::getShown(itemId) > 0;
        // The toggles fill in the order of the configuration, without gaps. With nine toggles and
        // six listed boosts, the last three are emptied below; listed boosts beyond the last
        // toggle are left out.
        if (toggle != m_toggles.end() && items->isBoostItem(itemId) && isListed) (*toggle++)->setItemId(itemId);
    }
    for (; toggle != m_toggles.end(); ++toggle) (*toggle)->setItemId(0);
    correctToggleBtnStates();
}

void PanelBoostNew::updateItem(int itemId) {
    for (TgbBoostItem* toggle : m_toggles) {
        if (toggle->getItemId() == itemId) toggle->updateItem();
    }
}

void PanelBoostNew::clearAllItems() {
    for (TgbBoostItem* toggle : m_toggles) toggle->setItemId(0);
}

void PanelBoostNew::correctToggleBtnStates() {
    for (TgbBoostItem* toggle : m_toggles) {
        // The test for 0 matters when nothing is selected: an empty place would otherwise match
        // m_selectedItem and appear checked.
        toggle->setChecked(toggle->getItemId() != 0 && toggle->getItemId() == m_selectedItem, false);
    }
}

void PanelBoostNew::onToggle(ButtonEvent& event) {
    const int itemId = static_cast<TgbBoostItem*>(event.getEventDispatcher())->getItemId();
    const int cost = BoostCounts::getSpinCost(itemId);
    auto* items = HandlerItem::getInstance();
    // The press has already checked the toggle, so this puts the marks back to m_selectedItem
    // until the owner confirms a new choice.
    correctToggleBtnStates();
    if (itemId == m_selectedItem) {
        dispatchEvent(PanelBoostNewEvent(PanelBoostNewEvent::SELECT_ITEM, 0));
    } else if (cost > 1 && GameSettingMgr::getInstance()->getBool(SETTING_ASK_FIRST)) {
        // The box answers later through onConfirmation(), so the item is remembered here. A cost
        // of 3 asks first, a cost of 1 goes straight on.
        m_itemToConfirm = itemId;
        auto* box = MsgBoxCommon::getInstance();
        box->setupUi(formatTranslated("Spins in this machine will use up %d Boosts. Continue?", cost),
                     locateGetTranslation("Notice"),
                     MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO | MsgBoxCommon::FLAG_CHECK_BOX);
        box->show(this, &PanelBoostNew::onConfirmation);
    } else if (!items->getItemConfig().isInstantEffectItem(itemId)) {
        dispatchEvent(PanelBoostNewEvent(PanelBoostNewEvent::SELECT_ITEM, itemId));
    } else if (BoostCounts::getHeld(itemId) > 0) {
        items->requestUseInstantEffectItem(itemId);
        close(true);
    }
}

void PanelBoostNew::onConfirmation(MsgBoxEvent& event) {
    const int itemId = std::exchange(m_itemToConfirm, 0);
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) {
        // The check box counts just together with Yes; after No the question comes again next
        // time.
        if (MsgBoxCommon::getInstance()->isChecked()) GameSettingMgr::getInstance()->setBool(SETTING_ASK_FIRST, false);
        auto* items = HandlerItem::getInstance();
        if (!items->getItemConfig().isInstantEffectItem(itemId)) {
            dispatchEvent(PanelBoostNewEvent(PanelBoostNewEvent::SELECT_ITEM, itemId));
        } else if (BoostCounts::holdsEnough(itemId)) {
            items->requestUseInstantEffectItem(itemId);
        }
    }
    // Closes after No as well. If a SELECT_ITEM listener has already started the slide down,
    // close() returns early and lets it run.
    close(true);
}

void PanelBoostNew::onBuyMore() {
    PanelMall::getInstance()->openAllProductsPage();
    close(true);
}

// ---- sliding ----

void PanelBoostNew::updateDownAndUpPos() {
    dropSlide();
    // The panel must stand at its open position when this is called. An open y of 400 and a height
    // of 200 give a closed y of 600.
    m_upPosition = getPosition();
    m_downPosition = m_upPosition + Point{0, getSize().height};
    jumpClosed();
}

void PanelBoostNew::open(bool animated) {
    // A slide up that was aborted leaves SS_SLIDING_UP without m_slide, and then opening starts
    // again. An open without animation cuts a running slide short and jumps.
    if (m_slideState == SS_OPEN || (m_slideState == SS_SLIDING_UP && m_slide && animated)) return;
    stopSliding();
    animated ? slideUp() : jumpOpen();
}

void PanelBoostNew::close(bool animated) {
    if (m_slideState == SS_SLIDING_DOWN && m_slide && animated) return;
    // Read before stopSliding(), whose abort handler may change the state. A closed panel is
    // simply put in place, because slideDown() could make it visible again.
    const bool wasClosed = m_slideState == SS_CLOSED;
    stopSliding();
    (animated && !wasClosed) ? slideDown() : jumpClosed();
}

void PanelBoostNew::slideUp() {
    if (std::abs(getPosition().y - m_upPosition.y) <= AS_GOOD_AS_THERE) return jumpOpen();
    startSlide(m_upPosition, TweenUtil::EASE_OUT);
    setSlideState(SS_SLIDING_UP);
}

void PanelBoostNew::slideDown() {
    if (std::abs(getPosition().y - m_downPosition.y) < AS_GOOD_AS_THERE) return jumpClosed();
    startSlide(m_downPosition, TweenUtil::EASE_IN);
    setSlideState(SS_SLIDING_DOWN);
}

void PanelBoostNew::startSlide(const Point& to, TweenUtil::EASE_TYPE ease) {
    setVisible(true);
    // The time follows from the distance left, so the speed is the same from halfway: 250 units
    // take 0.5 seconds.
    m_slide = new ActionMoveTo(this, getPosition(), to, std::abs(to.y - getPosition().y) / SLIDE_SPEED);
    m_slide->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, ease);
    m_slide->setActionFlag(IAction::ACTION_FLAG_PERSISTENT, true);
    m_slide->registerEvent(ActionEvent::ACTION_STOPPED, this, &PanelBoostNew::onSlideStopped);
    m_slide->registerEvent(ActionEvent::ACTION_ABORTED, this, &PanelBoostNew::onSlideAborted);
    ActionMgr::getInstance()->runAction(m_slide.get(), true);
}

void PanelBoostNew::stopSliding() {
    if (m_slide) ActionMgr::getInstance()->removeAction(m_slide.get());
    m_slide = nullptr;
}

void PanelBoostNew::dropSlide() {
    // Unregistering comes first, since onSlideAborted() would jump a closing panel open.
    if (m_slide) m_slide->unregisterEvent(this);
    stopSliding();
}

// Down there it is hidden, because the spin bar lets a little shine through.
void PanelBoostNew::onSlideStopped() {
    // Clearing m_slide marks the slide as over. After sliding down the state stays
    // SS_SLIDING_DOWN, and open() and close() tell from the null pointer that nothing is moving.
    m_slide = nullptr;
    if (m_slideState == SS_SLIDING_UP) return jumpOpen();
    setVisible(false);
}

void PanelBoostNew::onSlideAborted() {
    m_slide = nullptr;
    if (m_slideState == SS_SLIDING_DOWN) jumpOpen();
}

void PanelBoostNew::jumpOpen() {
    setPosition(m_upPosition);
    setVisible(true);
    setSlideState(SS_OPEN);
}

void PanelBoostNew::jumpClosed() {
    setPosition(m_downPosition);
    setVisible(false);
    setSlideState(SS_CLOSED);
}

void PanelBoostNew::setSlideState(SLIDE_STATE state) {
    // The new state is stored before the event goes out, so a listener that calls
    // isOpenOrOpening() gets the new answer. Setting the same state again sends nothing.
    if (std::exchange(m_slideState, state) != state)
        dispatchEvent(PanelBoostNewEvent(PanelBoostNewEvent::SLIDE_STATE_CHANGE));
}
