/*
 * Runs the tournament panels inside a game room. The panels are loaded once, detached and handed
 * out through getters, so the room's scene can hold them while this object keeps them between
 * visits. initTournmentsIngameUiPanel() starts a visit and reset() ends it. In between, a timer
 * requests the round and its ranking, the answers come back as events, and setUiData() switches
 * the panels when the round's state changes. The main menu slides in over the ranking, and its
 * tabs open a child menu beside it.
 */
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/newTournaments/room/PanelTouranmentsInGameRanking.h"
#include "modules/newTournaments/room/PanelTournamentsNotStart.h"
#include "modules/newTournaments/room/TouranmentsInGameMainMenu.h"
#include "modules/newTournaments/room/TouranmentsInGameThreeMenu.h"
#include "modules/newTournaments/room/TournamentsUIOpenOrCloseATL.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/TabButton.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

PanelTournmentsIngameUI* PanelTournmentsIngameUI::getInstance() { return onlyOne<PanelTournmentsIngameUI>(); }

bool PanelTournmentsIngameUI::initialize() {
    if (m_isInited) return true;
    removeAllChildren(true);  // of an attempt that failed
    UiParser::getInstance()->attachFromFile("ui/huds/1280x720/tournments_ingame_ui.xml", this);
    // The outcome is read from m_isInited, which postAttachedFromXml() sets once the panels are
    // found.
    return m_isInited;
}

bool PanelTournmentsIngameUI::postAttachedFromXml() {
    using Self = PanelTournmentsIngameUI;
    bind(m_PanelTournamentsNotStart, "m_PanelTournamentsNotStart");
    bind(m_PanelRanking, "m_PanelRanking");
    bind(m_PicThreeMenu, "m_PicThreeMenu");
    bind(m_PanelSecondaryMenu, "m_PanelSecondaryMenu");
    bind(m_PicMainMenu, "m_PicMainMenu");
    // The rest of the code uses these five unchecked, so the layout is refused without them. The
    // tabs may be missing, and are checked where they are used.
    if (std::ranges::count(getPanels(), nullptr) > 0) return false;

    constexpr const char* TAB_IDS[TABS] = {"m_BtnAllPrizes", "m_BtnTop3", "m_BtnSwitchGames", "m_BtnTournamentsLobby"};
    for (int tab = 0; tab < TABS; ++tab) {
        // Each tab carries its index, which onTab() reads back. The ids have to keep the order of
        // the tab constants.
        if (bind(m_tabs[tab], std::string("m_PanelSecondaryMenu/") + TAB_IDS[tab])) m_tabs[tab]->setCustomData(tab);
        onClick(m_tabs[tab], &Self::onTab);
    }
    m_PanelRanking->registerEvent(PanelTouranmentsInGameRankingEvent::OPEN_RANKING_DETAILED_INFO, this,
                                  &Self::openMainMenu);
    m_PicMainMenu->registerEvent(TouranmentsInGameMainMenuEvent::CLOSE_MAIN_MENU, this, &Self::closeMainMenu);
    m_PicMainMenu->registerEvent(TouranmentsInGameMainMenuEvent::OPEN_CHILD_MENU, this, &Self::onOpenChildMenu);
    m_PicMainMenu->registerEvent(TouranmentsInGameMainMenuEvent::CLOSE_CHILD_MENU, this, &Self::onCloseChildMenu);
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::TOURNAMENTS_RESET, this,
                                                        &Self::reset);
    // The places in the layout are noted before the panels leave it. They are detached without
    // being destroyed, as the room puts them into a scene of its own.
    for (IWindow* panel : getPanels()) m_basePositions[panel] = panel->getPosition();
    removeAllChildren(false);
    m_isInited = true;
    return true;
}

IWindow* PanelTournmentsIngameUI::getRankingPanel() const { return m_PanelRanking; }
IWindow* PanelTournmentsIngameUI::getNotStartPanel() const { return m_PanelTournamentsNotStart; }
IWindow* PanelTournmentsIngameUI::getThreeMenu() const { return m_PicThreeMenu; }
IWindow* PanelTournmentsIngameUI::getMainMenu() const { return m_PicMainMenu; }

std::array<IWindow*, 5> PanelTournmentsIngameUI::getPanels() const {
    return {getRankingPanel(), getNotStartPanel(), getThreeMenu(), getSecondaryMenu(), getMainMenu()};
}

// Takes one of getPanels(), once the layout is loaded; at() throws for any other window. The scale
// is read at each call, so a place should be asked for anew rather than kept.
Point PanelTournmentsIngameUI::getBasePos(IWindow* panel) const {
    const float scale = UiSystem::getInstance()->getScale();
    Point position;
    CoordinateUtil::adjustPosition(position, m_basePositions.at(panel), scale, -scale);
    return position;
}

void PanelTournmentsIngameUI::resetNotStartPanelBasePos() {
    m_PanelTournamentsNotStart->setBasePosition(getBasePos(m_PanelTournamentsNotStart));
}

// --- Following the round

void PanelTournmentsIngameUI::initTournmentsIngameUiPanel() {
    if (!m_isInited) return;
    for (const std::string& id : {HandlerNewTournamentsEvent::UPDATE_SINGLE_ROUND_INFO,
                                  HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_INFO}) {
        HandlerNewTournaments::getInstance()->registerEvent(id, this, &PanelTournmentsIngameUI::setUiData);
    }
    const auto* lobby = HandlerLobby::getInstance();
    const int themeId = HandlerTheme::getInstance()->getCurrThemeId();
    const auto* visit = lobby->getThemeVisitInfo(themeId);
    // A theme without a visit record counts as one whose introduction has not been shown.
    const bool isIntroductionDue = lobby->isShowIntroduceDialog(themeId) && !(visit && visit->isIntroductionShown);
    // With an introduction due, the request timer is not started either; showTournamentsUI() does
    // both through setIngameUiPanel().
    isIntroductionDue ? hidePanels() : setIngameUiPanel();
}

void PanelTournmentsIngameUI::showTournamentsUI() {
    if (m_isInited) setIngameUiPanel();
}

void PanelTournmentsIngameUI::hidePanels() {
    // The slide goes before the panels are hidden, since the handlers for its end show some of
    // them.
    if (m_slide) RootTimeLine::getInstance()->removeSubTimeLine(m_slide.get());
    for (IWindow* panel : getPanels()) panel->setVisible(false);
}

void PanelTournmentsIngameUI::setIngameUiPanel() {
    const TournamentRound round = HandlerNewTournaments::getInstance()->getCurRound();
    hidePanels();
    // On entering during a round the main menu is out at once, while a round that starts during
    // the visit shows just the small ranking, in setUiData().
    if (round.state == TournamentRound::RUNNING) {
        m_toldEnds.erase(round.roundId);
        resetMainMenuBasePos();
        m_PicMainMenu->reset();
        m_PicMainMenu->resetRoundRankInfo();
        onCloseChildMenu();
        m_PicMainMenu->updateCurRoundInfo();
        m_PicMainMenu->setVisible(true);
    } else {
        showEnd();
    }
    m_PanelRanking->setData();
    // The interval is chosen once and holds until reset(): a round of 300 seconds is asked for
    // every 10 seconds, one of 3600 every 20.
    if (m_requestTimer != 0) return;
    constexpr int SHORT_ROUND = 600;
    m_requestTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(
        this, &PanelTournmentsIngameUI::onRequestTimer, round.durationSeconds <= SHORT_ROUND ? 10 : 20);
}

void PanelTournmentsIngameUI::setUiData() {
    const TournamentRound round = HandlerNewTournaments::getInstance()->getCurRound();
    // Stores the new state and goes on only if it differs from the last. The timer's answers come
    // every few seconds, and without this each would close the menu that the player has open.
    if (std::exchange(m_shownState, round.state) == round.state) return;
    hidePanels();
    if (round.state != TournamentRound::RUNNING) return showEnd();
    m_PicMainMenu->reset();
    m_PicMainMenu->resetRoundRankInfo();
    resetMainMenuBasePos();
    onCloseChildMenu();
    m_PanelRanking->setVisible(true);
    // A running round has an end still to come, so an earlier note of it is dropped.
    m_toldEnds.erase(round.roundId);
}

// Also an end that came while he was in the shop or in a bonus game.
void PanelTournmentsIngameUI::showEnd() {
    m_PanelTournamentsNotStart->setVisible(true);
    const auto* handler = HandlerNewTournaments::getInstance();
    const bool hasScored = handler->getMyCurRoundScore(HandlerRole::getInstance()->getOrvId()) > 0;
    // insert() succeeds once for each round, so the message is not repeated when the panels are
    // shown again. The score is asked first: a round without one is not noted, and can still be
    // told if the score arrives later.
    if (hasScored && m_toldEnds.insert(handler->getCurRoundId()).second) {
        NotificationMgr::getInstance()->addNewTournamentEndMsg(handler->getCurRoundId());
    }
}

void PanelTournmentsIngameUI::onRequestTimer(const TimerDispatcher::TIMER_INFO*) {
    auto* handler = HandlerNewTournaments::getInstance();
    handler->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_ROUND_INFO, handler->getCurRoundId());
    handler->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_ROUND_RANK, handler->getCurRoundId());
}

// An end that has been told stays told: every look into the shop leads here.
void PanelTournmentsIngameUI::reset() {
    if (!m_isInited) return;
    // Makes the first update of the next visit count as a change, even when the round's state is
    // the same as now.
    m_shownState = NOTHING_SHOWN;
    for (const std::string& id : {HandlerNewTournamentsEvent::UPDATE_SINGLE_ROUND_INFO,
                                  HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_INFO}) {
        // Undoes the registration made on entering, so that later updates don't bring the panels
        // back outside the room.
        HandlerNewTournaments::getInstance()->unregisterEvent(id, this, &PanelTournmentsIngameUI::setUiData);
    }
    hidePanels();
    // When the game ends they are still in their scene, which would take them with it.
    for (IWindow* panel : getPanels()) {
        if (panel->getParent()) panel->getParent()->removeChild(panel, false);
    }
    m_PanelTournamentsNotStart->reset();
    m_PicThreeMenu->resetUI();
    m_PicThreeMenu->resetData();
    m_PicMainMenu->reset();
    checkOnly(TABS);
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_requestTimer, 0));
}

// --- The main menu, in and out

void PanelTournmentsIngameUI::openMainMenu() {
    if (m_slide) return;
    // Puts the menu at its starting place before it becomes visible, or it would flash at the
    // other end.
    slideMainMenu(true, &PanelTournmentsIngameUI::onMainMenuOpened);
    m_PicMainMenu->setVisible(true);
}

void PanelTournmentsIngameUI::closeMainMenu() {
    if (m_slide) return;
    m_PicMainMenu->closeBigCard();
    slideMainMenu(false, &PanelTournmentsIngameUI::onMainMenuClosed);
}

void PanelTournmentsIngameUI::slideMainMenu(bool isOpening, void (PanelTournmentsIngameUI::*onEnded)()) {
    const Point base = getBasePos(m_PicMainMenu);
    // Out of sight is one menu's width to the left: with a base at 0 and a width of 300 it opens
    // from -300 to 0 and closes the other way.
    const Point away = base - Point{m_PicMainMenu->getSize().width, 0};
    m_PicMainMenu->setPosition(isOpening ? away : base);
    m_slide = TournamentsUIOpenOrCloseATL::createATL(
        {m_PicMainMenu->getPosition(), isOpening ? base : away, isOpening, m_PicMainMenu});
    m_slide->registerEvent(TimeLineEvent::TIME_LINE_END, this, onEnded);
    RootTimeLine::getInstance()->addSubTimeLine(m_slide.get());
}

void PanelTournmentsIngameUI::onMainMenuOpened() {
    // The secondary menu may have been opened during the slide, and then the close button has to
    // stay off.
    m_PicMainMenu->controlCloseBtnState(!m_PanelSecondaryMenu->isVisible());
    m_PanelRanking->setVisible(false);
}

// "More" may have been tapped on the way out.
void PanelTournmentsIngameUI::onMainMenuClosed() {
    m_PicMainMenu->reset();
    onCloseChildMenu();
    m_PicMainMenu->setVisible(false);
    m_PanelRanking->setVisible(true);
}

// --- The secondary menu

void PanelTournmentsIngameUI::onOpenChildMenu() {
    m_PanelSecondaryMenu->setVisible(true);
    m_PicThreeMenu->setVisible(false);
    m_PicMainMenu->controlCloseBtnState(false);
}

// Also used as a plain reset when a round starts or the main menu has gone, so it must work with
// no child menu open.
void PanelTournmentsIngameUI::onCloseChildMenu() {
    m_PanelSecondaryMenu->setVisible(false);
    m_PicThreeMenu->setVisible(false);
    m_PicThreeMenu->resetUI();
    m_PicMainMenu->controlCloseBtnState(true);
    checkOnly(TABS);
}

void PanelTournmentsIngameUI::onTab(ButtonEvent& event) {
    using Menu = TouranmentsInGameThreeMenu;
    // Indexed by the tab, so the entries follow the order of the first three tabs. The lobby tab
    // has no entry and must return before the lookup.
    constexpr struct {
        Menu::CHILD_PANEL panel;
        void (Menu::*request)();
    } CHILDREN[] = {{Menu::ALL_PRIZES, &Menu::requestAllPrizes},
                    {Menu::TOP3, &Menu::requestTop3Info},
                    {Menu::SWITCH_GAMES, &Menu::requestSwitchGameTheme}};
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_SECOND_CLS_UI_BTN);
    const int tab = static_cast<TabButton*>(event.getEventDispatcher())->getCustomData();
    checkOnly(tab);
    if (tab == TAB_LOBBY) return PanelTournmentsList::getInstance()->show();

    // Asked before showChildPanel() is given the tapped panel. A second tap on the same tab closes
    // it: the first tap on the top three shows the menu, the next hides it, resets it and clears
    // the tab.
    const bool isSame = m_PicThreeMenu->isClickSameOne(CHILDREN[tab].panel);
    m_PicThreeMenu->showChildPanel(CHILDREN[tab].panel);
    (m_PicThreeMenu->*CHILDREN[tab].request)();
    m_PicThreeMenu->setVisible(!isSame);
    if (!isSame) return;
    m_PicThreeMenu->resetUI();
    checkOnly(TABS);
}

// Checks one tab and clears the others. TABS is no tab's index, so passing it clears them all.
void PanelTournmentsIngameUI::checkOnly(int tab) {
    for (int i = 0; i < TABS; ++i) {
        if (m_tabs[i]) m_tabs[i]->setCheckState(i == tab);
    }
}
