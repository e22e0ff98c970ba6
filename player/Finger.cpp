/*
 * Plays a touch on windows that are named by paths of ids. find looks the window up, press puts
 * touch 0 on its centre and checks what it met, and move and release go on from the position kept
 * in m_x and m_y. They belong after a press that returned true; one that fails leaves no touch
 * down and notes the reason in m_problem.
 */
#include "player/Finger.h"

#include <sstream>

#include "engine/input/Input.h"
#include "player/GameTime.h"
#include "ui/controls/Label.h"
#include "ui/UiSystem.h"

namespace {

bool isShown(const IWindow* window) {
    for (; window; window = window->getParent()) {
        if (!window->isVisible()) return false;
    }
    return true;
}

// The first one that can be seen.
IWindow* findBelow(IWindow* window, const std::string& id) {
    for (uint32_t i = 0; i < window->getNumChildren(); ++i) {
        IWindow* child = window->getChild(i);
        if (!child->isVisible()) continue;
        // A child is tested before what lies in it, and a hidden child hides all below it.
        if (child->getId() == id) return child;
        if (IWindow* found = findBelow(child, id)) return found;
    }
    return nullptr;
}

IWindow* follow(const std::string& path, IWindow* window) {
    std::istringstream ids(path);
    for (std::string id; window && std::getline(ids, id, '/');) {
        // An id may name the window itself or one several levels below, so a path can skip the
        // windows between.
        if (window->getId() != id) window = findBelow(window, id);
    }
    return window && isShown(window) ? window : nullptr;
}

}  // namespace

IWindow* Finger::find(const std::string& path) {
    const auto* system = UiSystem::getInstance();
    for (const IWindow* layer : {system->getStickyModalLayer(), system->getModalLayer()}) {
        if (!layer || !layer->isVisible()) continue;
        // The box that came last lies above the others.
        for (uint32_t i = layer->getNumChildren(); i-- > 0;) {
            if (IWindow* found = follow(path, layer->getChild(i))) return found;
        }
        // With a box open, a window of the screen beneath isn't found.
        return nullptr;
    }
    return follow(path, system->getCurrentScreen());
}

std::string Finger::getText(const std::string& path) {
    const auto* label = dynamic_cast<Label*>(find(path));
    return label ? label->getText() : "";
}

bool Finger::isBoxOpen() {
    const auto* system = UiSystem::getInstance();
    return system->getModalLayer()->isVisible() || system->getStickyModalLayer()->isVisible();
}

bool Finger::canPress(const std::string& path) {
    const IWindow* window = find(path);
    if (!window) return false;
    while (window && window->isEnable()) window = window->getParent();
    // Null is reached only when the window and all its parents are enabled.
    return !window;
}

bool Finger::press(const std::string& path) {
    const IWindow* window = find(path);
    if (!window) {
        m_problem = "there is no window " + path;
        return false;
    }
    const auto* system = UiSystem::getInstance();
    const Point center = window->getScreenPositionCenter();
    m_x = center.x * system->getScale();
    // Input counts y from the opposite edge: with a height of 600, a scale of 2 and a centre at
    // 100, it is 600 - 200 = 400.
    m_y = system->getWindowSize().height - center.y * system->getScale();
    const GameTime counted;
    engine::Input::getInstance().touchBegan(0, {m_x, m_y});
    const IWindow* touched = system->getTouchedWindow();
    // The touch may land on a child, such as a label on a button, so its parents are searched for
    // the window.
    const IWindow* above = touched;
    while (above && above != window) above = above->getParent();
    if (above) return true;
    engine::Input::getInstance().touchCancelled(0, {m_x, m_y});
    m_problem = path + " is not what the finger meets, but " + (touched ? touched->getId() : "nothing");
    return false;
}

void Finger::release() {
    const GameTime counted;
    engine::Input::getInstance().touchEnded(0, {m_x, m_y});
}

void Finger::move(float dx, float dy) {
    const float scale = UiSystem::getInstance()->getScale();
    m_x += dx * scale;
    m_y -= dy * scale;
    const GameTime counted;
    engine::Input::getInstance().touchMoved(0, {m_x, m_y});
}
