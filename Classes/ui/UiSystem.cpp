/*
 * Turns touches from window pixels into design units and hands each to one window: the one that
 * holds the capture, or else the topmost visible input layer. Listeners then hear of it as an
 * event. A frame is systemUpdate, which runs the actions, the due one-shot calls and the frame
 * event, and systemRender, which draws the screen and its layers under one scaling matrix. Both
 * input and drawing rest on the scale that initialize works out. When the screen or the modal
 * windows change, forgetInput ends the touch, the capture and the focus, so that none of them
 * outlasts the change.
 */
#include "ui/UiSystem.h"

#include <algorithm>
#include <vector>

#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"
#include "ui/ActionMgr.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "ui/UiRenderer.h"
#include "ui/UiResMgr.h"

using engine::GLState;
using engine::MatrixStack;

struct UiSystem::State {
    struct Schedule {
        // Time left: each pass takes the frame time off it, and the call is due at 0 or below.
        float delay;
        EventCallback call;  // none once called or cancelled
    };

    Size designSize;
    Size windowSize;
    Size visibleSize;
    // It is 1 until initialize has run, so that convertTouchPos can divide by it before then.
    float scale = 1;

    Point touchPosition;
    uint32_t touchNumber = 0;
    uint32_t forgottenTouch = 0;  // began before what now lies under the finger came there
    // Set at the begin and cleared by the end, the cancel or forgetInput, so that a window is sent
    // a cancel only for a touch that hasn't ended.
    bool isTouchUnderWay = false;
    LivePtr<IScreen> screen;
    LivePtr<IWindow> capture;
    LivePtr<IWindow> touched;
    LivePtr<IWindow> focused;
    std::unique_ptr<ModalScreen> modalLayer;
    std::unique_ptr<ParticleScreen> particleLayer;
    std::unique_ptr<ModalScreen> stickyModalLayer;

    std::vector<Schedule> schedules;
    SystemEvent frameEvent{SystemEvent::HIGH_FREQ_UPDATE};
    float drawnArea = 0;
    // Set by recycleTextures(false) and taken by the next systemRender, which needs a whole frame
    // to tell what is in use.
    bool recyclePending = false;
    bool resumed = true;
    bool initialized = false;

    std::vector<Rect> clips;  // each cut to the one below it
};

UiSystem::UiSystem() : m_state(std::make_unique<State>()) {}
UiSystem::~UiSystem() = default;

UiSystem* UiSystem::getInstance() {
    // Never destroyed: windows that outlive main still take leave of it.
    static auto* instance = new UiSystem;
    return instance;
}

bool UiSystem::initialize(float designWidth, float designHeight) {
    // The first manager that fails stops the chain: those after it aren't started, and the state
    // stays uninitialized.
    if (!UiResMgr::getInstance()->initialize() || !UiRenderer::getInstance()->initialize() ||
        !UiParser::getInstance()->initialize() || !ActionMgr::getInstance()->initialize()) {
        return false;
    }
    auto& state = *m_state;
    state.designSize = {designWidth, designHeight};
    state.windowSize = engine::View::getInstance().getSize();
    // The width alone sets the scale, and the height shows more or less of the design. A design of
    // 640 x 960 in a window of 1280 x 2272 gives a scale of 2 and a visible size of 640 x 1136.
    state.scale = state.windowSize.width / designWidth;
    state.visibleSize = {state.windowSize.width / state.scale, state.windowSize.height / state.scale};
    CoordinateUtil::initialize(designWidth, designHeight, state.visibleSize.width, state.visibleSize.height);

    state.modalLayer = std::make_unique<ModalScreen>();
    state.particleLayer = std::make_unique<ParticleScreen>();
    state.stickyModalLayer = std::make_unique<ModalScreen>();
    for (IScreen* layer :
         {static_cast<IScreen*>(state.modalLayer.get()), static_cast<IScreen*>(state.particleLayer.get()),
          static_cast<IScreen*>(state.stickyModalLayer.get())}) {
        layer->initialize();
        // A visible modal layer takes the input from what lies beneath, so both start hidden. The
        // particle layer is never asked for input and can stay visible.
        layer->setVisible(layer == state.particleLayer.get());
    }
    state.initialized = true;
    return true;
}

void UiSystem::terminate() {
    auto& state = *m_state;
    // Cleared first, because reset, suspend, resume and systemRender use it to tell whether the
    // layers exist.
    state.initialized = false;
    state.screen = nullptr;
    state.particleLayer.reset();
    state.modalLayer.reset();
    state.stickyModalLayer.reset();
    // The managers go in the reverse order of initialize, and after the layers, whose windows may
    // still need them.
    ActionMgr::getInstance()->terminate();
    UiParser::getInstance()->terminate();
    UiRenderer::getInstance()->terminate();
    UiResMgr::getInstance()->terminate();
}

void UiSystem::reset() {
    // Done even before initialize, since input doesn't depend on the layers. The current screen
    // stays set.
    forgetInput();
    if (!m_state->initialized) return;
    m_state->particleLayer->removeAllNodes();
    closeAllIn(*m_state->modalLayer);
    closeAllIn(*m_state->stickyModalLayer);
}

void UiSystem::suspend() {
    m_state->resumed = false;
    if (m_state->initialized) dispatchEvent(SystemEvent(SystemEvent::SUSPEND));
}

void UiSystem::resume() {
    m_state->resumed = true;
    if (m_state->initialized) dispatchEvent(SystemEvent(SystemEvent::RESUME));
}

bool UiSystem::isResume() const { return m_state->resumed; }

// --- Screens and layers

bool UiSystem::setCurrentScreen(IScreen* screen) {
    if (m_state->screen == screen) return false;
    // Comes before the switch, so that a cancelled window still belongs to the current screen when
    // it hears of it.
    forgetInput();
    m_state->screen = screen;
    return true;
}

IScreen* UiSystem::getCurrentScreen() const { return m_state->screen.get(); }
ModalScreen* UiSystem::getModalLayer() const { return m_state->modalLayer.get(); }
ParticleScreen* UiSystem::getParticleLayer() const { return m_state->particleLayer.get(); }
ModalScreen* UiSystem::getStickyModalLayer() const { return m_state->stickyModalLayer.get(); }

// False when the layer refuses the window; then nothing is shown and the input is left alone.
bool UiSystem::showIn(ModalScreen& layer, IWindow* window) {
    if (!layer.addChild(window)) return false;
    CoordinateUtil::centerWindow(window);
    layer.setVisible(true);
    forgetInput();  // whoever hears of it may destroy the window
    return true;
}

bool UiSystem::closeIn(ModalScreen& layer, IWindow* window) {
    if (!layer.removeChild(window, false)) return false;
    forgetInput();
    return true;
}

// A hidden layer counts as closed already and gives false. Otherwise the input is forgotten while
// the windows are still in the layer, because a cancel is worked out from the parent's position.
bool UiSystem::closeAllIn(ModalScreen& layer) {
    if (!layer.isVisible()) return false;
    forgetInput();
    layer.removeAllChildren(false);
    layer.setVisible(false);
    return true;
}

bool UiSystem::showModalWindow(IWindow* window) { return showIn(*m_state->modalLayer, window); }
bool UiSystem::closeModalWindow(IWindow* window) { return closeIn(*m_state->modalLayer, window); }
bool UiSystem::closeAllModalWindows() { return closeAllIn(*m_state->modalLayer); }
bool UiSystem::showStickyModalWindow(IWindow* window) { return showIn(*m_state->stickyModalLayer, window); }
bool UiSystem::closeStickyModalWindow(IWindow* window) { return closeIn(*m_state->stickyModalLayer, window); }
bool UiSystem::closeStickyAllModalWindows() { return closeAllIn(*m_state->stickyModalLayer); }

// --- Input

Point UiSystem::convertTouchPos(const Point& point) const {
    // Flips y, since touches count from the bottom and windows from the top. With a window height
    // of 2272 and a scale of 2, the touch (200, 2072) becomes (100, 100).
    return {point.x / m_state->scale, (m_state->windowSize.height - point.y) / m_state->scale};
}

// A point on the screen in the content of the window's parent.
static Point toParentOf(const IWindow& window, const Point& point) {
    // For a parent at (50, 80) that is scrolled by (0, 30), the point (100, 100) becomes (50, 50).
    // A window without a parent takes the point as it is.
    const IWindow* parent = window.getParent();
    return parent ? point + parent->getScrollPosition() - parent->getScreenPosition() : point;
}

// The result tells whether there was somebody to send the touch to, not whether it was used. The
// position is stored in either case.
bool UiSystem::routeTouch(void (IWindow::*route)(const Point&), const Point& point) {
    auto& state = *m_state;
    state.touchPosition = convertTouchPos(point);
    IWindow* target = state.capture.get();
    if (!target) target = getInputLayer();
    if (!target) return false;
    // If a box opens during touch 5, forgottenTouch becomes 5 and the rest of that touch doesn't
    // reach the box; the next begin makes it 6 and gets through. The result is still true, so
    // listeners go on hearing the events. A window that captures the touch afterwards does receive
    // it.
    if (!state.capture && state.forgottenTouch == state.touchNumber) return true;
    (target->*route)(toParentOf(*target, state.touchPosition));
    return true;
}

IWindow* UiSystem::getInputLayer() const {
    const auto& state = *m_state;
    // The order is the reverse of the drawing order, leaving out the particles: what lies on top
    // takes the input, and a visible layer shuts off those below it.
    if (state.stickyModalLayer && state.stickyModalLayer->isVisible()) return state.stickyModalLayer.get();
    if (state.modalLayer && state.modalLayer->isVisible()) return state.modalLayer.get();
    return state.screen.get();
}

void UiSystem::systemTouchBegin(const Point& point) {
    // Counted before the routing, or the new touch could pass for the forgotten one and be
    // dropped.
    ++m_state->touchNumber;
    m_state->isTouchUnderWay = true;
    if (routeTouch(&IWindow::systemTouchBegin, point)) dispatchEvent(TouchEvent(TouchEvent::TOUCH_EVENT_BEGIN));
}

void UiSystem::systemTouchMove(const Point& point) {
    if (routeTouch(&IWindow::systemTouchMove, point)) dispatchEvent(TouchEvent(TouchEvent::TOUCH_EVENT_MOVE));
}

void UiSystem::systemTouchEnd(const Point& point) {
    // Cleared before the routing, so that a handler that closes a window or changes the screen
    // doesn't cause a cancel on top of the end.
    m_state->isTouchUnderWay = false;
    const bool hadTarget = routeTouch(&IWindow::systemTouchEnd, point);
    // A disabled holder keeps the capture here, and abandonTouch then tells it that the touch is
    // over.
    if (m_state->capture && m_state->capture->isEnable()) m_state->capture = nullptr;  // it has heard of the end
    abandonTouch();
    if (hadTarget) dispatchEvent(TouchEvent(TouchEvent::TOUCH_EVENT_END));
}

void UiSystem::systemTouchCancelled(const Point& point) {
    m_state->isTouchUnderWay = false;
    // Unlike the end, this is raised before the routing and whether or not there is a target.
    // Listeners still see the previous touch position, which routeTouch updates afterwards.
    dispatchEvent(TouchEvent(TouchEvent::TOUCH_EVENT_CANCELLED));
    routeTouch(&IWindow::systemTouchCancelled, point);
    abandonTouch();
}

bool UiSystem::systemKeyPressed(int key) {
    IWindow* target = getInputLayer();
    return target && target->systemKeyPressed(key);
}

void UiSystem::systemChar(const std::string& text) {
    // Text goes to the focused window alone, whatever layer is on top; without a focus it is
    // dropped.
    if (m_state->focused) m_state->focused->systemChar(text);
}

bool UiSystem::captureMouseEvent(IWindow* window) {
    // The first holder keeps the capture until it is released or the touch is over. Asking again
    // for the same window succeeds.
    if (m_state->capture && !(m_state->capture == window)) return false;
    m_state->capture = window;
    return true;
}

bool UiSystem::releaseMouseEvent(IWindow* window) {
    // Only the holder can release, and it isn't told that the touch was abandoned, as it gave it
    // up itself.
    if (!window || !(m_state->capture == window)) return false;
    m_state->capture = nullptr;
    return true;
}

namespace {

// One window at most has the bit: the one that is held.
void handOver(LivePtr<IWindow>& held, IWindow* window, uint32_t bit) {
    if (held == window) return;
    // The new holder is in place before either window is told, because a state change may call
    // back into this class. The check below skips the new window's bit if such a call has already
    // handed the place to another.
    const LivePtr<IWindow> previous = std::exchange(held, LivePtr<IWindow>(window));
    if (previous) previous->setWindowState(bit, false);
    if (held && held == window) window->setWindowState(bit, true);
}

}  // namespace

void UiSystem::setTouchedWindow(IWindow* window) { handOver(m_state->touched, window, IWindow::WINDOW_STATE_TOUCHED); }

void UiSystem::setFocusedWindow(IWindow* window) { handOver(m_state->focused, window, IWindow::WINDOW_STATE_FOCUSED); }

void UiSystem::forgetInput() {
    auto& state = *m_state;
    // Marks the latest touch, even one that has ended, so that no later move of it reaches the new
    // layer.
    state.forgottenTouch = state.touchNumber;
    // The flag is cleared before the call, so a handler that gets back here sends no second
    // cancel. A capturing window is passed over, since abandonTouch tells the holder.
    if (std::exchange(state.isTouchUnderWay, false) && state.touched && !state.capture) {
        state.touched->systemTouchCancelled(toParentOf(*state.touched.get(), state.touchPosition));
    }
    abandonTouch();
    setFocusedWindow(nullptr);
}

// Whoever still holds the touch hasn't heard of its end, and never will.
void UiSystem::abandonTouch() {
    // The capture is empty before the holder is called, so it may capture anew. The point is
    // relative to the holder itself, not to its parent as in routeTouch.
    if (const LivePtr<IWindow> holder = std::exchange(m_state->capture, nullptr)) {
        holder->abandonTouch(m_state->touchPosition - holder->getScreenPosition());
    }
    setTouchedWindow(nullptr);
}

uint32_t UiSystem::getTouchNumber() const { return m_state->touchNumber; }

IWindow* UiSystem::getTouchedWindow() const { return m_state->touched.get(); }
IWindow* UiSystem::getFocusedWindow() const { return m_state->focused.get(); }
const Point& UiSystem::getCurrentMousePos() const { return m_state->touchPosition; }

// --- The frame

void UiSystem::systemUpdate(float dt) {
    // Actions move first, then the due calls run, so listeners of the frame event see the results
    // of both.
    ActionMgr::getInstance()->systemUpdate(dt);
    dispatchSchedule(dt);
    m_state->frameEvent.value = dt;
    dispatchEvent(m_state->frameEvent);
}

void UiSystem::addSchedule(float delay, EventCallback call) {
    // An empty call marks an entry as finished, so one that comes in empty is not worth keeping.
    if (call) m_state->schedules.push_back({delay, std::move(call)});
}

void UiSystem::removeSchedules(const EventCallback& call) {
    // The entries themselves go with the next pass; one may be running.
    for (auto& schedule : m_state->schedules) {
        if (schedule.call == call) schedule.call = {};
    }
}

void UiSystem::dispatchSchedule(float dt) {
    auto& schedules = m_state->schedules;
    // What is scheduled meanwhile waits for the next frame, or two that call each other would never end this one.
    const size_t count = schedules.size();
    for (size_t i = 0; i < count; ++i) {
        // With a delay of 0.05 and frames of 0.02, the rest is 0.03, 0.01 and then -0.01, so the
        // call runs in the third frame.
        schedules[i].delay -= dt;
        if (schedules[i].delay > 0 || !schedules[i].call) continue;
        // Taken out before it runs: the call may add schedules, and the vector may then move its
        // entries. For the same reason the loop goes by index and holds no reference across the
        // call.
        const auto call = std::exchange(schedules[i].call, {});
        SystemEvent event(SystemEvent::SCHEDULE_UPDATE);
        event.setEventDispatcher(this);
        call(event);
    }
    // Drops what has run and what was cancelled; entries added during the pass still have their
    // call and stay.
    std::erase_if(schedules, [](const auto& schedule) { return !schedule.call; });
}

// The layer's shade lies right beneath its last window, so that a box dims the boxes under it as it does the screen.
static void renderModalLayer(IWindow& layer) {
    const uint32_t count = layer.getNumChildren();
    // With fewer than two windows the ordinary order, shade first, is already right.
    if (count < 2 || !layer.isVisible()) return layer.systemRender({}, IWindow::RENDER_NORMAL);
    for (uint32_t i = 0; i < count; ++i) {
        // Three windows are drawn as first, second, shade, third.
        if (i + 1 == count) layer.render({}, IWindow::RENDER_NORMAL);
        layer.getChild(i)->systemRender(layer.getPosition(), IWindow::RENDER_NORMAL);
    }
}

void UiSystem::systemRender() {
    auto& state = *m_state;
    auto* renderer = UiRenderer::getInstance();
    auto* resources = UiResMgr::getInstance();
    state.drawnArea = 0;
    MatrixStack::push();
    // The design area hangs from the top edge of the window.
    MatrixStack::translate(0, state.windowSize.height - state.designSize.height * state.scale);
    // The shift before this is in pixels, so it comes ahead of the scaling: 2272 - 960 * 2 = 352
    // for a window height of 2272, a design height of 960 and a scale of 2.
    MatrixStack::scale(state.scale, state.scale);
    renderer->reset();
    resetClipInfo();
    // Taken before the drawing, so a request made while the windows draw waits for the next frame.
    // The images are marked unused here, and those still unmarked after the drawing are reset.
    const bool recycle = std::exchange(state.recyclePending, false);
    if (recycle) resources->enumlateImageInfo(this, &UiSystem::markUnused);

    if (state.screen) state.screen->systemRender({}, IWindow::RENDER_NORMAL);
    if (state.initialized) {
        renderModalLayer(*state.modalLayer);
        state.particleLayer->systemRender({}, IWindow::RENDER_NORMAL);
        state.stickyModalLayer->systemRender({}, IWindow::RENDER_NORMAL);
    }
    // The collected triangles must go out before their images may be reset and before the matrix
    // is popped.
    renderer->flush();

    if (recycle) resources->enumlateImageInfo(this, &UiSystem::freeUnused);
    MatrixStack::pop();
}

void UiSystem::markUnused(UiResMgrEvent& event) { event.image->setUsing(false); }

void UiSystem::freeUnused(UiResMgrEvent& event) {
    if (!event.image->isUsing()) event.image->reset();
}

// Resets the image whether it is in use or not, unlike freeUnused.
void UiSystem::freeTexture(UiResMgrEvent& event) { event.image->reset(); }

void UiSystem::recycleTextures(bool now) {
    if (now) {
        UiResMgr::getInstance()->enumlateImageInfo(this, &UiSystem::freeTexture);
    } else {
        m_state->recyclePending = true;
    }
}

// Adds up from one systemRender to the next, which starts again at 0.
void UiSystem::addArea(float area) { m_state->drawnArea += area; }
float UiSystem::getDrawnArea() const { return m_state->drawnArea; }

// --- Clipping

Rect UiSystem::intersectClipRect(const Rect& first, const Rect& second) {
    const float x = std::max(first.x, second.x);
    const float y = std::max(first.y, second.y);
    const float width = std::min(first.x + first.width, second.x + second.width) - x;
    const float height = std::min(first.y + first.height, second.y + second.height) - y;
    // Rectangles that don't overlap, or only touch, give a size of 0 instead of a negative one.
    // {0, 0, 100, 100} and {50, 60, 100, 100} overlap in {50, 60, 50, 40}.
    if (width <= 0 || height <= 0) return {x, y, 0, 0};
    return {x, y, width, height};
}

bool UiSystem::pushClipInfo(const IWindow::CLIP_INFO_tag& info) {
    // False means that nothing was pushed, so the caller must not pop, or it would take away the
    // clip of a window further out.
    if (!info.enabled) return false;
    auto& clips = m_state->clips;
    // What has been collected so far belongs to the old clip and must be drawn before the scissor
    // changes; popClipInfo flushes for the same reason.
    UiRenderer::getInstance()->flush();
    clips.push_back(clips.empty() ? info.rect : intersectClipRect(clips.back(), info.rect));
    setScissorRect(clips.back());
    return true;
}

void UiSystem::popClipInfo() {
    auto& clips = m_state->clips;
    if (clips.empty()) return;
    UiRenderer::getInstance()->flush();
    clips.pop_back();
    if (clips.empty()) {
        GLState::disableScissor();
    } else {
        setScissorRect(clips.back());
    }
}

void UiSystem::resetClipInfo() {
    m_state->clips.clear();
    GLState::disableScissor();
}

void UiSystem::setScissorRect(const Rect& rect) {
    const float scale = m_state->scale;
    // The scissor counts from the bottom left in pixels, the clip from the top in design units. At
    // a scale of 2 and a window height of 2272, {10, 20, 100, 50} becomes x 20, y 2132, width 200,
    // height 100.
    GLState::enableScissor({rect.x * scale, m_state->windowSize.height - (rect.y + rect.height) * scale,
                            rect.width * scale, rect.height * scale});
}

const Size& UiSystem::getDesignScreenSize() const { return m_state->designSize; }
const Size& UiSystem::getDeviceScreenSize() const { return m_state->visibleSize; }
const Size& UiSystem::getWindowSize() const { return m_state->windowSize; }
float UiSystem::getScale() const { return m_state->scale; }
