/*
 * Shows a theme of a tournament as an icon, with a lock if the player can't enter it yet, and
 * takes him there from another theme. setIconData has to come first, as the lock and the switch
 * both rest on the id it keeps. The switch goes by way of the lobby: leaving is requested, the
 * target is left with HandlerNewTournaments, and the loading screen starts.
 */
#include "modules/newTournaments/TournamentThemeIcon.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/themes/RequestEnterThemeATL.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/scene/SceneMgr.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

// Runs during static initialization, so the class is registered under its name before layouts ask
// for it.
static const bool registered = registerWindow<TournamentThemeIcon, ButtonParser>("TournamentThemeIcon");

bool TournamentThemeIcon::postAttachedFromXml() {
    bind(m_PicLock, "m_PicLock");
    return true;
}

void TournamentThemeIcon::setIconData(int themeId) {
    // Theme 0 keeps the icon as it was.
    if (themeId == 0) return;
    m_themeId = themeId;
    setBgStyle(formatText("bs_slots_lobby_icon%02d", HandlerTheme::getInstance()->getResIdFromThemeId(themeId)));
    updateRoleLeave();
}

// Can be called again by itself when the unlock state may have changed, as the theme id is kept.
void TournamentThemeIcon::updateRoleLeave() {
    m_isUnlocked = HandlerLobby::getInstance()->isUnlocked(m_themeId);
    showIfPresent(m_PicLock, !m_isUnlocked);
}

void TournamentThemeIcon::switchToTheme() const {
    auto* theme = HandlerTheme::getInstance();
    const int current = theme->getCurrThemeId();
    // Switching needs a theme to leave, and one that isn't the target already.
    if (current <= 0 || current == m_themeId) return;
    // Nobody leaves the room from what lies over it, as a bonus game does.
    if (SceneMgr::getInstance()->getCurrentSubSceneId() != 0) return;
    // The board of a full token case is on its way, and would open over the next theme.
    if (HandlerMetaGame::getInstance()->isAllowPlayMetagame()) return;
    if (!canGoOnTo(m_themeId)) return;
    const bool isLeaving =
        current == GameDefine::THEME_VIKING
            ? HandlerViking::getInstance()->requestLeaveTheme(current, HandlerViking::LEAVE_TO_TOURNAMENT)
            : theme->requestLeaveTheme(current, HandlerTheme::LEAVE_TO_TOURNAMENT);
    // A refused leave ends here, before a target is stored or loading starts.
    if (!isLeaving) return;
    // Kept outside the icon, which may not outlive the scene it lies in.
    HandlerNewTournaments::getInstance()->setNextEnterThemeId(m_themeId);
    auto* loading = LoadingMgr::getInstance();
    loading->startLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_THEME);
    loading->setLoadingPercent(0, locateGetTranslation("switching to next theme..."));
}
