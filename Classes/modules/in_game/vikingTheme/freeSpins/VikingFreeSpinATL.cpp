/*
 * Plays the choice of a scheme as a chain of timelines: the mask fades in, the panel swells up,
 * and the buttons come one after another. Clicks are heard after the last button has landed, and
 * from then on the buttons brighten and dim in rounds. A choice makes its button pulse, then sends
 * the request and closes the window, which ends this timeline through onInternalUpdate().
 */
#include "modules/in_game/vikingTheme/freeSpins/VikingFreeSpinATL.h"

#include "modules/in_game/vikingTheme/freeSpins/PanelVikingFreeSpinChoice.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/sound/SoundMgr.h"

VikingFreeSpinATL* VikingFreeSpinATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled != 0 || info.isSchemeToChoose ? new VikingFreeSpinATL(info, name) : nullptr;
}

VikingFreeSpinATL::VikingFreeSpinATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_panel(info.panel), m_themeId(info.themeId) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

void VikingFreeSpinATL::onStart() {
    IWindow* mask = m_panel->getPanelMask();
    IWindow* control = m_panel->getPanelControl();
    // Hidden before the window opens, so that no part is seen ahead of its own entrance.
    mask->setVisible(false);
    control->setVisible(false);
    m_panel->controlAllMenuShowState(false);
    m_panel->show();

    auto* fade = addAfter(this, nullptr, createStep("VikingFreeSpinATL:MaskFadeInATL", [mask] {
                              mask->setVisible(true);
                              mask->setAlpha(0);
                          }));
    fade->addSubTimeLine(new TweenTimeLine(mask, "t=0,a=0|t=0.3,a=1"));
    // It overshoots before it settles: up to 1.1 at 0.4 s, back to 0.9 at 0.5 s, and 1.0 at 0.6 s.
    auto* entrance = new WatchedTween(control, "t=0,s=0.1,a=0|t=0.4,s=1.1,a=1|t=0.5,s=0.9|t=0.6,s=1.0");
    addAfter(this, fade, entrance)->whenStarted = [control] {
        // It appears at the tween's first scale, so it can't be seen at full size before it grows.
        control->setVisible(true);
        control->setScale(0.1f);
    };
    // Follows the fade as the entrance does, but 0.32 s later. The buttons queue behind this clip
    // and not behind the entrance.
    TimeLine* last = addAfter(
        this, fade,
        createClipATL("VikingFreeSpinATL::BackGroundBlowUpATL", {.file = "theme43/movie_clips/choose_freespin.xml",
                                                                 .window = m_panel->getBackBlowUpNode(),
                                                                 .scale = 1.05f,
                                                                 .additive = true}),
        0.32f);
    for (int i = 0; i < PanelVikingFreeSpinChoice::SCHEMES; ++i) {
        // Moving last along makes a chain: the first button follows the clip at once, the others
        // come 0.3 s after the one before.
        last = addAfter(this, last, createShowSchemeBtnATL(i), i == 0 ? 0 : 0.3f);
    }
    addAfter(this, last, createStep("CreateTintSchemeMenuATL", [this] {
                 // Registered this late so that a click during the entrance doesn't choose
                 // anything.
                 m_panel->registerEvent(VikingFreeSpinChoiceEvent::FREESPIN_SCHEME_BTN_CLICKED, this,
                                        &VikingFreeSpinATL::onSchemeClicked);
                 m_isTinting = true;
                 startTints();
             }));
}

// It drops into place with a flash, and the whole panel shakes.
TimeLine* VikingFreeSpinATL::createShowSchemeBtnATL(int index) {
    auto* show = new TimeLine("VikingFreeSpinATL::ShowSchemBtnATL");
    show->addSubTimeLine(
        createClipATL("VikingFreeSpinATL::SchemeBtnBlowUpATL", {.file = "theme43/movie_clips/choose_freespin_1.xml",
                                                                .window = m_panel->getSchemeBtnEffectNode(index),
                                                                .offset = {-10, 80},
                                                                .additive = true}));
    // The offsets are relative and end at 0, so a full run brings the panel back to where it was
    // after 0.13 s.
    auto* shake = new WatchedTween(m_panel->getPanelControl(), "t=0,+x=0,+y=0|t=0.05,+x=15,+y=-15|t=0.13,+x=0,+y=0");
    // The button turns visible as the shake begins, 0.15 s after the flash, so that its landing
    // seems to cause the shake.
    addAfter(show, nullptr, shake, 0.15f)->whenStarted = [this, index] {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_BALANCE_BTN_CLICKED);
        m_panel->controlSingleMenuShowState(index, true);
    };
    return show;
}

void VikingFreeSpinATL::startTints() {
    for (int i = 0; i < PanelVikingFreeSpinChoice::SCHEMES; ++i) {
        // A round takes 5.5 s and is bright twice, from 1 to 1.5 s and from 4 to 4.5 s. It ends at
        // tint 1, where the next one begins.
        auto* tint = new WatchedTween(
            m_panel->getFreespinSchemeBtnFromIndex(i),
            "t=0,tint=1|t=1,tint=1.5|t=1.5,tint=1.5|t=2.5,tint=1|t=3,tint=1|t=4,tint=1.5|t=4.5,tint=1.5|t=5.5,tint=1");
        addAfter(this, nullptr, tint)->whenStopped = [this] { --m_runningTints; };
        ++m_runningTints;
    }
}

bool VikingFreeSpinATL::onInternalUpdate(float /*dt*/) {
    if (!m_panel->isShow()) return false;
    // A new round waits until the count is back from 3 to 0, which keeps the buttons in step. The
    // flag is needed because the count is 0 during the entrance too.
    if (m_isTinting && m_runningTints == 0) startTints();
    return true;
}

void VikingFreeSpinATL::onAbort() { m_panel->close(); }

void VikingFreeSpinATL::onSchemeClicked(VikingFreeSpinChoiceEvent& event) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FORK_KNOX_WIN_JACKPOT);
    // Comes before the pulse, so that a second click in the meantime can't send a second request.
    m_panel->unregisterEvent(this);
    auto* pulse =
        new TweenTimeLine(m_panel->getFreespinSchemeBtnFromIndex(event.index), "t=0,s=1|t=0.2,s=1.2|t=0.4,s=1");
    addSubTimeLine(pulse);
    // The spins are copied, as the step runs after this handler has returned and the event may be
    // gone.
    addAfter(this, pulse, createStep("RequestFreeSpinSchemeATL ", [this, spins = event.spins] {
                 HandlerViking::getInstance()->requestFreeSpinScheme(m_themeId, spins);
                 // Lowers the flag that onInternalUpdate() tests, so the next update returns
                 // false.
                 m_panel->close();
                 removeAllSubTimeLines();
             }));
}
