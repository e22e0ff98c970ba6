/*
 * Turns a scene number into a new screen. ReelHarbor registers createScene with SceneMgr as its
 * factory before the modules start, so SceneMgr needn't know the scene classes. A new scene needs
 * its number in SceneMgr, its header and an entry in the map.
 */
#include "app/Scenes.h"

#include <map>

#include "modules/daily_pvp/PanelDailyPvpBonus.h"
#include "modules/double_special_a/SceneDsa.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/minigame/ageofsteam/PanelMiniAgeOfSteam.h"
#include "modules/in_game/minigame/newMeowing/NewMeowingMiniGameRoom.h"
#include "modules/in_game/minigame/zeus/ZeusGameMinigameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"
#include "modules/in_game/vikingTheme/SceneViking.h"
#include "modules/in_game/windows/SceneGame.h"
#include "modules/in_game/zeus/ZeusGameRoom.h"
#include "modules/loading/SceneLoading.h"
#include "modules/lobby/SceneLobby.h"
#include "modules/mall/SceneMall.h"
#include "modules/meta_game/board/SceneMetaGame.h"
#include "modules/mini_game/SceneMiniGame.h"
#include "modules/scene/SceneMgr.h"

// Wraps the constructor, whose address can't be taken, in a function that fits the map. The class
// must derive from IScreen and have a constructor without arguments.
template <class Scene>
static IScreen* create() {
    return new Scene;
}

// Nothing here keeps the screen: two calls with the same number give two objects, and the receiver
// has to see to their release.
IScreen* createScene(int sceneId) {
    static const std::map<int, IScreen* (*)()> scenes = {
        {SceneMgr::SCENE_LOADING, create<SceneLoading>},
        {SceneMgr::SCENE_LOBBY, create<SceneLobby>},
        {SceneMgr::SCENE_GAME, create<SceneGame>},
        {SceneMgr::SCENE_MINI_GAME, create<SceneMiniGame>},
        {SceneMgr::SCENE_MALL, create<SceneMall>},
        {SceneMgr::SCENE_VIKING, create<SceneViking>},
        {SceneMgr::SCENE_FORT_KNOX, create<SceneFortKnox>},
        {SceneMgr::SCENE_MLP_BONUS, create<SceneMlpBonus>},
        {SceneMgr::SCENE_META_GAME, create<SceneMetaGame>},
        {SceneMgr::SCENE_DSA, create<SceneDsa>},
        {SceneMgr::SCENE_DAILY_PVP_BONUS, create<SceneDailyPvpBonus>},
        {SceneMgr::SCENE_AGE_OF_STEAM, create<SceneAgeOfSteam>},
        {SceneMgr::SCENE_AGE_OF_STEAM_MINI_GAME, create<SceneAgeOfSteamMiniGame>},
        {SceneMgr::SCENE_NEW_MEOWING, create<SceneNewMeowing>},
        {SceneMgr::SCENE_NEW_MEOWING_MINI_GAME, create<SceneNewMeowingMiniGame>},
        {SceneMgr::SCENE_ZEUS, create<SceneZeus>},
        {SceneMgr::SCENE_ZEUS_MINI_GAME, create<SceneZeusMiniGame>},
    };
    const auto found = scenes.find(sceneId);
    // A number that isn't in the map gives null, so the result needs a test. SCENE_LOBBY, for
    // example, finds create<SceneLobby>, and the second pair of brackets calls it.
    return found == scenes.end() ? nullptr : found->second();
}
