/*
 * Animates the winning icons of one column: a low win pulses, a high win lifts and flips, a wild
 * lifts and spins, the last two over a dark shadow. Each kind has its own list of running actions,
 * so it can be stopped apart from the others. A run method ends the shining, builds a sequence and
 * passes it to run; clips bound to the icon are started by callbacks late in that sequence. The
 * matching remove method stops the list first and then puts the icons back.
 */
#include <utility>

#include "engine/files/FileSystem.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/reels/RollIcon.h"
#include "ui/ActionMgr.h"
#include "ui/Actions.h"
#include "utils/Localization.h"

// How the icons of a column move when they win.

const uint32_t PanelRoller::ACTION_LOW_WIN_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_HIGH_WIN_ACT_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_HIGH_WIN_SHADOW = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_HIGH_ROTATION = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_ICON_SHINE_ID = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_WILD_SHADOW = ActionMgr::getInstance()->genId();
const uint32_t PanelRoller::ACTION_WILD_ROTATION = ActionMgr::getInstance()->genId();

namespace {

constexpr Color4F SHINE_FROM{1, 1, 1, 1};
constexpr Color4F SHINE_TO{1.5f, 1.5f, 1.5f, 1.5f};
// With y downwards the icon rises by 12 and its shadow sinks by 2, which opens a gap between them.
constexpr Point SHADOW_OFFSET{-1, 2};
constexpr Point ICON_OFFSET{0, -12};
constexpr float CLIP_TIME = 1.0f;

}  // namespace

// The columns share the ids of their actions, so each keeps its own to stop them.
void PanelRoller::run(Actions& actions, IAction* action) {
    actions.emplace_back(action);
    ActionMgr::getInstance()->runAction(action, true);
}

void PanelRoller::stop(Actions& actions) {
    // The list is already empty when the loop starts. A LivePtr that tests false has no action
    // left to remove.
    for (const auto& action : std::exchange(actions, {})) {
        if (action) ActionMgr::getInstance()->removeAction(action.get());
    }
}

void PanelRoller::stopShining() {
    stop(m_shining);
    for (SLOT_tag& slot : m_slots) {
        if (slot.icon) slot.icon->setTintColor({});
    }
}

void PanelRoller::liftIcon(SLOT_tag& slot) {
    removeChild(slot.icon, false);
    addChild(slot.icon);
}

// While the column rolls, the icons are where the roll has them.
void PanelRoller::settleIcons() {
    // An action can be cut off halfway: 0.6 s into a high win the icon's width is 0 and it would
    // stay unseen, so scale, rotation and tint are put back in every slot.
    for (int i = 0; i < SLOTS; ++i) {
        for (RollIcon* icon : {m_slots[i].icon, m_slots[i].shadow}) {
            if (!icon) continue;
            if (!isRolling()) icon->setPosition(getSlotPosition(i));
            icon->setScale(1);
            icon->setRotation(0);
            icon->setTintColor({});
        }
        if (m_slots[i].shadow) m_slots[i].shadow->setVisible(false);
    }
}

void PanelRoller::runLowWinIconAnimation(int row) {
    SLOT_tag* slot = getSlot(row);
    if (!slot) return;
    stopShining();
    liftIcon(*slot);
    // One pulse of 0.9 s. The icon never leaves its place, so removeLowWinIconAction restores the
    // scale alone.
    auto* sequence = new ActionSequeue(ACTION_LOW_WIN_ACT_ID);
    sequence->addAction(new ActionScaleTo(slot->icon, 1, 1.2f, 0.45f));
    sequence->addAction(new ActionScaleTo(slot->icon, 1.2f, 1, 0.45f));
    run(m_lowWin, sequence);
}

void PanelRoller::removeLowWinIconAction() {
    stop(m_lowWin);
    for (SLOT_tag& slot : m_slots) {
        if (slot.icon) slot.icon->setScale(1);
    }
}

// Puts the icon above its neighbours, with a shadow that stays behind.
void PanelRoller::castShadow(SLOT_tag& slot) {
    // Colours are multiplied by 0 and alpha by 0.5, which leaves a black shape at half the icon's
    // opacity.
    static const Mat4 shade{{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0.5f}};
    stopShining();
    RollIcon* shadow = slot.shadow;
    removeChild(shadow, false);
    addChild(shadow);
    shadow->setIcon(m_themeId, slot.iconId);
    shadow->setSize(GameDefine::getIconSize(GameDefine::getScale()));
    shadow->setScaleMode(Picture::SCALE_MODE_FIT_XY);
    shadow->setPosition(slot.icon->getPosition());
    shadow->setColorTransform(&shade);
    shadow->setVisible(true);
    // Lifted after the shadow was added, so the icon lies over it.
    liftIcon(slot);
}

void PanelRoller::addTint(ActionSequeue& sequence, IWindow* icon, bool tint) {
    for (int i = 0; i < 2; ++i) {
        if (tint) {
            sequence.addAction(new ActionTintTo(icon, i ? SHINE_TO : SHINE_FROM, i ? SHINE_FROM : SHINE_TO, 0.1f));
        } else {
            sequence.addAction(new ActionDelay(0.1f));
        }
    }
}

ActionSequeue* PanelRoller::createHighWinAction(IWindow* icon, const Point& offset, bool tint, uint32_t id) {
    // The moves are absolute, so the icon must stand at its place when the sequence is built: from
    // y 300 it goes to 288 and back to 300.
    const Point rest = icon->getPosition();
    auto* sequence = new ActionSequeue(id);
    sequence->addAction(new ActionMoveTo(icon, rest, rest + offset, 0.1f));
    addTint(*sequence, icon, tint);
    sequence->addAction(new ActionDelay(0.1f));
    // The width closes to 0 and opens again, like a card being turned.
    sequence->addAction(new ActionScaleTo(icon, Point{1, 1}, Point{0, 1}, 0.2f));
    sequence->addAction(new ActionScaleTo(icon, Point{0, 1}, Point{1, 1}, 0.2f));
    addTint(*sequence, icon, tint);
    sequence->addAction(new ActionMoveTo(icon, rest + offset, rest, 0.05f));
    return sequence;
}

void PanelRoller::runHighWinIconAnimation(int row) {
    SLOT_tag* slot = getSlot(row);
    if (!slot) return;
    // Has to come first: createHighWinAction reads the shadow's position, which castShadow sets to
    // the icon's.
    castShadow(*slot);
    run(m_highWin, createHighWinAction(slot->shadow, SHADOW_OFFSET, false, ACTION_HIGH_WIN_ACT_ID));
    auto* sequence = createHighWinAction(slot->icon, ICON_OFFSET, true, ACTION_HIGH_WIN_SHADOW);
    addHighWinClip(*sequence, *slot);
    run(m_highWin, sequence);
}

void PanelRoller::removeHighWinIconAction() {
    // Stopped first, or running actions could move the icons again after settleIcons. A stopped
    // sequence no longer reaches onHighWinClipEnd, so the clips are removed here.
    stop(m_highWin);
    settleIcons();
    removeHighWinIconMc();
}

// The moves are relative, so the icon returns to wherever it began. The turn of -6.28 is about a
// full circle in radians, and the steps last 1.05 s, as in a high win.
ActionSequeue* PanelRoller::createWildAction(IWindow* icon, const Point& offset, bool tint, uint32_t id) {
    auto* sequence = new ActionSequeue(id);
    sequence->addAction(new ActionMoveBy(icon, offset, 0.1f));
    addTint(*sequence, icon, tint);
    sequence->addAction(new ActionRotateTo(icon, 0, -6.28f, 0.5f));
    sequence->addAction(new ActionDelay(0.2f));
    sequence->addAction(new ActionMoveBy(icon, offset * -1, 0.05f));
    return sequence;
}

void PanelRoller::runWildIconAnimation(int row) {
    SLOT_tag* slot = getSlot(row);
    if (!slot) return;
    castShadow(*slot);
    run(m_wild, createWildAction(slot->shadow, SHADOW_OFFSET, false, ACTION_WILD_SHADOW));
    auto* sequence = createWildAction(slot->icon, ICON_OFFSET, true, ACTION_WILD_ROTATION);
    addWildClips(*sequence, *slot);
    run(m_wild, sequence);
}

// The clips stay bound to the icon until removeWildIconMc is called or another wild of this column
// starts.
void PanelRoller::removeWildAction() {
    stop(m_wild);
    settleIcons();
}

// --- Clips

engine::RefPtr<MovieClipParticle> PanelRoller::createThemeClip(const std::string& name) const {
    const std::string file = m_specialIconFolder + name;
    if (!engine::FileSystem::getInstance().exists(file)) return nullptr;
    auto clip = MovieClipParticle::create(file);
    if (clip) clip->setScale(m_iconSize.width / GameDefine::DEFAULT_ICON_WIDTH);
    return clip;
}

void PanelRoller::addHighWinClip(ActionSequeue& sequence, SLOT_tag& slot) {
    if (slot.iconId < GameDefine::FIRST_HIGH_ICON || slot.iconId >= GameDefine::ICON_WILD) return;
    // Counts from 1: the first high icon looks for ICON_ID_HIGH1.xml, the next for
    // ICON_ID_HIGH2.xml.
    const int number = slot.iconId - GameDefine::FIRST_HIGH_ICON + 1;
    const auto clip = createThemeClip(formatText("ICON_ID_HIGH%d.xml", number));
    if (!clip) return;
    clip->setVisible(false);
    clip->bindToWindow(slot.icon, EFFECT_UPDATED);
    slot.highWinClip = clip;
    // The callback carries only a number, so the slot travels as its index: 1 for the top visible
    // row.
    sequence.addAction(
        new ActionCallback(this, &PanelRoller::onPlayHighWinClip, 0, static_cast<uint32_t>(&slot - m_slots)));
    sequence.addAction(new ActionDelay(CLIP_TIME));
    sequence.addAction(new ActionCallback(this, &PanelRoller::onHighWinClipEnd));
}

void PanelRoller::onPlayHighWinClip(ActionEvent& event) {
    const auto& clip = m_slots[event.param].highWinClip;
    // removeHighWinIconMc may have dropped the clip while the sequence ran on.
    if (!clip) return;
    clip->setVisible(true);
    clip->play(1);
}

void PanelRoller::onHighWinClipEnd(ActionEvent& /*event*/) { removeHighWinIconMc(); }

void PanelRoller::removeHighWinIconMc() {
    for (SLOT_tag& slot : m_slots) {
        if (slot.highWinClip) slot.highWinClip->bindToWindow(nullptr);
        slot.highWinClip = nullptr;
    }
}

void PanelRoller::addWildClips(ActionSequeue& sequence, SLOT_tag& slot) {
    // A column has one pair of wild clips, so with two wilds the row started last holds them.
    removeWildIconMc();
    m_wildClip = MovieClipParticle::create("movie_clips/wild.xml");
    if (m_wildClip) {
        m_wildClip->setBlendFunc(BLEND_ADDITIVE);
        m_wildClip->setScale(GameDefine::getScale());
        m_wildClip->bindToWindow(slot.icon, IWindow::NODE_LAYER_FLAG_BACK | IWindow::NODE_LAYER_LISTEN_UPDATE);
    }
    m_themeWildClip = createThemeClip("Wild.xml");
    if (m_themeWildClip) m_themeWildClip->bindToWindow(slot.icon, EFFECT_CENTERED);
    sequence.addAction(new ActionCallback(this, &PanelRoller::onPlayWildClips));
}

void PanelRoller::onPlayWildClips(ActionEvent& /*event*/) {
    for (const auto& clip : {m_wildClip, m_themeWildClip}) {
        if (clip) clip->play(1);
    }
}

void PanelRoller::removeWildIconMc() {
    for (auto* clip : {&m_wildClip, &m_themeWildClip}) {
        if (*clip) (*clip)->bindToWindow(nullptr);
        *clip = nullptr;
    }
}
