/*
 * Registers the host messages for pages, applications, e-mail and restarts at static
 * initialization.
 */
#include "messages/HostMessages.h"

static const bool registered = registerMessages(HostMessages());
