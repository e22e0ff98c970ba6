#pragma once

#include <array>
#include <optional>
#include <vector>

#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "modules/scene/SceneMgr.h"
#include "tests/support/GameRun.h"

// The whole game with a player who has logged in to the sample server. The server plays by itself until a test takes
// its spins over, and answers them when it wants to.
class SlotRun : public GameRun {
  public:
    using Grid = std::array<std::array<int, 5>, 3>;
    struct Line {
        int line;  // from 1
        int64_t coins;
        std::vector<CellPosition> cells;
    };
    struct Spin {
        Grid icons{{{1, 2, 3, 4, 5}, {2, 3, 4, 5, 1}, {3, 4, 5, 1, 2}}};
        std::vector<Line> lines;
        int64_t bigWinCoins = 0;
        int freeCount = 0;
        int bonusGameCount = 0;
        int freeSpinsPlayed = 0;           // with the last one
        std::optional<Grid> specialWilds;  // what the reels stop on when they turn other icons
        std::optional<MsgItemSpeciIconInfo> boost;
    };
    // Five of a kind in the middle.
    static const Line MIDDLE_LINE;

    explicit SlotRun(int width = 1280, int height = 720) : SlotRun(Options{.width = width, .height = height}) {}
    explicit SlotRun(Options options);  // always with the server

    // Into the room, until its reels can be spun.
    bool enterTheme(int themeId, int sceneId = SceneMgr::SCENE_GAME);
    bool requestTheme(int themeId);   // as soon as its package is there
    bool waitForIdle(float seconds);  // nothing rolls, and nothing follows by itself

    // From now on the test answers the spins.
    void takeOverSpins() { server().ignore<MsgStartSpin>(); }
    bool waitForRequest(size_t count);  // since the take-over
    bool pressSpin();                   // until the server has the request
    // All that belongs to a spin, in the server's order.
    void answer(const Spin& spin);
    void refuse(int result);

    Grid getShownIcons() const;
};
