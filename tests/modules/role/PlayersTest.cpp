#include <gmock/gmock.h>

#include <chrono>
#include <condition_variable>
#include <mutex>

#include "messages/HostLoginMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/role/HandlerFriends.h"
#include "modules/role/HandlerRole.h"
#include "server/MessageServer.h"
#include "tests/support/Deliver.h"
#include "tests/support/LoaderFixture.h"
#include "tests/support/ToldHost.h"

using testing::ElementsAre;
using Event = HandlerOtherUserInfoEvent;
using Users = HandlerOtherUserInfo;

namespace {

// The one id for which the game server answers that it has found nobody.
constexpr int64_t STRANGER = 33;

// A window that shows players.
struct Card : IEventDispatcher {
    // Keeps every call, so that a window told twice would show.
    void onUser(Event& event) { answers.emplace_back(event.orvId, event.result); }
    std::vector<std::pair<int64_t, int>> answers;
};

struct Players : LoaderFixture {
    Players() {
        manager->initialize();
        GameSettingMgr::getInstance()->initialize();
        users->initialize();
        // The handlers are singletons, so what an earlier test has taught them is cleared first.
        users->reset();
        friends->initialize();
        friends->reset();
        // Everybody plays but one, each at the level of his number.
        game.answer<MsgPlayerInfoRequest>([](Connection& client, MsgPlayerInfoRequest& request) {
            MsgPlayerInfoResponse answer;
            answer.orvId = request.orvId;
            answer.found = request.orvId != STRANGER;
            answer.level = static_cast<int32_t>(request.orvId);
            client.send(answer);
        });
        server->accounts().setCall("/public/getUserInfoById", [](const AccountService::Query& query) {
            const std::string& id = query.at("m_id");
            // Ids that begin with 404 have no account, although the game server still gives them a
            // level.
            if (id.starts_with("404")) throw AccountService::Refusal{6, "no such account"};
            Json::Value answer;
            answer["0"]["m_fullname"] = "Player " + id;
            answer["0"]["m_photo"] = "https://pictures.example/" + id;
            return answer;
        });
        EXPECT_TRUE(manager->connectToServer("127.0.0.1", game.listen()));
        EXPECT_TRUE(waitUntil([this] { return manager->isConnected(); }));
    }
    // The body of a destructor runs before the members are destroyed, so the manager is shut down
    // while the game server is still there.
    ~Players() override { manager->terminate(); }

    // In the order in which the service received them.
    std::vector<std::string> askedNames() const {
        std::vector<std::string> ids;
        for (const auto& request : server->requests()) {
            if (request.path == "/public/getUserInfoById") ids.push_back(request.query.at("m_id"));
        }
        return ids;
    }
    void tellRanks(uint8_t status, std::vector<int64_t> ids) {
        MsgRankListInfoReturn message;
        message.status = status;
        message.rankType = HandlerFriends::RANK_COINS;
        message.rankSize = 5000;
        // The player's own entry leads each message, with rank 77, and is reported apart from the
        // lists.
        message.ranks.push_back({.rank = 77, .orvId = 1, .name = {}});
        // The rank is made from the id: 508 gets 8.
        for (const int64_t id : ids)
            message.ranks.push_back({.rank = static_cast<uint16_t>(id % 100), .orvId = id, .name = {}});
        deliver(std::move(message));
    }

    MessageServer game;
    ToldHost host;
    IMsgMgr* manager = IMsgMgr::getInstance();
    Users* users = Users::getInstance();
    HandlerFriends* friends = HandlerFriends::getInstance();
};

}  // namespace

TEST_F(Players, AreAskedForTwoAtATimeAndTheLastOnesFirst) {
    // Each is answered when the one beside it has come too. One that is slow on its way would let two others pass it.
    std::mutex lock;
    std::condition_variable changed;
    size_t come = 0;
    server->answer("/public/getUserInfoById", [&](const WebServer::Request&) {
        std::unique_lock guard(lock);
        // Worked out before this request is counted: the first and second both wait for 2, the
        // third and fourth for 4. A request that stays alone is released after ten seconds, so a
        // failure does not hang.
        const size_t both = (come / 2 + 1) * 2;
        ++come;
        changed.notify_all();
        changed.wait_for(guard, std::chrono::seconds(10), [&] { return come >= both; });
        return R"({"errCode": 0, "result": {"0": {}}})";
    });

    Card card;
    // All ten are asked for in one go. 10 and 11 start at once, and the others queue up and are
    // taken from the end, beginning with 18 and 19.
    for (int64_t id = 10; id < 20; ++id) users->getUserInfoFromOrvId(id, &card, &Card::onUser, Users::NAME_AND_PICTURE);
    ASSERT_TRUE(waitUntil([&] { return card.answers.size() == 10; }));
    const auto asked = askedNames();
    ASSERT_EQ(asked.size(), 10U);
    const char* const pairs[][2] = {{"10", "11"}, {"18", "19"}, {"16", "17"}, {"14", "15"}, {"12", "13"}};
    for (size_t i = 0; i < std::size(pairs); ++i) {
        const auto pair = asked.begin() + static_cast<std::ptrdiff_t>(2 * i);
        // The two of a pair travel side by side, so their order is left open.
        EXPECT_THAT(std::vector(pair, pair + 2), testing::UnorderedElementsAreArray(pairs[i]));
    }
    // Name and picture need nothing from the game server.
    EXPECT_TRUE(game.received<MsgPlayerInfoRequest>().empty());

    users->getUserInfoFromOrvId(10, &card, &Card::onUser, Users::NAME_AND_PICTURE);
    EXPECT_EQ(card.answers.size(), 11U) << "known, so at once";
}

TEST_F(Players, AnswerEveryWindowThatIsStillThere) {
    // A failed account request does not spoil the rest: 4040 is named Guest with his number and
    // still has his level. A kind that leaves out one source leaves its field empty or 0.
    const struct {
        int64_t orvId;
        int kind;
        int result;
        const char* name;
        int level;
    } cases[] = {
        {30, Users::ALL_DATA, Event::ANSWERED, "Player 30", 30},
        {32, Users::GAME_DATA, Event::ANSWERED, "", 32},
        {STRANGER, Users::GAME_DATA, Event::UNKNOWN_PLAYER, "", 0},
        {34, Users::NAME_AND_PICTURE, Event::ANSWERED, "Player 34", 0},
        {4040, Users::ALL_DATA, Event::REQUEST_FAILED, "Guest 4040", 4040},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.orvId);
        Card first, second;
        auto gone = std::make_unique<Card>();
        // One window asks twice and must be told once. Another is destroyed before the answer
        // comes.
        for (Card* card : {&first, gone.get(), &second, &first}) {
            users->getUserInfoFromOrvId(c.orvId, card, &Card::onUser, c.kind);
        }
        gone.reset();
        ASSERT_TRUE(waitUntil([&] { return !second.answers.empty(); }));
        EXPECT_THAT(first.answers, ElementsAre(std::pair(c.orvId, c.result)));
        EXPECT_EQ(users->getOtherUserInfo(c.orvId)->name, c.name);
        EXPECT_EQ(users->getOtherUserInfo(c.orvId)->level, static_cast<uint32_t>(c.level));
    }
    // The four calls for a player end in one request to each source that the kind needs. Player 32
    // and the stranger need no name, and 34 needs no level, which leaves four requests to the game
    // server.
    EXPECT_THAT(askedNames(), ElementsAre("30", "34", "4040"));
    EXPECT_EQ(game.received<MsgPlayerInfoRequest>().size(), 4U);
}

TEST_F(Players, AreFriendsWhenTheyPlayToo) {
    // Only the first of the two friends has an account here, so only he can become a friend in the
    // game.
    const int64_t bosun = server->accounts().accountOf("Facebook 70002");
    MsgPlatformFriendsResponse told;
    told.friends = {{"70002", "Bosun, the |Red|", "https://pictures.example/a,b"}, {"70003", "Pilot", ""}};
    ToldHost::tell(told);
    manager->dispatchMessageQueue();
    friends->fillFbFriendInfo();
    // Both lookups have to be over. Otherwise the count of 1 might be seen before the second
    // friend has been checked.
    const auto isLookedUp = [&] { return server->countRequests("acc.localhost/public/GetMIDBy3rdId") == 2; };
    ASSERT_TRUE(waitUntil([&] { return friends->getFriendNum() == 1 && isLookedUp(); }));
    EXPECT_EQ(friends->getPlayerInfoFromKeyIndex(HandlerFriends::FRIENDS, 0)->orvId, bosun);
    EXPECT_EQ(friends->getPlayerInfoFromKeyIndex(HandlerFriends::FRIENDS, 1), nullptr);
    EXPECT_EQ(game.received<MsgPlayerInfoRequest>().size(), 1U);

    // The next time the host may have none to tell.
    auto* settings = GameSettingMgr::getInstance();
    // Commas and bars separate the fields and entries of the saved text. In a name they become
    // spaces, and in the picture's address the comma is written as %2C.
    EXPECT_EQ(settings->getString(GameSettingMgrEvent::SETTING_LAST_FACEBOOK_FRIENDS),
              "70002,Bosun  the  Red ,https://pictures.example/a%2Cb,|70003,Pilot,,|");
    settings->setInt(GameSettingMgrEvent::SETTING_LAST_LOGIN_PLATFORM, LOGIN_PLATFORM_FACEBOOK);
    // After the reset the host tells nothing more, so the friend has to come from the saved text.
    friends->reset();
    friends->fillFbFriendInfo();
    EXPECT_TRUE(waitUntil([&] { return friends->getFriendNum() == 1; }));
}

TEST_F(Players, StandInARankingOnce) {
    tellRanks(0, {502, 504});
    tellRanks(0, {506});
    // With status 0 the list is not complete yet, and no names are asked for. Status 2 closes it.
    EXPECT_TRUE(askedNames().empty());
    tellRanks(2, {508, 510});
    tellRanks(2, {510, 508, 506, 504});  // a new list while the first is being completed
    ASSERT_TRUE(waitUntil([&] { return !friends->getCoinsRankData().empty(); }));
    // Only the newer list counts, so 502 is gone. Its first three go to the top and the rest to
    // the other list, and nobody stands in both.
    EXPECT_THAT(friends->getCoinsRankTop3Data(), ElementsAre(510, 508, 506));
    EXPECT_THAT(friends->getCoinsRankData(), ElementsAre(504));
    EXPECT_EQ(friends->getCoinsRankPlayerInfo(506)->name, "Player 506");
    EXPECT_EQ(friends->getMySelfRankInfoFromRankType(HandlerFriends::RANK_COINS)->rank, 77);
    EXPECT_TRUE(game.received<MsgPlayerInfoRequest>().empty());

    tellRanks(3, {600});
    // A message with status 3 changes nothing: 600 has not been added.
    EXPECT_EQ(friends->getCoinsRankData().size(), 1U);
}
