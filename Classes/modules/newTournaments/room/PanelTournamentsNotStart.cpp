/*
 * Slides a side tab in and out of the room's edge, and opens the tournament window from its
 * button. m_isOpen is the state that the tab has or is moving to, and m_slide blocks a new move
 * until the last has ended.
 */
#include "modules/newTournaments/room/PanelTournamentsNotStart.h"

#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/newTournaments/room/TournamentsUIOpenOrCloseATL.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelTournamentsNotStart, PanelParser>("PanelTournamentsNotStart");

bool PanelTournamentsNotStart::postAttachedFromXml() {
    // Without the picture the travel stays 0, and the tab toggles without moving.
    if (bind(m_Picture1, "m_Picture1")) m_travel = m_Picture1->getSize().width;
    bind(m_BtnGoTo, "m_Picture1/m_BtnGoTo");
    bind(m_BtnOpen, "m_BtnOpen");
    bind(m_PicOpen, "m_BtnOpen/m_PicOpen");
    bind(m_PicClose, "m_BtnOpen/m_PicClose");
    onClick(m_BtnGoTo, &PanelTournamentsNotStart::onGoTo);
    onClick(m_BtnOpen, &PanelTournamentsNotStart::onToggle);
    setBasePosition(getPosition());
    return true;
}

// Also ends a slide and opens the tab, since the slide's two ends were worked out from the old
// base.
void PanelTournamentsNotStart::setBasePosition(const Point& base) {
    m_base = base;
    initUI();
}

void PanelTournamentsNotStart::initUI() {
    if (m_slide) RootTimeLine::getInstance()->removeSubTimeLine(m_slide.get());
    m_isOpen = true;
    setPosition(m_base);
    showIfPresent(m_PicClose, true);
    showIfPresent(m_PicOpen, false);
}

void PanelTournamentsNotStart::onGoTo() { PanelTournmentsList::getInstance()->show(); }

void PanelTournamentsNotStart::onToggle() {
    if (m_slide) return;
    m_isOpen = !m_isOpen;
    // Closed, the tab lies its picture's width to the left: from a base at 0 with a width of 200,
    // at -200.
    const Point away = m_base - Point{m_travel, 0};
    m_slide = TournamentsUIOpenOrCloseATL::createATL(
        {m_isOpen ? away : m_base, m_isOpen ? m_base : away, m_isOpen, this, m_PicClose, m_PicOpen});
    RootTimeLine::getInstance()->addSubTimeLine(m_slide.get());
}
