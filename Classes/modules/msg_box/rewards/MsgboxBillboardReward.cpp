/*
 * Shows the text of one or several rewards, worded by the caller, with a title for the total if
 * there are several.
 */
#include "modules/msg_box/rewards/MsgboxBillboardReward.h"

#include "ui/ifPresent.h"
#include "utils/OnlyOne.h"

MsgboxBillboardReward* MsgboxBillboardReward::getInstance() { return onlyOne<MsgboxBillboardReward>(); }

void MsgboxBillboardReward::terminate() {
    MsgBoxBase::terminate();
    // Pooled boxes are of this class too. Without the test, one of them terminating would empty
    // the pool under the others.
    if (this == getInstance()) m_lMsgBox.clear();
}

bool MsgboxBillboardReward::postAttachedFromXml() {
    bind(m_LbMultiRewardTitle, "m_PanelCont/m_LbMultiRewardTitle");
    bind(m_LbReward, "m_PanelCont/m_LbReward");
    bindButton("m_PanelCont/m_BtnCollectNow", BUTTON_COLLECT);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgboxBillboardReward::setupUi(bool multi, const std::string& rewardText, const std::string& totalText) {
    showIfPresent(m_LbMultiRewardTitle, multi);
    if (multi) setTextIfPresent(m_LbMultiRewardTitle, totalText);
    setTextIfPresent(m_LbReward, rewardText);
}
