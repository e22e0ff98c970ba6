/*
 * Pushes made-up SDL events into the queue and checks what polling turns them into for the input
 * listener. Mouse and finger positions arrive in the game's coordinates, where y counts upwards,
 * and some keys become text or editing calls. Window changes and the quit request show in the
 * minimised state and in the result of the poll.
 */
#include "engine/input/WindowEvents.h"

#include <gmock/gmock.h>
#include <SDL.h>

#include "engine/input/Input.h"
#include "tests/support/GraphicsFixture.h"

using testing::ElementsAre;

namespace {

struct Recorder : engine::InputListener {
    std::vector<std::string> heard;

    void add(const char* what, const Point& point) {
        // Converted positions are floats, so they are rounded to whole units before being compared
        // as text.
        heard.push_back(std::string(what) + " " + std::to_string(std::lround(point.x)) + "," +
                        std::to_string(std::lround(point.y)));
    }
    bool touchBegan(const Point& point) override { return add("began", point), true; }
    void touchMoved(const Point& point) override { add("moved", point); }
    void touchEnded(const Point& point) override { add("ended", point); }
    void touchCancelled(const Point& point) override { add("cancelled", point); }
    // Any key other than Back is written down as "menu".
    void keyPressed(engine::Key key) override { heard.push_back(key == engine::Key::Back ? "back" : "menu"); }
    void textInserted(const std::string& text) override { heard.push_back(text); }
    void deletedBackward() override { heard.push_back("delete"); }
    void keyboardWillShow(float) override {}
    void keyboardWillHide() override {}
};

struct WindowEventsTest : GraphicsFixture {
    Recorder recorder;
    WindowEventsTest() { engine::Input::getInstance().setListener(&recorder); }
    ~WindowEventsTest() override { engine::Input::getInstance().setListener(nullptr); }

    static void press(SDL_Keycode key) {
        // SDL copies the event into its queue, so a local variable is enough here and in mouse().
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        SDL_PushEvent(&event);
    }
    static void mouse(uint32_t type, int x, int y) {
        SDL_Event event{};
        event.type = type;
        // SDL_Event is a union: motion and button events keep their coordinates in different
        // members, so the one that matches the type has to be filled.
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = x;
            event.motion.y = y;
        } else {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
        }
        SDL_PushEvent(&event);
    }
};

}  // namespace

TEST_F(WindowEventsTest, HandsTouchesAndKeysToTheGame) {
    mouse(SDL_MOUSEMOTION, 1, 1);  // no button is down
    mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
    mouse(SDL_MOUSEMOTION, 30, 20);
    // The window is 240 high, so y = 240 turns into 0, as y = 20 turned into 220 above. The
    // release also has to come before the finger, since one touch at a time gets through.
    mouse(SDL_MOUSEBUTTONUP, 30, 240);
    SDL_Event finger{};
    finger.type = SDL_FINGERDOWN;
    finger.tfinger.fingerId = 7;
    // Finger positions are fractions of the window: 0.5 * 320 = 160, and (1 - 0.25) * 240 = 180
    // once y is flipped.
    finger.tfinger.x = 0.5f;
    finger.tfinger.y = 0.25f;
    SDL_PushEvent(&finger);
    press(SDLK_ESCAPE);
    press(SDLK_BACKSPACE);
    press(SDLK_RETURN);
    EXPECT_TRUE(engine::pollWindowEvents());
    EXPECT_THAT(recorder.heard,
                ElementsAre("began 10,220", "moved 30,220", "ended 30,0", "began 160,180", "back", "delete", "\n"));

    recorder.heard.clear();
    SDL_Event window{};
    window.type = SDL_WINDOWEVENT;
    // The finger is still down from above. Minimising cancels its touch where it last was, and
    // restoring adds nothing to the list.
    for (const auto change : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
        window.window.event = change;
        SDL_PushEvent(&window);
        engine::pollWindowEvents();
        EXPECT_EQ(engine::isWindowMinimised(), change == SDL_WINDOWEVENT_MINIMIZED);
    }
    EXPECT_THAT(recorder.heard, ElementsAre("cancelled 160,180"));

    SDL_Event quit{};
    quit.type = SDL_QUIT;
    SDL_PushEvent(&quit);
    // A false result is how the main loop learns that it should end.
    EXPECT_FALSE(engine::pollWindowEvents());
}
