/*
 * Runs the whole game inside a test, on an offscreen view, a clock set by hand and folders of its
 * own. The constructor prepares the process-wide singletons, answers for the host and then starts
 * the game; the destructor ends it and puts the settings back for the next test. In between, a
 * test moves time on with step(), run(), pass() or the waiting methods, and acts through taps,
 * keys and text. With a server, a SampleWorld stands behind the game and is stepped along with it.
 */
#include "tests/support/GameRun.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>

#include "app/CreateApplication.h"
#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/View.h"
#include "engine/input/Dialogs.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "messages/HostLoginMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/scene/SceneMgr.h"
#include "platform/ISystemUtil.h"
#include "tests/support/GraphicsFixture.h"
#include "timeline/TimeLine.h"
#include "ui/UiSystem.h"

using engine::Director;

namespace {

// Noon in UTC, as microseconds since 1970, which makes it the first of June from UTC-12 to UTC+11.
constexpr int64_t FIRST_OF_JUNE_2026 = 1'780'315'200'000'000;

// Chance is the same in every run, or one spin in some dozens would win a bonus game that its test doesn't expect.
SampleServer::Options withLoadedDice(SampleServer::Options options) {
    // A seed or fixed luck chosen by the test is left as it is.
    if (!options.hasFixedLuck && !options.seed) options.seed = 1;
    return options;
}

}  // namespace

GameRun::GameRun(const Options& options) : m_width(options.width), m_height(options.height) {
    engine::Clock::setManual(FIRST_OF_JUNE_2026);
    auto& files = engine::FileSystem::getInstance();
    files.setResourceFolder(GraphicsFixture::getBuildFolder() + "resources");
    files.setExternalFolder(m_folder.path);
    files.setPrivateFolder(m_privateFolder.path);
    setDevice(options.device);
    ISystemUtil::getInstance()->updateJniValue();
    answerAsHost();
    Config& config = Config::change();
    if (options.withServer) {
        m_world = std::make_unique<SampleWorld>(withLoadedDice(options.server));
        m_frames = Frames(m_world.get());
        m_world->web.configure(config);
        config.downloadPauseMilliseconds = "0";
    } else {
        config.UPDATE_SERVER_URL = config.UPDATE_SERVER_URL_RESERVE_1 = config.UPDATE_SERVER_URL_RESERVE_2 = "";
    }
    // Comes last before the start, so a test can still change the configuration, the folders or
    // the server before the game reads them.
    if (options.prepare) options.prepare(*this);
    start();
}

GameRun::~GameRun() {
    // The game must end first, while the device, clock and configuration it runs on are still in
    // place.
    end();
    engine::Dialogs::getInstance().setPresenter({});
    setDevice({});
    ISystemUtil::getInstance()->updateJniValue();
    engine::Clock::setSystem();
    Config::change() = m_configBefore;
}

void GameRun::start() {
    if (!engine::View::getInstance().open(m_width, m_height, engine::View::Kind::Offscreen)) {
        throw std::runtime_error("no view");
    }
    engine::View::getInstance().setFrameSize(m_width, m_height);
    // Without a server the game has all that it would download.
    if (!m_world) engine::FileSystem::getInstance().addSearchRoot(GraphicsFixture::getBuildFolder() + "downloads");
    Director::getInstance().surfaceCreated(createApplication);
    // What follows needs a running game; without a scene there is nothing to set or close.
    if (!isStarted()) return;
    // The one pop-up of the lobby that no server asks for.
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_NOTICE, false);
    if (!m_world) UiSystem::getInstance()->closeAllModalWindows();  // it says that it found no server
}

void GameRun::end() {
    // Asked before the shutdown, since the answer hangs on the running scene.
    const bool wasStarted = isStarted();
    if (wasStarted) ReelHarbor::resetGame();  // waits for the threads
    Director::getInstance().shutDown();
    if (wasStarted) {
        RootTimeLine::getInstance()->removeAllSubTimeLines();
        ReelHarbor::terminate();
    }
    // start() adds its root each time, so startAgain() would otherwise pile them up.
    engine::FileSystem::getInstance().removeAllSearchRoots();
}

// The folders, configuration, clock and server outlive this, so the game finds what it saved, as
// after a restart on a device.
void GameRun::startAgain() {
    end();
    start();
}

// Must be in place before start(), as the game may ask while it loads. Only boxes titled "Assert
// error" are kept, for tests to look at; others vanish. Each answer names the platform that was
// asked for.
void GameRun::answerAsHost() {
    const auto noteAssertBox = [this](const std::string& title, const std::string& text) {
        if (title == "Assert error") assertBoxes.push_back(text);
    };
    engine::Dialogs::getInstance().setPresenter({noteAssertBox, nullptr});
    host.answer<MsgColletDeviceInfoRequest>([](auto&) { ToldHost::tell(MsgCollectAdidEnd()); });
    host.answer<MsgPlatformLoginRequest>([](const MsgPlatformLoginRequest& request) {
        MsgPlatformLoginResponse answer;
        answer.platform = request.platform;
        answer.result = 1;
        ToldHost::tell(answer);
    });
    host.answer<MsgPlatformFriendsRequest>([](const MsgPlatformFriendsRequest& request) {
        MsgPlatformFriendsResponse answer;
        answer.platform = request.platform;
        ToldHost::tell(answer);
    });
}

bool GameRun::isStarted() const { return Director::getInstance().getRunningScene() != nullptr; }

// Needs a run with a server and a player at a machine, whose theme id it takes. Counts of bonus
// games above 255 wrap around.
void GameRun::setThemeInfo(int freeCount, int bonusGameCount) {
    MsgSyncThemeInfo theme;
    theme.themeId = HandlerTheme::getInstance()->getCurrThemeId();
    theme.defaultLines = 25;
    theme.defaultBet = 100;
    theme.freeCount = freeCount;
    theme.bonusGameCount = static_cast<uint8_t>(bonusGameCount);
    server().send(std::move(theme));
}

void GameRun::step(float dt) { m_frames.step(dt); }

void GameRun::run(float seconds) {
    for (float passed = 0; passed < seconds; passed += FRAME) step();
}

void GameRun::pass(float seconds) {
    // Fewer, longer steps for long waits: 3 seconds take about 100.
    constexpr float LONG_STEP = 0.03F;
    for (float passed = 0; passed < seconds; passed += LONG_STEP) step(LONG_STEP);
}

bool GameRun::waitFor(const std::function<bool()>& condition, float seconds) {
    using Clock = std::chrono::steady_clock;
    // The server answers in real time while game time may run much faster, so giving up takes
    // both: the seconds must have passed in the game and on the real clock. Without a server the
    // real limit is zero and game time alone decides. A condition that already holds costs no
    // step.
    const auto end = Clock::now() + std::chrono::duration<float>(m_world ? seconds : 0);
    for (float passed = 0; !condition(); passed += FRAME) {
        if (passed >= seconds && Clock::now() >= end) return false;
        step();
    }
    return true;
}

bool GameRun::waitForScene(int sceneId, float seconds) {
    return waitFor([sceneId] { return SceneMgr::getInstance()->getCurrSceneId() == sceneId; }, seconds);
}

bool GameRun::waitForWindow(const std::string& path, float seconds) {
    return waitFor([&] { return find(path) != nullptr; }, seconds);
}

// "1,234,500" gives 1234500 and an empty text -1. A text that doesn't begin with a number throws.
int64_t GameRun::getNumber(const std::string& path) const {
    std::string digits = getText(path);
    std::erase(digits, ',');
    return digits.empty() ? -1 : std::stoll(digits);
}

void GameRun::tap(const std::string& path) {
    Finger finger;
    const bool pressed = finger.press(path);
    EXPECT_TRUE(pressed) << finger.getProblem();
    if (!pressed) return;
    // Press and release each get a step, so that the game sees them in separate frames. A failed
    // press marks the test as failed but lets it go on.
    step();
    finger.release();
    step();
}

void GameRun::pressBack() {
    engine::Input::getInstance().keyPressed(engine::Key::Back);
    step();
}

void GameRun::type(const std::string& text) {
    engine::Input::getInstance().textInserted(text);
    step();
}

engine::Image GameRun::draw() { return Frames::draw(); }

void GameRun::savePicture(const std::string& name) {
    const std::string folder = GraphicsFixture::getBuildFolder() + "pictures/";
    std::filesystem::create_directories(folder);
    draw().savePng(folder + name + ".png");
}
