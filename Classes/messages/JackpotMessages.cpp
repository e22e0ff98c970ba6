/*
 * Registers the jackpot messages at static initialization, through a constant's initializer.
 */
#include "messages/JackpotMessages.h"

static const bool registered = registerMessages(JackpotMessages());
