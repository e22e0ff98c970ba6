#include "app/Modules.h"

#include <algorithm>

#include "app/ReelHarbor.h"
#include "loader/ExternalFileCacheMgr.h"
#include "loader/HandlerLoaderFromPlatform.h"
#include "loader/LoaderMgr.h"
#include "loader/PatchFileMgr.h"
#include "modules/billboard/HandlerTournament.h"
#include "modules/boost/HandlerAutoGrowingCoin.h"
#include "modules/boost/HandlerBuff.h"
#include "modules/daily_pvp/DailyPvpBonusMgr.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/earn_coins/HandlerEarnCoins.h"
#include "modules/game_events/HandlerEventPoster.h"
#include "modules/game_events/HandlerEventsModule.h"
#include "modules/game_events/HandlerNewPlayerPoster.h"
#include "modules/game_events/HandlerOrvPromotion.h"
#include "modules/game_events/HandlerQvaPromotion.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/ageOfSteam/HandlerAgeOfSteam.h"
#include "modules/in_game/GameDefine.h"
#include "modules/in_game/GameGateway.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerScatterGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/minigame/ageofsteam/HandlerMiniAgeOfSteam.h"
#include "modules/in_game/newMeowing/HandlerNewMeowing.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/in_game/zeus/HandlerZeus.h"
#include "modules/item/HandlerItem.h"
#include "modules/jackpot/HandlerJackpot.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/loading/PreLoadingMgr.h"
#include "modules/loading/ThemeResMgr.h"
#include "modules/loading/UpdateMgr.h"
#include "modules/lobby/HandlerBind.h"
#include "modules/lobby/HandlerLobby.h"
#include "modules/lobby/HandlerLogin.h"
#include "modules/lobby/HandlerNews.h"
#include "modules/lobby/HandlerPlatformLogin.h"
#include "modules/lobby/HandlerRegister.h"
#include "modules/lobby/HandlerTimeBonus.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/MetaGameMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mise/HandlerDiagnosis.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxMgr.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/plant/HandlerPlant.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerFriends.h"
#include "modules/role/HandlerOtherUserInfo.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/CrossSceneMgr.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "modules/star/HandlerStar.h"
#include "net/IMsgMgr.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

constexpr float DESIGN_WIDTH = 1280;
constexpr float DESIGN_HEIGHT = 720;
constexpr const char* MODAL_BG_STYLE = "ngs_slots_border_mask0";

// One that starts, starts over and ends by the usual operations. The places are those in the order of resets and in the
// order of the end; 0: no part in it. They count those as well that have no line here.
template <class Mgr>
Module module(const char* name, int resetPlace, int terminatePlace) {
    Module module{name, [] { return Mgr::getInstance()->initialize(); }, nullptr, nullptr, resetPlace, terminatePlace};
    if constexpr (requires(Mgr * mgr) { mgr->reset(); }) module.reset = [] { Mgr::getInstance()->reset(); };
    if constexpr (requires(Mgr * mgr) { mgr->terminate(); }) {
        module.terminate = [] { Mgr::getInstance()->terminate(); };
    }
    return module;
}

std::vector<Module> sortBy(int Module::*place, void (*Module::*call)()) {
    std::vector<Module> modules;
    std::copy_if(getModules().begin(), getModules().end(), std::back_inserter(modules),
                 [&](const Module& module) { return module.*place && module.*call; });
    std::sort(modules.begin(), modules.end(),
              [place](const Module& a, const Module& b) { return a.*place < b.*place; });
    return modules;
}

}  // namespace

const std::vector<Module>& getModules() {
    static const std::vector<Module> modules = {
        {"Localization", [] { return Localization::getInstance()->initialize("config/en_us.mo"); }, nullptr,
         [] { Localization::getInstance()->terminate(); }, 0, 64},
        module<ExternalFileCacheMgr>("ExternalFileCacheMgr", 0, 52),
        module<IMsgMgr>("IMsgMgr", 55, 63),
        module<LoaderMgr>("LoaderMgr", 52, 62),
        module<PatchFileMgr>("PatchFileMgr", 0, 61),
        module<UpdateMgr>("UpdateMgr", 0, 60),
        module<ThemeResMgr>("ThemeResMgr", 50, 59),
        {"UiSystem", [] { return UiSystem::getInstance()->initialize(DESIGN_WIDTH, DESIGN_HEIGHT); },
         [] { UiSystem::getInstance()->reset(); }, [] { UiSystem::getInstance()->terminate(); }, 54, 58},
        {"CoordinateUtil", [] { return true; }, nullptr, CoordinateUtil::terminate, 0, 57},
        {"GameDefine", [] { return GameDefine::initialize("config/line_offset.xml"), true; }, nullptr, nullptr, 0, 0},
        {"modal layer", [] { return UiSystem::getInstance()->getModalLayer()->setBgStyle(MODAL_BG_STYLE), true; },
         nullptr, nullptr, 0, 0},
        {"layouts", [] { return ReelHarbor::addCustomParsers(), true; }, nullptr, nullptr, 0, 0},
        module<GameSettingMgr>("GameSettingMgr", 53, 56),
        module<SoundMgr>("SoundMgr", 0, 55),
        module<MsgBoxMgr>("MsgBoxMgr", 0, 54),
        module<SceneMgr>("SceneMgr", 0, 53),
        {"LoadingMgr", [] { return LoadingMgr::getInstance()->initialize(); }, nullptr,
         [] { LoadingMgr::getInstance()->terminiate(); }, 0, 51},
        module<GameGateway>("GameGateway", 8, 13),

        module<HandlerRegister>("HandlerRegister", 2, 12),
        module<HandlerPlatformLogin>("HandlerPlatformLogin", 1, 11),
        module<HandlerLogin>("HandlerLogin", 3, 10),
        module<HandlerBind>("HandlerBind", 4, 9),
        module<HandlerLobby>("HandlerLobby", 5, 8),
        module<HandlerRole>("HandlerRole", 6, 6),
        module<HandlerFriends>("HandlerFriends", 7, 7),
        module<HandlerGame>("HandlerGame", 9, 5),
        module<HandlerTheme>("HandlerTheme", 10, 4),
        module<HandlerMiniGame>("HandlerMiniGame", 11, 2),
        module<MiniGameMgr>("MiniGameMgr", 12, 3),
        module<HandlerTimeBonus>("HandlerTimeBonus", 13, 14),
        module<HandlerStar>("HandlerStar", 14, 15),
        module<HandlerPlant>("HandlerPlant", 15, 16),
        module<HandlerDiagnosis>("HandlerDiagnosis", 16, 17),
        module<HandlerRecharge>("HandlerRecharge", 17, 18),
        module<HandlerEarnCoins>("HandlerEarnCoins", 18, 19),
        module<HandlerMise>("HandlerMise", 19, 20),
        module<HandlerJackpot>("HandlerJackpot", 20, 21),
        module<HandlerItem>("HandlerItem", 21, 22),
        module<HandlerTournament>("HandlerTournament", 22, 23),
        module<HandlerOtherUserInfo>("HandlerOtherUserInfo", 23, 24),
        module<HandlerAutoGrowingCoin>("HandlerAutoGrowingCoin", 24, 25),
        module<HandlerPvp>("HandlerPvp", 25, 26),
        module<HandlerBuff>("HandlerBuff", 26, 27),
        module<HandlerEventsModule>("HandlerEventsModule", 27, 28),
        module<PreLoadingMgr>("PreLoadingMgr", 51, 1),
        {"CrossSceneMgr", [] { return CrossSceneMgr::getInstance()->initialize(); }, nullptr,
         [] { CrossSceneMgr::getInstance()->terminate(); }, 0, 65},
        module<HandlerNews>("HandlerNews", 28, 29),
        module<HandlerMall>("HandlerMall", 29, 30),
        module<HandlerMetaGame>("HandlerMetaGame", 30, 31),
        module<MetaGameMgr>("MetaGameMgr", 31, 32),
        module<HandlerScatterGame>("HandlerScatterGame", 32, 33),
        module<HandlerDoubleSpecialA>("HandlerDoubleSpecialA", 33, 34),
        module<HandlerDailyPvp>("HandlerDailyPvp", 34, 35),
        module<NotificationMgr>("NotificationMgr", 49, 38),
        module<DailyPvpBonusMgr>("DailyPvpBonusMgr", 39, 37),
        module<HandlerEventPoster>("HandlerEventPoster", 35, 36),
        module<HandlerOrvPromotion>("HandlerOrvPromotion", 36, 39),
        module<HandlerLoaderFromPlatform>("HandlerLoaderFromPlatform", 37, 40),
        module<HandlerQvaPromotion>("HandlerQvaPromotion", 38, 41),
        module<HandlerFreeSpinControl>("HandlerFreeSpinControl", 40, 42),
        module<HandlerViking>("HandlerViking", 41, 43),
        module<HandlerAgeOfSteam>("HandlerAgeOfSteam", 42, 44),
        module<HandlerMiniAgeOfSteam>("HandlerMiniAgeOfSteam", 43, 45),
        module<HandlerNewMeowing>("HandlerNewMeowing", 44, 46),
        module<HandlerNewPlayerPoster>("HandlerNewPlayerPoster", 47, 49),
        module<HandlerNewRolling>("HandlerNewRolling", 46, 48),
        module<HandlerZeus>("HandlerZeus", 45, 47),
        module<HandlerNewTournaments>("HandlerNewTournaments", 48, 50),
    };
    return modules;
}

std::vector<Module> getModulesToReset() { return sortBy(&Module::resetPlace, &Module::reset); }
std::vector<Module> getModulesToTerminate() { return sortBy(&Module::terminatePlace, &Module::terminate); }
