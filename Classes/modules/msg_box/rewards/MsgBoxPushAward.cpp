/*
 * Shows the coins of a push reward and claims that reward when the box closes. setUi keeps the
 * reward it is given, and onClose sends its type, value and coins to HandlerMise, so setUi has to
 * come before the box closes.
 */
#include "modules/msg_box/rewards/MsgBoxPushAward.h"

#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/AmountText.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxPushAward* MsgBoxPushAward::getInstance() { return onlyOne<MsgBoxPushAward>(); }

bool MsgBoxPushAward::postAttachedFromXml() {
    bind(m_LbAwardDes, "m_LbAwardDes");
    bindButton("m_BtnCollect", MsgBoxEvent::BUTTON_CLOSE);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxPushAward::setUi(int64_t coins) { setUi(coins, HandlerMise::getInstance()->getPushRewardInfo()); }

void MsgBoxPushAward::setUi(int64_t coins, const MsgNotifyPushRewardInfo& reward) {
    // The claim is made from this copy; the coins are for the text alone.
    m_reward = reward;
    setTextIfPresent(m_LbAwardDes, formatTranslated("You got %s Coins!", AmountText::twoDecimals(coins)));
}

void MsgBoxPushAward::onClose() {
    HandlerMise::getInstance()->givePushReward(m_reward.rewardType, m_reward.rewardValue, m_reward.rewardCoins);
}
