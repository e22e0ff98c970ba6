#include "messages/SpinMessages.h"

static const bool registered = registerMessages(SpinMessages());
