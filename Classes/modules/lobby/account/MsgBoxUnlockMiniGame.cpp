#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"

#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/role/HandlerRole.h"
#include "ui/controls/Button.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxUnlockMiniGame::MsgBoxUnlockMiniGame() : MsgBoxBase("ui/huds/1280x720/MsgBoxUnlockMiniGame.xml") {}

MsgBoxUnlockMiniGame* MsgBoxUnlockMiniGame::getInstance() { return onlyOne<MsgBoxUnlockMiniGame>(); }

bool MsgBoxUnlockMiniGame::postAttachedFromXml() {
    bind(m_PanelContent, "m_PanelContent");
    bind(m_BtnLoginWithFacebook, "m_BtnLoginWithFacebook");
    onClick(m_BtnLoginWithFacebook, &MsgBoxUnlockMiniGame::onLoginWithFacebook);
    return MsgBoxBase::postAttachedFromXml();
}

// A guest keeps what he has; anybody else changes the account.
void MsgBoxUnlockMiniGame::onLoginWithFacebook() {
    close();
    notifyEvent(MsgBoxEvent::BUTTON_OK);
    bool isAsked = false;
    if (HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_GUEST) {
        isAsked = HandlerBind::getInstance()->startBind(LOGIN_PLATFORM_FACEBOOK, IBindHandler::FROM_UNLOCK_BOX, false);
    } else {
        auto* box = MsgBoxLoginPlatform::getInstance();
        box->setupUi(MsgBoxLoginPlatform::MODE_SWITCH_ACCOUNT, LOGIN_PLATFORM_FACEBOOK);
        isAsked = box->show();
    }
    if (isAsked) return;
    MsgBoxCommon::getInstance()->showNotice(
        locateGetTranslation("The account can't be changed at the moment. Please try again later."));
}
