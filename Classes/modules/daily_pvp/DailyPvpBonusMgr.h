#pragma once

#include "timeline/ProxyTimeLine.h"

struct DailyPvpBonusEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string DAILYPVP_BONUS_END = "DAILYPVP_BONUS_END";
};

// Brings the player into the card game of the daily tournament and back, behind the curtain.
class DailyPvpBonusMgr : public IEventDispatcher {
  public:
    static DailyPvpBonusMgr* getInstance();
    bool initialize();
    void terminate() { reset(); }
    void reset();

    void enterDailyPvpBonusGame();
    void leaveDailyPvpBonusGame();

  private:
    void changeScene(bool entering, float seconds, ProxyTimeLine::Step change);
    void onEnterMetaGameScene(TimeLineEvent& event);
    void onLeaveMiniGameScene(TimeLineEvent& event);

    LivePtr<TimeLine> m_change;
};
