/*
 * Registers the item, bag, boost and double-experience messages during static initialization.
 */
#include "messages/ItemMessages.h"

static const bool registered = registerMessages(ItemMessages());
