#include "modules/billboard/RankingAward.h"

#include <cmath>

#include "modules/game_events/HandlerEventsModule.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

std::string formatRankingAward(int64_t coins) {
    const auto* events = HandlerEventsModule::getInstance();
    if (events->isStartOtherEvent(HandlerEventsModule::ET_RANKING_AWARD)) {
        // In whole percent: as a float, 1.15 is a little less.
        const int64_t percent = std::llround(events->getEventsBenefitFromType(HandlerEventsModule::ET_RANKING_AWARD, 0) * 100.0);
        if (int64_t product = 0; !__builtin_mul_overflow(coins, percent, &product)) coins = product / 100;
    }
    return CoinsUtil::formatMoney(coins, 2, 0);
}

std::string getRankingAwardLogo() {
    const auto* events = HandlerEventsModule::getInstance();
    if (!events->isStartOtherEvent(HandlerEventsModule::ET_RANKING_AWARD)) return "";
    return formatText("slots_rank_reward_%0.0fx",
                      events->getEventsBenefitFromType(HandlerEventsModule::ET_RANKING_AWARD, 0));
}
