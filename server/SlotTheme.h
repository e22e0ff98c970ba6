#pragma once

#include <array>
#include <cstdint>
#include <random>
#include <vector>

// The machine of a theme: five reel strips behind a window of three rows, and what its symbols pay.
struct SlotTheme {
    static constexpr int ROWS = 3;
    static constexpr int COLUMNS = 5;
    static constexpr int MAX_LINES = 25;
    static constexpr uint8_t WILD = 11;

    struct Pay {
        uint8_t icon;
        std::array<int16_t, COLUMNS> rates;  // times the bet of a line, for 1 to 5 icons from the left
    };
    using Grid = std::array<std::array<uint8_t, COLUMNS>, ROWS>;
    struct LineWin {
        int line;  // 0 to MAX_LINES - 1
        int count;
        int64_t rate;
    };

    int32_t id;
    int32_t resId;
    int32_t levelLimit;
    std::vector<int64_t> bets;
    std::vector<Pay> pays;
    std::array<std::vector<uint8_t>, COLUMNS> strips;

    Grid spin(std::mt19937& random) const;
    std::vector<LineWin> evaluate(const Grid& grid, int lines) const;
    static int rowOfLine(int line, int column);

    static const std::vector<SlotTheme>& all();
    static const SlotTheme* find(int32_t id);

  private:
    int64_t rateOf(uint8_t icon, int count) const;
};
