#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "particles/MovieClipParticle.h"
#include "particles/OutlineParticle.h"
#include "ui/controls/Picture.h"

class ActionSequeue;
class IAction;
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

    // Of the actions that it runs on its icons.
    static const uint32_t ACTION_LOW_WIN_ACT_ID;
    static const uint32_t ACTION_HIGH_WIN_ACT_ID;
    static const uint32_t ACTION_HIGH_WIN_SHADOW;
    static const uint32_t ACTION_HIGH_ROTATION;
    static const uint32_t ACTION_ICON_SHINE_ID;
    static const uint32_t ACTION_WILD_SHADOW;
    static const uint32_t ACTION_WILD_ROTATION;

    using Panel::Panel;
    bool postAttachedFromXml() override;

    // Without a strip, the icons from 1 to count.
    void initIcons(int themeId, int count, const std::vector<int>* rollingStrip = nullptr,
                   const std::vector<int>* restStrip = nullptr);
    void reset();

    bool startRolling();  // from rest only
    // The time counts from the start of the roll. False unless it rolls; the time is kept all the same.
    bool stopRolling(int row0Id, int row1Id, int row2Id, float stopTime);
    bool setSpeedFactor(float factor) { return std::exchange(m_speedFactor, factor) != factor; }  // whether it changed
    bool isRolling() const { return m_state != IDLE; }
    bool isStopping() const { return m_state >= STOPPING; }                 // it has begun to
    float getElapsedTime() const { return static_cast<float>(m_elapsed); }  // since the roll began

    // Rows from 0 at the top; -1 is the hidden icon above them.
    bool setSpecialIcon(int row, int iconId);
    void showIcon(int row, bool visible);
    void showAllIcon(bool visible);
    Point getIconScreenPosition(int row) const;
    Point getIconScreenCenterPosition(int row) const;
    RollIcon* getRollIconFromRowIndex(int row) const;

    void setRollerBgStyle(const std::string& name);
    void resetRollerBgStyle();
    void setClearRollerBgState(bool clear) { m_clearsBackground = clear; }
    void addRollerOutLine(const std::string& particleFile);
    void removeRollerOutLine();
    void endSoundControl(bool scatterSound, bool bonusSound);
    void setRollerIndex(int index) { m_index = index; }
    int getRollerIndex() const { return m_index; }

    void runLowWinIconAnimation(int row);
    void removeLowWinIconAction();
    void runHighWinIconAnimation(int row);
    void removeHighWinIconAction();
    void removeHighWinIconMc();
    void runWildIconAnimation(int row);
    void removeWildAction();
    void removeWildIconMc();

  private:
    static constexpr int SLOTS = 4;  // the icon above the visible rows, then those from the top
    struct SLOT_tag {
        int iconId = 0;
        RollIcon* icon = nullptr;
        RollIcon* shadow = nullptr;  // hidden but while the icon wins
        engine::RefPtr<MovieClipParticle> highWinClip;
    };
    using Actions = std::vector<LivePtr<IAction>>;

    int drawIcon(const std::vector<int>& strip) const;
    int takeStopIcon();
    SLOT_tag* getSlot(int row);  // null outside the visible rows
    void showSlotIcon(SLOT_tag& slot, int iconId);
    Point getSlotPosition(int slot) const;

    void onUpdate(SystemEvent& event);
    void roll(float distance, bool stopping);
    void startStopping();
    void rest();
    void playStopSound();
    std::string getStopSound() const;

    void run(Actions& actions, IAction* action);
    static void stop(Actions& actions);
    void stopShining();
    void liftIcon(SLOT_tag& slot);
    void castShadow(SLOT_tag& slot);
    void settleIcons();
    void addTint(ActionSequeue& sequence, IWindow* icon, bool tint);
    ActionSequeue* createHighWinAction(IWindow* icon, const Point& offset, bool tint, uint32_t id);
    ActionSequeue* createWildAction(IWindow* icon, const Point& offset, bool tint, uint32_t id);
    engine::RefPtr<MovieClipParticle> createThemeClip(const std::string& name) const;  // null when there is none
    void addHighWinClip(ActionSequeue& sequence, SLOT_tag& slot);
    void addWildClips(ActionSequeue& sequence, SLOT_tag& slot);
    void onPlayHighWinClip(ActionEvent& event);
    void onHighWinClipEnd(ActionEvent& event);
    void onPlayWildClips(ActionEvent& event);

    Panel* m_PanelEffects = nullptr;
    Point m_basePosition;  // of the slot above the visible rows
    Size m_iconSize;
    int m_themeId = 0;
    std::string m_specialIconFolder;
    std::vector<int> m_rollingStrip;
    std::vector<int> m_restStrip;
    SLOT_tag m_slots[SLOTS];
    int m_stopIcons[SLOTS] = {};  // in the order in which they come: from the lowest row up
    int m_nextStopIcon = 0;

    int m_state = IDLE;
    double m_elapsed = 0;
    float m_stopTime = 0;
    float m_stoppingDistance = 0;  // from where it was told to stop, with the half icon that it rolls back
    float m_stoppedDistance = 0;
    float m_rollBackDistance = 0;
    float m_speedFactor = 1;
    int m_index = 0;
    bool m_clearsBackground = true;
    bool m_hasBonus = false;
    bool m_hasScatter = false;
    bool m_scatterSound = false;
    bool m_bonusSound = false;
    int m_stopSfx = -1;

    engine::RefPtr<OutlineParticle> m_outline;
    engine::RefPtr<MovieClipParticle> m_wildClip;
    engine::RefPtr<MovieClipParticle> m_themeWildClip;
    Actions m_shining;
    Actions m_lowWin;
    Actions m_highWin;
    Actions m_wild;
};
