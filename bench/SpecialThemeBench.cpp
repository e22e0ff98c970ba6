/*
 * Measures frames of the themes that have rooms of their own, in the main game and in bonus games.
 * The template rolling takes scene, room and reel as types, builds them on a RoomStage, puts the
 * reel's timeline under the root and lets the stage time it; pickBonus does the same for a bonus
 * game without reels. The root timeline is shared, so both empty it before their objects go.
 */
#include "bench/RoomStage.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamGameRoom.h"
#include "modules/in_game/ageOfSteam/AgeOfSteamReel.h"
#include "modules/in_game/minigame/ageofsteam/MiniAgeOfSteamATL.h"
#include "modules/in_game/minigame/ageofsteam/PanelMiniAgeOfSteam.h"
#include "modules/in_game/minigame/MiniGameSpinBar.h"
#include "modules/in_game/minigame/newMeowing/NewMeowingMiniGameRoom.h"
#include "modules/in_game/minigame/zeus/ZeusGameMinigameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingGameRoom.h"
#include "modules/in_game/newMeowing/NewMeowingReel.h"
#include "modules/in_game/reels/PanelLines.h"
#include "modules/in_game/zeus/ZeusGameRoom.h"
#include "modules/in_game/zeus/ZeusParticleMgr.h"
#include "modules/in_game/zeus/ZeusReel.h"

namespace {

constexpr int LINES = 25;

// Adds the bonus game's pictures and styles to those of the theme, which the stage has loaded by
// then. Theme 44 has them in theme44_minigame.
void loadBonusPackage(int themeId) {
    const std::string folder = formatText("theme%02d_minigame", themeId);
    UiResMgr::getInstance()->loadImagePieceFromXml(folder + "/ImagePieceList.xml");
    UiResMgr::getInstance()->loadBitmapStyleFromXml(folder + "/BitmapStyleList.xml");
    UiResMgr::getInstance()->loadNineGridStyleFromXml(folder + "/NineGridStyleList.xml");
}

template <int THEME, class Scene, class Room, class ThemeReel>
void rolling(benchmark::State& state) {
    // Follows from the scene's base class, so a bonus game needs no further template argument.
    constexpr bool IS_BONUS_GAME = std::is_base_of_v<SceneReelBonus, Scene>;
    RoomStage stage(state, THEME);
    if (!stage.isReady()) return;
    GameDefine::initialize("config/line_offset.xml");
    loadBonusPackage(THEME);
    // Declared after the stage, so it is destroyed before the stage terminates the window system.
    Scene scene;
    if (!scene.initialize()) return state.SkipWithError("the theme's resources are missing");
    // Has its counterpart in onExitScreen at the end; keep the two paired.
    scene.onEnterScreen();
    if (IS_BONUS_GAME) MiniGameSpinBar::getInstance()->beginGame(10, LINES, 100, 100 * LINES);
    const auto& windows = Room::getInstance()->getWindows();
    windows.m_PanelLineLeft->reset(THEME, LINES, true, 1);
    windows.m_PanelLineRight->reset(THEME, LINES, false, 1);

    HandlerNewRolling::RollerIcons strips;
    // Columns count from 1 here, not from 0. Each gets the same strip of 13 icons, with 11 three
    // times in a row.
    for (int column = 1; column <= GameDefine::COLUMNS; ++column) {
        for (const int icon : {1, 6, 2, 7, 11, 11, 11, 3, 8, 4, 9, 5, 10}) {
            // The name is the number in two digits: 1 becomes "01", while 11 stays "11".
            strips[column].push_back({icon, formatText("%02d", icon)});
        }
    }
    ThemeReel reel(Room::getInstance()->getRollers(), GameDefine::ROWS);
    reel.setIsMainGameReelValue(!IS_BONUS_GAME);
    reel.initIcons(THEME, strips, nullptr);
    // Has to be `if constexpr`: with a plain `if` the call of initBigWildIcon would be compiled
    // for the other reels too.
    if constexpr (std::is_same_v<ThemeReel, ZeusReel>) {
        // Done ahead of the measurement, so that creating the particles doesn't fall into a timed
        // frame.
        if (IS_BONUS_GAME) ZeusParticleMgr::getInstance()->preCreate();
        reel.initBigWildIcon();
    }
    // The stage's frames update the root timeline, and through it this one, so the reels start to
    // roll in the first warm-up frame.
    RootTimeLine::getInstance()->addSubTimeLine(reel.createRollingATL({THEME}));
    stage.measure(scene);
    // While the reel still exists, since it made the timeline that is removed here.
    RootTimeLine::getInstance()->removeAllSubTimeLines();
    if constexpr (std::is_same_v<ThemeReel, ZeusReel>) ZeusParticleMgr::getInstance()->clear();
    scene.onExitScreen();
}

// Needs neither strips nor rollers: the board is reset, and then its start and the tinting of its
// buttons run side by side as two timelines.
void pickBonus(benchmark::State& state) {
    RoomStage stage(state, GameDefine::THEME_AGE_OF_STEAM);
    if (!stage.isReady()) return;
    loadBonusPackage(GameDefine::THEME_AGE_OF_STEAM);
    SceneAgeOfSteamMiniGame scene;
    if (!scene.initialize()) return state.SkipWithError("the theme's resources are missing");
    auto* board = PanelMiniAgeOfSteam::getInstance();
    board->reset();
    RootTimeLine::getInstance()->addSubTimeLine(board->createStartATL());
    RootTimeLine::getInstance()->addSubTimeLine(new MiniAosBonusTintIconATL(board->getTargetButtons()));
    stage.measure(scene);
    RootTimeLine::getInstance()->removeAllSubTimeLines();
}

// Names for the instances, so that the macros below get one plain word instead of a list of
// template arguments with commas. A theme's main and bonus game share the number and the reel type
// and differ in scene and room.
constexpr auto& steam = rolling<44, SceneAgeOfSteam, AgeOfSteamGameRoom, AgeOfSteamReel>;
constexpr auto& meowing = rolling<45, SceneNewMeowing, NewMeowingGameRoom, NewMeowingReel>;
constexpr auto& meowingBonus = rolling<45, SceneNewMeowingMiniGame, NewMeowingMiniGameRoom, NewMeowingReel>;
constexpr auto& zeus = rolling<46, SceneZeus, ZeusGameRoom, ZeusReel>;
constexpr auto& zeusBonus = rolling<46, SceneZeusMiniGame, ZeusGameMinigameRoom, ZeusReel>;

}  // namespace

// No arguments here: theme, scene and reel are fixed by the template, so each line measures a
// single case.
BENCHMARK(steam)->Name("Room/AgeOfSteam/AllReelsRolling")->Unit(benchmark::kMicrosecond);
BENCHMARK(pickBonus)->Name("Room/AgeOfSteam/PickBonus")->Unit(benchmark::kMicrosecond);
BENCHMARK(meowing)->Name("Room/NewMeowing/AllReelsRolling")->Unit(benchmark::kMicrosecond);
BENCHMARK(meowingBonus)->Name("Room/NewMeowing/BonusSpin")->Unit(benchmark::kMicrosecond);
BENCHMARK(zeus)->Name("Room/Zeus/AllReelsRolling")->Unit(benchmark::kMicrosecond);
BENCHMARK(zeusBonus)->Name("Room/Zeus/BonusSpin")->Unit(benchmark::kMicrosecond);
