/*
 * Registers the messages of both login steps, login server then game server, plus account binding.
 */
#include "messages/LoginMessages.h"

static const bool registered = registerMessages(LoginMessages());
