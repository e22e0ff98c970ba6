#include "player/Round.h"

#include <cstdio>
#include <filesystem>

#include "engine/graphics/Image.h"
#include "engine/scene/Director.h"
#include "modules/scene/SceneMgr.h"

Round::Round(std::string pictureFolder) : m_folder(std::move(pictureFolder)), m_story(play()) {
    std::filesystem::create_directories(m_folder);
}

Round::~Round() { m_story.handle.destroy(); }

Round::State Round::step(float dt) {
    if (m_story.handle.done()) return m_problem.empty() ? State::Done : State::Failed;
    if (!m_problem.empty()) return State::Failed;
    if (m_pressed) {
        m_finger.release();
        m_pressed = false;
        return State::Playing;
    }
    m_waited += dt;
    if (m_condition && !m_condition()) {
        if (m_waited < m_patience) return State::Playing;
        m_problem = "waited " + std::to_string(static_cast<int>(m_patience)) + " s for " + m_awaited;
        savePicture("failed");
        return State::Failed;
    }
    m_condition = nullptr;
    m_story.handle.resume();
    return State::Playing;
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

std::suspend_always Round::pause(float seconds) {
    return until([this, seconds] { return m_waited >= seconds; }, seconds + 1, "time to pass");
}

std::suspend_always Round::tap(const std::string& path, float seconds) {
    return until([this, path] { return m_pressed = m_finger.press(path); }, seconds, path);
}

void Round::savePicture(const std::string& name) {
    engine::Director::getInstance().step(0);  // what was drawn may have been handed to the screen
    char number[8];
    std::snprintf(number, sizeof number, "%02d-", ++m_pictures);
    m_station = name;
    engine::Image::readPixels().savePng(m_folder + "/" + number + name + ".png");
}

Round::Story Round::play() {
    co_await untilScene(SceneMgr::SCENE_LOADING, 20);
    co_await pause(0.5f);
    savePicture("loading");
    co_await untilScene(SceneMgr::SCENE_LOBBY, 120);
    co_await pause(1);
    savePicture("lobby");
}
