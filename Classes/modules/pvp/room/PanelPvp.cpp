/*
 * Loads the windows that a match adds to the game room and hands them out as loose parts. On
 * attaching, takeOut removes each bound child from this panel and keeps a LivePtr to it, which
 * leaves terminate to delete the parts. The designed places of the player list and the buff panel
 * are noted then, before the reset methods move both beside the reels. The title bar is kept apart
 * from getRoomParts, and its presence is what isInited goes by.
 */
#include "modules/pvp/room/PanelPvp.h"

#include <algorithm>

#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/OnlyOne.h"

static const bool registered = registerWindow<PanelPvp, PanelParser>("PanelPvp");

namespace {

// On narrow screens the room is larger than the screen, and leaves less room beside the reels than the part needs.
void placeBesideReels(IWindow* part, float screenX, Point designed) {
    CoordinateUtil::adjustPosition(designed, designed, 0, -1);
    // A part 200 wide on a design screen of 1280 stays between x 0 and 1080, so a wish for -30
    // becomes 0.
    const float furthest = UiSystem::getInstance()->getDesignScreenSize().width - part->getSize().width;
    CoordinateUtil::setScreenPosition(part, {std::clamp(screenX, 0.0f, furthest), designed.y});
}

}  // namespace

PanelPvp* PanelPvp::getInstance() { return onlyOne<PanelPvp>(); }

bool PanelPvp::initialize() {
    return isInited() || UiParser::getInstance()->attachFromFile("ui/huds/1280x720/PanelPvp.xml", this);
}

void PanelPvp::terminate() {
    // The list is a copy of the pointers, so deleting the windows doesn't disturb the loop.
    for (IWindow* part : getRoomParts()) delete part;
    delete getTitleBar();
}

template <class Part>
void PanelPvp::takeOut(LivePtr<Part>& part, const std::string& id) {
    Part* child = nullptr;
    if (bind(child, id)) removeChild(child, false);
    part = child;
}

bool PanelPvp::postAttachedFromXml() {
    takeOut(m_Panel_PlayerList, "m_Panel_PlayerList");
    takeOut(m_Panel_Buff, "m_Panel_Buff");
    takeOut(m_Panel_TitleBar, "m_Panel_TitleBar");
    takeOut(m_Panel_Tip, "m_Panel_Tip");
    takeOut(m_PanelLeftShade, "m_PanelLeftShade");
    takeOut(m_PanelRightShade, "m_PanelRightShade");
    takeOut(m_PanelPvpMask, "m_PanelPvpMask");
    if (m_Panel_PlayerList) m_playerListPlace = m_Panel_PlayerList->getPosition();
    if (m_Panel_Buff) m_buffPlace = m_Panel_Buff->getPosition();
    return true;
}

std::vector<IWindow*> PanelPvp::getRoomParts() const {
    std::vector<IWindow*> parts{getLeftShade(), getRightShade(),      getBuffPanel(),
                                getPvpMask(),   getPlayerListPanel(), getTipPanel()};
    std::erase(parts, nullptr);
    return parts;
}

// The shades and the mask grow with the room, so that they lie on the same parts of it.
void PanelPvp::adjustPanelPos() {
    const float scale = GameDefine::getScale();
    if (m_Panel_Tip) {
        // From a place on the screen to one within the room: x 500 becomes 600 when the room
        // starts at -100.
        m_Panel_Tip->setPosition(m_Panel_Tip->getPosition() - PanelGameRoom::getInstance()->getScreenPosition());
    }
    for (Panel* cover : {getLeftShade(), getRightShade(), getPvpMask()}) {
        if (!cover) continue;
        // Scales the current values in place, so a second call would scale twice. At 1.5, a cover
        // at x 100 with width 200 goes to 150 and 300.
        cover->setPosition(cover->getPosition().x * scale, cover->getPosition().y * scale);
        cover->setSize(cover->getSize().width * scale, cover->getSize().height * scale);
    }
}

void PanelPvp::resetPlayListPos() {
    constexpr float OVERLAP = 0.2f;
    const IWindow* lines = PanelGameRoom::getInstance()->getPanelLineLeft();
    if (!m_Panel_PlayerList || !lines) return;
    // The list's right edge reaches a fifth into the line numbers: with lines at 200 and 50 wide
    // it is 210, and a list of 180 starts at 30.
    const float right = lines->getScreenPosition().x + OVERLAP * lines->getSize().width;
    placeBesideReels(getPlayerListPanel(), right - m_Panel_PlayerList->getSize().width, m_playerListPlace);
}

void PanelPvp::resetBuffPos() {
    constexpr float INDENT = 0.4f;
    const IWindow* lines = PanelGameRoom::getInstance()->getPanelLineRight();
    if (!m_Panel_Buff || !lines) return;
    // Here the left edge is what counts: lines at 1000 and 50 wide put the panel at 1020.
    placeBesideReels(getBuffPanel(), lines->getScreenPosition().x + INDENT * lines->getSize().width, m_buffPlace);
}

void PanelPvp::setPvpMaskVisible(bool visible) { showIfPresent(getPvpMask(), visible); }

void PanelPvp::setPvpOutOfCoinsView() {
    setPvpMaskVisible(true);
    if (m_Panel_TitleBar) m_Panel_TitleBar->removeBuffEffect();
    HandlerPvp::getInstance()->resetBuffEffect();
}
