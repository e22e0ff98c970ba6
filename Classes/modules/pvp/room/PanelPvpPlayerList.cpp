/*
 * Shows six rows of the match: three fixed at places 1 to 3 and three that scroll. Match events
 * and clicks on the buttons end in updateUi(), which hands out places to the scrolling rows and
 * then redraws the list. A change of room or user list brings the view back to the player, while a
 * change of score leaves the scroll position alone. A selected row opens the tip held by PanelPvp,
 * and a timer hides it.
 */
#include "modules/pvp/room/PanelPvpPlayerList.h"

#include <algorithm>
#include <utility>

#include "modules/pvp/room/PanelPvp.h"
#include "modules/pvp/room/PanelPvpEvent.h"
#include "modules/pvp/room/PanelPvpPlayer.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpPlayerList, PanelParser>("PanelPvpPlayerList");

bool PanelPvpPlayerList::postAttachedFromXml() {
    for (int i = 0; i < std::ssize(m_rows); ++i) {
        // A missing row fails the whole panel, because later code uses the rows without a null
        // check.
        if (!bind(m_rows[i], formatText("m_Panel_Player%d", i))) return false;
        m_rows[i]->setTopPlayer(i < TOP_ROWS);
        m_rows[i]->setPlace(i + 1);
        m_rows[i]->registerEvent(PanelPvpEvent::PLAYER_SELECTED, this, &PanelPvpPlayerList::onPlayerSelected);
    }
    bind(m_Btn_Prev, "m_Btn_Prev");
    bind(m_Btn_Next, "m_Btn_Next");
    onClick(m_Btn_Prev, &PanelPvpPlayerList::onPrev);
    onClick(m_Btn_Next, &PanelPvpPlayerList::onNext);

    using Event = HandlerPvpEvent;
    auto* pvp = HandlerPvp::getInstance();
    for (const auto& id : {Event::PVP_ENTER_ROOM_RETURN, Event::PVP_LEAVE_ROOM, Event::PVP_RESET}) {
        pvp->registerEvent(id, this, &PanelPvpPlayerList::onRoomChanged);
    }
    pvp->registerEvent(Event::PVP_USER_LIST, this, &PanelPvpPlayerList::onUserList);
    for (const auto& id : {Event::PVP_UPDATE_SCORE, Event::PVP_UPDATE_OTHER_SCORE, Event::PVP_UPDATE_DISPLAY_VALUE}) {
        pvp->registerEvent(id, this, &PanelPvpPlayerList::onScoreChanged);
    }
    // Events sent before the registration above don't arrive here, so the current state is drawn
    // at once.
    updateUi(true);
    return true;
}

void PanelPvpPlayerList::onRoomChanged() {
    PanelPvpPlayer::forgetMatch();
    hideTip();
    updateUi(true);
}

void PanelPvpPlayerList::setFirstPanPlayerPlace(int place) {
    // The lower limit is applied last and wins: with 2 players the result is still 4, and with 10
    // players a request for 12 gives 10.
    m_firstPanPlace = std::max(std::min(place, HandlerPvp::getInstance()->getNumPlayer()), TOP_ROWS + 1);
}

void PanelPvpPlayerList::panToSelf() {
    // Puts the player in the middle row: from place 7 the first scrolling place is 6.
    setFirstPanPlayerPlace(HandlerPvp::getInstance()->getSelfPlace() - PAN_ROWS / 2);
}

void PanelPvpPlayerList::pan(int places) {
    setFirstPanPlayerPlace(m_firstPanPlace + places);
    updateUi(false);
}

void PanelPvpPlayerList::updateUi(bool pansToSelf) {
    if (pansToSelf) panToSelf();
    placePanRows();
    for (auto* row : m_rows) row->updateUi();
    enableIfPresent(m_Btn_Prev, m_firstPanPlace > TOP_ROWS + 1);
    enableIfPresent(m_Btn_Next, HandlerPvp::getInstance()->getNumPlayer() - PAN_ROWS >= m_firstPanPlace);
}

// A player whose place has scrolled out stays in the first or the last row.
void PanelPvpPlayerList::placePanRows() {
    const int selfPlace = HandlerPvp::getInstance()->getSelfPlace();
    bool isSelfDue = selfPlace > TOP_ROWS;
    int place = m_firstPanPlace;
    for (size_t i = TOP_ROWS; i < m_rows.size(); ++i) {
        // First place 8 with own place 5 gives the rows 5, 8, 9; first place 4 with own place 9
        // gives 4, 5, 9.
        if (isSelfDue && (place >= selfPlace || i + 1 == m_rows.size())) {
            m_rows[i]->setPlace(selfPlace);
            isSelfDue = false;
            // An own place inside the window is used up here, or the next row would repeat it.
            if (place == selfPlace) ++place;
        } else {
            m_rows[i]->setPlace(place++);
        }
    }
}

void PanelPvpPlayerList::onPlayerSelected(PanelPvpEvent& event) {
    constexpr float TIP_SECONDS = 5;
    auto* tip = PanelPvp::getInstance()->getTipPanel();
    if (!tip) return;
    const auto* row = static_cast<PanelPvpPlayer*>(event.getEventDispatcher());
    // Cancels the timer of an earlier tip, which would otherwise close the new one too soon.
    hideTip();
    tip->setMidPointScreenPosition({getScreenPosition().x + getSize().width, row->getScreenPositionCenter().y});
    tip->setPlace(event.place);
    tip->setVisible(true);
    m_tipTimer =
        TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelPvpPlayerList::onTipTimer, TIP_SECONDS, 1);
}

void PanelPvpPlayerList::hideTip() {
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_tipTimer, 0));
    showIfPresent(PanelPvp::getInstance()->getTipPanel(), false);
}
