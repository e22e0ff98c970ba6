#include "modules/double_special_a/SceneDsa.h"

#include "modules/double_special_a/PanelDsa.h"
#include "ui/CoordinateUtil.h"

bool SceneDsa::initialize() {
    auto* table = PanelDsa::getInstance();
    addChild(table);  // it goes with the scene, also with one that doesn't start
    if (!table->initialize()) return false;
    CoordinateUtil::centerWindow(table);
    return true;
}

void SceneDsa::terminate() { PanelDsa::getInstance()->terminate(); }
void SceneDsa::onEnterScreen() { PanelDsa::getInstance()->onEnterScreen(); }
void SceneDsa::onExitScreen() { PanelDsa::getInstance()->onExitScreen(); }
