#include "messages/RankMessages.h"

static const bool registered = registerMessages(RankMessages());
