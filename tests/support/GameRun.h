#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Image.h"
#include "platform/Config.h"
#include "player/Finger.h"
#include "player/Frames.h"
#include "proj.android/jni/DeviceStrings.h"
#include "server/SampleWorld.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ToldHost.h"

class IWindow;

// The whole game in this process, without a display, in a folder of its own. Time passes only by its steps, so a minute
// takes a blink. Without a server it stays at its loading screen, a good place to show boxes and panels; with one it
// goes all the way. The servers keep step with its frames; server().holdAnswers(true) makes the line slow.
//
//     GameRun game({.withServer = true});
//     ASSERT_TRUE(game.waitForScene(SceneMgr::SCENE_LOBBY, 20));
//     game.tap("m_BtnSetting");
//     game.run(0.5f);
//     game.savePicture("settings");
class GameRun {
  public:
    static constexpr float FRAME = 1.0f / 60;

    struct Options {
        int width = 1280;
        int height = 720;
        bool withServer = false;
        SampleServer::Options server = {};  // its extras, and its luck
        DeviceIdentity device{"A1", "D1", "02:00:00:00:00:00", "", "", "2.3.4"};
        // Before the start: fills the external folder, changes the servers' answers.
        std::function<void(GameRun& game)> prepare = {};
    };

    GameRun() : GameRun(Options()) {}
    explicit GameRun(const Options& options);
    GameRun(const GameRun&) = delete;
    GameRun& operator=(const GameRun&) = delete;
    ~GameRun();

    // The game ends, and starts anew on the same device with the same servers.
    void startAgain();
    // False when the game refused to start; then nothing is ever shown.
    bool isStarted() const;
    const std::string& getFolder() const { return m_folder.path; }
    // The servers, when the game runs with them.
    WebServer& web() { return m_world->web; }
    SampleServer& server() { return m_world->server; }
    void setThemeInfo(int freeCount, int bonusGameCount);  // the server tells of the theme that he is in

    void step(float dt = FRAME);
    void run(float seconds);
    // The same in the longest steps that the game takes.
    void pass(float seconds);
    // Steps until the condition holds. False when it doesn't within so many seconds of game time; with a server, within
    // as many real ones as well, because a busy machine gives its threads no more than that.
    bool waitFor(const std::function<bool()>& condition, float seconds);
    bool waitForScene(int sceneId, float seconds);
    bool waitForWindow(const std::string& path, float seconds);

    // A window by ids on the way to it, as "MsgBoxCommon/m_BtnOk" or "m_BtnOk": in the topmost layer that takes
    // touches, each id anywhere below the one before. Null when there is none, or when it can't be seen.
    IWindow* find(const std::string& path) const { return Finger::find(path); }
    template <class Window>
    Window* find(const std::string& path) const {
        return dynamic_cast<Window*>(find(path));
    }
    // Its text, or an empty one.
    std::string getText(const std::string& path) const { return Finger::getText(path); }
    int64_t getNumber(const std::string& path) const;  // "1,200" is 1200, and without a text it is -1
    // A finger down and up on its middle. The test fails when something else is in the way.
    void tap(const std::string& path);
    void pressBack();
    void type(const std::string& text);

    engine::Image draw();
    // As build/test/pictures/NAME.png, to be looked at.
    void savePicture(const std::string& name);

    // It collects device identifiers, knows no friends, and the player cancels every login on a platform.
    ToldHost host;
    std::vector<std::string> assertBoxes;  // their texts

  private:
    void answerAsHost();
    void start();
    void end();

    const int m_width;
    const int m_height;
    const Config m_configBefore = Config::get();
    TemporaryFolder m_folder;
    TemporaryFolder m_privateFolder;
    std::unique_ptr<SampleWorld> m_world;
    Frames m_frames;
};
