#pragma once

#include <vector>

#include "engine/base/Types.h"

class IRoller;

// The reels of the Viking theme: column first, then row.
class GameReel {
  public:
    explicit GameReel(const std::vector<IRoller*>& columns) : m_columns(columns) {}
    GameReel(const GameReel&) = delete;
    GameReel& operator=(const GameReel&) = delete;
    virtual ~GameReel() = default;

    bool getIconScreenPos(int column, int row, Point& point) const;
    bool getIconCenterScreenPos(int column, int row, Point& point) const;
    void setIconVisable(int column, int row, bool visible);
    void resetRoller();

  protected:
    IRoller* getColumnAt(int column) const;  // null outside the reels

    std::vector<IRoller*> m_columns;
};
