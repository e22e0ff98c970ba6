/*
 * Sums up a finished run of free spins, with one panel for a win and another for none. The coin
 * and point versions differ only in the unit text and meet in showAward. Labels and panels are
 * used directly, so the layout has to be attached before any of the setup methods is called. The
 * win music starts on show and ends with the button.
 */
#include "modules/msg_box/rewards/MsgBoxFreeSpinsAward.h"

#include "modules/msg_box/AmountText.h"
#include "modules/sound/SoundMgr.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

MsgBoxFreeSpinsAward* MsgBoxFreeSpinsAward::getInstance() { return onlyOne<MsgBoxFreeSpinsAward>(); }

bool MsgBoxFreeSpinsAward::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LblTitle, "m_LblTitle");
    bind(m_PanelAward, "m_PanelAward");
    bind(m_LbFreeTime, "m_PanelAward/m_PanelContent/m_LbFreeTime");
    bind(m_LbFreeSpinBonus, "m_PanelAward/m_PanelContent/m_LbFreeSpinBonus");
    bind(m_LbUnits, "m_PanelAward/m_PanelContent/m_LbUnits");
    bind(m_PanelNoAward, "m_PanelNoAward");
    bind(m_LbNoAwardDes, "m_PanelNoAward/m_LbNoAwardDes");
    bindButton("m_BtnBackToGame", &MsgBoxFreeSpinsAward::onBackToGame);
    return true;
}

void MsgBoxFreeSpinsAward::setupUiFromCoinsFormat(int spins, int64_t total) {
    showAward(spins, total, locateGetTranslation("Coins from"));
}

void MsgBoxFreeSpinsAward::setupUiFromPointsFormat(int spins, int64_t total) {
    showAward(spins, total, locateGetTranslation("Points from"));
}

// Takes the unit already translated; the callers choose "Coins from" or "Points from".
void MsgBoxFreeSpinsAward::showAward(int spins, int64_t total, const std::string& unit) {
    m_LblTitle->setText(locateGetTranslation("Free Spins Completed"));
    m_LbFreeTime->setInt(spins);
    m_LbUnits->setText(unit);
    m_LbFreeSpinBonus->setText(AmountText::twoDecimals(total));
    // Both panels are set in either outcome, since the same box may have shown the other one last
    // time.
    m_PanelAward->setVisible(true);
    m_PanelNoAward->setVisible(false);
}

// The overload without numbers is the one for no win. It replaces the title too, as both outcomes
// share that label.
void MsgBoxFreeSpinsAward::setupUiFromCoinsFormat() {
    m_LblTitle->setText(locateGetTranslation("Do come back and try again!"));
    m_LbNoAwardDes->setText(locateGetTranslation("Unfortunately no wins hace been scored"));
    m_PanelAward->setVisible(false);
    m_PanelNoAward->setVisible(true);
}

void MsgBoxFreeSpinsAward::onShow() { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_WIN_SUMMARY); }

void MsgBoxFreeSpinsAward::onBackToGame() {
    // The music is restored before the code is reported, so that music started by the receiver is
    // not overridden afterwards.
    SoundMgr::getInstance()->restoreBgm();
    closeWith(BUTTON_BACK_TO_GAME);
}
