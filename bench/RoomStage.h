/*
 * Sets up the window system without a visible window, loads one theme, and times whole frames of a
 * screen. The constructor does the setup and may fail, so callers check isReady before they build
 * a screen and hand it to measure. Declare the stage before the screen: locals go in reverse
 * order, and the destructor shuts down the system that the screen's windows use.
 */
#pragma once

#include <benchmark/benchmark.h>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "net/IMsgMgr.h"
#include "timeline/TimeLine.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

// The windows' system with a theme's pictures, for measuring the frames of its screens.
class RoomStage {
  public:
    RoomStage(benchmark::State& state, int themeId) : m_state(state) {
        engine::setLogThreshold(engine::LogPriority::Error);
        auto& view = engine::View::getInstance();
        // An open view is kept, so that several stages can follow one another in a process.
        if (!view.isOpen()) view.open(1280, 720, engine::View::Kind::Offscreen);
        engine::MatrixStack::setProjection(view.getSize());
        engine::FileSystem::getInstance().setResourceFolder("resources");
        engine::FileSystem::getInstance().addSearchRoot("downloads");
        m_isReady = UiSystem::getInstance()->initialize(1280, 720);
        if (!m_isReady) {
            state.SkipWithError("no resources; run it in the build folder");
            return;
        }
        // Must follow the system's start and come before the theme's XML files are read.
        UiParser::getInstance()->addRegisteredParsers();
        loadTheme(themeId);
    }
    // A copy would terminate the shared UiSystem a second time.
    RoomStage(const RoomStage&) = delete;
    RoomStage& operator=(const RoomStage&) = delete;
    ~RoomStage() { UiSystem::getInstance()->terminate(); }

    bool isReady() const { return m_isReady; }

    // With an empty clip nothing is filled, so that the screen is measured and not the driver.
    void measure(IScreen& screen) {
        const Rect nothing;
        screen.setClipRect(&nothing);
        UiSystem::getInstance()->setCurrentScreen(&screen);
        for (int i = 0; i < 120; ++i) runFrame();  // the textures are loaded, the effects under way
        for (auto _ : m_state) runFrame();
        // runFrame sets the counter to 0 first, so this is the number for the last frame, not a
        // sum.
        m_state.counters["draw_calls"] = engine::GLState::getDrawCalls();
    }

  private:
    // One frame in a fixed order: scheduled work and timelines move things first, then the windows
    // update, and drawing comes last and shows the result.
    static void runFrame() {
        constexpr float FRAME = 1 / 60.0f;
        engine::GLState::resetDrawCalls();
        engine::Director::getInstance().getScheduler().update(FRAME);
        RootTimeLine::getInstance()->update(FRAME);
        UiSystem::getInstance()->systemUpdate(FRAME);
        UiSystem::getInstance()->systemRender();
    }

    // Tells the lobby's handler of the theme as a server would, by a message with a list of one,
    // and then loads the theme's pictures and styles. The handler has to be initialized before the
    // queue is dispatched.
    static void loadTheme(int themeId) {
        auto* messages = IMsgMgr::getInstance();
        messages->initialize();
        HandlerLobby::getInstance()->initialize();
        auto* list = new MsgThemeList;
        list->themes.emplace_back();
        list->themes.back().themeId = list->themes.back().resId = themeId;
        messages->addDispatchMessage(list);
        messages->dispatchMessageQueue();
        messages->terminate();
        // Two digits at least: theme 1 is in theme01.
        const std::string folder = formatText("theme%02d", themeId);
        auto* resources = UiResMgr::getInstance();
        resources->loadImagePieceFromXml(folder + "/ImagePieceList.xml");
        resources->loadBitmapStyleFromXml(folder + "/BitmapStyleList.xml");
        resources->loadNineGridStyleFromXml(folder + "/NineGridStyleList.xml");
        resources->loadColorStyleFromXml(folder + "/ColorStyleList.xml");
    }

    // Only a reference, so the state must outlive the stage.
    benchmark::State& m_state;
    bool m_isReady = false;
};
