/*
 * Applies the countdown event's multiplier to an amount of coins, or writes both as text. With no
 * event running, multiply counts with 1 and describe leaves the factor out.
 */
#include "modules/lobby/time_bonus/BonusEvent.h"

#include <cmath>
#include <optional>

#include "modules/game_events/HandlerEventsModule.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/Saturated.h"

static std::optional<float> getEventMultiplier() {
    const auto* events = HandlerEventsModule::getInstance();
    if (!events->isStartOtherEvent(HandlerEventsModule::ET_COUNTDOWN_AWARD)) return std::nullopt;
    return events->getEventsBenefitFromType(HandlerEventsModule::ET_COUNTDOWN_AWARD, 0);
}

// In whole percent: as a float, 1.15 is a little less.
int64_t BonusEvent::multiply(int64_t coins) {
    // 1.15 times 100 is rounded to 115, so 500 coins give 57500 / 100 = 575; cutting it to 114
    // would give 570.
    return saturatedProduct(coins, std::llround(getEventMultiplier().value_or(1) * 100.0)) / 100;
}

std::string BonusEvent::describe(int64_t coins, int decimals) {
    const std::string amount = CoinsUtil::formatMoney(coins, 2, decimals, 0, true, false, 2);
    const auto multiplier = getEventMultiplier();
    return multiplier ? formatTranslated("%s X %0.0f", amount, *multiplier) : amount;
}
