#include "modules/in_game/timeline/WildSpecialATL.h"

#include <algorithm>
#include <utility>

#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/reels/RollSpecialIcon.h"
#include "modules/in_game/timeline/MaskFadeATL.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"

// --- The lightning

AnimationClipClipPanel::AnimationClipClipPanel(IWindow* parent)
    : ClipPanel(parent), m_actionId(ActionMgr::getInstance()->genId()) {}

// The actions call back into this panel, so they must not outlive it.
AnimationClipClipPanel::~AnimationClipClipPanel() { removeAction(); }

void AnimationClipClipPanel::setClipInfo(bool horizontal, int anchor) {
    m_horizontal = horizontal;
    m_anchor = anchor;
}

void AnimationClipClipPanel::playClipAct(float revealTime, float totalTime) {
    m_clip = MovieClipParticle::create("movie_clips/wildspecial_2.xml");
    // Without the clip no action is started, and the panel just waits to be removed.
    if (!m_clip) return;
    m_clip->setBlendFunc(BLEND_ADDITIVE);
    m_clip->bindToWindow(this, EFFECT_UPDATED, 0, {-10, 0});
    m_clip->play(0);
    // Closes the gap at once, so the clip isn't seen whole before the action first runs.
    open(0);
    auto* sequence = new ActionSequeue(m_actionId);
    sequence->addAction(new ActionLerp(this, &AnimationClipClipPanel::open, 0, 1, revealTime));
    // With a reveal of 0.1 and a total of 0.4 seconds the gap stays open for 0.3. A total shorter
    // than the reveal gives no wait instead of a negative one.
    sequence->addAction(new ActionDelay(std::max(totalTime - revealTime, 0.0f)));
    sequence->addAction(new ActionCallback(this, &AnimationClipClipPanel::onPlayed));
    ActionMgr::getInstance()->runAction(sequence, true);
}

void AnimationClipClipPanel::removeAction() { ActionMgr::getInstance()->removeActionById(m_actionId); }

void AnimationClipClipPanel::open(float share) {
    const Size& size = getSize();
    // Only one side grows with the share, the other always has its full length. A panel of 100 by
    // 300 that opens vertically has a gap of 100 by 150 at half; its y is 75 from the center, 150
    // from the bottom and 0 from the top.
    Rect gap{0, 0, m_horizontal ? size.width * share : size.width, m_horizontal ? size.height : size.height * share};
    const float restX = size.width - gap.width;
    const float restY = size.height - gap.height;
    // Left and top need no branch, since the gap starts at 0 anyway. Across the opening direction
    // the rest is 0, so centering moves nothing there.
    if (m_anchor == ANCHOR_CENTER) {
        gap.x = restX / 2;
        gap.y = restY / 2;
    } else if (m_anchor == ANCHOR_RIGHT) {
        gap.x = restX;
    } else if (m_anchor == ANCHOR_BOTTOM) {
        gap.y = restY;
    }
    setClipRect(false, gap);
}

void AnimationClipClipPanel::onPlayed(ActionEvent& /*event*/) {
    // Takes only the clip away. The panel stays on its layer until finish() removes it.
    if (m_clip) m_clip->bindToWindow(nullptr);
}

// --- The special wilds

namespace {

bool isWild(const IconLayout& layout, int row, int column) {
    const auto* icon = layout.getIconInfo(row, column);
    // A cell without icon info counts as not wild.
    return icon && icon->iconId == GameDefine::ICON_WILD;
}

}  // namespace

WildSpecialATL* WildSpecialATL::createATL(const INFO_tag& info, const std::string& name) {
    // The later steps and finish() use the reel without a test, so none is made without one.
    return info.enabled && info.reel ? new WildSpecialATL(info, name) : nullptr;
}

WildSpecialATL::WildSpecialATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_mask(info.mask), m_effectLayer(info.effectLayer) {
    // Named with its class because a constructor doesn't reach an override in a derived class.
    WildSpecialATL::createSubTimeLines();
}

void WildSpecialATL::createSubTimeLines() {
    TimeLine* last =
        MaskFadeATL::createFadeIn(m_info.mask, "ngs_slots_border_mask2", 1, 0.3f, "wild special mask fade in");
    last->registerEvent(TimeLineEvent::TIME_LINE_START, this, &WildSpecialATL::onMaskStart);
    addSubTimeLine(last);
    // Each call hangs its step behind the last one and becomes the last itself. With the fade of
    // 0.3 seconds the whole chain takes 2.5.
    const auto follow = [&](const char* name, ProxyTimeLine::Step start, float duration) {
        auto* step = new ProxyTimeLine(name, this, std::move(start), true, duration);
        addSubTimeLine(step, last);
        last = step;
    };
    follow("wild special lightning start", &WildSpecialATL::onWildsStart, 0.6f);
    // The lightning itself lasts 0.4 seconds, so it plays on into the flip.
    follow("wild special lighten", &WildSpecialATL::onLightningStart, 0.1f);
    follow("wild special flip icon", &WildSpecialATL::onFlipStart, 1.5f);
}

void WildSpecialATL::onMaskStart(TimeLineEvent& /*event*/) {
    constexpr int THEME_WITH_START_SOUND = 34;
    if (m_info.themeId == THEME_WITH_START_SOUND) {
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WILD_SPECIAL_START);
    }
}

// Looks at the final layout, so icons that are yet to turn count as wild already.
bool WildSpecialATL::isWildColumn(int column) const {
    for (int row = 0; row < m_info.after.getRow(); ++row) {
        if (!isWild(m_info.after, row, column)) return false;
    }
    return true;
}

// Those in a column that becomes wild as a whole light up; what becomes a wild will flip.
void WildSpecialATL::onWildsStart(TimeLineEvent& /*event*/) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_WILD_SPECIAL_LIGHTNING);
    // Without the layer nothing is shown, but finish() still brings the new layout to the reel.
    if (!m_effectLayer) return;
    for (int row = 0; row < m_info.before.getRow(); ++row) {
        for (int column = 0; column < m_info.before.getColumn(); ++column) {
            if (isWild(m_info.before, row, column)) {
                // A wild in a column that doesn't fill up is left on the reel here;
                // onLightningStart makes the same test the other way round and gives it the
                // lightning. If a column goes from one wild and two others to three wilds, the one
                // lights up and the two flip.
                if (!isWildColumn(column)) continue;
                auto* icon = createIcon(row, column);
                icon->setEffectsInfo(m_info.themeId, GameDefine::ICON_WILD);
                icon->playSpecificAnim();
            } else if (isWild(m_info.after, row, column)) {
                auto* icon = createIcon(row, column);
                // The old icon has to come from the record, since createIcon has already turned
                // the reel's own one into a wild.
                icon->setEffectsInfo(m_info.themeId, m_info.before.getIconInfo(row, column)->iconId,
                                     GameDefine::ICON_WILD);
                m_flipping.emplace_back(icon);
            }
        }
    }
}

// On the mask, in place of the reel's icon.
RollSpecialIcon* WildSpecialATL::createIcon(int row, int column) {
    auto* icon = new RollSpecialIcon(m_effectLayer.get());
    Point position;
    m_info.reel->getIconScreenPos(row, column, position);
    CoordinateUtil::setScreenPosition(icon, position);
    // This tint keeps the icon from fading with the mask it lies on.
    icon->setTintColor(OPAQUE_ON_MASK);
    m_info.reel->setIconVisibility(row, column, false);
    // Changed while it is hidden, so that the wild is there when the reel shows its icons again.
    m_info.reel->setIcon(row, column, {GameDefine::ICON_WILD, 0});
    m_effects.emplace_back(icon);
    return icon;
}

void WildSpecialATL::onLightningStart(TimeLineEvent& /*event*/) {
    if (!m_effectLayer) return;
    // One entry a row: the gap opens from the height at which the wild lies, so the lightning
    // seems to spread from it over the column.
    constexpr int ANCHORS[GameDefine::ROWS] = {AnimationClipClipPanel::ANCHOR_TOP,
                                               AnimationClipClipPanel::ANCHOR_CENTER,
                                               AnimationClipClipPanel::ANCHOR_BOTTOM};
    const Size icon = m_info.reel->getIconSize();
    for (int row = 0; row < GameDefine::ROWS; ++row) {
        for (int column = 0; column < GameDefine::COLUMNS; ++column) {
            if (!isWild(m_info.before, row, column) || isWildColumn(column)) continue;
            auto* lightning = new AnimationClipClipPanel(m_effectLayer.get());
            Point top;
            // Taken from row 0 whichever row the wild is in, because the panel covers the whole
            // column. Two wilds in one column get a panel each.
            m_info.reel->getIconScreenPos(0, column, top);
            lightning->setSize(icon.width, icon.height * GameDefine::ROWS);
            CoordinateUtil::setScreenPosition(lightning, top);
            lightning->setClipInfo(false, ANCHORS[row]);
            lightning->playClipAct(0.1f, 0.4f);
            m_effects.emplace_back(lightning);
        }
    }
}

void WildSpecialATL::onFlipStart(TimeLineEvent& /*event*/) {
    for (const auto& icon : m_flipping) {
        if (icon) icon->playFlipCardAnim();
    }
}

void WildSpecialATL::finish() {
    // The list is emptied before the windows go, so a second call, as when a stop follows a skip,
    // finds nothing left to remove.
    for (const auto& effect : std::exchange(m_effects, {})) {
        if (effect && effect->getParent()) effect->getParent()->removeChild(effect.get(), true);
    }
    // Sets every cell at once, including those whose flip was never reached.
    m_info.reel->setIconLayout(m_info.after);
    // Brings back the icons that createIcon has hidden.
    m_info.reel->showAllIcons();
    if (m_mask) m_mask->setVisible(false);
}
