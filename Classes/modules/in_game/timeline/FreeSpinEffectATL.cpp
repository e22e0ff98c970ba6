/*
 * Keeps a room's free-spin display in step with the spin state by queueing short timeline steps.
 * updateFreeSpinInfo compares what comes in with m_shown and, on a difference, chains new steps:
 * the count, then the lights on or off, then the panels. The step members remember what is queued,
 * so a newer state can replace an older one. showState sets the panels straight from m_shown and
 * is shared by the last step, the end and a skip, so a run that is cut short still leaves the
 * right panels.
 */
#include "modules/in_game/timeline/FreeSpinEffectATL.h"

#include <algorithm>

#include "timeline/ProxyTimeLine.h"
#include "ui/controls/Label.h"
#include "ui/CoordinateUtil.h"
#include "utils/Localization.h"

namespace {

constexpr float LIGHTS_TIME = 1.5f;
constexpr float FREE_COUNT_TIME = 0.4f;
constexpr float COUNT_SCALE = 3.5f;  // a new count shrinks from here

// A missing window is ignored, as a room need not have every panel.
void show(IWindow* window, bool visible) {
    if (window) window->setVisible(visible);
}

}  // namespace

// --- The lights

FreeSpinLineATL::FreeSpinLineATL(const INFO_tag& info, const std::string& name)
    : LastingATL(name, LIGHTS_TIME), m_info(info), m_window(info.window) {}

void FreeSpinLineATL::show() {
    constexpr float SPEED = 1200;
    // The points come in screen coordinates with y downwards, and the particle wants scene ones,
    // so both ends are converted first.
    m_light = LineParticle::create(
        "particles/midline.plist",
        {CoordinateUtil::uiPosition2ScenePosition(m_info.from), CoordinateUtil::uiPosition2ScenePosition(m_info.to)},
        SPEED, 1, m_window.get());
}

void FreeSpinLineATL::finish() {
    // The light may not exist. Letting go of it here means that a second call clears nothing.
    if (m_light) m_light->clear();
    m_light = nullptr;
}

// A clip at each side, and the lights between the reels, again and again.
class FreeSpinEffectATL::LightsATL : public TimeLine {
  public:
    explicit LightsATL(const INFO_tag& info) : TimeLine("FreeSpinEffectATL:LightATL"), m_info(info) {
        // -1 loops without end; the lights go when onRemoveLights drops this timeline.
        setTotalLoop(-1);
        for (size_t i = 0; i < info.lines.size(); ++i) {
            addSubTimeLine(new FreeSpinLineATL(info.lines[i], formatText("FreeSpinATL:line %d", i)));
        }
    }

  protected:
    void onBegin() override {
        for (const auto& [clip, window] :
             {std::pair{m_info.leftLight, m_info.leftLines}, std::pair{m_info.rightLight, m_info.rightLines}}) {
            if (!clip) continue;
            // Either side may lack its clip, and is then passed over.
            clip->bindToWindow(window);
            clip->play(0, true);
        }
    }
    void onEnd() override {
        for (const auto& clip : {m_info.leftLight, m_info.rightLight}) {
            // The clips are only unbound, not given up: m_info holds them, and the next LightsATL
            // binds the same ones again.
            if (clip) clip->bindToWindow(nullptr);
        }
    }

  private:
    INFO_tag m_info;
};

// --- The display

FreeSpinEffectATL* FreeSpinEffectATL::createATL(const INFO_tag& info, const std::string& name) {
    return new FreeSpinEffectATL(info, name);
}

FreeSpinEffectATL::FreeSpinEffectATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name),
      m_info(info),
      m_freeSpinPanel(info.freeSpinPanel),
      m_autoSpinPanel(info.autoSpinPanel),
      m_multiplierPanel(info.multiplierPanel),
      m_countLabel(info.countLabel),
      m_multiplierLabel(info.multiplierLabel) {
    // Later code of this class reaches the windows through the LivePtr members, not the raw
    // pointers in m_info, and tests them before use.
    setFlag(FLAG_RELEASE_ENDED, true);
}

void FreeSpinEffectATL::updateFreeSpinInfo(const FREE_SPIN_INFO_tag& info) {
    if (info.autoSpin == m_shown.autoSpin && info.freeCount == m_shown.freeCount) return;
    // This must be worked out before m_shown is overwritten.
    const bool countChanged = info.freeCount != m_shown.freeCount;
    m_shown = info;
    drop(m_updateUi);
    // The panel update goes last. With a new count it follows the lights step; if just autoSpin
    // changed, it follows a count animation that may still be there, so the panels do not switch
    // under it.
    TimeLine* last = countChanged ? changeCount() : m_textChange.get();
    addStep(m_updateUi, new ProxyTimeLine("FreeSpinEffectATL:updateUiATL", this, &FreeSpinEffectATL::onUpdateUi), last);
}

// Shows the new count; then the lights go on, or off after the last free spin.
TimeLine* FreeSpinEffectATL::changeCount() {
    // A count still being animated is replaced, not queued behind: going from 5 to 4 and quickly
    // to 3 drops the step for 4.
    drop(m_textChange);
    addStep(m_textChange,
            new ProxyTimeLine("FreeSpinEffectATL:TexChangeATL", this, &FreeSpinEffectATL::onCountStart, false, 0,
                              &FreeSpinEffectATL::onCountUpdate),
            nullptr);
    const bool lightsOn = m_shown.freeCount > 0;
    // The opposite step is withdrawn first, or a stale one could undo this one. From 1 to 0, a
    // waiting m_addLights is dropped and m_removeLights is queued after the count.
    drop(lightsOn ? m_removeLights : m_addLights);
    auto& lights = lightsOn ? m_addLights : m_removeLights;
    // A lights step of the same kind that is already queued is kept.
    if (!lights) {
        addStep(lights,
                lightsOn
                    ? new ProxyTimeLine("FreeSpinEffectATL:addLightATL", this, &FreeSpinEffectATL::onAddLights)
                    : new ProxyTimeLine("FreeSpinEffectATL:removeLightATL", this, &FreeSpinEffectATL::onRemoveLights),
                m_textChange.get());
    }
    return lights.get();
}

void FreeSpinEffectATL::drop(LivePtr<TimeLine>& step) {
    // Callers pass steps that may be empty already.
    removeSubTimeLine(step.get());
    step = nullptr;
}

void FreeSpinEffectATL::addStep(LivePtr<TimeLine>& step, TimeLine* timeline, TimeLine* after) {
    step = timeline;
    if (!addSubTimeLine(timeline, after)) addSubTimeLine(timeline);  // what it would follow has just ended
}

void FreeSpinEffectATL::onCountStart(TimeLineEvent& /*event*/) {
    // An earlier count may have been dropped halfway, so its time must not carry over.
    m_countElapsed = 0;
    // Even a count of 0 appears here first; the panel update that follows hides the panel again.
    show(m_freeSpinPanel.get(), true);
    show(m_autoSpinPanel.get(), false);
    if (m_countLabel) m_countLabel->setInt(m_shown.freeCount);
    if (!m_multiplierLabel) return;
    show(m_multiplierPanel.get(), true);
    m_multiplierLabel->setText(formatText("X %d", m_shown.multiplier));
}

bool FreeSpinEffectATL::onCountUpdate(float dt) {
    m_countElapsed += dt;
    // Capped at 1 so that a long frame cannot shrink the label below its normal size. The scale
    // falls from 3.5 to 1: after 0.2 s progress is 0.5 and the scale 2.25.
    const float progress = std::min(m_countElapsed / FREE_COUNT_TIME, 1.0f);
    if (m_countLabel) m_countLabel->setScale(COUNT_SCALE + (1 - COUNT_SCALE) * progress);
    return progress < 1;
}

void FreeSpinEffectATL::onAddLights(TimeLineEvent& /*event*/) {
    // This step comes with each new count above 0, so lights that already run are left alone and
    // do not start over.
    if (!m_lights) addStep(m_lights, new LightsATL(m_info), nullptr);
}

void FreeSpinEffectATL::showState() {
    const bool isFree = m_shown.freeCount > 0;
    if (m_countLabel) {
        // The shrinking may have been cut off midway, so the normal scale is set outright.
        m_countLabel->setScale(1);
        m_countLabel->setInt(m_shown.freeCount);
    }
    show(m_freeSpinPanel.get(), isFree);
    // Free spins win over auto spin: with both, just the free-spin panel shows, and with neither,
    // both are hidden.
    show(m_autoSpinPanel.get(), !isFree && m_shown.autoSpin);
}
