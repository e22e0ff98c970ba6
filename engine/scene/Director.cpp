/*
 * Runs the application's life and its frames. The first surface creates and launches the
 * application; later ones only restore graphics resources. Each frame moves actions, then
 * scheduled work, and then draws the scene and the overlay above it, so changes made by the first
 * two are seen in the same frame. Stopping, ending, a failed launch or a frame already under way
 * holds frames back through flags in one shared state.
 */
#include "engine/scene/Director.h"

#include <algorithm>
#include <optional>

#include "engine/base/Clock.h"
#include "engine/base/NotificationCenter.h"
#include "engine/graphics/Draw.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/View.h"
#include "engine/scene/ActionRunner.h"
#include "engine/text/BitmapFont.h"

namespace engine {

struct Director::State {
    Scheduler scheduler;
    ActionRunner actionRunner;
    std::unique_ptr<Application> application;
    RefPtr<Node> scene;
    RefPtr<Node> overlay;
    bool launchFailed = false;
    bool stopped = false;
    bool ending = false;
    bool inFrame = false;
    float animationInterval = 1.0f / 60;
    std::optional<int64_t> lastFrame;  // microseconds; none: the next frame starts the count

    // A failed application is kept but hears nothing of background or foreground.
    bool isLaunched() const { return application && !launchFailed; }
};

Director::Director() : m_state(std::make_unique<State>()) {}
Director::~Director() = default;

Director& Director::getInstance() {
    static auto* instance = new Director;  // nodes in other statics may outlive any other kind
    return *instance;
}

static void setDrawingDefaults() {
    MatrixStack::reset();
    MatrixStack::setProjection(View::getInstance().getSize());
    GLState::disableScissor();
    GLState::forceBlend(BLEND_NORMAL);
}

void Director::surfaceCreated(const std::function<std::unique_ptr<Application>()>& createApplication) {
    GLState::invalidate();
    ShaderProgram::reloadStock();
    // An application that exists means the surface was replaced. Textures are loaded again before
    // the notification, so its listeners already find them renewed.
    if (m_state->application) {
        TextureCache::getInstance().reloadAll();
        NotificationCenter::getInstance().post("event_come_to_foreground");
        setDrawingDefaults();
        return;
    }
    setDrawingDefaults();
    m_state->application = createApplication();
    m_state->launchFailed = !m_state->application->applicationDidFinishLaunching();
}

void Director::enterBackground() {
    if (m_state->isLaunched()) m_state->application->applicationDidEnterBackground();
}

void Director::enterForeground() {
    if (m_state->isLaunched()) m_state->application->applicationWillEnterForeground();
}

void Director::step() {
    const int64_t now = Clock::steadyMicroseconds();
    // Without a last frame this is 0, so the first frame moves nothing forward. Otherwise 16667
    // microseconds become about 0.0167 seconds.
    const int64_t passed = now - m_state->lastFrame.value_or(now);
    m_state->lastFrame = now;
    // A manual clock may be set back.
    step(static_cast<float>(std::max<int64_t>(passed, 0)) / 1e6f);
}

void Director::step(float dt) {
    State& state = *m_state;
    // A callback that asks for a frame inside a frame gets none, which keeps the update loops from
    // running within themselves.
    if (state.stopped || state.ending || state.launchFailed || state.inFrame) return;
    state.inFrame = true;
    state.actionRunner.update(dt);
    state.scheduler.update(dt);
    // A hidden scene also holds back the clearing and the overlay, while actions and scheduled
    // work go on.
    const bool isHidden = state.scene && !state.scene->isVisible();
    if (View::getInstance().isOpen() && !isHidden) {
        setDrawingDefaults();
        draw::clear({0, 0, 0, 1});
        // The copy keeps the scene alive if it is replaced during its own visit.
        if (const RefPtr<Node> scene = state.scene) scene->visit();
        if (state.overlay) {
            setDrawingDefaults();
            state.overlay->visit();
        }
    }
    state.inFrame = false;
}

void Director::runScene(const RefPtr<Node>& scene) {
    // The new scene is already the running one while the old one leaves, and the local reference
    // holds the old one until its last call is done.
    const RefPtr<Node> last = std::exchange(m_state->scene, scene);
    if (last) {
        last->exitTransitionStart();
        last->exit();
        last->cleanup();
    }
    if (scene) {
        scene->enter();
        scene->enterTransitionDone();
    }
}

Node* Director::getRunningScene() const { return m_state->scene.get(); }

void Director::setOverlay(const RefPtr<Node>& overlay) { m_state->overlay = overlay; }

void Director::stopAnimation() { m_state->stopped = true; }

void Director::startAnimation() {
    m_state->stopped = false;
    // Otherwise the whole pause would count as one long frame.
    m_state->lastFrame.reset();
}

void Director::setAnimationInterval(float seconds) { m_state->animationInterval = seconds; }

// Only sets a mark: frames stop from the next one on, and the rest waits for shutDown, which
// clears the mark.
void Director::end() { m_state->ending = true; }
bool Director::isEnding() const { return m_state->ending; }

void Director::shutDown() {
    // The scene leaves while the application still exists, as its exit and cleanup may call into
    // it.
    runScene(nullptr);
    m_state->application.reset();
    m_state->launchFailed = m_state->stopped = m_state->ending = false;
    m_state->lastFrame.reset();
}

Size Director::getWindowSize() const { return View::getInstance().getSize(); }
Scheduler& Director::getScheduler() { return m_state->scheduler; }
ActionRunner& Director::getActionRunner() { return m_state->actionRunner; }
void Director::purgeCachedData() {
    BitmapFont::removeUnused();
    TextureCache::getInstance().removeUnused();
}

}  // namespace engine
