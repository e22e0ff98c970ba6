#include "modules/msg_box/MsgBoxCommon.h"

#include <vector>

#include "ui/controls/Button.h"
#include "ui/controls/ToggleButton.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

std::string MsgBoxCommon::STR_YES;
std::string MsgBoxCommon::STR_OK;
std::string MsgBoxCommon::STR_NO;
std::string MsgBoxCommon::STR_CHECK_BOX;

namespace {

constexpr size_t MAX_IDLE_BOXES = 10;
std::vector<MsgBoxCommon*> m_lMsgBox;  // idle ones, the last returned last

}  // namespace

MsgBoxCommon::MsgBoxCommon() : MsgBoxBase("ui/huds/1280x720/MsgBoxCommon.xml") {
    if (!STR_OK.empty()) return;
    STR_YES = locateGetTranslation("Yes");
    STR_OK = locateGetTranslation("OK");
    STR_NO = locateGetTranslation("No");
    STR_CHECK_BOX = locateGetTranslation("DON'T SHOW THIS MESSAGE AGAIN");
}

MsgBoxCommon* MsgBoxCommon::getInstance() { return onlyOne<MsgBoxCommon>(); }

void MsgBoxCommon::terminate() {
    MsgBoxBase::terminate();
    if (this != getInstance()) return;
    for (MsgBoxCommon* box : m_lMsgBox) delete box;
    m_lMsgBox.clear();
}

// Without the interface's click: its buttons are silent.
bool MsgBoxCommon::postAttachedFromXml() {
    bind(m_LblTitle, "m_LblTitle");
    bind(m_LblMessage, "m_LblMessage");
    bind(m_BtnYes, "m_BtnYes");
    bind(m_BtnOk, "m_BtnOk");
    bind(m_BtnNo, "m_BtnNo");
    bind(m_BtnClose, "m_BtnClose");
    bind(m_LblCheckBoxMsg, "m_LblCheckBoxMsg");
    bind(m_TgbCheckBox, "m_TgbCheckBox");
    onClick(m_BtnYes, &MsgBoxCommon::onButton<MsgBoxEvent::BUTTON_YES>);
    onClick(m_BtnOk, &MsgBoxCommon::onButton<MsgBoxEvent::BUTTON_OK>);
    onClick(m_BtnNo, &MsgBoxCommon::onButton<MsgBoxEvent::BUTTON_NO>);
    onClick(m_BtnClose, &MsgBoxCommon::onButton<MsgBoxEvent::BUTTON_CLOSE>);
    return true;
}

void MsgBoxCommon::setupUi(const std::string& message, const std::string& title, uint32_t flags,
                           const std::string& yesText, const std::string& okText, const std::string& noText,
                           const std::string& checkText, bool checked) {
    m_LblMessage->setText(message);
    m_LblTitle->setText(title);
    m_BtnYes->setText(yesText);
    m_BtnOk->setText(okText);
    m_BtnNo->setText(noText);
    m_LblCheckBoxMsg->setText(checkText);
    m_TgbCheckBox->setChecked(checked, false);
    m_BtnYes->setVisible(flags & FLAG_YES);
    m_BtnNo->setVisible(flags & FLAG_NO);
    m_BtnOk->setVisible(flags & FLAG_OK);
    m_BtnClose->setVisible(flags & FLAG_CLOSE);
    m_LblCheckBoxMsg->setVisible(flags & FLAG_CHECK_BOX);
    m_TgbCheckBox->setVisible(flags & FLAG_CHECK_BOX);
}

void MsgBoxCommon::showNotice(const std::string& message) {
    setupUi(message, locateGetTranslation("Notice"));
    show();
}

bool MsgBoxCommon::isChecked() const { return m_TgbCheckBox->isChecked(); }

MsgBoxCommon* MsgBoxCommon::checkOutMsgBox() {
    if (m_lMsgBox.empty()) {
        auto* box = new MsgBoxCommon;
        box->initialize();
        return box;
    }
    MsgBoxCommon* box = m_lMsgBox.back();
    m_lMsgBox.pop_back();
    return box;
}

bool MsgBoxCommon::checkInMsgBox(MsgBoxCommon* box) {
    if (!box) return false;
    box->close();
    if (m_lMsgBox.size() >= MAX_IDLE_BOXES) {
        delete box;
        return false;
    }
    m_lMsgBox.push_back(box);
    return true;
}
