/*
 * Plays the game in rounds: the player picks cards, the server is asked for their values, and the
 * win is shown. Each stage is added to the running FortKnoxATL by the step before it, so onResult
 * decides whether another round or the end follows. The state of the game is in m_game, where the
 * wait writes the picks, the request its answer, and createWinScoretATL the new totals. A glow
 * runs beside the wait and a light beside the win, and both are removed from outside. Leaving is a
 * timeline of its own, which also serves games that are never shown.
 */
#include "modules/in_game/vikingTheme/fortKnox/FortKnoxATL.h"

#include <algorithm>

#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/in_game/vikingTheme/bonus/PanelVikingMiniGameAward.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusGameATL.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusTintIconATL.h"
#include "modules/in_game/vikingTheme/bonus/VikingNotice.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

// --- The picks of a round

void WaitClickingFortKnoxIcon::onStart() {
    // The picks of the last round stay in the list until this moment, so steps built after a
    // result can still use them.
    m_picks->clear();
    m_panel->setFortKnoxEnable(true);
    m_panel->registerEvent(PanelFortKnoxEvent::PICK_ICON, this, &WaitClickingFortKnoxIcon::onPick);
}

void WaitClickingFortKnoxIcon::onPick(PanelFortKnoxEvent& event) {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FORK_KNOX_SELECT_CARD);
    // A second tap on the same card plays its sound but does not count as a pick.
    if (std::ranges::count(*m_picks, event.index) > 0) return;
    m_panel->selectIcon(event.index);
    m_picks->push_back(event.index);
    // Picking stops at once and not at the next update, or a quick further tap could add one card
    // too many.
    if (getPicksLeft() == 0) stopPicking();
    // Sent after the pick is stored, so the count includes it: with two picks a round, the events
    // carry 1 and then 0.
    dispatchEvent(WaitClickingFortKnoxIconEvent(getPicksLeft(), event.index));
}

void WaitClickingFortKnoxIcon::stopPicking() {
    m_panel->unregisterEvent(this);
    m_panel->setFortKnoxEnable(false);
}

// --- The game

FortKnoxATL::FortKnoxATL(const Info& info) : TimeLine("FortKnoxATL"), m_info(info), m_panel(info.panel) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

void FortKnoxATL::onStart() {
    m_game = {m_info.chests, m_info.board, {}, {}};
    auto* entry = addAfter(this, nullptr, createEnterGameATL());
    // A game that is already over shows its board and leaves, without a round.
    if (m_info.isEnded) {
        addAfter(this, entry, createLeaveGameATL());
        return;
    }
    addAfter(this, entry, createWaitForSelectIconsATL(true));
    // Hangs on the entry like the first wait, so the glow begins together with the picking.
    addAfter(this, entry, createStep("FortKnoxATL:StartPulse", [this] { startPulse(); }));
}

// The step that leaves the screen will not run after an abort, so the screen is taken down here.
void FortKnoxATL::onAbort() { leaveBonusScreen(SceneMgr::SCENE_FORT_KNOX); }

void FortKnoxATL::onEnd() {
    // The pool event was registered on entry, and the handler must not go on calling a game that
    // has ended.
    HandlerViking::getInstance()->unregisterEvent(this);
    m_panel->reset();
    SoundMgr::getInstance()->playDefaultBgm();
}

TimeLine* FortKnoxATL::createEnterGameATL() {
    auto* entry = new TimeLine("FortKnoxATL:EnterGameATL");
    auto* board = addAfter(entry, nullptr, m_panel->createInitATL(m_game.board));
    // The pools are filled in once by hand, and from then on the event keeps them up to date.
    auto* pools = addAfter(entry, board, createStep("FortKnoxATL:PostInitATL", [this] {
                               updateJackpotPool();
                               HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::UPDATE_VIKING_POOL, this,
                                                                           &FortKnoxATL::updateJackpotPool);
                           }));
    addAfter(entry, pools,
             createEnterBonusScreenATL("FortKnoxATL:EnterScreenATL", SceneMgr::SCENE_FORT_KNOX, m_info.choicePanel,
                                       "FortKnoxATL:MusicATL", 0.8f));
    return entry;
}

void FortKnoxATL::updateJackpotPool() { m_panel->updateJackpotPool(HandlerViking::getInstance()->getPools()); }

void FortKnoxATL::startPulse() {
    // The old glow goes first, so two never tint the same cards.
    removeSubTimeLine(m_pulse.get());
    m_pulse = addAfter(this, nullptr, new VikingBonusTintIconATL(m_panel->getIcons()));
}

// A round is a chain: the notice, except in the first round, then the wait for the picks, then the
// request. The chain ends there, and onResult adds what follows to the game itself.
TimeLine* FortKnoxATL::createWaitForSelectIconsATL(bool isFirst) {
    auto* round = new TimeLine("FortKnoxATL wait select icons.");
    auto* notice = isFirst ? nullptr : addAfter(round, nullptr, m_panel->createShowNoticeATL());
    auto* wait = addAfter(round, notice, new Watched<WaitClickingFortKnoxIcon>(m_panel, &m_game.picks));
    wait->registerEvent(WaitClickingFortKnoxIconEvent::CHANGE_PICKS_NUM, this, &FortKnoxATL::onPicksNumChanged);
    // The glow does not end by itself, so it is removed as soon as the wait is over.
    wait->setWhenOver([this] { removeSubTimeLine(m_pulse.get()); });
    addAfter(round, wait, createStep("FortKnoxATL:PostSelectIcons", [this] { requestResult(); }));
    return round;
}

void FortKnoxATL::onPicksNumChanged(WaitClickingFortKnoxIconEvent& event) {
    // The picked card stops glowing, and the others go on until the round's picks are complete.
    if (m_pulse) m_pulse->removeIconTintFromIndex(event.index);
    addSubTimeLine(new ChangePicksNumATL(event.picksLeft, m_panel));
}

void FortKnoxATL::requestResult() {
    auto* request = addAfter(this, nullptr, new RequestSelFortKnoxATL(&m_game.request, m_info.themeId));
    addAfter(this, request, createStep("FortKnoxATL:PostSelFortKnox", [this] { onResult(); }));
}

void FortKnoxATL::onResult() {
    constexpr float BEFORE_LIGHT = 2;
    if (!m_game.request.isAnswered()) return;
    const auto& answer = m_game.request.answer;
    if (!answer.isSuccssful()) {
        auto* box = createVikingNoticeATL("Errors Occured when playing Vuvu Vuru. ErrorId=#0", answer.result);
        // The box comes first and the game is left once it has closed.
        addAfter(this, addAfter(this, nullptr, box), createLeaveGameATL());
        return;
    }
    removeSubTimeLine(m_resultLight.get());
    auto* win = addAfter(this, nullptr, createWinScoretATL());
    win->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &FortKnoxATL::removeResultLight);
    // Starts 2 after the win does and runs beside it. It has no end of its own in this sequence:
    // the stop of the win removes it.
    m_resultLight = addAfter(this, nullptr, m_panel->createResultLightATL(m_game.picks), BEFORE_LIGHT);
    if (answer.isEnd()) {
        addAfter(this, win, m_panel->createHideResultIconATL(m_game.picks));
        addAfter(this, win, createLeaveGameATL());
        return;
    }
    // The glow, the hiding of the result cards and the next wait all hang on the change of round,
    // so the player can pick again once the board shows the new goal.
    auto* next = addAfter(this, win, m_panel->createNextRoundATL({answer.totalScore, answer.nextGoal}));
    next->registerEvent(TimeLineEvent::TIME_LINE_STOP, this, &FortKnoxATL::startPulse);
    addAfter(this, next, m_panel->createHideResultIconATL(m_game.picks));
    addAfter(this, next, createWaitForSelectIconsATL(false));
}

// Moves the board on to the answer and gathers what the reward animation needs. It is called once
// for each answer, because a second call would find the goal already replaced.
TimeLine* FortKnoxATL::createWinScoretATL() {
    const auto& answer = m_game.request.answer;
    FortKnoxRewardData reward;
    reward.isEnded = answer.isEnd();
    reward.totalScore = m_game.board.totalScore = answer.totalScore;
    reward.goalsReached = m_game.board.goalsReached = answer.reachedLevel;
    // The reward gets the goal this round was played for, and the board the next one. With 500 on
    // the board and 800 in the answer, the reward shows 500 and the board keeps 800.
    reward.goal = std::exchange(m_game.board.nextGoal, answer.nextGoal);
    // The first value belongs to the card tapped first. Both picks must be there, which the end of
    // the wait ensures.
    reward.picks = {{m_game.picks[0], answer.firstPickValue}, {m_game.picks[1], answer.secondPickValue}};
    // Added in 64 bits, so two large values cannot overflow an int.
    reward.pickedScore = int64_t{answer.firstPickValue} + answer.secondPickValue;
    reward.chests = m_game.chests;
    return m_panel->createRewardATL(reward);
}

// The award is shown while the game's screen is still up. Then the curtain covers it, and the
// screen is left behind that.
TimeLine* FortKnoxATL::createLeaveGameATL() {
    auto* leave = new TimeLine("FortKnoxATL:LeaveGameATL");
    auto* award = addAfter(leave, nullptr, new LeaveFortKnoxATL(m_info.themeId));
    auto* curtain =
        addAfter(leave, award, new CutSceneATL(UiSystem::getInstance()->getParticleLayer(), false, "CutSceneATL"));
    addAfter(leave, curtain,
             createStep("FortKnoxATL:LeaveScreen", [] { leaveBonusScreen(SceneMgr::SCENE_FORT_KNOX); }));
    return leave;
}

// --- Its end

void LeaveFortKnoxATL::onStart() {
    auto* request = addAfter(this, nullptr, new RequestEndFortKnoxATL(&m_request, m_themeId));
    addAfter(this, request, createStep("LeaveFortKnoxATL:PostEndFortKnox", [this] { onAnswered(); }));
}

void LeaveFortKnoxATL::onAnswered() {
    // Without an answer nothing is shown, and the timeline simply comes to its end.
    if (!m_request.isAnswered()) return;
    // The music changes before the award or the error notice appears.
    SoundMgr::getInstance()->playDefaultBgm();
    if (m_request.answer.isSuccssful()) {
        addSubTimeLine(new ShowFortKnoxRewardsATL(m_request.answer.jackpotIndex, m_request.answer.coins));
    } else {
        addSubTimeLine(createVikingNoticeATL("Error occurred on leaving Vuvu Vuru game."));
    }
}
