/*
 * Runs a bonus from the choice to the game by adding steps to itself as the answers come in. A
 * game is first requested from the server, and a step behind the request decides between an error
 * notice, ending the game unseen, and playing it. The records of the choice and the requests live
 * in this timeline, because those later steps read them. Two free functions bring a game's screen
 * in behind a curtain and take it away again.
 */
#include "modules/in_game/vikingTheme/bonus/VikingBonusGameATL.h"

#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/in_game/vikingTheme/bonus/VikingNotice.h"
#include "modules/in_game/vikingTheme/fortKnox/FortKnoxATL.h"
#include "modules/in_game/vikingTheme/mlp/MlpBonusATL.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/UiSystem.h"

VikingBonusGameATL::VikingBonusGameATL(int kind, int themeId, PanelVikingGameRoom* room)
    : TimeLine("VikingBonusGameATL"), m_kind(kind), m_themeId(themeId), m_room(room) {}

void VikingBonusGameATL::onStart() {
    // The steps below report into these records, so a new run must not find the results of an
    // earlier one.
    m_choice = {};
    m_mlp = {};
    m_fortKnox = {};
    auto* panel = PanelSelMiniGame::getInstance();
    panel->setGameRoom(m_room);
    // Only BONUS_CHOICE opens the selection and its music. The other two kinds go straight to
    // their request, and an unknown kind queues nothing.
    if (m_kind == HandlerViking::BONUS_CHOICE) {
        SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_VIKING_SELECT_BONUS);
        auto* choice = addAfter(this, nullptr, new SelectMiniGameATL(&m_choice, panel, m_room, m_themeId));
        addAfter(this, choice, createStep("VikingBonusGameATL:PostSelect", [this] { requestChosenGame(); }));
    } else if (m_kind == HandlerViking::BONUS_MLP) {
        requestMlp();
    } else if (m_kind == HandlerViking::BONUS_FORT_KNOX) {
        requestFortKnox();
    }
}

void VikingBonusGameATL::onEnd() { closeChoice(); }

// A game that is entered closes it behind the curtain. Without a game the room must come back all the same.
void VikingBonusGameATL::closeChoice() {
    auto* panel = PanelSelMiniGame::getInstance();
    // Once a game has been entered, the choice was closed behind the curtain. Returning here then
    // leaves the music alone too.
    if (!panel->isOpen()) return;
    panel->close();
    SoundMgr::getInstance()->playDefaultBgm();
}

void VikingBonusGameATL::requestChosenGame() {
    // CHOSEN_NONE matches neither line, so nothing more is queued and onEnd closes the choice.
    if (m_choice.chosen == SelectMiniGameATL::CHOSEN_MLP) requestMlp();
    if (m_choice.chosen == SelectMiniGameATL::CHOSEN_FORT_KNOX) requestFortKnox();
}

void VikingBonusGameATL::requestMlp() {
    auto* request = addAfter(this, nullptr, new RequestEnterMlpATL(&m_mlp, m_themeId));
    // The answer is handled in a step of its own, which starts when the request has ended and its
    // record is filled.
    addAfter(this, request, createStep("VikingBonusGameATL:PostEnterMlp", [this] { onMlpAnswered(); }));
}

void VikingBonusGameATL::onMlpAnswered() {
    if (!m_mlp.isAnswered()) return;
    // A result other than 0 is an error. With 0 the game is entered if its scene exists, and
    // otherwise it is just ended on the server. The choice is closed here in the first two cases,
    // while the game itself gets the panel and closes it on the way in.
    if (m_mlp.answer.result != 0) {
        closeChoice();
        addSubTimeLine(createVikingNoticeATL("Error Occurred when entering Mlp Bonus game."));
    } else if (!SceneMgr::getInstance()->getScene(SceneMgr::SCENE_MLP_BONUS)) {
        closeChoice();
        addSubTimeLine(new LeaveMlpBonusATL(m_themeId));  // the server has decided it anyway
    } else {
        addSubTimeLine(new MlpBonusATL({.answer = m_mlp.answer,
                                        .themeId = m_themeId,
                                        .panel = PanelMlpBonus::getInstance(),
                                        .choicePanel = PanelSelMiniGame::getInstance()}));
    }
}

void VikingBonusGameATL::requestFortKnox() {
    auto* request = addAfter(this, nullptr, new RequestEnterFortKnoxATL(&m_fortKnox, m_themeId));
    addAfter(this, request, createStep("VikingBonusGameATL:PostEnterFortKnox", [this] { onFortKnoxAnswered(); }));
}

void VikingBonusGameATL::onFortKnoxAnswered() {
    if (!m_fortKnox.isAnswered()) return;
    const auto& answer = m_fortKnox.answer;
    if (!answer.isSuccessFul()) {
        closeChoice();
        addSubTimeLine(createVikingNoticeATL("Error occurred on Entering Vuvu Vuru Game, err Id=#0", answer.result));
    } else if (answer.isEnded() || !SceneMgr::getInstance()->getScene(SceneMgr::SCENE_FORT_KNOX)) {
        closeChoice();
        addSubTimeLine(new LeaveFortKnoxATL(m_themeId));
    } else {
        addSubTimeLine(new FortKnoxATL({.themeId = m_themeId,
                                        .chests = answer.chests,
                                        .board = {.totalScore = answer.totalScore,
                                                  .nextGoal = answer.nextGoal,
                                                  .maxScore = answer.maxScore,
                                                  .goalsReached = answer.getCurrentLvl(),
                                                  .goals = answer.goals},
                                        .isEnded = answer.isEnded(),
                                        .panel = PanelFortKnox::getInstance(),
                                        .choicePanel = PanelSelMiniGame::getInstance()}));
    }
}

// The close of the choice and the push of the screen both hang on the curtain, so the change
// happens while it covers the view. The music hangs on the push: with a musicDelay of 0.8, as
// FortKnoxATL passes, it starts 0.8 after the screen has been entered.
TimeLine* createEnterBonusScreenATL(const std::string& name, int sceneId, PanelSelMiniGame* choice,
                                    const std::string& musicName, float musicDelay) {
    auto* entry = new TimeLine(name);
    auto* curtain =
        addAfter(entry, nullptr, new CutSceneATL(UiSystem::getInstance()->getParticleLayer(), true, "CutSceneATL"));
    addAfter(entry, curtain, choice->createCloseATL());
    // The id is captured by value, because the step runs long after this function has returned.
    auto* screen =
        addAfter(entry, curtain,
                 createStep(name + ":EnterScreen", [sceneId] { SceneMgr::getInstance()->pushSubScene(sceneId); }));
    addAfter(entry, screen,
             createStep(musicName, [] { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BGM_VIKING_FREE_SPIN); }),
             musicDelay);
    return entry;
}

// With whatever the player has opened above it.
void leaveBonusScreen(int sceneId) { SceneMgr::getInstance()->popSubScene(sceneId); }
