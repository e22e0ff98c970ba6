/*
 * Measures frames of the standard game room with its reels rolling, alone, under a big win, or
 * with a match on top. rollingRoom builds the screen from the game's shared panels on a RoomStage,
 * starts the rollers and leaves the timing to stage.measure. addMatch puts the match in by sending
 * a user list through the message queue, as the handler would get it in play.
 */
#include "bench/RoomStage.h"
#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/reels/PanelRoller.h"
#include "modules/in_game/windows/PanelBg.h"
#include "modules/in_game/windows/PanelFrontBg.h"
#include "modules/in_game/windows/PanelGameRoom.h"
#include "modules/in_game/windows/PanelSpinBar.h"
#include "modules/pvp/room/PanelPvp.h"
#include "net/IMsgMgr.h"

namespace {

// Just enough of a screen to hold the panels.
struct Screen : IScreen {
    bool initialize() override { return true; }
    void terminate() override {}
};

// A match of 24, some on fire or on ice. The rivals have no accounts, so that nobody is asked for their pictures.
void addMatch(Screen& screen, PanelGameRoom* room) {
    auto* messages = IMsgMgr::getInstance();
    messages->initialize();
    // Before the message is dispatched, so that the handler is there to receive it.
    HandlerPvp::getInstance()->initialize();
    auto* overlay = PanelPvp::getInstance();
    overlay->initialize();
    for (IWindow* part : overlay->getRoomParts()) room->addChild(part, room->getPvpChildIndex());
    overlay->setPvpMaskVisible(false);
    screen.addChild(overlay->getTitleBar());
    auto* list = new MsgPvpUserList;
    // 23 rivals, who make 24 with the player. The last value runs through 0, 1 and 2, so the
    // states are spread evenly.
    for (int rival = 1; rival < 24; ++rival) list->users.push_back({0, rival * 10'000, rival * 10'000, rival % 3});
    messages->addDispatchMessage(list);
    // Delivers the list at once, so the match is filled before the first frame.
    messages->dispatchMessageQueue();
    messages->terminate();
}

// A frame of the standard room while all reels roll, and while coins fly over them.
void rollingRoom(benchmark::State& state, bool isPvp) {
    constexpr int THEME = 1;
    constexpr int LINES = 25;
    RoomStage stage(state, THEME);
    // The stage has already reported the error to the benchmark.
    if (!stage.isReady()) return;
    GameDefine::initialize("config/line_offset.xml");
    Screen screen;
    auto* room = PanelGameRoom::getInstance();
    room->initialize();
    screen.addChild(room);
    // Lives until the function ends, as the room shows its templates during the measurement.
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
    if (isPvp) addMatch(screen, room);
    // The argument big_win is 0 or 1; without a win the pointer stays null.
    const auto win = state.range(0) ? BigWinParticle::create() : nullptr;
    if (win) win->play(room->getPanelParticle(), 1e6f);
    stage.measure(screen);
    if (win) win->end();
    // The bar is a shared instance and outlasts this local screen, so it is taken out first.
    screen.removeChild(bar, false);
}

}  // namespace

BENCHMARK_CAPTURE(rollingRoom, standard, false)
    ->Name("Room/AllReelsRolling")
    ->ArgName("big_win")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMicrosecond);
// The same function with the match added, measured without a big win only.
BENCHMARK_CAPTURE(rollingRoom, pvp, true)
    ->Name("Room/PvpMatch")
    ->ArgName("big_win")
    ->Arg(0)
    ->Unit(benchmark::kMicrosecond);
