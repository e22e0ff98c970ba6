#include "modules/lobby/themes/LobbyCard.h"

#include "custom_controls/TouchableButton.h"
#include "ui/Actions.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/UiParser.h"

LobbyCard::LobbyCard(IWindow* parent) : Panel(parent), m_caseActionId(ActionMgr::getInstance()->genId()) {
    setWindowState(WINDOW_STATE_FETCH_XML, true);
}

LobbyCard::~LobbyCard() { ActionMgr::getInstance()->removeActionById(m_caseActionId); }

bool LobbyCard::postAttachedFromXml() {
    bind(m_BtnIcon, "m_BtnIcon");
    bind(m_PbrDownloadProgress, "m_BtnIcon/m_PbrDownloadProgress");
    bind(m_PanelLock, "m_BtnIcon/m_PanelLock");
    bind(m_PanelCaseOther, "m_BtnIcon/m_PanelLock/m_PanelCaseOther");
    if (bind(m_PanelCaseAction, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction")) {
        m_casePlace = m_PanelCaseAction->getPosition();
    }
    bind(m_LbCase, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction/m_LbCase");
    bind(m_LbCaseValue, "m_BtnIcon/m_PanelLock/m_PanelCaseOther/m_PanelCaseAction/m_LbCaseValue");
    onClick(m_BtnIcon, &LobbyCard::onIconClicked);
    hideUnlockCase();
    return true;
}

IWindow* LobbyCard::createCopy() const { return UiParser::getInstance()->loadFromXml(m_layout, nullptr); }

void LobbyCard::hideUnlockCase() {
    ActionMgr::getInstance()->removeActionById(m_caseActionId);
    if (m_PanelCaseAction) m_PanelCaseAction->setPosition(CASE_HIDDEN_X, m_casePlace.y);
}

void LobbyCard::showDownloadProgress(float progress) {
    constexpr int64_t FULL = 100;
    if (!m_PbrDownloadProgress) return;
    m_PbrDownloadProgress->setVisible(progress < 1);
    m_PbrDownloadProgress->setProgress(static_cast<int64_t>(progress * FULL), FULL);
}

bool LobbyCard::isShowing() const { return m_PanelCaseAction && m_PanelCaseAction->getPosition().x > CASE_HIDDEN_X; }

void LobbyCard::showUnlockCase(bool show) {
    constexpr float SLIDE_SECONDS = 0.5f;
    constexpr float SHOWN_SECONDS = 3;
    auto* actions = ActionMgr::getInstance();
    if (!show || !m_PanelCaseAction || isShowing() || actions->isActionRunning(m_caseActionId)) return;
    const Point hidden{CASE_HIDDEN_X, m_casePlace.y};
    auto* in = new ActionMoveTo(m_PanelCaseAction, hidden, m_casePlace, SLIDE_SECONDS);
    in->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_OUT);
    auto* out = new ActionMoveTo(m_PanelCaseAction, m_casePlace, hidden, SLIDE_SECONDS);
    out->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_IN);
    auto* slide = new ActionSequeue(m_caseActionId);
    slide->addAction(in);
    slide->addAction(new ActionDelay(SHOWN_SECONDS));
    slide->addAction(out);
    actions->runAction(slide, true);
}
