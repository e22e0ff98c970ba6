#include "modules/msg_box/rewards/MsgBoxBonusGameAward2.h"

#include "ui/controls/Button.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/OnlyOne.h"

namespace {

constexpr uint32_t BUTTON_AWARD_OK = 6;

}  // namespace

MsgBoxBonusGameAward2* MsgBoxBonusGameAward2::getInstance() { return onlyOne<MsgBoxBonusGameAward2>(); }

bool MsgBoxBonusGameAward2::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbTotalBonusCoins, "m_PanelContent/m_LbTotalBonusCoins");
    bind(m_BtnOk, "m_BtnOk");
    onClick(m_BtnOk, &MsgBoxBonusGameAward2::onOk);
    return true;
}

void MsgBoxBonusGameAward2::setupUi(int64_t total) {
    m_LbTotalBonusCoins->setText(CoinsUtil::formatMoney(total, 2, 2, 0, true, false, 2));
}

bool MsgBoxBonusGameAward2::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    onOk();
    return true;
}

void MsgBoxBonusGameAward2::onOk() {
    close();
    notifyEvent(BUTTON_AWARD_OK);
}
