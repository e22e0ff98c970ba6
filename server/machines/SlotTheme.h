#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <random>
#include <vector>

// The machine of a theme: five reel strips behind a window of three rows, what its symbols pay, and what else may
// happen. It plays without accounts and messages, so that a test can play it a million times.
struct SlotTheme {
    static constexpr int ROWS = 3;
    static constexpr int COLUMNS = 5;
    static constexpr int MAX_LINES = 25;
    static constexpr uint8_t WILD = 11;
    static constexpr uint8_t SCATTER = 12;
    static constexpr uint8_t BONUS = 13;
    static constexpr uint8_t JACKPOT = 14;
    static constexpr uint8_t TOKEN = 15;
    static constexpr int MIN_SCATTERS = 3;
    static constexpr int MIN_BONUS_SYMBOLS = 3;  // on one line
    static constexpr int JACKPOT_SYMBOLS = 3;    // on one line
    static constexpr int JACKPOT_MULTIPLE = 40;  // of the whole bet, as far as the pool goes
    enum MINI_GAME : int32_t { CRATE_GAME = 1, PAIR_GAME = 2 };

    struct Pay {
        uint8_t icon;
        std::array<int16_t, COLUMNS> rates;  // times the bet of a line, for 1 to 5 icons from the left
    };
    using Grid = std::array<std::array<uint8_t, COLUMNS>, ROWS>;
    struct Cell {
        int row;
        int column;
    };
    struct LineWin {
        int line;  // 0 to MAX_LINES - 1
        int count;
        int64_t rate;
        std::vector<Cell> cells = {};  // of symbols that count wherever they stand, instead of the first of the line
    };
    // A boost turns the icon that the reel lands on into another.
    struct Boost {
        int row;
        int column;
        uint8_t before;
        uint8_t after;
    };
    struct Spin {
        Grid grid;                      // pays
        std::optional<Grid> firstGrid;  // where special wilds spread, the reels stop on this one
        std::optional<Boost> boost;
        std::vector<LineWin> wins;
        int freeSpins = 0;
        int scatterSpins = 0;
        int bonusGames = 0;
        bool isJackpot = false;  // its line is among the wins, and pays nothing itself

        // In the place of a symbol that wins nothing. False when the spin has other things to show.
        bool addToken(std::mt19937& random, int lines);
        int64_t rate() const;  // of all lines together
    };
    // All spins of a scatter game. Its special icons stay, so the last grid has them all; only that one pays.
    struct ScatterSpin {
        Grid grid;
        std::array<std::array<int8_t, COLUMNS>, ROWS> marks{};  // 1 came with this spin, 2 has been there
    };

    int32_t id;
    int32_t resId;
    int32_t levelLimit;
    std::vector<int64_t> bets;
    int freeSpins;           // won by scatters
    int scatterSpins;        // won by scatters, all of them in one scatter game
    int64_t specialWildBet;  // from this bet of a line on wilds may spread; 0 never
    std::vector<Pay> pays;
    std::array<std::vector<uint8_t>, COLUMNS> strips;
    int32_t gemPrice = 0;  // opens it before its level; 0: nothing does
    int32_t miniGameId = CRATE_GAME;
    std::vector<int> freeSpinMultiples = {};  // of the bet, spin by spin; the last one stays

    Spin spin(std::mt19937& random, int lines, int64_t bet) const;
    void judge(Spin& spin, int lines) const;  // what its grid wins
    std::vector<ScatterSpin> playScatterGame(std::mt19937& random, int spins) const;
    Grid roll(std::mt19937& random) const;
    std::vector<LineWin> evaluate(const Grid& grid, int lines) const;
    // What comes back of each coin on all lines, with free spins and all side games.
    double measureReturn(std::mt19937& random, int spins, int64_t bet) const;
    // More of them with every level.
    std::vector<int64_t> betsAt(int32_t level) const;

    int getFreeSpinMultiple(int played) const;  // of the one after so many

    static int64_t playTokens(std::mt19937& random, int spinsBefore);  // what tokens bring a spin on all lines
    static int rowOfLine(int line, int column);
    static const std::vector<SlotTheme>& all();
    static const SlotTheme* find(int32_t id);  // among those, and Age of Steam, which has their side games

  private:
    int64_t rateOf(uint8_t icon, int count) const;
};
