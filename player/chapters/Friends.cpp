// A guest binds his account to Facebook, meets his friends, and looks for himself in the leaderboards.
#include "modules/role/HandlerFriends.h"
#include "player/Tour.h"

namespace {

// The friend bar is opened as a guest, the account is bound there, and from then on HandlerFriends
// tells when each list has come. The waits compare sizes with exact counts, so a host that
// supplies more or fewer friends or ranked players lets them run out. The level ranks are awaited
// only after their tab has been tapped.
constexpr int FRIENDS_WHO_PLAY = 12;
constexpr size_t BELOW_THE_PODIUM = 97;
constexpr float SLOW_HOST = 300;  // the host doesn't keep step with the frames

Story play(Tour& tour) {
    const auto* friends = HandlerFriends::getInstance();
    co_await tour.reachLobby();
    co_await tour.insist("m_BtnSlideUp");
    co_await tour.look("no_friends");
    co_await tour.tap("m_BtnLoginFb");
    co_await tour.untilWindow("MsgBoxCommon/m_BtnOk", SLOW_HOST);
    co_await tour.look("bound");
    co_await tour.tap("MsgBoxCommon/m_BtnOk");
    // The capture by reference holds because `friends` lives in the coroutine's frame, which stays
    // while the story is suspended here.
    co_await tour.until([&] { return friends->getFriendNum() == FRIENDS_WHO_PLAY; }, SLOW_HOST, "the friends");
    co_await tour.look("friends", 3);
    co_await tour.drag("m_PanelFriendBar", 500, 0);
    co_await tour.look("more_friends", 2);

    co_await tour.tap("m_BtnLeaderBoard");
    co_await tour.until([&] { return friends->getCoinsRankData().size() == BELOW_THE_PODIUM; }, 120, "the richest");
    co_await tour.look("richest", 2);
    co_await tour.tap("m_TabBar/tab1");
    co_await tour.until([&] { return friends->getLevelRankData().size() == BELOW_THE_PODIUM; }, 120, "the highest");
    co_await tour.drag("m_PanelLevel/m_PanelFriendBar", 400, 0);
    co_await tour.look("highest", 2);
    co_await tour.pressBack();
    co_await tour.pressBack();
    co_await tour.look("closed");
}

const bool registered = Tour::addChapter("Friends", play);

}  // namespace
