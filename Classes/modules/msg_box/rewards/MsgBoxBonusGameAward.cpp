/*
 * Shows a bonus game's win as a rate applied to the bet, and plays the win music while the box is
 * open. showMultipliedBet fills both the total and the formula label from the same two numbers.
 */
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"

#include "modules/msg_box/rewards/MultipliedBet.h"
#include "modules/sound/SoundMgr.h"
#include "utils/OnlyOne.h"

MsgBoxBonusGameAward* MsgBoxBonusGameAward::getInstance() { return onlyOne<MsgBoxBonusGameAward>(); }

bool MsgBoxBonusGameAward::postAttachedFromXml() {
    bind(m_LbTotalBonusCoins, "m_PanelContent/m_LbTotalBonusCoins");
    bind(m_LbBonusFormula, "m_PanelContent/m_LbBonusFormula");
    bindButton("m_BtnOk", BUTTON_COLLECT);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxBonusGameAward::setupUi(int rate, int64_t bet) {
    showMultipliedBet(m_LbTotalBonusCoins, m_LbBonusFormula, rate, bet);
}

void MsgBoxBonusGameAward::onShow() { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY); }
// Pairs with onShow: the special music started there must end however the box is closed.
void MsgBoxBonusGameAward::onClose() { SoundMgr::getInstance()->restoreBgm(); }
