/*
 * Lists the player's past matches, one row for each entry of HandlerPvp's history. The panel
 * refills the rows when the history arrives or is reset, and a timer rewrites their texts in
 * between, since the time of a match is shown relative to now. Rows hold an index and read their
 * match afresh on each update. The timer is dropped when a scene other than the lobby is entered.
 */
#include "modules/pvp/entrance/PanelPvpHistory.h"

#include <utility>

#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/AmountText.h"
#include "modules/pvp/entrance/PanelPvpEntrance.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/ranking/RankText.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelPvpHistory, PanelParser>("PanelPvpHistory") &&
                               registerWindow<PanelPvpHistoryListTemplate, PanelParser>("PanelPvpHistoryListTemplate");

namespace {

// Takes three steps: the room gives the theme, the theme its resource id, and that id the name. A
// past match may name a room that is no longer listed, hence the fallback text.
std::string getThemeName(int roomId) {
    const auto* room = HandlerPvp::getInstance()->getPvpThemeInfoByRoomId(roomId);
    if (!room) return locateGetTranslation("Unkown theme");
    return HandlerTheme::getInstance()->getThemeNameFromId(HandlerLobby::getInstance()->getThemeResId(room->themeId));
}

}  // namespace

bool PanelPvpHistoryListTemplate::postAttachedFromXml() {
    bind(m_Lbl_RoomId, "m_Lbl_RoomId");
    bind(m_Lbl_Time, "m_Lbl_Time");
    bind(m_Lbl_Rank, "m_Lbl_Rank");
    bind(m_Lbl_Reward, "m_Lbl_Reward");
    return true;
}

void PanelPvpHistoryListTemplate::setDataIndex(int index) {
    m_index = index;
    updateUi();
}

void PanelPvpHistoryListTemplate::updateUi() {
    const auto* match = HandlerPvp::getInstance()->getRecoredByIndex(m_index);
    // Without a match the row keeps its former texts.
    if (!match) return;
    setTextIfPresent(m_Lbl_RoomId, getThemeName(match->roomId));
    setTextIfPresent(m_Lbl_Time, RankText::pastTime(match->matchTime));
    // A note below 1 is shown as a slash: rank 3 gives "3(/)", while rank 3 with note 2 gives
    // "3(2)".
    setTextIfPresent(m_Lbl_Rank, match->rankNote < 1 ? formatText("%d(/)", match->rank)
                                                     : formatText("%d(%d)", match->rank, match->rankNote));
    setTextIfPresent(m_Lbl_Reward, AmountText::whole(match->rewardCoins));
}

// The event carries no index. It bubbles up to the main panel, where PanelPvpEntrance listens and
// switches to the record view.
void PanelPvpHistoryListTemplate::showDetail() {
    PvPUiEvent event(PvPUiEvent::RECORD_OPEN);
    dispatchBubblingEvent(event);
}

bool PanelPvpHistory::postAttachedFromXml() {
    m_rows.bind(this, "m_Panel_Bg0/m_Scr_Records", "m_PanelTemplate", "m_Panel_Bg0/m_Panel_ScrollBar");
    bind(m_Lbl_Empty, "m_Panel_Bg0/m_Lbl_Empty");
    HandlerPvp::getInstance()->registerEvent(HandlerPvpEvent::PVP_HISTORY_RETURN, this, &PanelPvpHistory::updateUi);
    // A reset is handled like an answer: the list is read again, and if it is empty the rows go
    // and the empty label appears.
    HandlerPvp::getInstance()->registerEvent(HandlerPvpEvent::PVP_RESET, this, &PanelPvpHistory::updateUi);
    SceneMgr::getInstance()->registerEvent(SceneMgrEvent::SCENE_TRANSITION_END, this,
                                           &PanelPvpHistory::onSceneTransitionEnd);
    startRefresh(1);
    return true;
}

// Rebuilds the list and returns it to the top, so it suits new data; onRefresh rewrites the rows
// without moving the scroll position.
void PanelPvpHistory::updateUi() {
    m_rows.fill(HandlerPvp::getInstance()->getHistory().size(), [](auto& row, int index) { row.setDataIndex(index); });
    if (auto* list = m_rows.getContainer()) list->setScrollPosition(0, 0);
    showIfPresent(m_Lbl_Empty, m_rows.getCount() == 0);
}

// Keeps to a single timer. While one is set, a further call is ignored along with its interval.
void PanelPvpHistory::startRefresh(float seconds) {
    if (m_refreshTimer != 0) return;
    m_refreshTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelPvpHistory::onRefresh, seconds);
}

void PanelPvpHistory::onRefresh(const TimerDispatcher::TIMER_INFO*) {
    for (int index = 0; index < m_rows.getCount(); ++index) m_rows.getCell(index).updateUi();
}

void PanelPvpHistory::onSceneTransitionEnd(SceneMgrEvent& event) {
    LogUtil::getInstance()->debug("PanelPvpHistory::SCENE_TRANSITION_END");
    if (event.sceneId == SceneMgr::SCENE_LOBBY) return startRefresh(60);
    // Hands over the old id and stores 0 in one step; without the 0, startRefresh would refuse to
    // start again on the return to the lobby.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_refreshTimer, 0));
}
