/*
 * Shows a bonus game's win as a plain total, with no formula and no music of its own. The caller
 * passes the finished amount, as nothing is multiplied here.
 */
#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"

#include "modules/msg_box/AmountText.h"
#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"

MsgBoxBonusGameAward2* MsgBoxBonusGameAward2::getInstance() { return onlyOne<MsgBoxBonusGameAward2>(); }

bool MsgBoxBonusGameAward2::postAttachedFromXml() {
    bind(m_LbTotalBonusCoins, "m_PanelContent/m_LbTotalBonusCoins");
    bindButton("m_BtnOk", BUTTON_COLLECT);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxBonusGameAward2::setupUi(int64_t total) {
    setTextIfPresent(m_LbTotalBonusCoins, AmountText::twoDecimals(total));
}
