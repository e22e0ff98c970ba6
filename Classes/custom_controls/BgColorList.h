#pragma once

#include "custom_controls/PictureBg.h"

// The lights that the backgrounds of the lobby and of the card table may stand in.
struct BgColorList {
    static constexpr PictureBg::Tint COLORS[] = {
        {-0.8f, -0.075f, 0.04f},   {-0.73f, -0.01f, -0.6f},  {0.02f, -0.335f, -0.305f},
        {0.075f, -0.09f, 0.085f},  {0.415f, 0.16f, -0.065f}, {-0.165f, 0.27f, 0.46f},
        {-0.075f, 0.205f, 0.115f}, {0.18f, -0.15f, -0.08f},  {0.415f, 0.23f, -0.15f},
    };
};
