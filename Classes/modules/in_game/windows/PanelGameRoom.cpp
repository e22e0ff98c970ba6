/*
 * Loads the room's layout once, binds its children to members and hands them out to the code that
 * plays on them. initialize() starts the load, and postAttachedFromXml() does the binding,
 * collects the reels and hides the layers that start unseen. The outline and the operation
 * container are taken out of the tree there, so the room keeps them in LivePtrs and its destructor
 * deals with them. Later, replaceBg() swaps in a theme's backgrounds, and the splitter positions
 * are read from whichever front is installed.
 */
#include "modules/in_game/windows/PanelGameRoom.h"

#include <algorithm>

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/IconPoints.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelInGameMask.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiParser.h"
#include "utils/Localization.h"

PanelGameRoom* PanelGameRoom::getInstance() {
    static LivePtr<PanelGameRoom> instance;
    // The pointer is empty on the first call and again after the scene has destroyed the room, so
    // a later call builds a fresh one that needs initialize() again.
    if (!instance) instance = new PanelGameRoom;  // its scene owns it
    return instance.get();
}

PanelGameRoom::~PanelGameRoom() {
    // Both layers were detached from the room, so its own child list may not reach them. One that
    // has a parent is left to that parent; deleting it here as well would destroy it twice.
    for (IWindow* layer : std::initializer_list<IWindow*>{m_PanelOutline.get(), m_PanelOpercontainer.get()}) {
        if (layer && !layer->getParent()) delete layer;
    }
}

bool PanelGameRoom::initialize() {
    if (m_isInit) return true;
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/in_game.xml", this, GameDefine::getScale());
}

bool PanelGameRoom::postAttachedFromXml() {
    CoordinateUtil::centerWindow(this);
    bind(m_PanelBg, "m_PanelBg");
    bind(m_PanelFrontBg, "m_PanelFrontBg");
    bind(m_PanelFreeSpin, "m_PanelFreeSpin");
    bind(m_LblNumFreeSpin, "m_PanelFreeSpin/m_LblNumFreeSpin");
    bind(m_PanelAutoSpin, "m_PanelAutoSpin");
    // Effects play on it. It stands in the foreground of the theme that is played.
    Panel* outline = nullptr;
    // Taken out of the tree but kept alive, because the pointer is stored on the next line and
    // handed out later.
    if (bind(outline, "m_PanelOutline")) removeChild(outline, false);
    m_PanelOutline = outline;
    bind(m_ReelMask, "m_ReelMask");
    bind(m_FloatIconLayer, "m_FloatIconLayer");
    bind(m_PanelParticle, "m_PanelParticle");
    bind(m_Panel_Mask, "m_Panel_Mask");
    bind(m_PanelSubFloatMask, "m_PanelSubFloatMask");
    bind(m_PanelSubFloatLayer, "m_PanelSubFloatLayer");
    for (int i = 0; i < GameDefine::COLUMNS; ++i) {
        PanelRoller* roller = nullptr;
        // A missing reel is skipped and leaves no null in m_rollers. The reels behind it then move
        // up one place in the vector but keep the index from their name.
        if (!bind(roller, formatText("m_PanelRollers/m_PanelRoller%d", i))) continue;
        roller->setRollerIndex(i);
        m_rollers.push_back(roller);
    }
    // Has to follow the loop above, because the icon points are taken from the collected reels.
    updateIconPoints();
    if (bind(m_PanelLineLeft, "m_PanelLineLeft")) m_PanelLineLeft->followLineEnds(true);
    if (bind(m_PanelLineRight, "m_PanelLineRight")) m_PanelLineRight->followLineEnds(false);
    bind(m_PanelWinTip, "m_PanelWinTip");
    bind(m_LbWinTipCoins, "m_PanelWinTip/m_LbWinTipCoins");
    PanelChildOperContainer* container = nullptr;
    if (bind(container, "m_PanelOpercontainer")) {
        CoordinateUtil::centerWindow(container);
        removeChild(container, false);
    }
    m_PanelOpercontainer = container;
    bind(m_LbText, "m_LbText");
    bind(m_PanelFreespinBet, "m_PanelFreespinBet");
    bind(m_LbFreespinBet, "m_PanelFreespinBet/m_LbFreespinBet");
    if (m_LbFreespinBet) m_LbFreespinBet->setFontName(FREESPIN_BET_FONT_NAME);

    // These stay hidden until something plays on them. The container is in the list although it
    // has already left the tree, so it is hidden wherever it is added later.
    for (IWindow* window : std::initializer_list<IWindow*>{m_PanelFreeSpin, m_PanelAutoSpin, m_ReelMask,
                                                           m_FloatIconLayer, m_Panel_Mask, m_PanelSubFloatMask,
                                                           m_PanelSubFloatLayer, m_PanelWinTip, container, m_LbText}) {
        if (window) window->setVisible(false);
    }
    // Set at the end of the binding, so a layout that fails to load leaves it false and
    // initialize() can be called again.
    m_isInit = true;
    return true;
}

void PanelGameRoom::replaceBg(Panel* front, Panel* back) {
    const auto replace = [](Panel*& old, Panel* replacement) {
        // A theme without one of the two backgrounds passes null, and the present one stays.
        if (!old || !replacement) return;
        // The member moves on only when the swap succeeded. The old window is destroyed by then,
        // so keeping its pointer would leave it dangling.
        if (CoordinateUtil::replaceWindow(old, replacement, true, true, true)) old = replacement;
    };
    replace(m_PanelBg, back);
    replace(m_PanelFrontBg, front);
}

PanelRoller* PanelGameRoom::getRollerFromIndex(int index) const {
    return index >= 0 && index < static_cast<int>(m_rollers.size()) ? m_rollers[index] : nullptr;
}

void PanelGameRoom::resetRollersBg() {
    for (PanelRoller* roller : m_rollers) roller->resetRollerBgStyle();
}

// A negative index, for a tip that is not among the children, becomes 0.
int PanelGameRoom::getPvpChildIndex() const { return std::max(getChildIndex(m_PanelWinTip), 0); }

void PanelGameRoom::updateIconPoints() const { takeIconPointsFrom(m_rollers); }

void PanelGameRoom::getLightPos(std::vector<Point>& points) {
    points.clear();
    for (int column = 0; column < static_cast<int>(m_rollers.size()); ++column) {
        points.push_back(GameDefine::getIconPointOfLine(0, column) + Point{0, 110 * GameDefine::getScale()});
    }
}

void PanelGameRoom::collectSplitterPos(std::vector<Point>& lower, std::vector<Point>& upper) {
    // The member is a plain Panel and may hold another type; in that case both vectors stay as
    // they were.
    if (const auto* front = dynamic_cast<PanelFrontBg*>(m_PanelFrontBg)) front->collectSplitterPos(lower, upper);
}
