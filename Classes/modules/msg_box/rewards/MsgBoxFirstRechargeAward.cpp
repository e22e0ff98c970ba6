#include "modules/msg_box/rewards/MsgBoxFirstRechargeAward.h"

#include "modules/item/HandlerItem.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerMise.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

enum ITEM_TYPE { ITEM_BOOST = 1, ITEM_COINS = 2 };

}  // namespace

MsgBoxFirstRechargeAward* MsgBoxFirstRechargeAward::getInstance() { return onlyOne<MsgBoxFirstRechargeAward>(); }

bool MsgBoxFirstRechargeAward::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbCoins, "m_PanelCont/m_PanelCoin/m_Panel1/m_LbCoins");
    bind(m_LbBoosts, "m_PanelCont/m_PanelBoosts/m_Panel1/m_LbBoosts");
    bind(m_BtnGetCoinsNow, "m_PanelCont/m_BtnGetCoinsNow");
    bind(m_BtnCollectRewards, "m_PanelCont/m_BtnCollectRewards");
    onClick(m_BtnGetCoinsNow, &MsgBoxFirstRechargeAward::onGetCoins);
    onClick(m_BtnCollectRewards, &MsgBoxFirstRechargeAward::onCollect);
    HandlerMise::getInstance()->registerEvent(HandlerMiseEvent::CHARGE_GIFT_INIT, this,
                                              &MsgBoxFirstRechargeAward::updateButtons);
    updateButtons();
    return true;
}

void MsgBoxFirstRechargeAward::terminate() {
    HandlerMise::getInstance()->unregisterEvent(this);
    MsgBoxBase::terminate();
}

void MsgBoxFirstRechargeAward::updateButtons() {
    const bool canCollect = HandlerMise::getInstance()->getFirstRechargeGiftReceiveState();
    if (m_BtnCollectRewards) m_BtnCollectRewards->setVisible(canCollect);
    if (m_BtnGetCoinsNow) m_BtnGetCoinsNow->setVisible(!canCollect);
}

void MsgBoxFirstRechargeAward::setupUi() {
    const auto* items = HandlerItem::getInstance();
    for (const auto& award : HandlerMise::getInstance()->getFirstRechargeAward()) {
        const int type = items->getItemType(award.itemId);
        if (type == ITEM_COINS) {
            const int64_t coins = award.amount * items->getItemParam(ITEM_COINS);
            m_LbCoins->setText(CoinsUtil::formatMoney(coins, 2, 2, 0, true, false, 2));
        } else if (type == ITEM_BOOST) {
            m_LbBoosts->setText(formatText("%d FREE", award.amount));
        }
    }
}

void MsgBoxFirstRechargeAward::onShow() {
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_OPEN_FIRST_RECHARGE_MSGBOX);
}

void MsgBoxFirstRechargeAward::onClose() { SoundMgr::getInstance()->playDefaultBgm(); }

void MsgBoxFirstRechargeAward::onGetCoins() {
    close();
    PanelMall::getInstance()->openRechargeCoinPage();
}

void MsgBoxFirstRechargeAward::onCollect() {
    close();
    HandlerMise::getInstance()->requestReceiveFirstRechargeAward();
}
