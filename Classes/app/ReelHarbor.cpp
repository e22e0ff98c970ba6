#include "app/ReelHarbor.h"

#include <curl/curl.h>

#include <algorithm>
#include <string>

#include "app/LayerMain.h"
#include "app/Modules.h"
#include "app/MsgBoxes.h"
#include "app/Scenes.h"
#include "engine/files/FileSystem.h"
#include "engine/files/SettingsStore.h"
#include "engine/graphics/TextureCache.h"
#include "engine/scene/Director.h"
#include "loader/PatchFileMgr.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/item/HandlerItem.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/scene/SceneMgr.h"
#include "modules/scene/Whereabouts.h"
#include "modules/sound/SoundMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "script/ScriptInterface.h"
#include "timeline/TimeLine.h"
#include "ui/UiParser.h"

namespace {

constexpr const char* UNFINISHED_STARTS = "unfinished_starts";

// A start with downloaded packages may fail or crash before it can ask for better ones. So it counts until its update
// check is through, and after one that never got there the next goes without them. Then they get a second chance, as
// the player may just have closed the game; after that they wait for others to come.
bool mayStartWithPackages() {
    constexpr int GIVEN_UP = 3;
    auto& settings = engine::SettingsStore::getInstance();
    const int unfinished = settings.getInt(UNFINISHED_STARTS, 0);
    settings.setInt(UNFINISHED_STARTS, std::min(unfinished + 1, GIVEN_UP));
    return unfinished % 2 == 0;
}

}  // namespace

bool ReelHarbor::initialize() {
    constexpr float DOWN_SAMPLE_HEIGHT = 480;
    auto* system = ISystemUtil::getInstance();
    auto* log = LogUtil::getInstance();
    system->setGameId(Config::get().GAME_ID);
    const float height = engine::Director::getInstance().getWindowSize().height;
    engine::TextureCache::getInstance().setDownSample(height < DOWN_SAMPLE_HEIGHT);
    const std::string folder = system->getExternalFileDir();
    log->debug("external storage: %s", folder.c_str());
    system->makeDir(folder);
    m_isStartedWithPackages = mountBasePackages();
    log->debug("add base search file path End!");
    if (startModules()) return true;
    if (!m_isStartedWithPackages) return false;

    log->error("the game doesn't start with what was downloaded, and goes on with what it was shipped with");
    terminate();
    for (const std::string& package : UpdateMgr::BASE_PACKAGES) {
        engine::FileSystem::getInstance().removeSearchRoot(PatchFileMgr::getLocalPath(package));
    }
    engine::TextureCache::getInstance().forgetFailures();
    m_isStartedWithPackages = false;
    return startModules();
}

// False when there is none, or when the game must start without them.
bool ReelHarbor::mountBasePackages() {
    const auto& packages = UpdateMgr::BASE_PACKAGES;
    if (std::none_of(packages.begin(), packages.end(), PatchFileMgr::isInstalled) || !mayStartWithPackages())
        return false;
    auto* patches = PatchFileMgr::getInstance();
    patches->initialize();
    for (const std::string& package : packages) {
        patches->discardDamaged(package);
        PatchFileMgr::open(package);
    }
    return true;
}

bool ReelHarbor::startModules() {
    auto* log = LogUtil::getInstance();
    curl_global_init(CURL_GLOBAL_ALL);
    RootTimeLine::getInstance()->begin();
    SceneMgr::getInstance()->setSceneFactory(createScene);
    installScriptInterface();
    MsgBoxMgr::getInstance()->setMsgBoxes(getMsgBoxes());
    for (const Module& module : getModules()) {
        if (module.initialize()) continue;
        log->error("%s doesn't start", module.name);
        return false;
    }
    return true;
}

engine::RefPtr<engine::Node> ReelHarbor::scene() {
    engine::RefPtr<engine::Node> scene(new engine::Node);
    scene->addChild(LayerMain::create());
    startGame(ISystemUtil::getInstance()->getStartupLoginPlatform(), false);
    return scene;
}

bool ReelHarbor::addCustomParsers() {
    UiParser::getInstance()->addRegisteredParsers();
    return true;
}

// The old game ends at once: its login, heartbeat, transfers and boxes must not go on beside the new start-up check.
void ReelHarbor::restartGame(int platform, bool clearCache) {
    resetGame();
    startGame(platform, clearCache);
}

void ReelHarbor::startGame(int platform, bool clearCache) {
    m_ePlatform = platform;
    m_clearCache = clearCache;
    Whereabouts::getInstance()->onRestart();
    LogUtil::getInstance()->debug("ReelHarbor::restartGame current platform is %d", platform);
    UpdateMgr::getInstance()->checkUpdate();
}

void ReelHarbor::startLogin() {
    resetGame();
    auto* loading = LoadingMgr::getInstance();
    loading->setLoadingPercent(LoadingMgr::LOADING_PERCENT_START_PLATFORM_LOGIN, "start connecting to game server...");
    loading->startLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_START);
    LogUtil::getInstance()->debug("LOGIN_LOG:ReelHarbor::startLogin current platform is %d", m_ePlatform);
    HandlerLogin::getInstance()->requestPlatformLogin(static_cast<LOGIN_PLATFORM>(m_ePlatform), m_clearCache);
}

// By the network, the server or the player: a start that ends here is not the fault of the packages.
void ReelHarbor::onUpdateCheckHeldUp() {
    if (m_isStartedWithPackages) engine::SettingsStore::getInstance().remove(UNFINISHED_STARTS);
}

void ReelHarbor::onBasePatchFileLoaded() {
    const bool areNew = UpdateMgr::getInstance()->hasNewBasePackages();
    if (m_isStartedWithPackages || areNew) engine::SettingsStore::getInstance().remove(UNFINISHED_STARTS);
    for (const std::string& package : UpdateMgr::BASE_PACKAGES) {
        if (!PatchFileMgr::getInstance()->isRemoteFileExist(package) || !PatchFileMgr::open(package)) continue;
        LogUtil::getInstance()->debug(
            "ttt:ReelHarbor::onBasePatchFileLoaded add local file path to file system, sound strFileId = %s",
            package.c_str());
    }
    GameDefine::initialize("config/line_offset.xml");
    HandlerTheme::getInstance()->loadThemeNameXml();
    HandlerItem::getInstance()->loadItemConfig();
    HandlerEventsModule::getInstance()->loadEventPriorityConfig();
    HandlerEventsModule::getInstance()->loadSpecialEventConfig();
    if (areNew || !m_isStartedWithPackages) {
        // The lists that the start has read tell of other pictures and sounds than those that have come.
        ThemeResMgr::loadStyles("ui/main_ui");
        SoundMgr::getInstance()->loadThemeResConfig(0);
    }
    constexpr bool LOCAL_LOAD_LOBBY_ICONS = true;  // they ship with the game
    if (LOCAL_LOAD_LOBBY_ICONS || PatchFileMgr::isInstalled("lobby_icons.zip")) ThemeResMgr::loadStyles("lobby_icons");
}

void ReelHarbor::resetGame() {
    LogUtil::getInstance()->debug("reset game start");
    for (const Module& module : getModulesToReset()) module.reset();
    LogUtil::getInstance()->debug("reset game end");
}

void ReelHarbor::terminate() {
    for (const Module& module : getModulesToTerminate()) module.terminate();
    curl_global_cleanup();
}

void ReelHarbor::endGame() { ISystemUtil::getInstance()->endGame(); }
