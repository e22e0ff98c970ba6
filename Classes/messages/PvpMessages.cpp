#include "messages/PvpMessages.h"

static const bool registered = registerMessages(PvpMessages());
