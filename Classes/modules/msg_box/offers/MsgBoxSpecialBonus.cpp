#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"

#include "modules/msg_box/AmountText.h"
#include "ui/controls/Picture.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxSpecialBonus* MsgBoxSpecialBonus::getInstance() { return onlyOne<MsgBoxSpecialBonus>(); }

// The countdown fills it whether it is built or not.
void MsgBoxSpecialBonus::terminate() {
    MsgBoxBase::terminate();
    m_LblTime = m_LblPoint = m_LblForOnly = m_LblPrice = m_BtnGetCoinsNow = nullptr;
}

bool MsgBoxSpecialBonus::postAttachedFromXml() {
    bind(m_LblTime, "m_PanelCont/m_Panel1/m_LblTime");
    if (bind(m_LblPoint, "m_PanelCont/m_LblPoint")) m_coinsFormat = m_LblPoint->getText();
    bind(m_LblForOnly, "m_PanelCont/m_LblForOnly");
    bind(m_LblPrice, "m_PanelCont/m_LblPrice");
    bind(m_PicLoading, "m_PicLoading");
    m_BtnGetCoinsNow = bindButton("m_PanelCont/m_BtnGetCoinsNow", BUTTON_BUY, CLOSES_AFTER);
    return MsgBoxBase::postAttachedFromXml();
}

void MsgBoxSpecialBonus::setupUi(const std::string& timeLeft, const std::string& product, int64_t coins, float price) {
    m_product = product;
    setTextIfPresent(m_LblTime, timeLeft);
    setTextIfPresent(m_LblPoint, formatLoaded(m_coinsFormat, "%s Coins", AmountText::billions(coins)));
    setTextIfPresent(m_LblPrice, formatTranslated("$%0.2f", price));
    for (Label* label : {m_LblPoint, m_LblForOnly, m_LblPrice}) showIfPresent(label, coins > 0);
}

void MsgBoxSpecialBonus::onShow() {
    enableIfPresent(m_BtnGetCoinsNow, false);
    m_waitingIcon.start(m_PicLoading);
}

void MsgBoxSpecialBonus::removeLoadingAct() {
    enableIfPresent(m_BtnGetCoinsNow, !m_product.empty());
    m_waitingIcon.stop();
}
