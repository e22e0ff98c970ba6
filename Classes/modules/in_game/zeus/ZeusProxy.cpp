/*
 * Connects the Zeus room, pay table, reel and bonus game to the common flow of themes that have
 * only a bonus game.
 */
#include "modules/in_game/zeus/ZeusProxy.h"

#include "modules/in_game/minigame/zeus/ZeusMiniGameATL.h"
#include "modules/in_game/zeus/ZeusGameRoom.h"
#include "modules/in_game/zeus/ZeusPayTable.h"
#include "modules/in_game/zeus/ZeusReel.h"
#include "modules/scene/SceneMgr.h"

ZeusProxy::ZeusProxy()
    : BonusOnlyProxy({ZeusGameRoom::getInstance(), SceneMgr::SCENE_ZEUS, "ZeusBgAnimationParetn"}, "ZeusProxy",
                     FIRST_NID) {}

SpecialPayTable& ZeusProxy::getPayTable() { return *ZeusPayTable::getInstance(); }

TimeLine* ZeusProxy::createThemeBonusATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) {
    // Starts from the common info and then sets the game id, which must come second or the copy
    // would overwrite it.
    ZeusMiniGameATL::INFO_tag game = info;
    game.miniGameId = GameDefine::THEME_ZEUS;
    return ZeusMiniGameATL::createATL(game, "ZeusMiniGameATL");
}

TimeLine* ZeusProxy::createLoadingATL() {
    // The cast is unchecked, so the reel of this proxy must be a ZeusReel.
    return static_cast<ZeusReel&>(getSpecialReel()).addBigWildIconStep(BonusOnlyProxy::createLoadingATL());
}

// A frame would cut the big icon into three.
void ZeusProxy::collectPostWinATLInfo(PostWinATL::INFO_tag& info) {
    // The base fills the info first, so the icon set below is not overwritten.
    BonusOnlyProxy::collectPostWinATLInfo(info);
    info.plainIconId = GameDefine::ICON_WILD;
}
