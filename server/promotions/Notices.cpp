// Texts for the bar that scrolls.
#include <array>

#include "engine/base/Clock.h"
#include "messages/NoticeMessages.h"
#include "server/SampleServer.h"

namespace {

constexpr int64_t FIRST_AFTER_SECONDS = 20;
constexpr int64_t SECONDS_BETWEEN = 180;
constexpr std::array TEXTS = {
    "Welcome to ReelHarbor! Every spin brings you nearer to the next level, and to new machines.",
    "Short of Coins? The time bonus in the lobby fills up again and again.",
    "Tasks and gifts wait for you under Earn Coins in the lobby.",
};

struct Notices {
    int64_t nextTime = 0;
    size_t told = 0;
};

// The due time is moved on before anything is sent, so one tick sends at most one notice. With a
// login at second 1000, the first notice comes at the first tick from 1020 on, and the next no
// sooner than 180 seconds after that. The counter picks text 0, 1, 2, then 0 again, and a new
// login does not reset it.
void tellNoticeIfDue(Player& player) {
    Notices& notices = player.account.part<Notices>();
    if (engine::Clock::nowSeconds() < notices.nextTime) return;
    notices.nextTime = engine::Clock::nowSeconds() + SECONDS_BETWEEN;
    MsgNotice notice;
    notice.text = TEXTS[notices.told++ % TEXTS.size()];
    player.send(std::move(notice));
}

void addNotices(SampleServer& server) {
    if (!server.has(EXTRA_NOTICES)) return;
    // Without this, the initial nextTime of 0 would make a notice due at the very first tick after
    // login.
    server.hooks.loggingIn.add(
        [](Account& account) { account.part<Notices>().nextTime = engine::Clock::nowSeconds() + FIRST_AFTER_SECONDS; });
    server.hooks.tick.add([&server] { server.forEachPlayer(tellNoticeIfDue); });
}

const bool registered = SampleServer::addSubsystem("notices", addNotices);

}  // namespace
