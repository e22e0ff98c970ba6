#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "player/Finger.h"
#include "player/Story.h"
#include "server/Levels.h"

class SampleServer;
class WebServer;

// Plays one chapter of the tour as a new player would, from the start of the game, and saves a picture of every
// station. Advanced once a frame by whoever steps the frames. A chapter is a file in chapters/, under its name:
//
//     static Story play(Tour& tour) {
//         co_await tour.reachLobby();
//         co_await tour.insist("m_BtnSetting");
//         co_await tour.look("settings");
//     }
//     static const bool registered = Tour::addChapter("Settings", play);
//
// At its end the coins and gems on show are the server's, and the log has no error that wasn't expected.
class Tour {
  public:
    enum class State { Playing, Done, Failed };
    using Condition = std::function<bool()>;
    struct [[nodiscard]] Wait : std::suspend_always {
        void await_suspend(std::coroutine_handle<> story) const { tour->m_waiting = story; }
        Tour* tour;
    };

    static bool addChapter(const std::string& name, Story (*play)(Tour&));
    // How a player gets past what comes between when he is after something else: the window to tap, whenever it can be
    // pressed. Most boxes need no word here: their OK or close button is tried last.
    static bool addWayOn(const std::string& path);
    static bool addWayOn(std::function<std::string()> choosePath);  // empty for nothing
    static std::vector<std::string> listWaysOn();

    Tour(const std::string& chapter, std::string pictureFolder, SampleServer& server, WebServer& web);

    State step(float dt);
    const std::string& getProblem() const { return m_problem; }  // why it failed
    const std::string& getStation() const { return m_station; }  // the last picture's name
    void onErrorLine(const std::string& line);                   // from any thread

    // --- For chapters. Whatever doesn't come within so many seconds of the game's time fails the tour.

    Wait until(Condition condition, float seconds, std::string what);
    Wait untilScene(int sceneId, float seconds = 30);
    Wait untilWindow(const std::string& path, float seconds = 10);
    Wait pause(float seconds);
    Wait tap(const std::string& path, float seconds = 10);  // as soon as it can be pressed
    Story drag(std::string path, float dx, float dy);
    Wait pressBack();
    // The same as until() and tap(), getting past whatever comes between.
    Wait carryOnUntil(Condition condition, float seconds, std::string what);
    Story insist(std::string path, float seconds = 60);

    // The host's dialogs. Those that only have an OK button are among what comes between.
    Wait untilDialog(const std::string& title = "");
    Story pressInDialog(std::string button);                // by its text
    Story typeInDialog(std::string text);                   // in place of what stands there
    Story typeInto(std::string editBox, std::string text);  // a tap on it, the text, OK
    static bool isDialogOpen();
    static std::string getDialogText();

    void savePicture(const std::string& name);
    Story look(std::string name, float after = 0.8F);            // a picture, when what has just begun has come to rest
    Story watch(std::string name, int pictures, float between);  // several, through an animation
    void check(bool isSo, const std::string& what);
    void expectError(const std::string& partOfLine);
    void openFeature(Feature feature);                    // before the player's level does
    SampleServer& getServer() const { return m_server; }  // for what no tap brings about
    WebServer& getWeb() const { return m_web; }

    Story reachLobby();  // from the start, until nothing pops up any more
    Story enterTheme(int themeId);
    Story untilSpinIsPossible();
    // Spins, and gets past everything else, until something is so.
    Story spinUntil(Condition condition, std::string what, int mostSpins = 60);
    Story leaveRoom();

    static bool isInLobby();
    static bool isThemeReady(int themeId);
    static bool canSpin();

  private:
    Story playChapter(Story (*play)(Tour&));
    Story untilCalm(Condition condition, float calmSeconds, std::string what);
    bool press(const std::string& path);
    static bool clickInDialog(const std::string& button);
    void failAtAssertBox();
    void goOn();
    bool areAmountsTheServers() const;
    void fail(const std::string& problem);

    SampleServer& m_server;
    WebServer& m_web;
    std::string m_folder;
    std::string m_problem;
    std::string m_station;
    int m_pictures = 0;
    Finger m_finger;
    bool m_pressed = false;
    float m_waited = 0;
    float m_patience = 0;
    float m_sinceLastTap = 0;
    bool m_carryingOn = false;
    Condition m_condition;
    std::string m_awaited;
    std::mutex m_errorLock;
    std::vector<std::string> m_errors;
    std::vector<std::string> m_expectedErrors;
    Story m_story;
    std::coroutine_handle<> m_waiting;
};
