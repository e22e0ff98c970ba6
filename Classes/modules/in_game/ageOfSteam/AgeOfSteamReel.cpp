/*
 * Supplies what sets the Age of Steam reels apart from the other special ones: overlay icons on
 * the rollers, the columns of a near win, the music and the strips. AgeOfSteamReel creates a
 * rolling timeline for a spin and hands it its columns. Strips and reel type both come from
 * HandlerNewRolling.
 */
#include "modules/in_game/ageOfSteam/AgeOfSteamReel.h"

#include "modules/in_game/ageOfSteam/AgeOfSteamDefine.h"
#include "modules/sound/SoundConfig.h"
#include "ui/registerWindow.h"

// The call in the initialiser does the registering; the variable only gives it a place to run.
static const bool registered = registerWindow<PanelAgeOfSteamRoller, PanelParser>("PanelAgeOfSteamRoller");

PanelAgeOfSteamRoller::PanelAgeOfSteamRoller(IWindow* parent) : SpecialRoller(parent) { m_firstWatchedWindow = 1; }

void PanelAgeOfSteamRoller::initIcons(int themeId, int windows, const Strip& strip, int column, TimeLine* host,
                                      bool mainGame) {
    SpecialRoller::initIcons(themeId, windows, strip, column, host, mainGame);
    createOverlayIcons();
}

// Free spins look at columns 0 and 1 and keep the player waiting for column 2; the bonus looks at
// 2 and 3 and waits for 4. HandlerAgeOfSteam::judgeNearWinState counts with the same constants, so
// both change together.
AgeOfSteamRollingATL::AgeOfSteamRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                                           const std::string& name)
    : SpecialRollingATL(
          info, columns, name,
          {.freeSpin = {AgeOfSteamDefine::NEARWIN_FREESPIN_START_COLUMN, AgeOfSteamDefine::NEARWIN_FREESPIN_END_COLUMN},
           .bonus = {AgeOfSteamDefine::NEARWIN_MINIGAME_START_COLUMN, AgeOfSteamDefine::NEARWIN_MINIGAME_END_COLUMN},
           .outlineFile = "theme44/particles/event_01.plist",
           .nearWinName = "nearWinRollingResultATL"}) {}

const char* AgeOfSteamRollingATL::getSpinMusic() const {
    return m_preSpinInfo.quickSpin ? SoundConfig::BGM_INGAME_FREE_SPIN : SoundConfig::BGM_INGAME_SPIN;
}

// A row outside the reel fails before the base is asked, and the point is left as it was.
bool AgeOfSteamReel::getIconScreenPos(int row, int column, Point& point) {
    return row >= 0 && row < getRow() && SpecialReel::getIconScreenPos(row, column, point);
}

bool AgeOfSteamReel::getStrips(HandlerNewRolling::RollerIcons& strips) {
    return HandlerNewRolling::getInstance()->getAgeOfSteamRollerIcon(strips);
}

HandlerNewRolling::REEL_TYPE AgeOfSteamReel::updateReelType() {
    return HandlerNewRolling::getInstance()->updateAgeOfSteamReelType();
}

RollingATL* AgeOfSteamReel::createSpinATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    return new AgeOfSteamRollingATL(info, m_columns, "AgeOfSteamRollingATL");
}
