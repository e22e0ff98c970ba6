#include "modules/lobby/account/MsgBoxAccountInputBox.h"

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "ui/controls/Button.h"
#include "ui/controls/EditBox.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

void complain(const std::string& text, const std::string& title) {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation(text), locateGetTranslation(title), MsgBoxCommon::FLAG_OK);
    box->show();
}

}  // namespace

MsgBoxAccountInputBox::MsgBoxAccountInputBox() : MsgBoxBase("ui/huds/1280x720/MsgBoxAccountInputBox.xml") {}

MsgBoxAccountInputBox* MsgBoxAccountInputBox::getInstance() { return onlyOne<MsgBoxAccountInputBox>(); }

bool MsgBoxAccountInputBox::postAttachedFromXml() {
    bind(m_LblTitle, "m_LblTitle");
    bind(m_EdtAccount, "m_PanelAccount/m_EdtAccount");
    bind(m_EdtPassword, "m_PanelAccount/m_EdtPassword");
    bind(m_BtnReset, "m_PanelAccount/m_BtnReset");
    bind(m_BtnOk, "m_BtnOk");
    onClick(m_BtnReset, &MsgBoxAccountInputBox::onReset);
    onClick(m_BtnOk, &MsgBoxAccountInputBox::onOk);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxAccountInputBox::reset() {
    if (m_EdtAccount) {
        m_EdtAccount->setTips(locateGetTranslation("Email"));
        m_EdtAccount->setEditBoxState(EditBox::EDIT_BOX_STATE_EMAIL, true);
        m_EdtAccount->setText(GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_LAST_ORV_ACCOUNT));
    }
    if (m_EdtPassword) {
        m_EdtPassword->setTips(locateGetTranslation("Password"));
        m_EdtPassword->setEditBoxState(EditBox::EDIT_BOX_STATE_PASSWORD, true);
        m_EdtPassword->setText("");
    }
}

void MsgBoxAccountInputBox::setupUi(MODE mode) {
    m_mode = mode;
    reset();
    const std::string title = locateGetTranslation(mode == MODE_SIGN_IN ? "Sign In" : "Sign Up");
    if (m_LblTitle) m_LblTitle->setText(title);
    if (m_BtnOk) m_BtnOk->setText(title);
    if (!m_EdtAccount) return;
    if (mode == MODE_SIGN_IN) {
        m_EdtAccount->setTips(locateGetTranslation("Email/Username"));
    } else {
        m_EdtAccount->setText("");
    }
}

std::string MsgBoxAccountInputBox::getEmail() const { return m_EdtAccount ? m_EdtAccount->getText() : ""; }
std::string MsgBoxAccountInputBox::getPassword() const { return m_EdtPassword ? m_EdtPassword->getText() : ""; }

void MsgBoxAccountInputBox::onReset() {
    reset();
    if (m_EdtAccount) m_EdtAccount->setText("");
}

void MsgBoxAccountInputBox::onOk() {
    if (!checkAccount() || !checkPassword()) return;
    GameSettingMgr::getInstance()->setString(GameSettingMgrEvent::SETTING_LAST_ORV_ACCOUNT, getEmail());
    close();
    notifyEvent(MsgBoxEvent::BUTTON_OK);
}

bool MsgBoxAccountInputBox::checkAccount() const {
    constexpr size_t SHORTEST_ACCOUNT = 4;
    const std::string account = getEmail();
    if (m_mode == MODE_SIGN_IN) {
        if (account.size() >= SHORTEST_ACCOUNT) return true;
        complain(account.empty() ? "Please enter your Account name." : "Invalidate account format must greater then 4",
                 "Invalid Account Format");
        return false;
    }
    if (StringUtil::isValidEmailFormat(account)) return true;
    complain(account.empty() ? "Enter a valid email address to recover important account information in the future "
                               "(A-Z ,a-z, 0-9, no spaces)."
                             : "You have entered an invalid address.",
             "Invalid Email Format");
    return false;
}

bool MsgBoxAccountInputBox::checkPassword() {
    const std::string password = getPassword();
    if (StringUtil::isValidPasswordFormat(password)) return true;
    if (m_EdtPassword) m_EdtPassword->setText("");
    complain(password.empty() ? "Please enter a Password."
                              : "Please enter a Password between 4~16 characters (A-Z, a-z, 0-9, no spaces).",
             "Invalid Password Format");
    return false;
}
