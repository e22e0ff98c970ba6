#include <benchmark/benchmark.h>

#include "engine/base/Log.h"
#include "engine/files/FileSystem.h"
#include "engine/graphics/GLState.h"
#include "engine/graphics/MatrixStack.h"
#include "engine/graphics/View.h"
#include "engine/scene/Director.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "net/IMsgMgr.h"
#include "ui/UiParser.h"
#include "ui/UiResMgr.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

struct Screen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

void loadTheme(int themeId) {
    auto* messages = IMsgMgr::getInstance();
    messages->initialize();
    HandlerLobby::getInstance()->initialize();
    auto* list = new MsgThemeList;
    list->themes.emplace_back();
    list->themes.back().themeId = list->themes.back().resId = themeId;
    messages->addDispatchMessage(list);
    messages->dispatchMessageQueue();
    messages->terminate();
    const std::string folder = formatText("theme%02d", themeId);
    auto* resources = UiResMgr::getInstance();
    resources->loadImagePieceFromXml(folder + "/ImagePieceList.xml");
    resources->loadBitmapStyleFromXml(folder + "/BitmapStyleList.xml");
    resources->loadNineGridStyleFromXml(folder + "/NineGridStyleList.xml");
    resources->loadColorStyleFromXml(folder + "/ColorStyleList.xml");
}

// A frame of the standard room while all reels roll, and while coins fly over them. With an empty clip nothing is
// filled, so that the room is measured and not the driver.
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
    UiParser::getInstance()->addRegisteredParsers();
    loadTheme(THEME);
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
        auto* bar = PanelSpinBar::getInstance();
        bar->initialize();
        screen.addChild(bar);
        const auto win = state.range(0) ? BigWinParticle::create() : nullptr;
        if (win) win->play(room->getPanelParticle(), 1e6f);
        const auto runFrame = [&] {
            engine::GLState::resetDrawCalls();
            engine::Director::getInstance().getScheduler().update(1 / 60.0f);
            system->systemUpdate(1 / 60.0f);
            system->systemRender();
        };
        for (int i = 0; i < 120; ++i) runFrame();  // the textures are loaded, the coins in the air
        for (auto _ : state) runFrame();
        state.counters["draw_calls"] = engine::GLState::getDrawCalls();
        if (win) win->end();
        screen.removeChild(bar, false);
    }
    system->terminate();
}

}  // namespace

BENCHMARK(rollingRoom)->Name("Room/AllReelsRolling")->ArgName("big_win")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
