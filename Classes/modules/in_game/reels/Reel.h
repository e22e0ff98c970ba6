#pragma once

#include "modules/in_game/reels/RollingATL.h"

// The reels of a slot machine: the grid they show, and what a theme's columns can do with it.
class Reel {
  public:
    Reel(int rows, int columns) : m_layout(rows, columns) {}
    Reel(const Reel&) = delete;
    Reel& operator=(const Reel&) = delete;

    int getRow() const { return m_layout.getRow(); }
    int getColumn() const { return m_layout.getColumn(); }
    const IconLayout& getIconLayout() const { return m_layout; }

    bool setIcon(int row, int column, const IconLayout::ICON_INFO_tag& info);
    bool setIconLayout(const IconLayout& layout);  // of the same size
    // What the reels show, or will when the spin is over; they are not touched. Cells without an icon are passed over.
    void noteResult(const IconLayout& layout);
    void showAllIcons();

    // Positions on the screen, in design units with y downwards. False outside the grid.
    virtual ~Reel() = default;
    virtual bool getIconCenterScreenPos(int row, int column, Point& point) = 0;
    virtual bool getIconScreenPos(int row, int column, Point& point) = 0;
    virtual void setIconVisibility(int row, int column, bool visible) = 0;
    // The icons seen at rest before the first spin, and those that roll past.
    virtual void initIcons(int /*themeId*/, const std::vector<int>& /*restIds*/,
                           const std::vector<int>& /*rollingIds*/) {}
    virtual void comeToRest() {}  // at once, whatever the columns are doing
    virtual Size getIconSize() = 0;
    virtual RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& /*info*/) { return nullptr; }
    virtual void playLowWinIconAnimation(int row, int column) = 0;
    virtual void stopLowWinIconAnimation() = 0;
    virtual void playHighWinIconAnimation(int row, int column) = 0;
    virtual void stopHighWinIconAnimation() = 0;
    virtual void playWildIconAnimation(int row, int column) = 0;
    virtual void stopWildIconAnimation() = 0;
    virtual bool setDisplayIcon(int row, int column, const IconLayout::ICON_INFO_tag& info) = 0;

  private:
    IconLayout m_layout;
};
