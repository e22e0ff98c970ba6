/*
 * Starts and stops nodes that no scene drives by calling their lifecycle hooks directly, and works
 * out the centre points, of the design area or a window, where effects are placed.
 */
#include "particles/Effect.h"

#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

void enterByHand(engine::Node& node) {
    node.enter();
    node.enterTransitionDone();
}

void leaveByHand(engine::Node& node) {
    node.exitTransitionStart();
    node.exit();
    node.cleanup();
}

Point getDesignCenter() {
    const Size& size = UiSystem::getInstance()->getDesignScreenSize();
    return {size.width / 2, size.height / 2};
}

Point getCenterForNodes(const IWindow& window) {
    return CoordinateUtil::uiPosition2ScenePosition(window.getScreenPositionCenter());
}
