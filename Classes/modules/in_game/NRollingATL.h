#pragma once

#include "modules/in_game/RollingATL.h"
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
};

// Tells the listeners of the spin timeline that a column rests.
class RollEndDispatchEventATL : public ProxyTimeLine {
  public:
    RollEndDispatchEventATL(int column, RollingATL* spin);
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
