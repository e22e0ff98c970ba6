#pragma once

#include "modules/in_game/reels/RollingATL.h"
#include "timeline/ProxyTimeLine.h"

class PanelRoller;

// One column, until it rests.
class SingleRollerATL : public TimeLine {
  public:
    SingleRollerATL(PanelRoller* column, float speedFactor, const std::string& name);

    void stopRolling(const IconLayout& layout, int column, float stopTime);
    void abortRolling();
    void reset();
    void setSpeedFactor(float factor);
    float getElapseTime() const;  // since the column began to roll

  protected:
    void onStart() override;
    bool onInternalUpdate(float dt) override;

  private:
    LivePtr<PanelRoller> m_column;
    float m_speedFactor;
};

// Tells the listeners of the spin timeline that a column rests.
class RollEndDispatchEventATL : public ProxyTimeLine {
  public:
    RollEndDispatchEventATL(int column, RollingATL* spin);

  protected:
    void onStart() override;

  private:
    int m_column;
    LivePtr<RollingATL> m_spin;
};

// The spin of the PvP rooms.
class NRollingATL : public RollingATL {
  public:
    NRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<PanelRoller*>& columns, const std::string& name);

    void requestStopSpin() override;
    bool isStoppable() override;
    void reset() override;
    void updateHighRateIconInfo(const HIGH_RATE_ICON_INFO_tag& info) override;
    void requestStopSpinWithResult() override;
    void reqestAbortSpin() override;

  protected:
    void onStart() override;
    void onStop() override;
    void onAbort() override;
    void onEnd() override { m_columns.clear(); }

    struct STOP_SCHEDULE_tag {
        float base = 0;  // when the first column stops, from the start of its roll
        float step = 0;  // from one column to the next
    };
    // False when the columns know already when to stop.
    bool beginStopping(STOP_SCHEDULE_tag& schedule);
    void stopColumn(int column, float time);
    int getColumnCount() const { return static_cast<int>(m_columns.size()); }

  private:
    std::vector<SingleRollerATL*> m_columns;  // sub-timelines; none once the spin has ended
    bool m_stopRequested = false;
    bool m_resultApplied = false;
    bool m_aborted = false;
};

// The spin of the standard themes: columns behind one that nearly wins a feature take their time.
class VolatileRollingATL : public NRollingATL {
  public:
    struct EFFECT_INFO_tag {
        bool scatterAnticipation = false;
        int scatterIndex = 0;  // the column after which the others wait
        bool bonusAnticipation = false;
        int bonusIndex = 0;
    };

    using NRollingATL::NRollingATL;

    void setEffectInfo(const EFFECT_INFO_tag& info) { m_effectInfo = info; }  // before the result
    void requestStopSpinWithResult() override;

  private:
    EFFECT_INFO_tag m_effectInfo;
};
