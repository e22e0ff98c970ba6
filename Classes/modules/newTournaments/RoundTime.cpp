/*
 * Writes the time left of a round into a label and, if there is one, a bar. The label shows the
 * seconds as of now, the bar those of the last tick.
 */
#include "modules/newTournaments/RoundTime.h"

#include "modules/newTournaments/HandlerNewTournaments.h"
#include "modules/ranking/RankText.h"
#include "ui/controls/ProgressBarH.h"
#include "ui/ifPresent.h"

void showRoundTime(const TournamentRound& round, Label* label, ProgressBarH* bar, const TimeBarStyles& styles) {
    int countdown = 0;
    const int secondsLeft = HandlerNewTournaments::getInstance()->getTournmentsTimeFromRound(round.roundId, countdown);
    setTextIfPresent(label, RankText::countdown(secondsLeft));
    if (!bar) return;
    // Multiplied out in 64 bits to avoid both rounding and overflow. Of 600 seconds, 396 still get
    // the first style, 198 the second and 197 the third.
    const auto isAtLeast = [&](int64_t percent) { return int64_t{countdown} * 100 >= percent * round.durationSeconds; };
    bar->setProgress(countdown, round.durationSeconds);
    bar->setInnerStyle(styles[isAtLeast(66) ? 0 : isAtLeast(33) ? 1 : 2]);
}
