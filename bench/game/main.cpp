// Frames of the whole game. A chapter of the tour leads to a station, and from there the game runs on by itself.
// An argument chooses the stations that have it in their names.
#include <algorithm>
#include <cstdio>

#include "app/CreateApplication.h"
#include "app/ReelHarbor.h"
#include "bench/Allocations.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "messages/HostLoginMessages.h"
#include "modules/role/HandlerFriends.h"
#include "platform/ISystemUtil.h"
#include "player/GameTime.h"
#include "player/Visit.h"
#include "proj.android/jni/DeviceStrings.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ToldHost.h"

namespace {

constexpr float FRAME = 1.0F / 60;
// 180 steps of 1/60 are three seconds of the game's time, however long they take to compute.
constexpr int MEASURED_FRAMES = 180;

struct Station {
    const char* name;
    const char* chapter;
    // Has to be the name that the chapter gives to look(), for reach() compares it with the tour's
    // station.
    const char* picture;
    const char* spinButton = nullptr;  // pressed there; the answer never comes, so that all reels roll on
};

constexpr Station STATIONS[] = {
    {"Rolling/Standard", "PlainRoom", "room", "m_BtnSpinStart"},
    {"Rolling/AgeOfSteam", "AgeOfSteam", "room", "m_BtnSpinStart"},
    {"Rolling/NewMeowing", "NewMeowing", "room", "m_BtnSpinStart"},
    {"Rolling/Zeus", "Zeus", "room", "m_BtnSpinStart"},
    {"Rolling/Viking", "Viking", "room", "m_BtnSpin"},
    {"Rolling/Pvp", "PvpMatch", "room", "m_BtnPvpMaxBet"},
    {"Rolling/Daily", "DailyTournament", "room", "m_BtnSpinStart"},
    {"Playing/BigWin", "StandardRoom", "big_win"},
    {"Playing/ScatterGame", "StandardRoom", "scatter_game"},
    {"Playing/Crates", "BonusGames", "crates"},
    {"Playing/Pairs", "BonusGames", "chart"},
    {"Playing/CardGamble", "CardGamble", "table"},
    {"Playing/MetaGame", "MetaGame", "running"},
    {"Playing/SteamTargets", "AgeOfSteam", "pick_a_target"},
    {"Playing/MeowingSpins", "NewMeowing", "cat_10"},
    {"Playing/ZeusSpins", "Zeus", "locked"},
    {"Playing/VuvuVuru", "VikingBonus", "next_round"},
    {"Playing/VikingTokens", "VikingBonus", "tokens"},
    {"Playing/DailyCards", "DailyTournament", "cards"},
    {"Idle/Lobby", "Leaderboard", "lobby"},
    {"Idle/Leaderboard", "Leaderboard", "hundred"},
    {"Idle/Shop", "Shop", "coins"},
    {"Idle/Standard", "PlainRoom", "room"},
    {"Idle/AgeOfSteam", "AgeOfSteam", "room"},
    {"Idle/NewMeowing", "NewMeowing", "room"},
    {"Idle/Zeus", "Zeus", "room"},
    {"Idle/Viking", "Viking", "room"},
    {"Idle/Pvp", "PvpMatch", "room"},
    {"Idle/Daily", "DailyTournament", "room"},
};

Story visitPlainRoom(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await tour.look("room");
}

Story visitLeaderboard(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.look("lobby");
    co_await tour.insist("m_BtnSlideUp");
    co_await tour.pause(1);
    co_await tour.tap("m_BtnLeaderBoard");
    // The data has to be there before the station is reached, or the list might be measured while
    // it is still empty.
    co_await tour.until([] { return !HandlerFriends::getInstance()->getCoinsRankData().empty(); }, 120, "the richest");
    co_await tour.look("hundred", 2);
}

// Its initializer is what counts: it adds the chapters during static initialization, before main
// asks for a station. The && adds the second only if the first was taken.
const bool registered =
    Tour::addChapter("PlainRoom", visitPlainRoom) && Tour::addChapter("Leaderboard", visitLeaderboard);

// Takes a copy, since sorting would disturb the caller's order. The list mustn't be empty. Of an
// even number it gives the upper of the two in the middle: of 180 values the one at index 90.
template <class Number>
Number getMedian(std::vector<Number> numbers) {
    std::ranges::sort(numbers);
    return numbers[numbers.size() / 2];
}

// Called once, for the first visit; later visits go on in the same process. The folders and the
// device's values are set before the application is created. Only a scene that runs afterwards
// counts as success.
bool startGame(const std::string& folder) {
    engine::FileSystem::getInstance().setResourceFolder("resources");
    engine::FileSystem::getInstance().setExternalFolder(folder);
    engine::FileSystem::getInstance().setPrivateFolder(folder);
    setDevice({"A1", "D1", "02:00:00:00:00:00", "", "", "2.3.4"});
    ISystemUtil::getInstance()->updateJniValue();
    if (!engine::View::getInstance().open(1280, 720, engine::View::Kind::Offscreen)) return false;
    engine::Director::getInstance().surfaceCreated(createApplication);
    return engine::Director::getInstance().getRunningScene() != nullptr;
}

// Moves the game and the tour forward by turns until the tour stands at the station. The station
// is compared before the state is looked at, so one that comes with the chapter's last step still
// counts as reached.
bool reach(Visit& visit, const Station& station) {
    for (auto state = Tour::State::Playing; visit.tour.getStation() != station.picture;
         state = visit.tour.step(FRAME)) {
        if (state != Tour::State::Playing) return false;
        visit.frames.step(FRAME);
    }
    visit.frames.drawWithoutPixels();
    if (!station.spinButton) return true;
    // Held back before the press, or the answer could stop the reels.
    visit.world.server.holdAnswers(true);
    Finger finger;
    if (!Finger::canPress(station.spinButton) || !finger.press(station.spinButton)) return false;
    finger.release();
    // Sixty frames, a second of game time, let the reels get going before anything is measured.
    for (int frame = 0; frame < 60; ++frame) visit.frames.step(FRAME);
    return true;
}

void measure(Visit& visit, const Station& station) {
    std::vector<double> milliseconds;
    std::vector<int> drawCalls;
    int allocatingFrames = 0;
    for (int frame = 0; frame < MEASURED_FRAMES; ++frame) {
        const size_t allocations = countAllocations();
        engine::GLState::resetDrawCalls();
        // For its effect only: what was gathered up to here is dropped, so that the next take
        // covers just the step.
        GameTime::take();
        visit.frames.step(FRAME);
        milliseconds.push_back(GameTime::take().milliseconds);
        drawCalls.push_back(engine::GLState::getDrawCalls());
        allocatingFrames += countAllocations() != allocations;
    }
    std::printf("| %s | %.2f | %d | %d |\n", station.name, getMedian(milliseconds), getMedian(drawCalls),
                allocatingFrames);
    // Shows each row as soon as it is done, also through a pipe.
    std::fflush(stdout);
}

}  // namespace

int main(int argc, char** argv) {
    engine::setLogThreshold(engine::LogPriority::Error);
    const TemporaryFolder folder;
    ToldHost host;
    host.answer<MsgColletDeviceInfoRequest>([](auto&) { ToldHost::tell(MsgCollectAdidEnd()); });
    std::printf("| frame | ms | draw calls | of %d frames allocate |\n|---|---|---|---|\n", MEASURED_FRAMES);
    std::unique_ptr<Visit> visit;
    // Becomes 1 with the first station that isn't reached, but the others are still measured.
    int status = 0;
    for (const Station& station : STATIONS) {
        // Matches any part of the name and minds the case: "Viking" picks Rolling/Viking,
        // Playing/VikingTokens and Idle/Viking.
        if (argc > 1 && std::string_view(station.name).find(argv[1]) == std::string_view::npos) continue;
        const std::string pictures = folder.path + station.chapter;
        if (visit) {
            visit = Visit::follow(std::move(visit), pictures);
        } else {
            visit = std::make_unique<Visit>(pictures);
            if (!startGame(folder.path)) return 1;
        }
        if (reach(*visit, station)) {
            measure(*visit, station);
        } else {
            std::printf("%s is not reached: %s\n", station.name, visit->tour.getProblem().c_str());
            status = 1;
        }
    }
    // Without a match no game was started, so there is nothing to reset.
    if (visit) ReelHarbor::resetGame();  // waits for its threads
    return status;
}
