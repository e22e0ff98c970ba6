#include <benchmark/benchmark.h>

#include "custom_controls/PanelLines.h"
#include "custom_controls/PanelRoller.h"
#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"

namespace {

struct Screen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

void loadTheme(const std::string& folder) {
    auto* resources = UiResMgr::getInstance();
    resources->loadImagePieceFromXml(folder + "/ImagePieceList.xml");
    resources->loadBitmapStyleFromXml(folder + "/BitmapStyleList.xml");
    resources->loadNineGridStyleFromXml(folder + "/NineGridStyleList.xml");
    resources->loadColorStyleFromXml(folder + "/ColorStyleList.xml");
}

// A frame of the standard room while all reels roll. With an empty clip nothing is filled, so that the room is measured
// and not the driver.
void rollingRoom(benchmark::State& state) {
    constexpr int THEME = 1;
    constexpr int LINES = 25;
    engine::setLogThreshold(engine::LogPriority::Error);
    auto& view = engine::View::getInstance();
    if (!view.isOpen()) view.open(1280, 720, engine::View::Kind::Offscreen);
    engine::MatrixStack::setProjection(view.getSize());
    engine::FileSystem::getInstance().setResourceFolder("resources");
    auto* system = UiSystem::getInstance();
    if (!system->initialize(1280, 720)) return state.SkipWithError("no resources; run it in the build folder");
    loadTheme("theme01");
    GameDefine::initialize("config/line_offset.xml");
    {
        Screen screen;
        const Rect nothing;
        screen.setClipRect(&nothing);
        system->setCurrentScreen(&screen);
        auto* room = PanelGameRoom::getInstance();
        room->initialize();
        screen.addChild(room);
        PanelBg theme;
        theme.initTheme(THEME);
        theme.getFrontBgTemplate()->replaceParticleTrack(room->getPanelOutline());
        room->replaceBg(theme.getFrontBgTemplate(), theme.getBackBgTemplate());
        room->getPanelLineLeft()->reset(THEME, LINES, true, GameDefine::getScale());
        room->getPanelLineRight()->reset(THEME, LINES, false, GameDefine::getScale());
        for (PanelRoller* roller : room->getRollers()) {
            roller->initIcons(THEME, 13, nullptr, nullptr);
            roller->startRolling();
        }
        system->systemRender();  // loads the textures
        for (auto _ : state) {
            engine::GLState::resetDrawCalls();
            system->systemUpdate(1 / 60.0f);
            system->systemRender();
        }
        state.counters["draw_calls"] = engine::GLState::getDrawCalls();
    }
    system->terminate();
}

}  // namespace

BENCHMARK(rollingRoom)->Name("Room/AllReelsRolling")->Unit(benchmark::kMicrosecond);
