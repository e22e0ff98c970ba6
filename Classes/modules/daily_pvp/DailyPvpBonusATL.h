#pragma once

#include "modules/in_game/effects/IconParticles.h"
#include "timeline/LastingATL.h"

// The card game as a sequence of the room's loop: from the request to enter it until the room is back.
class DailyPvpBonusGameATL : public TimeLine {
  public:
    struct INFO_tag {};
    static DailyPvpBonusGameATL* createATL(const INFO_tag& info, const std::string& name);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return m_isRunning; }
    void onEnd() override;

  private:
    explicit DailyPvpBonusGameATL(const std::string& name) : TimeLine(name) { setFlag(FLAG_RELEASE_ENDED, true); }
    void onEnterDailyPvpMiniGameRet();
    void onLeaveDailyPvpMiniGameRet() { m_isRunning = false; }

    bool m_isRunning = true;
};

// Marks a bonus icon that has landed while the card game can still be won.
class DailyPvpBonusIconFlickerATL : public LastingATL {
  public:
    struct INFO_tag {
        IWindow* icon = nullptr;
        bool playSound = false;
    };
    static DailyPvpBonusIconFlickerATL* createATL(const INFO_tag& info,
                                                  const std::string& name);  // null without an icon

  private:
    DailyPvpBonusIconFlickerATL(const INFO_tag& info, const std::string& name);
    void show() override;
    void finish() override;

    LivePtr<IWindow> m_icon;
    bool m_playSound;
    engine::RefPtr<BonusIconParticle> m_burst;
};
