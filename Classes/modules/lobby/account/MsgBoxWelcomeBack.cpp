/*
 * Tells a guest that the chosen platform already has an account, with its level and number of
 * unlocked themes, and lets him sign in to it or go on as he is.
 */
#include "modules/lobby/account/MsgBoxWelcomeBack.h"

#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxWelcomeBack* MsgBoxWelcomeBack::getInstance() { return onlyOne<MsgBoxWelcomeBack>(); }

bool MsgBoxWelcomeBack::postAttachedFromXml() {
    bind(m_LbMsgDes, "m_LbMsgDes");
    bind(m_LbLv, "m_LbLv");
    bind(m_LbUnlockedNum, "m_LbUnlockedNum");
    // Answers with BUTTON_SIGN_IN, the one value that makes PanelChooseLogin::onWelcomeBack
    // restart the game.
    bindButton("m_BtnSignInNow", BUTTON_SIGN_IN);
    bindButton("m_BtnPlayAsGuest", &MsgBoxWelcomeBack::onPlayAsGuest);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxWelcomeBack::setupUi(const std::string& platformName, uint32_t level, uint32_t unlockedThemes) {
    setTextIfPresent(m_LbMsgDes, formatTranslated("A %s account is already linked to this account.", platformName));
    setTextIfPresent(m_LbLv, std::to_string(level));
    setTextIfPresent(m_LbUnlockedNum, std::to_string(unlockedThemes));
}
