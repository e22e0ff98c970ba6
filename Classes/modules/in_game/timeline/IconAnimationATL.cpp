/*
 * Moves, turns, swells or tints a winning icon by means of key frames written as text. The onStart
 * of each animation hands its text to IconAnimationATL::play, which runs it as a sub-timeline, and
 * onEnd puts the icon back. The card and the wheel share playAround, which notes the rest position
 * and fills in the numbered places.
 */
#include "modules/in_game/timeline/IconAnimationATL.h"

#include "particles/EffectTimeLines.h"
#include "ui/TweenTimeLine.h"
#include "utils/StringBuilder.h"

namespace {

constexpr Color4F WHITE{1, 1, 1, 1};

// A template because the info structs are unrelated types that just have an icon member in common.
template <class Animation, class Info>
Animation* createForIcon(const Info& info, const std::string& name) {
    return info.icon ? new Animation(info, name) : nullptr;
}

}  // namespace

void IconAnimationATL::play(const std::string& keyFrames) {
    if (m_icon) addSubTimeLine(new TweenTimeLine(m_icon.get(), keyFrames));
}

// --- It turns like a card

HightWinAnimationATL* HightWinAnimationATL::createATL(const Info_tag& info, const std::string& name) {
    return createForIcon<HightWinAnimationATL>(info, name);
}

HightWinAnimationATL::HightWinAnimationATL(const Info_tag& info, const std::string& name)
    : IconAnimationATL(info.icon, name), m_info(info) {}

void HightWinAnimationATL::onStart() {
    // Narrowing sx to 0 and back makes the turn. Neither text uses #4 to #7, so the icon stays at
    // its offset place until onEnd returns it.
    playAround(m_info.tint
                   ? "t=0,x=#0,y=#1|t=0.1,x=#2,y=#3,tint=1.0|t=0.2,tint=1.5|t=0.3,tint=1.0|"
                     "t=0.4,tint=1.0,sx=1.0|t=0.6,sx=0.0|t=0.8,sx=1.0,tint=1.0|t=0.9,tint=1.5|t=1.0,tint=1.0"
                   : "t=0,x=#0,y=#1|t=0.1,x=#2,y=#3,sx=1.0|t=0.4,sx=1.0|t=0.6,sx=0.0|t=0.8,sx=1.0|t=1.0,sx=1.0");
}

void HightWinAnimationATL::playAround(const char* keyFrames) {
    if (!m_icon) return;
    m_rest = m_icon->getPosition();
    const Point away = m_rest + m_info.offset;
    StringBuilder text(keyFrames);
    // Fills #0 to #7 in order. Resting at (100, 200) with an offset of (0, 10), #0 to #3 become
    // 100, 200, 100, 210, and #4 to #7 become 100, 210, 100, 200.
    for (const Point& point : {m_rest, away, away, m_rest}) text.add(point.x).add(point.y);
    play(text.build());
}

void HightWinAnimationATL::onEnd() {
    if (!m_icon) return;
    m_icon->setPosition(m_rest);
    m_icon->setScale(1);
    m_icon->setTintColor(WHITE);
}

// --- It turns like a wheel

WildIconAnimationATL* WildIconAnimationATL::createATL(const Info_tag& info, const std::string& name) {
    return createForIcon<WildIconAnimationATL>(info, name);
}

void WildIconAnimationATL::onStart() {
    // -6.28 is about one full turn in radians. The offset position is repeated at t=1.0 to hold
    // the icon there, so the slide back takes just the last 0.05.
    playAround(m_info.tint ? "t=0,x=#0,y=#1|t=0.1,x=#2,y=#3,tint=1.0|t=0.2,tint=1.5|t=0.3,tint=1.0,r=0|"
                             "t=0.8,r=-6.28|t=1.0,r=-6.28,x=#4,y=#5|t=1.05,x=#6,y=#7"
                           : "t=0,x=#0,y=#1|t=0.1,x=#2,y=#3,tint=1.0|t=0.3,tint=1.0,r=0|"
                             "t=0.8,r=-6.28|t=1.0,r=-6.28,x=#4,y=#5|t=1.05,x=#6,y=#7");
    MovieClipATL::INFO_tag clip;
    clip.clipName = "movie_clips/wild.xml";
    clip.window = m_icon.get();
    clip.flags = IWindow::NODE_LAYER_FLAG_BACK | IWindow::NODE_LAYER_LISTEN_UPDATE;
    addSubTimeLine(MovieClipATL::createATL(clip, "MovieClipATL"));
}

void WildIconAnimationATL::onEnd() {
    // The base puts back position, scale and tint; the rotation, left near a full turn, is this
    // class's own.
    HightWinAnimationATL::onEnd();
    if (m_icon) m_icon->setRotation(0);
}

// --- It swells

LowWinIconAnimationATL* LowWinIconAnimationATL::createATL(const Info_tag& info, const std::string& name) {
    return createForIcon<LowWinIconAnimationATL>(info, name);
}

LowWinIconAnimationATL::LowWinIconAnimationATL(const Info_tag& info, const std::string& name)
    : IconAnimationATL(info.icon, name) {}

void LowWinIconAnimationATL::onStart() { play("t=0,sx=1.0,sy=1.0|t=0.45,sx=1.2,sy=1.2|t=0.9,sx=1,sy=1"); }

void LowWinIconAnimationATL::onEnd() {
    if (m_icon) m_icon->setScale(1);
}

// --- It shines

IconTintATL* IconTintATL::creeateATL(const INFO_tag& info, const std::string& name) {
    return createForIcon<IconTintATL>(info, name);
}

IconTintATL::IconTintATL(const INFO_tag& info, const std::string& name)
    : IconAnimationATL(info.icon, name), m_tween(info.tween) {}

void IconTintATL::onEnd() {
    // Just the tint is put back, so a tween that changes anything else must return it by itself.
    if (m_icon) m_icon->setTintColor(WHITE);
}
