/*
 * Shows a win of the board and the formula behind it. The labels are bound as the layout is
 * attached, and setupUi leaves both the sum and the wording to showMultipliedBet.
 */
#include "modules/msg_box/rewards/MsgboxMetagameAward.h"

#include "modules/msg_box/rewards/MultipliedBet.h"
#include "utils/OnlyOne.h"

MsgboxMetagameAward* MsgboxMetagameAward::getInstance() { return onlyOne<MsgboxMetagameAward>(); }

bool MsgboxMetagameAward::postAttachedFromXml() {
    bind(m_LbAwardCoins, "m_PanelCont/m_LbAwardCoins");
    bind(m_LbFormulas, "m_PanelCont/m_LbFormulas");
    bindButton("m_PanelCont/m_BtnOk", MsgBoxEvent::BUTTON_OK);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgboxMetagameAward::setupUi(int multiplier, int64_t bet) {
    showMultipliedBet(m_LbAwardCoins, m_LbFormulas, multiplier, bet);
}
