/*
 * Shows one purchase pack as a card: amounts before and after the bonus, price, badge and
 * promotions. setRechargeOrderInfo() comes first, because showPromotions() looks its figures up by
 * the product id stored there.
 */
#include "modules/star/PictureRechargeInfoCard.h"

#include "ui/controls/Button.h"
#include "ui/controls/ToggleButton.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/StringUtil.h"

static const bool registered = registerWindow<PictureRechargeInfoCard, PictureParser>("PictureRechargeInfoCard");

bool PictureRechargeInfoCard::postAttachedFromXml() {
    Button* check = nullptr;
    // The check button holds all the other parts, so without it the card fails to attach.
    if (!bind(check, "m_BtnCheck")) return false;
    bind(m_TB, "m_BtnCheck/m_TB");
    bind(m_MoneyIcon, "m_BtnCheck/m_MoneyIcon");
    bind(m_LbCoins, "m_BtnCheck/m_LbCoins");
    bind(m_LbPercent, "m_BtnCheck/m_Panel1/m_LbPercent");
    bind(m_LbCoinsFinal, "m_BtnCheck/m_LbCoinsFinal");
    bind(m_LbBuff, "m_BtnCheck/m_PanelBuff/m_LbBuff");
    bind(m_PanelFreeCash, "m_BtnCheck/m_PanelFreeCash");
    bind(m_LblFreeCash, "m_BtnCheck/m_PanelFreeCash/m_LblFreeCash");
    bind(m_LbMoney, "m_BtnCheck/m_PanelRightMost/m_LbMoney");
    bind(m_PicNew, "m_BtnCheck/m_PanelRightMost/m_PicNew");
    // The x of the layout is remembered as the base for setRightMostPartOffset().
    if (bind(m_PanelRightMost, "m_BtnCheck/m_PanelRightMost")) m_rightMostX = m_PanelRightMost->getPosition().x;
    onClick(check, &PictureRechargeInfoCard::onCheck);
    return true;
}

void PictureRechargeInfoCard::setRechargeOrderInfo(const HandlerRecharge::RECHARGE_ORDER_INFO_tag& pack,
                                                   const std::string& packType) {
    m_productId = pack.productId;
    m_creditRate = pack.creditRate;
    const bool isCoins = packType == HandlerRecharge::PC_TYPE_COIN;
    if (isCoins || packType == HandlerRecharge::PC_TYPE_CASH) {
        // Coin amounts come with two implied decimals, cash with none: 50000 stands for 500 coins,
        // but for 50000 in cash.
        const int impliedDecimals = isCoins ? 2 : 0;
        setTextIfPresent(m_LbCoins, CoinsUtil::formatMoney(pack.getBaseAmount(), impliedDecimals, 0));
        setTextIfPresent(m_LbCoinsFinal, CoinsUtil::formatMoney(pack.getTotalAmount(), impliedDecimals, 0));
        if (m_MoneyIcon) m_MoneyIcon->setPieceInfo(isCoins ? "slots_lobby_gold_icon3" : "slots_shop_icon08");
    }
    const std::string bonus = pack.getBonusText();
    setTextIfPresent(m_LbPercent, bonus.empty() ? "-" : bonus);
    setTextIfPresent(m_LbMoney, formatTranslated("$%0.2f", pack.price));
    // Starts at 0, outside the range of 2 to 4 that shows the badge.
    int flag = 0;
    StringUtil::str2int(flag, pack.flag);
    showIfPresent(m_PicNew, flag >= 2 && flag <= 4);
}

void PictureRechargeInfoCard::showPromotions() {
    const auto* recharge = HandlerRecharge::getInstance();
    const int64_t minutes = recharge->getPromotion2xBuffMinute(m_productId);
    setTextIfPresent(m_LbBuff,
                     minutes >= 60 ? formatTranslated("%dh", minutes / 60) : formatTranslated("%dm", minutes));
    const int64_t gems = recharge->getPromotionFreeCash(m_productId);
    // The panel is hidden when the promotion brings no gems.
    showIfPresent(m_PanelFreeCash, gems > 0);
    setTextIfPresent(m_LblFreeCash, CoinsUtil::formatMoney(gems, 0));
}

void PictureRechargeInfoCard::setChecked(bool checked) {
    if (m_TB) m_TB->setChecked(checked, false);
}

void PictureRechargeInfoCard::setRightMostPartOffset(float dx) {
    // Counted from the layout's x, not the current one, so calls don't add up: from 300, an offset
    // of 20 and then one of 10 end at 310.
    if (m_PanelRightMost) m_PanelRightMost->setPosition(m_rightMostX + dx, m_PanelRightMost->getPosition().y);
}
