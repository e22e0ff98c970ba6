#include "messages/HostBillingMessages.h"

static const bool registered = registerMessages(HostBillingMessages());
