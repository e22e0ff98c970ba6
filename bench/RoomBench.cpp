#include "bench/RoomStage.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"

namespace {

struct Screen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

// A frame of the standard room while all reels roll, and while coins fly over them.
void rollingRoom(benchmark::State& state) {
    constexpr int THEME = 1;
    constexpr int LINES = 25;
    RoomStage stage(state, THEME);
    if (!stage.isReady()) return;
    GameDefine::initialize("config/line_offset.xml");
    Screen screen;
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
    stage.measure(screen);
    if (win) win->end();
    screen.removeChild(bar, false);
}

}  // namespace

BENCHMARK(rollingRoom)->Name("Room/AllReelsRolling")->ArgName("big_win")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
