#include "messages/EarnCoinsMessages.h"

static const bool registered = registerMessages(EarnCoinsMessages());
