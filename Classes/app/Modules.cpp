/*
 * Keeps one table of the game's parts and derives two further orders from it, one for starting
 * over and one for ending. ReelHarbor walks the table from the front to start the parts and gives
 * up at the first that returns false; its resetGame and terminate walk the lists that pick makes.
 * The name is the sole link between table and lists, so it must be unique and spelled alike in
 * both. A new part needs an entry in the table and, if it has something to forget or release, its
 * name at a fitting place in the lists.
 */
#include "app/Modules.h"

#include <algorithm>
#include <string_view>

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
#include "modules/lobby/account/HandlerBind.h"
#include "modules/lobby/account/HandlerRegister.h"
#include "modules/lobby/HandlerNews.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/lobby/time_bonus/HandlerTimeBonus.h"
#include "modules/mall/HandlerMall.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/meta_game/HandlerMetaGame.h"
#include "modules/meta_game/MetaGameMgr.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/mini_game/MiniGameMgr.h"
#include "modules/mise/AnswerWatch.h"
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
#include "modules/scene/Whereabouts.h"
#include "modules/sound/SoundMgr.h"
#include "modules/star/HandlerStar.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "ui/CoordinateUtil.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

namespace {

constexpr float DEFINE_SIZE_WIDTH = 1280;
constexpr float DEFINE_SIZE_HEIGHT = 720;
constexpr const char* LANGUAGE_FILE = "config/en_us.mo";
constexpr const char* DEFAULT_MODAL_SCREEN_BGSTYLE = "ngs_slots_border_mask0";

// One that starts, starts over and ends by the usual operations.
template <class Mgr>
Module module(const char* name) {
    // The lambdas capture nothing, so they turn into plain function pointers and ask for the
    // instance when they are called. Filling the table therefore creates no manager. The name is
    // kept as a bare pointer and has to be a literal or something else that lives as long as the
    // table.
    Module module{name, [] { return Mgr::getInstance()->initialize(); }, nullptr, nullptr};
    // Decided at compile time for each class: where reset() can't be called without arguments, the
    // pointer stays null and the code still compiles. A method with another spelling is passed
    // over just as quietly, which is why LoadingMgr, whose method is called terminiate, has an
    // entry of its own below instead of using this template.
    if constexpr (requires(Mgr * mgr) { mgr->reset(); }) module.reset = [] { Mgr::getInstance()->reset(); };
    if constexpr (requires(Mgr * mgr) { mgr->terminate(); }) {
        module.terminate = [] { Mgr::getInstance()->terminate(); };
    }
    return module;
}

// The second parameter is a pointer to a member of Module, so one function serves both lists. The
// result follows the order of the names given, not that of the table. For the names Localization
// and UiSystem, &Module::reset yields UiSystem alone, because Localization has a null there, while
// &Module::terminate yields both in the order given.
std::vector<Module> pick(std::initializer_list<std::string_view> names, void (*Module::*call)()) {
    std::vector<Module> modules;
    for (const std::string_view name : names) {
        // The projection compares the text of the names, not their addresses, and stops at the
        // first match. Both iterators come from the same static vector, so they may be compared
        // with each other.
        const auto found = std::ranges::find(getModules(), name, &Module::name);
        if (found == getModules().end()) {
            // A wrong name costs that one module its call, and the others still get theirs. The
            // view's data goes to %s and must end in a zero, which holds for the literals used
            // here but wouldn't for a part cut out of a longer string.
            LogUtil::getInstance()->error("there is no module %s", name.data());
        } else if ((*found).*call) {
            // Modules with a null at this member are dropped without a message, so the callers can
            // call the member of whatever they get without testing it.
            modules.push_back(*found);
        }
    }
    return modules;
}

}  // namespace

// The order carries the dependencies: an entry may use what stands above it, as that has started
// by then. The vector is built at the first call and stays, so references and iterators into it
// remain good.
const std::vector<Module>& getModules() {
    // Entries are written out where the template doesn't fit, for instance because initialize
    // takes arguments, as for Localization and UiSystem. Those that end in a comma and true
    // discard the result of their call, so they can't stop the start. The modal layer has to stay
    // below UiSystem, since it is fetched from there and used at once. CoordinateUtil has nothing
    // to start and is listed for its terminate.
    static const std::vector<Module> modules = {
        {"Localization", [] { return Localization::getInstance()->initialize(LANGUAGE_FILE); }, nullptr,
         [] { Localization::getInstance()->terminate(); }},
        module<ExternalFileCacheMgr>("ExternalFileCacheMgr"),
        module<IMsgMgr>("IMsgMgr"),
        module<LoaderMgr>("LoaderMgr"),
        module<PatchFileMgr>("PatchFileMgr"),
        module<UpdateMgr>("UpdateMgr"),
        module<ThemeResMgr>("ThemeResMgr"),
        {"UiSystem", [] { return UiSystem::getInstance()->initialize(DEFINE_SIZE_WIDTH, DEFINE_SIZE_HEIGHT); },
         [] { UiSystem::getInstance()->reset(); }, [] { UiSystem::getInstance()->terminate(); }},
        {"CoordinateUtil", [] { return true; }, nullptr, CoordinateUtil::terminate},
        {"GameDefine", [] { return GameDefine::initialize("config/line_offset.xml"), true; }, nullptr, nullptr},
        {"modal layer",
         [] { return UiSystem::getInstance()->getModalLayer()->setBgStyle(DEFAULT_MODAL_SCREEN_BGSTYLE), true; },
         nullptr, nullptr},
        {"layouts", [] { return ReelHarbor::addCustomParsers(), true; }, nullptr, nullptr},
        module<GameSettingMgr>("GameSettingMgr"),
        module<SoundMgr>("SoundMgr"),
        module<MsgBoxMgr>("MsgBoxMgr"),
        module<SceneMgr>("SceneMgr"),
        {"LoadingMgr", [] { return LoadingMgr::getInstance()->initialize(); }, nullptr,
         [] { LoadingMgr::getInstance()->terminiate(); }},
        module<GameGateway>("GameGateway"),

        module<HandlerRegister>("HandlerRegister"),
        module<HandlerPlatformLogin>("HandlerPlatformLogin"),
        module<HandlerLogin>("HandlerLogin"),
        module<HandlerBind>("HandlerBind"),
        module<HandlerLobby>("HandlerLobby"),
        module<HandlerRole>("HandlerRole"),
        module<HandlerFriends>("HandlerFriends"),
        module<HandlerGame>("HandlerGame"),
        module<HandlerTheme>("HandlerTheme"),
        module<HandlerMiniGame>("HandlerMiniGame"),
        module<MiniGameMgr>("MiniGameMgr"),
        module<HandlerTimeBonus>("HandlerTimeBonus"),
        module<HandlerStar>("HandlerStar"),
        module<HandlerPlant>("HandlerPlant"),
        module<HandlerDiagnosis>("HandlerDiagnosis"),
        module<HandlerRecharge>("HandlerRecharge"),
        module<HandlerEarnCoins>("HandlerEarnCoins"),
        module<HandlerMise>("HandlerMise"),
        module<HandlerJackpot>("HandlerJackpot"),
        module<HandlerItem>("HandlerItem"),
        module<HandlerTournament>("HandlerTournament"),
        module<HandlerOtherUserInfo>("HandlerOtherUserInfo"),
        module<HandlerAutoGrowingCoin>("HandlerAutoGrowingCoin"),
        module<HandlerPvp>("HandlerPvp"),
        module<HandlerBuff>("HandlerBuff"),
        module<HandlerEventsModule>("HandlerEventsModule"),
        module<PreLoadingMgr>("PreLoadingMgr"),
        module<Whereabouts>("Whereabouts"),
        {"CrossSceneMgr", [] { return CrossSceneMgr::getInstance()->initialize(); }, nullptr,
         [] { CrossSceneMgr::getInstance()->terminate(); }},
        module<HandlerNews>("HandlerNews"),
        module<HandlerMall>("HandlerMall"),
        module<HandlerMetaGame>("HandlerMetaGame"),
        module<MetaGameMgr>("MetaGameMgr"),
        module<HandlerScatterGame>("HandlerScatterGame"),
        module<HandlerDoubleSpecialA>("HandlerDoubleSpecialA"),
        module<HandlerDailyPvp>("HandlerDailyPvp"),
        module<NotificationMgr>("NotificationMgr"),
        module<DailyPvpBonusMgr>("DailyPvpBonusMgr"),
        module<HandlerEventPoster>("HandlerEventPoster"),
        module<HandlerOrvPromotion>("HandlerOrvPromotion"),
        module<HandlerLoaderFromPlatform>("HandlerLoaderFromPlatform"),
        module<HandlerQvaPromotion>("HandlerQvaPromotion"),
        module<HandlerFreeSpinControl>("HandlerFreeSpinControl"),
        module<HandlerViking>("HandlerViking"),
        module<HandlerAgeOfSteam>("HandlerAgeOfSteam"),
        module<HandlerMiniAgeOfSteam>("HandlerMiniAgeOfSteam"),
        module<HandlerNewMeowing>("HandlerNewMeowing"),
        module<HandlerNewPlayerPoster>("HandlerNewPlayerPoster"),
        module<HandlerNewRolling>("HandlerNewRolling"),
        module<HandlerZeus>("HandlerZeus"),
        module<HandlerNewTournaments>("HandlerNewTournaments"),
        module<AnswerWatch>("AnswerWatch"),
    };
    return modules;
}

// clang-format off
std::vector<Module> getModulesToReset() {
    // Having a reset isn't enough to be reset: the name must stand here too. The handlers come
    // before LoaderMgr, UiSystem and IMsgMgr, so while they let go of their state these three
    // haven't been reset yet. Both restartGame and startLogin run the list, so a reset must bear
    // being called again with nothing to forget. PatchFileMgr and UpdateMgr are left out, and so
    // what the update check has found isn't reset here when startLogin follows it.
    return pick({
        "Whereabouts", "AnswerWatch",
        "HandlerPlatformLogin", "HandlerRegister", "HandlerLogin", "HandlerBind", "HandlerLobby", "HandlerRole",
        "HandlerFriends", "GameGateway", "HandlerGame", "HandlerTheme", "HandlerMiniGame", "MiniGameMgr",
        "HandlerTimeBonus", "HandlerStar", "HandlerPlant", "HandlerDiagnosis", "HandlerRecharge", "HandlerEarnCoins",
        "HandlerMise", "HandlerJackpot", "HandlerItem", "HandlerTournament", "HandlerOtherUserInfo",
        "HandlerAutoGrowingCoin", "HandlerPvp", "HandlerBuff", "HandlerEventsModule", "HandlerNews", "HandlerMall",
        "HandlerMetaGame", "MetaGameMgr", "HandlerScatterGame", "HandlerDoubleSpecialA", "HandlerDailyPvp",
        "HandlerEventPoster", "HandlerOrvPromotion", "HandlerLoaderFromPlatform", "HandlerQvaPromotion",
        "DailyPvpBonusMgr", "HandlerFreeSpinControl", "HandlerViking", "HandlerAgeOfSteam", "HandlerMiniAgeOfSteam",
        "HandlerNewMeowing", "HandlerZeus", "HandlerNewRolling", "HandlerNewPlayerPoster", "HandlerNewTournaments",
        "NotificationMgr", "ThemeResMgr", "PreLoadingMgr", "LoaderMgr", "GameSettingMgr", "UiSystem", "IMsgMgr",
    }, &Module::reset);
}

// The list doesn't depend on how far the start got. If UiSystem, the eighth entry, returns false,
// the modules after it are ended without ever having started, so a terminate must cope with that.
// It may also run twice: once when ReelHarbor::initialize gives up the downloaded packages, and
// again when the second attempt fails too. In between, initialize is called anew, so terminate
// must leave a module fit to start again.
std::vector<Module> getModulesToTerminate() {
    // Not simply the start order reversed. Handlers go first, then scenes, boxes and sound, then
    // the interface, and the loaders and the connection after it; yet CrossSceneMgr and
    // AnswerWatch end after Localization, which started before everything else. The list therefore
    // can't be replaced by a backward walk through the table.
    return pick({
        "PreLoadingMgr", "HandlerMiniGame", "MiniGameMgr", "HandlerTheme", "HandlerGame", "HandlerRole",
        "HandlerFriends", "HandlerLobby", "HandlerBind", "HandlerLogin", "HandlerPlatformLogin", "HandlerRegister",
        "GameGateway", "HandlerTimeBonus", "HandlerStar", "HandlerPlant", "HandlerDiagnosis", "HandlerRecharge",
        "HandlerEarnCoins", "HandlerMise", "HandlerJackpot", "HandlerItem", "HandlerTournament",
        "HandlerOtherUserInfo", "HandlerAutoGrowingCoin", "HandlerPvp", "HandlerBuff", "HandlerEventsModule",
        "HandlerNews", "HandlerMall", "HandlerMetaGame", "MetaGameMgr", "HandlerScatterGame", "HandlerDoubleSpecialA",
        "HandlerDailyPvp", "HandlerEventPoster", "DailyPvpBonusMgr", "NotificationMgr", "HandlerOrvPromotion",
        "HandlerLoaderFromPlatform", "HandlerQvaPromotion", "HandlerFreeSpinControl", "HandlerViking",
        "HandlerAgeOfSteam", "HandlerMiniAgeOfSteam", "HandlerNewMeowing", "HandlerZeus", "HandlerNewRolling",
        "HandlerNewPlayerPoster", "HandlerNewTournaments", "LoadingMgr", "ExternalFileCacheMgr", "SceneMgr",
        "MsgBoxMgr", "SoundMgr", "GameSettingMgr", "CoordinateUtil", "UiSystem", "ThemeResMgr", "UpdateMgr",
        "PatchFileMgr", "LoaderMgr", "IMsgMgr", "Localization", "CrossSceneMgr", "AnswerWatch",
    }, &Module::terminate);
}
// clang-format on
