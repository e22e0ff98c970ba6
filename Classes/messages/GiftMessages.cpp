#include "messages/GiftMessages.h"

static const bool registered = registerMessages(GiftMessages());
