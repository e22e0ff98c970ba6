/*
 * Tells where the player is and lets an entry into a room begin only from the lobby. m_place holds
 * what the login, beginEntry() and the scenes say; IN_ROOM and LEAVING are never stored in it but
 * asked of the room handlers in getPlace(). An entry lasts from beginEntry() until a scene other
 * than the loading screen has come up.
 */
#include "modules/scene/Whereabouts.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

Whereabouts* Whereabouts::getInstance() { return onlyOne<Whereabouts>(); }

bool Whereabouts::initialize() {
    m_place = STARTING;
    m_hasRole = false;
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &Whereabouts::onSceneTransitionEnd);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this,
                                              &Whereabouts::onRoleInitialized);
    return true;
}

bool Whereabouts::reset() {
    m_place = LOGGING_IN;
    m_hasRole = false;
    return true;
}

// The handlers of the rooms are asked, so that no way out of a room can forget to tell.
Whereabouts::PLACE Whereabouts::getPlace() const {
    // The handlers aren't asked during start and login, so a room that one of them still reports
    // doesn't count.
    if (m_place == STARTING || m_place == LOGGING_IN) return m_place;
    const int theme = HandlerTheme::getInstance()->getState();
    if (theme == HandlerTheme::ENTERING) return ENTERING;
    if (theme == HandlerTheme::LEAVING || HandlerViking::getInstance()->isLeaving()) return LEAVING;
    const bool isInRoom =
        theme == HandlerTheme::IN_THEME || HandlerViking::getInstance()->isInVikingTheme() || isCompeting();
    return isInRoom ? IN_ROOM : m_place;
}

int Whereabouts::getThemeId() const {
    if (HandlerPvp::getInstance()->isInPvpRoom()) return HandlerPvp::getInstance()->getCurrThemeId();
    if (HandlerDailyPvp::getInstance()->isInDailyPvpRoom()) return HandlerDailyPvp::getInstance()->getThemeId();
    if (HandlerViking::getInstance()->isInVikingTheme()) return HandlerViking::getInstance()->getThemeId();
    return HandlerTheme::getInstance()->getCurrThemeId();
}

bool Whereabouts::isCompeting() const {
    return HandlerPvp::getInstance()->isInPvpRoom() || HandlerDailyPvp::getInstance()->isInDailyPvpRoom();
}

bool Whereabouts::beginEntry() {
    if (!canEnterRoom()) {
        LogUtil::getInstance()->info("no room can be entered from place %d", getPlace());
        return false;
    }
    m_place = ENTERING;
    return true;
}

void Whereabouts::onSceneTransitionEnd(SceneMgrEvent& /*event*/) {
    const int sceneId = SceneMgr::getInstance()->getCurrSceneId();  // not the shop, which may lie over it
    if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0 || sceneId == SceneMgr::SCENE_LOADING) return;
    // Once the room's scene is up, m_place falls back to IN_LOBBY, while getPlace() says IN_ROOM
    // as long as a handler has the player. Left at ENTERING, it would bar the next entry after
    // this room. LOGGING_IN ends only with the lobby itself.
    if (sceneId == SceneMgr::SCENE_LOBBY || m_place == ENTERING) m_place = IN_LOBBY;
}
