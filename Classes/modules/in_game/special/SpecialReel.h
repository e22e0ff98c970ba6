#pragma once

#include <vector>

#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/special/SpecialRoller.h"

// The reels of a special theme, in its main game or its bonus game. The columns belong to the room.
class SpecialReel : public Reel {
  public:
    SpecialReel(const std::vector<SpecialRoller*>& columns, int rows);

    void setIsMainGameReelValue(bool mainGame) { m_isMainGame = mainGame; }
    virtual bool getStrips(HandlerNewRolling::RollerIcons& strips) = 0;  // that apply now
    using Reel::initIcons;
    // The strips are counted from 1. Animations of the icons run on the host.
    void initIcons(int themeId, const HandlerNewRolling::RollerIcons& strips, TimeLine* host);
    void showResult(const HandlerNewRolling::ResultIcons& icons);  // without a spin
    HandlerNewRolling::ResultIcons getResult() const;
    void resetRoller();
    void spinResetRoller();

    bool getIconCenterScreenPos(int row, int column, Point& point) override;
    bool getIconScreenPos(int row, int column, Point& point) override;
    void setIconVisibility(int row, int column, bool visible) override;
    void comeToRest() override;
    Size getIconSize() override;
    RollingATL* createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) override;
    void playLowWinIconAnimation(int row, int column) override;
    void stopLowWinIconAnimation() override;
    void playHighWinIconAnimation(int row, int column) override;
    void stopHighWinIconAnimation() override;
    void playWildIconAnimation(int row, int column) override;
    void stopWildIconAnimation() override;
    bool setDisplayIcon(int /*row*/, int /*column*/, const IconLayout::ICON_INFO_tag& /*info*/) override {
        return true;
    }

  protected:
    virtual HandlerNewRolling::REEL_TYPE updateReelType() = 0;  // which strips apply now
    virtual void updateIcons(SpecialRoller& column, const SpecialRoller::Strip& strip) { column.updateIcons(strip); }
    virtual RollingATL* createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) = 0;

    SpecialRoller* getColumnAt(int column) const;  // null outside the reels

    std::vector<SpecialRoller*> m_columns;
    bool m_isMainGame = true;
    HandlerNewRolling::REEL_TYPE m_reelType = HandlerNewRolling::RT_MAIN;  // of the strips in the columns
};
