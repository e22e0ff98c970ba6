#pragma once

class IScreen;

// A new scene for one of SceneMgr::SCENE_IDS, or null.
IScreen* createScene(int sceneId);
