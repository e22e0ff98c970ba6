#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/IEventDispatcher.h"
#include "loader/BatchLoader.h"
#include "utils/Json.h"

class LoadDataEvent;
class MsgBoxEvent;
class SystemEvent;

// What happens behind the loading screen from every start and restart to the login: the server configuration, the
// patch list, the changed base packages. The pop-up configuration and the promotion are fetched beside the login.
class UpdateMgr : public IEventDispatcher {
  public:
    // In the order in which they become search roots.
    static const std::vector<std::string> BASE_PACKAGES;

    static UpdateMgr* getInstance();

    bool initialize();
    void terminate();

    void checkUpdate();

    const std::string& getLastVersion() const { return m_lastVersion; }
    bool isLastVersion() const { return m_isLastVersion; }
    bool getGuestFirstLoginGuidance() const { return m_guestFirstLoginGuidance; }
    bool isOpenDailyPvpFun() const { return m_dailyPvpOpen; }
    // Fetched by this check, in place of those with which the game has started.
    bool hasNewBasePackages() const { return m_baseLoader.getNumDownloadedFiles() > 0; }
    int getUpdateBehave() const { return 0; }

    // Whether the other version is newer than the current one. An empty one never is.
    static bool isNewerVersion(const std::string& current, const std::string& other);

  private:
    UpdateMgr();
    ~UpdateMgr() override;

    void startLoadingUpdateInfo();
    void onUpdateInfo(LoadDataEvent& event);
    void applyUpdateInfo(const JsonValue& config);
    void applyClientUpdate();
    void onRetryBox(MsgBoxEvent& event);
    void onMaintainBox(MsgBoxEvent& event);
    void onForceUpdateBox(MsgBoxEvent& event);
    void onUpdateBox(MsgBoxEvent& event);
    void showBox(const std::string& message, const std::string& title, uint32_t flags,
                 void (UpdateMgr::*onClosed)(MsgBoxEvent&), const std::string& okText = "OK");
    void requestClientUpdate();
    void onUpdateRequested(SystemEvent& /*event*/) { applyClientUpdate(); }

    void startLoadingPatchList();
    void onPatchList(LoadDataEvent& event);
    void startLoadingBasePackages();
    void onBasePackagesProgress(BatchLoaderEvent& event);
    void onBasePackagesComplete(BatchLoaderEvent& event);
    void startLogin();

    void startLoadingPopUpInfo();
    void onPopUpInfo(LoadDataEvent& event);
    void startLoadingPromotionInfo();
    void onPromotionInfo(LoadDataEvent& event);

    std::vector<std::string> m_vUpdateServerUrl;
    size_t m_usedUpdateServerUrlIndex = 0;
    std::vector<std::string> m_vPopUpServerUrl;
    size_t m_usedPopUpServerUrlIndex = 0;
    unsigned m_run = 0;  // counts the checks; a box of an earlier one is no longer listened to
    unsigned m_runOfBox = 0;
    JsonValue m_clientUpdate;
    std::string m_lastVersion;
    bool m_isLastVersion = true;
    bool m_guestFirstLoginGuidance = false;
    bool m_dailyPvpOpen = false;
    BatchLoader m_baseLoader;
};
