#pragma once

#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxCommonATL.h"

// A box with a word about the bonus games, as a step of their sequences. The text is translated, and "#0" in it stands
// for the number.
MsgBoxCommonATL* createVikingNoticeATL(const std::string& text, int number = 0, uint32_t flags = MsgBoxCommon::FLAG_OK,
                                       const EventCallback& callback = {});
