/*
 * Takes the player from a room's resource id to its opened packages behind the loading screen, and
 * reports the outcome as opened or given up. start() shows the screen and leaves the fetching to
 * ThemeResMgr, whose events then move the bar, end the wait or bring up an error box. From that
 * box the player either tries again, which leads back into start(), or returns to the lobby.
 */
#include "modules/loading/ThemeResOpener.h"

#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/scene/Whereabouts.h"
#include "utils/Localization.h"

bool ThemeResOpener::start(int resId, bool isRetry) {
    auto* resources = ThemeResMgr::getInstance();
    if (resources->isDownloadingThemeRes()) {
        auto* box = MsgBoxCommon::getInstance();
        box->setupUi(locateGetTranslation("Please waiting for download complete"), locateGetTranslation("Waiting"),
                     MsgBoxCommon::FLAG_OK);
        box->show();
        giveUp();
        return false;
    }
    // A retry belongs to an entry that has already begun, so it does not begin another one.
    if (!isRetry && !Whereabouts::getInstance()->beginEntry()) {
        dispatchEvent(ThemeResOpenerEvent(ThemeResOpenerEvent::GIVEN_UP));
        return false;
    }
    auto* loading = LoadingMgr::getInstance();
    loading->setLoadingPercent(0, locateGetTranslation("start loading theme resources"));
    loading->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_THEME);
    // Registered before the download is asked for, because with nothing to fetch the result
    // arrives inside downloadThemeRes().
    resources->registerEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_SUCCESS, this, &ThemeResOpener::onSuccess);
    resources->registerEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_FAILED, this, &ThemeResOpener::onFailed);
    resources->registerEvent(ThemeResMgrEvent::THEME_RES_DOWNLOAD_PROGRESS, this, &ThemeResOpener::onProgress);
    resources->downloadThemeRes(resId);
    return true;
}

// Stops the listening only; the download goes on, and a start() in the meantime gets the waiting
// box.
void ThemeResOpener::cancel() { ThemeResMgr::getInstance()->unregisterEvent(this); }

void ThemeResOpener::onProgress(ThemeResMgrEvent& event) {
    constexpr float SHARE = 0.9f;
    // Half of the download shows as 0.45 and all of it as 0.9, so the bar is not full before the
    // packages are open.
    LoadingMgr::getInstance()->setLoadingPercent(SHARE * event.percent, locateGetTranslation("downloading theme res"));
}

void ThemeResOpener::onSuccess() {
    cancel();
    dispatchEvent(ThemeResOpenerEvent(ThemeResOpenerEvent::OPENED));
}

void ThemeResOpener::onFailed(ThemeResMgrEvent& event) {
    cancel();
    auto* box = MsgBoxError::getInstance();
    box->setupUi(locateGetTranslation("download failed"), formatTranslated("Error #:%d", event.failedCode),
                 locateGetTranslation("Something happened and your new slots got lost along the way! Click [ OK ] to "
                                      "try again!"));
    box->show(this, &ThemeResOpener::onFailureClosed);
}

void ThemeResOpener::onFailureClosed(MsgBoxEvent& event) {
    if (event.getButtonType() == MsgBoxEvent::BUTTON_OK) {
        // A failure leaves the id in ThemeResMgr, so it need not be kept here.
        start(ThemeResMgr::getInstance()->getCurrDownloadingThemeResId(), true);
        return;
    }
    LoadingMgr::getInstance()->setLoadingPercent(1, locateGetTranslation("downloading theme resources..."));
    giveUp();
}

void ThemeResOpener::giveUp() {
    returnToLobby();
    dispatchEvent(ThemeResOpenerEvent(ThemeResOpenerEvent::GIVEN_UP));
}

// Who comes from another room waits before the loading screen.
void ThemeResOpener::returnToLobby() {
    if (SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY) return;
    LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_THEME);
}
