/*
 * Fills in the Age of Steam room from its layout: bindOwnWindows binds the rollers, the meta
 * game's container and the windows of the free spin bet, and sets how each looks at the start.
 * Optional windows are used only if their binding succeeds. The container leaves the room's
 * children there, so m_container keeps hold of it until the destructor.
 */
#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamReel.h"
#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelThemeIntroduction.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"

namespace {

// An enlarged room would take it off the screen, and leaves only a narrow strip beside the line buttons.
void keepAboveSpinButton(IWindow* window) {
    constexpr float FITS_THE_STRIP = 0.55F;
    window->setScale(FITS_THE_STRIP);
    // The centre is what gets moved, so half the size is added here and taken off again at the
    // end. With a size of 200x100, a position of (300, 400) and a game scale of 2, the centre is
    // (400, 450), or (200, 225) unscaled.
    const Point half{window->getSize().width / 2, window->getSize().height / 2};
    const Point scaled = window->getPosition() + half;
    Point center{scaled.x / GameDefine::getScale(), scaled.y / GameDefine::getScale()};
    CoordinateUtil::adjustPosition(center, center, 0, -2);
    CoordinateUtil::setScreenPosition(window, center - half);
}

}  // namespace

AgeOfSteamGameRoom* AgeOfSteamGameRoom::getInstance() { return sceneWindow<AgeOfSteamGameRoom>(); }

// The container is no child of the room any more, so it has to be deleted here.
AgeOfSteamGameRoom::~AgeOfSteamGameRoom() { delete m_container.get(); }

void AgeOfSteamGameRoom::bindOwnWindows() {
    for (int column = 0; column < GameDefine::COLUMNS; ++column) bindRoller<PanelAgeOfSteamRoller>(column);
    bindMainGameWindows();
    if (IWindow* container = m_windows.m_PanelOpercontainer) {
        CoordinateUtil::centerWindow(container);
        removeChild(container, false);
        m_container = container;
    }
    PanelThemeIntroduction* introduction = nullptr;
    if (bind(introduction, "m_PanelIntroduction")) introduction->setVisible(false);
    if (bind(m_windows.m_PanelFreespinBet, "m_PanelFreespinBet")) keepAboveSpinButton(m_windows.m_PanelFreespinBet);
    if (bind(m_windows.m_LbFreespinBet, "m_PanelFreespinBet/m_LbFreespinBet")) {
        m_windows.m_LbFreespinBet->setFontName(PanelGameRoom::FREESPIN_BET_FONT_NAME);
    }
    bind(m_windows.m_PanelNWinFreeSpinParticle, "m_PanelNWinFreeSpinParticle");

    Panel* log = nullptr;
    // This return leaves the whole method, so windows that have nothing to do with the log must be
    // bound above it.
    if (!bind(log, "m_PanelLog")) return;
    for (int column = 0; column < GameDefine::COLUMNS; ++column) {
        Label* icons = nullptr;
        if (bind(icons, "m_PanelLog/" + formatText("m_Lb%dIcons", column))) icons->setText("");
    }
}
