#include "modules/newTournaments/HandlerNewTournaments.h"

#include "utils/OnlyOne.h"

HandlerNewTournaments* HandlerNewTournaments::getInstance() { return onlyOne<HandlerNewTournaments>(); }

bool HandlerNewTournaments::initialize() { return subscribe(&HandlerNewTournaments::onTournamentsEnterSuccess); }

bool HandlerNewTournaments::reset() {
    m_curRoundId = 0;
    return true;
}

void HandlerNewTournaments::onTournamentsEnterSuccess(const MsgTournamentsEnterSuccess& message) {
    m_curRoundId = message.roundId;
    if (message.result != 0) return;
    dispatchEvent(HandlerNewTournamentsEvent(HandlerNewTournamentsEvent::ENTER_THEME_RECEIVE_ROUND_ID));
}
