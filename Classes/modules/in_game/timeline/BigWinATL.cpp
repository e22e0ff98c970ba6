/*
 * Plays a win celebration as overlapping sub time lines. The constructor lays them out from the
 * durations in m_info and adds up how long the number counts. While the line runs, each start
 * handler plays its show on its own layer and its stop handler ends it. The count is created once
 * and stands over all of them. However the line finishes, by stop or abort, clear() takes
 * everything down and brings back the default music.
 */
#include "modules/in_game/timeline/BigWinATL.h"

#include "custom_controls/PanelMaskParticle.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"

namespace {

constexpr float OVERLAP = 1;          // of a show with the one before
constexpr float MEGA_OVERLAP = 0.5f;  // on top
constexpr float AFTER_LAST = 0.5f;    // the last show stands for a moment
constexpr float AFTER_MEGA = 1.5f;
constexpr float AFTER_NUMBER = 1.5f;
constexpr Point NUMBER_OFFSET{0, -220};  // from the middle of the screen, y up
constexpr Point TEXT_OFFSET{0, 50};

template <class Effect>
void remove(engine::RefPtr<Effect>& effect) {
    if (effect) effect->end();
    effect = nullptr;
}

// Hiding the panel also puts its mask out, but showing it leaves the mask alone. A null panel is
// passed over, as the layers in INFO_tag default to null.
void show(PanelMaskParticle* panel, bool visible) {
    if (!panel) return;
    panel->setVisible(visible);
    if (!visible) panel->setMaskVisible(false);  // the shows light it up themselves
}

}  // namespace

BigWinATL* BigWinATL::createATL(const INFO_tag& info, const std::string& name) {
    // Callers must expect null here: an ordinary win gets no time line at all.
    return info.isBigWin ? new BigWinATL(info, name) : nullptr;
}

BigWinPointsATL* BigWinPointsATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.isBigWin ? new BigWinPointsATL(info, name) : nullptr;
}

BigWinATL::BigWinATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name),
      m_info(info),
      m_textLayer(info.textLayer),
      m_superLayer(info.superLayer),
      m_megaLayer(info.megaLayer),
      m_bigLayer(info.bigLayer),
      m_scene(info.scene) {
    // The call is qualified because a virtual call from a constructor would not reach a subclass's
    // override anyway.
    BigWinATL::createSubTimeLines();
}

void BigWinATL::createSubTimeLines() {
    // Has no stop handler, so the number stays until clear() removes it. m_numIncDuration is still
    // growing below, which is fine because onNumStart reads it only when the line runs.
    addShow("big win num atl", &BigWinATL::onNumStart, nullptr, 0, AFTER_NUMBER);

    const float big = m_info.bigDuration;
    m_numIncDuration = big;
    if (m_info.bigWin && big > 0) {
        // Only the last show gets the extra AFTER_LAST; an earlier one is followed by the next
        // before it has ended.
        const bool isLast = m_info.superDuration <= 0 && m_info.megaDuration <= 0;
        addShow("big win atl", &BigWinATL::onBigWinATLStart, &BigWinATL::onBigWinStop, 0,
                big + (isLast ? AFTER_LAST : 0));
    }
    if (hasSuper()) {
        const float duration = m_info.superDuration;
        addShow("bigwinatl super big win", &BigWinATL::onSuperBigWinStart, &BigWinATL::onSuperBigWinStop, big - OVERLAP,
                duration + (m_info.megaDuration <= 0 ? AFTER_LAST : 0));
        // With big 5 and super 4, super runs from 4 to 8 and the count lasts 5 + 4 - 2 = 7, so the
        // number is complete one second before the show ends.
        m_numIncDuration += duration - 2 * OVERLAP;
    }
    if (hasMega()) {
        // Starts MEGA_OVERLAP before the previous show ends. With big 5, super 4 and mega 6 that
        // is 5 + 3 - 0.5 = 7.5, and the count grows from 7 to 12. Without super it would be 4.5.
        const float begin = big + (hasSuper() ? m_info.superDuration - OVERLAP : 0) - MEGA_OVERLAP;
        addShow("bigwinATL::megaBigWin", &BigWinATL::onMegaBigWinStart, &BigWinATL::onMegaBigWinStop, begin,
                m_info.megaDuration + AFTER_MEGA);
        m_numIncDuration += m_info.megaDuration - 2 * MEGA_OVERLAP;
    }
}

void BigWinATL::addShow(const std::string& name, void (BigWinATL::*start)(TimeLineEvent&),
                        void (BigWinATL::*stop)(TimeLineEvent&), float begin, float duration) {
    addSubTimeLine(new ProxyTimeLine(name, this, start, true, duration, nullptr, stop, stop), nullptr, begin);
}

void BigWinATL::onNumStart(TimeLineEvent& /*event*/) {
    m_number = NumIncreasingParticle::create(m_textLayer.get(), 0, m_info.coins, m_numIncDuration,
                                             m_numIncDuration + AFTER_NUMBER, NUMBER_OFFSET);
}

void BigWinATL::onBigWinATLStart(TimeLineEvent& /*event*/) {
    // The long form is kept for a jackpot, and for a win that has a super show at hand but does
    // not schedule it.
    const bool isShort = !m_info.isJackpot && (m_info.superDuration > 0 || !m_info.superBigWin);
    m_info.bigWin->play(m_bigLayer.get(), m_info.bigDuration, isShort);
    m_text = ScreenTextParticle::create(m_textLayer.get(), m_scene.get(),
                                        m_info.isJackpot ? "particles/jackpot_win.png" : "particles/big_win.png",
                                        TEXT_OFFSET, isShort);
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_BIG_WIN);
}

void BigWinATL::onBigWinStop(TimeLineEvent& /*event*/) {
    // No null check is needed, since this handler is scheduled only when bigWin is set.
    m_info.bigWin->end();
    remove(m_text);
}

void BigWinATL::onSuperBigWinStart(TimeLineEvent& /*event*/) {
    show(m_superLayer.get(), true);
    m_info.superBigWin->play(m_superLayer.get(), m_info.superDuration, hasMega());
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_SUPER_BIG_WIN);
}

void BigWinATL::onSuperBigWinStop(TimeLineEvent& /*event*/) { m_info.superBigWin->end(); }

void BigWinATL::onMegaBigWinStart(TimeLineEvent& /*event*/) {
    show(m_megaLayer.get(), true);
    m_info.megaBigWin->play(m_megaLayer.get(), m_info.megaDuration);
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_SUPER_BIG_WIN);
}

void BigWinATL::onMegaBigWinStop(TimeLineEvent& /*event*/) { m_info.megaBigWin->end(); }

// Has to work from any moment, so shows that never started are ended too, and one that its stop
// handler has already ended is ended again.
void BigWinATL::clear() {
    remove(m_number);
    remove(m_text);
    if (m_info.bigWin) m_info.bigWin->end();
    if (m_info.superBigWin) m_info.superBigWin->end();
    if (m_info.megaBigWin) m_info.megaBigWin->end();
    show(m_superLayer.get(), false);
    show(m_megaLayer.get(), false);
    SoundMgr::getInstance()->playDefaultBgm();
}
