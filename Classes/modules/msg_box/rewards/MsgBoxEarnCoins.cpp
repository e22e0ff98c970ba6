/*
 * Shows a title and an amount of earned coins, with the win music playing from show to close.
 * Pressing the button reports the collect code but does not close the box.
 */
#include "modules/msg_box/rewards/MsgBoxEarnCoins.h"

#include "modules/msg_box/AmountText.h"
#include "modules/sound/SoundMgr.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxEarnCoins* MsgBoxEarnCoins::getInstance() { return onlyOne<MsgBoxEarnCoins>(); }

bool MsgBoxEarnCoins::postAttachedFromXml() {
    bind(m_LbTitle, "m_PanelContent/m_LbTitle");
    bind(m_LbCoins, "m_PanelContent/m_LbCoins");
    // STAYS leaves the box open after the press, so whoever receives the code has to close it.
    bindButton("m_BtnOk", BUTTON_COLLECT, STAYS);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxEarnCoins::setupUi(const std::string& title, int64_t coins) {
    setTextIfPresent(m_LbTitle, title);
    setTextIfPresent(m_LbCoins, formatText("%s coins", AmountText::twoDecimals(coins)));
}

void MsgBoxEarnCoins::onShow() { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY); }
void MsgBoxEarnCoins::onClose() { SoundMgr::getInstance()->restoreBgm(); }
