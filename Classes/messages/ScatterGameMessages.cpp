#include "messages/ScatterGameMessages.h"

static const bool registered = registerMessages(ScatterGameMessages());
