/*
 * Offers a player without credits the choice to stay in the match or go back to the lobby. setupUi
 * writes the current place and the time left; updateTime can be called alone to refresh the clock,
 * as the box runs no timer itself.
 */
#include "modules/msg_box/pvp/MsgBoxPvpOutOfCoins.h"

#include "modules/pvp/HandlerPvp.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxPvpOutOfCoins* MsgBoxPvpOutOfCoins::getInstance() { return onlyOne<MsgBoxPvpOutOfCoins>(); }

bool MsgBoxPvpOutOfCoins::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_Lbl_Rank, "m_PanelCont/m_Lbl_Rank");
    bind(m_Lbl_Remain, "m_PanelCont/m_PanelReward/m_Panel1/m_Lbl_Remain");
    bindButton("m_PanelCont/m_BtnStay", &MsgBoxPvpOutOfCoins::onStay);
    bindButton("m_PanelCont/m_BtnBackToLobby", &MsgBoxPvpOutOfCoins::onBackToLobby);
    return true;
}

void MsgBoxPvpOutOfCoins::setupUi() {
    updateTime();
    setTextIfPresent(m_Lbl_Rank, std::to_string(HandlerPvp::getInstance()->getSelfPlace()));
}

void MsgBoxPvpOutOfCoins::updateTime() {
    const int seconds = HandlerPvp::getInstance()->getRemainSeconds();
    // Whole minutes, then the remainder: 125 seconds give 2 and 5, shown as "02:05".
    setTextIfPresent(m_Lbl_Remain, formatTranslated("%02d:%02d", seconds / 60, seconds % 60));
}

void MsgBoxPvpOutOfCoins::onBackToLobby() {
    close();
    HandlerPvp::getInstance()->leavePvpRoom(true);
}
