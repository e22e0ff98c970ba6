/*
 * Runs the two leaderboard pages, which differ in the Kind that their constructors hand to
 * LeaderBoardPage and in the top-three event they listen to. Showing a page asks HandlerFriends
 * for the ranking if the row is still empty. Two events bring the page up to date: rowEvent makes
 * onRowUpdate pass the new count to the row of cards, and the top-three event makes setRankInfo
 * refresh the large cards and the player's own place.
 */
#include "modules/lobby/social/LeaderBoardPages.h"

#include "modules/lobby/social/PanelFriendBar.h"
#include "modules/lobby/social/PanelPlayerInfoCard.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<PanelLeaderBoardCoins, PanelParser>("PanelLeaderBoardCoins") &&
                               registerWindow<PanelLeaderBoardLevel, PanelParser>("PanelLeaderBoardLevel");

// The designated initialisers must keep the order in which Kind declares its members.
PanelLeaderBoardCoins::PanelLeaderBoardCoins(IWindow* parent)
    : LeaderBoardPage(parent, {.rankType = HandlerFriends::RANK_COINS,
                               .rowList = HandlerFriends::COINS_REST,
                               .top3List = HandlerFriends::COINS_TOP3,
                               .ownType = PanelMyCurrentRankInfo::BY_COINS,
                               .row = HandlerFriends::getInstance()->getCoinsRankData(),
                               .top3 = HandlerFriends::getInstance()->getCoinsRankTop3Data(),
                               .rowEvent = HandlerLobbyEvent::COINS_RANK_LIST_UPDATE}) {
    // This is registered before postAttachedFromXml has bound a card; setRankInfo tests each
    // pointer, so an event that early changes nothing on screen.
    HandlerFriends::getInstance()->registerEvent(HandlerLobbyEvent::COINS_TOP3_RANK_LIST_UPDATE, this,
                                                 &PanelLeaderBoardCoins::setCoinsRankInfo);
}

PanelLeaderBoardLevel::PanelLeaderBoardLevel(IWindow* parent)
    : LeaderBoardPage(parent, {.rankType = HandlerFriends::RANK_LEVEL,
                               .rowList = HandlerFriends::LEVEL_REST,
                               .top3List = HandlerFriends::LEVEL_TOP3,
                               .ownType = PanelMyCurrentRankInfo::BY_LEVEL,
                               .row = HandlerFriends::getInstance()->getLevelRankData(),
                               .top3 = HandlerFriends::getInstance()->getLevelRankTop3Data(),
                               .rowEvent = HandlerLobbyEvent::LEVEL_RANK_LIST_UPDATE}) {
    HandlerFriends::getInstance()->registerEvent(HandlerLobbyEvent::LEVEL_TOP3_RANK_LIST_UPDATE, this,
                                                 &PanelLeaderBoardLevel::setLevelRankInfo);
}

bool LeaderBoardPage::postAttachedFromXml() {
    constexpr int CARDS = 6;
    for (size_t i = 0; i < m_PanelTopInfo.size(); ++i) bind(m_PanelTopInfo[i], "m_PanelTopInfo" + std::to_string(i));
    // Six cards show five players at a time, as the bar keeps one in reserve.
    if (bind(m_PanelFriendBar, "m_Panel4/m_PanelFriendBar")) m_PanelFriendBar->initFriendCardList(CARDS);
    // The type must be set before updateMyRankType reads it; without this the panel would stay at
    // its default, BY_COINS.
    if (bind(m_PanelRankDec, "m_PanelRankDec")) m_PanelRankDec->setRankType(m_kind.ownType);
    HandlerFriends::getInstance()->registerEvent(m_kind.rowEvent, this, &LeaderBoardPage::onRowUpdate);
    return true;
}

void LeaderBoardPage::setShown(bool isShown) {
    setVisible(isShown);
    if (isShown) requestRankInfo();
}

void LeaderBoardPage::requestRankInfo() {
    // A filled row is not fetched again when the page is shown once more.
    if (m_kind.row.empty()) sendRequest();
}

void LeaderBoardPage::sendRequest() {
    constexpr int RANKS = 100;
    HandlerFriends::getInstance()->queryRankInfoList(m_kind.rankType, 0, RANKS);
}

void LeaderBoardPage::onRowUpdate() {
    if (m_PanelFriendBar) m_PanelFriendBar->setFriendCardData(m_kind.rowList, static_cast<int>(m_kind.row.size()));
}

void LeaderBoardPage::setRankInfo() {
    if (m_PanelRankDec) m_PanelRankDec->updateMyRankType();
    // Both sizes bound the loop: with two players in the list it stops after card 1, and with more
    // than three it stops at the last card.
    for (int i = 0; i < std::ssize(m_kind.top3) && i < std::ssize(m_PanelTopInfo); ++i) {
        const auto* player = HandlerFriends::getInstance()->getPlayerInfoFromKeyIndex(m_kind.top3List, i);
        if (m_PanelTopInfo[i]) m_PanelTopInfo[i]->setPlayerInfo(player, m_kind.top3List);
    }
}
