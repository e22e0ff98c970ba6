#include "modules/double_special_a/HandlerDoubleSpecialA.h"

#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "utils/OnlyOne.h"

HandlerDoubleSpecialA* HandlerDoubleSpecialA::getInstance() { return onlyOne<HandlerDoubleSpecialA>(); }

bool HandlerDoubleSpecialA::initialize() {
    subscribe(&HandlerDoubleSpecialA::onUpdateDoubleSpecialA);
    HandlerTheme::getInstance()->registerEvent(HandlerThemeEvent::LEAVE_THE_THEME, this,
                                               &HandlerDoubleSpecialA::onLeaveTheme);
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::LEAVE_VIKING_GAME, this,
                                                &HandlerDoubleSpecialA::onLeaveTheme);
    return true;
}

bool HandlerDoubleSpecialA::reset() {
    resetState();
    return true;
}

void HandlerDoubleSpecialA::onUpdateDoubleSpecialA(const MsgDoubleSpecailA& message) {
    m_offer = message;
    dispatchEvent(HandlerDoubleSpecialAEvent(HandlerDoubleSpecialAEvent::DOUBLE_SPECIA_UPDATE));
}
