#pragma once

#include "modules/in_game/special/SpecialThemeDefine.h"

struct ZeusDefine : SpecialThemeDefine {
    // The columns from the start up to the end hold a bonus icon; the end column keeps the player waiting.
    static constexpr int NEARWIN_MINIGAME_START_COLUMN = 0;
    static constexpr int NEARWIN_MINIGAME_END_COLUMN = 2;

    // Both included.
    static constexpr int MINIGAME_LOCK_ROLLER_START_COLUMN = 1;
    static constexpr int MINIGAME_LOCK_ROLLER_END_COLUMN = 3;
    // The rows in which a wild has landed, as a mask.
    static constexpr int ICON_0_IS_WILD_FLAG = 2;
    static constexpr int ICON_1_IS_WILD_FLAG = 4;
    static constexpr int ICON_2_IS_WILD_FLAG = 8;

    static constexpr bool isNeedBigIcon(int column) { return (column & ~4) != 0; }  // all but the outer ones
};
