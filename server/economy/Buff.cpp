// The buff that doubles the experience of spins.
#include "server/economy/Buff.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "messages/ItemMessages.h"
#include "server/SampleServer.h"

namespace {

// Comes on top of the spin's own experience, so 100 doubles it.
constexpr int32_t ADDED_PERCENT = 100;

// The second at which it ends. Zero or a time gone by means no buff, so nothing has to clear it.
struct Buff {
    int64_t end = 0;
};

int64_t getSecondsLeft(const Account& account) {
    return std::max<int64_t>(account.part<Buff>().end - engine::Clock::nowSeconds(), 0);
}

void tellBuff(Player& player) {
    if (getSecondsLeft(player.account) == 0) return;
    MsgDoubleBuff buff;
    buff.remainSeconds = static_cast<int32_t>(getSecondsLeft(player.account));
    buff.expAddRatePercent = ADDED_PERCENT;
    player.send(std::move(buff));
}

void addBuff(SampleServer& server) {
    server.hooks.greet.add(tellBuff);
    server.hooks.spinDrawn.add([](Player& player, PlayedSpin& spin) {
        // With 40 experience for the spin, another 40 go to buffExp; exp itself stays.
        if (getSecondsLeft(player.account) > 0) spin.buffExp += spin.exp * ADDED_PERCENT / 100;
    });
}

const bool registered = SampleServer::addSubsystem("buff", addBuff);

}  // namespace

void addBuffMinutes(Player& player, int32_t minutes) {
    // New minutes are added to what is left: with 120 seconds left, 10 minutes make 720. An
    // expired buff counts as 0 and starts from now.
    player.account.part<Buff>().end =
        engine::Clock::nowSeconds() + getSecondsLeft(player.account) + minutes * int64_t{60};
    tellBuff(player);
}
