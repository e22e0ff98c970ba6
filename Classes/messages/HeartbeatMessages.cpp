#include "messages/HeartbeatMessages.h"

static const bool registered = registerMessages(HeartbeatMessages());
