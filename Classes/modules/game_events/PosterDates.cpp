/*
 * Turns a date's text into a number that sorts like the date, and tests the server's time against
 * a range, both ends included.
 */
#include "modules/game_events/PosterDates.h"

#include <cstdlib>

#include "modules/mise/HandlerDiagnosis.h"

int64_t PosterDates::parse(const std::string& date) {
    std::string digits;
    for (char c : date) {
        if (c != '-' && c != ' ' && c != ':') digits += c;
    }
    return std::strtoll(digits.c_str(), nullptr, 10);
}

bool PosterDates::isNow() const {
    int64_t now = HandlerDiagnosis::getInstance()->getFormattedServerTime();
    // A time of 0 matches nothing, not even the default range of 0 to 0.
    return now != 0 && start <= now && now <= end;
}
