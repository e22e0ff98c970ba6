#include "modules/in_game/timeline/BoostATL.h"

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/reels/RollSpecialIcon.h"
#include "modules/in_game/timeline/MaskFadeATL.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/Actions.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"

namespace {

void notifyUseItem() {
    if (auto* boost = PanelBoostMainNew::getInstance()) boost->notifyUseItem();
}

// A window with a parent is removed through it; one that was never added has no parent to dispose
// of it and is deleted directly.
void removeWindow(IWindow* window) {
    if (!window) return;
    if (window->getParent()) {
        window->getParent()->removeChild(window, true);
    } else {
        delete window;
    }
}

}  // namespace

// --- One icon becomes another

IBoostATL* IBoostATL::createATL(const INFO_tag& info, const std::string& name) {
    // The reel is required because the handlers and finish() use it without a check.
    return info.enabled && info.reel ? new IBoostATL(info, name) : nullptr;
}

// The icon is made this early because createSubTimeLines() needs its flip time line.
IBoostATL::IBoostATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_info(info), m_iconLayer(info.iconLayer), m_icon(new RollSpecialIcon) {
    IBoostATL::createSubTimeLines();
}

// The order is add icon, emit, flip, fade out, each waiting for the one named as its second
// argument. The mask fades in alongside, waiting for nothing.
void IBoostATL::createSubTimeLines() {
    constexpr float EMIT_TIME = 0.5f;
    constexpr float MASK_FADE_TIME = 0.5f;
    auto* addIcon = new ProxyTimeLine("iboost add icon to stage", this, &IBoostATL::onAddIcon);
    addSubTimeLine(addIcon);
    addSubTimeLine(
        MaskFadeATL::createFadeIn(m_info.mask, "ngs_slots_border_mask2", 1, MASK_FADE_TIME, "ActionTimeLine"));
    // Emission holds its place for EMIT_TIME, which gives the beam half a second before the icon
    // flips.
    auto* emit = new ProxyTimeLine("m boost emitting", this, &IBoostATL::onEmit, true, EMIT_TIME);
    addSubTimeLine(emit, addIcon);
    auto* flip = new TimeLine("IBoostATL:FlipIconATL");
    auto* turn = m_icon->getFlipCardTimeLine();
    flip->addSubTimeLine(turn);
    flip->addSubTimeLine(new ProxyTimeLine("IBoostATL:FlipIconATL:FinishedATL", this, &IBoostATL::onFlipped), turn);
    addSubTimeLine(flip, emit);
    addSubTimeLine(MaskFadeATL::createFadeOut(m_info.iconLayer, 1, MASK_FADE_TIME, "IBoostATL:MaskFadeOutATL"), flip);
}

void IBoostATL::onAddIcon(TimeLineEvent& /*event*/) {
    if (!m_iconLayer || !m_icon) return;
    m_iconLayer->setVisible(true);
    // The closing fade works on this same layer, so its alpha is set afresh for each run.
    m_iconLayer->setAlpha(1);
    m_iconLayer->addChild(m_icon.get());
    Point position;
    m_info.reel->getIconScreenPos(m_info.row, m_info.column, position);
    CoordinateUtil::setScreenPosition(m_icon.get(), position);
    m_icon.get()->setTintColor(OPAQUE_ON_MASK);
    m_icon->setEffectsInfo(m_info.themeId, m_info.before.iconId, m_info.after.iconId);
    // The reel's own icon is hidden, or it would show beneath the one that flips.
    m_info.reel->setIconVisibility(m_info.row, m_info.column, false);
}

void IBoostATL::onEmit(TimeLineEvent& /*event*/) {
    constexpr float SPEED = 1400;
    constexpr float LIFETIME = 4;
    Point target;
    m_info.reel->getIconCenterScreenPos(m_info.row, m_info.column, target);
    const std::vector<Point> way{CoordinateUtil::uiPosition2ScenePosition(m_info.boostCenter),
                                 CoordinateUtil::uiPosition2ScenePosition(target)};
    m_beam = LineParticle::create("particles/itemsreplace.plist", way, SPEED, 1, m_iconLayer.get(), LIFETIME);
    notifyUseItem();
}

void IBoostATL::onFlipped(TimeLineEvent& /*event*/) {
    // The new icon is set while the cell is still hidden, so the old one does not flash up.
    m_info.reel->setIcon(m_info.row, m_info.column, m_info.after);
    m_info.reel->setIconVisibility(m_info.row, m_info.column, true);
}

// Runs on stop, abort and skip, so it can't rely on any handler having run. If the line is skipped
// before the flip, the reel still holds the old icon; showing all icons and setting the final
// layout gives the same result as a full run.
void IBoostATL::finish() {
    removeWindow(m_icon.get());
    if (m_beam) m_beam->clear();
    m_beam = nullptr;
    if (m_iconLayer) m_iconLayer->setVisible(false);
    m_info.reel->showAllIcons();
    m_info.reel->setIconLayout(m_info.layout);
}

// --- The win is multiplied

MBoostATL* MBoostATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.enabled ? new MBoostATL(info, name) : nullptr;
}

MBoostATL::MBoostATL(const INFO_tag& info, const std::string& name) : TimeLine(name), m_info(info) {
    MBoostATL::createSubTimeLines();
}

void MBoostATL::createSubTimeLines() {
    // Without the flight there is no banner, and the line only reports that the item was used.
    if (!m_info.fly) {
        addSubTimeLine(new ProxyTimeLine("MBoostATL:NonFlyATL", this, &MBoostATL::onUseItem));
        return;
    }
    m_banner = new Picture;
    const float scale = GameDefine::getScale();
    m_banner->setSize(207 * scale, 137 * scale);
    if (m_info.itemParam == 2) m_banner->setPieceInfo("slots_items_ingame01");
    if (m_info.itemParam == 5) m_banner->setPieceInfo("slots_items_ingame02");
    const Size& screen = UiSystem::getInstance()->getDesignScreenSize();
    const Size& size = m_banner->getSize();
    // The banner enters from beyond the right edge and leaves beyond the left one. On a 1000 by
    // 700 screen with a 200 by 100 banner, it goes from (1000, 400) to (400, 400), then to (-200,
    // 400).
    m_start = {screen.width, screen.height / 2 - size.height / 2 + 100};
    m_middle = {screen.width / 2 - size.width / 2, m_start.y};
    m_end = {-size.width, m_start.y};

    auto* arrive = new ActionMoveTo(m_banner.get(), m_start, m_middle, 0.8f);
    // Easing out with the back tween carries the banner slightly past the middle before it
    // settles. It then rests for 0.5, and the whole flight takes 1.6 seconds.
    arrive->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    auto* flight = new ActionSequeue;
    flight->addAction(arrive);
    flight->addAction(new ActionDelay(0.5f));
    flight->addAction(new ActionMoveTo(m_banner.get(), m_middle, m_end, 0.3f));
    auto* fly = new ActionTimeLine(flight, nullptr, "MBoostATL:boost icon fly", true);
    fly->registerEvent(TimeLineEvent::TIME_LINE_START, this, &MBoostATL::onFlyStart);
    addSubTimeLine(fly);
}

void MBoostATL::onFlyStart(TimeLineEvent& event) {
    if (m_banner) {
        // Placed before it joins the layer, so it never appears anywhere but at its start. If the
        // banner is gone, the use is still reported.
        m_banner->setPosition(m_start);
        UiSystem::getInstance()->getParticleLayer()->addChild(m_banner.get());
    }
    onUseItem(event);
}

void MBoostATL::onUseItem(TimeLineEvent& /*event*/) { notifyUseItem(); }

void MBoostATL::removeBanner() { removeWindow(m_banner.get()); }
