// Star points come with purchases, ranks with the points, and benefits with the ranks.
#include "server/economy/Stars.h"

#include <algorithm>

#include "messages/StarMessages.h"
#include "server/SampleServer.h"

namespace {

// Ascending thresholds, which the binary search in getStarRank relies on. The first one is 0, so
// that a new account already has rank 1 and the index rank - 1 is valid.
constexpr std::array<int32_t, StarDefine::MAX_RANK> POINTS_OF_RANKS = {0, 50, 200, 600, 2000};
const std::vector<MsgStarBenefitInfo::BENEFIT_INFO> BENEFITS = {
    {StarDefine::BT_COINS_PACKAGES, StarDefine::VK_RATE, {100, 115, 130, 160, 200}},
    {StarDefine::BT_DAILY_GIFT, StarDefine::VK_RATE, {100, 150, 200, 300, 500}},
    {StarDefine::BT_BONUS_GEMS, StarDefine::VK_RATE, {100, 110, 120, 135, 150}},
};

struct Stars {
    int32_t points = 0;
};

void tellStars(Player& player) {
    MsgStarExpUpdate update;
    update.starRank = static_cast<int8_t>(getStarRank(player.account));
    update.starExp = getStarPoints(player.account);
    player.send(std::move(update));
}

void greetWithStars(Player& player) {
    MsgStarRankInfo ranks;
    ranks.rankExp = POINTS_OF_RANKS;
    player.send(std::move(ranks));
    MsgStarBenefitInfo benefits;
    benefits.benefits = BENEFITS;
    player.send(std::move(benefits));
    tellStars(player);
}

void addStars(SampleServer& server) { server.hooks.greetBeforeRole.add(greetWithStars); }

// The initialiser runs for its side effect: it registers addStars while the statics are set up.
const bool registered = SampleServer::addSubsystem("stars", addStars);

}  // namespace

int32_t getStarPoints(const Account& account) { return account.part<Stars>().points; }

int32_t getStarRank(const Account& account) {
    // upper_bound finds the first threshold above the points, so the index is the number of those
    // reached: 49 points give 1, 50 give 2 and 2000 give 5.
    return static_cast<int32_t>(std::ranges::upper_bound(POINTS_OF_RANKS, getStarPoints(account)) -
                                POINTS_OF_RANKS.begin());
}

void addStarPoints(Player& player, int32_t points) {
    player.account.part<Stars>().points += points;
    tellStars(player);
}

int64_t withStarBenefit(const Account& account, StarDefine::BENEFIT_TYPE type, int64_t amount) {
    const auto benefit = std::ranges::find(BENEFITS, type, &MsgStarBenefitInfo::BENEFIT_INFO::benefitType);
    // Multiplied before the division, which drops the fraction: at 200 points the rank is 3, and
    // 999 coins become 999 * 130 / 100 = 1298. A type without an entry keeps its amount.
    return benefit == BENEFITS.end() ? amount : amount * benefit->values[getStarRank(account) - 1] / 100;
}
