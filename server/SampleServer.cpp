/*
 * Puts the game's server together. Subsystems enter themselves in a table by name while static
 * data is set up, and each new server runs the whole table over itself, so that they can add their
 * answers and hooks. It also keeps what they share: accounts, made when first asked for, rooms,
 * and a queue of spins laid down in advance.
 */
#include "server/SampleServer.h"

#include <stdexcept>

namespace {

constexpr int64_t FIRST_USER_ID = 2002;

// Filled while static data is set up, in any order.
auto& getSubsystems() {
    // Inside the function, so that it is made at the first call; a global might not exist yet when
    // another file registers.
    static std::map<std::string, void (*)(SampleServer&)> subsystems;
    return subsystems;
}

}  // namespace

bool SampleServer::addSubsystem(const std::string& name, void (*add)(SampleServer&)) {
    // A repeated name would otherwise be dropped silently by emplace. Thrown while static data is
    // set up, this ends the program.
    if (!getSubsystems().emplace(name, add).second) throw std::logic_error("two subsystems are called " + name);
    return true;
}

SampleServer::SampleServer(const Options& options) : m_options(options), m_loginPort(listen()), m_gamePort(listen()) {
    // The thread is already running and the ports are open; the lock holds it back while the
    // subsystems are added.
    const auto guard = lock();
    luck = Luck(options.hasFixedLuck, options.seed);
    // The map is sorted, so subsystems are added in the order of their names, and their hooks are
    // heard in that order.
    for (const auto& [name, add] : getSubsystems()) add(*this);
}

void SampleServer::forEachPlayer(const std::function<void(Player&)>& call) {
    forEachClient([&](Connection& connection) {
        Account* account = findUser(connection.userId);
        // A connection whose userId belongs to no account is passed over.
        if (!account) return;
        Player player{*this, *account, connection};
        call(player);
    });
}

void SampleServer::tick() {
    // Keeps the hooks from running in the middle of an answer.
    const auto guard = lock();
    hooks.tick();
}

const Room* SampleServer::findRoom(int32_t themeId) const {
    const auto room = m_rooms.find(themeId);
    return room == m_rooms.end() ? nullptr : &room->second;
}

// Follows one step only; an id without a binding stands for itself.
int64_t SampleServer::followBinding(int64_t orvId) const {
    const auto bound = m_boundIds.find(orvId);
    return bound == m_boundIds.end() ? orvId : bound->second;
}

Account& SampleServer::accountOf(int64_t orvId) {
    const auto guard = lock();
    const auto [account, isNew] = m_accounts.try_emplace(followBinding(orvId));
    if (isNew) {
        account->second.orvId = orvId;
        // The new account is already counted in the size, so the first gets 2002 + 1 - 1 = 2002
        // and the second 2003.
        account->second.userId = FIRST_USER_ID + static_cast<int64_t>(m_accounts.size()) - 1;
        account->second.luck = Luck(m_options.hasFixedLuck, m_options.seed);
    }
    return account->second;
}

// Unlike accountOf it makes no account, and returns null for an unknown id.
const Account* SampleServer::findAccount(int64_t orvId) const {
    const auto account = m_accounts.find(followBinding(orvId));
    return account == m_accounts.end() ? nullptr : &account->second;
}

Account* SampleServer::findUser(int64_t userId) {
    // The accounts are keyed by orvId, so a userId has to be searched for.
    for (auto& [orvId, account] : m_accounts) {
        if (account.userId == userId) return &account;
    }
    return nullptr;
}

void SampleServer::nextSpin(const NextSpin& spin) {
    const auto guard = lock();
    m_nextSpins.push_back(spin);
}

// Takes them in the order they were laid down. It doesn't lock, unlike nextSpin, so the caller
// must hold the lock, as answers do.
std::optional<NextSpin> SampleServer::takeNextSpin() {
    if (m_nextSpins.empty()) return std::nullopt;
    const NextSpin spin = m_nextSpins.front();
    m_nextSpins.pop_front();
    return spin;
}
