/*
 * Hands out the one shared box, whoever asks for it.
 */
#include "modules/lobby/MsgBoxLoginPlatform.h"

#include "utils/OnlyOne.h"

MsgBoxLoginPlatform* MsgBoxLoginPlatform::getInstance() { return onlyOne<MsgBoxLoginPlatform>(); }
