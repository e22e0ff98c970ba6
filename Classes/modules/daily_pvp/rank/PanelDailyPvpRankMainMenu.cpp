/*
 * Runs the small standings panel by polling the handler and redrawing when its events come back. A
 * request shows the spinner and starts a repeating timer; the first answer fills the rows, takes
 * the spinner away and starts a second timer that refreshes the day's figures each second. The two
 * timer ids also serve as flags, zero meaning not running, so reset() must clear them before the
 * panel can be started afresh. The button keeps its own open state and tells listeners of each
 * click by an event.
 */
#include "modules/daily_pvp/rank/PanelDailyPvpRankMainMenu.h"

#include <utility>

#include "modules/msg_box/AmountText.h"
#include "modules/ranking/RankText.h"
#include "modules/role/HandlerRole.h"
#include "modules/role/UserImage.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PictureCoin.h"
#include "ui/ifPresent.h"
#include "ui/registerWindow.h"
#include "utils/Localization.h"

static const bool registered = registerWindow<PanelDailyPvpRankMainMenu, PanelParser>("PanelDailyPvpRankMainMenu");

bool PanelDailyPvpRankMainMenu::postAttachedFromXml() {
    using Menu = PanelDailyPvpRankMainMenu;
    PanelWithSpinner::postAttachedFromXml();
    bind(m_ProgressBarHTime, "m_ProgressBarHTime");
    bind(m_LbCountDown, "m_LbCountDown");
    bind(m_LbPond, "m_LbPond");
    bind(m_LbPlayerNum, "m_LbPlayerNum");
    for (int i = 0; i < std::ssize(m_rows); ++i) {
        const std::string cell = formatText("m_PanelRankCell%d/", i);
        bind(m_rows[i].head, cell + "m_PicHead");
        bind(m_rows[i].rank, cell + "m_Picture2/m_Lbrank");
        bind(m_rows[i].points, cell + "m_LbIntegral");
        bind(m_rows[i].background, cell + "m_PanelBg");
        bind(m_rows[i].you, cell + "m_PicYou");
        bind(m_rows[i].pointsPicture, cell + "m_PicPoints");
        showMyNearbyRank(m_rows[i], nullptr);
    }
    bind(m_BtnOper, "m_BtnOper");
    bind(m_PicMore, "m_BtnOper/m_PicMore");
    bind(m_LbMore, "m_BtnOper/m_LbMore");
    bind(m_PicBack, "m_BtnOper/m_PicBack");
    m_award.bind(m_BtnOper, m_BtnOper);
    onClick(m_BtnOper, &Menu::onOperBtnClicked);
    resetOpenChildMenuBtnState();

    auto* daily = HandlerDailyPvp::getInstance();
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_MY_NEARBY_RANK, this, &Menu::onUpdateMyNearbyRank);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_INTEGRAL_AWARD_INFO, this, &Menu::updateAwardNum);
    daily->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_UPDATE_DISPLAY_POINTS, this, &Menu::updateDisplayPoins);
    return true;
}

void PanelDailyPvpRankMainMenu::reset() {
    // Each id is zeroed as its timer is stopped: requestMyNearbyRankInfo() and
    // onUpdateMyNearbyRank() schedule only when they find zero, and a late answer is dropped on
    // the same sign.
    for (int* timer : {&m_rankTimer, &m_countDownTimer}) {
        TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(*timer, 0));
    }
    removeLoadingAct();
    removeAwardParticle();
    if (m_rankChanged) m_rankChanged->bindToWindow(nullptr);
    // Zero means no rank is known, so the first answer after a reset plays the rank animation
    // again.
    m_lastRank = 0;
}

// --- The player and his neighbours

void PanelDailyPvpRankMainMenu::requestDailyPvpStatisticsInfo() {
    resetOpenChildMenuBtnState();
    requestMyNearbyRankInfo();
    HandlerDailyPvp::getInstance()->requestIntegralAwardInfo();
}

void PanelDailyPvpRankMainMenu::requestMyNearbyRankInfo() {
    constexpr float SECONDS = 6;
    startLoadingAct();
    HandlerDailyPvp::getInstance()->requestRankInfo(HandlerDailyPvp::PAGE_NEARBY);
    // A second call asks at once but keeps the running timer, or two would poll side by side.
    if (m_rankTimer != 0) return;
    m_rankTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(
        this, &PanelDailyPvpRankMainMenu::onGetMyNearbyRankTimer, SECONDS);
}

// Asks again without startLoadingAct(), so the spinner shows only for a request made through
// requestMyNearbyRankInfo().
void PanelDailyPvpRankMainMenu::onGetMyNearbyRankTimer(const TimerDispatcher::TIMER_INFO*) {
    auto* daily = HandlerDailyPvp::getInstance();
    daily->requestRankInfo(HandlerDailyPvp::PAGE_NEARBY);
    if (!daily->isFirstRequestAllPrizes()) daily->requestIntegralAwardInfo();
}

void PanelDailyPvpRankMainMenu::onUpdateMyNearbyRank() {
    if (m_rankTimer == 0) return;  // the answer has come after the room was left
    const auto& ranks = HandlerDailyPvp::getInstance()->getMyNearbyRankInfo();
    // Rows beyond the end of the list get null and are blanked; with two entries the third row
    // goes empty.
    for (size_t i = 0; i < std::size(m_rows); ++i) showMyNearbyRank(m_rows[i], i < ranks.size() ? &ranks[i] : nullptr);
    updateStatisticsInfo();
    removeLoadingAct();
    if (m_countDownTimer != 0) return;
    m_countDownTimer =
        TimerDispatcher::getInstance()->scheduleTimerFunction(this, &PanelDailyPvpRankMainMenu::onCountDownTimer, 1);
}

void PanelDailyPvpRankMainMenu::showMyNearbyRank(Row& row,
                                                 const HandlerDailyPvp::PLAYER_DAILY_PVP_RANKINFO_tag* player) {
    constexpr int LAST_TOLD_RANK = 100;
    // isMine is true only with a player, so past the early return below player can be used without
    // another test.
    row.isMine = player && player->accountId == HandlerRole::getInstance()->getOrvId();
    showIfPresent(row.background, row.isMine);
    showIfPresent(row.you, row.isMine);
    if (row.head) row.head->setOrvId(player ? player->accountId : 0);
    setTextIfPresent(row.rank, player ? std::to_string(player->rank) : "");
    setTextIfPresent(row.points, player ? RankText::amount(player->points) : "");
    if (!row.isMine) {
        // The player may have stood in this row before, with the animation bound to its rank
        // label.
        if (row.rank) row.rank->removeAllNodes();
        return;
    }
    if (player->rank > LAST_TOLD_RANK) setTextIfPresent(row.rank, locateGetTranslation("100+"));
    // A smaller number is a better rank: going from 7 to 5 plays the animation, from 5 to 7 only
    // stores the 7. The true rank is compared, so a move from 150 to 120 plays it too while the
    // label stays at 100+.
    if (m_lastRank == 0 || player->rank < m_lastRank) playRankChangedAct(row);
    m_lastRank = player->rank;
}

void PanelDailyPvpRankMainMenu::playRankChangedAct(Row& row) {
    SoundMgr::getInstance()->playSfx(SoundConfig::DAILY_PVP_RANK_CHANGE);
    if (!m_rankChanged) m_rankChanged = MovieClipParticle::create("movie_clips/dailypvp_rank_changed.xml");
    if (!m_rankChanged) return;
    m_rankChanged->bindToWindow(row.rank);
    m_rankChanged->play(0, true);
}

PictureCoin* PanelDailyPvpRankMainMenu::findMyPointsPicture() const {
    for (const Row& row : m_rows) {
        if (row.isMine) return row.pointsPicture;
    }
    return nullptr;
}

Point PanelDailyPvpRankMainMenu::getMyIntegralCenterPos() const {
    const auto* picture = findMyPointsPicture();
    return picture ? picture->getScreenPositionCenter() : Point();
}

void PanelDailyPvpRankMainMenu::updateDisplayPoins() {
    auto* picture = findMyPointsPicture();
    if (picture && HandlerDailyPvp::getInstance()->getAddPoinsForDisplay() > 0) picture->hint();
}

// --- The day

void PanelDailyPvpRankMainMenu::updateStatisticsInfo() {
    const auto& statistics = HandlerDailyPvp::getInstance()->getDailyPvpStatistics();
    setTextIfPresent(m_LbPond, "$" + AmountText::whole(statistics.pool));
    setTextIfPresent(m_LbPlayerNum, std::to_string(statistics.playerCount));
    updateEndTime();
}

void PanelDailyPvpRankMainMenu::updateEndTime() {
    constexpr int DAY = 86400;
    const int seconds = HandlerDailyPvp::getInstance()->getDailyPvpEndSeconds();
    setTextIfPresent(m_LbCountDown, RankText::countdown(seconds));
    // With 21600 seconds left the bar stands at 64800 of 86400, three quarters full.
    if (m_ProgressBarHTime) m_ProgressBarHTime->setProgress(DAY - seconds, DAY);
}

// --- The button

void PanelDailyPvpRankMainMenu::updateAwardNum() {
    m_award.updateAwardNum();
    // The particle is for a closed menu on a panel that is attached; opening the menu takes it off
    // in onOperBtnClicked().
    if (getParent() && !m_isChildMenuOpen) addAwardParticle();
}

void PanelDailyPvpRankMainMenu::onOperBtnClicked() {
    using Event = PanelDPRankMainMenuEvent;
    // Flips the state first, since the two lines after it read the new one.
    showButtonState(!m_isChildMenuOpen);
    if (m_isChildMenuOpen) removeAwardParticle();
    dispatchEvent(Event(m_isChildMenuOpen ? Event::OPEN_CHILD_MENU : Event::CLOSE_CHILD_MENU));
}

void PanelDailyPvpRankMainMenu::showButtonState(bool isOpen) {
    m_isChildMenuOpen = isOpen;
    showIfPresent(m_PicBack, isOpen);
    showIfPresent(m_PicMore, !isOpen);
    showIfPresent(m_LbMore, !isOpen);
}

bool PanelDailyPvpRankMainMenu::judgeTouchedOperBtn(const Point& point) const {
    // The point comes in screen coordinates and is made relative to this panel before the button
    // tests it.
    return m_BtnOper && m_BtnOper->isOnMe(point - getScreenPosition());
}
