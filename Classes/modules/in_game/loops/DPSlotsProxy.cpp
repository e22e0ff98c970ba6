/*
 * Runs the slot room of the daily PvP: it answers the questions of BettingProxy from
 * HandlerDailyPvp, and a win flies as points to the rank panel. A spin first clears the marks of
 * the one before and sends the bet. When the result is there, stopReels() fetches the columns and
 * icons worth waiting for, and onRollingEnd() then uses them column by column to light, flicker
 * and speed up the reels. These marks are shared state, so they must be cleared before the request
 * and filled before the reels are told to stop. After the spin createNextRollingATL() picks the
 * one sequence that follows.
 */
#include "modules/in_game/loops/DPSlotsProxy.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "modules/boost/PanelBoostMainNew.h"
#include "modules/daily_pvp/DailyPvpBonusATL.h"
#include "modules/daily_pvp/rank/PanelDailyPvpRank.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/reels/NReel.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/RollIcon.h"
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/msg_box/daily_pvp/DailyPvpBoxes.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/PopUpATL.h"
#include "modules/sound/SoundMgr.h"
#include "platform/LogUtil.h"
#include "ui/controls/Button.h"
#include "ui/ifPresent.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

// The flickers are added and removed by this name, so both places have to use the same one.
constexpr const char* FLICKER_NAME = "DPSlotsProxy:BonusIconFlickerATL";

HandlerDailyPvp* daily() { return HandlerDailyPvp::getInstance(); }

// Needs a type of its own because PopUpATL takes the derived class and its box as template
// arguments; the constructors are inherited as they are.
class DailyIntroductionATL : public PopUpATL<DailyIntroductionATL, MsgBoxDailyPvpIntroduction> {
    using PopUpATL::PopUpATL;
};

}  // namespace

// --- The room

NReel& DPSlotsProxy::getReel() const { return dynamic_cast<NReel&>(*m_reel); }

// The number is padded to two digits: a m_resId of 7 gives "ngs_theme07_bg_mask4".
// collectThemeInfo() must have run before.
std::string DPSlotsProxy::getLitRollerStyle() const { return formatText("ngs_theme%02d_bg_mask4", m_resId); }

// The two ids are not interchangeable: m_themeId goes to the icons, the lobby's theme data and the
// leave request, m_resId into the names of pictures.
void DPSlotsProxy::collectThemeInfo() {
    m_themeId = daily()->getThemeId();
    m_resId = daily()->getThemeResId();
    m_maxLines = daily()->getMaxLines();
}

// The base sets up the bar first, so that what is shown and hidden here has the last word.
void DPSlotsProxy::initSpinBar() {
    BettingProxy::initSpinBar();
    showIfPresent(PanelSpinBar::getInstance()->getBtnHelp(), true);
    showIfPresent(PanelSpinBar::getInstance()->getPanelBoostMainNew(), false);
}

void DPSlotsProxy::initIcons() {
    // The list runs from 1 up to and including ICON_JACKPOT: a value of 12 would give 1 to 12,
    // with no 0.
    std::vector<int> icons(GameDefine::ICON_JACKPOT);
    std::iota(icons.begin(), icons.end(), 1);
    getReel().initIcons(m_themeId, icons, icons);
}

// Replaces the base's registrations instead of adding to them, so everything the room wants to
// hear from its handler must be named here.
void DPSlotsProxy::listenToHandlers() {
    daily()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_SPIN_RET, this, &DPSlotsProxy::onSpinResultReturn);
    daily()->registerEvent(HandlerDailyPvpEvent::DAILY_PVP_LEAVE_ROOM_FAIL, this, &DPSlotsProxy::onLeaveFailed);
    PanelDailyPvpRank::getInstance()->registerEvent(PanelDailyPvpRankEvent::REQUEST_LEAVE_DAILYP_PVP, this,
                                                    &DPSlotsProxy::requestExitGame);
    // With the lines fixed, a choice on the side panels must not reach the room. This drops only
    // what was registered before this call; either panel may be null.
    for (auto* lines : {m_room.leftLines, m_room.rightLines}) {
        if (lines) lines->unregisterEvent(this);
    }
}

void DPSlotsProxy::stopListeningToHandlers() {
    daily()->unregisterEvent(this);
    PanelDailyPvpRank::getInstance()->unregisterEvent(this);
}

// The lines are the server's choice: the request has no place for them, and fewer would cost no less.
void DPSlotsProxy::updateSpinBarEnableState() {
    // The base goes first because it may enable the line button again; the lines below then settle
    // it.
    BettingProxy::updateSpinBarEnableState();
    enableIfPresent(PanelSpinBar::getInstance()->getBtnLine(), false);
    enableIfPresent(PanelSpinBar::getInstance()->getBtnHelp(), areControlsFree());
}

void DPSlotsProxy::setBetInfo(PanelSpinBar::BET_INFO_tag info) {
    constexpr int BADGE_OF_SPECIAL_WILDS = 4;
    constexpr int64_t BET_OF_SPECIAL_WILDS = 1000;
    // Whatever number of lines the caller asks for is overwritten with the handler's, so the bar
    // shows what is really played.
    info.lines = getDefaultLines();
    BettingProxy::setBetInfo(info);
    auto* bar = PanelSpinBar::getInstance();
    const auto* theme = HandlerLobby::getInstance()->getThemeAppendInfo(m_themeId);
    // The bet is read back from the bar, so this has to come after the base has set it. With the
    // right badge a bet of 999 removes the lightning and 1000 adds it; a theme without append info
    // counts as having no badge.
    if (theme && theme->appendType == BADGE_OF_SPECIAL_WILDS && bar->getBetInfo().bet >= BET_OF_SPECIAL_WILDS) {
        bar->addBetLightningMc();
    } else {
        bar->romoveBetLightningMc();
    }
}

void DPSlotsProxy::onStartLoadingBigWinATLStart(TimeLineEvent& event) {
    // Assigned before the base handler runs, so m_bigWin is already set when that handler starts.
    // The two larger wins below keep the same order.
    m_bigWin = BigWinPointsParticle::create();
    BettingProxy::onStartLoadingBigWinATLStart(event);
}

void DPSlotsProxy::onStartLoadingSuperBigWinATLStart(TimeLineEvent& event) {
    m_superBigWin = SuperBigWinPointsParticle::create();
    BettingProxy::onStartLoadingSuperBigWinATLStart(event);
}

void DPSlotsProxy::onStartLoadingMegaBigWinATLStart(TimeLineEvent& event) {
    m_megaBigWin = MegaBigWinPointsParticle::create();
    BettingProxy::onStartLoadingMegaBigWinATLStart(event);
}

TimeLine* DPSlotsProxy::createOnGameBeginATL() {
    // Returned even when the introduction is switched off; the sequence is then empty, not null.
    auto* sequence = new TimeLine("DPSlotsProxy:OnGameBeginATL");
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_DAILY_PVP_INTRODUCTION)) {
        sequence->addSubTimeLine(DailyIntroductionATL::createATL("DPSlotsProxy:introduction"));
    }
    return sequence;
}

// --- The handler

bool DPSlotsProxy::isSpinHandlerIdle() { return daily()->getState() == HandlerDailyPvp::IN_ROOM; }
int DPSlotsProxy::getSpinResultCode() { return daily()->getSpinResult(); }
int DPSlotsProxy::getDefaultLines() { return daily()->getLines(); }
int DPSlotsProxy::getDefaultBetIndex() { return daily()->getDefaultBetIndex(); }
int DPSlotsProxy::getNumBetIndex() { return daily()->getNumBetIndex(); }
int64_t DPSlotsProxy::getBetCoins(int index) { return daily()->getBetCoins(index); }
int DPSlotsProxy::getFreeCount() { return daily()->getFreeSpinCount(); }
int DPSlotsProxy::getBonusGameCount() { return daily()->getBonusGameCount(); }
bool DPSlotsProxy::requestLeave() { return daily()->requestLeaveDailyPvpRoom(m_themeId); }

int DPSlotsProxy::sendSpin(const PanelSpinBar::BET_INFO_tag& bet) {
    // The id belongs to the request just made, so it is read only after requestSpin() has accepted
    // it; 0 tells the caller that nothing was sent. The number of lines in the bet is not passed
    // on.
    return daily()->requestSpin(bet.betIndex, bet.bet) ? daily()->getSpinOperateId() : 0;
}

// --- A spin

int DPSlotsProxy::sendSpinRequestToServer() {
    // Checked before anything is cleared, so that an attempt that comes too early leaves the marks
    // of the running spin alone.
    if (!isPreparedToSpin()) return 0;
    clearAnticipation();
    collectPreSpinInfo();
    return sendSpin(PanelSpinBar::getInstance()->getBetInfo());
}

RollingATL* DPSlotsProxy::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    auto* rolling = BettingProxy::createRollingATL(info);
    // Registered on each new rolling sequence, as every spin gets its own. It may be null.
    if (rolling) rolling->registerEvent(RollingATLEvent::ROLLINGATL_EVENT_ROLL_END, this, &DPSlotsProxy::onRollingEnd);
    return rolling;
}

void DPSlotsProxy::collectPostSpinInfo() {
    const auto* spin = HandlerGame::getInstance();
    // Starts from an empty record so that nothing of the previous spin survives in a field not set
    // below.
    m_postSpin = {};
    m_postSpin.bonusGameCount = getBonusGameCount();
    m_postSpin.freeCount = getFreeCount();
    // Here winCoins holds the points of the spin, and collectFlyPointsATLInfo() sends the same
    // number flying.
    m_postSpin.winCoins = daily()->getSpinAwardIntegral();
    m_postSpin.jackpotCoins = daily()->getSpinWin();
    m_postSpin.bigWinCoins = daily()->getBigWinCoins();
    m_postSpin.jackpotWin = daily()->isJackpotWin();
    m_postSpin.wildSpeci = spin->isWildSpeci();
    m_postSpin.flyCoins = RollResultATL::WIN_POINTS;
    m_postSpin.resultLayout.setIcons(daily()->getRealIconInfo());
    // All three layouts start out equal. With special wilds only the displayed one is replaced,
    // which is the one the reels stop on, while the winning icons are still worked out from the
    // real result.
    m_postSpin.displayLayout = m_postSpin.boostedLayout = m_postSpin.resultLayout;
    if (m_postSpin.wildSpeci) m_postSpin.displayLayout.setIcons(spin->getWildSpecialIconInfos());
    m_postSpin.resultLayout.getWinIconLines(m_postSpin.winIconLines, daily()->getWinInfoList());
    IconLayout::getWinLines(m_postSpin.winLines, daily()->getWinInfoList());
}

void DPSlotsProxy::collectBigWinPointsATLInfo(BigWinPointsATL::INFO_tag& info) {
    BettingProxy::collectBigWinATLInfo(info);
}

void DPSlotsProxy::collectFlyPointsATLInfo(FlyPointsATL::INFO_tag& info) {
    info.to = PanelDailyPvpRank::getInstance()->getMyIntegralCenterPos();
    // A target at (0, 0) is taken as no target at all. A win of 50 flies to (0, 120) but not to
    // (0, 0), and a spin without points flies nowhere.
    info.enabled = m_postSpin.winCoins > 0 && (info.to.x > 0 || info.to.y > 0);
    info.from = PanelSpinBar::getInstance()->getLblWinScreenPos();
    info.layer = UiSystem::getInstance()->getParticleLayer();
    info.points = m_postSpin.winCoins;
    info.playSound = info.visible = true;
}

// --- Two scatters or two bonus icons keep the player waiting for the third

void DPSlotsProxy::clearAnticipation() {
    m_effect = {};
    m_scatterColumns.clear();
    m_bonusIcons.clear();
    removeSubTimeLinesByName(FLICKER_NAME);
}

void DPSlotsProxy::stopReels() {
    // On a quick spin nothing is fetched, so the marks stay as empty as clearAnticipation() left
    // them and no column is lit or sped up.
    if (!PanelAutoSpinSetting::getInstance()->isQuickSpin()) {
        // Negative indexes become 0, and 0 means there is nothing to wait for: -1 gives no
        // anticipation, 2 gives one that starts at column 2.
        m_effect.scatterIndex = std::max(daily()->getScatterChangeSpeedIndex(), 0);
        m_effect.scatterAnticipation = m_effect.scatterIndex > 0;
        m_effect.bonusIndex = std::max(daily()->getBonusChangeSpeedIndex(), 0);
        m_effect.bonusAnticipation = m_effect.bonusIndex > 0;
        daily()->getScatterIconColumnIndexs(m_scatterColumns);
        daily()->getBonusIconXYIndexs(m_bonusIcons);
    }
    // Must come before the base call, which hands the result to the reels. Other kinds of rolling
    // take no effect info and are passed over.
    if (auto* rolling = dynamic_cast<VolatileRollingATL*>(m_rolling.get())) rolling->setEffectInfo(m_effect);
    BettingProxy::stopReels();
}

int DPSlotsProxy::getAnticipationStart() const {
    // Gives the earlier of the two starts, ignoring a 0: 2 and 3 give 2, 0 and 3 give 3, and two
    // zeros give 0, which means none.
    const auto [first, second] = std::minmax(m_effect.scatterIndex, m_effect.bonusIndex);
    return first > 0 ? first : second;
}

void DPSlotsProxy::onRollingEnd(RollingATLEvent& event) {
    const int column = event.column;
    if (column < 0 || column >= GameDefine::COLUMNS) return;
    // Taking the id out and leaving 0 makes sure that a sound is stopped only once; an id of 0 or
    // less means that none was playing for this column.
    if (const int sound = std::exchange(m_quickSpeedSfx[column], 0); sound > 0) {
        LogUtil::getInstance()->debug("DPSlotsProxy:stop sound rollerId %d, sound id =%lld", column,
                                      static_cast<long long>(sound));
        SoundMgr::getInstance()->stopSfx(sound);
    }
    markSpecialIcons(column);
    if (column + 1 == GameDefine::COLUMNS) {
        // While free spins remain the columns stay lit, as requestFreeSpin() lights them all for
        // each of these spins.
        if (getFreeCount() <= 0) getReel().resetRollerBgStyle();
    } else if (getAnticipationStart() > 0 && column >= getAnticipationStart()) {
        speedUp(column + 1);
    }
}

void DPSlotsProxy::speedUp(int column) {
    constexpr float FACTOR = 1.5f;
    getReel().setRollersSpeedFactor(column, FACTOR);
    getReel().setRollerOutLine(column, "particles/line03.plist");
    // The id is kept under the column that was sped up, so that onRollingEnd() finds it when this
    // very column stops.
    m_quickSpeedSfx[column] = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_DAILYPVP_ROLLER_QUICK_SPEED);
    LogUtil::getInstance()->debug("DPSlotsProxy:start roller id =%d, sound id %d", column, m_quickSpeedSfx[column]);
}

// Those of a column that has stopped, as long as they can still become enough.
void DPSlotsProxy::markSpecialIcons(int column) {
    // How many columns are still turning: with five of them, 1 after column 3 and 0 after the
    // last.
    const int rolling = GameDefine::COLUMNS - 1 - column;
    const auto bonus = m_bonusIcons.find(column);
    // Each column still turning is counted as one more possible icon. If three are needed in five
    // columns, number 1 in column 2 flickers (1 + 2), but in column 3 it doesn't (1 + 1).
    if (bonus != m_bonusIcons.end() && bonus->second.number + rolling >= daily()->getMinBonusIconCount()) {
        IWindow* icon = getReel().getRollIconFromIndexs(column, bonus->second.row);
        addSubTimeLine(DailyPvpBonusIconFlickerATL::createATL({icon, true}, FLICKER_NAME));
    }
    const auto scatter = std::ranges::find(m_scatterColumns, column);
    if (scatter == m_scatterColumns.end() || rolling == 0) return;
    // The place in the list tells how many scatters have landed, so the list must be in the order
    // in which the columns stop. With columns 0 and 3, five columns and a minimum of 3, column 3
    // is lit: 2 landed and 1 still turning.
    if (scatter - m_scatterColumns.begin() + 1 + rolling >= daily()->getMinScatterIconCount()) {
        getReel().setRollerBgStyle(column, getLitRollerStyle());
    }
}

// --- What follows: the first that applies

TimeLine* DPSlotsProxy::createNextRollingATL(float& /*delay*/) {
    if (isLeaving()) return nullptr;
    if (daily()->isFreeSpinJustEnded()) {
        // Reset at once so that the summary comes up a single time; the next call goes on to the
        // cases below. The figures for the box are read afterwards, so the reset has to leave them
        // as they are.
        daily()->resetFreeSpinEndState();
        return createFreeSpinSummaryATL(FreeSpinSummaryATL::KIND_POINTS, daily()->getFreeSpinsPlayed(),
                                        daily()->getFreeSpinTotalWin());
    }
    // Bonus games and pending boxes come before the next free spin, so one won during free spins
    // interrupts them instead of waiting for their end.
    if (isBonusGameDue()) return createNextBonusGameATL();
    if (NotificationMgr::getInstance()->hasInGamePendingNotification()) return createNotificationATL();
    if (isFreeSpinDue()) return createNextFreeSpinATL();
    return createNextAutoSpinATL();
}

// Supplies only the sequence; createNextBonusGameATL() adds the nid and remembers the count.
TimeLine* DPSlotsProxy::createBonusGameATL() {
    return DailyPvpBonusGameATL::createATL({}, "DPSlotsProxy:BonusGameATL");
}

void DPSlotsProxy::requestFreeSpin() {
    for (int column = 0; column < GameDefine::COLUMNS; ++column)
        getReel().setRollerBgStyle(column, getLitRollerStyle());
    // Comes before the request, because the bet that is sent is read from the spin bar.
    selectBet(getDefaultBetIndex());
    requestSpin(true, false, isQuickSpin());
}

// The columns lit for the free spins go back to normal as the summary starts.
void DPSlotsProxy::onFreeSpinSummaryATLStart(TimeLineEvent& /*event*/) { getReel().resetRollerBgStyle(); }
