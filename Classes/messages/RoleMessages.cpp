#include "messages/RoleMessages.h"

static const bool registered = registerMessages(RoleMessages());
