#include "modules/msg_box/promotions/MsgBoxOrvPromotion.h"

#include "messages/HostMessages.h"
#include "platform/ISystemUtil.h"
#include "ui/controls/ToggleButton.h"
#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"

MsgBoxOrvPromotion* MsgBoxOrvPromotion::getInstance() { return onlyOne<MsgBoxOrvPromotion>(); }

void MsgBoxOrvPromotion::terminate() {
    m_wasShown = false;
    m_poster.release();
    MsgBoxBase::terminate();
}

bool MsgBoxOrvPromotion::postAttachedFromXml() {
    bind(m_PanelPoster, "m_PanelPoster");
    bind(m_PicPoster, "m_PanelPoster/m_PicPoster");
    bind(m_PicLoading, "m_PanelPoster/m_PicLoading");
    bind(m_Tgb_NotShowNextTime_poster, "m_PanelPoster/m_Tgb_NotShowNextTime_poster");
    bind(m_PanelCommon, "m_PanelCommon");
    bind(m_LblTitle, "m_PanelCommon/m_LblTitle");
    bind(m_LblMessage, "m_PanelCommon/m_LblMessage");
    bind(m_Tgb_NotShowNextTime_common, "m_PanelCommon/m_Tgb_NotShowNextTime_common");
    bindButton("m_PanelPoster/m_BtnPosterDown", &MsgBoxOrvPromotion::onDownload);
    bindButton("m_PanelCommon/m_BtnCommonDown", &MsgBoxOrvPromotion::onDownload);
    bindButton("m_PanelCommon/m_BtnCloseCommon", MsgBoxEvent::BUTTON_CLOSE, STAYS);
    for (ToggleButton* toggle : {m_Tgb_NotShowNextTime_poster, m_Tgb_NotShowNextTime_common}) {
        if (toggle) toggle->setChecked(false, false);
    }
    m_poster.attach(m_PicPoster, m_PicLoading);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxOrvPromotion::setupUi(const std::string& title, const std::string& content, const std::string& img,
                                 const std::string& /*points*/, const std::string& /*pointName*/,
                                 const std::string& /*targetAppSign*/, const std::string& clickUrl) {
    const bool isPoster = !img.empty();
    m_wasShown = true;
    m_clickUrl = clickUrl;
    showIfPresent(m_PanelPoster, isPoster);
    showIfPresent(m_BtnClose, isPoster);
    showIfPresent(m_PanelCommon, !isPoster);
    setTextIfPresent(m_LblTitle, title);
    setTextIfPresent(m_LblMessage, content);
    m_poster.load(img, img);
}

bool MsgBoxOrvPromotion::isNotShowNetxtTime() const {
    const auto isSet = [](const ToggleButton* toggle) { return toggle && toggle->isChecked(); };
    return isSet(m_Tgb_NotShowNextTime_poster) || isSet(m_Tgb_NotShowNextTime_common);
}

void MsgBoxOrvPromotion::onDownload() {
    notifyEvent(BUTTON_DOWNLOAD);
    MsgStartActivity activity;
    activity.url = m_clickUrl;
    ISystemUtil::getInstance()->sendLocalMessage(&activity);
}
