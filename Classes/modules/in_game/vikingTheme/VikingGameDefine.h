#pragma once

struct VikingGameDefine {
    static constexpr int VIKING_THEME_ID = 43;
};
