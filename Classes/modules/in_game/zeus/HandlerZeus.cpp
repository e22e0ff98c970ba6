#include "modules/in_game/zeus/HandlerZeus.h"

#include "modules/in_game/GameDefine.h"
#include "utils/OnlyOne.h"

HandlerZeus* HandlerZeus::getInstance() { return onlyOne<HandlerZeus>(); }

bool HandlerZeus::initialize() {
    auto* theme = HandlerTheme::getInstance();
    relay(theme, HandlerThemeEvent::ENTER_THE_ZEUS, HandlerZeusEvent::ENTER_ZEUS_GAME);
    relay(theme, HandlerThemeEvent::ENTER_THE_ZEUS_FAILED, HandlerZeusEvent::ENTER_ZEUS_GAME_FAIL);
    relay(theme, HandlerThemeEvent::LEAVE_THE_ZEUS, HandlerZeusEvent::LEAVE_ZEUS_GAME);
    relay(theme, HandlerThemeEvent::LEAVE_THE_ZEUS_FAILED, HandlerZeusEvent::LEAVE_ZEUS_GAME_FAIL);
    return true;
}

void HandlerZeus::judgeNearWinState(const ResultIcons& icons, bool& freeSpinNearWin, bool& bonusNearWin) const {
    freeSpinNearWin = false;  // the theme has no free spins
    bonusNearWin = hasIcon(icons, 0, GameDefine::ICON_BONUS) &&
                   (hasIcon(icons, 1, GameDefine::ICON_BONUS) || hasIcon(icons, 1, GameDefine::ICON_WILD));
}
