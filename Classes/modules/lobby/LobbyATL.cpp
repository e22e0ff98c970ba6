#include "modules/lobby/LobbyATL.h"

#include <utility>

#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/SceneMgr.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"

bool LobbyATL::onPostUpdate(float /*dt*/) {
    if (m_isShowingPopUp || startBind()) return false;
    // A pop-up may have led to another box, and beneath the list of tournaments nobody would see one.
    const auto* system = UiSystem::getInstance();
    if (system->getModalLayer()->isVisible() || system->getStickyModalLayer()->isVisible()) {
        m_wasLobbyCovered = true;
        return false;
    }
    // The way into a theme, on which any of them may have sent the player, begins only now.
    if (std::exchange(m_wasLobbyCovered, false)) return false;
    // The lobby stays entered beneath the shop, to which a pop-up may just have led.
    if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0) return false;
    TimeLine* popUp = nullptr;
    NotificationMgr::getInstance()->giveOverLobbyNotificationATL(popUp);
    if (!popUp) return false;
    LogUtil::getInstance()->debug("ERROR2:LobbyATL::onPostUpdate TimeLine' name is %s", popUp->getName().c_str());
    m_isShowingPopUp = true;
    popUp->registerEvent(TimeLineEvent::TIME_LINE_END, this, &LobbyATL::onPopUpEnded);
    popUp->registerEvent(TimeLineEvent::TIME_LINE_SKIP_BEGIN, this, &LobbyATL::onPopUpEnded);
    addSubTimeLine(popUp);
    return false;
}

void LobbyATL::onPopUpEnded() {
    m_isShowingPopUp = false;
    m_wasLobbyCovered = true;
}

// Some hosts want a guest bound to their own platform right after the start.
bool LobbyATL::startBind() {
    auto* login = HandlerLogin::getInstance();
    if (!login->needtarupBind()) return false;
    login->setNeedStartupBind(false);
    const auto platform = static_cast<LOGIN_PLATFORM>(ISystemUtil::getInstance()->getStartupBindPlatform());
    if (platform != LOGIN_PLATFORM_UNKNOWN &&
        HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_GUEST) {
        HandlerBind::getInstance()->startBind(platform, IBindHandler::FROM_STARTUP, true);
    }
    return true;
}
