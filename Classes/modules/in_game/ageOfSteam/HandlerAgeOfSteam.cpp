#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"

#include "modules/in_game/GameDefine.h"
#include "utils/OnlyOne.h"

HandlerAgeOfSteam* HandlerAgeOfSteam::getInstance() { return onlyOne<HandlerAgeOfSteam>(); }

bool HandlerAgeOfSteam::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_AGEOFSTEAM, HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_AGEOFSTEAM_FAILED, HandlerAgeOfSteamEvent::ENTER_AGEOFSTEAM_GAME_FAIL);
    relay(theme, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM, HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME);
    relay(theme, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM_FAILED, HandlerAgeOfSteamEvent::LEAVE_AGEOFSTEAM_GAME_FAIL);
    return true;
}

void HandlerAgeOfSteam::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    freeSpinNearWin = hasIcon(icons, 0, GameDefine::ICON_SCATTER) && hasIcon(icons, 1, GameDefine::ICON_SCATTER);
    bonusNearWin = hasIcon(icons, 2, GameDefine::ICON_BONUS) && hasIcon(icons, 3, GameDefine::ICON_BONUS);
}
