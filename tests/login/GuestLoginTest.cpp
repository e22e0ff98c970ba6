/*
 * Runs the whole guest login against sample servers, from the device information to the theme
 * list, and then once more after the game server stops answering pings. The first test reads what
 * was sent, byte by byte, and the stages that the game wrote to its log. The second counts the
 * pings that went unanswered before the game started over.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "messages/HeartbeatMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/LoginMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/HandlerLobby.h"
#include "modules/lobby/HandlerLogin.h"
#include "modules/role/HandlerRole.h"
#include "tests/support/GameRun.h"
#include "tests/support/LogLines.h"
#include "utils/Md5.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Of the login with this number.
bool waitForThemeList(GameRun& game, size_t logins = 1) {
    return game.waitFor(
        [&] {
            // The state alone isn't enough: when the second login is awaited, it may still be the
            // one that the first has left.
            return game.server().received<MsgClientLoginToG>().size() == logins &&
                   HandlerLogin::getInstance()->getLoginState() == HandlerLogin::LS_RECEIVED_THEME_LIST;
        },
        150);
}

std::string frameOf(const SampleServer& server, int id) {
    for (const std::string& frame : server.receivedFrames()) {
        // The id stands in bytes 2 and 3, low byte first: 1000 arrives as 232 and 3, and 232 + 256
        // * 3 = 1000. Without the casts, a signed char would make 232 negative.
        if (static_cast<uint8_t>(frame[2]) + 256 * static_cast<uint8_t>(frame[3]) == id) return frame;
    }
    return "";
}

template <class Number>
Number at(const std::string& frame, size_t offset) {
    Number number{};
    // Copied, because a number may start at an odd offset such as 105. The length isn't checked
    // here, so callers compare the frame's size first.
    std::memcpy(&number, frame.data() + offset, sizeof number);
    return number;
}

// The stages of the login, in their order.
std::vector<int> statesIn(const LogLines& log) {
    std::vector<int> states;
    int before = 0, now = 0;
    for (const std::string& line : log.all()) {
        // Lines of another form yield fewer than two numbers and are passed over. The state that
        // was entered is the second.
        if (std::sscanf(line.c_str(), "last login state %d, curr login state %d", &before, &now) == 2) {
            states.push_back(now);
        }
    }
    return states;
}

TEST(GuestLogin, LeadsToTheThemeList) {
    LogLines log;
    GameRun game({.withServer = true});
    ASSERT_TRUE(waitForThemeList(game));
    EXPECT_EQ(game.host.count<MsgColletDeviceInfoRequest>(), 1);

    std::vector<WebServer::Request> calls;
    for (const auto& request : game.web().requests()) {
        if (request.host == "acc.localhost") calls.push_back(request);
    }
    ASSERT_EQ(calls.size(), 2U);
    EXPECT_TRUE(calls[0].isSecure && calls[1].isSecure);
    EXPECT_EQ(calls[0].path, "/public/guest_user_login_orv");
    const std::string guest = "adid=RHA1,RHD1,02:00:00:00:00:00";
    EXPECT_EQ(calls[0].query["m_guest"], guest);
    // The digest covers the guest text, the public key and the key sent along, in this order.
    EXPECT_EQ(calls[0].query["m_data"], md5OfText(guest + Config::get().PUBLIC_KEY + calls[0].query["m_key"]));
    EXPECT_EQ(calls[1].path, "/public/getUserInfoById");

    const auto orvId = HandlerRole::getInstance()->getOrvId();
    EXPECT_GT(orvId, 0);
    const std::string toLoginServer = frameOf(game.server(), 1000);
    // 4 bytes of header, 8 of id, 32 of token and 128 zeros make 172, so the parts begin at 4, 12
    // and 44.
    ASSERT_EQ(toLoginServer.size(), 172U);
    EXPECT_EQ(at<int64_t>(toLoginServer, 4), orvId);
    EXPECT_EQ(toLoginServer.substr(12, 32), HandlerRole::getInstance()->getAccessToken());
    EXPECT_EQ(toLoginServer.substr(44), std::string(128, '\0'));
    const std::string toGameServer = frameOf(game.server(), 1003);
    ASSERT_EQ(toGameServer.size(), 109U);
    EXPECT_EQ(at<int32_t>(toGameServer, 4), 1704);
    EXPECT_EQ(at<int32_t>(toGameServer, 105), 2304);

    EXPECT_THAT(statesIn(log), ElementsAre(3, 4, 6, 6, 7, 8, 9, 11, 13));
    EXPECT_EQ(LoadingMgr::getInstance()->getLoadingPercent(), LoadingMgr::LOADING_PERCENT_RECEIVED_THEME_INFO);
    EXPECT_GT(HandlerLobby::getInstance()->getNumThemes(), 0);
    const std::string token = HandlerRole::getInstance()->getAccessToken();
    for (const std::string& line : log.all()) EXPECT_THAT(line, Not(HasSubstr(token)));
}

TEST(GuestLogin, StartsOverWhenTheServerFallsSilent) {
    GameRun game({.withServer = true});
    game.server().answer<MsgPing>([](Connection& client, MsgPing& ping) {
        // The first four pings are answered, so the connection works before it falls silent.
        if (ping.seq > 4) return;
        MsgPong pong;
        pong.seq = ping.seq;
        client.send(pong);
    });
    ASSERT_TRUE(waitForThemeList(game));
    ASSERT_TRUE(waitForThemeList(game, 2));
    const auto pings = game.server().received<MsgPing>();
    // The game sends twelve pings without an answer before it gives up. Any other patience changes
    // this number.
    EXPECT_EQ(std::count_if(pings.begin(), pings.end(), [](auto& ping) { return ping.seq > 4; }), 12);
}

}  // namespace
