#pragma once

#include <deque>
#include <optional>
#include <random>

#include "server/Account.h"
#include "server/MessageServer.h"
#include "server/NextSpin.h"

// A player at the game server: who he is and how to reach him.
struct Player {
    Account& account;
    Connection& connection;

    void send(IMsg&& message) { connection.send(message); }
};

// The login server and the game server in one. It plays by itself; a test drives it by replacing single answers:
//
//     SampleServer server;
//     server.answer<MsgEnterTheme>([](Connection& client, MsgEnterTheme& enter) { ... });
class SampleServer : public MessageServer {
  public:
    SampleServer();

    uint16_t getLoginPort() const { return m_loginPort; }
    uint16_t getGamePort() const { return m_gamePort; }

    // For messages that only a player who has logged in may send; from anybody else they are ignored.
    template <class Msg>
    void answerPlayer(std::function<void(Player&, Msg&)> call) {
        answer<Msg>([this, call](Connection& connection, Msg& message) {
            Account* account = findUser(connection.userId);
            if (!account) return;
            Player player{*account, connection};
            call(player, message);
        });
    }

    // The account with this number of the account service, made when it is asked for first. Tests hold lock() while
    // they work on it.
    Account& accountOf(int64_t orvId);
    const Account* findAccount(int64_t orvId) const;  // null for who has never played
    Account* findUser(int64_t userId);

    // Whether the account service gave the player this key. As long as nobody says, every key is good.
    std::function<bool(int64_t orvId, const std::string& key)> isAccountKey;

    // Instead of chance; several are taken in their order.
    void nextSpin(const NextSpin& spin);
    std::optional<NextSpin> takeNextSpin();

    std::mt19937& random() { return m_random; }

  private:
    uint16_t m_loginPort;
    uint16_t m_gamePort;
    std::map<int64_t, Account> m_accounts;  // by orvId
    std::deque<NextSpin> m_nextSpins;
    std::mt19937 m_random{std::random_device()()};
};
