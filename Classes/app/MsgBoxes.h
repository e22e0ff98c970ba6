#pragma once

#include <vector>

#include "modules/msg_box/MsgBoxMgr.h"

// Every message box, in the order in which they are made.
const std::vector<MsgBoxMgr::GET_BOX>& getMsgBoxes();
