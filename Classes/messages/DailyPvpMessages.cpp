#include "messages/DailyPvpMessages.h"

static const bool registered = registerMessages(DailyPvpMessages());
