#pragma once

#include "modules/in_game/special/SpecialRoller.h"
#include "modules/in_game/zeus/ZeusBigIcon.h"

class ZeusIcon : public IRollerIcon {};

// Its wilds come in stacks of three, each under one big icon. In the bonus game a stack that lands locks the column.
class ZeusRoller : public SpecialRoller {
  public:
    // Which stack the result begins, and so how many wilds it lacks beyond the rows.
    enum FILLING_TYPE {
        FILL_NOTHING = 0,
        FILL_TWO_BELOW = 1,
        FILL_ONE_BELOW = 2,
        FILL_TWO_ABOVE = 3,
        FILL_ONE_ABOVE = 4,
        FILL_BOTH_SIDES = 5,
    };

    using SpecialRoller::SpecialRoller;
    bool postAttachedFromXml() override;

    void setNeedBigIconFalg(bool needed) { m_needsBigIcon = needed; }
    void setRollerEffectNode(IWindow* window) { m_effectNode = window; }
    void setEffectFloatLayer(Panel* panel) { m_floatLayer = panel; }  // above the frame: Zeus attacks from there

    void initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host, bool mainGame) override;
    void setIconsOffset(float offset) override;
    void playHighWinIconAnimation(int /*row*/) override {}
    void playWildIconAnimation(int /*row*/) override {}
    FILLING_TYPE getFillingIconType() const;

    void initBigWildIocn();
    void removeBigIcon();
    TimeLine* createChangeBigIconATL(int rowMask, bool isNewlyLocked);  // null without a big icon in view
    TimeLine* createZeusAttackATL();

  protected:
    IRollerIcon* createIcon() override { return new ZeusIcon; }
    void setResultIcon() override;

  private:
    enum DIRECTION { UPWARD = -1, DOWNWARD = 1 };

    int getIndexBeyond(DIRECTION direction, int distance) const;  // −1 where a short strip comes round to the rows
    bool isWildAt(int stripIndex) const;
    void fillingIcon(DIRECTION direction, int count);
    void removeWildIcon(int formerRows);
    void cutWilds(DIRECTION direction, int firstDistance, int count);
    void placeBigIcons();
    void onAttackEnd(TimeLineEvent& event);

    bool m_needsBigIcon = false;
    bool m_isMainGame = true;
    bool m_isFrozen = false;
    float m_iconScale = 1;
    Size m_bigIconSize;
    LivePtr<ZeusBigIcon> m_upperBigIcon;  // over the stack that reaches in from above
    LivePtr<ZeusBigIcon> m_lowerBigIcon;  // over the one that begins in view
    LivePtr<ZeusBigIcon> m_lockedBigIcon;
    IWindow* m_effectNode = nullptr;
    Panel* m_floatLayer = nullptr;
};
