/*
 * Tells the player that a round has ended and lets him play on or go to the list of tournaments.
 * The caller gives a round id, from which setUI gets the round's length and so its name. The
 * second button has a handler of its own, as it also opens the list.
 */
#include "modules/msg_box/tournaments/MsgBoxTournamentEnd.h"

#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxTournamentEnd* MsgBoxTournamentEnd::getInstance() { return onlyOne<MsgBoxTournamentEnd>(); }

bool MsgBoxTournamentEnd::postAttachedFromXml() {
    bind(m_LbTitle, "m_Panel/m_PanelContent/m_LbTitle");
    bindButton("m_Panel/m_BtnKeepPlaying", 6, STAYS);
    bindButton("m_Panel/m_BtnGoToTournamentLobby", &MsgBoxTournamentEnd::onGoToTournamentLobby);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxTournamentEnd::setUI(int64_t roundId) {
    // Stays as default-made if the handler doesn't know the id; the name then comes from the
    // default length.
    TournamentRound round;
    HandlerNewTournaments::getInstance()->getTournamentsInfoFromRoundId(roundId, round);
    std::string name;
    HandlerNewTournaments::getTournamentName(name, round.durationSeconds);
    setTextIfPresent(m_LbTitle, formatTranslated("%s Special Tournament has ended", name));
}

void MsgBoxTournamentEnd::onGoToTournamentLobby() {
    // Sent before the list is shown, so listeners hear of the choice first.
    notifyEvent(7);
    PanelTournmentsList::getInstance()->show();
}
