/*
 * Supplies the bonus-only proxy with this theme's room, scene, background animation name and pay
 * table, and creates the timeline of its bonus game.
 */
#include "modules/in_game/newMeowing/NewMeowingProxy.h"

#include "modules/in_game/minigame/newMeowing/MiniNewMeowingATL.h"
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingPayTable.h"
#include "modules/scene/SceneMgr.h"

NewMeowingProxy::NewMeowingProxy()
    : BonusOnlyProxy({NewMeowingGameRoom::getInstance(), SceneMgr::SCENE_NEW_MEOWING, "NewMeowingBgAnimationParetn"},
                     "NewMeowingProxy", FIRST_NID) {}

SpecialPayTable& NewMeowingProxy::getPayTable() { return *NewMeowingPayTable::getInstance(); }

TimeLine* NewMeowingProxy::createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) {
    // A copy, because the game id is set on it and the caller's info is const.
    MiniNewMeowingATL::INFO_tag game = info;
    game.miniGameId = GameDefine::THEME_NEW_MEOWING;
    return MiniNewMeowingATL::createATL(game, "MiniNewMeowingATL");
}
