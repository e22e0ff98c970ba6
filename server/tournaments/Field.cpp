/*
 * Ranks real players against simulated rivals whose wins are all drawn in advance. The constructor
 * gives each rival a list of timed wins; real points are added as they come. Standings are worked
 * out anew on each request from the wins due by then, so rivals advance without any updating, and
 * a lookup then picks one account out of the finished list.
 */
#include "server/tournaments/Field.h"

#include <algorithm>
#include <cmath>

#include "server/Account.h"
#include "server/Crowd.h"

Field::Field(std::mt19937& dice, size_t rivals, int64_t topScore) {
    constexpr int WINS = 12;
    constexpr int64_t COIN = 100;
    std::uniform_real_distribution<double> any(0, 1);
    for (const CrowdPlayer* player : pickFromCrowd(dice, rivals)) {
        const double aim = static_cast<double>(topScore) * std::pow(static_cast<double>(m_rivals.size() + 1), -1.3);
        Rival& rival = m_rivals.emplace_back(Rival{player, {}});
        for (int i = 0; i < WINS; ++i) {
            // Everybody's first win comes early, so that the field fills.
            const double when = any(dice) * (i == 0 ? 0.1 : 1);
            // Twelve wins averaging a twelfth of the aim. With an aim of 1,200,000 and a draw of
            // 0.5 the win is 100,100; the added 100 keeps it above zero.
            rival.wins.push_back({when, (static_cast<int64_t>(aim * 2 * any(dice) / WINS) / COIN + 1) * COIN});
        }
    }
}

void Field::score(const Account& account, int64_t points) {
    if (points <= 0) return;
    // Creates the entry at the first points and keeps it afterwards.
    m_players.try_emplace(account.orvId, Entrant{&account}).first->second.score += points;
}

std::vector<Field::Standing> Field::getStandings(double progress) const {
    std::vector<Standing> standings;
    for (const auto& [id, player] : m_players) standings.push_back({id, player.account->name, player.score});
    for (const Rival& rival : m_rivals) {
        int64_t score = 0;
        for (const Win& win : rival.wins) score += win.when <= progress ? win.points : 0;
        if (score > 0) standings.push_back({rival.player->orvId, rival.player->name, score});
    }
    // Stable, so at equal scores real players, listed first, stay ahead of rivals.
    std::ranges::stable_sort(standings, std::greater(), &Standing::score);
    int32_t place = 0;
    for (Standing& standing : standings) standing.place = ++place;
    return standings;
}

Field::Standing Field::find(const std::vector<Standing>& standings, const Account& account) {
    const auto found = std::ranges::find(standings, account.orvId, &Standing::orvId);
    return found == standings.end() ? Standing{account.orvId, account.name} : *found;
}
