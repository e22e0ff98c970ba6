// The two scripted bonus games: crates on the beach of the first theme, pairs on the chart of the second.
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "ui/controls/Picture.h"
#include "ui/PieceInfo.h"

namespace {

constexpr const char* START = "MsgBoxBonusGameStart/m_BtnStart";
constexpr const char* CRATE = "CrateGame/m_BtnCrate";
constexpr const char* AWARD = "MsgBoxBonusGameAward";
constexpr int TILES = 12;

// He forgets no picture that he has seen.
std::string chooseTile() {
    const IWindow* chart = Finger::find("PairGame");
    if (!chart) return "";
    // Counts the open tiles by picture. A count of 1 means that the partner is still face down,
    // and 2 means that the pair is complete.
    std::map<std::string, int> lyingOpen;
    std::multimap<std::string, std::string> faceDown;  // by picture, "null" for those he hasn't seen
    for (int i = 0; i < TILES; ++i) {
        const std::string tile = "m_PanelTile" + std::to_string(i);
        const auto* face = static_cast<Picture*>(chart->findByPath(tile + "/m_PicFace"));
        if (face->isVisible()) {
            ++lyingOpen[face->getPieceInfo()->getId()];
        } else {
            faceDown.emplace(face->getPieceInfo()->getId(), tile + "/m_PicBack");
        }
    }
    // Looks for the partner of a picture that lies open alone. If one "crab" is open and another
    // tile is known to be a "crab", that tile's back is returned. A picture that isn't open counts
    // as 0 and is passed over.
    for (const auto& [picture, tile] : faceDown) {
        if (lyingOpen[picture] == 1) return tile;
    }
    // Without a known partner he takes the first hidden tile in the order of the picture names.
    // When no tile is hidden, the empty string says that there is nothing to press.
    return faceDown.empty() ? "" : faceDown.begin()->second;
}

Story reachBonusGame(Tour& tour, int themeId, std::string name) {
    co_await tour.enterTheme(themeId);
    // Leaving the game's scene is the sign that the bonus came. The start button gets a wait of
    // its own, as the new scene has to load first.
    co_await tour.spinUntil([] { return SceneMgr::getInstance()->getCurrSceneId() != SceneMgr::SCENE_GAME; },
                            "a bonus game");
    co_await tour.untilWindow(START, 60);
    co_await tour.look(name + "_rules", 1.2F);
    co_await tour.tap(START);
    co_await tour.look(name, 0.3F);
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await reachBonusGame(tour, 1, "crates");
    co_await tour.tap("m_PicCrate9/m_BtnCrate");
    co_await tour.look("crate_opened", 0.7F);
    // Only the first crate is opened by name. The rest are left to the way on registered for the
    // crate button, until no such button is found.
    co_await tour.carryOnUntil([] { return !Finger::find(CRATE); }, 30, "the last crate");
    co_await tour.look("crab");
    co_await tour.untilWindow(AWARD);
    co_await tour.look("award", 0.3F);
    co_await tour.insist(std::string(AWARD) + "/m_BtnOk");
    co_await tour.look("coins", 1.2F);
    co_await tour.leaveRoom();

    co_await reachBonusGame(tour, 2, "chart");
    // The tiles aren't named here: chooseTile picks them, both for the first pair and for the
    // rest.
    co_await tour.carryOnUntil([] { return Finger::find("m_PicFound"); }, 40, "a pair");
    co_await tour.look("pair", 0.3F);
    co_await tour.carryOnUntil([] { return Finger::find("m_PanelEnd"); }, 45, "the end of the pairs");
    co_await tour.look("all_pairs");
    co_await tour.untilSpinIsPossible();
}

// Registration stops at the first call that returns false, so the order matters: the chapter comes
// first, then its ways on.
const bool registered = Tour::addChapter("BonusGames", play) && Tour::addWayOn(START) && Tour::addWayOn(CRATE) &&
                        Tour::addWayOn(chooseTile);

}  // namespace
