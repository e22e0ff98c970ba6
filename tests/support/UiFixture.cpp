/*
 * Starts the window system on an offscreen view with an empty screen, and lets tests touch and
 * look at it in design units. Each point passes through toPixels, for touches as for colours, so
 * both agree on where a control lies. The graphics base opens the view first; the resources must
 * be found before the window system starts.
 */
#include "tests/support/UiFixture.h"

#include <cmath>
#include <stdexcept>

#include "engine/files/FileSystem.h"
#include "engine/graphics/Draw.h"
#include "engine/graphics/GLState.h"
#include "ui/UiParser.h"

namespace {

// Scales and turns y over, as pixels count from the bottom: at a scale of 0.5 in a window 360
// high, (100, 40) becomes (50, 340).
Point toPixels(const Point& point) {
    auto* system = UiSystem::getInstance();
    return {point.x * system->getScale(), system->getWindowSize().height - point.y * system->getScale()};
}

}  // namespace

UiFixture::UiFixture(int width, int height) : GraphicsFixture(width, height) {
    engine::FileSystem::getInstance().setResourceFolder(getBuildFolder() + "resources");
    engine::FileSystem::getInstance().addSearchRoot(getBuildFolder() + "downloads");
    if (!UiSystem::getInstance()->initialize(1280, 720)) throw std::runtime_error("the windows don't start");
    UiParser::getInstance()->addRegisteredParsers();
    screen = std::make_unique<Screen>();
    UiSystem::getInstance()->setCurrentScreen(screen.get());
}

UiFixture::~UiFixture() {
    // The screen owns its windows, so it goes while the window system is still there.
    screen.reset();
    UiSystem::getInstance()->terminate();
}

engine::Image UiFixture::draw() {
    engine::draw::clear({0, 0, 0, 1});
    engine::GLState::resetDrawCalls();
    UiSystem::getInstance()->systemRender();
    return readPixels();
}

void UiFixture::touchBegin(const Point& point) { UiSystem::getInstance()->systemTouchBegin(toPixels(point)); }
void UiFixture::touchMove(const Point& point) { UiSystem::getInstance()->systemTouchMove(toPixels(point)); }
void UiFixture::touchEnd(const Point& point) { UiSystem::getInstance()->systemTouchEnd(toPixels(point)); }
void UiFixture::touchCancelled(const Point& point) { UiSystem::getInstance()->systemTouchCancelled(toPixels(point)); }

// No frame passes between the two, so nothing that needs time, such as a long press, can happen.
void UiFixture::tap(const Point& point) {
    touchBegin(point);
    touchEnd(point);
}

void UiFixture::expectColorAt(const engine::Image& image, const Point& point, const Color3B& expected, int tolerance) {
    const Point pixel = toPixels(point);
    // Takes the pixel just below the point. In a picture 720 high, y 0 maps to 720, which is
    // outside, and the minus one makes it 719, the top row.
    expectColor(image, static_cast<int>(std::floor(pixel.x)), static_cast<int>(std::ceil(pixel.y)) - 1, expected,
                tolerance);
}
