/*
 * Registers the board game's requests and answers as one list at static initialization.
 */
#include "messages/MetaGameMessages.h"

static const bool registered = registerMessages(MetaGameMessages());
