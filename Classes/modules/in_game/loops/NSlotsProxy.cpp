/*
 * Runs the spins of a slot room on top of BettingProxy, from the request to whatever follows.
 * sendSpinRequestToServer() clears m_effect, stopReels() fills it from the result and hands it to
 * the rolling, and onRollingEnd() reads it column by column to set speed, outline and sounds.
 * After a spin createNextRollingATL() picks one follow-up; those built here carry a tag that later
 * checks of getSequence() rely on. The card gamble starts from a button instead, and may push out
 * an auto spin that is still waiting in m_nextSequence.
 */
#include "modules/in_game/loops/NSlotsProxy.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/double_special_a/ButtonDsa.h"
#include "modules/double_special_a/DsaATL.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/loops/ScatterGameATL.h"
#include "modules/in_game/reels/NReel.h"
#include "modules/in_game/timeline/BonusGameATL.h"
#include "modules/in_game/timeline/FreeSpinSummaryATL.h"
#include "modules/in_game/vikingTheme/VikingFreespinBetFireATL.h"
#include "modules/in_game/windows/PanelAutoSpinSetting.h"
#include "modules/in_game/windows/PanelThemeIntroduction.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/newTournaments/room/PanelTournmentsIngameUI.h"
#include "modules/sound/SoundMgr.h"
#include "modules/top_bar/PanelTopPalette.h"
#include "ui/controls/Button.h"

namespace {
constexpr int DEFAULT_ICONS = 13;  // of a theme without a pay table
// Columns count from 0, so the last one is one less than their number.
constexpr int LAST_COLUMN = GameDefine::COLUMNS - 1;
constexpr float ANTICIPATION_SPEED = 1.5f;
constexpr int SPECIAL_WILD_BADGE = 4;
constexpr int THEME_WITHOUT_LIGHTNING = 34;
}  // namespace

NSlotsProxy::NSlotsProxy(const std::string& name, int firstNid) : BettingProxy(name, firstNid) {}

// Null without a reel, and also if m_reel is of another class, so callers have to test the result.
NReel* NSlotsProxy::getReel() const { return dynamic_cast<NReel*>(m_reel); }

void NSlotsProxy::initInGameUi() {
    BettingProxy::initInGameUi();
    hideFreeSpinBet();
}

// Every icon that pays.
void NSlotsProxy::initIcons() {
    // An icon counts as soon as one of its pays is above 0: pays of 0, 0, 5 put it in the list,
    // and 0, 0, 0 leave it out.
    std::vector<int> icons;
    const auto& payTable = HandlerTheme::getInstance()->getIconInfo();
    for (const auto& icon : payTable) {
        if (std::any_of(icon.pays.begin(), icon.pays.end(), [](auto pay) { return pay > 0; })) {
            icons.push_back(icon.iconId);
        }
    }
    // Only an empty pay table leads to the default icons 1 to 13. A table in which nothing pays
    // gives an empty list instead.
    for (int icon = 1; payTable.empty() && icon <= DEFAULT_ICONS; ++icon) icons.push_back(icon);
    if (m_reel) m_reel->initIcons(m_themeId, icons, icons);
}

void NSlotsProxy::registerEvents() {
    BettingProxy::registerEvents();
    PanelSpinBar::getInstance()->registerEvent(PanelSpinBarEvent::REQUEST_DOUBLE_SPECIAL_A, this,
                                               &NSlotsProxy::onSpinBarDoubleSpecialAClick);
    HandlerDoubleSpecialA::getInstance()->registerEvent(HandlerDoubleSpecialAEvent::DOUBLE_SPECIA_UPDATE, this,
                                                        &NSlotsProxy::onDoubleSpecialInfoUpdate);
    // Not every room has an introduction window, hence the test here and in unregisterEvents().
    if (m_introduction) {
        m_introduction->registerEvent(PanelThemeIntroductionEvent::THEME_INTRO_CLOSE, this,
                                      &NSlotsProxy::onThemeIntroductionClose);
    }
}

void NSlotsProxy::unregisterEvents() {
    BettingProxy::unregisterEvents();
    HandlerDoubleSpecialA::getInstance()->unregisterEvent(this);
    if (m_introduction) m_introduction->unregisterEvent(this);
}

void NSlotsProxy::onEnd() {
    // The sound and the button's animation aren't parts of this time line, so they have to be
    // stopped by hand when it ends.
    stopQuickSpeedSfx();
    if (auto* gamble = PanelSpinBar::getInstance()->getBtnDoubleSpecialA()) gamble->enableAnimation(false);
    BettingProxy::onEnd();
}

void NSlotsProxy::updateSpinBarEnableState() {
    BettingProxy::updateSpinBarEnableState();
    // During the opening the base alone decides; the gamble button keeps the state it had.
    if (m_gameBegin) return;
    // The gamble may take the place of an auto spin that has not begun.
    const bool isFree =
        !m_rolling && (!m_nextSequence || (getSequence() == SEQUENCE_AUTO_SPIN && !m_nextSequence->isRunning()));
    if (auto* gamble = PanelSpinBar::getInstance()->getBtnDoubleSpecialA()) {
        // Visible under the same conditions that onSpinBarDoubleSpecialAClick() checks again,
        // since things may change between this update and the click.
        gamble->setVisible(isFree && HandlerDoubleSpecialA::getInstance()->isAvailable());
    }
}

// While a bonus icon may still come, the player can't cut the wait short.
bool NSlotsProxy::isStoppable() { return BettingProxy::isStoppable() && !isAnticipating(); }

// The scatter game's own spins count in the same place.
void NSlotsProxy::updateFreeSpinEffect() {
    if (getSequence() != SEQUENCE_SCATTER_GAME || m_gameBegin || !m_freeSpinEffect) {
        BettingProxy::updateFreeSpinEffect();
        return;
    }
    // The cast relies on the tag: createScatterGameATL() gives SEQUENCE_SCATTER_GAME to a
    // ScatterGameATL, so no other kind of part may be tagged with it.
    const int count = static_cast<ScatterGameATL*>(m_nextSequence.get())->getFreeSpinCount();
    // The auto spin mark shows only when no free spins are left. With auto spin on, a count of 3
    // gives {false, 3} and a count of 0 gives {true, 0}.
    m_freeSpinEffect->updateFreeSpinInfo({m_autoSpin && count == 0, count});
}

// In some themes a high bet brings special wilds: lightning says so.
void NSlotsProxy::setBetInfo(PanelSpinBar::BET_INFO_tag info) {
    BettingProxy::setBetInfo(info);
    auto* bar = PanelSpinBar::getInstance();
    const auto* theme = HandlerLobby::getInstance()->getThemeAppendInfo(m_themeId);
    // The bet is read back from the bar, so the base has to set it first. A bet equal to the base
    // bet is enough: with a base of 500, 500 brings lightning and 499 removes it. A theme without
    // append info falls into the other branch, which also clears what an earlier bet has left.
    if (theme && theme->appendType == SPECIAL_WILD_BADGE && m_themeId != THEME_WITHOUT_LIGHTNING &&
        bar->getBetInfo().bet >= HandlerTheme::getInstance()->getSpecialWildBaseBet()) {
        bar->addBetLightningMc();
    } else {
        bar->romoveBetLightningMc();
    }
}

int NSlotsProxy::sendSpinRequestToServer() {
    // A quick spin skips collectAnticipation(), so without this reset it would run with the effect
    // of the spin before.
    m_effect = {};
    return BettingProxy::sendSpinRequestToServer();
}

RollingATL* NSlotsProxy::createRollingATL(const RollingATL::PRE_SPIN_INFO_tag& info) {
    auto* rolling = BettingProxy::createRollingATL(info);
    // The event comes as a column comes to rest, and drives the speed and sounds of the columns
    // after it.
    if (rolling) rolling->registerEvent(RollingATLEvent::ROLLINGATL_EVENT_ROLL_END, this, &NSlotsProxy::onRollingEnd);
    return rolling;
}

void NSlotsProxy::stopReels() {
    if (!PanelAutoSpinSetting::getInstance()->isQuickSpin()) collectAnticipation();
    // The rolling gets its effect before the base stops the reels, so that it knows it when the
    // first column comes to rest. After a quick spin the effect is still the empty one from the
    // request.
    if (auto* rolling = dynamic_cast<VolatileRollingATL*>(m_rolling.get())) rolling->setEffectInfo(m_effect);
    BettingProxy::stopReels();
}

// Only bonus icons keep the player waiting here. Where the scatters are says which of their sounds still matter.
void NSlotsProxy::collectAnticipation() {
    auto* spin = HandlerGame::getInstance();
    m_effect = {};
    // A negative index becomes 0, which stands for no change of speed from here on: -1 gives 0 and
    // no waiting, 3 stays 3 and for bonus icons turns the waiting on.
    m_effect.scatterIndex = std::max(spin->getScatterChangeSpeedIndex(), 0);
    m_effect.bonusIndex = std::max(spin->getBonusChangeSpeedIndex(), 0);
    m_effect.bonusAnticipation = m_effect.bonusIndex > 0;
}

// A column rests: the next one may run faster, and the sounds of its special icons depend on what is still possible.
void NSlotsProxy::onRollingEnd(RollingATLEvent& event) {
    auto* reel = getReel();
    if (!reel) return;
    // There is no next column to prepare after the last one, so the background and the sound go
    // back to normal and the rest is skipped.
    if (event.column >= LAST_COLUMN) {
        reel->resetRollerBgStyle();
        stopQuickSpeedSfx();
        return;
    }
    const int next = event.column + 1;
    // Compares with the column about to stop, not the one at rest. With a bonusIndex of 2, the
    // rest of column 1 changes nothing as 2 < 2 fails, while the rest of column 2 speeds up column
    // 3, and so on to the last.
    if (isAnticipating() && m_effect.bonusIndex < next) {
        reel->setRollersSpeedFactor(next, ANTICIPATION_SPEED);
        reel->setRollerOutLine(next, "particles/line03.plist");
        // Several columns may speed up in one spin, but they share one sound: it starts with the
        // first of them and runs until stopQuickSpeedSfx().
        if (m_quickSpeedSfx <= 0) {
            m_quickSpeedSfx = SoundMgr::getInstance()->playSfx(SoundConfig::SFX_PVE_ROLLER_QUICK_SPEED);
        }
    }
    const int columnsLeft = LAST_COLUMN - event.column;
    auto* theme = HandlerTheme::getInstance();
    // A sound still matters if its icons have a change of speed in this spin, or if the columns
    // left could hold the whole minimum by themselves. With five columns and a minimum of 3, the
    // rest of column 1 leaves 3 columns, which is enough; after column 2 only 2 are left, and then
    // the index decides.
    reel->endSoundControl(next, m_effect.scatterIndex > 0 || columnsLeft >= theme->getMinScatterIconCount(),
                          m_effect.bonusIndex > 0 || columnsLeft >= theme->getMinBonusIconCount());
}

void NSlotsProxy::stopQuickSpeedSfx() {
    if (m_quickSpeedSfx > 0) SoundMgr::getInstance()->stopSfx(m_quickSpeedSfx);
    // 0 means that nothing is playing, so repeated calls do nothing and the next fast column can
    // start the sound again.
    m_quickSpeedSfx = 0;
}

// The opening: what is special about the theme, once, and the jackpot.

TimeLine* NSlotsProxy::createOnGameBeginATL() {
    auto* sequence = new TimeLine("NSlotsProxy:OnGameBeginATL");
    TimeLine* introduction = nullptr;
    auto* lobby = HandlerLobby::getInstance();
    const auto* visit = lobby->getThemeVisitInfo(m_themeId);
    // A theme without visit info counts as not introduced yet.
    if (m_introduction && lobby->isShowIntroduceDialog(m_themeId) && !(visit && visit->isIntroductionShown)) {
        introduction = new ProxyTimeLine("NSlotsProxy:introduction", this, &NSlotsProxy::onIntroductionStart, false, 0,
                                         &NSlotsProxy::onIntroductionUpdate);
        sequence->addSubTimeLine(introduction);
    }
    // The jackpot waits for the introduction to end. Without one, introduction is null and the
    // jackpot has nothing to wait for.
    sequence->addSubTimeLine(
        new ProxyTimeLine("NSlotsProxy:JackpotHeadEffect", this, &NSlotsProxy::onJackpotHeadEffectStart), introduction);
    return sequence;
}

void NSlotsProxy::onIntroductionStart(TimeLineEvent& /*event*/) {
    auto* room = m_room.room;
    // Set before open(), and only if there is a parent to show the window in: this flag keeps the
    // introduction's time line running, and the jackpot behind it waiting, until the window
    // reports that it has closed.
    m_introOpen = room->getParent() != nullptr;
    m_introduction->open(room->getParent(), room->getScreenPosition(), PanelSpinBar::getInstance());
    HandlerLobby::getInstance()->setShowIntroductionMark(m_themeId, true);
}

void NSlotsProxy::onThemeIntroductionClose(PanelThemeIntroductionEvent& /*event*/) {
    // Lets onIntroductionUpdate() return false, which ends the introduction.
    m_introOpen = false;
    if (HandlerNewTournaments::getInstance()->getCurRoundId() > 0)
        PanelTournmentsIngameUI::getInstance()->showTournamentsUI();
}

void NSlotsProxy::onJackpotHeadEffectStart(TimeLineEvent& /*event*/) {
    PanelTopPalette::getInstance()->actionJackpotHeadEffect();
}

// What follows: the first that applies.

TimeLine* NSlotsProxy::createNextRollingATL(float& /*delay*/) {
    auto* theme = HandlerTheme::getInstance();
    // Nothing new may begin once the player is on his way out.
    if (isLeaving()) return nullptr;
    auto* metaGame = HandlerMetaGame::getInstance();
    // The order is the priority. Games already won come before pop-ups, and pop-ups before free
    // spins; auto spin goes on only when nothing else is due.
    if (metaGame->isAllowPlayMetagame() || metaGame->metagameCoinNumChanged()) return createNextMetaGameATL();
    if (isBonusGameDue()) return createNextBonusGameATL();
    if (HandlerScatterGame::getInstance()->isAvailableIn(m_themeId)) return createScatterGameATL();
    if (NotificationMgr::getInstance()->hasInGamePendingNotification()) return createNotificationATL();
    if (isFreeSpinDue()) return createNextFreeSpinATL();
    if (theme->isFreeSpinJustEnded()) {
        // Cleared before the summary is built, or the next pass would find the free spins just
        // ended once more and show it again.
        theme->resetFreeSpinEndState();
        // He may have been in the lobby between them: then only the server knows the whole sum.
        const int64_t total =
            std::max(HandlerFreeSpinControl::getInstance()->getFreeSpinTotalCoins(), theme->getFreeSpinTotalWin());
        return createFreeSpinSummaryATL(FreeSpinSummaryATL::KIND_COINS, theme->getFreeSpinsPlayed(), total);
    }
    return createNextAutoSpinATL();
}

TimeLine* NSlotsProxy::createNextMetaGameATL() {
    // The tag is what getSequence() is compared with later, so each kind of follow-up needs its
    // own.
    return tag(MetaGameATL::createATL({true}, "MetaGameATL"), SEQUENCE_META_GAME);
}

TimeLine* NSlotsProxy::createScatterGameATL() {
    ScatterGameATL::INFO_tag info;
    // The scatter game plays its own spins, so it takes along the settings of the moment, the
    // room, the reel and the win limits of this loop.
    info.quickSpin = PanelAutoSpinSetting::getInstance()->isQuickSpin();
    info.room = m_room;
    info.reel = m_reel;
    info.lines = PanelSpinBar::getInstance()->getBetInfo().lines;
    info.themeId = m_themeId;
    info.resId = m_resId;
    info.maxLines = m_maxLines;
    info.bigWin = m_bigWin;
    info.superBigWin = m_superBigWin;
    info.megaBigWin = m_megaBigWin;
    return tag(ScatterGameATL::createATL(info, "ScatterGameATL"), SEQUENCE_SCATTER_GAME);
}

void NSlotsProxy::onDoubleSpecialInfoUpdate(IEvent& /*event*/) {
    auto* gamble = PanelSpinBar::getInstance()->getBtnDoubleSpecialA();
    // Switches the animation on only; onEnd() switches it off. Whether the button is seen is
    // decided in updateSpinBarEnableState().
    if (gamble && HandlerDoubleSpecialA::getInstance()->isAvailable()) gamble->enableAnimation(true);
}

// The card gamble stakes the last win.
void NSlotsProxy::onSpinBarDoubleSpecialAClick(PanelSpinBarEvent& /*event*/) {
    if (m_rolling || isLeaving() || !HandlerDoubleSpecialA::getInstance()->isAvailable()) return;
    // A follow-up that is running can't be replaced, and a waiting one only if it is an auto spin.
    if (m_nextSequence && (getSequence() != SEQUENCE_AUTO_SPIN || m_nextSequence->isRunning())) return;
    auto* gamble = createNextDsaGameATL();
    // The gamble is built before anything is taken away, so if there is none the waiting auto spin
    // stays in its slot.
    if (!gamble) return;
    removeResult();
    // The slot has to be emptied first: addPart() merely overwrites it, and the old auto spin
    // would remain a part of the loop and still begin.
    removePart(m_nextSequence);
    addPart(m_nextSequence, gamble, &NSlotsProxy::onNextRollingATLSkipOrEnd);
}

TimeLine* NSlotsProxy::createNextDsaGameATL() {
    auto* handler = HandlerDoubleSpecialA::getInstance();
    DsaATL::INFO_tag info;
    info.gameId = handler->getGameId();
    info.baseCoins = handler->getBaseCoins();
    // The gamble works on the title and label of the spin bar itself, not on copies of their text.
    info.winTitle = PanelSpinBar::getInstance()->getLabWinTitle();
    info.winLabel = PanelSpinBar::getInstance()->getLblWin();
    return tag(DsaATL::createATL(info, "DsaATL"), SEQUENCE_CARD_GAMBLE);
}

// Some themes raise the bet of their free spins, and show by how much.

void NSlotsProxy::requestFreeSpin() {
    if (HandlerLobby::getInstance()->isFeature(m_themeId, HandlerLobby::THEME_FEATURE::TF_FREE_SPIN_BET_MULTIPLE)) {
        // Shown before the request goes out, so showFreeSpinBet() reads the free count as it was
        // before this spin.
        showFreeSpinBet();
    }
    BettingProxy::requestFreeSpin();
}

// Without a win nothing follows that would end their state, in which coins from elsewhere aren't shown.
void NSlotsProxy::onFreeSpinSummaryATLStart(TimeLineEvent& /*event*/) {
    // Happens with or without a win, as the raised bet belongs to the free spins that are now
    // over.
    hideFreeSpinBet();
    auto* freeSpins = HandlerFreeSpinControl::getInstance();
    if (freeSpins->getFreeSpinTotalCoins() <= 0) freeSpins->resetFreeSpinState();
}

void NSlotsProxy::showFreeSpinBet() {
    auto* spin = HandlerGame::getInstance();
    VikingFreespinBetFireATL::INFO_tag info;
    info.panel = m_room.freeSpinBetPanel;
    info.label = m_room.freeSpinBetLabel;
    // With free spins left the multiple of the next one is shown, otherwise that of the current
    // one.
    info.multiple = HandlerTheme::getInstance()->getFreeCount() > 0 ? spin->getNextFreeSpinBetMultiple()
                                                                    : spin->getFreeSpinBetMultiple();
    // The panel has one effect at a time; an older one goes before its slot is filled again.
    removePart(m_freeSpinBet);
    m_freeSpinBet = VikingFreespinBetFireATL::createATL(info, getName() + "::VikingFreespinBetFireATL");
    addSubTimeLine(m_freeSpinBet.get());
}

void NSlotsProxy::hideFreeSpinBet() {
    removePart(m_freeSpinBet);
    // Rooms without raised free spin bets may have no such panel.
    if (m_room.freeSpinBetPanel) m_room.freeSpinBetPanel->setVisible(false);
}
