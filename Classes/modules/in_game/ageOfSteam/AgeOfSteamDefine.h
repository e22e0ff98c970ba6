#pragma once

#include "modules/in_game/special/SpecialThemeDefine.h"

struct AgeOfSteamDefine : SpecialThemeDefine {
    // The columns from the start up to the end hold the icon; the end column keeps the player waiting.
    static constexpr int NEARWIN_FREESPIN_START_COLUMN = 0;
    static constexpr int NEARWIN_FREESPIN_END_COLUMN = 2;
    static constexpr int NEARWIN_FREESPIN_ICON_NUM = 2;
    static constexpr int NEARWIN_MINIGAME_START_COLUMN = 2;
    static constexpr int NEARWIN_MINIGAME_END_COLUMN = 4;
};
