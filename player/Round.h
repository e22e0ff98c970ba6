#pragma once

#include <coroutine>
#include <functional>
#include <string>

#include "player/Finger.h"

// Plays the game from its start to its end as a player would, and saves a picture of every station. Advanced once a
// frame, by whoever draws the frames: the Java host, or a test.
class Round {
  public:
    enum class State { Playing, Done, Failed };

    explicit Round(std::string pictureFolder);
    ~Round();

    State step(float dt);
    const std::string& getProblem() const { return m_problem; }  // why it failed
    const std::string& getStation() const { return m_station; }  // the last picture's name

  private:
    // What the player does is written down in the order in which it happens, and waits where he waits.
    struct Story {
        struct promise_type {
            Story get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
            std::suspend_always initial_suspend() noexcept { return {}; }
            std::suspend_always final_suspend() noexcept { return {}; }
            void return_void() {}
            void unhandled_exception() { throw; }
        };
        std::coroutine_handle<promise_type> handle;
    };

    Story play();
    static bool isThemeReady(int themeId);
    static bool canSpin();

    // For `co_await`: until something is so; the round has failed when it isn't within so many seconds.
    std::suspend_always until(std::function<bool()> condition, float seconds, std::string what);
    std::suspend_always untilScene(int sceneId, float seconds);
    std::suspend_always untilWindow(const std::string& path, float seconds);
    std::suspend_always untilSpinIsOver();
    std::suspend_always pause(float seconds);
    // Waits for the window, then taps it.
    std::suspend_always tap(const std::string& path, float seconds = 10);
    void savePicture(const std::string& name);

    std::string m_folder;
    std::string m_problem;
    std::string m_station;
    int m_pictures = 0;
    Finger m_finger;
    bool m_pressed = false;
    float m_waited = 0;
    float m_patience = 0;
    std::function<bool()> m_condition;
    std::string m_awaited;
    Story m_story;
};
