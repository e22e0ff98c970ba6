#pragma once

#include "ui/IWindow.h"

class IAction;
class TimeLine;

// An icon that a special wild or a boost turns into another one.
class RollSpecialIcon : public Panel {
  public:
    using Panel::Panel;

    void setEffectsInfo(int themeId, int normalIconId, int newIconId);
    void setEffectsInfo(int themeId, int normalIconId);

    // The extra action, if any, runs before the light goes out. The caller owns what is returned.
    IAction* getFlipCardAction(IAction* extra = nullptr);
    void playFlipCardAnim(IAction* extra = nullptr);
    TimeLine* getFlipCardTimeLine(IAction* extra = nullptr);
    void playSpecificAnim();  // lights up where it stands
};
