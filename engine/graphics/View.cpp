#include "engine/graphics/View.h"

#include <SDL.h>

#include <string_view>

#include "engine/base/Log.h"
#include "engine/graphics/GLState.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

constexpr int MOUSE = 0;  // as a finger

int s_contextNumber = 0;
int s_contexts = 0;

Point toWindowPixels(float x, float y, const Size& size) { return {x * size.width, (1 - y) * size.height}; }

// Once for all views: a driver that is unloaded with each of them leaves memory behind.
bool startVideo(bool offscreen) {
    if (const char* driver = SDL_GetCurrentVideoDriver()) {
        if (offscreen == (std::string_view(driver) == "offscreen")) return true;
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    return SDL_GL_LoadLibrary(nullptr) == 0;
}

}  // namespace

struct View::State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool mouseDown = false;

    bool createContext() {
        context = SDL_GL_CreateContext(window);
        if (!context) {
            logError("no OpenGL ES 2.0 context: %s", SDL_GetError());
            return false;
        }
        s_contextNumber = ++s_contexts;
        GLState::invalidate();
        return true;
    }

    void destroyContext() {
        s_contextNumber = 0;
        if (context) SDL_GL_DeleteContext(context);
        context = nullptr;
    }

    void handle(const SDL_Event& event, const Size& size);
    void handleMouse(const SDL_Event& event, const Size& size);
};

View::View() : m_state(std::make_unique<State>()) {}
View::~View() = default;

View& View::getInstance() {
    // Never destroyed: the driver may be gone before static objects are.
    static View& instance = *new View;
    return instance;
}

int View::getContextNumber() { return s_contextNumber; }

bool View::open(int width, int height, Kind kind, const std::string& title) {
    close();
    const bool offscreen = kind == Kind::Offscreen;
    if (!startVideo(offscreen)) {
        logError("no video: %s", SDL_GetError());
        return false;
    }
    const Uint32 flags = SDL_WINDOW_OPENGL | (offscreen ? SDL_WINDOW_HIDDEN : SDL_WINDOW_SHOWN);
    m_state->window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!m_state->window) {
        logError("no window: %s", SDL_GetError());
        return false;
    }
    if (!m_state->createContext()) {
        close();
        return false;
    }
    if (!offscreen) SDL_GL_SetSwapInterval(1);
    return true;
}

void View::close() {
    if (!m_state->window) return;
    m_state->destroyContext();
    SDL_DestroyWindow(m_state->window);
    m_state->window = nullptr;
}

bool View::isOpen() const { return m_state->context != nullptr; }

bool View::recreateContext() {
    if (!m_state->window) return false;
    m_state->destroyContext();
    return m_state->createContext();
}

Size View::getSize() const {
    if (!m_state->window) return {};
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(m_state->window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void View::swapBuffers() {
    if (m_state->window) SDL_GL_SwapWindow(m_state->window);
}

bool View::pollEvents() {
    if (!m_state->window) return false;
    const Size size = getSize();
    bool open = true;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) open = false;
        m_state->handle(event, size);
    }
    return open;
}

void View::State::handle(const SDL_Event& event, const Size& size) {
    Input& input = Input::getInstance();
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
        case SDL_TEXTINPUT:
            input.textInserted(event.text.text);
            break;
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
                    input.textInserted("\n");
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

void View::State::handleMouse(const SDL_Event& event, const Size& size) {
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const auto at = [&](int x, int y) {
        return toWindowPixels(static_cast<float>(x) / width, static_cast<float>(y) / height, size);
    };
    Input& input = Input::getInstance();
    if (event.type == SDL_MOUSEMOTION) {
        if (mouseDown) input.touchMoved(MOUSE, at(event.motion.x, event.motion.y));
    } else if (event.button.button == SDL_BUTTON_LEFT) {
        mouseDown = event.type == SDL_MOUSEBUTTONDOWN;
        const Point point = at(event.button.x, event.button.y);
        mouseDown ? input.touchBegan(MOUSE, point) : input.touchEnded(MOUSE, point);
    }
}

}  // namespace engine
