/*
 * Registers the ThemeMessages list while static variables are being initialised.
 */
#include "messages/ThemeMessages.h"

static const bool registered = registerMessages(ThemeMessages());
