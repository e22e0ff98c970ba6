#include "modules/msg_box/promotions/PanelQvaPromotion.h"

#include "messages/HostMessages.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/StringUtil.h"

namespace {

const bool registered = registerWindow<PanelQvaPromotion, PanelParser>("PanelQvaPromotion");

// Only "%s" means something here: a link has percent signs of its own.
std::string fillLink(std::string link, std::initializer_list<std::string> values) {
    size_t place = 0;
    for (const std::string& value : values) {
        place = link.find("%s", place);
        if (place == std::string::npos) break;
        const std::string encoded = StringUtil::encodeUrlString(value);
        link.replace(place, 2, encoded);
        place += encoded.size();
    }
    return link;
}

}  // namespace

bool PanelQvaPromotion::postAttachedFromXml() {
    bind(m_LbGameName, "m_LbGameName");
    bind(m_PicGameLogo, "m_PicGameLogo");
    bind(m_PicTip, "m_PicTip");
    bind(m_PicLoading, "m_PicLoading");
    bind(m_LbAwardDes, "m_LbAwardDes");
    bind(m_BtnDownload, "m_BtnDownload");
    bind(m_btnPlay, "m_btnPlay");
    onClick(m_BtnDownload, &PanelQvaPromotion::onDownloadBtnClicked);
    onClick(m_btnPlay, &PanelQvaPromotion::onPlayBtnClicked);
    showIfPresent(m_PicTip, false);
    showIfPresent(m_BtnDownload, false);
    showIfPresent(m_btnPlay, false);
    m_logo.attach(m_PicGameLogo, m_PicLoading);
    m_logo.registerEvent(DownloadedPicture::PICTURE_SHOWN, this, &PanelQvaPromotion::onLogoShown);
    return SoundPanel::postAttachedFromXml();
}

void PanelQvaPromotion::setPromotion(const std::string& name, const std::string& logoUrl,
                                     const std::string& description, const std::string& downloadUrl, bool installed,
                                     const std::string& packageName, bool awarded) {
    m_downloadUrl = downloadUrl;
    m_packageName = packageName;
    setTextIfPresent(m_LbGameName, name);
    setTextIfPresent(m_LbAwardDes, awarded ? "" : description);
    showIfPresent(m_PicTip, false);
    updateAppInstalledState(installed);
    m_logo.load(logoUrl, logoUrl);
}

void PanelQvaPromotion::updateAppInstalledState(bool installed) {
    if (installed) setTextIfPresent(m_LbAwardDes, "");
    showIfPresent(m_BtnDownload, !installed);
    showIfPresent(m_btnPlay, installed);
}

void PanelQvaPromotion::onLogoShown() { showIfPresent(m_PicTip, true); }

void PanelQvaPromotion::onDownloadBtnClicked() {
    auto* system = ISystemUtil::getInstance();
    MsgStartActivity activity;
    activity.url =
        fillLink(m_downloadUrl, {system->getLocalMacAddress(), system->getAndroidId(), system->getDeviceId()});
    LogUtil::getInstance()->debug("PanelQvaPromotion::onDownloadBtnClicked url = %s", m_downloadUrl.c_str());
    dispatchEvent(PanelQvaPromotionEvent(PanelQvaPromotionEvent::DOWN_APK));
    system->sendLocalMessage(&activity);
}

void PanelQvaPromotion::onPlayBtnClicked() {
    MsgOpenTheApplication application;
    application.appSign = m_packageName;
    dispatchEvent(PanelQvaPromotionEvent(PanelQvaPromotionEvent::PLAY_GAME));
    ISystemUtil::getInstance()->sendLocalMessage(&application);
}
