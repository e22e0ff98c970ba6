#include "modules/in_game/newMeowing/HandlerNewMeowing.h"

#include "modules/in_game/GameDefine.h"
#include "utils/OnlyOne.h"

HandlerNewMeowing* HandlerNewMeowing::getInstance() { return onlyOne<HandlerNewMeowing>(); }

bool HandlerNewMeowing::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_NEWMEOWING, HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_NEWMEOWING_FAILED, HandlerNewMeowingEvent::ENTER_NEWMEOWING_GAME_FAIL);
    relay(theme, HandlerThemeEvent::LEAVE_THE_NEWMEOWING, HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME);
    relay(theme, HandlerThemeEvent::LEAVE_THE_NEWMEOWING_FAILED, HandlerNewMeowingEvent::LEAVE_NEWMEOWING_GAME_FAIL);
    return true;
}

void HandlerNewMeowing::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    freeSpinNearWin = false;  // the theme has no free spins
    bonusNearWin = hasIcon(icons, 1, GameDefine::ICON_BONUS) && hasIcon(icons, 2, GameDefine::ICON_BONUS);
}
