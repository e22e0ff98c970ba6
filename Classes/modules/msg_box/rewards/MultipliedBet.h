/*
 * Writes a multiplied bet into two labels: a multiplier of 5 and a bet of 200 make a win of 1000.
 */
#pragma once

#include "modules/msg_box/AmountText.h"
#include "ui/ifPresent.h"
#include "utils/Localization.h"

// A win, and below it how it came about.
inline void showMultipliedBet(Label* total, Label* formula, int multiplier, int64_t bet) {
    // Formatted once, so total and formula can't differ.
    const std::string win = AmountText::twoDecimals(AmountText::times(multiplier, bet));
    setTextIfPresent(total, win);
    setTextIfPresent(formula,
                     formatTranslated("%s X %s = %s", std::to_string(multiplier), AmountText::twoDecimals(bet), win));
}
