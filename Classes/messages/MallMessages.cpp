/*
 * Registers the purchase, first-purchase gift and boost sale messages during static
 * initialization.
 */
#include "messages/MallMessages.h"

static const bool registered = registerMessages(MallMessages());
