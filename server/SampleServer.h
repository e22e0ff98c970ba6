#pragma once

#include <deque>
#include <optional>

#include "server/Hooks.h"
#include "server/machines/NextSpin.h"
#include "server/MessageServer.h"
#include "server/Player.h"
#include "server/Room.h"

// What the servers bring unasked, and what opens a window or moves coins by itself. A player gets all of it; a test
// names what it is about, so that nothing else comes between.
enum Extra : uint32_t {
    EXTRA_LEVEL_REWARDS = 1 << 0,  // and the features that levels unlock
    EXTRA_POP_UPS = 1 << 1,        // ads, posters, promotions
    EXTRA_GIFTS = 1 << 2,          // daily gift, push awards, tasks
    EXTRA_NOTICES = 1 << 3,
    EXTRA_OFFERS = 1 << 4,  // special bonus, discounts, help for who has no coins
    EXTRA_JACKPOTS = 1 << 5,
    EXTRA_EVENTS = 1 << 6,
    EXTRA_COIN_RECOVERY = 1 << 7,  // and the buff
    EXTRA_BONUS_GAMES = 1 << 8,    // of the standard themes
    EXTRA_META_GAME = 1 << 9,
    EXTRA_GAMBLE = 1 << 10,
    EXTRA_TOURNAMENTS = 1 << 11,
    EXTRA_RANK_REWARDS = 1 << 12,
    EXTRA_INTRODUCTIONS = 1 << 13,  // of the themes, at the first visit
    ALL_EXTRAS = ~0U,
};

// The login server and the game server in one. It plays by itself; a test drives it by replacing single answers:
//
//     SampleServer server;
//     server.answer<MsgEnterTheme>([](Connection& client, MsgEnterTheme& enter) { ... });
class SampleServer : public MessageServer, public Parts {
  public:
    struct Options {
        uint32_t extras = 0;
        bool hasFixedLuck = false;
        std::optional<uint32_t> seed = {};  // of all dice; without one, chance differs from run to run
    };

    SampleServer() : SampleServer(Options()) {}
    explicit SampleServer(const Options& options);
    ~SampleServer() { stop(); }

    // Every subsystem has a file of its own, which answers its messages and hangs itself into the hooks:
    //
    //     static const bool registered = SampleServer::addSubsystem("shop", addShop);
    static bool addSubsystem(const std::string& name, void (*add)(SampleServer&));
    Hooks hooks;

    uint16_t getLoginPort() const { return m_loginPort; }
    uint16_t getGamePort() const { return m_gamePort; }
    bool has(Extra extra) const { return m_options.extras & extra; }

    // For messages that only a player who has logged in may send; from anybody else they are ignored.
    template <class Msg>
    void answerPlayer(std::function<void(Player&, Msg&)> call) {
        answer<Msg>([this, call](Connection& connection, Msg& message) {
            Account* account = findUser(connection.userId);
            if (!account) return;
            Player player{*this, *account, connection};
            call(player, message);
        });
    }
    void forEachPlayer(const std::function<void(Player&)>& call);  // who is there now
    // Whoever runs the server calls it, so that time passes for it as it does for him.
    void tick();

    // The account with this number of the account service, made when it is asked for first. Tests hold lock() while
    // they work on it.
    Account& accountOf(int64_t orvId);
    const Account* findAccount(int64_t orvId) const;  // null for who has never played
    Account* findUser(int64_t userId);
    // From now on this number leads to the account as well.
    void bindAccount(int64_t orvId, const Account& account) { m_boundIds[orvId] = account.orvId; }

    // Whether the account service gave the player this key. As long as nobody says, every key is good.
    std::function<bool(int64_t orvId, const std::string& key)> isAccountKey;

    void addRoom(const Room& room) { m_rooms[room.themeId] = room; }
    const std::map<int32_t, Room>& getRooms() const { return m_rooms; }
    const Room* findRoom(int32_t themeId) const;

    // Instead of chance; several are taken in their order.
    void nextSpin(const NextSpin& spin);
    std::optional<NextSpin> takeNextSpin();

    Luck luck;  // of what is no single player's

  private:
    int64_t followBinding(int64_t orvId) const;

    const Options m_options;
    uint16_t m_loginPort;
    uint16_t m_gamePort;
    std::map<int32_t, Room> m_rooms;
    std::map<int64_t, Account> m_accounts;  // by orvId
    std::map<int64_t, int64_t> m_boundIds;
    std::deque<NextSpin> m_nextSpins;
};
