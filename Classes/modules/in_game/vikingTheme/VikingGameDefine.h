#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

struct VikingGameDefine {
    using IconCodes = std::vector<std::string>;
    using IconsByColumn = std::map<int, IconCodes>;

    static constexpr int VIKING_THEME_ID = 43;
    static constexpr int COLUMNS = 5;
    // The windows of each column: one more than its rows, for the icon that is on its way in.
    static constexpr std::array<int, COLUMNS> ROLLER_ICON_NUM{4, 5, 6, 5, 4};
    static constexpr float ICON_SIZE = 128;

    // How many icons pass until a column rests.
    static constexpr int ROLLER_STOP_TRANSITION_ICON_NUM = 15;
    static constexpr int ROLLER_IMMEDIATELY_STOP_TRANSITION_ICON_NUM = 10;
    static constexpr int ROLLER_NEARWIN_FREESPIN_TRANSITION_ICON_NUM = 60;
    // In seconds.
    static constexpr float ROLLER_BACKROLLING_TIME = 0.15f;
    static constexpr float ROLLER_SCROOL_END_TIME = 1.0f;
    static constexpr float ROLLER_SCROOL_END_GRAP_TIME = 0.2f;
    static constexpr float ROLLER_NEARWIN_FREESPIN_SCROOL_END_TIME = 3.0f;

    static constexpr const char* ICON_WD = "WD";  // wild
    static constexpr const char* ICON_M1 = "M1";
    static constexpr const char* ICON_M2 = "M2";
    static constexpr const char* ICON_M3 = "M3";
    static constexpr const char* ICON_F4 = "F4";
    static constexpr const char* ICON_F5 = "F5";
    static constexpr const char* ICON_F6 = "F6";
    static constexpr const char* ICON_F7 = "F7";
    static constexpr const char* ICON_F8 = "F8";
    static constexpr const char* ICON_BN = "BN";  // wins free spins
    static constexpr const char* ICON_AN = "AN";  // on a strip: the column's replacement icon
};
