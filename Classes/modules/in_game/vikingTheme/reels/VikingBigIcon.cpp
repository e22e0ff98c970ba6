/*
 * Builds a big picture over several rows, uncovers it from the top and plays pooled clips on it.
 * setBigIconInfo prepares everything with the picture still covered, then setBigIconClipRect is
 * called with each time step until it returns false. Each kind of clip has one slot in m_clips,
 * filled by playClip and emptied by removeClip, which hands the clip back to VikingParticleMgr.
 */
#include "modules/in_game/vikingTheme/reels/VikingBigIcon.h"

#include <algorithm>

#include "custom_controls/ClipPanel.h"
#include "modules/in_game/vikingTheme/VikingGameDefine.h"
#include "ui/controls/Picture.h"

namespace {

constexpr float ICON = VikingGameDefine::ICON_SIZE;
constexpr float REVEAL_SPEED = 1200;
constexpr float REVEAL_OVERRUN = 200;  // the prelude trails behind the edge
constexpr float EDGE_HEIGHT = 10;
constexpr int FEWEST_ROWS = 3;
constexpr int MOST_ROWS = 5;

}  // namespace

VikingBigIcon::VikingBigIcon(IWindow* parent)
    : Panel(parent),
      m_revealClip(new ClipPanel(this)),
      m_picture(new Picture(m_revealClip)),
      m_effectClip(new ClipPanel(m_revealClip)),
      m_frame(new Picture(m_revealClip)),
      m_revealEdge(new Picture(this)) {}

VikingBigIcon::~VikingBigIcon() {
    // Clips that aren't handed back would stay marked as in use in the pool, which would then load
    // more of them.
    removeClip(Kind::PRELUDE);
    removeFireParticle();
    removeIconAct();
}

void VikingBigIcon::setBigIconInfo(ICON_TYPE type, const Size& size, int rows) {
    // Must run before m_type changes, because getActKind picks the slot to empty by the old type.
    removeIconAct();
    m_type = type;
    m_elapsed = 0;
    for (IWindow* window : std::initializer_list<IWindow*>{this, m_revealClip, m_picture, m_effectClip, m_frame}) {
        window->setSize(size);
    }
    setNewClipRect(false, 0);
    // Closes the clip that setNewClipRect has just opened to the full size, so the order of the
    // two matters.
    reveal(0);
    m_revealEdge->setSize(ICON, EDGE_HEIGHT);
    m_revealEdge->setPosition(0, 0);
    playClip(Kind::PRELUDE, m_revealEdge, {{-4, 100}, 1.1f}, false, true);

    if (type == ICON_TYPE_M1) {
        m_picture->setBgStyle("ngs_ingame_icon_43_080");
        m_frame->setBgStyle("ngs_viking_frame_botton_m1");
        playEffect(Kind::M1_ACT, rows, {{{{20, -110}}, {{20, -42}}, {{20, 20}}}}, false, true);
    } else {
        m_picture->setBgStyle("ngs_ingame_icon_43_095");
        m_frame->setBgStyle("ngs_ingame_icon_43_094");
        playEffect(Kind::WD_ACT, rows, {{{{5, -102}}, {{5, -42}}, {{5, 20}}}}, false, true);
        createWDSmallIcon(rows);
    }
}

void VikingBigIcon::reveal(float height) { m_revealClip->setClipRect(false, {0, 0, ICON, height}); }

bool VikingBigIcon::setBigIconClipRect(float dt) {
    m_elapsed += dt;
    const float shown = m_elapsed * REVEAL_SPEED;
    // For a picture 600 high the edge reaches the bottom after 0.5 s, and the call returns false
    // once shown passes 800, at about 0.67 s. The time is then set back to zero, so one more call
    // would start the uncovering again.
    if (shown > getSize().height + REVEAL_OVERRUN) {
        m_elapsed = 0;
        reveal(getSize().height);
        return false;
    }
    reveal(shown);
    m_revealEdge->setPosition(0, shown - EDGE_HEIGHT);
    return true;
}

void VikingBigIcon::removePreludeMcParticle() {
    removeClip(Kind::PRELUDE);
    reveal(getSize().height);
}

void VikingBigIcon::setNewClipRect(bool grow, float factor) {
    const Size& size = getSize();
    // The area grows around its centre: a factor of 0.5 on 200 by 400 starts at (-50, -100) and
    // measures 300 by 600. Without grow the factor is ignored.
    const float more = grow ? factor : 0;
    const Rect rect{-more * size.width / 2, -more * size.height / 2, (more + 1) * size.width, (more + 1) * size.height};
    setClipRect(&rect);
    m_effectClip->setClipRect(false, rect);
    m_revealClip->setClipRect(false, rect);
}

void VikingBigIcon::playBigIconAct(int movement, bool loop) {
    if (const auto& act = m_clips[getActKind()]) act->play(movement, loop);
}

void VikingBigIcon::removeIconAct() {
    removeClip(getActKind());
    removeWDSmallIcon();
}

void VikingBigIcon::playFireParticle(int rows) {
    playEffect(Kind::ABSORB_FIRE, rows, {{{{12, -127}, 1.3f}, {{12, -63}, 1.3f}, {{12, -1}, 1.3f}}}, true, false);
    playEffect(Kind::SPIT_FIRE, rows, {{{{8, -117}, 1.3f}, {{5, -58}, 1.3f}, {{5, 5}, 1.3f}}}, true, false);
    playEffect(Kind::BACK_FIRE, rows, {{{{-3, 120}, 1.1f}, {{0, 8}, 1.2f}, {{0, 21}, 1.2f}}}, false, false);
    playEffect(Kind::FRONT_FIRE, rows, {{{{-3, 120}, 1.1f}, {{-3, -20}, 1.2f}, {{-7, -2}, 1.2f}}}, true, false);
}

void VikingBigIcon::playBottomFireParticle(int rows) {
    playEffect(Kind::BOTTOM_FIRE, rows, {{{{0, -110}, 1.2f}, {{0, -151}, 1.2f}, {{0, -220}, 1.2f}}}, true, true);
}

void VikingBigIcon::removeFireParticle() {
    for (Kind kind : {Kind::SPIT_FIRE, Kind::FRONT_FIRE, Kind::BACK_FIRE, Kind::BOTTOM_FIRE, Kind::ABSORB_FIRE}) {
        removeClip(kind);
    }
}

// The clips are drawn for three to five rows; in any other run they are not seen.
void VikingBigIcon::playEffect(Kind kind, int rows, const ByRows& placings, bool additive, bool loop) {
    // Four rows take placings[1]. Outside the range the array isn't read, and the clip plays
    // without a window.
    const bool fits = rows >= FEWEST_ROWS && rows <= MOST_ROWS;
    playClip(kind, fits ? m_effectClip : nullptr, fits ? placings[rows - FEWEST_ROWS] : Placing(), additive, loop);
}

void VikingBigIcon::playClip(Kind kind, IWindow* host, const Placing& placing, bool additive, bool loop) {
    // Frees the slot first, so a repeated call restarts the effect and may get the same clip back
    // from the pool.
    removeClip(kind);
    const auto& clip = m_clips[kind] = VikingParticleMgr::getInstance()->checkOutParticle(kind);
    if (!clip) return;
    clip->setScale(placing.scale);
    if (additive) clip->setBlendFunc(BLEND_ADDITIVE);
    clip->bindToWindow(host, EFFECT_CENTERED, 0, placing.offset);
    clip->play(0, loop);
}

void VikingBigIcon::removeClip(Kind kind) {
    auto& clip = m_clips[kind];
    if (!clip) return;
    // The clip is reset and unbound before the check-in, as the pool may lend it out again right
    // after. The slot keeps its reference until the end, so the pointer stays valid even if the
    // pool has been cleared.
    clip->reset();
    clip->bindToWindow(nullptr);
    VikingParticleMgr::getInstance()->checkInParticle(kind, clip.get());
    clip = nullptr;
}

void VikingBigIcon::createWDSmallIcon(int count) {
    removeWDSmallIcon();
    for (int row = 0; row < std::min(count, MOST_ROWS); ++row) {
        auto* wild = m_smallWilds.emplace_back(new Picture(this));
        wild->setPieceInfo("ingame_icon_43_097");
        wild->setSize(ICON, ICON);
        wild->setPosition(0, ICON * static_cast<float>(row));
        // They start out invisible; getWDSmallIcons gives access to them.
        wild->setAlpha(0);
    }
}

void VikingBigIcon::removeWDSmallIcon() {
    for (Picture* wild : m_smallWilds) removeChild(wild, true);
    m_smallWilds.clear();
}
