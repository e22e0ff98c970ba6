#pragma once

#include "modules/in_game/minigame/IMiniGameATL.h"

class MiniGameFactory {
  public:
    static MiniGameFactory* getInstance();

    // Null for all but the pick bonus of Age of Steam.
    IMiniGameATL* createMiniGameATL(const IMiniGameATL::MINIGAME_BASEINFO_tag& info) const;
};
