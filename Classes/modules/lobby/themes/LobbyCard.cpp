/*
 * Binds the parts that lobby cards share, builds copies from the stored layout text, and drives
 * the download bar and the sliding unlock condition.
 */
#include "modules/lobby/themes/LobbyCard.h"

#include "custom_controls/TouchableButton.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/UiParser.h"

LobbyCard::LobbyCard(IWindow* parent) : Panel(parent) { setWindowState(WINDOW_STATE_FETCH_XML, true); }

bool LobbyCard::postAttachedFromXml() {
    bind(m_BtnIcon, "m_BtnIcon");
    bind(m_PbrDownloadProgress, "m_BtnIcon/m_PbrDownloadProgress");
    bind(m_PanelLock, "m_BtnIcon/m_PanelLock");
    bind(m_PanelCaseOther, "m_BtnIcon/m_PanelLock/m_PanelCaseOther");
    bind(m_PanelCaseAction, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction");
    // Has to follow the bind above, which fills in the panel that is to slide.
    m_unlockCase.attach(m_PanelCaseAction);
    bind(m_LbCase, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction/m_LbCase");
    bind(m_LbCaseValue, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction/m_LbCaseValue");
    onClick(m_BtnIcon, &LobbyCard::onIconClicked);
    return true;
}

// The null parent leaves it to the caller to place the copy.
IWindow* LobbyCard::createCopy() const { return UiParser::getInstance()->loadFromXml(m_layout, nullptr); }

void LobbyCard::showDownloadProgress(float progress) {
    constexpr int64_t FULL = 100;
    if (!m_PbrDownloadProgress) return;
    // At 0.5 the bar shows 50 of 100. From 1 on it is hidden, though its value is still set.
    m_PbrDownloadProgress->setVisible(progress < 1);
    m_PbrDownloadProgress->setProgress(static_cast<int64_t>(progress * FULL), FULL);
}

void LobbyCard::showUnlockCase(bool show) {
    if (show) m_unlockCase.show();
}
