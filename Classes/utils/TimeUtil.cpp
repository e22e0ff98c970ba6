/*
 * Reads the device's clock and turns seconds into parts or into translated words. Both getTimeInfo
 * versions split a duration by whole-number division; getServerTimeDesc measures a time against
 * the clock set by setServerClock, and goes through localTime only once the gap is too big for
 * words.
 */
#include "utils/TimeUtil.h"

#include "engine/base/Clock.h"
#include "utils/Localization.h"

namespace {

constexpr int MINUTE = 60;
constexpr int HOUR = 60 * MINUTE;
constexpr int DAY = 24 * HOUR;

tm localTime(time_t time) {
    tm local{};
    localtime_r(&time, &local);
    return local;
}

}  // namespace

int64_t TimeUtil::secondsSinceEpoch() { return engine::Clock::nowSeconds(); }

int TimeUtil::getLocalTimeOfDay() { return localTime(secondsSinceEpoch()).tm_mday; }

void TimeUtil::getTimeInfo(int& hours, int& minutes, int& seconds, int total) {
    hours = total / HOUR;
    minutes = total / MINUTE % 60;
    seconds = total % MINUTE;
}

// The short version leaves the whole duration in the hours, and they lose their full days only if
// these are shown. 90061 seconds give 1 day, 1:01:01 with a minimum of 1, but 0 days, 25:01:01
// with a minimum of 2.
void TimeUtil::getTimeInfo(int& days, int& hours, int& minutes, int& seconds, int total, int minimumDays) {
    getTimeInfo(hours, minutes, seconds, total);
    days = total / DAY;
    if (days >= minimumDays) {
        hours %= 24;
    } else {
        days = 0;
    }
}

std::string TimeUtil::getServerTimeDesc(unsigned time) {
    // Signed 64 bits, so that a time still to come gives a negative number and doesn't wrap
    // around.
    const int64_t past = int64_t{m_serverClock ? m_serverClock() : 0} - time;
    const int64_t distance = past > 0 ? past : -past;
    if (distance >= 3 * DAY) {
        const tm date = localTime(time);
        return formatTranslated("%d-%d-%d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
    }
    if (past > 0) {
        if (distance < MINUTE) return formatTranslated("%d seconds ago", distance);
        if (distance < HOUR) return formatTranslated("%d minutes ago", distance / MINUTE);
        if (distance < DAY) return formatTranslated("%d hours ago", distance / HOUR);
        return formatTranslated("%d days ago", distance / DAY);
    }
    if (distance < MINUTE) return formatTranslated("in %d", distance);
    if (distance < HOUR) return formatTranslated("in %d minutes", distance / MINUTE);
    if (distance < DAY) return formatTranslated("in %d hours", distance / HOUR);
    return formatTranslated("in %d days", distance / DAY);
}
