#include "modules/msg_box/MsgBoxCommonATL.h"

#include "modules/msg_box/MsgBoxCommon.h"

MsgBoxCommonATL::MsgBoxCommonATL(const std::string& name, INFO_tag info)
    : TimeLine(name), m_info(std::move(info)), m_box(MsgBoxCommon::checkOutMsgBox()) {}

MsgBoxCommonATL::~MsgBoxCommonATL() { MsgBoxCommon::checkInMsgBox(m_box); }

void MsgBoxCommonATL::onStart() {
    m_running = true;
    m_box->setupUi(m_info.message, m_info.title, m_info.flags, m_info.yesText, m_info.okText, m_info.noText,
                   m_info.checkText, m_info.checked);
    m_box->show(this, &MsgBoxCommonATL::onMsgBox);
}

void MsgBoxCommonATL::onAbort() {
    m_running = false;
    m_box->close();
}

void MsgBoxCommonATL::onMsgBox(MsgBoxEvent& event) {
    m_running = false;
    m_info.callback(event);
}
