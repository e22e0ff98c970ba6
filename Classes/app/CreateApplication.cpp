/*
 * Runs the game through its life in the process: start, background, foreground and end. At launch
 * the settings are opened before ReelHarbor::initialize, which reads and writes the count of
 * unfinished starts there, and the scene is built last because it uses the modules that initialize
 * has started. The two background callbacks stop and start the same three things, animation, audio
 * and interface, so a new thing stopped in one needs its counterpart in the other.
 */
#include "app/CreateApplication.h"

#include <cstdlib>

#include "app/ReelHarbor.h"
#include "engine/audio/AudioEngine.h"
#include "engine/base/Clock.h"
#include "engine/files/FileSystem.h"
#include "engine/files/SettingsStore.h"
#include "loader/LoaderMgr.h"
#include "modules/mise/HandlerMise.h"
#include "net/IMsgMgr.h"
#include "platform/Config.h"
#include "platform/LogUtil.h"
#include "ui/UiSystem.h"

namespace {

class GameApplication : public engine::Application {
  public:
    // Before the process ends: a thread that goes on would crash on what the libraries have cleared away by then.
    ~GameApplication() override {
        LoaderMgr::getInstance()->reset();
        IMsgMgr::getInstance()->reset();
        engine::AudioEngine::getInstance().end();
    }

    bool applicationDidFinishLaunching() override {
        // The remainder keeps the seed between 0 and 999999; it changes with each microsecond, so
        // two launches seldom share a sequence.
        srand48(engine::Clock::nowMicroseconds() % 1000000);
        auto& director = engine::Director::getInstance();
        director.setAnimationInterval(1.0F / 60);
        const auto& files = engine::FileSystem::getInstance();
        // Comes before the settings are opened, as their files lie in these same two folders.
        for (const std::string& folder : {files.getPrivateFolder(), files.getExternalFolder()}) {
            engine::FileSystem::removeUnfinished(folder);
        }
        engine::SettingsStore::getInstance().open(files.getPrivateFolder() + Config::SETTINGS_FILE,
                                                  files.getExternalFolder() + Config::SETTINGS_FILE);
        // False means that the shipped files didn't start either, where a start with downloaded
        // packages was tried first. Some modules may be running by then, so terminate ends them.
        if (!ReelHarbor::initialize()) {
            LogUtil::getInstance()->debug("ReelHarbor initialize failed");
            ReelHarbor::terminate();
            return false;
        }
        // HandlerMise is one of the modules, so this has to wait until initialize has succeeded.
        HandlerMise::getInstance()->platformLog(HandlerMise::LOG_LAUNCHED);
        director.runScene(ReelHarbor::scene());
        return true;
    }

    void applicationDidEnterBackground() override {
        ReelHarbor::onUpdateCheckHeldUp();  // the player leaves by this way, a crash never does
        engine::Director::getInstance().stopAnimation();
        engine::AudioEngine::getInstance().pauseMusic();
        engine::AudioEngine::getInstance().pauseAllEffects();  // some play until the game ends them
        UiSystem::getInstance()->suspend();
    }

    void applicationWillEnterForeground() override {
        engine::Director::getInstance().startAnimation();
        engine::AudioEngine::getInstance().resumeMusic();
        engine::AudioEngine::getInstance().resumeAllEffects();
        UiSystem::getInstance()->resume();
    }
};

}  // namespace

std::unique_ptr<engine::Application> createApplication() { return std::make_unique<GameApplication>(); }
