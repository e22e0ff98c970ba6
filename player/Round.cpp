/*
 * Runs a whole visit as one coroutine, play(), which the caller moves on through step(). Its waits
 * store a condition, a patience and a name through until() and then suspend; step() tests the
 * condition, and resumes the story when it holds or records a problem when time is up. Taps are
 * such conditions too: they press the finger, and the following step() lifts it. After a problem
 * the story isn't resumed again.
 */
#include "player/Round.h"

#include <cstdio>
#include <filesystem>

#include "engine/graphics/Image.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/HandlerLobby.h"
#include "modules/scene/SceneMgr.h"
#include "ui/controls/Button.h"

namespace {

constexpr const char* TERMS = "MsgBoxTermsOfServices/m_BtnOk";

bool isInLobby() { return SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY; }

std::string card(int themeId) { return "theme" + std::to_string(themeId); }

}  // namespace

// The story starts suspended, so nothing of play() runs here; its first line runs in the first
// step(), which finds no condition.
Round::Round(std::string pictureFolder) : m_folder(std::move(pictureFolder)), m_story(play()) {
    std::filesystem::create_directories(m_folder);
}

Round::~Round() { m_story.handle.destroy(); }

Round::State Round::step(float dt) {
    if (m_story.handle.done()) return m_problem.empty() ? State::Done : State::Failed;
    if (!m_problem.empty()) return State::Failed;
    // A press lasts until the next step, which neither counts as waiting nor looks at the
    // condition, so what follows a tap is judged after the finger is up.
    if (m_pressed) {
        m_finger.release();
        m_pressed = false;
        return State::Playing;
    }
    m_waited += dt;
    // Asked before the patience, so a condition that comes true in the very step where time runs
    // out still wins.
    if (m_condition && !m_condition()) {
        if (m_waited < m_patience) return State::Playing;
        m_problem = "waited " + std::to_string(static_cast<int>(m_patience)) + " s for " + m_awaited;
        savePicture("failed");
        return State::Failed;
    }
    // Cleared before resuming, since the story sets its next condition while it runs; clearing
    // afterwards would wipe that one.
    m_condition = nullptr;
    m_story.handle.resume();
    return m_story.handle.done() ? State::Done : State::Playing;
}

std::suspend_always Round::until(std::function<bool()> condition, float seconds, std::string what) {
    m_condition = std::move(condition);
    m_awaited = std::move(what);
    m_patience = seconds;
    m_waited = 0;
    return {};
}

std::suspend_always Round::untilScene(int sceneId, float seconds) {
    return until([sceneId] { return SceneMgr::getInstance()->getCurrSceneId() == sceneId; }, seconds,
                 "scene " + std::to_string(sceneId));
}

std::suspend_always Round::untilWindow(const std::string& path, float seconds) {
    return until([path] { return Finger::find(path) != nullptr; }, seconds, path);
}

std::suspend_always Round::untilSpinIsOver() {
    return until(
        [this] {
            if (canSpin()) return true;
            // Free spins play by themselves, and end with what they have won.
            constexpr const char* SUMMARY = "MsgBoxFreeSpinsAward/m_BtnBackToGame";
            // The answer stays false even when the press lands: the next step lifts the finger,
            // and the wait goes on until the spin button is ready.
            if (Finger::find(SUMMARY)) m_pressed = m_finger.press(SUMMARY);
            return false;
        },
        200, "the spin button");
}

std::suspend_always Round::pause(float seconds) {
    return until([this, seconds] { return m_waited >= seconds; }, seconds + 1, "time to pass");
}

std::suspend_always Round::tap(const std::string& path, float seconds) {
    // A press that fails is tried again in the next step. One that lands sets m_pressed and
    // resumes the story at once, with the finger still down.
    return until([this, path] { return m_pressed = m_finger.press(path); }, seconds, path);
}

void Round::savePicture(const std::string& name) {
    // What was drawn may have been handed to the screen, and a test draws only now and then.
    auto& director = engine::Director::getInstance();
    if (director.getRunningScene()) director.getRunningScene()->setVisible(true);
    director.step(0);
    char number[8];
    std::snprintf(number, sizeof number, "%02d-", ++m_pictures);
    m_station = name;
    engine::Image::readPixels().savePng(m_folder + "/" + number + name + ".png");
}

// What the player sees while the packages of a theme are not there yet: he is told to wait, and taps again later.
bool Round::isThemeReady(int themeId) {
    return ThemeResMgr::checkThemeResUpToDate(HandlerLobby::getInstance()->getThemeResId(themeId));
}

bool Round::canSpin() {
    const Button* spin = PanelSpinBar::getInstance()->getBtnSpinStart();
    // The pointer is tested before the button is asked anything. find() adds that the button is in
    // the topmost layer that takes touches and can be seen.
    return PanelSpinBar::getInstance()->isEnable() && spin && spin->isVisible() && spin->isEnable() &&
           Finger::find("m_BtnSpinStart");
}

Round::Story Round::play() {
    constexpr int FIRST_THEME = 1;
    constexpr int THEME_FOR_GEMS = 3;

    co_await untilScene(SceneMgr::SCENE_LOADING, 20);
    co_await pause(0.5f);
    savePicture("loading");

    // Only a new player is asked.
    co_await until([] { return Finger::find(TERMS) || isInLobby(); }, 60, "the terms or the lobby");
    if (!isInLobby()) {
        co_await pause(1);
        savePicture("terms");
        co_await tap(TERMS);
        co_await untilScene(SceneMgr::SCENE_LOBBY, 20);
    }
    co_await pause(2);
    savePicture("lobby");

    if (!isThemeReady(FIRST_THEME)) {
        co_await tap(card(FIRST_THEME));
        co_await pause(0.5f);
        savePicture("download");
        // The box may be absent, and a tap on it would then fail the round after 10 s.
        if (Finger::find("MsgBoxCommon/m_BtnOk")) co_await tap("MsgBoxCommon/m_BtnOk");
        co_await until([] { return isThemeReady(FIRST_THEME); }, 60, "the packages of the theme");
    }
    co_await tap(card(FIRST_THEME));
    co_await untilScene(SceneMgr::SCENE_GAME, 30);
    co_await untilSpinIsOver();  // free spins that were left come first
    savePicture("room");

    // Until he wins something.
    for (int spin = 1; spin == 1 || HandlerGame::getInstance()->getAddCoins() <= 0; ++spin) {
        co_await tap("m_BtnSpinStart");
        co_await pause(1);
        if (spin == 1) savePicture("spin");
        co_await untilSpinIsOver();
    }
    co_await pause(2.2f);  // the coins have landed
    savePicture("win");

    co_await tap("m_BtnPayTable");
    co_await pause(1.5f);
    savePicture("pay_table");
    co_await tap("m_BtnClose");
    co_await pause(1);

    co_await tap("m_BtnLobby");
    co_await untilScene(SceneMgr::SCENE_LOBBY, 20);
    co_await pause(1.5f);

    // With the theme unlocked already there is no offer to wait for, and the round would fail
    // here.
    if (!HandlerLobby::getInstance()->isUnlocked(THEME_FOR_GEMS)) {
        co_await tap(card(THEME_FOR_GEMS));
        co_await untilWindow("MsgBoxCommon/m_BtnYes", 10);
        co_await pause(0.5f);
        savePicture("offer");
        co_await tap("MsgBoxCommon/m_BtnYes");
        co_await untilWindow("MsgBoxCommon/m_BtnOk", 10);
        co_await pause(0.5f);
        savePicture("unlocked");
        co_await tap("MsgBoxCommon/m_BtnClose");
        co_await pause(1);
    }

    engine::Input::getInstance().keyPressed(engine::Key::Back);
    co_await untilWindow("MsgBoxCommon/m_BtnYes", 10);
    co_await pause(0.5f);
    savePicture("goodbye");
    co_await tap("MsgBoxCommon/m_BtnYes");
    // The last wait: when it holds, the story returns, and the same step() answers Done.
    co_await until([] { return engine::Director::getInstance().isEnding(); }, 10, "the end");
}
