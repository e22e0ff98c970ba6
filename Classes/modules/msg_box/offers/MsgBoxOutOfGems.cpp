#include "modules/msg_box/offers/MsgBoxOutOfGems.h"

#include "modules/msg_box/AmountText.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxOutOfGems* MsgBoxOutOfGems::getInstance() { return onlyOne<MsgBoxOutOfGems>(); }

bool MsgBoxOutOfGems::postAttachedFromXml() {
    bind(m_LbResetDes, "m_PanelCont/m_PanelReward/m_PanelResetDes/m_LbResetDes");
    bindButton("m_BtnBuy", BUTTON_BUY);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxOutOfGems::updateUi(int gems) {
    setTextIfPresent(m_LbResetDes, formatTranslated("You need %s Gems to reset.", AmountText::plain(gems)));
}
