#include "messages/StarMessages.h"

static const bool registered = registerMessages(StarMessages());
