#include "modules/lobby/account/MsgBoxLoginPlatform.h"

#include "app/ReelHarbor.h"
#include "custom_controls/BgColorList.h"
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/HandlerRegister.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/msg_box/LiveSupport.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/Whereabouts.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

constexpr uint32_t CODE_SIGN_UP = 6;
const std::map<LOGIN_PLATFORM, uint32_t> CODES_OF_PLATFORMS = {
    {LOGIN_PLATFORM_FACEBOOK, 6}, {LOGIN_PLATFORM_ORV, 8},  {LOGIN_PLATFORM_GOOGLE, 9},
    {LOGIN_PLATFORM_YAHOO, 10},   {LOGIN_PLATFORM_MSN, 11}, {LOGIN_PLATFORM_TWITTER, 12},
};

void showFailure(const std::string& text, const char* title) {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(text, locateGetTranslation(title), MsgBoxCommon::FLAG_OK);
    box->show();
}

}  // namespace

MsgBoxLoginPlatform::MsgBoxLoginPlatform() : MsgBoxBase("ui/huds/1280x720/MsgBoxLoginPlatform.xml") {}

MsgBoxLoginPlatform* MsgBoxLoginPlatform::getInstance() { return onlyOne<MsgBoxLoginPlatform>(); }

bool MsgBoxLoginPlatform::postAttachedFromXml() {
    bindFacebookPanel();
    bindOtherPlatformsPanel();
    bindNotAGuestPanel();
    showPanel(PANEL_FACEBOOK);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxLoginPlatform::bindFacebookPanel() {
    using Box = MsgBoxLoginPlatform;
    const std::string panel = "m_PanelLoginWithFacebook";
    bind(m_panels[PANEL_FACEBOOK], panel);
    bindButton(panel + "/m_PanelContent/m_BtnFacebookLogin", &Box::onPlatform<LOGIN_PLATFORM_FACEBOOK>);
    bindButton(panel + "/m_PanelContent/m_BtnGotoOtherLogin", &Box::onPanel<PANEL_OTHER_PLATFORMS>);
    bindButton(panel + "/m_BtnClose", &Box::onCloseButton);
}

void MsgBoxLoginPlatform::bindOtherPlatformsPanel() {
    using Box = MsgBoxLoginPlatform;
    const std::string panel = "m_PanelLoginOtherPlatform";
    bind(m_panels[PANEL_OTHER_PLATFORMS], panel);
    bind(m_LblTitle, panel + "/m_LblTitle");
    bind(m_BtnOrvSignIn, panel + "/m_BtnOrvSignIn");
    onClick(m_BtnOrvSignIn, &Box::onPlatform<LOGIN_PLATFORM_ORV>);
    bindButton(panel + "/m_BtnGoogle", &Box::onPlatform<LOGIN_PLATFORM_GOOGLE>);
    bindButton(panel + "/m_BtnYahoo", &Box::onPlatform<LOGIN_PLATFORM_YAHOO>);
    bindButton(panel + "/m_BtnMsn", &Box::onPlatform<LOGIN_PLATFORM_MSN>);
    bindButton(panel + "/m_BtnTwitter", &Box::onPlatform<LOGIN_PLATFORM_TWITTER>);
    bindButton(panel + "/m_BtnOrvSignUp", &Box::onSignUp);
    bindButton(panel + "/m_BtnGotoFbLogin", &Box::onPanel<PANEL_FACEBOOK>);
    bindButton(panel + "/m_BtnClose", &Box::onCloseButton);
}

void MsgBoxLoginPlatform::bindNotAGuestPanel() {
    using Box = MsgBoxLoginPlatform;
    const std::string panel = "m_PanelNotLoginFromGuest";
    bind(m_panels[PANEL_NOT_A_GUEST], panel);
    bindButton(panel + "/m_BtnNotGestFacebookLogin", &Box::onPlatform<LOGIN_PLATFORM_FACEBOOK>);
    bindButton(panel + "/m_BtnNotGuestOrvSignIn", &Box::onPlatform<LOGIN_PLATFORM_ORV>);
    bindButton(panel + "/m_BtnNotGuestGoogle", &Box::onPlatform<LOGIN_PLATFORM_GOOGLE>);
    bindButton(panel + "/m_BtnNotGuestYahoo", &Box::onPlatform<LOGIN_PLATFORM_YAHOO>);
    bindButton(panel + "/m_BtnNotGuestMsn", &Box::onPlatform<LOGIN_PLATFORM_MSN>);
    bindButton(panel + "/m_BtnNotGuestTwitter", &Box::onPlatform<LOGIN_PLATFORM_TWITTER>);
    bindButton(panel + "/m_BtnLiveSupport", &Box::onLiveSupport);

    constexpr float LAYOUT_HEIGHT = 720;
    PictureBg *left = nullptr, *right = nullptr;
    if (!bind(left, panel + "/m_PicBgLeft") || !bind(right, panel + "/m_PicBgRight")) return;
    right->setPieceInfo(left->getPieceInfo());
    right->setFlipXY(true, false);
    const float down = (UiSystem::getInstance()->getDesignScreenSize().height - LAYOUT_HEIGHT) / 2;
    for (PictureBg* half : {left, right}) {
        half->setFinalColor(BgColorList::COLORS[0]);
        half->setPosition(half->getPosition() + Point{0, down});
    }
}

void MsgBoxLoginPlatform::setupUi(MODE mode, LOGIN_PLATFORM /*platform*/) {
    m_mode = mode;
    showIfPresent(m_BtnOrvSignIn, mode != MODE_UPGRADE_ACCOUNT);
    showPanel(mode == MODE_LOGIN ? PANEL_NOT_A_GUEST : PANEL_FACEBOOK);
    if (mode == MODE_LOGIN) return;
    setTextIfPresent(m_LblTitle,
                     locateGetTranslation(mode == MODE_SWITCH_ACCOUNT ? "Switch Account" : "Upgrade account"));
}

void MsgBoxLoginPlatform::offerAnotherAccount() {
    const LOGIN_PLATFORM platform = HandlerRole::getInstance()->getLastLoginPlatform();
    setupUi(platform == LOGIN_PLATFORM_GUEST ? MODE_UPGRADE_ACCOUNT : MODE_SWITCH_ACCOUNT, platform);
    show();
}

void MsgBoxLoginPlatform::showPanel(PANEL_TYPE type) {
    for (const auto& [typeOfPanel, panel] : m_panels) showIfPresent(panel, typeOfPanel == type);
}

// --- Buttons

template <LOGIN_PLATFORM PLATFORM>
void MsgBoxLoginPlatform::onPlatform() {
    closeWith(CODES_OF_PLATFORMS.at(PLATFORM));
    requestUpgrade(PLATFORM);
}

void MsgBoxLoginPlatform::onSignUp() {
    closeWith(CODE_SIGN_UP);
    requestSignUp();
}

void MsgBoxLoginPlatform::onCloseButton() {
    SoundMgr::getInstance()->restoreBgm();
    closeWith(MsgBoxEvent::BUTTON_CLOSE);
}

void MsgBoxLoginPlatform::onLiveSupport() { openLiveSupportPage(); }

// --- What they start

void MsgBoxLoginPlatform::requestUpgrade(LOGIN_PLATFORM platform) {
    if (m_mode == MODE_SWITCH_ACCOUNT) {
        switchAccount(platform);
    } else if (m_mode == MODE_UPGRADE_ACCOUNT) {
        HandlerBind::getInstance()->startBind(platform, IBindHandler::FROM_LOGIN_BOX, false);
    } else if (Whereabouts::getInstance()->hasRole()) {
        ReelHarbor::restartGame(platform, false);  // or what belongs to the last account would stay
    } else {
        HandlerLogin::getInstance()->requestPlatformLogin(platform, false);
    }
}

void MsgBoxLoginPlatform::requestSignUp() {
    if (m_mode == MODE_LOGIN) return HandlerLogin::getInstance()->requestOrvRegister();
    // The address is for the account he has: another one wouldn't have his coins.
    if (m_mode == MODE_UPGRADE_ACCOUNT) return requestUpgrade(LOGIN_PLATFORM_ORV);
    HandlerRegister::getInstance()->startRegister(LOGIN_PLATFORM_ORV, this,
                                                  &MsgBoxLoginPlatform::onPlatformSignUpResult);
}

void MsgBoxLoginPlatform::switchAccount(LOGIN_PLATFORM platform) {
    HandlerPlatformLogin::getInstance()->startLogin(platform, this, &MsgBoxLoginPlatform::onSwitchAccountResult,
                                                    HandlerPlatformLogin::FORCE);
}

void MsgBoxLoginPlatform::connectFacebook(IBindHandler::BIND_FROM from) {
    if (HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_GUEST) {
        HandlerBind::getInstance()->startBind(LOGIN_PLATFORM_FACEBOOK, from, false);
    } else {
        switchAccount(LOGIN_PLATFORM_FACEBOOK);
    }
}

void MsgBoxLoginPlatform::onSwitchAccountResult(HandlerPlatformLoginEvent& event) {
    if (event.result == HandlerPlatformLoginEvent::SUCCESS) return ReelHarbor::restartGame(event.platform, false);
    if (event.result == HandlerPlatformLoginEvent::CANCELLED) return;
    showFailure(formatTranslated("login to %s failed", PlatformUtil::getPlatformName(event.platform)), "Login Failed");
}

void MsgBoxLoginPlatform::onPlatformSignUpResult(HandlerRegisterEvent& event) {
    if (event.result == HandlerPlatformLoginEvent::SUCCESS) return ReelHarbor::restartGame(LOGIN_PLATFORM_ORV, false);
    if (event.result != HandlerPlatformLoginEvent::CANCELLED)
        showFailure(locateGetTranslation("sign up failed"), "Error");
}
