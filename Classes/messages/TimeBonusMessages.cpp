/*
 * Registers the TimeBonusMessages list while static variables are being initialised.
 */
#include "messages/TimeBonusMessages.h"

static const bool registered = registerMessages(TimeBonusMessages());
