#include "messages/CardGambleMessages.h"

static const bool registered = registerMessages(CardGambleMessages());
