/*
 * Shows the running tournaments as a scrolling list, those with a place for the player in one
 * group and the rest in another. requestList() asks the server and starts the spinner; the answer
 * comes back as an event of HandlerNewTournaments, and setTouranmentsListData() rebuilds the
 * container from the handler's data. The rows are kept in m_rows by round id and put back into the
 * container on each rebuild, so their state outlives it. Clock ticks and theme unlocks go straight
 * to the rows without a rebuild.
 */
#include "modules/newTournaments/lobby/PanelTouranmentsThemeList.h"

#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelTouranmentsThemeList, PanelParser>("PanelTouranmentsThemeList") &&
                               registerWindow<TouranmentsThemeTitle, PanelParser>("TouranmentsThemeTitle");

bool TouranmentsThemeTitle::postAttachedFromXml() {
    bind(m_LbPlayers, "m_LbPlayers");
    bind(m_LbMyPlace, "m_LbMyPlace");
    return true;
}

void TouranmentsThemeTitle::setData(bool isMyPlace) {
    showIfPresent(m_LbMyPlace, isMyPlace);
    showIfPresent(m_LbPlayers, !isMyPlace);
}

bool PanelTouranmentsThemeList::postAttachedFromXml() {
    using Self = PanelTouranmentsThemeList;
    PanelWithSpinner::postAttachedFromXml();
    TouranmentsThemeTitle* title = nullptr;
    if (!bind(title, "m_ScrollContainer/m_PanelThemeTitle")) return true;
    // One title of the layout serves as the model for both heads, since both groups can be in the
    // container at once. Their texts never change, so setData() is called here and nowhere else.
    m_myPlaceTitle.reset(title->clone());
    m_myPlaceTitle->setData(true);
    m_playersTitle.reset(title->clone());
    m_playersTitle->setData(false);
    const Point base = title->getPosition();
    m_list.bind(this, "m_ScrollContainer", "m_PanelTouranmentsTemplate", "m_Panel_ScrollBar");
    // Without a prototype the events below are not registered, so setTouranmentsListData() can use
    // the container, the titles and the prototype unchecked.
    if (!m_list.getPrototype()) return true;
    m_list.getContainer()->setBasePosition(base, DynamicallyScrollContainer::SHOWING_TYPE_VERTICAL);

    auto* handler = HandlerNewTournaments::getInstance();
    handler->registerEvent(HandlerNewTournamentsEvent::UPDATE_TOURNAMENTS_ROUND_INFO, this, &Self::onAllRounds);
    handler->registerEvent(HandlerNewTournamentsEvent::UPDATE_SINGLE_ROUND_INFO, this, &Self::setTouranmentsListData);
    handler->registerEvent(HandlerNewTournamentsEvent::UPDATE_TOURNMENTS_TIME, this, &Self::onTime);
    handler->registerEvent(HandlerNewTournamentsEvent::TOURNAMENTS_RESET, this, &Self::onReset);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED, this, &Self::onThemesUnlocked);
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE, this,
                                               &Self::onThemesUnlocked);
    return true;
}

void PanelTouranmentsThemeList::requestList() {
    startLoadingAct();
    HandlerNewTournaments::getInstance()->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_LIST, 0);
}

void PanelTouranmentsThemeList::resetUI() {
    if (auto* container = m_list.getContainer()) container->showSelectedChild(0);
    // Closes the drawers too, which a mere rebuild leaves as they are.
    for (const auto& [id, row] : m_rows) row->resetUI();
}

void PanelTouranmentsThemeList::setTouranmentsListData() {
    const auto* handler = HandlerNewTournaments::getInstance();
    auto* container = m_list.getContainer();
    // The container has to let go of the rows before the loop below frees some of them, as it
    // holds plain pointers.
    container->removeAllChildToContainer(false);
    for (const int64_t id : handler->getDroppedRoundIds()) {
        if (!handler->getTournamentList().contains(id)) m_rows.erase(id);
    }
    Rows joined;
    Rows others;
    for (const auto& [id, tournament] : handler->getTournamentList()) {
        TournamentRound round;
        // Must come before m_rows[id], which would leave a null row behind for a round without
        // data; the other loops call their rows unchecked.
        if (!handler->getTournamentsInfoFromRoundId(id, round)) continue;
        auto& row = m_rows[id];
        if (row) {
            row->updateRoundData(round);
        } else {
            row.reset(m_list.getPrototype()->clone());
            row->setTouranmentsRoundData(tournament, round);
        }
        (round.isJoined() ? joined : others).push_back(row.get());
    }
    addGroup(*m_myPlaceTitle, joined);
    addGroup(*m_playersTitle, others);
    m_list.update();
}

void PanelTouranmentsThemeList::addGroup(TouranmentsThemeTitle& title, const Rows& rows) {
    if (rows.empty()) return;
    m_list.getContainer()->addChildToContainer(&title);
    for (auto* row : rows) m_list.getContainer()->addChildToContainer(row);
}

void PanelTouranmentsThemeList::onAllRounds() {
    // A single round's update goes to setTouranmentsListData() directly and leaves the spinner
    // alone; the whole list ends it.
    setTouranmentsListData();
    removeLoadingAct();
}

void PanelTouranmentsThemeList::onTime() {
    for (const auto& [id, row] : m_rows) {
        if (id > 0) row->updateEndTime();
    }
}

void PanelTouranmentsThemeList::onThemesUnlocked() {
    for (const auto& [id, row] : m_rows) row->updateLocks();
}

void PanelTouranmentsThemeList::onReset() {
    // The rebuild comes first, while the rows still exist. It needs the handler to have emptied
    // its list by now, or the container would keep pointers to rows that clear() frees.
    onAllRounds();
    m_rows.clear();
}
