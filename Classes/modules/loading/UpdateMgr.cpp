/*
 * Leads from the start of the game to the login through a chain of loads and boxes, in which the
 * callback of one step starts the next. checkUpdate begins the chain and needs the addresses that
 * initialize has collected. Several addresses of one kind are tried in order, through an index
 * that moves on with each answer. The part of the configuration about the client is kept, so that
 * its box can come again without another load. Boxes carry the number of the check that showed
 * them, and an answer that belongs to an older check is dropped.
 */
#include "modules/loading/UpdateMgr.h"

#include "app/ReelHarbor.h"
#include "loader/HttpTransfer.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "messages/HostMessages.h"
#include "modules/game_events/HandlerEventPoster.h"
#include "modules/game_events/HandlerNewPlayerPoster.h"
#include "modules/game_events/HandlerOrvPromotion.h"
#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/game_review/GameReviewInfo.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

namespace {

// Parts 0 to 2 are compared. Versions that differ only after them count as equal.
constexpr int COMPARED_VERSION_PARTS = 3;

void setPercent(float percent, const std::string& text) { LoadingMgr::getInstance()->setLoadingPercent(percent, text); }

void platformLog(int step) { HandlerMise::getInstance()->platformLog(step); }

// Works on its own copy and keeps the order. A reserve address left empty drops out, so {a, "", c}
// becomes {a, c} and no request goes to an empty address.
std::vector<std::string> withoutEmpty(std::vector<std::string> urls) {
    std::erase(urls, "");
    return urls;
}

std::string withGameId(const std::string& url) { return formatLoaded(url, "%s", Config::get().GAME_ID); }

}  // namespace

// Created on the first call and never deleted, so the pointer that loads, boxes and the scheduler
// hold stays valid until the process ends.
UpdateMgr* UpdateMgr::getInstance() {
    static auto* instance = new UpdateMgr;
    return instance;
}

UpdateMgr::UpdateMgr() = default;
UpdateMgr::~UpdateMgr() = default;

bool UpdateMgr::initialize() {
    const Config& config = Config::get();
    // Both lists are replaced as a whole, so a second call adds nothing twice. The main address
    // stays in front of its reserves and is asked first.
    m_vUpdateServerUrl = withoutEmpty(
        {config.UPDATE_SERVER_URL, config.UPDATE_SERVER_URL_RESERVE_1, config.UPDATE_SERVER_URL_RESERVE_2});
    m_vPopUpServerUrl =
        withoutEmpty({config.AD_SERVER_URL, config.AD_SERVER_URL_RESERVE_1, config.AD_SERVER_URL_RESERVE_2});
    return true;
}

void UpdateMgr::terminate() {
    // Only the positions go back to the front; the address lists stay until initialize replaces
    // them.
    m_usedUpdateServerUrlIndex = 0;
    m_usedPopUpServerUrlIndex = 0;
}

bool UpdateMgr::isNewerVersion(const std::string& current, const std::string& other) {
    if (other.empty()) return false;
    // The first part that differs decides, and the parts are compared as numbers: for 1.9.0
    // against 1.10.0 the second part gives 9 < 10, so the other is newer, where a comparison of
    // the texts would say the opposite. Equal versions fall through to false.
    for (int part = 0; part < COMPARED_VERSION_PARTS; ++part) {
        const int mine = StringUtil::getVersionPart(current, part);
        const int theirs = StringUtil::getVersionPart(other, part);
        if (mine != theirs) return mine < theirs;
    }
    return false;
}

// What a check before this one still waits for must not go on beside it, or two logins would follow.
void UpdateMgr::checkUpdate() {
    LoaderMgr::getInstance()->removeLoadingHandler(this);
    m_baseLoader.reset();
    // A box left open by an earlier check has the old number in m_runOfBox, so its callback
    // returns without doing anything.
    ++m_run;
    setPercent(LoadingMgr::LOADING_PERCENT_START_GAME, "Checking Update ...");
    LoadingMgr::getInstance()->startLoading(SceneMgr::SCENE_LOADING, SceneLoading::LOADING_PANEL_START);
    m_usedUpdateServerUrlIndex = 0;
    startLoadingUpdateInfo();
}

void UpdateMgr::startLoadingUpdateInfo() {
    platformLog(HandlerMise::LOG_CONFIG_REQUEST);
    setPercent(LoadingMgr::LOADING_PERCENT_START_LOADING_SERVER_LIST, "Checking Update ...");
    // The index counts the answers that were of no use. With two addresses, 0 and 1 are requested,
    // and 2 leads on to the copy kept from an earlier start. An empty list goes there at once.
    if (m_usedUpdateServerUrlIndex < m_vUpdateServerUrl.size()) {
        LoaderMgr::getInstance()->loadData(withGameId(m_vUpdateServerUrl[m_usedUpdateServerUrlIndex]), this,
                                           &UpdateMgr::onUpdateInfo, 0, 1);
        return;
    }
    LogUtil::getInstance()->debug(
        "UpdateMgr::startLoadingUpdateInfo m_usedUpdateServerUrlIndex= %d,m_vUpdateServerUrl num = %d",
        static_cast<int>(m_usedUpdateServerUrlIndex), static_cast<int>(m_vUpdateServerUrl.size()));
    // This is the text that onUpdateInfo stored after its last good answer. With it the game can
    // start while no configuration server answers; only without a usable copy is the player asked.
    const auto kept = JsonValue::parse(
        GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_UPDATE_SERVER_INFO_CACHE));
    if (kept.isObject()) return applyUpdateInfo(kept);

    showBox("get update info failed, retry ?", "Network Problem", MsgBoxCommon::FLAG_OK_CLOSE, &UpdateMgr::onRetryBox,
            "Reconnect");
}

void UpdateMgr::onRetryBox(MsgBoxEvent& event) {
    if (m_runOfBox != m_run) return;
    // Closing the box counts as a refusal too, and the game ends, because nothing can go on
    // without a configuration.
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) return ReelHarbor::endGame();
    // Without this the index would still be past the end, and the box would come back with no new
    // request made.
    m_usedUpdateServerUrlIndex = 0;
    startLoadingUpdateInfo();
}

void UpdateMgr::onUpdateInfo(LoadDataEvent& event) {
    setPercent(LoadingMgr::LOADING_PERCENT_END_LOADING_SERVER_LIST, "get update info ...");
    // Moved on before the answer is judged, so that the call below for a bad answer asks the next
    // address and not the same one again.
    ++m_usedUpdateServerUrlIndex;
    // A failed load becomes an empty value, so one test covers it together with an answer that is
    // no JSON object, such as an error page.
    const auto config = event.isSuccess() ? JsonValue::parse(event.getData()) : JsonValue();
    if (!config.isObject()) return startLoadingUpdateInfo();
    // Stored only after the test above, so a bad answer cannot displace the last good copy. The
    // raw text is kept and parsed again when needed.
    GameSettingMgr::getInstance()->setString(GameSettingMgrEvent::SETTING_UPDATE_SERVER_INFO_CACHE, event.getData());
    platformLog(HandlerMise::LOG_CONFIG_RECEIVED);
    applyUpdateInfo(config);
}

void UpdateMgr::applyUpdateInfo(const JsonValue& config) {
    // Anything but the text "0" counts as maintenance. This is decided before the rest is applied,
    // so the server list and the flags keep their former values. The kept copy of the
    // configuration passes through here as well.
    if (config["isMaintain"].asString() != "0") {
        platformLog(HandlerMise::LOG_MAINTENANCE);
        ReelHarbor::onUpdateCheckHeldUp();
        auto* box = MsgBoxError::getInstance();
        box->setupUi(locateGetTranslation("Maintain"), "", config["maintainMsg"].asString(),
                     locateGetTranslation("OK"));
        m_runOfBox = m_run;
        box->show(this, &UpdateMgr::onMaintainBox);
        return;
    }
    m_guestFirstLoginGuidance = config["guestFirstLogin"].asString() != "0";
    m_dailyPvpOpen = config["dailyPvp"].asString() != "0";

    auto* login = HandlerLogin::getInstance();
    // Every check fills the list anew; without clearing it, a restart would add the same hosts
    // once more.
    login->clearServerList();
    for (const JsonValue& server : config["loginServer"].getItems()) {
        login->addServerInfo(server["isOpen"].asString() != "0", server["host"].asString());
    }
    // Comes after the loop, so that the whole list is mixed and not just a part of it.
    login->randomServerList();
    // Kept as a member because applyClientUpdate runs again from it when the player has been sent
    // to the store.
    m_clientUpdate = config["clientUpdate"];
    applyClientUpdate();
}

void UpdateMgr::onMaintainBox(MsgBoxEvent&) {
    if (m_runOfBox == m_run) ReelHarbor::endGame();
}

void UpdateMgr::applyClientUpdate() {
    const JsonValue& update = m_clientUpdate;
    const std::string current = ISystemUtil::getInstance()->getVersionName();
    const int isUpdate = static_cast<int>(update["isUpdate"].asInt());
    const std::string forcedBelow = update["version"].asString();
    const std::string offeredBelow = update["version_prompt"].asString();
    m_lastVersion = update["version_last"].asString();
    // Also true when the running version is ahead of the last one, or when the configuration names
    // none, since an empty version is never newer.
    m_isLastVersion = !isNewerVersion(current, m_lastVersion);
    GameReviewInfo::getInstance()->gameReviewUpdateInfo(isUpdate, m_lastVersion, forcedBelow, offeredBelow);

    // An isUpdate of 0 switches off both boxes. With 1.4.0 running, a version of 1.3.0 and a
    // version_prompt of 1.5.0, nothing is forced but the update is offered. A client that already
    // has the named version gets no box.
    const bool isForced = isUpdate && isNewerVersion(current, forcedBelow);
    const bool isOffered = isUpdate && isNewerVersion(current, offeredBelow);
    if (!isForced && !isOffered) return startLoadingPatchList();
    const std::string content = update["content"].asString();
    // Forced goes before offered when both hold. Its box has just the OK button, and its callback
    // does not lead to the patch list, so the check stays here until the client is new enough.
    if (isForced) {
        platformLog(HandlerMise::LOG_UPDATE_FORCED);
        showBox(content, "Force Update", MsgBoxCommon::FLAG_OK, &UpdateMgr::onForceUpdateBox);
    } else {
        platformLog(HandlerMise::LOG_UPDATE_OFFERED);
        showBox(content, "Client Update", MsgBoxCommon::FLAG_YES_NO_CLOSE, &UpdateMgr::onUpdateBox);
    }
}

// The common boxes of the check all go through here, so that none is shown without the number its
// callback compares.
void UpdateMgr::showBox(const std::string& message, const std::string& title, uint32_t flags,
                        void (UpdateMgr::*onClosed)(MsgBoxEvent&), const std::string& okText) {
    ReelHarbor::onUpdateCheckHeldUp();
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation(message), locateGetTranslation(title), flags, locateGetTranslation("Yes"),
                 locateGetTranslation(okText), locateGetTranslation("No"), "");
    m_runOfBox = m_run;
    box->show(this, onClosed);
}

// The player may come back from the store without it, and finds the box again.
void UpdateMgr::requestClientUpdate() {
    MsgUpdateRequest request;
    request.url = m_clientUpdate["url"].asString();
    ISystemUtil::getInstance()->sendLocalMessage(&request);
    // Scheduled with a delay of 0 and not called directly, so that the shared box is set up again
    // only after the callback of its closing has returned.
    UiSystem::getInstance()->scheduleUpdateOnce(0, this, &UpdateMgr::onUpdateRequested);
}

void UpdateMgr::onForceUpdateBox(MsgBoxEvent&) {
    if (m_runOfBox == m_run) requestClientUpdate();
}

void UpdateMgr::onUpdateBox(MsgBoxEvent& event) {
    if (m_runOfBox != m_run) return;
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) return requestClientUpdate();
    // No and closing both mean going on with the present client.
    startLoadingPatchList();
}

void UpdateMgr::startLoadingPatchList() {
    platformLog(HandlerMise::LOG_PATCH_LIST_REQUEST);
    setPercent(LoadingMgr::LOADING_PERCENT_START_LOADING_PATCH_LIST, "get patch file list ...");
    LoaderMgr::getInstance()->loadData(LoaderMgr::getResourceUrl(PatchFileMgr::REMOTE_PATCH_FILE_LIST), this,
                                       &UpdateMgr::onPatchList);
}

void UpdateMgr::onPatchList(LoadDataEvent& event) {
    setPercent(LoadingMgr::LOADING_PERCENT_END_LOADING_PATCH_LIST, "get patch file list ...");
    // Whatever else comes in its place names no package, and every package would count as current.
    if (!event.isSuccess() || !PatchFileMgr::getInstance()->initRemotePatchFileList(event.getData())) {
        platformLog(HandlerMise::LOG_PATCH_LIST_FAILED);
        ReelHarbor::onUpdateCheckHeldUp();
        return startLoadingPatchList();
    }
    platformLog(HandlerMise::LOG_PATCH_LIST_RECEIVED);
    startLoadingBasePackages();
}

void UpdateMgr::startLoadingBasePackages() {
    setPercent(LoadingMgr::LOADING_PERCENT_START_LOADING_BASE_PATCH_FILES, "get base patch file ...");
    m_baseLoader.reset();
    // The loader is a member and is used again by the next check. Handlers left from the last one
    // would be called beside the new ones, and the login would start twice.
    m_baseLoader.clearAllEvents();
    for (const std::string& fileId : BASE_PACKAGES) {
        std::string url;
        // A package is added only when it is out of date and an address for it is known; one
        // without an address is passed over and does not hold up the rest.
        if (PatchFileMgr::getInstance()->isUpToDate(fileId)) continue;
        if (PatchFileMgr::getInstance()->getRemoteFileUrl(url, fileId)) m_baseLoader.addFile(fileId, url);
    }
    // With nothing to fetch no completion event is waited for, and the login follows directly.
    if (m_baseLoader.getNumFiles() == 0) return startLogin();
    platformLog(HandlerMise::LOG_PACKAGES_STARTED);
    // Both handlers are in place before the download starts, so that no early event is lost.
    m_baseLoader.registerEvent(BatchLoaderEvent::DOWNLOAD_COMPLETE, this, &UpdateMgr::onBasePackagesComplete);
    m_baseLoader.registerEvent(BatchLoaderEvent::DOWNLOAD_PROGRESS, this, &UpdateMgr::onBasePackagesProgress);
    m_baseLoader.startDownload();
}

void UpdateMgr::onBasePackagesProgress(BatchLoaderEvent& event) {
    constexpr float START = LoadingMgr::LOADING_PERCENT_START_LOADING_BASE_PATCH_FILES;
    constexpr float END = LoadingMgr::LOADING_PERCENT_END_LOADING_BASE_PATCH_FILES;
    // Maps the progress of the batch onto its share of the loading bar: 0 gives START, 1 gives END
    // and 0.5 the middle between them.
    setPercent(START + (END - START) * event.progress, formatTranslated("downloading file %s", event.fileId));
}

void UpdateMgr::onBasePackagesComplete(BatchLoaderEvent& event) {
    if (event.allFilesDownloadingSuccess) {
        platformLog(HandlerMise::LOG_PACKAGES_RECEIVED);
        setPercent(LoadingMgr::LOADING_PERCENT_END_LOADING_BASE_PATCH_FILES, "download base patch file ...");
    } else {
        platformLog(HandlerMise::LOG_PACKAGE_FAILED);
    }
    // A package that failed does not keep the player out; the login follows in either case.
    startLogin();
}

void UpdateMgr::startLogin() {
    ReelHarbor::onBasePatchFileLoaded();
    ReelHarbor::startLogin();
    // An earlier check may have left the index at the end, and then no address would be asked.
    m_usedPopUpServerUrlIndex = 0;
    startLoadingPopUpInfo();
    startLoadingPromotionInfo();
}

void UpdateMgr::startLoadingPopUpInfo() {
    platformLog(HandlerMise::LOG_POP_UP_REQUEST);
    // When the last address has failed this ends with a log entry alone, since the login does not
    // depend on it.
    if (m_usedPopUpServerUrlIndex >= m_vPopUpServerUrl.size()) return platformLog(HandlerMise::LOG_POP_UP_FAILED);
    LoaderMgr::getInstance()->loadData(withGameId(m_vPopUpServerUrl[m_usedPopUpServerUrlIndex]), this,
                                       &UpdateMgr::onPopUpInfo);
}

void UpdateMgr::onPopUpInfo(LoadDataEvent& event) {
    ++m_usedPopUpServerUrlIndex;
    // An empty answer counts as a failure here, and the next address is tried.
    if (!event.isSuccess() || event.getData().empty()) return startLoadingPopUpInfo();
    platformLog(HandlerMise::LOG_POP_UP_RECEIVED);
    const auto config = JsonValue::parse(event.getData());
    if (config.isNothing()) return;
    HandlerMise::getInstance()->translatAdsConfig(config["placardConfig"]);
    HandlerEventPoster::getInstance()->translatEventPosterInfo(config["holidayPopConfig"]);
    HandlerNewPlayerPoster::getInstance()->translatNewPlayerPosterInfo(config["newbieGift"]);
    if (ISystemUtil::getInstance()->isPromotionSupported()) {
        HandlerQvaPromotion::getInstance()->translatPromotionStandbyInfo(config["appRecommendConfig"]);
    }
}

void UpdateMgr::startLoadingPromotionInfo() {
    auto* system = ISystemUtil::getInstance();
    // The login has only just begun, so the account is the one of the last login. Where none above
    // 0 is stored, nothing is requested.
    const int64_t account = GameSettingMgr::getInstance()->getInt64(GameSettingMgrEvent::SETTING_LAST_LOGIN_ORV_ID);
    if (!system->isPromotionSupported() || account <= 0) return;
    const std::string url = HandlerOrvPromotion::getServiceUrl(account, HandlerOrvPromotion::FETCH_PROMOTION);
    // The address is built from the account, so its query is kept out of the log.
    LogUtil::getInstance()->debug("UpdateMgr::startLoadingPromotionInfo promotionUrl = %s", withoutQuery(url).c_str());
    LoaderMgr::getInstance()->loadData(url, this, &UpdateMgr::onPromotionInfo);
}

void UpdateMgr::onPromotionInfo(LoadDataEvent& event) {
    const auto answer = event.isSuccess() ? JsonValue::parse(event.getData()) : JsonValue();
    // The default of -1 makes an answer without an error field count as failed; only an explicit 0
    // passes.
    if (!answer.isObject() || answer["error"].asInt(-1) != 0) return;
    HandlerOrvPromotion::getInstance()->translatPromotionInfo(answer["result"]);
}
