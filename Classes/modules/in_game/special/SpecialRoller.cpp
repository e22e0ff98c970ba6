/*
 * Draws one column by moving a few icon windows along an endless strip. setIconsOffset() does the
 * central work: it finds the strip icon for the first window and places the others after it. A
 * result first waits in m_result; setIconsOffset() writes it into the strip once isResultDue()
 * agrees, and the icons it replaces are kept so that they can be put back before the next one. Win
 * animations run on m_host, some with an overlay as the icon's shadow.
 */
#include "modules/in_game/special/SpecialRoller.h"

#include <cmath>
#include <utility>

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/timeline/IconAnimationATL.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"

namespace {
constexpr Point SHADOW_OFFSET{-1, 2};
constexpr Point LIFT_OFFSET{0, -12};
}  // namespace

// The picture in the layout only says how the icons stand. Without it they are as large as everywhere.
bool SpecialRoller::postAttachedFromXml() {
    Picture* sample = nullptr;
    m_iconSize = GameDefine::getIconSize(GameDefine::getScale());
    m_scaleMode = Picture::SCALE_MODE_FIT_XY;
    if (bind(sample, "m_Picture1")) {
        m_firstIconPosition = sample->getPosition();
        m_iconSize = sample->getSize();
        m_scaleMode = sample->getScaleMode();
    }
    // The sample goes too, so its values have to be read before this. initIcons() creates the real
    // windows.
    removeAllChildren(true);
    return true;
}

void SpecialRoller::setIconNum(int count) {
    // Only the first count takes effect; later calls keep the slots and their windows.
    if (m_icons.empty()) m_icons.resize(static_cast<size_t>(count));
}

void SpecialRoller::initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host,
                              bool /*mainGame*/) {
    m_host = host;
    m_themeId = themeId;
    m_resId = HandlerLobby::getInstance()->getThemeResId(themeId);
    m_rollerIndex = column;
    setIconNum(windows);
    for (ICON_INFO_tag& icon : m_icons) {
        // Windows from an earlier call are used again; new ones go to the end of the children.
        if (!icon.window) icon.window = addIcon(getNumChildren());
        // Forces showStripIcon() to set the picture again: the same name means another picture in
        // another theme.
        icon.name.clear();
    }
    m_result.clear();
    setStrip(strip);
    setIconsOffset(0);
}

IRollerIcon* SpecialRoller::addIcon(uint32_t childIndex) {
    IRollerIcon* icon = createIcon();
    icon->setSize(m_iconSize);
    icon->setScaleMode(m_scaleMode);
    addChild(icon, childIndex);
    return icon;
}

// One hidden overlay for each icon slot, so the slots must be counted first. Without overlays
// showShadow() answers null, and high and wild wins are not animated. Child index 0 puts them
// ahead of the icon windows.
void SpecialRoller::createOverlayIcons() {
    while (m_overlays.size() < m_icons.size()) m_overlays.emplace_back(addIcon(0))->setVisible(false);
}

void SpecialRoller::setStrip(const Strip& strip) {
    m_strip = strip;
    m_stripCount = static_cast<int>(strip.size());
    m_iconOffsets.clear();
    // One entry more than there are icons: three icons of height 100 give 0, 100, 200 and 300, the
    // last being the length. An empty strip still gives 0, so back() is valid.
    for (int i = 0; i <= m_stripCount; ++i) m_iconOffsets.push_back(static_cast<float>(i) * m_iconSize.height);
    m_stripLength = m_iconOffsets.back();
    // These icons belong to the old strip and must not be written into the new one.
    m_replacedIcons.clear();
    m_isResultPending = false;
    m_offset = 0;
    m_currentIndex = m_targetIndex = 0;
}

void SpecialRoller::updateIcons(const Strip& strip) {
    setStrip(strip);
    // The new strip lacks the last result, so it is made pending again at index 0. The offset 0
    // below brings that index into the first window, and the result goes in at once.
    setResultIconInfo(0, Cells(m_result));
    setIconsOffset(0);
}

void SpecialRoller::resetRoller() {
    for (Animations* animations : {&m_lowWins, &m_highWins, &m_wildWins}) stopAnimations(*animations);
    spinResetRoller();
    m_result.clear();
    // The windows keep their pictures until the next setIconsOffset(), which shows "null" for an
    // empty strip.
    setStrip({});
}

void SpecialRoller::spinResetRoller() {
    for (IRollerIcon* overlay : m_overlays) overlay->setVisible(false);
}

// --- Scrolling

void SpecialRoller::setIconsOffset(float offset) {
    // Without a length the division below is impossible. The names are cleared so that a later
    // strip sets its pictures again.
    if (m_stripLength <= 0) {
        for (ICON_INFO_tag& icon : m_icons) {
            if (icon.window) icon.window->setIcon("null");
            icon.name.clear();
        }
        return;
    }
    // A column at rest has the first row in the first window, however the floats were rounded.
    constexpr float TOLERANCE = 0.001f;
    // Brings the offset into one strip length, negative ones too: with a length of 1000, 1250
    // becomes 250 and -100 becomes 900.
    m_offset = offset - std::floor(offset / m_stripLength) * m_stripLength;
    // A growing offset walks back along the strip. Ten icons of height 100 at offset 250 give a
    // top of 750, so the first window shows index 7 and stands 50 before m_firstIconPosition.
    const float top = m_stripLength - m_offset;
    // A top of 699.99 gives 6.9999, which the tolerance lifts to 7; a plain floor would give 6 and
    // shift the rows by one window.
    const float first = std::floor(top / m_iconSize.height + TOLERANCE);
    m_currentIndex = wrap(static_cast<int>(first));
    // Needs the new m_currentIndex, and comes before the loop so that this update already draws
    // the result.
    if (m_isResultPending && isResultDue()) {
        m_isResultPending = false;
        setResultIcon();
    }

    Point position = m_firstIconPosition + Point{0, first * m_iconSize.height - top};
    int index = m_currentIndex;
    for (ICON_INFO_tag& icon : m_icons) {
        // On a strip shorter than the column, the same icon appears in several windows.
        showStripIcon(icon, wrap(index++));
        icon.window->setPosition(position);
        position.y += m_iconSize.height;
    }
}

void SpecialRoller::showStripIcon(ICON_INFO_tag& icon, int stripIndex) {
    const auto& shown = m_strip[stripIndex];
    icon.window->setIconIndex(stripIndex);
    icon.window->setIconId(shown.iconId);
    // Index and id are set before this, because two places on the strip can share a picture.
    if (icon.name == shown.picName) return;
    icon.name = shown.picName;
    icon.window->setIcon(getIconPieceName(icon.name));
}

std::string SpecialRoller::getIconPieceName(const std::string& name) {
    return formatText("ingame_icon_%02d_%s", m_themeId, name);
}

std::vector<IRollerIcon*> SpecialRoller::getRollerIconInfo() const {
    std::vector<IRollerIcon*> windows;
    for (const ICON_INFO_tag& icon : m_icons) {
        if (icon.window) windows.push_back(icon.window);
    }
    return windows;
}

// --- The result

void SpecialRoller::setResultIconInfo(int targetIndex, const Cells& cells) {
    m_targetIndex = targetIndex;
    m_result = cells;
    // isResultDue() watches only ROWS places from the target, so further cells would change
    // unnoticed.
    if (m_result.size() > GameDefine::ROWS) m_result.resize(GameDefine::ROWS);
    m_isResultPending = true;
}

// When nobody sees the last one go, and at the latest when its own rows come into view: a short strip may never hide
// the last one.
bool SpecialRoller::isResultDue() const {
    bool isLastResultHidden = true;
    for (int window = 0; hasWindow(window); ++window) {
        // With 20 icons, target 0 and current index 18, the third window is at distance 0, so the
        // result can't wait any longer.
        if (wrap(m_currentIndex + window - m_targetIndex) < GameDefine::ROWS) return true;
        // A single window that may not change yet puts the result off to a later update.
        isLastResultHidden &= canResetIconInfo(wrap(m_currentIndex + m_firstWatchedWindow + window));
    }
    return isLastResultHidden;
}

void SpecialRoller::setResultIcon() {
    // Puts the strip's own icons back first, or old results would pile up in it. The exchange also
    // empties the list for replaceIcon() below.
    for (const auto& [index, icon] : std::exchange(m_replacedIcons, {})) m_strip[index] = {icon.iconId, icon.name};
    int index = m_targetIndex;
    // Runs over the end of the strip: target 18 of 20 with three cells writes 18, 19 and 0.
    for (const auto& cell : m_result) replaceIcon(wrap(index++), {cell.iconId, cell.picName});
}

void SpecialRoller::replaceIcon(int stripIndex, const HandlerNewRolling::ROLLER_ICON_tag& icon) {
    const auto before = std::exchange(m_strip[stripIndex], icon);
    m_replacedIcons.insert({stripIndex, {before.picName, stripIndex, before.iconId}});
}

void SpecialRoller::comeToRest() { setIconsOffset(getTargetIconOffset(m_targetIndex, 0)); }

// --- Icons that win

void SpecialRoller::playLowWinIconAnimation(int row) {
    // Needs no shadow, so it also works without overlays.
    if (!m_host || !getWindow(row)) return;
    play(m_lowWins, new LowWinIconAnimationATL({getWindow(row)}, "LowWinIconAnimationATL"), nullptr);
}

void SpecialRoller::playHighWinIconAnimation(int row) {
    IRollerIcon* shadow = showShadow(row);
    // Null also stands for a missing host or row, so the steps below can use both.
    if (!shadow) return;
    auto* both = new TimeLine("HighWinIconAnimationATL");
    both->addSubTimeLine(new HightWinAnimationATL({shadow, SHADOW_OFFSET, true}, "HightWinAnimationATL"));
    both->addSubTimeLine(new HightWinAnimationATL({getWindow(row), LIFT_OFFSET, false}, "HightWinAnimationATL"));
    play(m_highWins, both, shadow);
}

void SpecialRoller::playWildIconAnimation(int row) {
    IRollerIcon* shadow = showShadow(row);
    if (!shadow) return;
    auto* both = new TimeLine("WildIconActATL");
    both->addSubTimeLine(new WildIconAnimationATL({shadow, SHADOW_OFFSET, false}, "WildIconAnimationATL"));
    both->addSubTimeLine(new WildIconAnimationATL({getWindow(row), LIFT_OFFSET, true}, "WildIconAnimationATL"));
    play(m_wildWins, both, shadow);
}

// Null when the row can't be animated.
IRollerIcon* SpecialRoller::showShadow(int row) {
    // Static, because setColorTransform() gets its address and the shadow outlives this call.
    static const Mat4 shade{{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0.5f}};
    const IRollerIcon* icon = getWindow(row);
    if (!m_host || !icon || row >= static_cast<int>(m_overlays.size())) return nullptr;
    IRollerIcon* shadow = m_overlays[row];
    // Copies the icon's picture and place as they are now; the shadow doesn't follow a column that
    // scrolls on.
    shadow->setPieceInfo(icon->getPieceInfo());
    shadow->setPosition(icon->getPosition());
    shadow->setScaleMode(Picture::SCALE_MODE_FIT_XY);
    shadow->setColorTransform(&shade);
    shadow->setVisible(true);
    return shadow;
}

void SpecialRoller::play(Animations& animations, TimeLine* animation, IWindow* shadow) {
    animations.push_back({animation, shadow});
    // An animation the host refuses is destroyed here. Its entry stays in the list, so
    // stopAnimations() still hides the shadow.
    if (!m_host->addSubTimeLine(animation)) animation->destroy();
}

void SpecialRoller::stopAnimations(Animations& animations) {
    // The list is emptied before the loop, so each entry is handled once. Shadows are hidden even
    // when the host is gone.
    for (const ANIMATION_tag& animation : std::exchange(animations, {})) {
        if (m_host) m_host->removeSubTimeLine(animation.timeLine.get());
        showIfPresent(animation.shadow, false);
    }
}
