/*
 * Registers the bonus game messages, including each answer type that MsgMiniGameStageRequest can
 * bring.
 */
#include "messages/MiniGameMessages.h"

static const bool registered = registerMessages(MiniGameMessages());
