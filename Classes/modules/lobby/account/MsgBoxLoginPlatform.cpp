#include "modules/lobby/account/MsgBoxLoginPlatform.h"

#include "app/ReelHarbor.h"
#include "messages/HostMessages.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/scene/Whereabouts.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "ui/controls/Button.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxLoginPlatform::MsgBoxLoginPlatform() : MsgBoxBase("ui/huds/1280x720/MsgBoxLoginPlatform.xml") {}

MsgBoxLoginPlatform* MsgBoxLoginPlatform::getInstance() { return onlyOne<MsgBoxLoginPlatform>(); }

bool MsgBoxLoginPlatform::postAttachedFromXml() {
    using Box = MsgBoxLoginPlatform;
    const auto bindButton = [this](const std::string& id, void (Box::*method)()) {
        Button* button = nullptr;
        bind(button, "m_PanelNotLoginFromGuest/" + id);
        onClick(button, method);
    };
    bindButton("m_BtnNotGestFacebookLogin", &Box::onPlatform<LOGIN_PLATFORM_FACEBOOK, 6>);
    bindButton("m_BtnNotGuestOrvSignIn", &Box::onPlatform<LOGIN_PLATFORM_ORV, 8>);
    bindButton("m_BtnNotGuestGoogle", &Box::onPlatform<LOGIN_PLATFORM_GOOGLE, 9>);
    bindButton("m_BtnNotGuestYahoo", &Box::onPlatform<LOGIN_PLATFORM_YAHOO, 10>);
    bindButton("m_BtnNotGuestMsn", &Box::onPlatform<LOGIN_PLATFORM_MSN, 11>);
    bindButton("m_BtnNotGuestTwitter", &Box::onPlatform<LOGIN_PLATFORM_TWITTER, 12>);
    bindButton("m_BtnLiveSupport", &Box::onLiveSupport);
    return MsgBoxBase::postAttachedFromXml();
}

// A game that is running behind the box has to start over, or what belongs to its account would stay.
void MsgBoxLoginPlatform::requestUpgrade(LOGIN_PLATFORM platform) {
    if (!Whereabouts::getInstance()->hasRole()) {
        HandlerLogin::getInstance()->requestPlatformLogin(platform, false);
    } else {
        ReelHarbor::restartGame(platform, false);
    }
}

void MsgBoxLoginPlatform::onLiveSupport() {
    MsgStartActivity page;
    page.url = formatLoaded(Config::get().LIVE_SUPPORT_URL, "%s", Config::get().gameId);
    ISystemUtil::getInstance()->sendLocalMessage(&page);
}
