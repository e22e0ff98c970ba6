/*
 * Decides whether a player may enter a theme and takes him there. onStart checks the theme, then
 * either opens its packages through m_opener and asks the server, or shows a waiting box and has
 * the missing packages fetched first. m_isRunning is what keeps the timeline going: each path that
 * waits sets it, and each ending clears it. canGoOnTo does the package check alone, for a player
 * who stays where he is.
 */
#include "modules/lobby/themes/RequestEnterThemeATL.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "utils/Localization.h"

namespace {

// Only these three themes have a scene of their own here; the others share SCENE_GAME. Viking
// themes don't come through here, as requestEnterTheme picks their scene itself.
int getRoomScene(int themeId) {
    switch (themeId) {
        case GameDefine::THEME_AGE_OF_STEAM:
            return SceneMgr::SCENE_AGE_OF_STEAM;
        case GameDefine::THEME_NEW_MEOWING:
            return SceneMgr::SCENE_NEW_MEOWING;
        case GameDefine::THEME_ZEUS:
            return SceneMgr::SCENE_ZEUS;
        default:
            return SceneMgr::SCENE_GAME;
    }
}

bool isThemeThere(int themeId) {
    return ThemeResMgr::checkThemeResUpToDate(HandlerLobby::getInstance()->getThemeResId(themeId));
}

void setupWaitingBox(MsgBoxCommon& box) {
    box.setupUi(locateGetTranslation("Please waiting for the theme resources download complete"),
                locateGetTranslation("Downloading"), MsgBoxCommon::FLAG_OK);
}

}  // namespace

bool canGoOnTo(int themeId) {
    if (isThemeThere(themeId)) return true;
    // Moved to the front before the box is shown, so the fetching doesn't wait for the player to
    // close it.
    PreLoadingMgr::getInstance()->insertLoadPriorityTheme(themeId);
    setupWaitingBox(*MsgBoxCommon::getInstance());
    MsgBoxCommon::getInstance()->show();
    return false;
}

RequestEnterThemeATL* RequestEnterThemeATL::createATL(const INFO_tag& info, const std::string& name) {
    return new RequestEnterThemeATL(info, name);
}

// The box taken in waitForPackages is given back only here, not when the player closes it, so it
// stays this timeline's own until the end.
RequestEnterThemeATL::~RequestEnterThemeATL() { MsgBoxCommon::checkInMsgBox(m_waitingBox); }

void RequestEnterThemeATL::onStart() {
    // m_isRunning is still false at this point, so the timeline ends at once, with no box and no
    // return to the lobby that would disturb the other way in.
    if (!Whereabouts::getInstance()->canEnterRoom()) return;  // another way in was faster
    const auto* lobby = HandlerLobby::getInstance();
    if (!lobby->findThemeInfo(m_themeId, false)) return refuse(locateGetTranslation("Invalid theme id."));
    if (!lobby->isUnlocked(m_themeId)) return refuse(locateGetTranslation("This theme hasn't been unlocked."));
    if (isThemeThere(m_themeId)) {
        startLoadingThemeRes(lobby->getThemeResId(m_themeId));
    } else {
        waitForPackages();
    }
}

// Cancels the opener, so that packages opened for an aborted entry don't lead on to a request to
// the server.
void RequestEnterThemeATL::onAbort() {
    m_opener.cancel();
    m_isRunning = false;
}

void RequestEnterThemeATL::refuse(const std::string& text) {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(text, "", MsgBoxCommon::FLAG_OK);
    box->show();
    ThemeResOpener::returnToLobby();
    m_isRunning = false;
}

// --- Packages that are still to come are fetched in the background, and the player enters later

void RequestEnterThemeATL::waitForPackages() {
    m_isRunning = true;
    m_waitingBox = MsgBoxCommon::checkOutMsgBox();
    setupWaitingBox(*m_waitingBox);
    // The timeline goes on until onWaitingClosed, though the player is sent back to the lobby
    // right away, with the box still open.
    m_waitingBox->show(this, &RequestEnterThemeATL::onWaitingClosed);
    ThemeResOpener::returnToLobby();
}

void RequestEnterThemeATL::onWaitingClosed(MsgBoxEvent&) {
    // Here the theme moves to the front of the downloads when the box closes, whereas canGoOnTo
    // does it before showing its box.
    PreLoadingMgr::getInstance()->insertLoadPriorityTheme(m_themeId);
    m_isRunning = false;
}

// --- Packages that are there are opened

void RequestEnterThemeATL::startLoadingThemeRes(int resId) {
    // The flag and both listeners come before open: an answer given within that call would still
    // be heard, and the flag it clears wouldn't be set again afterwards.
    m_isRunning = true;
    m_opener.registerEvent(ThemeResOpenerEvent::OPENED, this, &RequestEnterThemeATL::onSuccess);
    m_opener.registerEvent(ThemeResOpenerEvent::GIVEN_UP, this, &RequestEnterThemeATL::onGivenUp);
    m_opener.open(resId);
}

// The timeline ends once the request is made; it doesn't wait for the server's answer. If no
// request could be made, the player goes back to the lobby.
void RequestEnterThemeATL::onSuccess() {
    if (!requestEnterTheme()) ThemeResOpener::returnToLobby();
    m_isRunning = false;
}

// False when nobody will let the player in.
bool RequestEnterThemeATL::requestEnterTheme() const {
    enum { GAME_PLAY_STANDARD = 0, GAME_PLAY_SPECIAL = 1, GAME_PLAY_VIKING = 2 };
    switch (HandlerLobby::getInstance()->getGamePlayFromThemeId(m_themeId)) {
        case GAME_PLAY_STANDARD:
        case GAME_PLAY_SPECIAL:
            // The scene is looked up first, so that the server isn't asked to let the player into
            // a room that can't be shown.
            return SceneMgr::getInstance()->getScene(getRoomScene(m_themeId)) &&
                   HandlerTheme::getInstance()->requestEnterTheme(m_themeId);
        case GAME_PLAY_VIKING:
            return SceneMgr::getInstance()->getScene(SceneMgr::SCENE_VIKING) &&
                   HandlerViking::getInstance()->requestEnterTheme(m_themeId);
        default:
            return false;
    }
}
