/*
 * Declares reels made of one panel per column. Room code addresses a cell by row and column, and
 * the private lookups turn that into a panel or null, so callers needn't check the column range
 * themselves. The panels have to outlive the object, since it keeps their bare addresses.
 */
#pragma once

#include <string>

#include "modules/in_game/reels/Reel.h"

class PanelRoller;
class RollIcon;

// The reels of the standard game room. The columns belong to the room.
class NReel : public Reel {
  public:
    // createRollingATL compares the constructor's plain int with these.
    enum ROLLING_TYPE { ROLLING_PVP = 0, ROLLING_STANDARD = 1 };

    NReel(const std::vector<PanelRoller*>& columns, int rows, int rollingType);

    bool getIconCenterScreenPos(int row, int column, Point& point) override;
    bool getIconScreenPos(int row, int column, Point& point) override;
    void setIconVisibility(int row, int column, bool visible) override;
    void initIcons(int themeId, const std::vector<int>& restIds, const std::vector<int>& rollingIds) override;
    void comeToRest() override;
    Size getIconSize() override;
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
    void playLowWinIconAnimation(int row, int column) override;
    void stopLowWinIconAnimation() override;
    void playHighWinIconAnimation(int row, int column) override;
    void stopHighWinIconAnimation() override;
    void playWildIconAnimation(int row, int column) override;
    void stopWildIconAnimation() override;
    bool setDisplayIcon(int row, int column, const IconLayout::ICON_INFO_tag& info) override;

    // A column that does not exist is passed over.
    int getRollerNum() const { return static_cast<int>(m_columns.size()); }
    void setRollerBgStyle(int column, const std::string& styleName);
    void resetRollerBgStyle();
    void setRollerBgClearState(bool clear);
    // Starting or resetting a column puts its factor back to 1, so this has to follow the start of
    // a spin.
    void setRollersSpeedFactor(int firstColumn, float factor);  // it and all behind it
    void setRollerOutLine(int column, const std::string& particleFile);
    void endSoundControl(int column, bool scatterSound, bool bonusSound);  // whether they still matter
    // Takes the column first, unlike the cell methods above.
    RollIcon* getRollIconFromIndexs(int column, int row) const;

  private:
    // Null outside the reels.
    PanelRoller* getColumnAt(int column) const;
    PanelRoller* getColumnOf(int row, int column) const;

    // Used without a null check, so no entry may be null.
    std::vector<PanelRoller*> m_columns;
    int m_rollingType;
};
