/*
 * Drains SDL's event queue and translates it into calls on Input, with the left mouse button
 * acting as a finger. Positions pass through toWindowPixels(), which yields the game's pixels
 * counted from the bottom left. Tab and the side arrows bypass Input and go straight to
 * DialogLayer.
 */
#include "engine/input/WindowEvents.h"

#include <SDL.h>

#include "engine/graphics/View.h"
#include "engine/input/DialogLayer.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

constexpr int MOUSE = 0;  // as a finger

bool s_minimised = false;

// Takes fractions of the surface from its top left corner. With a surface of 2000 by 900 and a bar
// of 200, (0.5, 0.25) becomes (800, 675). A point on the left bar gets a negative x.
Point toWindowPixels(float x, float y, const Size& size) {
    return {x * size.width - static_cast<float>(View::getInstance().getBarWidth()), (1 - y) * size.height};
}

void handleWindow(const SDL_WindowEvent& event) {
    if (event.event == SDL_WINDOWEVENT_MINIMIZED) {
        s_minimised = true;
        // Ends a touch under way, so nothing stays held down while the window is away.
        Input::getInstance().cancelTouch();
    } else if (event.event == SDL_WINDOWEVENT_RESTORED || event.event == SDL_WINDOWEVENT_MAXIMIZED) {
        s_minimised = false;
    }
}

void handleMouse(const SDL_Event& event, const Size& size) {
    int width = 1;
    int height = 1;
    // Mouse events come in window units, which can differ from pixels on dense screens; dividing
    // by the window's size gives fractions that suit either.
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    const auto at = [&](int x, int y) {
        return toWindowPixels(static_cast<float>(x) / width, static_cast<float>(y) / height, size);
    };
    Input& input = Input::getInstance();
    // Kept between events, since motion counts only while the left button is down.
    static bool mouseDown = false;
    if (event.type == SDL_MOUSEMOTION) {
        if (mouseDown) input.touchMoved(MOUSE, at(event.motion.x, event.motion.y));
    } else if (event.button.button == SDL_BUTTON_LEFT) {
        mouseDown = event.type == SDL_MOUSEBUTTONDOWN;
        const Point point = at(event.button.x, event.button.y);
        mouseDown ? input.touchBegan(MOUSE, point) : input.touchEnded(MOUSE, point);
    }
}

void handle(const SDL_Event& event, const Size& size) {
    Input& input = Input::getInstance();
    // Evaluated only in the finger cases, because SDL_Event is a union and tfinger means nothing
    // for other types.
    const auto finger = [&] { return static_cast<int>(event.tfinger.fingerId); };
    const auto point = [&] { return toWindowPixels(event.tfinger.x, event.tfinger.y, size); };
    switch (event.type) {
        case SDL_FINGERDOWN:
            input.touchBegan(finger(), point());
            break;
        case SDL_FINGERMOTION:
            input.touchMoved(finger(), point());
            break;
        case SDL_FINGERUP:
            input.touchEnded(finger(), point());
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONUP:
            handleMouse(event, size);
            break;
        case SDL_WINDOWEVENT:
            handleWindow(event.window);
            break;
        case SDL_TEXTINPUT:
            input.textInserted(event.text.text);
            break;
        // SDL repeats this event while a key is held, so a held Backspace goes on deleting.
        case SDL_KEYDOWN:
            switch (event.key.keysym.sym) {
                case SDLK_ESCAPE:
                case SDLK_AC_BACK:
                    input.keyPressed(Key::Back);
                    break;
                case SDLK_F1:
                case SDLK_MENU:
                    input.keyPressed(Key::Menu);
                    break;
                case SDLK_RETURN:
                case SDLK_KP_ENTER:
                    // SDL sends no text event for Enter, so the newline is supplied here.
                    input.textInserted("\n");
                    break;
                case SDLK_TAB:
                case SDLK_RIGHT:
                    // Does nothing unless a dialog is shown.
                    DialogLayer::getInstance().moveMark(1);
                    break;
                case SDLK_LEFT:
                    DialogLayer::getInstance().moveMark(-1);
                    break;
                case SDLK_BACKSPACE:
                    input.deletedBackward();
                    break;
                default:
                    break;
            }
            break;
        default:
            break;
    }
}

}  // namespace

bool pollWindowEvents() {
    if (!View::getInstance().isOpen()) return false;
    const Size size = View::getInstance().getSurfaceSize();
    bool open = true;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // The events left in the queue are still handled before the caller hears of the closing.
        if (event.type == SDL_QUIT) open = false;
        handle(event, size);
    }
    return open;
}

bool isWindowMinimised() { return s_minimised; }

}  // namespace engine
