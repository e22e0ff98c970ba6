#include "modules/lobby/account/MsgBoxTermsOfServices.h"

#include "messages/HostMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "ui/controls/Button.h"
#include "utils/OnlyOne.h"

MsgBoxTermsOfServices::MsgBoxTermsOfServices() : MsgBoxBase("ui/huds/1280x720/termsOfServices.xml") {}

MsgBoxTermsOfServices* MsgBoxTermsOfServices::getInstance() { return onlyOne<MsgBoxTermsOfServices>(); }

bool MsgBoxTermsOfServices::postAttachedFromXml() {
    bind(m_BtnTermsOfService, "m_Panel2/m_PanelAbout/m_PanelContent/m_BtnTermsOfService");
    bind(m_BtnOk, "m_BtnOk");
    onClick(m_BtnTermsOfService, &MsgBoxTermsOfServices::onTermsOfService);
    onClick(m_BtnOk, &MsgBoxTermsOfServices::onOk);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxTermsOfServices::onTermsOfService() {
    MsgStartActivity page;
    page.url = Config::get().TERMS_OF_SERVICE_URL;
    ISystemUtil::getInstance()->sendLocalMessage(&page);
}

void MsgBoxTermsOfServices::onOk() {
    GameSettingMgr::getInstance()->setBool(GameSettingMgrEvent::SETTING_SHOW_TERMS_OF_SERVICES, true);
    close();
    notifyEvent(MsgBoxEvent::BUTTON_OK);
}
