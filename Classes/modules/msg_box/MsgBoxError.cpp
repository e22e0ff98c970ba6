#include "modules/msg_box/MsgBoxError.h"

#include "modules/msg_box/LiveSupport.h"
#include "ui/controls/Button.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

std::string MsgBoxError::STR_OK;

MsgBoxError::MsgBoxError() : MsgBoxBase("ui/huds/1280x720/MsgBoxError.xml") { STR_OK = locateGetTranslation("OK"); }

MsgBoxError* MsgBoxError::getInstance() { return onlyOne<MsgBoxError>(); }

bool MsgBoxError::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LblTitle, "m_LblTitle");
    bind(m_PanelContent, "m_PanelContent");
    bind(m_LbErrorId, "m_PanelContent/m_LbErrorId");
    bind(m_LbErrorDes, "m_PanelContent/m_LbErrorDes");
    bind(m_BtnLiveSupport, "m_BtnLiveSupport");
    bind(m_BtnOk, "m_BtnOk");
    onClick(m_BtnLiveSupport, &MsgBoxError::onLiveSupport);
    onClick(m_BtnOk, &MsgBoxError::onOk);
    return true;
}

void MsgBoxError::setupUi(const std::string& title, const std::string& errorId, const std::string& description,
                          const std::string& okText) {
    m_LblTitle->setText(title);
    m_LbErrorId->setVisible(!errorId.empty());
    m_LbErrorId->setText(errorId);
    m_LbErrorDes->setText(description);
    m_BtnOk->setText(okText);
}

void MsgBoxError::onOk() {
    close();
    notifyEvent(MsgBoxEvent::BUTTON_OK);
}

void MsgBoxError::onLiveSupport() { openLiveSupportPage(); }
