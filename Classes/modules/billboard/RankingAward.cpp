/*
 * Makes the prize text and the logo name of the ranking challenges, both from the current state of
 * the award event, so a text made earlier doesn't follow when the event starts or ends.
 */
#include "modules/billboard/RankingAward.h"

#include <cmath>

#include "modules/game_events/HandlerEventsModule.h"
#include "modules/msg_box/AmountText.h"
#include "utils/Localization.h"

std::string formatRankingAward(int64_t coins) {
    const auto* events = HandlerEventsModule::getInstance();
    if (events->isStartOtherEvent(HandlerEventsModule::ET_RANKING_AWARD)) {
        // In whole percent: as a float, 1.15 is a little less.
        const int64_t percent =
            std::llround(events->getEventsBenefitFromType(HandlerEventsModule::ET_RANKING_AWARD, 0) * 100.0);
        // Divides last, and drops the fraction: 150 coins at 115 percent give 17250, then 172.
        coins = AmountText::times(coins, percent) / 100;
    }
    return AmountText::whole(coins);
}

std::string getRankingAwardLogo() {
    const auto* events = HandlerEventsModule::getInstance();
    if (!events->isStartOtherEvent(HandlerEventsModule::ET_RANKING_AWARD)) return "";
    // The factor is rounded to a whole number for the name: 2.0 gives "slots_rank_reward_2x".
    return formatText("slots_rank_reward_%0.0fx",
                      events->getEventsBenefitFromType(HandlerEventsModule::ET_RANKING_AWARD, 0));
}
