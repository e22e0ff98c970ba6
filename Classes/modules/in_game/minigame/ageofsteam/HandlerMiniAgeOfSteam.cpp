#include "modules/in_game/minigame/ageofsteam/HandlerMiniAgeOfSteam.h"

#include "utils/OnlyOne.h"

HandlerMiniAgeOfSteam* HandlerMiniAgeOfSteam::getInstance() { return onlyOne<HandlerMiniAgeOfSteam>(); }
