/*
 * Runs the change to big icons as a tree of steps, one chain for each run. A chain uncovers the
 * icon, then starts its act, and for ICON_WD adds the fire a little later. The steps keep plain
 * pointers to the columns, which must outlive the time line.
 */
#include "modules/in_game/vikingTheme/reels/VikingChangeBigIconATL.h"

#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/sound/SoundMgr.h"

namespace {

using Run = HandlerViking::CHANGE_BIG_IOCN_INFO_tag;

class SingleChangeBigIconATL : public TimeLine {
  public:
    SingleChangeBigIconATL(PanelVikingRoller* column, const Run& run)
        : TimeLine("SingleChangeBigIconATL"), m_column(column), m_run(run) {}

  protected:
    void onStart() override { m_column->changeBigIcon(m_run.firstRow, m_run.code, m_run.rows); }
    bool onInternalUpdate(float dt) override {
        // Stays active while the icon is being uncovered; the looping bottom fire starts only when
        // that is done.
        if (m_column->setBigIconClipRect(dt)) return true;
        if (m_run.code == VikingGameDefine::ICON_WD) m_column->playBottomFireParticle(m_run.rows);
        return false;
    }
    void onStop() override { m_column->removePreludeMcParticle(); }
    // An abort halfway also uncovers the whole picture, so no half-shown icon is left behind.
    void onAbort() override { m_column->removePreludeMcParticle(); }

  private:
    PanelVikingRoller* m_column;
    Run m_run;
};

class SinglePlayFireActATL : public TimeLine {
  public:
    SinglePlayFireActATL(PanelVikingRoller* column, int rows)
        : TimeLine("SinglePlayFireActATL"), m_column(column), m_rows(rows) {}

  protected:
    void onStart() override {
        constexpr float DURATION = 4;
        m_column->playFireParticle(m_rows);
        m_sound = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FIRE_DRAGON_HOWL);
        // Puts the fire out after four seconds, counted from the start of this step.
        addAfter(this, nullptr, createStep("SinglePlayFireActATL::RemoveFireParticleATL", [this] { quench(); }),
                 DURATION);
    }
    void onStop() override { quench(); }
    void onAbort() override { quench(); }

  private:
    void quench() {
        m_column->removeFireParticle();
        if (m_sound >= 0) SoundMgr::getInstance()->stopSfx(m_sound);
        // quench can run again from onStop or onAbort after the timed step; the reset keeps it
        // from stopping the same sound id twice.
        m_sound = -1;
    }

    PanelVikingRoller* m_column;
    int m_rows;
    int m_sound = -1;
};

}  // namespace

VikingChangeBigIconATL* VikingChangeBigIconATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.hasBigIcons ? new VikingChangeBigIconATL(info, name) : nullptr;
}

VikingChangeBigIconATL::VikingChangeBigIconATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info) {
    constexpr int ACT_MOVEMENT = 1;
    constexpr float BEFORE_FIRE = 0.2f;
    for (const Run& run : info.bigIcons) {
        auto* column = getVikingColumn(info.columns, run.column);
        // A run without a matching column is left out, and the others still play.
        if (!column) continue;
        auto* change = addAfter(this, nullptr, new SingleChangeBigIconATL(column, run));
        auto* act =
            addAfter(this, change,
                     createStep("SinglePlayBigIconActATL", [column] { column->playBigIconAct(ACT_MOVEMENT, false); }));
        if (run.code == VikingGameDefine::ICON_WD) {
            addAfter(this, act, new SinglePlayFireActATL(column, run.rows), BEFORE_FIRE);
        }
    }
}

// Needed besides quench, because the bottom fire already burns before SinglePlayFireActATL starts
// and an abort in between would leave it looping.
void VikingChangeBigIconATL::removeFire() {
    for (const Run& run : m_info.bigIcons) {
        if (auto* column = getVikingColumn(m_info.columns, run.column)) column->removeFireParticle();
    }
}
