#include "modules/ranking/RankText.h"

#include <algorithm>

#include "modules/mise/HandlerDiagnosis.h"
#include "utils/CoinsUtil.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

std::string RankText::amount(int64_t amount, int decimals) {
    return CoinsUtil::formatMoney(amount, 2, decimals, 3, false, false, 2);
}

std::string RankText::countdown(int seconds) {
    int days = 0;
    int hours = 0;
    int minutes = 0;
    int rest = 0;
    TimeUtil::getTimeInfo(days, hours, minutes, rest, seconds, 1);
    std::string text;
    StringUtil::formatCountDownTime(text, days, hours, minutes, rest, true);
    return text;
}

std::string RankText::pastTime(int64_t serverTime) {
    const int64_t now = HandlerDiagnosis::getInstance()->getServerTime();
    // The game's idea of the time lags, and the present itself would be described as yet to come.
    return TimeUtil::getServerTimeDesc(static_cast<unsigned>(std::max<int64_t>(std::min(serverTime, now - 1), 0)));
}
