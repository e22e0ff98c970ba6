// Packages that the lobby has fetched ahead are gone, and come over a line that halts: those of a bonus game, and those
// of a PvP room. Its match ends with a prize.
#include <filesystem>

#include "engine/files/FileSystem.h"
#include "loader/LoaderMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/scene/SceneMgr.h"
#include "player/Tour.h"
#include "server/SampleServer.h"
#include "server/WebServer.h"
#include "ui/controls/ProgressBarH.h"

namespace {

// Each fetching story removes a package, halts the line, waits until a fifth has come, takes its
// pictures and mends the line so that the rest can follow. The fault stays on the web server from
// loseBonusPackage until mendLine, so a download can't be expected to end between the two. The
// order in play matters: fetchPvpRoom ends with the choice of the room in which winTheMatch spins.
constexpr const char* FIRST_ROOM = "m_Scr_Themes/m_Btn_Template";
constexpr const char* PROGRESS = "m_Btn_Template/m_PanelProgress/m_ProgressBarH";
constexpr float A_FIFTH = 0.2F;

// A file that is already gone is no error here: std::filesystem::remove then just returns false.
void loseBonusPackage(Tour& tour) {
    std::filesystem::remove(engine::FileSystem::getInstance().getExternalFolder() + "theme01_minigame.zip");
    tour.getWeb().setFault("res.localhost/packages/", WebServer::Fault::Halt);
}

// The path must be the same as in loseBonusPackage, since the fault is set for that path.
void mendLine(Tour& tour) { tour.getWeb().setFault("res.localhost/packages/", WebServer::Fault::None); }

Story fetchBonusGame(Tour& tour) {
    const auto* packages = ThemeResMgr::getInstance();
    co_await tour.enterTheme(1);
    // A transfer still under way could put the package back after it has been removed, so all of
    // them must end first.
    co_await tour.until([] { return !LoaderMgr::getInstance()->isTransferring(); }, 60, "all that is fetched ahead");
    loseBonusPackage(tour);
    co_await tour.spinUntil([=] { return packages->isDownloadingMiniGame(); }, "a bonus game");
    co_await tour.until([=] { return packages->getMiniGameDownloadingPercent() >= A_FIFTH; }, 60, "progress");
    co_await tour.look("bonus_game", 1.5F);
    mendLine(tour);
    co_await tour.untilScene(SceneMgr::SCENE_MINI_GAME, 60);
    co_await tour.leaveRoom();
}

// Used three times with three outcomes: at first the room offers the download, during the download
// it asks for patience, and afterwards it lets him in.
Story chooseFirstRoom(Tour& tour) {
    co_await tour.insist(FIRST_ROOM);
    co_await tour.insist("MsgBoxEnterPvpTheme/m_Btn_PlayNow");
}

Story fetchPvpRoom(Tour& tour) {
    tour.openFeature(FEATURE_PVP);
    co_await tour.reachLobby();
    loseBonusPackage(tour);
    PanelLobby::getInstance()->quickPvpEntrance();
    co_await tour.pause(1);
    co_await chooseFirstRoom(tour);
    co_await tour.look("room_asks");
    co_await tour.insist("MsgBoxCommon/m_BtnYes");
    const auto hasProgress = [] {
        const auto* bar = static_cast<ProgressBarH*>(Finger::find(PROGRESS));
        // No bar counts as no progress; a bar counts from 0.2 on, so 0.19 is still too little.
        return bar && bar->getProgressPercent() >= A_FIFTH;
    };
    co_await tour.carryOnUntil([=] { return hasProgress() && !Finger::isBoxOpen(); }, 60, "the room's progress");
    tour.savePicture("room_progress");
    co_await chooseFirstRoom(tour);
    co_await tour.look("room_waits");
    co_await tour.insist("MsgBoxCommon/m_BtnOk");
    mendLine(tour);
    co_await tour.carryOnUntil([] { return !Finger::isBoxOpen() && !Finger::find(PROGRESS); }, 60, "the rest");
    co_await chooseFirstRoom(tour);
}

Story winTheMatch(Tour& tour) {
    {
        // The lock ends with this block, before the next co_await; otherwise it would stay held
        // while the story is suspended.
        const auto lock = tour.getServer().lock();
        tour.getServer().nextSpin(NextSpin{.winTimesBet = 500});
    }
    co_await tour.insist("m_BtnPvpMaxBet");
    co_await tour.untilWindow("MsgBoxPvpResult", 130);
    co_await tour.look("prize");
    co_await tour.tap("MsgBoxPvpResult/m_Btn_Ok");
    co_await tour.reachLobby();
}

Story play(Tour& tour) {
    co_await tour.reachLobby();
    co_await fetchBonusGame(tour);
    co_await fetchPvpRoom(tour);
    co_await winTheMatch(tour);
}

const bool registered = Tour::addChapter("LateDownloads", play);

}  // namespace
