// The billboard with its six rankings, and the reward when the hour is over.
#include "modules/in_game/HandlerGame.h"
#include "player/Tour.h"

namespace {

Story playChallenges(Tour& tour) {
    co_await tour.reachLobby();
    co_await tour.enterTheme(1);
    co_await tour.spinUntil([] { return HandlerGame::getInstance()->getAddCoins() >= 10000; }, "a win of 100 coins");
    co_await tour.leaveRoom();
    co_await tour.insist("m_BtnPre");
    co_await tour.pause(1);
    co_await tour.insist("m_BtnWeeklyChallenge");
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

    co_await tour.carryOnUntil([] { return Finger::find("MsgboxBillboardReward") != nullptr; }, 300, "the reward");
    co_await tour.look("reward");
    co_await tour.reachLobby();
}

const bool registered = Tour::addChapter("Challenges", playChallenges);

}  // namespace
