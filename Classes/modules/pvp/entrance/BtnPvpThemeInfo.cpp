/*
 * Fills a room's card from HandlerPvp's list, locks it by the player's level and follows the
 * download of its theme. The card keeps only an index and looks the room up again whenever it
 * needs it. Level events reach setLockState, while progress events arrive only between
 * registerResDownloadEvent and unRegisterResDownloadEvent.
 */
#include "modules/pvp/entrance/BtnPvpThemeInfo.h"

#include "modules/loading/PreLoadingMgr.h"
#include "modules/msg_box/AmountText.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/pvp/PvpDisplay.h"
#include "modules/role/HandlerRole.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

// Runs during static initialization, which makes the class known by name before a layout asks for
// it.
static const bool registered = registerWindow<BtnPvpThemeInfo, ButtonParser>("BtnPvpThemeInfo");

bool BtnPvpThemeInfo::postAttachedFromXml() {
    bind(m_Pic_ThemeIcon, "m_Pic_ThemeIcon");
    bind(m_Lbl_BuyIn, "m_Lbl_BuyIn");
    bind(m_Lbl_TotalPrize, "m_Lbl_TotalPrize");
    bind(m_Lbl_TotalDuration, "m_Lbl_TotalDuration");
    bind(m_PanelProgress, "m_PanelProgress");
    bind(m_ProgressBarH, "m_PanelProgress/m_ProgressBarH");
    bind(m_PanelLock, "m_PanelLock");
    Panel* unlockCase = nullptr;
    bind(unlockCase, "m_PanelLock/m_PanelCaseOther/m_PanelCaseAction");
    m_unlockCase.attach(unlockCase);
    bind(m_LbCaseValue, "m_PanelLock/m_PanelCaseOther/m_PanelCaseAction/m_LbCaseValue");
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED, this,
                                              &BtnPvpThemeInfo::setLockState);
    // The rooms may be listed before the player is known.
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this, &BtnPvpThemeInfo::setLockState);
    return true;
}

// The index is stored even if no room is found, but the old contents then stay on the card.
void BtnPvpThemeInfo::setDataIndex(int index) {
    constexpr float ICON_SCALE = 1.2f;
    m_index = index;
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByIndex(index);
    if (!room) return;
    setTextIfPresent(m_Lbl_BuyIn, AmountText::whole(room->buyInCoins));
    setTextIfPresent(m_Lbl_TotalPrize, AmountText::twoDecimals(room->prizePool));
    setTextIfPresent(m_Lbl_TotalDuration, PvpDisplay::describeMinutes(room->durationMinutes));
    PvpDisplay::setThemeStyle(m_Pic_ThemeIcon, room->themeId);
    if (m_Pic_ThemeIcon) m_Pic_ThemeIcon->setScale(ICON_SCALE);
    setTextIfPresent(m_LbCaseValue, std::to_string(room->requiredLevel));
    setLockState();
    // A refilled card may stand for another room, so it starts without a progress bar and without
    // listening to the former download.
    unRegisterResDownloadEvent();
}

// The required level itself is enough: with 10 required, level 9 sees the lock and level 10 does
// not. PanelPvpPlayNow::onRoomClicked compares in the same way, and the two must agree.
void BtnPvpThemeInfo::setLockState() {
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByIndex(m_index);
    if (room) showIfPresent(m_PanelLock, HandlerRole::getInstance()->getLevel() < room->requiredLevel);
}

void BtnPvpThemeInfo::showUnlockCase(bool show) {
    if (show) m_unlockCase.show();
}

// Follows one theme at a time. Repeating the current id changes nothing, another id replaces it,
// and 0 just ends the following. The old registration goes first because removing it also resets
// m_downloadThemeId.
void BtnPvpThemeInfo::registerResDownloadEvent(int themeId) {
    if (themeId == m_downloadThemeId) return;
    unRegisterResDownloadEvent();
    if (themeId == 0) return;
    m_downloadThemeId = themeId;
    showIfPresent(m_PanelProgress, true);
    updateProgress(0);
    PreLoadingMgr::getInstance()->registerEvent(PreLoadingMgrEvent::LOADING_PROGRESS, this,
                                                &BtnPvpThemeInfo::onLoadingProgress);
}

void BtnPvpThemeInfo::unRegisterResDownloadEvent() {
    m_downloadThemeId = 0;
    showIfPresent(m_PanelProgress, false);
    PreLoadingMgr::getInstance()->unregisterEvent(this);
}

void BtnPvpThemeInfo::onLoadingProgress(PreLoadingMgrEvent& event) {
    // Progress is reported for other downloads too; only that of the followed theme may move this
    // bar.
    if (event.daily || event.themeId != m_downloadThemeId) return;
    LogUtil::getInstance()->debug("msg progress preloading");
    updateProgress(event.progress);
}

// Expects a fraction, not a percentage: 0.5 sets the bar to 50 of 100. From 1 on, the bar is
// hidden and the card stops listening.
void BtnPvpThemeInfo::updateProgress(float fraction) {
    if (m_ProgressBarH) m_ProgressBarH->setProgress(static_cast<int64_t>(fraction * 100), 100);
    if (fraction >= 1) unRegisterResDownloadEvent();
}
