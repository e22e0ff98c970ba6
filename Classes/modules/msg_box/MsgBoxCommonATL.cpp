/*
 * Borrows a common box from the pool for as long as the timeline lives, fills it from the stored
 * texts, and passes the closing code on to the callback as an event.
 */
#include "modules/msg_box/MsgBoxCommonATL.h"

#include "modules/msg_box/MsgBoxCommon.h"

MsgBoxCommonATL::MsgBoxCommonATL(const std::string& name, INFO_tag info)
    : MsgBoxATL(MsgBoxCommon::checkOutMsgBox(), name), m_info(std::move(info)) {}

MsgBoxCommonATL::~MsgBoxCommonATL() { MsgBoxCommon::checkInMsgBox(static_cast<MsgBoxCommon*>(getBox())); }

void MsgBoxCommonATL::setupBox() {
    static_cast<MsgBoxCommon*>(getBox())->setupUi(m_info.message, m_info.title, m_info.flags, m_info.yesText,
                                                  m_info.okText, m_info.noText, m_info.checkText, m_info.checked);
}

void MsgBoxCommonATL::onReported(uint32_t code) {
    MsgBoxEvent event(code);
    event.setEventDispatcher(getBox());
    // The copy stays whole even if the handler calls setCallback or ends this timeline.
    const EventCallback callback = m_info.callback;
    callback(event);
}
