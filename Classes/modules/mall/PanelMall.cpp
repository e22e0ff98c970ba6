/*
 * Runs the shop window: it binds the controls from the layout, switches between the product, star
 * benefit and recharge pages, and shows the player's money. openPage is the way in; it brings up
 * the shop's scene and then selects the page. m_currentPage and m_isShowing are shared by all that
 * follows: a page is told that it appears or goes only while the window is on screen, and entering
 * or leaving the screen tells the current one. Answers from the mall handler arrive as events, and
 * their content is read from the handler.
 */
#include "modules/mall/PanelMall.h"

#include "custom_controls/PictureBg.h"
#include "messages/HostBillingMessages.h"
#include "modules/item/HandlerItem.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mall/PanelProductEntry.h"
#include "modules/mall/PanelProductList.h"
#include "modules/mall/PanelRecharge.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "platform/ISystemUtil.h"
#include "ui/Actions.h"
#include "ui/controls/TabBar.h"
#include "ui/controls/ToggleButton.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

namespace {

constexpr PictureBg::Tint BACKGROUND_TINT{0.02f, -0.335f, -0.305f};
constexpr int NO_TAB = -1;

// A result code that isn't listed is reported as a system error, so the player gets a message in
// any case.
std::string describePurchase(const HandlerMall::BUY_RECORD_tag& record) {
    switch (record.result) {
        case HandlerMall::BR_BOUGHT:
            return formatTranslated(
                "Congratulations! You bought %d %s! Your items were added to the Select Boost menu.", record.itemCount,
                HandlerItem::getInstance()->getItemConfig().getItemName(record.itemId));
        case HandlerMall::BR_OFF_SALE:
            return locateGetTranslation("Sorry, this product has been off sale now!");
        case HandlerMall::BR_NOT_ENOUGH_COINS:
            return locateGetTranslation("Sorry, you don't have enough coins to buy this product!");
        case HandlerMall::BR_NOT_ENOUGH_CASH:
            return locateGetTranslation("Sorry, you don't have enough gems to buy this product!");
        default:
            return locateGetTranslation("Sorry, the purchase failed due to system error!");
    }
}

}  // namespace

// Its scene owns it.
PanelMall* PanelMall::getInstance() {
    // Checked at each call: once the pointer has become null, a new panel is made. Fetch the panel
    // anew instead of keeping the result.
    static LivePtr<PanelMall> mall;
    if (!mall) mall = new PanelMall;
    return mall.get();
}

// One id for the whole life of the panel, so that a running slide of the support button can be
// found and removed.
PanelMall::PanelMall() : m_liveSupportActionId(ActionMgr::getInstance()->genId()) {}

// The entries in the pool are shared through static functions and would otherwise outlive the
// panel.
PanelMall::~PanelMall() { PanelProductEntry::clearPool(); }

bool PanelMall::initialize() {
    // Has to be known before the layout is attached, because bindTabs chooses the tab bar by it.
    m_hasBilling = ISystemUtil::getInstance()->isInAppPurchaseSupported();
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/mall.xml", this);
}

bool PanelMall::postAttachedFromXml() {
    Panel* shade = nullptr;
    Button* closeButton = nullptr;
    bind(shade, "m_PanelShade");
    bind(closeButton, "m_BtnClose");
    bind(m_PanelCoins, "m_PanelShade/m_PanelCoins");
    bind(m_LblCoins, "m_PanelShade/m_PanelCoins/m_LblCoins");
    bind(m_PanelCash, "m_PanelShade/m_PanelCash");
    bind(m_LblCash, "m_PanelShade/m_PanelCash/m_LblCash");
    // The place given by the layout is remembered before any slide moves the button; both ends of
    // the slide are measured from it.
    if (bind(m_BtnLiveSupport, "m_BtnLiveSupport")) m_liveSupportPosition = m_BtnLiveSupport->getPosition();
    if (bind(m_PicBgLeft, "m_PicBgLeft") && bind(m_PicBgRight, "m_PicBgRight")) {
        m_PicBgLeft->setBgStyle("null");
        m_PicBgRight->setBgStyle("null");
        // The right half shows the same piece as the left one, mirrored from side to side, so the
        // two have to be bound together.
        m_PicBgRight->setFlipXY(true, false);
        m_PicBgRight->setPieceInfo(m_PicBgLeft->getPieceInfo());
    }
    bindPages();
    bindTabs();
    onClick(closeButton, &PanelMall::close);
    onClick(m_BtnLiveSupport, &PanelMall::onLiveSupport);

    auto* mall = HandlerMall::getInstance();
    mall->registerEvent(HandlerMallEvent::PRODUCT_LIST_UPDATE, this, &PanelMall::onProductListUpdate);
    mall->registerEvent(HandlerMallEvent::PRODUCT_BUY_RET, this, &PanelMall::onProductBuyRet);
    auto* role = HandlerRole::getInstance();
    role->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &PanelMall::showMoney);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_UPDATE, this, &PanelMall::showMoney);
    role->registerEvent(HandlerRoleEvent::ROLE_INFO_COINS_UPDATE, this, &PanelMall::showMoney);
    // The events report only changes from now on, so the present amounts are filled in once by
    // hand.
    showMoney();
    CoordinateUtil::centerWindow(this);
    return true;
}

void PanelMall::bindPages() {
    bind(m_pages[PAGE_HOT_PRODUCTS], "m_HotProductList");
    bind(m_pages[PAGE_ALL_PRODUCTS], "m_AllProductList");
    bind(m_pages[PAGE_STAR_BENEFITS], "m_PanelStarBenefit");
    // Bound through pointers of their own type, since init belongs to PanelRecharge while the
    // array holds the base class. A page that the layout lacks stays null, and the users of the
    // array allow for that.
    PanelRecharge* coins = nullptr;
    PanelRecharge* cash = nullptr;
    if (bind(coins, "m_PanelCoinsRecharge")) coins->init(HandlerRecharge::PC_TYPE_COIN);
    if (bind(cash, "m_PanelCashRecharge")) cash->init(HandlerRecharge::PC_TYPE_CASH);
    m_pages[PAGE_COINS] = coins;
    m_pages[PAGE_CASH] = cash;
    for (SubPagePanel* page : m_pages) showIfPresent(page, false);
}

void PanelMall::bindTabs() {
    // The layout has two tab bars and one of them is used. With billing, m_tabs takes m_TabBar and
    // the other lands in the local pointer and is hidden; without billing it is the other way
    // round.
    TabBar* unused = nullptr;
    bind(m_hasBilling ? m_tabs : unused, "m_TabBar");
    bind(m_hasBilling ? unused : m_tabs, "m_TabBarNoRecharge");
    showIfPresent(unused, false);
    if (m_tabs) {
        m_tabs->setVisible(true);
        // Set before the listener is registered, so clearing the selection can't reach
        // onTabChanged.
        m_tabs->setSelectedIndex(NO_TAB);
        m_tabs->registerEvent(TabBarEvent::TAB_CHANGED, this, &PanelMall::onTabChanged);
    }
    if (bind(m_BtnHot, "m_BtnHot"))
        m_BtnHot->registerEvent(ButtonEvent::BUTTON_CHECKED, this, &PanelMall::onHotChecked);
}

// ---- coming and going ----

void PanelMall::openPage(PAGE_INDEX page) {
    // A link may lead here before the login, when nobody could be credited; and the end of a room closes the shop.
    if (SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOADING ||
        Whereabouts::getInstance()->getPlace() == Whereabouts::LEAVING) {
        return;
    }
    // Without billing the recharge pages are of no use here, so the host's web page opens and the
    // shop's scene isn't pushed.
    if ((page == PAGE_COINS || page == PAGE_CASH) && !ISystemUtil::getInstance()->isInAppPurchaseSupported()) {
        return HandlerMise::getInstance()->openNativeWebRechargePage(page == PAGE_COINS ? MsgNativeWebRechage::PT_COINS
                                                                                        : MsgNativeWebRechage::PT_GEMS);
    }
    SceneMgr::getInstance()->pushSubScene(SceneMgr::SCENE_MALL);
    // If the window isn't on screen yet, this only notes the page, and onEnterScreen tells it that
    // it appears.
    setCurrentPage(page);
}

void PanelMall::close() { SceneMgr::getInstance()->popSubScene(SceneMgr::SCENE_MALL); }

bool PanelMall::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    close();
    return true;
}

void PanelMall::onEnterScreen() {
    HandlerMall::getInstance()->requestProductList();
    // showPage and not setCurrentPage, since the next line tells the page that it appears. A page
    // chosen earlier is kept, so coming back leads to the same one.
    if (m_currentPage == PAGE_NONE) showPage(getFirstTabPage());
    if (SubPagePanel* page = getSubPage(m_currentPage)) page->onPageShow();
    m_isShowing = true;
    showMoney();
    slideLiveSupport();
}

void PanelMall::onExitScreen() {
    if (SubPagePanel* page = getSubPage(m_currentPage)) page->onPageHide();
    // Stops the slide, so it doesn't go on moving the button while the window is away.
    ActionMgr::getInstance()->removeActionById(m_liveSupportActionId);
    m_isShowing = false;
}

void PanelMall::slideLiveSupport() {
    if (!m_BtnLiveSupport) return;
    // The button waits 198 to the right of its place: with a place at x = 1,000 it starts at
    // 1,198. It rests half a second, slides in for half a second, stays three seconds and leaves
    // in another half, 4.5 seconds in all.
    const Point hidden = m_liveSupportPosition + Point{198, 0};
    // An older slide has to go first, or two actions would move the button at once.
    ActionMgr::getInstance()->removeActionById(m_liveSupportActionId);
    m_BtnLiveSupport->setPosition(hidden);
    auto* slideIn = new ActionMoveTo(m_BtnLiveSupport, hidden, m_liveSupportPosition, 0.5f);
    slideIn->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    auto* visit = new ActionSequeue(m_liveSupportActionId);
    visit->addAction(new ActionDelay(0.5f));
    visit->addAction(slideIn);
    visit->addAction(new ActionDelay(3));
    visit->addAction(new ActionMoveTo(m_BtnLiveSupport, m_liveSupportPosition, hidden, 0.5f));
    ActionMgr::getInstance()->runAction(visit, true);
}

void PanelMall::onLiveSupport() { HandlerMise::getInstance()->openPayLiveSupportPage(); }

// ---- pages ----

SubPagePanel* PanelMall::getSubPage(int page) const { return page >= 0 && page < PAGE_NONE ? m_pages[page] : nullptr; }

void PanelMall::setCurrentPage(int page) {
    if (page == m_currentPage) return;
    // The old page must be told before showPage changes m_currentPage; after that the same lookup
    // gives the new page.
    if (SubPagePanel* old = getSubPage(m_currentPage); old && m_isShowing) old->onPageHide();
    showPage(page);
    if (SubPagePanel* shown = getSubPage(m_currentPage); shown && m_isShowing) shown->onPageShow();
}

void PanelMall::showPage(int page) {
    if (page >= 0 && page <= PAGE_NONE) {
        // Set before the tab bar is touched, so a tab event for this same page ends at the first
        // check of setCurrentPage.
        m_currentPage = page;
        showIfPresent(m_pages[PAGE_HOT_PRODUCTS], page == PAGE_HOT_PRODUCTS);
        const bool hasTab = page >= getFirstTabPage() && page != PAGE_NONE;
        // Tabs count from the first page that has one: if that is page 1, page 3 selects tab 2.
        // The hot page, if it lies before the first tab, and PAGE_NONE leave no tab selected.
        if (m_tabs) m_tabs->setSelectedIndex(hasTab ? page - getFirstTabPage() : NO_TAB);
        for (PictureBg* half : {m_PicBgLeft, m_PicBgRight}) {
            if (half && page != PAGE_NONE) half->setFinalColor(BACKGROUND_TINT);
        }
    }
    // From here on the current page decides, also when the requested one was out of range and
    // nothing changed. Exactly one of the two money panels is meant to show: coins on the coin
    // page, gems on the others.
    if (m_BtnHot) m_BtnHot->setChecked(m_currentPage == PAGE_HOT_PRODUCTS, false);
    showIfPresent(m_PanelCoins, m_currentPage == PAGE_COINS);
    showIfPresent(m_PanelCash, m_currentPage != PAGE_COINS);
}

void PanelMall::onHotChecked() {
    setCurrentPage(PAGE_HOT_PRODUCTS);
    // If the hot page is already open, setCurrentPage returns early and showPage doesn't run, so
    // the button is checked again here, or a second click could leave it unchecked.
    m_BtnHot->setChecked(true, false);
}

void PanelMall::onTabChanged() {
    // An index beyond the last page is held at PAGE_NONE, so it can't lead outside the array.
    setCurrentPage(std::min<int>(getFirstTabPage() + m_tabs->getSelectedIndex(), PAGE_NONE));
}

// ---- what the handlers tell ----

void PanelMall::showMoney() {
    const auto* role = HandlerRole::getInstance();
    setTextIfPresent(m_LblCash, CoinsUtil::formatMoney(role->getCash(), 0));
    setTextIfPresent(m_LblCoins, CoinsUtil::formatMoney(role->getCoins(), 2, 0));
}

void PanelMall::onProductListUpdate() {
    // Only the current page is refreshed. The cast gives null both for a page that isn't a product
    // list and when there is no page.
    if (auto* list = dynamic_cast<PanelProductList*>(getSubPage(m_currentPage))) list->updateProductList();
}

void PanelMall::onProductBuyRet() {
    MsgBoxCommon::getInstance()->showNotice(describePurchase(HandlerMall::getInstance()->getLastBuyRecord()));
}
