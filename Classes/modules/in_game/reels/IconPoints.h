#pragma once

#include "modules/in_game/GameDefine.h"
#include "ui/CoordinateUtil.h"

// From now on the pay lines run through the cells of these columns.
void takeIconPointsFrom(const auto& rollers) {
    for (int column = 0; column < std::ssize(rollers); ++column) {
        for (int row = 0; row < GameDefine::ROWS; ++row) {
            const Point center = rollers[column]->getIconScreenCenterPosition(row);
            GameDefine::setIconPoint(row, column, CoordinateUtil::uiPosition2ScenePosition(center));
        }
    }
}
