// The login server names the game server and hangs up; the game server lets in whoever brings its ticket.
#include "messages/LoginMessages.h"
#include "messages/RoleMessages.h"
#include "server/Crowd.h"
#include "server/Greetings.h"
#include "server/SampleServer.h"

namespace {

constexpr int32_t ACCOUNT_CHECK_FAILED = 6;

// Takes its letters from the system and not from a Luck, so a fixed seed doesn't settle the
// ticket.
std::string makeTicket() {
    std::random_device random;
    std::string ticket(24, ' ');
    for (char& letter : ticket) letter = static_cast<char>('a' + random() % 26);
    return ticket;
}

// The two answers meet in account.ticket. The first writes it and sends the same text to the
// client with the port of the game server; the second compares what the client brings and clears
// it, so that a ticket lets in once.
void addLogin(SampleServer& server) {
    server.answer<MsgClientLoginToL>([&server](Connection& client, MsgClientLoginToL& login) {
        Account& account = server.accountOf(login.orvId);
        // Without an isAccountKey function every key passes. With one that says no, the client
        // still gets its answer, only with an empty ticket.
        const bool isKnown = !server.isAccountKey || server.isAccountKey(login.orvId, login.orvKey);
        account.ticket = isKnown ? makeTicket() : "";  // without one the game server refuses
        MsgLoginServerValidate answer;
        answer.serverIp = "127.0.0.1";
        answer.serverPort = server.getGamePort();
        answer.checkoutText = account.ticket;
        answer.userId = account.userId;
        client.send(answer);
        client.close();
    });

    server.answer<MsgClientLoginToG>([&server](Connection& client, MsgClientLoginToG& login) {
        Account* account = server.findUser(login.userId);
        // The test for an empty ticket must stay beside the comparison: an empty checkoutText
        // would equal an empty ticket, and a spent or denied one would let the client in.
        if (!account || account->ticket.empty() || account->ticket != login.checkoutText) {
            MsgGameServerLoginResp refusal;
            refusal.result = ACCOUNT_CHECK_FAILED;
            client.send(refusal);
            return;
        }
        account->ticket.clear();
        account->name = login.roleName;
        account->themeId = 0;
        server.hooks.loggingIn(*account);
        // From here on the connection belongs to the account: forEachPlayer finds the player by
        // this number.
        client.userId = account->userId;
        // Holds references only and ends with this call, so a hook must not keep its address.
        Player player{server, *account, client};
        server.hooks.greetFirst(player);
        server.hooks.greetBeforeRole(player);
        greetWithRole(player);
        server.hooks.greetBeforeThemeList(player);
        greetWithThemeList(player);
        server.hooks.greet(player);
        server.hooks.greetLast(player);
    });
}

void addPlayerInfo(SampleServer& server) {
    server.answerPlayer<MsgPlayerInfoRequest>([&server](Player& player, MsgPlayerInfoRequest& request) {
        MsgPlayerInfoResponse answer;
        answer.orvId = request.orvId;
        // Takes either kind of record, as long as it has a level and coins. Null leaves the answer
        // as it was, so found stays unset when nobody has this orvId.
        const auto describe = [&](const auto* other) {
            if (!other) return;
            answer.found = 1;
            answer.level = other->level;
            answer.coins = other->coins;
        };
        describe(findInCrowd(request.orvId));
        // Comes second so that an account overrides a crowd player with the same orvId.
        describe(server.findAccount(request.orvId));
        player.send(std::move(answer));
    });
}

// addSubsystem returns true or throws, so the second one is reached whenever the first has
// succeeded.
const bool registered =
    SampleServer::addSubsystem("login", addLogin) && SampleServer::addSubsystem("player info", addPlayerInfo);

}  // namespace
