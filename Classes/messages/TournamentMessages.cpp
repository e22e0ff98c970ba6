/*
 * Registers the TournamentMessages list while static variables are being initialised.
 */
#include "messages/TournamentMessages.h"

static const bool registered = registerMessages(TournamentMessages());
