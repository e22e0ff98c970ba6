#pragma once

#include <string>
#include <vector>

#include "ui/IWindow.h"

class RollIcon;

class PanelRollerEvent : public IEvent {
  public:
    inline static const std::string ROLL_END = "ROLL_END";
    using IEvent::IEvent;
};

// A reel column of the standard game room: rolls, stops on a result, and moves its icons when they win.
class PanelRoller : public Panel {
  public:
    enum STATE { IDLE = 0, ROLLING = 1, STOP_SCHEDULED = 2, STOPPING = 3, ROLLING_BACK = 4 };

    using Panel::Panel;

    // Without a strip, the icons from 1 to count.
    void initIcons(int themeId, int count, const std::vector<int>* rollingStrip, const std::vector<int>* restStrip);
    void reset();

    bool startRolling();  // from rest only
    // The time counts from the start of the roll. False unless it rolls; the time is kept all the same.
    bool stopRolling(int row0Id, int row1Id, int row2Id, float stopTime);
    void setSpeedFactor(float factor);
    bool isRolling() const;
    float getElapsedTime() const;

    // Rows from 0 at the top; -1 is the hidden icon above them.
    bool setSpecialIcon(int row, int iconId);
    void showIcon(int row, bool visible);
    void showAllIcon(bool visible);
    Point getIconScreenPosition(int row) const;
    Point getIconScreenCenterPosition(int row) const;
    RollIcon* getRollIconFromRowIndex(int row) const;

    void setRollerBgStyle(const std::string& name);
    void resetRollerBgStyle();
    void setClearRollerBgState(bool clear);
    void addRollerOutLine(const std::string& particleFile);
    void removeRollerOutLine();
    void endSoundControl(bool scatterSound, bool bonusSound);
    void setRollerIndex(int index);
    int getRollerIndex() const;

    void runLowWinIconAnimation(int row);
    void removeLowWinIconAction();
    void runHighWinIconAnimation(int row);
    void removeHighWinIconAction();
    void removeHighWinIconMc();
    void runWildIconAnimation(int row);
    void removeWildAction();
    void removeWildIconMc();
};
