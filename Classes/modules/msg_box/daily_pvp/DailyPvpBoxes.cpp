/*
 * Binds the boxes of the daily tournament to their layouts and fills them. The introduction and
 * the notice share a base that reads a setting when the layout is attached and writes it back on
 * closing; they differ in layout and setting, and the notice also acts when it is shown and when
 * play is pressed. The two award boxes get their numbers through setupUi, which turns them into
 * text.
 */
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"

#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/msg_box/AmountText.h"
#include "ui/controls/ToggleButton.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

bool MsgBoxDailyPvpHint::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    if (bind(m_Tgb_NotShowNextTime, "m_PanelCont/m_Tgb_NotShowNextTime")) {
        // The setting says whether to show the box, the toggle says not to, so the value is turned
        // round here and again in onClose: a setting of true leaves the toggle unchecked.
        m_Tgb_NotShowNextTime->setChecked(!GameSettingMgr::getInstance()->getBool(m_setting), false);
    }
    bindButton("m_PanelCont/m_Btn_PlayNow", &MsgBoxDailyPvpHint::onPlayNow);
    return true;
}

void MsgBoxDailyPvpHint::onClose() {
    // A layout without the toggle leaves the setting as it was.
    if (m_Tgb_NotShowNextTime) GameSettingMgr::getInstance()->setBool(m_setting, !m_Tgb_NotShowNextTime->isChecked());
}

MsgBoxDailyPvpIntroduction::MsgBoxDailyPvpIntroduction()
    : MsgBoxDailyPvpHint("ui/huds/1280x720/MsgBoxDailyPvpIntroduction.xml",
                         GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_INTRODUCTION) {}

MsgBoxDailyPvpIntroduction* MsgBoxDailyPvpIntroduction::getInstance() { return onlyOne<MsgBoxDailyPvpIntroduction>(); }

MsgBoxDailyPvpNotice::MsgBoxDailyPvpNotice()
    : MsgBoxDailyPvpHint("ui/huds/1280x720/MsgBoxDailyPvpNotice.xml",
                         GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_NOTICE) {}

MsgBoxDailyPvpNotice* MsgBoxDailyPvpNotice::getInstance() { return onlyOne<MsgBoxDailyPvpNotice>(); }

void MsgBoxDailyPvpNotice::onShow() { HandlerDailyPvp::getInstance()->showedDailyPvpNotice(); }

void MsgBoxDailyPvpNotice::onPlayNow() {
    notifyEvent(BUTTON_PLAY_NOW);
    PanelLobby::getInstance()->showTournamentIcon();
}

MsgBoxDailyPvpReward* MsgBoxDailyPvpReward::getInstance() { return onlyOne<MsgBoxDailyPvpReward>(); }

bool MsgBoxDailyPvpReward::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbDes1, "m_PanelCont/m_LbDes1");
    bind(m_LbDes2, "m_PanelCont/m_LbDes2");
    bindButton("m_PanelCont/m_BtnCollectNow", BUTTON_COLLECT, STAYS);
    return true;
}

void MsgBoxDailyPvpReward::setupUi(int rank, int64_t coins) {
    // The values must match the placeholders in kind: the rank is a number for %d, while the coins
    // below are already text for %s. A translation has to keep them.
    setTextIfPresent(m_LbDes1, formatTranslated("You finished %d in the Daily Tournament", rank));
    setTextIfPresent(m_LbDes2, formatTranslated("and won %s Coins!", AmountText::whole(coins)));
}

MsgBoxDailyPvpMiniGameAward* MsgBoxDailyPvpMiniGameAward::getInstance() {
    return onlyOne<MsgBoxDailyPvpMiniGameAward>();
}

bool MsgBoxDailyPvpMiniGameAward::postAttachedFromXml() {
    MsgBoxBase::postAttachedFromXml();
    bind(m_LbTotalBonusCoins, "m_PanelContent/m_LbTotalBonusCoins");
    bind(m_LbBonusFormula, "m_PanelContent/m_LbBonusFormula");
    bindButton("m_BtnOk", BUTTON_BACK_TO_GAME);
    return true;
}

// Nothing is calculated here, so the caller must pass numbers that agree: 6000, 3 and 2000 make a
// formula of 3 times 2000 equals 6000, with the base written by twoDecimals.
void MsgBoxDailyPvpMiniGameAward::setupUi(int64_t total, int multiplier, int64_t base) {
    setTextIfPresent(m_LbTotalBonusCoins, AmountText::plain(total));
    setTextIfPresent(m_LbBonusFormula, formatTranslated("%s x %s = %s", AmountText::plain(multiplier),
                                                        AmountText::twoDecimals(base), AmountText::plain(total)));
}
