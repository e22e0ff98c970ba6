/*
 * Registers the VikingMessages list while static variables are being initialised.
 */
#include "messages/VikingMessages.h"

static const bool registered = registerMessages(VikingMessages());
