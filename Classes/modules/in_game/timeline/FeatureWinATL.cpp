/*
 * Announces a won feature in two steps: its icons move over the mask, then its name appears
 * between lines of stars. For the icons, show() hides each matching cell of the reel and puts a
 * copy and a shadow in its place, and delayed sub time lines add movie clips to the copies.
 * finish() undoes this in reverse: motions, clips, copies, and then the reel's icons become
 * visible again. The delays in the constructor are matched by hand to the lengths of the motions,
 * so they must change together.
 */
#include "modules/in_game/timeline/FeatureWinATL.h"

#include <utility>

#include "engine/files/FileSystem.h"
#include "modules/in_game/reels/Reel.h"
#include "modules/in_game/timeline/MaskFadeATL.h"
#include "modules/sound/SoundMgr.h"
#include "timeline/ProxyTimeLine.h"
#include "ui/Actions.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiAnimationUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

constexpr float ICONS_TIME = 2;
constexpr float TEXT_TIME = 3;

constexpr Color4F SHINE_FROM = OPAQUE_ON_MASK;
constexpr Color4F SHINE_TO = UiAnimationUtil::DEFAULT_SHINE_COLOR_TO;

IAction* together(IAction* first, IAction* second) {
    auto* both = new ActionCombine;
    both->addAction(first);
    both->addAction(second);
    return both;
}

// Shines, or keeps the time of what shines.
IAction* createShine(IWindow* icon, bool isShadow, bool on, float duration) {
    if (isShadow) return new ActionDelay(duration);
    return new ActionTintTo(icon, on ? SHINE_FROM : SHINE_TO, on ? SHINE_TO : SHINE_FROM, duration);
}

// Rises, shines, and sinks back.
IAction* createBonusMotion(IWindow* icon, bool isShadow) {
    // The resting place is read now, so the icon must already be in position when its motion is
    // made. The steps add up to 1.4 seconds, within ICONS_TIME.
    const Point rest = icon->getPosition();
    // In these coordinates y grows downwards, so the icon goes up by 20 while its shadow slips a
    // little the other way, as if the gap between them widened.
    const Point top = rest + (isShadow ? Point{-1, 3.3f} : Point{0, -20});
    auto* motion = new ActionSequeue;
    motion->addAction(new ActionMoveTo(icon, rest, top, 0.1f));
    motion->addAction(createShine(icon, isShadow, true, 0.1f));
    motion->addAction(new ActionDelay(1));
    motion->addAction(createShine(icon, isShadow, false, 0.1f));
    motion->addAction(new ActionMoveTo(icon, top, rest, 0.1f));
    return motion;
}

// Ducks, leaps, and lands.
IAction* createScatterMotion(IWindow* icon, bool isShadow) {
    const Point rest = icon->getPosition();
    const Point low = rest + (isShadow ? Point{-1, 1.6f} : Point{0, -15});
    // Measured from low, not from rest: an icon resting at y 300 goes to 285, then 265, then back
    // to 300, in 0.25 + 0.04 + 0.08 = 0.37 seconds.
    const Point top = low + Point{0, -20};
    constexpr Point NORMAL{1, 1}, DUCKED{0.9f, 0.7f}, STRETCHED{1.05f, 0.72f};
    auto* leap = new ActionSequeue;
    leap->addAction(together(new ActionMoveTo(icon, rest, low, 0.25f), new ActionScaleTo(icon, NORMAL, DUCKED, 0.25f)));
    leap->addAction(
        together(new ActionMoveTo(icon, low, top, 0.04f), new ActionScaleTo(icon, DUCKED, STRETCHED, 0.04f)));
    leap->addAction(
        together(new ActionMoveTo(icon, top, rest, 0.08f), new ActionScaleTo(icon, STRETCHED, NORMAL, 0.08f)));
    auto* shine = new ActionSequeue;
    shine->addAction(createShine(icon, isShadow, true, 0.25f));
    shine->addAction(createShine(icon, isShadow, false, 0.08f));
    // Leap and shine run side by side; the shine takes 0.33 seconds and is over just before the
    // landing.
    return together(leap, shine);
}

}  // namespace

// --- The icons

FeatureIconsATL::FeatureIconsATL(const INFO_tag& info, const std::string& name)
    : LastingATL(name, ICONS_TIME), m_info(info), m_mask(info.mask) {
    // Whatever is not the scatter icon is treated as a bonus icon, here and in addIcon().
    const bool isScatter = info.iconId == GameDefine::ICON_SCATTER;
    m_clipFile = isScatter ? "movie_clips/scatter.xml" : "movie_clips/bonus.xml";
    // The number is padded to two digits: resId 7 gives "theme07/special_icon/".
    m_themeClipFile = formatText("theme%02d/special_icon/", info.resId) + (isScatter ? "Scatter.xml" : "Bonus.xml");
    m_clipAnimation = isScatter ? 0 : 1;

    // 0.37 is the moment the scatter icon lands, and 0.2 the moment the bonus icon has risen and
    // is fully lit.
    const float clipDelay = isScatter ? 0.37f : 0.2f;
    const float themeClipDelay = isScatter ? 0.47f : 0.2f;
    addSubTimeLine(new ProxyTimeLine("FeatureIconsATL:clips", this, &FeatureIconsATL::onPlayClips), nullptr, clipDelay);
    // A theme without its own file gets the common clips only.
    if (!engine::FileSystem::getInstance().exists(m_themeClipFile)) return;
    addSubTimeLine(new ProxyTimeLine("FeatureIconsATL:themeClips", this, &FeatureIconsATL::onPlayThemeClips), nullptr,
                   themeClipDelay);
}

void FeatureIconsATL::show() {
    // If nothing is shown, m_icons stays empty and the clip handlers find nothing to do.
    if (!m_mask || !m_info.reel) return;
    for (const auto& cell : m_info.cells) {
        Point position;
        // A matching cell for which the reel gives no position is passed over before it is hidden,
        // so it does not leave a hole.
        if (cell.iconId != m_info.iconId || !m_info.reel->getIconScreenPos(cell.row, cell.column, position)) continue;
        m_info.reel->setIconVisibility(cell.row, cell.column, false);
        m_shadows.emplace_back(addIcon(position, true));
        m_icons.emplace_back(addIcon(position, false));
    }
}

RollIcon* FeatureIconsATL::addIcon(const Point& position, bool isShadow) {
    // Static because the icon is handed its address, which must outlive this call. It zeroes
    // everything but the last component, leaving a dark shape at 0.6.
    static const Mat4 shade{{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0.6f}};
    auto* icon = new RollIcon(m_mask.get());
    icon->setIcon(m_info.themeId, m_info.iconId);
    icon->setSize(GameDefine::getIconSize(GameDefine::getScale()));
    icon->setScaleMode(Picture::SCALE_MODE_FIT_XY);
    CoordinateUtil::setScreenPosition(icon, position);
    icon->setTintColor(OPAQUE_ON_MASK);
    if (isShadow) icon->setColorTransform(&shade);
    // Comes after the position is set, since both motions start from where the icon is now.
    auto* motion = m_info.iconId == GameDefine::ICON_SCATTER ? createScatterMotion(icon, isShadow)
                                                             : createBonusMotion(icon, isShadow);
    m_actions.emplace_back(motion);
    ActionMgr::getInstance()->runAction(motion, true);
    return icon;
}

void FeatureIconsATL::playClips(const std::string& file, int animation) {
    for (const auto& icon : m_icons) {
        // An icon may have gone since show(), so each is checked before a clip is made for it.
        const auto clip = icon ? MovieClipParticle::create(file) : nullptr;
        if (!clip) continue;
        clip->setBlendFunc(BLEND_ADDITIVE);
        clip->setScale(GameDefine::getScale());
        clip->bindToWindow(icon.get(), EFFECT_CENTERED);
        clip->play(animation);
        m_clips.push_back(clip);
    }
}

void FeatureIconsATL::finish() {
    // Actions go first because they work on the icons removed below. Each list is emptied as it is
    // taken, so a second call finds nothing left.
    for (const auto& action : std::exchange(m_actions, {})) {
        if (action) ActionMgr::getInstance()->removeAction(action.get());
    }
    for (const auto& clip : std::exchange(m_clips, {})) clip->bindToWindow(nullptr);
    for (auto* icons : {&m_icons, &m_shadows}) {
        for (const auto& icon : std::exchange(*icons, {})) {
            if (icon && icon->getParent()) icon->getParent()->removeChild(icon.get(), true);
        }
    }
    if (!m_info.reel) return;
    for (const auto& cell : m_info.cells) {
        // Goes by the cells, not by what was shown, so the reel's icons come back even if the
        // copies are already gone.
        if (cell.iconId == m_info.iconId) m_info.reel->setIconVisibility(cell.row, cell.column, true);
    }
}

// --- The text

FeatureTextATL::FeatureTextATL(const INFO_tag& info, const std::string& name)
    : LastingATL(name, TEXT_TIME), m_info(info), m_particleLayer(info.particleLayer), m_scene(info.scene) {}

void FeatureTextATL::show() {
    constexpr float LOWER_LINE = 530;
    constexpr float HEIGHT = 110;  // from the middle of the screen
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_TRIGGER_BONUS);
    m_text = ScreenTextParticle::create(m_particleLayer.get(), m_scene.get(), m_info.picture);
    // The two lines run in opposite directions, one above the middle and one below. Here y grows
    // upwards, unlike in the icons' motions.
    addStars(m_info.upperLine, HEIGHT, false);
    addStars(LOWER_LINE, -HEIGHT, true);
}

void FeatureTextATL::addStars(float width, float height, bool leftwards) {
    constexpr float SPEED = 500;
    constexpr float LIFETIME = 2;
    const Size& screen = UiSystem::getInstance()->getDesignScreenSize();
    // Centres the line: on a screen 1000 wide, a width of 530 runs from 235 to 765, or from 765 to
    // 235 when leftwards.
    std::vector<Point> way{{(screen.width - width) / 2, screen.height / 2 + height},
                           {(screen.width + width) / 2, screen.height / 2 + height}};
    if (leftwards) std::swap(way[0], way[1]);
    auto stars =
        LineParticle::create("particles/bonus_free_star.plist", way, SPEED, 1, m_particleLayer.get(), LIFETIME);
    // Only stars that were really created are kept, so finish() can clear them without a check.
    if (stars) m_stars.push_back(stars);
}

void FeatureTextATL::finish() {
    if (m_text) m_text->end();
    m_text = nullptr;
    for (const auto& stars : std::exchange(m_stars, {})) stars->clear();
}
