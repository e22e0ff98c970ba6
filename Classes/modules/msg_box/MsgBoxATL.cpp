#include "modules/msg_box/MsgBoxATL.h"

#include "modules/msg_box/MsgBoxMgr.h"

void MsgBoxATL::onStart() {
    setupBox();
    MsgBoxMgr::getInstance()->addShowMsgBox(m_box, EventCallback());
}
