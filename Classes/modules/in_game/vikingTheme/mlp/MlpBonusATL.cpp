/*
 * Runs the token game from the reset of the board to the return from the bonus screen. A tap takes
 * the next level from the server's answer, so the order of the taps decides what is shown and the
 * choice of token doesn't. The last tap queues the result and the way out: the request to end the
 * game, the award, the curtain and the change of screen. m_tapped and m_levels grow together, so
 * that entry n of both belongs to the same tap.
 */
#include "modules/in_game/vikingTheme/mlp/MlpBonusATL.h"

#include <algorithm>

#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/in_game/vikingTheme/bonus/PanelVikingMiniGameAward.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusGameATL.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusTintIconATL.h"
#include "modules/in_game/vikingTheme/bonus/VikingNotice.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

// A game can't have more taps than there are tokens.
MlpBonusATL::MlpBonusATL(const Info& info)
    : TimeLine("MlpBonusATL"),
      m_info(info),
      m_panel(info.panel),
      m_numTaps(std::min(static_cast<int>(info.answer.picks.size()), PanelMlpBonus::TOKENS)) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

void MlpBonusATL::onStart() {
    // A new start has to count its taps from 0, since both the next level and the end of the game
    // hang on this list.
    m_tapped.clear();
    m_levels.clear();
    auto* board = addAfter(this, nullptr, m_panel->createInitATL());
    auto* ready = addAfter(this, board, createStep("MlpBonusATL:PostInitATL", [this] { onPostInit(); }));
    auto* entry = addAfter(this, ready,
                           createEnterBonusScreenATL("MlpBonusATL:EnterGameATL", SceneMgr::SCENE_MLP_BONUS,
                                                     m_info.choicePanel, "MlpBonusATL::PrePostMlp", 2));
    // Without picks there is no last tap to queue the way out, so it is queued here.
    if (m_numTaps == 0) addAfter(this, entry, createLeaveGameATL());
}

void MlpBonusATL::onPostInit() {
    // The event tells of later changes, so the present pools are shown first.
    updateJackpotPool();
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::UPDATE_VIKING_POOL, this,
                                                &MlpBonusATL::updateJackpotPool);
    if (m_numTaps == 0) return m_panel->disableAllToken();
    m_panel->registerEvent(PanelMlpBonusEvent::TOKEN_CLICK, this, &MlpBonusATL::onTokenClick);
    m_pulse = addAfter(this, nullptr, new VikingBonusTintIconATL(m_panel->getTokens()));
}

void MlpBonusATL::onEnd() {
    HandlerViking::getInstance()->unregisterEvent(this);
    m_panel->unregisterEvent(this);
    leaveBonusScreen(SceneMgr::SCENE_MLP_BONUS);
    m_panel->reset();
    SoundMgr::getInstance()->playDefaultBgm();
}

void MlpBonusATL::updateJackpotPool() { m_panel->updateJackpotPool(HandlerViking::getInstance()->getPools()); }

void MlpBonusATL::onTokenClick(PanelMlpBonusEvent& event) {
    // A token carries -1 until the panel has numbered it.
    if (event.index < 0) return;
    if (m_pulse) m_pulse->removeIconTintFromIndex(event.index);
    // A token counts once, and taps beyond m_numTaps are ignored even if they come before the
    // tokens are disabled.
    if (std::ranges::count(m_tapped, event.index) == 0 && std::ssize(m_tapped) < m_numTaps) playTap(event.index);
}

void MlpBonusATL::playTap(int index) {
    constexpr float BEFORE_AWARD = 1.2f;
    // The size before the push is this tap's number from 0: with two tokens tapped, the third asks
    // for pick 2.
    const int level = m_info.answer.getBonusLvlByIndex(static_cast<int>(m_tapped.size()));
    m_tapped.push_back(index);
    m_levels.push_back(level);
    const bool isLast = std::ssize(m_tapped) == m_numTaps;
    // m_levels must already hold this level, because the panel counts its entries to find the bulb
    // to light.
    auto* show = addAfter(this, nullptr, m_panel->createShowTokenATL({index, level, isLast, m_levels}));
    if (!isLast) return;

    m_panel->disableAllToken();
    addSubTimeLine(createStep("RemoveIconsTintATL", [this] { removeSubTimeLine(m_pulse.get()); }));
    m_result = addAfter(this, show, m_panel->createShowResultATL({level, m_levels, m_tapped}));
    // Starts 1.2 s after the token has been shown, which leaves the result some time on its own
    // before the award.
    addAfter(this, show, createLeaveGameATL(), BEFORE_AWARD);
}

TimeLine* MlpBonusATL::createLeaveGameATL() {
    auto* leave = new TimeLine("MlpBonusATL:LeaveGameATL");
    auto* award = addAfter(leave, nullptr, new Watched<LeaveMlpBonusATL>(m_info.themeId));
    // The frame of a jackpot result loops without end, so it has to be taken away once the award
    // is over.
    award->whenStopped = [this] { removeSubTimeLine(m_result.get()); };
    auto* curtain =
        addAfter(leave, award, new CutSceneATL(UiSystem::getInstance()->getParticleLayer(), false, "CutSceneATL"));
    addAfter(leave, curtain, createStep("MlpBonusATL:LeaveScreen", [] {
                 SoundMgr::getInstance()->playDefaultBgm();
                 leaveBonusScreen(SceneMgr::SCENE_MLP_BONUS);
             }));
    return leave;
}

void LeaveMlpBonusATL::onStart() {
    // The request gets a pointer to a member, so the answer is still there for the step that
    // follows.
    auto* request = addAfter(this, nullptr, new RequestEndMlpBonusATL(&m_request, m_themeId));
    addAfter(this, request, createStep("LeaveMlpBonusATL:PostEndMlp", [this] { onAnswered(); }));
}

void LeaveMlpBonusATL::onAnswered() {
    // Without an answer there is neither an award nor a notice, and the way out goes on.
    if (!m_request.isAnswered()) return;
    const auto& answer = m_request.answer;
    if (answer.isSuccessful()) {
        addSubTimeLine(new ShowBonusGameAwardATL(answer.coins, answer.jackpotIndex));
    } else {
        addSubTimeLine(createVikingNoticeATL("Error occurred when leaving Mlp Bonus game, errorId #0", answer.result));
    }
}
