#include <cstdlib>
#include <ctime>
#include <utility>

#include "engine/base/Clock.h"
#include "messages/HeartbeatMessages.h"
#include "messages/LoginMessages.h"
#include "server/SampleServer.h"

namespace {

void greetWithTime(Player& player) {
    MsgServerTime time;
    time.serverTime = static_cast<uint32_t>(engine::Clock::nowSeconds());
    player.send(std::move(time));

    struct LastLogin {
        int64_t day = 0;
        int64_t dayOfNews = 0;
    };
    const int64_t today = engine::Clock::nowSeconds() / (24 * 3600);
    LastLogin& last = player.account.part<LastLogin>();
    MsgLoginBaseInfo login;
    login.newPlayerFirstLogin = std::exchange(last.day, today) == 0;
    // It brings the day's poster and announcement. A beginner has his gifts to take, and gets those the next time.
    const bool isBusy = login.newPlayerFirstLogin && player.account.level == 1 && player.server.has(EXTRA_GIFTS);
    login.firstLoginToday = !isBusy && std::exchange(last.dayOfNews, today) != today;
    player.send(std::move(login));
}

// The date and time as one number, as the start and end of a poster's days are written.
void greetWithDate(Player& player) {
    const std::time_t now = engine::Clock::nowSeconds();
    std::tm date{};
    gmtime_r(&now, &date);
    char digits[16];
    std::strftime(digits, sizeof digits, "%Y%m%d%H%M%S", &date);
    MsgSyncServerTime message;
    message.serverTimeValue = std::strtoll(digits, nullptr, 10);
    player.send(std::move(message));
}

void addHeartbeat(SampleServer& server) {
    server.answer<MsgPing>([](Connection& client, MsgPing& ping) {
        MsgPong pong;
        pong.seq = ping.seq;
        pong.sendSeconds = ping.sendSeconds;
        pong.sendMicroseconds = ping.sendMicroseconds;
        pong.serverTime = static_cast<int32_t>(engine::Clock::nowSeconds());
        client.send(pong);
    });
    server.hooks.greetFirst.add(greetWithTime);
    server.hooks.greetLast.add(greetWithDate);
}

const bool registered = SampleServer::addSubsystem("heartbeat", addHeartbeat);

}  // namespace
