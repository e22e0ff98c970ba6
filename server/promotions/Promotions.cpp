// What the lobby advertises: a welcome gift, a poster, an announcement, and other games.
#include <fstream>
#include <iterator>
#include <set>

#include "messages/GiftMessages.h"
#include "messages/PromotionMessages.h"
#include "platform/Config.h"
#include "server/Folders.h"
#include "server/SampleWorld.h"

namespace {

constexpr int64_t WELCOME_GIFT = 500'000;  // as its poster says
// In hundredths of a coin: 1'000'000 is the 10,000 Coins that the text in makePopUpConfig
// promises, so the two have to change together.
constexpr int64_t INSTALL_REWARD = 1'000'000;
// The id under which the game is advertised in makePopUpConfig and the only one the reward handler
// pays for. The two must agree, or an advertised reward would be refused.
constexpr int32_t STUDIO_GAME = 1;
constexpr int32_t LEVEL_FOR_OTHER_GAMES = 3;
constexpr const char* EVER_SINCE = "2020-01-01 00:00:00";
constexpr const char* FOR_EVER = "2099-12-31 23:59:59";

// What an account has already had. The flags only go from false to true, and ids are only added,
// so each gift is paid once. The set serves both as the guard against a second payment and as the
// list sent at the greeting.
struct Promoted {
    bool hasWelcomeGift = false;
    bool hasSeenOtherGames = false;
    std::set<int32_t> rewardedGames;
};

// ---- the game server ----

void tellOfOtherGames(Player& player, bool showsItself) {
    MsgQvaPushInfo info;
    info.showPush = showsItself;
    player.send(std::move(info));
}

// Paying is left to the handlers in addPromotions. The gift is only offered here, and again at
// each greeting until it has been claimed. The list of rewarded games is sent even when it is
// empty.
void greetWithPromotions(Player& player) {
    const Promoted& promoted = player.account.part<Promoted>();
    if (!promoted.hasWelcomeGift) {
        MsgLoginTypeGift gift;
        gift.giftCoins = WELCOME_GIFT;
        player.send(std::move(gift));
    }
    MsgQvaPushAwardInfo rewarded;
    rewarded.awardEntries.assign(promoted.rewardedGames.begin(), promoted.rewardedGames.end());
    player.send(std::move(rewarded));
    tellOfOtherGames(player, false);
}

// He hears of other games once he has played this one for a while.
void promoteAfterAStay(Player& player, int32_t /*themeId*/) {
    // The level is checked before the flag is touched, so a player who leaves a machine at level 2
    // does not use up his one showing.
    if (player.account.level < LEVEL_FOR_OTHER_GAMES) return;
    // The exchange sets the flag and returns its old value, so the window shows itself once per
    // account. A player who has opened it himself, which sets the same flag, is not shown it
    // again.
    if (!std::exchange(player.account.part<Promoted>().hasSeenOtherGames, true)) tellOfOtherGames(player, true);
}

void addPromotions(SampleServer& server) {
    // Only the unasked messages depend on this setting. The request handlers below are registered
    // either way.
    if (server.has(EXTRA_POP_UPS)) {
        server.hooks.greet.add(greetWithPromotions);
        server.hooks.left.add(promoteAfterAStay);
    }

    server.answerPlayer<MsgGiveTypeGift>([](Player& player, MsgGiveTypeGift& request) {
        // Marks the gift as taken and learns in the same step whether it already was. A first
        // request gets result 0 and 500'000, while a repeated one gets result 1 and 0 coins, so
        // adding giftCoins below needs no further check.
        const bool hadIt = std::exchange(player.account.part<Promoted>().hasWelcomeGift, true);
        MsgGiveTypeGiftRet answer;
        answer.result = hadIt;
        answer.loginType = request.loginType;
        answer.giftCoins = hadIt ? 0 : WELCOME_GIFT;
        player.account.coins += answer.giftCoins;
        updateCoins(player);
        player.send(std::move(answer));
    });

    server.answerPlayer<MsgOpenPushWindow>(
        [](Player& player, MsgOpenPushWindow&) { player.account.part<Promoted>().hasSeenOtherGames = true; });

    server.answerPlayer<MsgGiveQvaPushReward>([](Player& player, MsgGiveQvaPushReward& request) {
        // The id is compared first, so an unknown id never enters the set. The insertion reports
        // true only for a new id, which makes the second request for the same game not due.
        const bool isDue = request.entryId == STUDIO_GAME &&
                           player.account.part<Promoted>().rewardedGames.insert(request.entryId).second;
        MsgGiveQvaPushRewardRet answer;
        // Inverted on purpose of the protocol here: 0 goes with a payment, 1 with a refusal and 0
        // coins.
        answer.result = !isDue;
        answer.entryId = static_cast<uint8_t>(request.entryId);
        answer.coins = isDue ? INSTALL_REWARD : 0;
        player.account.coins += answer.coins;
        updateCoins(player);
        player.send(std::move(answer));
    });
}

// ---- the web server ----

Json::Value makeObject(std::initializer_list<std::pair<const char*, std::string>> fields) {
    Json::Value object;
    for (const auto& [key, value] : fields) object[key] = value;
    return object;
}

// Builds the whole answer anew for each request. Calling append on a missing member makes it an
// array, so the holiday, placard and app entries are lists of one, while newbieGift is a plain
// object. Another poster or announcement is one more append.
std::string makePopUpConfig(const std::string& pictures) {
    Json::Value config;
    config["newbieGift"] = makeObject({{"eventStartTime", EVER_SINCE},
                                       {"eventEndTime", FOR_EVER},
                                       {"imgName", "welcome.png"},
                                       {"imgUrl", pictures},
                                       {"actionType", "1"},
                                       {"actionStatus", "1"}});
    config["holidayPopConfig"].append(makeObject({{"showTimeStart", EVER_SINCE},
                                                  {"showTimeEnd", FOR_EVER},
                                                  {"imageName", "golden_anchor.png"},
                                                  {"linkAddress", pictures},
                                                  {"status", "1"},
                                                  {"isTextPop", "1"},
                                                  {"action", "7"},
                                                  {"extra", "2"}}));
    config["placardConfig"].append(
        makeObject({{"showTimeStart", EVER_SINCE},
                    {"showTimeEnd", FOR_EVER},
                    {"title", "News from the Harbor"},
                    {"bulletin",
                     "Every level pays you Coins, and some open a new machine. Come back each "
                     "day: your daily gift grows for a whole week!"},
                    {"action", "3"}}));
    config["appRecommendConfig"]["status"] = "1";
    // The %s in click_url is sent as it stands, since nothing here formats the text.
    config["appRecommendConfig"]["appItems"].append(
        makeObject({{"id", std::to_string(STUDIO_GAME)},
                    {"title", "Crab Cove Bingo"},
                    {"content", "Install it and get 10,000 Coins!"},
                    {"img", pictures + "crab_cove.png"},
                    {"target_app_sign", "example.studio.crabcove"},
                    {"click_url", "https://store.example/crabcove?device=%s"}}));
    return Json::writeString(Json::StreamWriterBuilder(), config);
}

// Error 0 comes with a result object. The refusal in addPotionPages is a bare error 1 without one.
std::string makeMakersPromotion(const std::string& pictures) {
    Json::Value answer;
    answer["error"] = 0;
    answer["result"] = makeObject({{"id", "7"},
                                   {"title", "Deep Sea Solitaire"},
                                   {"content", "Cards, corals and sunken gold."},
                                   {"img", pictures + "deep_sea.png"},
                                   {"target_app_sign", "example.maker.deepsea"},
                                   {"click_url", "https://store.example/deepsea"}});
    return Json::writeString(Json::StreamWriterBuilder(), answer);
}

void addPromotionPages(SampleWorld& world) {
    // The loop variable is a std::string because the path is joined with +, which two plain
    // character pointers do not allow.
    for (const std::string name : {"welcome", "golden_anchor", "crab_cove", "deep_sea"}) {
        world.web.answer("/posters/" + name + ".png", [](const WebServer::Request& request) {
            // The file is read again at each request, so a replaced picture shows without a
            // restart. A file that can't be opened yields an empty body, not an error.
            std::ifstream file(getDownloadFolder() + request.path, std::ios::binary);
            return std::string(std::istreambuf_iterator<char>(file), {});
        });
    }
    // The posters above are served even when pop-ups are switched off. Only the two pages below
    // depend on the setting.
    if (!world.server.has(EXTRA_POP_UPS)) return;
    const std::string pictures = world.web.getAddress() + "/posters/";
    // The address is captured by value because the handler outlives this function's local
    // variables.
    world.web.answer("/appconf/" + Config::get().GAME_ID + "/pop_config",
                     [pictures](const WebServer::Request&) { return makePopUpConfig(pictures); });

    // A type of its own, because part finds its data by type. A bare set of strings could be
    // mistaken for another one kept under the same type.
    struct TurnedDown : std::set<std::string> {};  // accounts that want to hear no more of it
    world.web.answer("/app-install/client-api.php", [&world, pictures](WebServer::Request request) -> std::string {
        // Held until the answer is made, so the insertion and the lookup in the set that all
        // requests share happen as one step.
        const auto guard = world.server.lock();
        auto& turnedDown = world.server.part<TurnedDown>();
        // The refusal is stored before the lookup, so the request that says "ignore" is itself
        // already answered with error 1, like the later ones for that uid.
        if (request.query["action"] == "ignore") turnedDown.insert(request.query["uid"]);
        return turnedDown.contains(request.query["uid"]) ? R"({"error": 1})" : makeMakersPromotion(pictures);
    });
}

// The registration happens while this constant is initialised. The pages are added only if
// addSubsystem has returned true.
const bool registered =
    SampleServer::addSubsystem("promotions", addPromotions) && SampleWorld::addPages("promotions", addPromotionPages);

}  // namespace
