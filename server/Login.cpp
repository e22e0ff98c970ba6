// The login server names the game server and hangs up; the game server lets in whoever brings its ticket.
#include <algorithm>

#include "messages/LoginMessages.h"
#include "messages/RoleMessages.h"
#include "server/SampleServer.h"
#include "server/Subsystems.h"

namespace {

constexpr int32_t ACCOUNT_CHECK_FAILED = 6;
constexpr int64_t EXP_OF_A_LEVEL = 100'000;

// The order counts: the lobby builds its list when the theme list comes, with the extras it has by then. What belongs
// to neither themes nor role (the bag, stars, bonuses) follows the list.
constexpr void (*GREETINGS[])(Player&) = {
    greetWithTime, greetWithThemeExtras, greetWithRole, greetWithThemeList, greetWithDate,
};

std::string makeTicket() {
    std::random_device random;
    std::string ticket(24, ' ');
    for (char& letter : ticket) letter = static_cast<char>('a' + random() % 26);
    return ticket;
}

// No bonuses yet, but higher bets.
void tellWhatTheLevelBrings(Player& player) {
    MsgRewardBetInfo info;
    for (const SlotTheme& theme : SlotTheme::all()) {
        info.maxBet = std::max(info.maxBet, theme.betsAt(player.account.level).back() * SlotTheme::MAX_LINES);
    }
    player.send(std::move(info));
}

}  // namespace

void addLogin(SampleServer& server) {
    server.answer<MsgClientLoginToL>([&server](Connection& client, MsgClientLoginToL& login) {
        Account& account = server.accountOf(login.orvId);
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
        if (!account || account->ticket.empty() || account->ticket != login.checkoutText) {
            MsgGameServerLoginResp refusal;
            refusal.result = ACCOUNT_CHECK_FAILED;
            client.send(refusal);
            return;
        }
        account->ticket.clear();
        account->name = login.roleName;
        account->themeId = 0;
        payUnclaimedScatterGame(*account);
        client.userId = account->userId;
        Player player{*account, client};
        for (const auto greet : GREETINGS) greet(player);
    });
}

void addPlayerInfo(SampleServer& server) {
    server.answerPlayer<MsgPlayerInfoRequest>([&server](Player& player, MsgPlayerInfoRequest& request) {
        MsgPlayerInfoResponse answer;
        answer.orvId = request.orvId;
        if (const Account* other = server.findAccount(request.orvId)) {
            answer.found = 1;
            answer.level = other->level;
            answer.coins = other->coins;
        }
        player.send(std::move(answer));
    });
}

void greetWithRole(Player& player) {
    const Account& account = player.account;
    MsgInitPlayerInfo role;
    role.userId = account.userId;
    role.orvId = account.orvId;
    role.coins = account.coins;
    role.gems = account.gems;
    role.exp = account.exp;
    role.preMaxExp = (account.level - 1) * EXP_OF_A_LEVEL;
    role.maxExp = account.level * EXP_OF_A_LEVEL;
    role.level = account.level;
    player.send(std::move(role));
    tellWhatTheLevelBrings(player);
}

bool addExp(Player& player, int64_t exp) {
    Account& account = player.account;
    account.exp += exp;
    const auto level = static_cast<int32_t>(account.exp / EXP_OF_A_LEVEL + 1);
    const bool isNewLevel = level > account.level;
    account.level = std::max(account.level, level);
    MsgNotifyPlayerLevelup message;
    message.level = account.level;
    message.exp = account.exp;
    message.preMaxExp = (account.level - 1) * EXP_OF_A_LEVEL;
    message.maxExp = account.level * EXP_OF_A_LEVEL;
    message.addExp = exp;
    player.send(std::move(message));
    if (isNewLevel) tellWhatTheLevelBrings(player);
    return isNewLevel;
}

void updateCoins(Player& player) {
    MsgUpdatePlayerInfo message;
    message.coins = player.account.coins;
    message.gems = player.account.gems;
    player.send(std::move(message));
}
