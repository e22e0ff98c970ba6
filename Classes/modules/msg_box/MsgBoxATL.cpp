/*
 * Runs a message box as a timeline; whichever comes first, abort or button, clears m_running and
 * disarms the other.
 */
#include "modules/msg_box/MsgBoxATL.h"

#include <utility>

void MsgBoxATL::onStart() {
    m_running = true;
    setupBox();
    m_box->show(this, &MsgBoxATL::onMsgBox);
}

void MsgBoxATL::onAbort() {
    if (std::exchange(m_running, false)) m_box->close();
}

void MsgBoxATL::onMsgBox(MsgBoxEvent& event) {
    if (!std::exchange(m_running, false)) return;
    m_box->close();
    onReported(event.getButtonType());
}
