/*
 * Sets up one player's chapter with servers of its own and hands the running game from one player
 * to the next. The clock is set to a fixed time before the sample server is built, and the
 * constructor's body then points the game's configuration at the new web server. For the next
 * player the old visit is destroyed first, then the settings are cleared, and the game restarts
 * last.
 */
#include "player/Visit.h"

#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "engine/files/SettingsStore.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "platform/Config.h"
#include "utils/PlatformUtil.h"

static SampleServer::Options beginTheDay() {
    constexpr int64_t A_MONDAY_NOON = 1'780'315'200'000'000;
    engine::Clock::setManual(A_MONDAY_NOON);
    return {.extras = ALL_EXTRAS, .hasFixedLuck = true};
}

static void forgetSettings() {
    const std::string path = engine::FileSystem::getInstance().getPrivateFolder() + Config::SETTINGS_FILE;
    std::filesystem::remove(path);
    engine::SettingsStore::getInstance().open(path);
    GameSettingMgr::getInstance()->terminate();
    GameSettingMgr::getInstance()->initialize();
}

Visit::Visit(const std::filesystem::path& pictures, int httpPort)
    : chapter(pictures.filename()), world(beginTheDay(), httpPort), tour(chapter, pictures, world.server, world.web) {
    world.web.configure(Config::change());
    Config::change().downloadPauseMilliseconds = "0";
}

std::unique_ptr<Visit> Visit::follow(std::unique_ptr<Visit> last, const std::filesystem::path& pictures) {
    ReelHarbor::resetGame();
    // Read while the old server still exists, because the next one takes over its port: an address
    // that ends in ":8080" gives 8080.
    const std::string address = last->world.web.getAddress();
    last.reset();
    forgetSettings();
    auto visit = std::make_unique<Visit>(pictures, std::stoi(address.substr(address.rfind(':') + 1)));
    ReelHarbor::restartGame(LOGIN_PLATFORM_GUEST, true);
    return visit;
}
