/*
 * Registers the creator of message id 1 during static initialization.
 */
#include "net/MsgConnectionState.h"

static const bool registered = registerMessages<MsgConnectionState>();
