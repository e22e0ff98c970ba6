#include "modules/lobby/account/MsgBoxAccountFreeze.h"

#include "platform/Config.h"
#include "ui/controls/Button.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxAccountFreeze::MsgBoxAccountFreeze() : MsgBoxBase("ui/huds/1280x720/MsgBoxAccountFreeze.xml") {}

MsgBoxAccountFreeze* MsgBoxAccountFreeze::getInstance() { return onlyOne<MsgBoxAccountFreeze>(); }

bool MsgBoxAccountFreeze::postAttachedFromXml() {
    bind(m_LblUnlock, "m_PanelContent/m_LblUnlock");
    bind(m_BtnOk, "m_BtnOk");
    onClick(m_BtnOk, &MsgBoxAccountFreeze::onOk);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxAccountFreeze::setupUi(int64_t orvId) {
    if (!m_LblUnlock) return;
    m_LblUnlock->setText(locateGetTranslation("Your account has been locked by our automated system. Please note your "
                                              "ORV ID and contact us at") +
                         " " + Config::get().supportEmail + formatTranslated(" to unlock it.\n(ORV ID: %lld)", orvId));
}

bool MsgBoxAccountFreeze::onKeyPressed(int key) { return key == UiSystem::KEY_CODE_BACK; }

void MsgBoxAccountFreeze::onOk() {
    close();
    notifyEvent(MsgBoxEvent::BUTTON_OK);
}
