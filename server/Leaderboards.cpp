/*
 * Builds a ranking afresh for each accepted request, out of the player's own account and the
 * crowd, and sends the stretch that was asked for in parts. The sorting sees to the ranks before
 * anything is cut, so a rank is the place in the whole list and not in the part.
 */
#include "server/Leaderboards.h"

#include <algorithm>

#include "messages/RankMessages.h"
#include "server/Crowd.h"
#include "server/Player.h"

namespace {

using Entry = MsgRankListInfoReturn::RANK_INFO_tag;

enum RANK_TYPE { BY_LEVEL = 1, BY_COINS = 2 };
enum PART : uint8_t { MORE_TO_COME = 0, LAST_PART = 2 };
constexpr int ENTRIES_A_PART = 40;

Entry makeEntry(const auto& player) {
    return {
        .orvId = player.orvId, .coins = player.coins, .exp = player.exp, .level = player.level, .name = player.name};
}

std::vector<Entry> makeRanking(const Account& own, int rankType) {
    std::vector<Entry> ranking{makeEntry(own)};
    for (const CrowdPlayer& player : getCrowd()) ranking.push_back(makeEntry(player));
    // The player's own entry goes in first and the sort is stable, so he stands before others with
    // equal values. By level, exp decides between equal levels.
    std::ranges::stable_sort(ranking, std::greater(), [rankType](const Entry& entry) {
        return rankType == BY_COINS ? std::pair<int64_t, int64_t>(entry.coins, 0)
                                    : std::pair<int64_t, int64_t>(entry.level, entry.exp);
    });
    uint16_t rank = 0;
    for (Entry& entry : ranking) entry.rank = ++rank;
    return ranking;
}

}  // namespace

bool answerLeaderboard(Player& player, const MsgQueryRankListInfo& request) {
    if (request.rankType != BY_LEVEL && request.rankType != BY_COINS) return false;
    const std::vector<Entry> ranking = makeRanking(player.account, request.rankType);
    const int size = static_cast<int>(ranking.size());
    int next = std::clamp<int>(request.startIndex, 0, size);
    // Both ends stay within the list. With 100 entries, a startIndex of 30 and a count of 90, it
    // sends 30 to 69 and then 70 to 99.
    const int end = std::clamp(next + request.count, next, size);
    // One part goes out even when the stretch is empty, so the client still gets its own entry and
    // LAST_PART.
    do {
        MsgRankListInfoReturn part;
        part.rankType = request.rankType;
        part.rankSize = size;
        // Each part begins with the player's own entry, on top of the stretch. The search can't
        // miss, as makeRanking put him in.
        part.ranks = {*std::ranges::find(ranking, player.account.orvId, &Entry::orvId)};
        for (const int last = std::min(next + ENTRIES_A_PART, end); next < last;) part.ranks.push_back(ranking[next++]);
        part.status = next < end ? MORE_TO_COME : LAST_PART;
        player.send(std::move(part));
    } while (next < end);
    return true;
}
