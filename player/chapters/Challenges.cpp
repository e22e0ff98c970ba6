// The billboard with its six rankings, and the rewards when the hour, the day and the week are over.
#include "engine/base/Clock.h"
#include "modules/role/HandlerRole.h"
#include "player/Tour.h"

namespace {

Story collectReward(Tour& tour, std::string period, int hoursLater) {
    // The clock counts in seconds: 5 hours are 18000. With 0 hours nothing is skipped, and the
    // reward comes as the time runs on by itself.
    engine::Clock::advance(hoursLater * 3600);
    co_await tour.carryOnUntil([] { return Finger::find("MsgboxBillboardReward"); }, 300, "the reward");
    // The text must name the period, so a reward for another one fails the chapter.
    tour.check(Finger::getText("m_LbReward").find(period) != std::string::npos, period + " is rewarded");
    co_await tour.look("reward");
    co_await tour.tap("m_BtnCollectNow");
    co_await tour.reachLobby();
}

Story playChallenges(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    // The level is read again after each spin, so the loop ends as soon as level 4 is reached. A
    // player who already has it doesn't spin.
    while (HandlerRole::getInstance()->getLevel() < 4) {
        co_await tour.insist("m_BtnMaxLine", 600);
        co_await tour.pause(1);
    }
    co_await tour.leaveRoom();
    co_await tour.insist("m_BtnPre");
    co_await tour.pause(1);
    co_await tour.insist("m_BtnWeeklyChallenge");
    // Two kinds with three periods each make the six rankings. Each one is awaited before its
    // picture.
    for (int kind = 0; kind < 2; ++kind) {
        co_await tour.tap("m_TabBarMain/tab" + std::to_string(kind));
        for (int period = 0; period < 3; ++period) {
            co_await tour.tap("m_TabBarExpChildMenu/tab" + std::to_string(period));
            co_await tour.untilWindow("m_PanelTemplatRank");
            co_await tour.look("ranking", 1.5F);
        }
    }
    co_await tour.drag("PanelBillboard/m_ScrollContainer1", 0, -140);
    co_await tour.look("scrolled", 1.5F);
    co_await tour.tap("m_BtnViewprizes");
    co_await tour.look("prizes");
    co_await tour.pressBack();
    co_await tour.pressBack();

    // The skips add up: the day's reward is sought 5 hours on, and the week's another 48 hours
    // later, 53 in all.
    co_await collectReward(tour, "Hourly", 0);
    co_await collectReward(tour, "Daily", 5);
    co_await collectReward(tour, "Weekly", 48);
}

const bool registered = Tour::addChapter("Challenges", playChallenges);

}  // namespace
