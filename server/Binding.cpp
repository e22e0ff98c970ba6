// A guest's game account goes to the account of a platform, unless that has been played with before.
#include <algorithm>

#include "messages/LoginMessages.h"
#include "server/promotions/EarnCoins.h"
#include "server/SampleWorld.h"
#include "utils/PlatformUtil.h"

namespace {

// The desktop host's player has played with his Twitter account before, so that there is a welcome back to be seen.
constexpr const char* VETERAN_LOGIN = "key signed-5-70001";
constexpr int64_t VETERAN_ID = 400001;
constexpr int32_t VETERAN_LEVEL = 12;
constexpr int64_t VETERAN_COINS = 73'500'000;

void recallVeteran(Account& account) {
    if (account.orvId != VETERAN_ID || account.level >= VETERAN_LEVEL) return;
    account.level = VETERAN_LEVEL;
    account.exp = getExpOfLevel(VETERAN_LEVEL);
    account.coins = VETERAN_COINS;
}

// The name that a player has on a platform; empty when nobody knows it.
struct PlatformNames {
    std::function<std::string(int64_t orvId)> find = [](int64_t) { return ""; };
};

void bind(Player& player, MsgAccountBindRequest& request) {
    enum { BOUND = 0, TAKEN = 1, NO_SUCH_ACCOUNT = 4 };
    SampleServer& server = player.server;
    if (request.orvId == VETERAN_ID) recallVeteran(server.accountOf(VETERAN_ID));
    const Account* other = server.findAccount(request.orvId);
    MsgAccountBindResponse answer;
    if (request.orvId <= 0) {
        // An e-mail address is given to the account that he has.
        answer.result = request.platform == LOGIN_PLATFORM_ORV ? BOUND : NO_SUCH_ACCOUNT;
    } else if (other && other != &player.account) {
        answer.result = TAKEN;
        answer.linkedValue1 = other->level;
        answer.linkedValue2 = static_cast<int32_t>(
            std::ranges::count_if(server.getRooms(), [&](const auto& room) { return room.second.isOpenFor(*other); }));
    } else {
        server.bindAccount(request.orvId, player.account);
        // The game tells the name only when it logs in.
        const std::string name = server.part<PlatformNames>().find(request.orvId);
        if (!name.empty()) player.account.name = name;
    }
    const bool isBound = answer.result == BOUND;
    player.send(std::move(answer));
    if (isBound) fulfilOffer(player, HandlerEarnCoins::TYPE_UPGRADE_ACCOUNT);
}

void addBinding(SampleServer& server) {
    server.hooks.loggingIn.add(recallVeteran);
    server.answerPlayer<MsgAccountBindRequest>(bind);
}

void addPlatformAccounts(SampleWorld& world) {
    world.server.part<PlatformNames>().find = [&world](int64_t orvId) {
        const auto account = world.web.accounts().find(orvId);
        return account ? account->name : "";
    };
    world.web.accounts().addAccount(VETERAN_LOGIN, VETERAN_ID, "Old Salt", world.web.getAddress() + "/portraits/2.png");
}

const bool registered = SampleServer::addSubsystem("binding", addBinding) &&
                        SampleWorld::addPages("platform accounts", addPlatformAccounts);

}  // namespace
