/*
 * Offers the Facebook login that opens a theme: the layout supplies the controls by name, and the
 * one button hands the player on to MsgBoxLoginPlatform.
 */
#include "modules/lobby/account/MsgBoxUnlockMiniGame.h"

#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "ui/controls/Button.h"
#include "utils/OnlyOne.h"

MsgBoxUnlockMiniGame::MsgBoxUnlockMiniGame() : MsgBoxBase("ui/huds/1280x720/MsgBoxUnlockMiniGame.xml") {}

MsgBoxUnlockMiniGame* MsgBoxUnlockMiniGame::getInstance() { return onlyOne<MsgBoxUnlockMiniGame>(); }

bool MsgBoxUnlockMiniGame::postAttachedFromXml() {
    bind(m_PanelContent, "m_PanelContent");
    bind(m_BtnLoginWithFacebook, "m_BtnLoginWithFacebook");
    onClick(m_BtnLoginWithFacebook, &MsgBoxUnlockMiniGame::onLoginWithFacebook);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxUnlockMiniGame::onLoginWithFacebook() {
    // FROM_UNLOCK_BOX tells the binding which box it was started from.
    closeWith(MsgBoxEvent::BUTTON_OK);
    MsgBoxLoginPlatform::getInstance()->connectFacebook(IBindHandler::FROM_UNLOCK_BOX);
}
