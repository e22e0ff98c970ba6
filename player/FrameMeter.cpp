/*
 * Prints what slow frames cost and sums a chapter up, from the processor time that GameTime has
 * counted. Decoded pictures gather from log lines while a frame runs; endFrame() takes the cost,
 * judges it by the scenes before and after, and empties that list. It has to follow every stepped
 * frame, or the costs and pictures of several run together.
 */
#include "player/FrameMeter.h"

#include <GLES2/gl2.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "modules/scene/SceneMgr.h"
#include "player/GameTime.h"

static int getShownScene() {
    const auto* scenes = SceneMgr::getInstance();
    return scenes->getCurrentSubSceneId() != SceneMgr::SCENE_NONE ? scenes->getCurrentSubSceneId()
                                                                  : scenes->getCurrSceneId();
}

static bool isLoading(int scene) { return scene == SceneMgr::SCENE_NONE || scene == SceneMgr::SCENE_LOADING; }

// In seconds, on the clock that a profiler can be told to use.
static double getUptime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void FrameMeter::onLogLine(const std::string& line) {
    constexpr std::string_view LOADED = "decoded ";
    // The flag is per thread, so a line from a thread without a living GameTime is dropped before
    // the vector, which has no lock, is touched.
    if (GameTime::isRunning() && line.starts_with(LOADED)) m_loaded.push_back(line.substr(LOADED.size()));
}

void FrameMeter::endFrame(const std::string& station) {
    constexpr double FELT = 33;
    // Taken on loading frames too, or their cost would fall to the first frame that counts.
    const GameTime::Cost cost = GameTime::take();
    const double began = std::exchange(m_frameEnd, getUptime());
    const int scene = getShownScene();
    const int before = std::exchange(m_scene, scene);
    // The loading screen stays on show until the frame that ends it is drawn.
    if (!isLoading(before) && !isLoading(scene)) {
        m_milliseconds.push_back(cost.milliseconds);
        if (cost.milliseconds > FELT) {
            std::printf("  %.0f ms (%.0f in the system, %ld page faults; at %.3f,%.3f)", cost.milliseconds,
                        cost.systemMilliseconds, cost.pageFaults, began, m_frameEnd);
            std::printf(" %s scene %d, after \"%s\":", scene == before ? "in" : "into", scene, station.c_str());
            for (const std::string& picture : m_loaded) std::printf(" %s", picture.c_str());
            std::printf("\n");
        }
    }
    m_loaded.clear();
}

void FrameMeter::endChapter(const std::string& chapter) {
    std::vector<double> frames = std::exchange(m_milliseconds, {});
    std::ranges::sort(frames);
    std::printf("%s: %zu frames", chapter.c_str(), frames.size());
    // With an even count this is the upper of the middle two: of 4 sorted frames, the third.
    if (!frames.empty()) std::printf(", median %.2f ms, longest %.0f ms", frames[frames.size() / 2], frames.back());
    // Gives the list's memory back before the heap is measured.
    frames = std::vector<double>();
    glFinish();
    const auto heap = mallinfo2();
    std::printf("; %.2f MB in use\n", static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6);
    std::fflush(stdout);
    // The next chapter's first frame then counts as coming from a loading screen and is left out.
    m_scene = SceneMgr::SCENE_NONE;
}
