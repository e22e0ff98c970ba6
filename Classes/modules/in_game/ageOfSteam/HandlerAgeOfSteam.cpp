/*
 * Passes the theme handler's news of entering and leaving Age of Steam on under the theme's own
 * ids, and judges from the icons whether a near win is at hand. The relays are set up once in
 * initialize.
 */
#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"

#include "modules/in_game/ageOfSteam/AgeOfSteamDefine.h"
#include "modules/in_game/GameDefine.h"
#include "utils/OnlyOne.h"

HandlerAgeOfSteam* HandlerAgeOfSteam::getInstance() { return onlyOne<HandlerAgeOfSteam>(); }

bool HandlerAgeOfSteam::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_AGEOFSTEAM, HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_AGEOFSTEAM_FAILED, HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME_FAIL);
    // The strips are dropped before the listeners hear of it. A failed leave keeps them, since the
    // player is still in the room.
    relay(theme, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM, HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME, dropStrips);
    relay(theme, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM_FAILED, HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME_FAIL);
    subscribe(&HandlerAgeOfSteam::onMsgWinFreeSpin);
    subscribe(&HandlerAgeOfSteam::onMsgWinMiniGame);
    return true;
}

// Columns are counted, not icons: scatters in columns 0 and 1 make 2 and so a near win, while two
// scatters in column 0 count once. The end column isn't looked at.
void HandlerAgeOfSteam::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    using Define = AgeOfSteamDefine;
    freeSpinNearWin =
        countColumnsWith(icons, Define::NEARWIN_FREESPIN_START_COLUMN, Define::NEARWIN_FREESPIN_END_COLUMN,
                         GameDefine::ICON_SCATTER) == Define::NEARWIN_FREESPIN_ICON_NUM;
    bonusNearWin = countColumnsWith(icons, Define::NEARWIN_MINIGAME_START_COLUMN, Define::NEARWIN_MINIGAME_END_COLUMN,
                                    GameDefine::ICON_BONUS) == Define::NEARWIN_MINIGAME_ICON_NUM;
}
