#pragma once

#include <random>
#include <vector>

#include "server/machines/SlotTheme.h"

// The machine of the daily tournament: a standard theme's, with bonus and jackpot symbols of its own on the strips.
struct DailyMachine {
    static constexpr uint8_t BONUS = SlotTheme::BONUS;
    static constexpr uint8_t JACKPOT = SlotTheme::JACKPOT;
    static constexpr int MIN_SYMBOLS = 3;  // of both, on a line from the left
    static constexpr int FREE_SPINS = 3;
    static constexpr int64_t JACKPOTS[] = {250'000, 2'500'000, 25'000'000};  // in hundredths of points

    struct Spin : SlotTheme::Spin {
        int64_t jackpot = 0;
        bool winsCards = false;
    };

    static const SlotTheme& getTheme();
    static Spin spin(std::mt19937& dice);
    static Spin judge(const SlotTheme::Grid& grid);
};
