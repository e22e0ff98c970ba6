/*
 * Passes the engine's frames, drawing and input on to UiSystem, and raises the running scene while
 * the keyboard would cover the focused window. The layer registers itself as the input listener by
 * plain pointer and its destructor clears that pointer, so one layer at a time should exist. Time
 * takes one path: update shortens the step once, then timers, timeline and interface get the same
 * value in that order.
 */
#include "app/LayerMain.h"

#include <algorithm>

#include "engine/scene/Action.h"
#include "engine/scene/Director.h"
#include "engine/scene/Sprite.h"
#include "timeline/TimeLine.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"
#include "utils/TimerDispatcher.h"

engine::RefPtr<LayerMain> LayerMain::create() {
    engine::RefPtr<LayerMain> layer(new LayerMain);
    engine::Input::getInstance().setListener(layer.get());
    layer->scheduleUpdate();
    layer->addChild(engine::Sprite::create());
    return layer;
}

LayerMain::~LayerMain() { engine::Input::getInstance().setListener(nullptr); }

void LayerMain::update(float dt) {
    constexpr float LONGEST_STEP = 0.03F;  // after a stall nothing jumps
    // Game time falls behind the clock on slow devices: at 20 frames a second each step of 0.05
    // counts as 0.03, so one second advances timers and animations by 0.6.
    dt = std::min(dt, LONGEST_STEP);
    TimerDispatcher::getInstance()->run(dt);
    RootTimeLine::getInstance()->update(dt);
    UiSystem::getInstance()->systemUpdate(dt);
}

void LayerMain::draw() { UiSystem::getInstance()->systemRender(); }

bool LayerMain::touchBegan(const Point& point) {
    UiSystem::getInstance()->systemTouchBegin(point);
    return true;
}

void LayerMain::touchMoved(const Point& point) { UiSystem::getInstance()->systemTouchMove(point); }
void LayerMain::touchEnded(const Point& point) { UiSystem::getInstance()->systemTouchEnd(point); }
void LayerMain::touchCancelled(const Point& point) { UiSystem::getInstance()->systemTouchCancelled(point); }

void LayerMain::keyPressed(engine::Key key) {
    UiSystem::getInstance()->systemKeyPressed(key == engine::Key::Back ? UiSystem::KEY_CODE_BACK
                                                                       : UiSystem::KEY_CODE_MENU);
}

void LayerMain::textInserted(const std::string& text) {
    // Just a lone line break closes the keyboard; longer text that contains one goes to the window
    // as it is.
    if (text == "\n") {
        engine::Input::getInstance().closeKeyboard();
    } else {
        UiSystem::getInstance()->systemChar(text);
    }
}

void LayerMain::deletedBackward() { UiSystem::getInstance()->systemChar("\b"); }

// The window that is being typed into stays above the keyboard.
void LayerMain::keyboardWillShow(float height) {
    const auto* system = UiSystem::getInstance();
    const IWindow* window = system->getFocusedWindow();
    if (!window) return;
    const float bottom =
        CoordinateUtil::uiPosition2ScenePosition(window->getScreenPosition()).y - window->getSize().height;
    // The bottom edge is scaled to the unit of the keyboard's height. With height 300, bottom 100
    // and scale 2 the offset is 300 - 200 = 100, and the scene rises by 100 in 0.1 seconds. Zero
    // or less means the window is already clear; hiding then takes no time.
    m_keyboardOffset = height - bottom * system->getScale();
    if (m_keyboardOffset > 0) moveScene(m_keyboardOffset, m_keyboardOffset / 1000);
}

void LayerMain::keyboardWillHide() { moveScene(0, std::max(m_keyboardOffset, 0.0F) / 1000); }

void LayerMain::moveScene(float y, float seconds) {
    engine::Node* scene = engine::Director::getInstance().getRunningScene();
    if (!scene) return;
    // A keyboard that hides while the scene is still rising would otherwise leave two moves
    // pulling at the same node.
    scene->stopAllActions();
    scene->runAction(engine::action::moveTo(seconds, {0, y}));
}
