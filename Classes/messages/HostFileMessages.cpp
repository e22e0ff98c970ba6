#include "messages/HostFileMessages.h"

static const bool registered = registerMessages(HostFileMessages());
