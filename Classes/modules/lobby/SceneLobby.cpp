/*
 * Puts the lobby screen together from the social bar, the lobby and the top bar, and runs the
 * timeline of waiting pop-ups. That timeline hangs under the root, not under the scene, so the
 * scene resumes it on entering, pauses it on leaving and removes it when destroyed. A reset of the
 * game or the end of the screen empties it.
 */
#include "modules/lobby/SceneLobby.h"

#include "engine/scene/Director.h"
#include "modules/item/HandlerItem.h"
#include "modules/lobby/LobbyATL.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/lobby/social/PanelSocietyBar.h"
#include "modules/mise/HandlerMise.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/role/HandlerFriends.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"

SceneLobby::~SceneLobby() {
    // The root would otherwise keep the timeline after its lobby is gone.
    if (m_popUps) RootTimeLine::getInstance()->removeSubTimeLine(m_popUps.get());
}

bool SceneLobby::initialize() {
    auto* log = LogUtil::getInstance();
    log->debug("SceneLobby initialize start!");
    auto* societyBar = PanelSocietyBar::getInstance();
    if (!societyBar->initialize()) return false;
    log->debug("PanelSocietyBar initialize end!");
    auto* lobby = PanelLobby::getInstance();
    if (!lobby->initialize()) return false;
    log->debug("PanelLobby initialize end!");
    if (!PanelTopPalette::getInstance()->initialize()) return false;
    log->debug("PanelTopPalette initialize end!");
    // The shade is a child of the lobby's layout, so the lobby has to be initialized before it can
    // be handed over.
    societyBar->setParentShadePanel(lobby->getShadePanel());
    log->debug("PanelSocietyBar::getInstance().setParentShadePanel end!");
    addChild(lobby);
    log->debug("addChild panellobby end!");
    addChild(societyBar);
    log->debug("addChild panelsocietybar end!");
    HandlerFriends::getInstance()->fillFbFriendInfo();
    log->debug("HandlerFriends::getInstance().fillFbFriendInfo() end!");
    PanelTournmentsList::getInstance()->initialize();
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::RESET_GAME, this, &SceneLobby::dropPopUps);
    log->debug("LobbyATL create start");
    m_popUps = new LobbyATL("LobbyATL");
    // Paused before it joins the root, so that no pop-up appears before the player is on the
    // screen.
    m_popUps->pause();
    RootTimeLine::getInstance()->addSubTimeLine(m_popUps.get());
    return true;
}

void SceneLobby::onEnterScreen() {
    PanelLobby::getInstance()->onEnterScreen();
    UiSystem::getInstance()->recycleTextures(false);
    HandlerItem::getInstance()->onLoadOver();
    engine::Director::getInstance().purgeCachedData();
    // Comes after the clearing up, so the pop-ups start last.
    if (m_popUps) m_popUps->resume();
}

void SceneLobby::onExitScreen() {
    PanelLobby::getInstance()->onExitScreen();
    if (m_popUps) m_popUps->pause();
}

void SceneLobby::dropPopUps() {
    // Only the pop-ups inside go. The timeline itself stays and can take new ones.
    if (m_popUps) m_popUps->removeAllSubTimeLines();
}
