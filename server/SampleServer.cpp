#include "server/SampleServer.h"

#include "server/Subsystems.h"

namespace {

constexpr int64_t FIRST_USER_ID = 2002;

}  // namespace

SampleServer::SampleServer() : m_loginPort(listen()), m_gamePort(listen()) {
    addLogin(*this);
    addPlayerInfo(*this);
    addHeartbeat(*this);
    addThemes(*this);
    addSpins(*this);
    addScatterGame(*this);
}

Account& SampleServer::accountOf(int64_t orvId) {
    const auto guard = lock();
    const auto [account, isNew] = m_accounts.try_emplace(orvId);
    if (isNew) {
        account->second.orvId = orvId;
        account->second.userId = FIRST_USER_ID + static_cast<int64_t>(m_accounts.size()) - 1;
    }
    return account->second;
}

const Account* SampleServer::findAccount(int64_t orvId) const {
    const auto account = m_accounts.find(orvId);
    return account == m_accounts.end() ? nullptr : &account->second;
}

Account* SampleServer::findUser(int64_t userId) {
    for (auto& [orvId, account] : m_accounts) {
        if (account.userId == userId) return &account;
    }
    return nullptr;
}

void SampleServer::nextSpin(const NextSpin& spin) {
    const auto guard = lock();
    m_nextSpins.push_back(spin);
}

std::optional<NextSpin> SampleServer::takeNextSpin() {
    if (m_nextSpins.empty()) return std::nullopt;
    const NextSpin spin = m_nextSpins.front();
    m_nextSpins.pop_front();
    return spin;
}
