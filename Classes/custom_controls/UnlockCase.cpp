#include "custom_controls/UnlockCase.h"

#include "ui/Actions.h"

UnlockCase::UnlockCase() : m_actionId(ActionMgr::getInstance()->genId()) {}

void UnlockCase::attach(IWindow* panel) {
    m_panel = panel;
    if (panel) m_place = panel->getPosition();
    hide();
}

void UnlockCase::hide() {
    ActionMgr::getInstance()->removeActionById(m_actionId);
    if (m_panel) m_panel->setPosition(CASE_HIDDEN_X, m_place.y);
}

bool UnlockCase::isShowing() const { return m_panel && m_panel->getPosition().x > CASE_HIDDEN_X; }

void UnlockCase::show() {
    constexpr float SLIDE_SECONDS = 0.5f;
    constexpr float SHOWN_SECONDS = 3;
    auto* actions = ActionMgr::getInstance();
    if (!m_panel || actions->isActionRunning(m_actionId)) return;
    const Point hidden{CASE_HIDDEN_X, m_place.y};
    auto* in = new ActionMoveTo(m_panel.get(), hidden, m_place, SLIDE_SECONDS);
    in->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_OUT);
    auto* out = new ActionMoveTo(m_panel.get(), m_place, hidden, SLIDE_SECONDS);
    out->setupTweenAndEase(TweenUtil::TWEEN_TYPE_CIRCULAR, TweenUtil::EASE_IN);
    auto* slide = new ActionSequeue(m_actionId);
    slide->addAction(in);
    slide->addAction(new ActionDelay(SHOWN_SECONDS));
    slide->addAction(out);
    actions->runAction(slide, true);
}
