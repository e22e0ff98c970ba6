/*
 * Owns the window, its GL context and the frame that is drawn into. Each context gets a number of
 * its own, and textures and programs compare theirs with it to see whether their GL objects still
 * exist. open and recreateContext both create contexts through State::createContext, which also
 * resets GLState and restores the viewport.
 */
#include "engine/graphics/View.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/graphics/GLState.h"

namespace engine {
namespace {

// The current context's number, 0 while there is none. s_contexts only counts up, so a replaced
// context 1 is followed by 2 and no number comes back.
int s_contextNumber = 0;
int s_contexts = 0;

// Once for all views: a driver that is unloaded with each of them leaves memory behind.
bool startVideo(bool offscreen) {
    if (const char* driver = SDL_GetCurrentVideoDriver()) {
        // A running driver of the right kind is kept; otherwise it is shut down so that the other
        // one can start.
        if (offscreen == (std::string_view(driver) == "offscreen")) return true;
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    // Drops an "offscreen" left by an earlier view. The override below also wins over an
    // environment variable.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    // Touches aren't reported a second time as mouse events, nor the mouse as touches.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // These must be set before the window and the context are created, which take them over.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    return SDL_GL_LoadLibrary(nullptr) == 0;
}

}  // namespace

struct View::State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::optional<SDL_Rect> frame;  // none: the whole surface

    void applyFrame() const {
        GLState::invalidate();
        // A new context starts with a viewport over the whole window, so without a frame nothing
        // needs setting.
        if (context && frame) glViewport(frame->x, frame->y, frame->w, frame->h);
    }

    bool createContext() {
        context = SDL_GL_CreateContext(window);
        if (!context) {
            logError("no OpenGL ES 2.0 context: %s", SDL_GetError());
            return false;
        }
        s_contextNumber = ++s_contexts;
        applyFrame();
        return true;
    }

    void destroyContext() {
        // Goes first: from here on textures and programs no longer try to delete objects that
        // vanish with the context.
        s_contextNumber = 0;
        if (context) SDL_GL_DeleteContext(context);
        context = nullptr;
    }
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
    // There is one window at a time, and its frame is forgotten with it.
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
        // Also removes the window; destroyContext copes with the context that was never made.
        close();
        return false;
    }
    // Waits for the display's refresh at each swap. Offscreen, nobody watches, and frames may run
    // as fast as they can.
    if (!offscreen) SDL_GL_SetSwapInterval(1);
    return true;
}

void View::close() {
    if (!m_state->window) return;
    m_state->destroyContext();
    SDL_DestroyWindow(m_state->window);
    m_state->window = nullptr;
    m_state->frame.reset();
}

bool View::isOpen() const { return m_state->context != nullptr; }

// The window and frame survive, only the GL objects are lost.
bool View::recreateContext() {
    if (!m_state->window) return false;
    m_state->destroyContext();
    return m_state->createContext();
}

void View::setFrameSize(int width, int height) {
    // At most 16:9, centered: 2400 × 1080 uses 1080 * 16 / 9 = 1920 pixels and leaves bars of 240.
    // A narrower 1024 × 768 is used in full.
    const int used = std::min(width, height * 16 / 9);
    m_state->frame = {(width - used) / 2, 0, used, height};
    m_state->applyFrame();
}

Size View::getSize() const {
    const auto& frame = m_state->frame;
    return frame ? Size{static_cast<float>(frame->w), static_cast<float>(frame->h)} : getSurfaceSize();
}

int View::getBarWidth() const { return m_state->frame ? m_state->frame->x : 0; }

Size View::getSurfaceSize() const {
    if (!m_state->window) return {};
    int width = 0;
    int height = 0;
    // Asks for the pixels that GL draws into, which can differ from the window's size in screen
    // units.
    SDL_GL_GetDrawableSize(m_state->window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void View::swapBuffers() {
    if (m_state->window) SDL_GL_SwapWindow(m_state->window);
}

}  // namespace engine
