/*
 * Slides a panel with a theme's introduction in from above and out again, and reports both ends of
 * the trip as events. The layout gives the resting position, from which the hidden one is derived.
 * open() attaches the window and runs a slide that ends in onOpened(); close() runs the reverse
 * slide, or skips it, and ends in leave(). Both slides have fixed ids, so either can be stopped
 * before the other starts.
 */
#include "modules/in_game/windows/PanelThemeIntroduction.h"

#include "ui/Actions.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/registerWindow.h"

// Runs during static initialization, so the layout parser knows the class by this name before a
// layout is read.
static const bool registered = registerWindow<PanelThemeIntroduction, PanelParser>("PanelThemeIntroduction");

const uint32_t PanelThemeIntroduction::ACT_OPEN = ActionMgr::getInstance()->genId();
const uint32_t PanelThemeIntroduction::ACT_CLOSE = ActionMgr::getInstance()->genId();

bool PanelThemeIntroduction::postAttachedFromXml() {
    if (!bind(m_PanelContent, "m_PanelContent")) return true;
    bind(m_PicBg, "m_PanelContent/m_PicBg");
    bind(m_BtnOk, "m_PanelContent/m_BtnOk");
    onClick(m_BtnOk, &PanelThemeIntroduction::onOk);
    m_shownPosition = m_PanelContent->getPosition();
    // Exactly one panel height above the parent's top edge: a panel 300 high rests hidden at y =
    // -300, with its lower edge at 0.
    m_hiddenPosition = {m_shownPosition.x, -m_PanelContent->getSize().height};
    return true;
}

void PanelThemeIntroduction::stopMoving() {
    ActionMgr::getInstance()->removeActionById(ACT_OPEN);
    ActionMgr::getInstance()->removeActionById(ACT_CLOSE);
}

void PanelThemeIntroduction::slide(const Point& from, const Point& to, uint32_t id,
                                   void (PanelThemeIntroduction::*then)(ActionEvent&)) {
    constexpr float TIME = 0.5f;
    if (m_PanelContent) m_PanelContent->setPosition(from);
    auto* sequence = new ActionSequeue(id);
    // The callback is the last step of the sequence, so the event or the removal comes only after
    // the full move.
    sequence->setActionFlag(IAction::ACTION_FLAG_PERSISTENT, true);
    sequence->addAction(new ActionMoveTo(m_PanelContent, from, to, TIME));
    sequence->addAction(new ActionCallback(this, then));
    ActionMgr::getInstance()->runAction(sequence, true);
}

void PanelThemeIntroduction::open(IWindow* parent, const Point& screenPosition, IWindow* below) {
    stopMoving();
    if (!parent) return;
    // Leaving the old parent comes before the index lookup. With children [a, this, below],
    // `below` moves from index 2 to 1, and inserting at 1 puts this window directly under it.
    if (getParent()) getParent()->removeChild(this, false);
    const int index = parent->getChildIndex(below);
    parent->addChild(this, index < 0 ? UINT32_MAX : static_cast<uint32_t>(index));
    CoordinateUtil::setScreenPosition(this, screenPosition);
    slide(m_hiddenPosition, m_shownPosition, ACT_OPEN, &PanelThemeIntroduction::onOpened);
}

void PanelThemeIntroduction::close(bool animated) {
    // Without this the running slide would be stopped and begun again from the shown position.
    if (animated && ActionMgr::getInstance()->isActionRunning(ACT_CLOSE)) return;  // a second tap
    stopMoving();
    if (!getParent()) return;
    if (!animated) return leave();
    slide(m_shownPosition, m_hiddenPosition, ACT_CLOSE, &PanelThemeIntroduction::onClosed);
}

void PanelThemeIntroduction::leave() {
    if (!getParent()) return;
    // The window is detached before the event goes out, so listeners already find it without a
    // parent.
    getParent()->removeChild(this, false);
    dispatchEvent(PanelThemeIntroductionEvent(PanelThemeIntroductionEvent::THEME_INTRO_CLOSE));
}

void PanelThemeIntroduction::onOpened(ActionEvent& /*event*/) {
    dispatchEvent(PanelThemeIntroductionEvent(PanelThemeIntroductionEvent::THEME_INTRO_OPEN));
}
