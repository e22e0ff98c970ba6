// How PanelPvpBuff goes from one state to the next.
#include <algorithm>
#include <cmath>

#include "modules/msg_box/pvp/MsgBoxPvpBuff.h"
#include "modules/pvp/room/PanelPvp.h"
#include "modules/sound/SoundMgr.h"
#include "ui/ifPresent.h"
#include "ui/UiSystem.h"

using namespace OverlayAction;

// Called when a change is queued and again when one is over. A call during a switch can return at
// once, because the end of that switch asks again.
void PanelPvpBuff::playNextSwitch() {
    if (m_switch.isRunning() || m_lStateSwitchInfo.empty()) return;
    IAction* animation = playSwitchBuffAnim(m_lStateSwitchInfo.front());
    // Taken out after the animation is built, which reads the pair by reference. The steps hold
    // copies of what they need, so the pair may go before they run.
    m_lStateSwitchInfo.pop_front();
    // This step belongs to the very action that the next m_switch.run would remove, so the next
    // change is asked for through the scheduler and not from within the step.
    const auto goOn = [this] { UiSystem::getInstance()->scheduleUpdateOnce(0, this, &PanelPvpBuff::onSwitchOver); };
    m_switch.run(inOrder({animation, call(goOn)}));
}

// A bar that changes sides is emptied first.
IAction* PanelPvpBuff::playSwitchBuffAnim(const STATE_SWITH_INFO_tag& change) {
    const auto& [before, after] = change;
    // From a fire buff at 0.5 to no buff at level 1, the bar stays on its side and sinks straight
    // to 0.25. From fire to ice it goes to 0 first, and moveTo then starts from an empty state.
    const bool staysOnSide =
        (before.isOnFireSide() && after.isOnFireSide()) || (before.isOnIceSide() && after.isOnIceSide());
    return inOrder({staysOnSide ? nullptr : leaveSide(before), moveTo(after, staysOnSide ? before : STATE_tag()),
                    tellOfSwitch(before, after), call([this, progress = after.progress] { showPercent(progress); })});
}

IAction* PanelPvpBuff::leaveSide(const STATE_tag& before) {
    // The little fire goes out whenever the side is left, the big one just if a buff was on. The
    // ice clip exists with a buff alone, so without one moving the bar is enough.
    if (before.isOnFireSide()) return endFire(before.progress, 0, true, before.type == HandlerPvp::BUFF_FIRE);
    if (before.type == HandlerPvp::BUFF_ICE) return endIce(before.progress, 0);
    return before.isOnIceSide() ? moveBar(m_ice, before.progress, 0) : nullptr;
}

// From the middle, or from a state on the same side.
IAction* PanelPvpBuff::moveTo(const STATE_tag& after, const STATE_tag& from) {
    // After a change of sides, from is the empty state, so going straight from ice to fire counts
    // as a beginning too.
    const bool begins = after.type != HandlerPvp::BUFF_NONE && from.type == HandlerPvp::BUFF_NONE;
    const bool ends = after.type == HandlerPvp::BUFF_NONE && from.type != HandlerPvp::BUFF_NONE;
    if (after.isOnFireSide()) {
        // Covers two cases: the side is new, which lights the little fire, or a buff begins, which
        // lights the big one. Level 0 to 1 without a buff is the first case alone, with the bar
        // going from 0 to 0.25.
        if (begins || !from.isOnFireSide())
            return startFire(from.progress, after.progress, !from.isOnFireSide(), begins);
        return ends ? endFire(from.progress, after.progress, false, true)
                    : moveBar(m_fire, from.progress, after.progress);
    }
    // In the middle there is nothing left to move, as leaveSide has emptied the bar.
    if (!after.isOnIceSide()) return nullptr;
    if (begins) return startIce(from.progress, after.progress);
    return ends ? endIce(from.progress, after.progress) : moveBar(m_ice, from.progress, after.progress);
}

IAction* PanelPvpBuff::tellOfSwitch(const STATE_tag& before, const STATE_tag& after) {
    if (before.type == after.type) return nullptr;
    if (after.type == HandlerPvp::BUFF_NONE) {
        // The id is that of the operation that ended the buff, and its summary is looked up when
        // the step runs.
        return call([this, type = before.type, id = after.operateId] { showSummaryBox(type, id); });
    }
    // findSide gives null for types other than fire and ice, so after.type must be one of the two
    // here. When one buff follows the other directly, the new one is announced and no summary box
    // comes for the old one.
    return inOrder(
        {call([this, type = after.type] { showEnterNotice(type); }), showSummary(*findSide(after.type), true)});
}

// --- Building blocks

IAction* PanelPvpBuff::moveBar(Side& side, float from, float to) {
    const bool isFire = &side == &m_fire;
    // From 0.25 to 0.5 takes 0.25 / 1.5, about 0.17 seconds; from 0 to 1 would take 0.67 and is
    // cut to 0.5.
    const float seconds = std::min(std::abs(to - from) / (isFire ? SPEED_FIRE_PROGRESS : SPEED_ICE_PROGRESS),
                                   isFire ? TIME_MAX_FIRE_PROGRESS : TIME_MAX_ICE_PROGRESS);
    auto* move = new ActionLerp(this, isFire ? &PanelPvpBuff::setFireProgress : &PanelPvpBuff::setIceProgress, from, to,
                                seconds);
    // This easing runs past its target before it settles, and a full bar has no room for that.
    if (to < 1) move->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    return move;
}

IAction* PanelPvpBuff::beginClip(MC_TYPE type, float seconds) {
    return inOrder({call([this, type] { playClip(type, PHASE_BEGIN); }), wait(seconds),
                    call([this, type] { playClip(type, PHASE_LASTING); })});
}

IAction* PanelPvpBuff::endClip(MC_TYPE type, float seconds) {
    return inOrder(
        {call([this, type] { playClip(type, PHASE_END); }), wait(seconds), call([this, type] { removeClip(type); })});
}

// The little fire burns while the bar is on its side, the big one while the buff lasts.
IAction* PanelPvpBuff::startFire(float from, float to, bool little, bool big) {
    IAction* bar = inOrder({little ? wait(TIME_LITTLE_FIRE_BURST) : nullptr, moveBar(m_fire, from, to)});
    IAction* littleFire = little ? beginClip(MC_LITTLE_FIRE, TIME_LITTLE_FIRE_BEGIN) : nullptr;
    if (!big) return together({littleFire, bar});
    // The icon and the shine wait for the bar to arrive, while the big fire starts at once beside
    // it.
    return together(
        {littleFire, inOrder({bar, light(m_fire, true), call([this] { playClip(MC_FIRE_SHINE, PHASE_BEGIN); })}),
         inOrder({wait(TIME_BIG_FIRE_DELAY_THAN_LITTLE_FIRE), beginClip(MC_BIG_FIRE, TIME_BIG_FIRE_BEGIN)})});
}

IAction* PanelPvpBuff::endFire(float from, float to, bool little, bool big) {
    IAction* bar = moveBar(m_fire, from, to);
    IAction* littleFire = little ? endClip(MC_LITTLE_FIRE, TIME_LITTLE_FIRE_END) : nullptr;
    if (!big) return inOrder({bar, littleFire});
    // The shine and the icon go out before the bar sinks, with the fires dying beside it. The
    // summary is hidden after the whole group, so the gathered scores stay in view until then.
    return inOrder({together({inOrder({call([this] { removeClip(MC_FIRE_SHINE); }), light(m_fire, false), bar}),
                              endClip(MC_BIG_FIRE, TIME_BIG_FIRE_END), littleFire}),
                    showSummary(m_fire, false)});
}

IAction* PanelPvpBuff::startIce(float from, float to) {
    // Unlike fire, ice goes step by step: the bar takes up to 0.5 seconds, the clip 1 more, and
    // then the icon lights up.
    return inOrder({moveBar(m_ice, from, to), beginClip(MC_ICE, TIME_ICE_BEGIN), light(m_ice, true)});
}

IAction* PanelPvpBuff::endIce(float from, float to) {
    return inOrder({together({inOrder({endClip(MC_ICE, TIME_ICE_END), light(m_ice, false)}), moveBar(m_ice, from, to)}),
                    showSummary(m_ice, false)});
}

IAction* PanelPvpBuff::light(Side& side, bool isLit) {
    return call([icon = side.icon, isLit] { enableIfPresent(icon, isLit); });
}

IAction* PanelPvpBuff::showSummary(Side& side, bool visible) {
    return call([summary = side.summary, visible] {
        showIfPresent(summary, visible);
        // The scores shown catch up whenever the box appears or goes, even if its window is
        // missing.
        HandlerPvp::getInstance()->updateBuffScoreDisplayValueToLatest();
    });
}

// --- Clips and boxes

void PanelPvpBuff::playClip(MC_TYPE type, PHASE phase) {
    constexpr uint32_t BEHIND = NODE_LAYER_FLAG_BACK | NODE_LAYER_LISTEN_UPDATE | NODE_LAYER_UPDATE_POSITION;
    // The rows follow the order of MC_TYPE. The table is built anew in each call because it names
    // windows of this panel.
    const struct {
        const char* file;
        IWindow* window;
        Point offset;
        uint32_t flags;
        const char* sound;
    } clips[NUM_MC_TYPE] = {
        {"movie_clips/pvp_sfx_qian.xml", m_Pic_Demiter, {-12, 4}, EFFECT_CENTERED, nullptr},
        {"movie_clips/pvp_sfx_hou.xml", this, {-13, 0}, BEHIND, SoundConfig::PVP_FIRE_SHIELD},
        {"movie_clips/pvp_sfx_tiao.xml", m_Panel_FrontEffect, {-6, 4}, EFFECT_CENTERED, nullptr},
        {"movie_clips/pvp_clo_hou.xml", m_Panel_FrontEffect, {-7, 3}, EFFECT_CENTERED, SoundConfig::PVP_FROST_ARMOR},
    };
    const auto& info = clips[type];
    auto& clip = m_clips[type];
    if (!clip) clip = MovieClipParticle::create(info.file);
    if (!clip) return;
    clip->setBlendFunc(BLEND_ADDITIVE);
    // Bound at the first phase and left alone in the later ones; after removeClip it has no window
    // and is bound again.
    if (!clip->getHost()) clip->bindToWindow(info.window, info.flags, 0, info.offset);
    // The shine is started with PHASE_BEGIN and gets no later phase, so it is treated here like a
    // lasting one.
    clip->play(phase, phase == PHASE_LASTING || type == MC_FIRE_SHINE);
    if (phase == PHASE_BEGIN && info.sound) SoundMgr::getInstance()->playSfx(info.sound);
}

void PanelPvpBuff::removeClip(MC_TYPE type) {
    if (m_clips[type]) m_clips[type]->bindToWindow(nullptr);
}

void PanelPvpBuff::showEnterNotice(HandlerPvp::BUFF_TYPE type) {
    if (auto* bar = PanelPvp::getInstance()->getTitleBar()) {
        bar->removeBuffEffect();  // of the other buff, when one follows it at once
        bar->addBuffEffect(type);
    }
    // After the end of a match or while returning to one, the title bar still gets its effect, but
    // no notice comes up.
    if (m_isMatchOver || HandlerPvp::getInstance()->isReturning()) return;
    MsgBoxPvpBuffNotice::getInstance()->setupUi(type);
    MsgBoxPvpBuffNotice::getInstance()->show();
}

void PanelPvpBuff::showSummaryBox(HandlerPvp::BUFF_TYPE type, uint32_t operateId) {
    const auto* pvp = HandlerPvp::getInstance();
    // Without a summary for the operation there is no box, yet the title bar's effect is removed
    // all the same.
    if (const auto* summary = pvp->getBuffScoreSummary(operateId); summary && !m_isMatchOver) {
        MsgBoxPvpBuffSummary::getInstance()->setupUi(pvp->getCurrRoomId(), type, summary->scores);
        MsgBoxPvpBuffSummary::getInstance()->show();
    }
    if (auto* bar = PanelPvp::getInstance()->getTitleBar()) bar->removeBuffEffect();
}
