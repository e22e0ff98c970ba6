/*
 * Shows winning icons on an effect layer above the reels, either all together for a short time or
 * line by line in an endless round. Small icons are copied and their originals hidden, while big
 * icons are moved to the layer themselves. Each display is a proxy timeline with a time limit: its
 * start lifts the icons, and its end calls putIconsBack. That call must follow every lift, or the
 * reels would keep gaps.
 */
#include "modules/in_game/vikingTheme/reels/VikingWinSchemeATL.h"

#include "custom_controls/ClipPanel.h"
#include "modules/in_game/vikingTheme/reels/PanelVikingRoller.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "ui/CoordinateUtil.h"

// --- Above the reels

IWindow* VikingLiftedIconsATL::liftIcon(const WIN_ICON_SHADOW_INFO_tag& icon) {
    VikingReel& reel = *m_info.reel;
    Point position;
    // The last icon of a roller is beyond the visible rows and is not lifted.
    const bool isShown = icon.row < VikingGameDefine::ROLLER_ICON_NUM[icon.column] - 1;
    if (!isShown || !reel.getIconScreenPos(icon.column, icon.row, position)) return nullptr;
    Size size;
    std::string piece;
    reel.getIconSize(size, icon.column, icon.row);
    reel.getIconPieceName(piece, icon.column, icon.code);

    auto* copy = new VikingRollIcon(m_info.effectLayer);
    copy->setSize(size);
    copy->setIcon(piece);
    copy->setScaleMode(Picture::SCALE_MODE_FIT_XY);
    CoordinateUtil::setScreenPosition(copy, position);
    // Hidden only after the copy is in place, and remembered below so that putIconsBack can show
    // it again.
    reel.setIconVisable(icon.column, icon.row, false);
    m_copies.push_back({icon, copy});
    return copy;
}

VikingBigIcon* VikingLiftedIconsATL::liftBigIcon(int column) {
    const auto* roller = getVikingColumn(m_info.reel->getColumns(), column);
    VikingBigIcon* bigIcon = roller ? roller->getBigIcon() : nullptr;
    if (!bigIcon || !bigIcon->isVisible()) return nullptr;
    // The reel's own big icon changes its parent here, so its column is noted for the way back.
    CoordinateUtil::shiftLayer(bigIcon, m_info.effectLayer);
    m_bigIconColumns.push_back(column);
    return bigIcon;
}

void VikingLiftedIconsATL::putIconsBack() {
    // The list is emptied before the work, so a second call finds nothing to put back. A copy that
    // is already gone gives null, which delete accepts.
    for (const Copy& copy : std::exchange(m_copies, {})) {
        m_info.reel->setIconVisable(copy.icon.column, copy.icon.row, true);
        delete copy.window.get();
    }
    for (const int column : std::exchange(m_bigIconColumns, {})) {
        auto* roller = getVikingColumn(m_info.reel->getColumns(), column);
        VikingBigIcon* bigIcon = roller->getBigIcon();
        if (!bigIcon) continue;
        // The animation, scale and clipping of the display are undone before the icon returns to
        // its roller, which would otherwise roll with them.
        bigIcon->playBigIconAct(0, true);
        bigIcon->setScale(1);
        bigIcon->setNewClipRect(false, 0);
        CoordinateUtil::shiftLayer(bigIcon, roller);
    }
}

// --- All lines at once

static constexpr float WIN_SCHEME_TIME = 2;

VikingWinSchemeATL* VikingWinSchemeATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.winningIcons.empty() ? nullptr : new VikingWinSchemeATL(info, name);
}

VikingWinSchemeATL::VikingWinSchemeATL(const INFO_tag& info, const std::string& name)
    : VikingLiftedIconsATL(info, name) {
    for (const auto& line : info.winningIcons) {
        // A cell shared by several lines keeps its first entry. Without this it would be lifted
        // more than once and carry several copies and sparks.
        for (const auto& icon : line.icons) m_cells.try_emplace({icon.column, icon.row}, icon);
        for (const auto& [column, wins] : line.bigIconColumns) m_bigIcons.insert(column);
    }
}

void VikingWinSchemeATL::onStart() {
    auto* display = new Watched<ProxyTimeLine>("VikingWinSchemeATL::CreatAwardShemeIconATL");
    // The time limit ends the display after 2 seconds, and hide then cleans up.
    display->setTimeLimit(true, WIN_SCHEME_TIME);
    display->whenStarted = [this] { show(); };
    display->setWhenOver([this] { hide(); });
    addSubTimeLine(display);
}

void VikingWinSchemeATL::show() {
    for (const auto& [cell, icon] : m_cells) {
        // Cells that cannot be lifted get no sparks either.
        if (const IWindow* copy = liftIcon(icon)) {
            traceCell(CoordinateUtil::uiPosition2ScenePosition(copy->getScreenPositionCenter()));
        }
    }
    for (const int column : m_bigIcons) liftBigIcon(column);
}

// From two opposite corners.
void VikingWinSchemeATL::traceCell(const Point& center) {
    constexpr float HALF = VikingGameDefine::ICON_SIZE / 2;
    constexpr float SPEED = 400;
    constexpr int ROUNDS = 2;
    for (const float way : {HALF, -HALF}) {
        // Each path repeats its first corner to close the square. Negating the half size turns the
        // start (-h, h) into (h, -h), so both sparks run the same way round, half a round apart.
        const std::vector<Point> corners{center + Point{-way, way}, center + Point{way, way}, center + Point{way, -way},
                                         center + Point{-way, -way}, center + Point{-way, way}};
        m_sparks.push_back(LineParticle::create("particles/line_frame.plist", corners, SPEED, ROUNDS,
                                                m_info.effectLayer, WIN_SCHEME_TIME, EFFECT_IN_FRONT));
    }
}

void VikingWinSchemeATL::hide() {
    putIconsBack();
    for (const auto& spark : std::exchange(m_sparks, {})) {
        if (spark) spark->clear();
    }
}

// --- Line by line

VikingPostWinATL* VikingPostWinATL::createPostWinATL(const INFO_tag& info, const std::string& name) {
    return info.winningIcons.empty() ? nullptr : new VikingPostWinATL(info, name);
}

VikingPostWinATL::VikingPostWinATL(const INFO_tag& info, const std::string& name) : VikingLiftedIconsATL(info, name) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

bool VikingPostWinATL::onPostUpdate(float /*dt*/) {
    constexpr float LINE_TIME = 2.2f;
    // One line at a time: the pointer becomes null when the display is gone, and the next update
    // starts the next line.
    if (m_lineDisplay) return true;
    // The modulo starts over after the last line: with 3 lines the order is 0, 1, 2, 0. The list
    // cannot be empty, because createPostWinATL makes no timeline for an empty one.
    const auto& line = m_info.winningIcons[m_linesShown++ % m_info.winningIcons.size()];
    auto* display = new Watched<ProxyTimeLine>("ProxyTimeLine::CreatAwardShemeIconATL");
    display->setTimeLimit(true, LINE_TIME);  // even when none of its icons can be seen
    // The line is captured by reference into m_info, so the winning icons must not change while
    // this timeline lives.
    display->whenStarted = [this, display, &line] { showLine(display, line); };
    display->setWhenOver([this] { putIconsBack(); });
    m_lineDisplay = addAfter(this, nullptr, display);
    return true;
}

void VikingPostWinATL::showLine(TimeLine* display, const HandlerViking::AWARD_SCHEME_ICON_INFO_tag& line) {
    for (const auto& icon : line.icons) {
        // The last key at 2.2 seconds matches LINE_TIME, so the icon is back at scale 1 when the
        // line ends.
        display->addSubTimeLine(new TweenTimeLine(
            liftIcon(icon), "t=0,s=1|t=0.3,s=1.15|t=0.9,s=0.8|t=1.15,s=1|t=1.45,s=1.15|t=2.05,s=0.8|t=2.2,s=1"));
    }
    for (const auto& [column, wins] : line.bigIconColumns) {
        // A column without a visible big icon gives null and therefore no pulse.
        display->addSubTimeLine(VikingScaleBigIconATL::createATL({liftBigIcon(column)}, "VikingScaleBigIconATL"));
    }
}

// --- A big icon's pulse

VikingScaleBigIconATL* VikingScaleBigIconATL::createATL(const INFO_tag& info, const std::string& name) {
    return info.bigIcon ? new VikingScaleBigIconATL(info, name) : nullptr;
}

VikingScaleBigIconATL::VikingScaleBigIconATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name), m_bigIcon(info.bigIcon) {}

void VikingScaleBigIconATL::onBegin() {
    if (!m_bigIcon) return;
    for (Picture* wild : m_bigIcon->getWDSmallIcons()) {
        // The wilds fade in until 0.3 seconds and are gone again at 0.9, while the panel below
        // pulses on until 2.2.
        addSubTimeLine(new TweenTimeLine(wild, "t=0,s=1,a=0|t=0.3,s=1.02,a=1|t=0.9,s=0.95,a=0"));
    }
    addSubTimeLine(
        new TweenTimeLine(m_bigIcon->getEffectClipPanel(),
                          "t=0,s=1|t=0.3,s=1.02|t=0.9,s=0.95|t=1.02,s=1|t=1.45,s=1.02|t=2.05,s=0.95|t=2.2,s=1"));
}

void VikingScaleBigIconATL::onAbort() {
    if (!m_bigIcon) return;
    // A cut at 0.3 seconds would leave the wilds opaque and the panel at 1.02, so both are set
    // back by hand.
    for (Picture* wild : m_bigIcon->getWDSmallIcons()) wild->setAlpha(0);
    m_bigIcon->getEffectClipPanel()->setScale(1);
}
