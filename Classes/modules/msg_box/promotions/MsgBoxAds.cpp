#include "modules/msg_box/promotions/MsgBoxAds.h"

#include "modules/game_setting/GameSettingMgr.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/TimeUtil.h"

MsgBoxAds* MsgBoxAds::getInstance() { return onlyOne<MsgBoxAds>(); }

void MsgBoxAds::terminate() {
    m_isFilled = false;
    MsgBoxBase::terminate();
    m_LblTitle = m_LblContent = m_BtnClaim = nullptr;
}

bool MsgBoxAds::postAttachedFromXml() {
    bind(m_LblTitle, "m_PanelContent/m_LblTitle");
    if (bind(m_LblContent, "m_PanelContent/m_LblContent")) {
        m_LblContent->setLabelState(Label::LABEL_STATE_TOP, true);
        m_LblContent->setLabelState(Label::LABEL_STATE_MIDDLE | Label::LABEL_STATE_BOTTOM, false);
    }
    m_BtnClaim = bindButton("m_PanelContent/m_BtnClaim", &MsgBoxAds::onClaim);
    if (m_BtnClaim) m_layoutCaption = m_BtnClaim->getText();
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxAds::setupUi(const std::string& title, const std::string& content, int action, const std::string& siteUrl,
                        const std::string& appUrl, const std::string& extra) {
    using enum PromotedPlace::KIND;
    const auto kind =
        PromotedPlace::ofAction(action, {NOWHERE, COIN_PAGE, STORE_PAGE, NEWS_PAGE, SITE, NOWHERE, THEME, CASH_PAGE});
    m_place = {kind, siteUrl, appUrl, extra};
    m_isFilled = true;
    setTextIfPresent(m_LblTitle, title);
    setTextIfPresent(m_LblContent, content);
    showIfPresent(m_BtnClaim, action != 0);
    const bool hasCaption = action >= 1 && action <= 7;
    setTextIfPresent(m_BtnClaim, hasCaption ? locateGetTranslation(action == 1 ? "CLAIM" : "OK") : m_layoutCaption);
}

void MsgBoxAds::onShow() {
    GameSettingMgr::getInstance()->setInt64(GameSettingMgrEvent::SETTING_LAST_ADS_TIME, TimeUtil::getLocalTimeOfDay());
}

bool MsgBoxAds::isChangeDay() const {
    return GameSettingMgr::getInstance()->getInt64(GameSettingMgrEvent::SETTING_LAST_ADS_TIME) !=
           TimeUtil::getLocalTimeOfDay();
}

void MsgBoxAds::onClaim() {
    close();
    m_place.open();
    notifyEvent(BUTTON_CLAIM);
}
