#pragma once

// What the three special themes have alike. Times are in seconds.
struct SpecialThemeDefine {
    static constexpr int ICON_WINDOWS = 4;  // of a column: its rows, and the one that scrolls in

    static constexpr int ROLLER_STOP_TRANSITION_ICON_NUM = 15;  // until the first column rests
    static constexpr float ROLLER_SCROOL_END_TIME = 1.3f;
    static constexpr float ROLLER_SCROOL_END_GRAP_TIME = 0.4f;  // from one column to the next
    static constexpr float ROLLER_BACKROLLING_TIME = 0.15f;
    static constexpr int ROLLER_IMMEDIATELY_STOP_TRANSITION_ICON_NUM = 10;
    static constexpr int ROLLER_QUICKSPIN_STOP_TRANSITION_ICON_NUM = 20;
    static constexpr int ROLLER_NEARWIN_FREESPIN_TRANSITION_ICON_NUM = 25;
    static constexpr float ROLLER_NEARWIN_FREESPIN_SCROOL_END_TIME = 2.2f;

    static constexpr int NEARWIN_MINIGAME_ICON_NUM = 2;
    static constexpr float DEFAULT_WIN_LIGHT_OFFSET_Y = 110;
};
