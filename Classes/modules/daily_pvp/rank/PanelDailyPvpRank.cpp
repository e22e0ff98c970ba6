/*
 * Runs the daily tournament's menus and panels in the room. The layout is loaded once and its five
 * panels are taken out of it, each remembered with its layout position. Once they are in the
 * scene, initDainlyPvpPanel() starts them and begins listening for touches; reset() stops that.
 * The main menu opens the child menu, whose tabs open at most one of three panels, and a touch
 * outside closes them all.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"

#include <utility>

#include "modules/lobby/PanelLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

PanelDailyPvpRank* PanelDailyPvpRank::getInstance() { return onlyOne<PanelDailyPvpRank>(); }

bool PanelDailyPvpRank::initialize() {
    // Once the panels are there the layout isn't loaded again; a second load would add them to
    // m_panels twice.
    return isInited() ||
           UiParser::getInstance()->attachFromFile("slot_dailypvp_ui/huds/1280x720/dailypvp_rank.xml", this);
}

void PanelDailyPvpRank::terminate() {
    UiSystem::getInstance()->unregisterEvent(this);
    // The panels were taken out of this window's children, so they are deleted here by hand.
    // exchange() empties m_panels first, so isInited() is already false while they are being
    // destroyed.
    for (const Placed& placed : std::exchange(m_panels, {})) delete placed.panel.get();
}

bool PanelDailyPvpRank::postAttachedFromXml() {
    // All five are required. On failure m_panels stays empty, so isInited() stays false and the
    // methods that check it do nothing.
    if (!bind(m_PanelMenu1, "m_PanelMenu1") || !bind(m_PanelMenu2, "m_PanelMenu2") ||
        !bind(m_PanelMyHis, "m_PanelMyHis") || !bind(m_PanelTop3, "m_PanelTop3") ||
        !bind(m_PanelAllPrizes, "m_PanelAllPrizes")) {
        return false;
    }
    for (IWindow* panel :
         std::initializer_list<IWindow*>{m_PanelMenu1, m_PanelMenu2, m_PanelMyHis, m_PanelTop3, m_PanelAllPrizes}) {
        // The position is read while the panel still has its place in the layout.
        m_panels.push_back({panel, panel->getPosition()});
        removeChild(panel, false);
    }
    m_PanelMenu1->registerEvent(PanelDPRankMainMenuEvent::OPEN_CHILD_MENU, this,
                                &PanelDailyPvpRank::onOpenRankChilidMenu);
    m_PanelMenu1->registerEvent(PanelDPRankMainMenuEvent::CLOSE_CHILD_MENU, this,
                                &PanelDailyPvpRank::onCloseRankChildMenu);
    m_PanelMenu2->registerEvent(DPRankChildMenuEvent::CLICK_CHILD_MENU, this, &PanelDailyPvpRank::onChildMenuClicked);
    HandlerDailyPvp::getInstance()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_RESET, this,
                                                  &PanelDailyPvpRank::reset);
    return true;
}

void PanelDailyPvpRank::resetBasePos(IWindow* panel) {
    const float scale = UiSystem::getInstance()->getScale();
    for (const Placed& placed : m_panels) {
        if (placed.panel.get() != panel) continue;
        // Starts from the layout position each time, so that repeated calls don't add one
        // adjustment to another.
        panel->setPosition(placed.base);
        CoordinateUtil::adjustPosition(panel, scale, -scale);
    }
}

void PanelDailyPvpRank::initDainlyPvpPanel() {
    if (!isInited()) return;
    m_PanelMenu2->setVisible(false);
    showOnly(nullptr);
    m_PanelMenu1->requestDailyPvpStatisticsInfo();
    UiSystem::getInstance()->registerEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &PanelDailyPvpRank::onScreenTouched);
}

void PanelDailyPvpRank::reset() {
    if (!isInited()) return;
    // Takes away the touch handler; from here until the next initDainlyPvpPanel() a touch outside
    // no longer closes the menu.
    UiSystem::getInstance()->unregisterEvent(this);
    m_PanelMenu1->reset();
    m_PanelMenu2->reset();
    m_PanelMyHis->reset();
    m_PanelAllPrizes->reset();
}

Point PanelDailyPvpRank::getMyIntegralCenterPos() const {
    return isInited() ? m_PanelMenu1->getMyIntegralCenterPos() : Point();
}

// --- The menus. The sparks lead to the rewards: they are on the next thing to press.

void PanelDailyPvpRank::onOpenRankChilidMenu() {
    m_PanelMenu2->setVisible(true);
    m_PanelMenu2->addAwardParticle();
    showOnly(nullptr);
}

void PanelDailyPvpRank::onCloseRankChildMenu() {
    m_PanelMenu2->setVisible(false);
    showOnly(nullptr);
    m_PanelMenu1->resetOpenChildMenuBtnState();
    // The child menu is closed, so the sparks go back to the main menu and leave the two places
    // that are now hidden.
    m_PanelMenu1->addAwardParticle();
    m_PanelMenu2->removeAwardParticle();
    m_PanelAllPrizes->removeAwardParticle();
}

void PanelDailyPvpRank::showOnly(const IWindow* panel) {
    // Null hides all three, since none of these members is null once the panel is built. The
    // arrows are set from the same comparison, so they can't disagree with the panels.
    m_PanelAllPrizes->setVisible(panel == m_PanelAllPrizes);
    m_PanelTop3->setVisible(panel == m_PanelTop3);
    m_PanelMyHis->setVisible(panel == m_PanelMyHis);
    m_PanelMenu2->setArrowShowState(panel == m_PanelAllPrizes, panel == m_PanelTop3, panel == m_PanelMyHis);
}

void PanelDailyPvpRank::onChildMenuClicked(DPRankChildMenuEvent& event) {
    // Must come before the lookup below: this tab has no panel, so its number has no place in the
    // array.
    if (event.tab == PanelDailyPvpRankChildMenu::TAB_TOURNAMENTS) return askToSwitch();
    // Indexed by the tab number, so the order must be all prizes, top 3, history.
    const IWindow* panels[] = {m_PanelAllPrizes, m_PanelTop3, m_PanelMyHis};
    // A second press on the tab of an open panel closes it.
    showOnly(panels[event.tab]->isVisible() ? nullptr : panels[event.tab]);
    if (m_PanelMyHis->isVisible()) m_PanelMyHis->requestMyHistInfo();
    if (m_PanelAllPrizes->isVisible()) {
        m_PanelAllPrizes->requestRankAwardRule();
        // While the prizes are open the sparks move from the tab to the panel within, which lights
        // them only on its points tab. Any other choice moves them back.
        m_PanelMenu2->removeAwardParticle();
        m_PanelAllPrizes->addAwardParticle();
    } else {
        m_PanelAllPrizes->removeAwardParticle();
        m_PanelMenu2->addAwardParticle();
    }
}

void PanelDailyPvpRank::onScreenTouched() {
    const Point touch = UiSystem::getInstance()->getCurrentMousePos();
    // A touch on the main menu's own button is left to that button; closing here as well would
    // make one press act twice.
    if (!m_PanelMenu2->isVisible() || m_PanelMenu1->judgeTouchedOperBtn(touch)) return;
    Size open = m_PanelMenu2->getSize();
    for (const IWindow* panel : std::initializer_list<IWindow*>{m_PanelMyHis, m_PanelTop3, m_PanelAllPrizes}) {
        // The open area is the menu widened by the visible panel, taken to lie to its right. With
        // a menu 200 wide and a panel 400 wide, x from 0 to 600 is inside and 601 closes. The
        // height is the menu's alone.
        if (panel->isVisible()) open.width += panel->getSize().width;
    }
    const Point inside = touch - m_PanelMenu2->getScreenPosition();
    if (inside.x < 0 || inside.y < 0 || inside.x > open.width || inside.y > open.height) onCloseRankChildMenu();
}

void PanelDailyPvpRank::askToSwitch() {
    onCloseRankChildMenu();
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation("Switch from Daily to VS Tournament?"), locateGetTranslation("Confirm Switch"),
                 MsgBoxCommon::FLAG_YES_NO_CLOSE);
    box->show(this, &PanelDailyPvpRank::onSwitchAnswered);
}

void PanelDailyPvpRank::onSwitchAnswered(MsgBoxEvent& event) {
    // Any other answer leaves the player in the daily tournament.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_YES) return;
    PanelLobby::getInstance()->showPvpEntrance();
    // This class doesn't leave the room itself; whoever listens for the event has to do it.
    dispatchEvent(PanelDailyPvpRankEvent(PanelDailyPvpRankEvent::REQUEST_LEAVE_DAILYP_PVP));
}
