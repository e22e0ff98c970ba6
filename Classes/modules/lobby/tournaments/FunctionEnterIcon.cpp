/*
 * Turns a lobby card into an entrance with a value panel, and passes clicks on to its owner as
 * ICON_CLICKED. The lock and value flags are only stored by their setters; updateIcon() brings
 * them to the screen.
 */
#include "modules/lobby/tournaments/FunctionEnterIcon.h"

#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/CoinsUtil.h"

static const bool registered = registerWindow<FunctionEnterIcon, PanelParser>("FunctionEnterIcon");

bool FunctionEnterIcon::postAttachedFromXml() {
    bind(m_PanelValue, "m_BtnIcon/m_PanelValue");
    bind(m_LbValue, "m_BtnIcon/m_PanelValue/m_LbValue");
    Picture* logo = nullptr;
    bind(logo, "m_BtnIcon/m_PicEventLogo");
    showIfPresent(logo, false);
    return LobbyCard::postAttachedFromXml();
}

FunctionEnterIcon* FunctionEnterIcon::clone() const { return static_cast<FunctionEnterIcon*>(createCopy()); }

void FunctionEnterIcon::onIconClicked() { dispatchEvent(FunctionEnterIconEvent(FunctionEnterIconEvent::ICON_CLICKED)); }

void FunctionEnterIcon::updateIcon() {
    hideUnlockCase();
    showIfPresent(m_PanelLock, m_isLocked);
    showIfPresent(m_PanelValue, m_showsValue);
    // Also clears a progress bar that setLoadingProgress() has shown.
    showIfPresent(m_PbrDownloadProgress, false);
}

void FunctionEnterIcon::setLoadingProgress(float progress) {
    showDownloadProgress(progress);
    // At 0.6 the value is hidden and at 1 it is shown, whatever m_showsValue says, until the next
    // updateIcon().
    showIfPresent(m_PanelValue, progress >= 1);
}

void FunctionEnterIcon::setShowValue(long long coins) {
    setTextIfPresent(m_LbValue, "$" + CoinsUtil::formatMoney(coins, 2, 0, 0, true, false, 2));
}

void FunctionEnterIcon::setLockCase(const std::string& caseText, const std::string& valueText) {
    setTextIfPresent(m_LbCase, caseText);
    setTextIfPresent(m_LbCaseValue, valueText);
}

void FunctionEnterIcon::setBtnForceTouchEvent(bool isForced) {
    // Set on the button's window state, and skipped when the layout has no such button.
    if (m_BtnIcon) m_BtnIcon->setWindowState(WINDOW_STATE_TOUCH_CHILDREN, isForced);
}
