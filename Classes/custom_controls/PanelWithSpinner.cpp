#include "custom_controls/PanelWithSpinner.h"

#include "ui/Actions.h"
#include "ui/ifPresent.h"

PanelWithSpinner::PanelWithSpinner(IWindow* parent) : Panel(parent), m_actionId(ActionMgr::getInstance()->genId()) {}

PanelWithSpinner::~PanelWithSpinner() { ActionMgr::getInstance()->removeActionById(m_actionId); }

bool PanelWithSpinner::postAttachedFromXml() {
    bindSpinner("m_PanelLoading", "m_PanelLoading/m_PicLoading");
    return true;
}

void PanelWithSpinner::bindSpinner(const std::string& panel, const std::string& picture) {
    bind(m_PanelLoading, panel);
    bind(m_PicLoading, picture);
    showIfPresent(m_PanelLoading, false);
}

void PanelWithSpinner::startLoadingAct() {
    showIfPresent(m_PanelLoading, true);
    auto* actions = ActionMgr::getInstance();
    if (!m_PicLoading || actions->isActionRunning(m_actionId)) return;
    actions->runAction(new ActionLoop(new ActionRotateBy(m_PicLoading, 6.28F, 2), -1, m_actionId), true);
}

void PanelWithSpinner::removeLoadingAct() {
    ActionMgr::getInstance()->removeActionById(m_actionId);
    showIfPresent(m_PanelLoading, false);
}
