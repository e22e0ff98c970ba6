/*
 * Drives a chapter's coroutines from step() and judges the outcome. The chapter is looked up by
 * name among those registered; playChapter() awaits it, then waits for the amounts on show to
 * match the server's and goes through the logged errors. A wait leaves its condition in the tour
 * and its coroutine in m_waiting, however deep the stories are nested. In a step the tour lifts
 * the finger, resumes a story, gives up, or taps away what is in between.
 */
#include "player/Tour.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>

#include "engine/input/DialogLayer.h"
#include "engine/input/Input.h"
#include "engine/scene/Director.h"
#include "modules/role/HandlerRole.h"
#include "player/Frames.h"
#include "player/GameTime.h"
#include "server/SampleServer.h"

namespace {

// The game writes these as errors when all is well.
constexpr const char* USUAL_ERRORS[] = {
    "curl downloading success",
    "is under way already",
};

// Both are filled while static data is set up, in any order.
auto& getChapters() {
    // Built on the first call, so a registration from another file finds it ready even when it
    // runs before this file's own static data is set up.
    static std::map<std::string, Story (*)(Tour&)> chapters;
    return chapters;
}

auto& getWaysOn() {
    static std::vector<std::function<std::string()>> ways;
    return ways;
}

Story (*findChapter(const std::string& name))(Tour&) {
    const auto found = getChapters().find(name);
    return found == getChapters().end() ? nullptr : found->second;
}

}  // namespace

bool Tour::addChapter(const std::string& name, Story (*play)(Tour&)) {
    return getChapters().emplace(name, play).second;
}

bool Tour::addWayOn(const std::string& path) {
    return addWayOn([path] { return path; });
}

bool Tour::addWayOn(std::function<std::string()> choosePath) {
    getWaysOn().push_back(std::move(choosePath));
    return true;
}

std::vector<std::string> Tour::listWaysOn() {
    std::vector<std::string> paths;
    for (const auto& choosePath : getWaysOn()) paths.push_back(choosePath());
    std::erase(paths, "");
    return paths;
}

Tour::Tour(const std::string& chapter, std::string pictureFolder, SampleServer& server, WebServer& web)
    : m_server(server),
      m_web(web),
      m_folder(std::move(pictureFolder)),
      m_expectedErrors(std::begin(USUAL_ERRORS), std::end(USUAL_ERRORS)),
      m_story(playChapter(findChapter(chapter))),
      m_waiting(m_story.getHandle()) {
    std::filesystem::create_directories(m_folder);
    // An unknown chapter gives the story a null function, but with a problem set step() fails
    // before it would resume the story.
    if (!findChapter(chapter)) m_problem = "there is no chapter " + chapter;
}

Story Tour::playChapter(Story (*play)(Tour&)) {
    co_await play(*this);
    if (!engine::Director::getInstance().isEnding()) {
        co_await carryOnUntil([this] { return areAmountsTheServers(); }, 60, "the server's coins and gems on show");
    }
    // Taken after the last co_await, so the lock isn't held while the story is suspended and other
    // threads log.
    const std::lock_guard guard(m_errorLock);
    for (const std::string& line : m_errors) {
        const auto isPart = [&](const std::string& part) { return line.find(part) != std::string::npos; };
        // Added to m_problem directly, since fail() would keep the first line alone; step() reads
        // it after resuming.
        if (std::ranges::none_of(m_expectedErrors, isPart)) m_problem += "\nan error in the log: " + line;
    }
}

bool Tour::areAmountsTheServers() const {
    const auto* role = HandlerRole::getInstance();
    const auto guard = m_server.lock();
    const Account* account = m_server.findAccount(role->getOrvId());
    return account && account->coins == role->getCoinsForDisplay() && account->gems == int64_t{role->getCash()};
}

void Tour::onErrorLine(const std::string& line) {
    const std::lock_guard guard(m_errorLock);
    if (std::ranges::find(m_errors, line) == m_errors.end()) m_errors.push_back(line);
}

// Counts for errors logged earlier too, since they are judged at the end.
void Tour::expectError(const std::string& partOfLine) { m_expectedErrors.push_back(partOfLine); }
void Tour::openFeature(Feature feature) {
    const auto lock = m_server.lock();
    m_server.forEachPlayer([feature](Player& player) { openEarly(feature, player); });
}

Tour::State Tour::step(float dt) {
    failAtAssertBox();
    if (!m_problem.empty()) return State::Failed;
    if (m_story.getHandle().done()) return State::Done;
    m_waited += dt;
    m_sinceLastTap += dt;
    if (std::exchange(m_pressed, false)) {
        m_finger.release();
    } else if (!m_condition || m_condition()) {
        // The story may set its next condition during resume(), so the old one goes first.
        m_condition = nullptr;
        // This is the innermost story that waits; when it ends, control passes to the one around
        // it within this same call.
        m_waiting.resume();
    } else if (m_waited >= m_patience) {
        fail("waited " + std::to_string(static_cast<int>(m_patience)) + " s for " + m_awaited +
             " (the finger's last: " + m_finger.getProblem() + ")");
    } else if (m_carryingOn) {
        goOn();
    }
    return !m_problem.empty() ? State::Failed : m_story.getHandle().done() ? State::Done : State::Playing;
}

void Tour::fail(const std::string& problem) {
    if (!m_problem.empty()) return;
    m_problem = problem;
    // savePicture() makes "failed" the station, but the report has to name the last one reached.
    const std::string station = m_station;
    savePicture("failed");
    m_station = station;
}

void Tour::check(bool isSo, const std::string& what) {
    // Doesn't stop the story, which runs on to its next wait; step() then reports the failure.
    if (!isSo) fail("it isn't so that " + what);
}

bool Tour::press(const std::string& path) {
    m_pressed = !isDialogOpen() && Finger::canPress(path) && m_finger.press(path);
    if (m_pressed) m_sinceLastTap = 0;
    return m_pressed;
}

// Not so fast that what is awaited could come and be tapped away between two looks.
void Tour::goOn() {
    constexpr float BETWEEN_TAPS = 0.5F;
    if (m_sinceLastTap < BETWEEN_TAPS) return;
    m_sinceLastTap = 0;
    if (const auto* dialog = engine::DialogLayer::getInstance().getShown()) {
        // A dialog with more buttons is a choice and is left to the chapter; nothing behind it is
        // tapped meanwhile.
        if (dialog->buttons.size() == 1) clickInDialog(dialog->buttons[0]);
        return;
    }
    for (const std::string& path : listWaysOn()) {
        if (press(path)) return;
    }
    // These two tell of what went wrong, and are never passed over.
    if (!Finger::isBoxOpen() || Finger::find("MsgBoxCommon") || Finger::find("MsgBoxError")) return;
    if (!press("m_BtnClose")) press("m_BtnOk");
}

Tour::Wait Tour::until(Condition condition, float seconds, std::string what) {
    m_condition = std::move(condition);
    m_awaited = std::move(what);
    m_patience = seconds;
    m_waited = 0;
    m_carryingOn = false;
    return {{}, this};
}

Tour::Wait Tour::carryOnUntil(Condition condition, float seconds, std::string what) {
    const Wait wait = until(std::move(condition), seconds, std::move(what));
    // until() clears the flag, so it is set afterwards.
    m_carryingOn = true;
    return wait;
}

Tour::Wait Tour::untilWindow(const std::string& path, float seconds) {
    return until([path] { return Finger::find(path) != nullptr; }, seconds, path);
}

Tour::Wait Tour::pause(float seconds) {
    // pause(0) is over at the next step, or at the one after it when a finger has to be lifted
    // first.
    return until([this, seconds] { return m_waited >= seconds; }, seconds + 1, "time to pass");
}

Tour::Wait Tour::tap(const std::string& path, float seconds) {
    return until([this, path] { return press(path); }, seconds, path);
}

Story Tour::insist(std::string path, float seconds) {
    co_await carryOnUntil([&] { return press(path); }, seconds, path);
    // Gives step() the turn in which it lifts the finger, before the caller's story goes on.
    co_await pause(0);
}

Story Tour::drag(std::string path, float dx, float dy) {
    constexpr int STEPS = 15;
    // Asks the finger itself and not press(), so m_pressed stays false and step() doesn't lift it
    // halfway. A dx of 150 then goes in 15 moves of 10, with a wait for the next step after each.
    co_await until([&] { return m_finger.press(path); }, 10, path);
    for (int step = 0; step < STEPS; ++step) {
        m_finger.move(dx / STEPS, dy / STEPS);
        co_await pause(0);
    }
    m_finger.release();
}

Tour::Wait Tour::pressBack() {
    // What the key sets off within this call counts as the game's time, and falls to the next
    // frame's cost.
    const GameTime counted;
    engine::Input::getInstance().keyPressed(engine::Key::Back);
    return pause(0);
}

void Tour::savePicture(const std::string& name) {
    char number[16];
    std::snprintf(number, sizeof number, "%02d-", ++m_pictures);
    m_station = name;
    Frames::draw().savePng(m_folder + "/" + number + name + ".png");
}

Story Tour::look(std::string name, float after) {
    co_await pause(after);
    savePicture(name);
}
