/*
 * Loads the layout of a room, binds its named windows and answers where its lights and reel gaps
 * are. initialize() attaches the layout, and postAttachedFromXml() does the binding, with
 * bindOwnWindows() as the place where a derived room adds its columns and other windows. The
 * columns gather in m_rollers in the order in which they are bound, and the icon points are taken
 * from that list.
 */
#include "modules/in_game/special/SpecialGameRoom.h"

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/IconPoints.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/special/SpecialThemeDefine.h"
#include "modules/in_game/windows/PanelChildOperContainer.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelInGameMask.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

bool SpecialGameRoom::initialize() {
    // m_isInit is set at the end of postAttachedFromXml(), so a second call attaches nothing, and
    // one that failed can be repeated.
    return m_isInit || UiParser::getInstance()->attachFromFile(m_layoutFile, this, GameDefine::getScale());
}

bool SpecialGameRoom::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    WINDOWS_tag& room = m_windows;
    bind(room.m_PanelFrontBg, "m_PanelFrontBg");
    bind(room.m_PanelFreeSpin, "m_PanelFreeSpin");
    bind(room.m_LblNumFreeSpin, "m_PanelFreeSpin/m_LblNumFreeSpin");
    bind(room.m_ReelMask, "m_ReelMask");
    bind(room.m_FloatIconLayer, "m_FloatIconLayer");
    bind(room.m_PanelOutline, "m_PanelOutline");
    bind(room.m_PanelSubFloatLayer, "m_PanelSubFloatLayer");
    if (bind(room.m_PanelLineLeft, "m_PanelLineLeft")) room.m_PanelLineLeft->followLineEnds(true);
    if (bind(room.m_PanelLineRight, "m_PanelLineRight")) room.m_PanelLineRight->followLineEnds(false);
    bind(room.m_PanelWinTip, "m_PanelWinTip");
    bind(room.m_LbWinTipCoins, "m_PanelWinTip/m_LbWinTipCoins");
    bind(room.m_PanelParticle, "m_PanelParticle");
    bind(room.m_Panel_Mask, "m_Panel_Mask");
    // Has to come before the steps below: it may bind windows that are hidden next, and it fills
    // the m_rollers that updateIconPoints() reads.
    bindOwnWindows();

    for (IWindow* window : std::initializer_list<IWindow*>{room.m_PanelFreeSpin, room.m_PanelAutoSpin, room.m_ReelMask,
                                                           room.m_PanelSubFloatMask, room.m_PanelWinTip,
                                                           room.m_Panel_Mask, room.m_PanelOpercontainer}) {
        showIfPresent(window, false);
    }
    updateIconPoints();
    m_isInit = true;
    return true;
}

void SpecialGameRoom::bindMainGameWindows() {
    bind(m_windows.m_PanelAutoSpin, "m_PanelAutoSpin");
    bind(m_windows.m_PanelSubFloatMask, "m_PanelSubFloatMask");
    bind(m_windows.m_PanelOpercontainer, "m_PanelOpercontainer");
    bind(m_windows.m_PanelNWinMinigameParticle, "m_PanelNWinMinigameParticle");
}

std::string SpecialGameRoom::getRollerPath(int column) {
    // Column 1 gives m_PanelRollers/m_PanelRoller1.
    return "m_PanelRollers/" + formatText("m_PanelRoller%d", column);
}

void SpecialGameRoom::addRoller(SpecialRoller* roller) {
    // Fixes the number of icon slots, since setIconNum() leaves a list alone that is already
    // filled.
    roller->setIconNum(SpecialThemeDefine::ICON_WINDOWS);
    m_rollers.push_back(roller);
}

void SpecialGameRoom::updateIconPoints() const { takeIconPointsFrom(m_rollers); }

void SpecialGameRoom::getLightPos(std::vector<Point>& points) const {
    const Point raised{0, SpecialThemeDefine::DEFAULT_WIN_LIGHT_OFFSET_Y * GameDefine::getScale()};
    points.clear();
    for (int column = 0; column < std::ssize(m_rollers); ++column) {
        points.push_back(GameDefine::getIconPointOfLine(0, column) + raised);
    }
}

void SpecialGameRoom::collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper) const {
    // Without a backdrop both lists stay as the caller passed them.
    if (m_windows.m_PanelFrontBg) m_windows.m_PanelFrontBg->collectSplitterPos(lower, upper);
}
