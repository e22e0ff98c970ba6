/*
 * Maps a mini game id, compared here with a theme id, to a newly allocated timeline; the factory
 * keeps no pointer to it.
 */
#include "modules/in_game/minigame/MiniGameFactory.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/minigame/ageofsteam/MiniAgeOfSteamATL.h"
#include "utils/OnlyOne.h"

MiniGameFactory* MiniGameFactory::getInstance() { return onlyOne<MiniGameFactory>(); }

IMiniGameATL* MiniGameFactory::createMiniGameATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) const {
    return info.miniGameId == GameDefine::THEME_AGE_OF_STEAM ? new MiniAgeOfSteamATL(info, "MiniAOSATL") : nullptr;
}
