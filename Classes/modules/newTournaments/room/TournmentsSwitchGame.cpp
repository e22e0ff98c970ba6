/*
 * Offers the themes of the current tournament, two to a row, and switches to the one clicked.
 * requestRoundThemeInfo first tries the data the handler already has and sends a query only if the
 * tournament is unknown; the answer then comes back through onTournamentList. m_shownRoundId
 * remembers which round the rows belong to, so that they are filled once per round.
 */
#include "modules/newTournaments/room/TournmentsSwitchGame.h"

#include <utility>

#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/role/HandlerRole.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<TournmentsSwitchGame, PanelParser>("TournmentsSwitchGame") &&
                               registerWindow<ChoseGameListCell, PanelParser>("ChoseGameListCell");

bool ChoseGameListCell::postAttachedFromXml() {
    bind(m_icons[0], "m_Button0");
    bind(m_icons[1], "m_Button1");
    for (auto* icon : m_icons) onClick(icon, &ChoseGameListCell::onIcon);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED, this,
                                              &ChoseGameListCell::updateLocks);
    // The word that a level has opened a theme may come after the level.
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::UPDATE_THEME_UNLOCK_STATE, this,
                                               &ChoseGameListCell::updateLocks);
    return true;
}

// A theme id of 0 stands for an empty place and hides its icon.
void ChoseGameListCell::setCellData(int themeA, int themeB) {
    for (const auto& [icon, themeId] : {std::pair{m_icons[0], themeA}, std::pair{m_icons[1], themeB}}) {
        if (!icon) continue;
        icon->setVisible(themeId != 0);
        icon->setIconData(themeId);
    }
}

void ChoseGameListCell::onIcon(ButtonEvent& event) {
    // The cast relies on onIcon being registered for nothing but the icons in m_icons.
    const auto* icon = static_cast<TournamentThemeIcon*>(event.getEventDispatcher());
    if (icon->canBePlayed()) icon->switchToTheme();
}

void ChoseGameListCell::updateLocks() {
    for (auto* icon : m_icons) {
        if (icon) icon->updateRoleLeave();
    }
}

bool TournmentsSwitchGame::postAttachedFromXml() {
    m_list.bind(this, "m_ChoseGameThemeList", "m_ThemeListCell", "m_ChoseGameListScrollBar");
    m_list.scrollByCells();
    HandlerNewTournaments::getInstance()->registerEvent(HandlerNewTournamentsEvent::RECEIVE_TOURNAMENTS_LIST_INFO, this,
                                                        &TournmentsSwitchGame::onTournamentList);
    return PanelWithSpinner::postAttachedFromXml();
}

void TournmentsSwitchGame::requestRoundThemeInfo() {
    if (showThemes()) return;
    startLoadingAct();
    auto* handler = HandlerNewTournaments::getInstance();
    handler->requestTournamentsInfoFromType(MsgTournamentsQueryInfoReq::REQUEST_LIST, handler->getCurRoundId());
}

// Forgetting the round makes the next showThemes fill the rows anew, even if the round is still
// the same.
void TournmentsSwitchGame::reset() {
    removeLoadingAct();
    m_shownRoundId = 0;
}

// Tells whether the tournament of the current round is known, not whether rows were filled: a
// round that is already shown gives true as well.
bool TournmentsSwitchGame::showThemes() {
    const auto* handler = HandlerNewTournaments::getInstance();
    const int64_t roundId = handler->getCurRoundId();
    HandlerNewTournaments::Tournament tournament;
    if (!handler->getSingleTournamentsInfoFromRoundId(roundId, tournament)) return false;
    // The round is noted only after the lookup has succeeded. Noted earlier, a failed lookup would
    // make the later answer look already shown, and the list would stay unfilled.
    if (std::exchange(m_shownRoundId, roundId) == roundId) return true;
    std::vector<int32_t>& themes = tournament.themeIds;
    // Evens out the count so that the last row can read two ids: five themes become six with a 0
    // at the end, giving three rows, the last with its second icon hidden. The padding goes into
    // the local tournament.
    if (themes.size() % 2 != 0) themes.push_back(0);
    m_list.fill(themes.size() / 2,
                [&](auto& cell, int row) { cell.setCellData(themes[2 * row], themes[2 * row + 1]); });
    return true;
}

void TournmentsSwitchGame::onTournamentList() {
    showThemes();
    // Comes off whether or not the answer contained the current round, so the panel does not keep
    // spinning.
    removeLoadingAct();
}
