#pragma once

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/scene/Whereabouts.h"

// The way into the daily tournament, which the lobby doesn't have. It is made before the login, when the server tells
// of the tournament.
class DailyEntry : public IEventDispatcher {
  public:
    DailyEntry() { HandlerDailyPvp::getInstance()->subscribeReplies(); }

    bool enter() {
        if (!Whereabouts::getInstance()->beginEntry()) return false;
        LoadingMgr::getInstance()->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_THEME);
        const auto* daily = HandlerDailyPvp::getInstance();
        auto* resources = ThemeResMgr::getInstance();
        resources->registerEvent(ThemeResMgrEvent::DAILY_PVP_RES_DOWNLOAD_SUCCESS, this, &DailyEntry::join);
        return resources->downloadDailyPvpRes(daily->getThemeResId(), daily->getMinigameId());
    }

  private:
    void join() {
        auto* daily = HandlerDailyPvp::getInstance();
        daily->requestEnterDailyPvpRoom(daily->getThemeId());
    }
};
