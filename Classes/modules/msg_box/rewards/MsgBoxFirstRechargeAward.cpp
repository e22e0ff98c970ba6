/*
 * Presents the first purchase gift and leads either to the shop or to collecting it. HandlerMise
 * supplies the awards and tells whether the gift can be received, and its CHARGE_GIFT_INIT event
 * refreshes the buttons while the box lives. setupUi writes straight to the labels, so the layout
 * must be attached before it is called.
 */
#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"

#include "modules/item/HandlerItem.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/AmountText.h"
#include "modules/sound/SoundMgr.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxFirstRechargeAward* MsgBoxFirstRechargeAward::getInstance() { return onlyOne<MsgBoxFirstRechargeAward>(); }

bool MsgBoxFirstRechargeAward::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbCoins, "m_PanelCont/m_PanelCoin/m_Panel1/m_LbCoins");
    bind(m_LbBoosts, "m_PanelCont/m_PanelBoosts/m_Panel1/m_LbBoosts");
    m_BtnGetCoinsNow = bindButton("m_PanelCont/m_BtnGetCoinsNow", &MsgBoxFirstRechargeAward::onGetCoins);
    m_BtnCollectRewards = bindButton("m_PanelCont/m_BtnCollectRewards", &MsgBoxFirstRechargeAward::onCollect);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::CHARGE_GIFT_INIT, this,
                                              &MsgBoxFirstRechargeAward::updateButtons);
    // Sets the buttons from the present state at once, without waiting for the next event.
    updateButtons();
    return true;
}

void MsgBoxFirstRechargeAward::terminate() {
    // Done before the base ends the box, so that no event reaches updateButtons while the controls
    // are being taken down.
    HandlerMise::getInstance()->unregisterEvent(this);
    MsgBoxBase::terminate();
}

void MsgBoxFirstRechargeAward::updateButtons() {
    const bool canCollect = HandlerMise::getInstance()->getFirstRechargeGiftReceiveState();
    // One state drives both buttons, so the player sees either collect or get coins, never the two
    // together.
    if (m_BtnCollectRewards) m_BtnCollectRewards->setVisible(canCollect);
    if (m_BtnGetCoinsNow) m_BtnGetCoinsNow->setVisible(!canCollect);
}

void MsgBoxFirstRechargeAward::setupUi() {
    const auto* items = HandlerItem::getInstance();
    for (const auto& award : HandlerMise::getInstance()->getFirstRechargeAward()) {
        // Only coins and multiplier boosts have a label. Awards of other types are passed over,
        // and a label whose type is not in the list keeps its text.
        const int type = items->getItemType(award.itemId);
        if (type == ItemConfig::IT_COINS) {
            // The award counts units, and the item param says what one is worth: 5 units with a
            // param of 1000 make 5000 coins.
            m_LbCoins->setText(AmountText::twoDecimals(AmountText::times(award.amount, items->getItemParam(type))));
        } else if (type == ItemConfig::IT_MULTIPLIER_BOOST) {
            m_LbBoosts->setText(formatText("%d FREE", award.amount));
        }
    }
}

void MsgBoxFirstRechargeAward::onShow() {
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_OPEN_FIRST_RECHARGE_MSGBOX);
}

// Goes to the default music rather than back to what played before.
void MsgBoxFirstRechargeAward::onClose() { SoundMgr::getInstance()->playDefaultBgm(); }

void MsgBoxFirstRechargeAward::onGetCoins() {
    close();
    PanelMall::getInstance()->openRechargeCoinPage();
}

// The box closes before the request is sent, so it does not wait for the answer or show it.
void MsgBoxFirstRechargeAward::onCollect() {
    close();
    HandlerMise::getInstance()->requestReceiveFirstRechargeAward();
}
