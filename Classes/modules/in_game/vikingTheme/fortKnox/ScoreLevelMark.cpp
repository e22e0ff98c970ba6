/*
 * Lights and darkens one jackpot mark beside the stack. playAnimation is the way in: it starts or
 * removes the looping highlight and a short switch animation, which runs on the root timeline, not
 * inside a sequence of the board. That timeline calls back into the mark, so it has to be removed
 * when the mark goes dark or is destroyed.
 */
#include "modules/in_game/vikingTheme/fortKnox/ScoreLevelMark.h"

#include "modules/in_game/vikingTheme/VikingWindows.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Label.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<ScoreLevelMark, PanelParser>("ScoreLevelMark");

// The callbacks of the switch hold this mark, and the root timeline could run them after it is
// gone.
ScoreLevelMark::~ScoreLevelMark() { removeSwitch(); }

bool ScoreLevelMark::postAttachedFromXml() {
    bind(m_HilightMcHost, "m_HilightMcHost");
    bind(m_PanelScore, "m_PanelScore");
    m_PanelScore->bind(m_PicFrame0, "m_PicFrame0");
    m_PanelScore->bind(m_LblScore, "m_LblScore");
    bind(m_PicFrame1, "m_PicFrame1");
    bind(m_ExplosionMcHost, "m_ExplosionMcHost");
    m_HilightMcHost->setScale(1.5f);
    m_ExplosionMcHost->setScale(1.5f);
    for (IWindow* frame : {m_PicFrame0, m_PicFrame1}) {
        frame->setBlendFun(BLEND_ADDITIVE);
        frame->setVisible(false);
    }
    return true;
}

void ScoreLevelMark::setCoins(int64_t coins) { m_LblScore->setText(formatVikingBoardPool(coins)); }

void ScoreLevelMark::playAnimation(bool on) {
    // Repeated requests change nothing, so a lit mark does not flash or sound again.
    if (on == m_isLit) return;
    m_isLit = on;
    playHilightAnimation(on);
    if (on) {
        m_switch = addAfter(RootTimeLine::getInstance(), nullptr, createSwitchATL());
        return;
    }
    // The switch goes first, so that it cannot move the windows again after they are put back
    // below.
    removeSwitch();
    m_PicFrame0->setVisible(false);
    m_PicFrame1->setVisible(false);
    m_PicFrame1->setScale(1);
    m_PanelScore->setScale(1);
}

void ScoreLevelMark::removeSwitch() { RootTimeLine::getInstance()->removeSubTimeLine(m_switch.get()); }

void ScoreLevelMark::playHilightAnimation(bool on) {
    if (!on) return m_hilight.remove();
    bringToFront(this);
    m_hilight.play({.file = FILE_MC_HILIGHT,
                    .window = m_HilightMcHost,
                    .loops = VikingClip::ENDLESS,
                    .additive = true,
                    .flags = EFFECT_CENTERED});
}

TimeLine* ScoreLevelMark::createSwitchATL() {
    constexpr float FRAME_TIME = 0.033f;
    // Four frames of 0.033 s, the moment at which the panel's swell reaches 1.5. The echo and the
    // explosion start there, and the echo begins at the same 1.5.
    constexpr float AT_ITS_LARGEST = 0.132f;
    auto* light = new Watched<>("PointLevelMark:SwitchATL");
    auto* swell = new WatchedTween(m_PanelScore, "t=0,s=1|t=4,s=1.5|t=12,s=1", nullptr, nullptr, FRAME_TIME);
    addAfter(light, nullptr, swell)->whenStarted = [this] { m_PicFrame0->setVisible(true); };

    auto* echo =
        new WatchedTween(m_PicFrame1, "t=0,sx=1.5,sy=1.5,a=1.0|t=4,sx=1.6,a=0.1|t=8,a=0", nullptr, nullptr, FRAME_TIME);
    addAfter(light, nullptr, echo, AT_ITS_LARGEST)->whenStarted = [this] {
        m_PicFrame1->setVisible(true);
        m_PicFrame1->setScale(1.5f);
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FORK_KNOX_WIN_JACKPOT);
    };
    addAfter(light, nullptr,
             createClipATL("PointLevelMark:ExplosionATL",
                           {.file = FILE_MC_EXPLOTION, .window = m_ExplosionMcHost, .additive = true}),
             AT_ITS_LARGEST);
    // m_PicFrame0 is left visible here: it belongs to the lit state and goes only when the mark is
    // darkened.
    light->whenStopped = [this] {
        m_PanelScore->setScale(1);
        m_PicFrame1->setVisible(false);
    };
    return light;
}
