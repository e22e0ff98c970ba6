#include <cstdlib>
#include <ctime>

#include "messages/HeartbeatMessages.h"
#include "messages/LoginMessages.h"
#include "server/SampleServer.h"
#include "server/Subsystems.h"

void addHeartbeat(SampleServer& server) {
    server.answer<MsgPing>([](Connection& client, MsgPing& ping) {
        MsgPong pong;
        pong.seq = ping.seq;
        pong.sendSeconds = ping.sendSeconds;
        pong.sendMicroseconds = ping.sendMicroseconds;
        pong.serverTime = static_cast<int32_t>(std::time(nullptr));
        client.send(pong);
    });
}

void greetWithTime(Player& player) {
    MsgServerTime time;
    time.serverTime = static_cast<uint32_t>(std::time(nullptr));
    player.send(std::move(time));
    player.send(MsgLoginBaseInfo());
}

// The date and time as one number, as the start and end of a poster's days are written.
void greetWithDate(Player& player) {
    const std::time_t now = std::time(nullptr);
    std::tm date{};
    gmtime_r(&now, &date);
    char digits[16];
    std::strftime(digits, sizeof digits, "%Y%m%d%H%M%S", &date);
    MsgSyncServerTime message;
    message.serverTimeValue = std::strtoll(digits, nullptr, 10);
    player.send(std::move(message));
}
