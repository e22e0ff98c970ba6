#pragma once

#include <array>

class Label;
class ProgressBarH;
struct TournamentRound;

// The fill of a round's time bar: with two thirds of the time left, with one, and with less.
using TimeBarStyles = std::array<const char*, 3>;

void showRoundTime(const TournamentRound& round, Label* label, ProgressBarH* bar, const TimeBarStyles& styles);
