/*
 * Registers the login, friends and binding messages exchanged with the host during static
 * initialization.
 */
#include "messages/HostLoginMessages.h"

static const bool registered = registerMessages(HostLoginMessages());
