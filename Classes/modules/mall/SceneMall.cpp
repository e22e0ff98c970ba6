/*
 * Passes the scene's life cycle on to the single PanelMall, which becomes a child only if its own
 * initialization succeeds.
 */
#include "modules/mall/SceneMall.h"

#include "modules/mall/PanelMall.h"

bool SceneMall::initialize() { return PanelMall::getInstance()->initialize() && addChild(PanelMall::getInstance()); }

void SceneMall::terminate() { PanelMall::getInstance()->terminate(); }

void SceneMall::onEnterScreen() { PanelMall::getInstance()->onEnterScreen(); }

void SceneMall::onExitScreen() { PanelMall::getInstance()->onExitScreen(); }
