/*
 * Measures frames of three scenes of one theme while their time lines run. Each benchmark gives
 * measureScene a scene type and a function; it sets up the stage and the scene, hands the time
 * lines from that function to the root, measures, and takes them off again. The functions fetch
 * their panels through getInstance(), so they are called only once the scene is initialized.
 */
#include "bench/RoomStage.h"
#include "modules/in_game/vikingTheme/bonus/VikingBonusTintIconATL.h"
#include "modules/in_game/vikingTheme/fortKnox/PanelFortKnox.h"
#include "modules/in_game/vikingTheme/mlp/PanelMlpBonus.h"
#include "modules/in_game/vikingTheme/reels/VikingReel.h"
#include "modules/in_game/vikingTheme/SceneViking.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingGameRoom.h"
#include "modules/in_game/vikingTheme/ui/PanelVikingSpinBar.h"
#include "ui/controls/Label.h"

namespace {

constexpr int THEME = VikingGameDefine::VIKING_THEME_ID;
const std::vector<int64_t> POOLS{100'000, 200'000, 500'000, 2'000'000};

// What `play` sets going runs while the scene is measured.
template <class Scene>
void measureScene(benchmark::State& state, std::vector<TimeLine*> (*play)()) {
    RoomStage stage(state, THEME);
    if (!stage.isReady()) return;
    // Declared after the stage, so it is destroyed before it.
    Scene scene;
    if (!scene.initialize()) return state.SkipWithError("the theme's resources are missing");
    for (TimeLine* timeLine : play()) RootTimeLine::getInstance()->addSubTimeLine(timeLine);
    stage.measure(scene);
    // Done while the scene still stands, for the time lines were made from its panels.
    RootTimeLine::getInstance()->removeAllSubTimeLines();
}

std::vector<TimeLine*> roll() {
    auto* room = PanelVikingGameRoom::getInstance();
    // Each id has to name a Label below m_PanelJackPot, since the cast takes it for one.
    for (const char* id : {"m_LbMiniValue", "m_LbMinorValue", "m_LbMajorValue", "m_LbMegaValue"}) {
        static_cast<Label*>(room->findByPath(std::string("m_PanelJackPot/") + id))->setText("$1,000");
    }
    room->getVikingSpinBar()->setBetInfo({0, 20'000, 20'000});
    room->getVikingSpinBar()->setWinLableValue("GOOD LUCK!");
    room->setSpinBarBtnState(false, false, false, false, false, false);
    room->updateNormalSpinBtn(false);
    VikingGameDefine::IconsByColumn strips;
    // Every column gets the same strip of ten icons.
    for (int column = 0; column < VikingGameDefine::COLUMNS; ++column) {
        strips[column] = {"M1", "F4", "WD", "F5", "M2", "F6", "BN", "F7", "M3", "F8"};
    }
    VikingReel reel(room->getRollers());
    reel.initIcons(THEME, strips, {});
    return {reel.createRollingATL({THEME})};
}

std::vector<TimeLine*> waitForChests() {
    auto* board = PanelFortKnox::getInstance();
    board->updateJackpotPool(POOLS);
    return {board->createInitATL({4600, 5700, 7800, 3, {250, 2100, 4500, 7200}}),
            new VikingBonusTintIconATL(board->getIcons())};
}

std::vector<TimeLine*> waitForTokens() {
    auto* board = PanelMlpBonus::getInstance();
    board->updateJackpotPool(POOLS);
    const auto tokens = board->getTokens();
    // The tint gets the tokens from the third on, so the board must have at least two for begin()
    // + 2 to be valid.
    return {board->createShowTokenATL({0, 1, false, {1}}), board->createShowTokenATL({1, 4, false, {1, 4}}),
            new VikingBonusTintIconATL({tokens.begin() + 2, tokens.end()})};
}

void rolling(benchmark::State& state) { measureScene<SceneViking>(state, roll); }
void chests(benchmark::State& state) { measureScene<SceneFortKnox>(state, waitForChests); }
void tokens(benchmark::State& state) { measureScene<SceneMlpBonus>(state, waitForTokens); }

}  // namespace

BENCHMARK(rolling)->Name("Room/Viking/AllReelsRolling")->Unit(benchmark::kMicrosecond);
BENCHMARK(chests)->Name("Room/Viking/VuvuVuru")->Unit(benchmark::kMicrosecond);
BENCHMARK(tokens)->Name("Room/Viking/TokenGame")->Unit(benchmark::kMicrosecond);
