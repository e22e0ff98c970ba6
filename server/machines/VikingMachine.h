#pragma once

#include <array>
#include <cstdint>
#include <random>
#include <string>
#include <vector>

// The Viking theme's strips, pays and bonus games. Equal icons pay from the left, in any rows: 720 ways. Coins are in
// hundredths.
struct VikingMachine {
    static constexpr int32_t THEME_ID = 43;
    static constexpr int COLUMNS = 5;
    static constexpr int LEVELS = 4;  // of jackpots: Mini, Minor, Major, Mega
    static constexpr std::array<int, COLUMNS> ROWS{3, 4, 5, 4, 3};
    static constexpr const char* WILD = "WD";
    static constexpr const char* BONUS = "BN";  // one in every column wins free spins

    using Icons = std::vector<std::string>;
    using Grid = std::array<Icons, COLUMNS>;
    using Pools = std::array<int64_t, LEVELS>;

    struct Pay {
        const char* code;
        std::array<int64_t, 3> coins;  // of one way over 3, 4 and 5 columns, at the base bet
    };
    struct Scheme {
        int32_t spins;
        int32_t lowMultiple;
        int32_t highMultiple;

        int32_t drawMultiple(std::mt19937& dice) const;
    };
    struct Line {
        int64_t coins = 0;  // at the base bet
        Grid icons;         // that win
    };
    struct Spin {
        std::array<int32_t, COLUMNS> stops{};
        Grid grid;
        std::vector<Line> lines;
        bool winsFreeSpins = false;
        bool winsBonus = false;

        int64_t getWin(int64_t bet) const;
        bool shows(const std::string& code, int column) const;
    };

    static constexpr int64_t BASE_BET = 5'000;
    static constexpr int64_t DEFAULT_BET = 20'000;
    static constexpr std::array<int64_t, 10> BETS{5'000,  10'000, 15'000, 20'000, 25'000,
                                                  30'000, 40'000, 50'000, 75'000, 100'000};
    static const std::array<Pay, 8> PAYS;
    static constexpr std::array<Scheme, 3> SCHEMES{{{5, 6, 11}, {12, 2, 5}, {20, 1, 3}}};
    static constexpr std::array<const char*, COLUMNS> REPLACEMENTS{"M2", "M3", "M2", "M3", "M2"};  // of "AN"
    static constexpr Pools FIRST_POOLS{100'000, 200'000, 500'000, 2'000'000};

    static const Icons& getStrip(int column);
    // The higher the bet, the likelier wilds open the chest. A bet of 0, a free spin's, never does.
    static Spin spin(std::mt19937& dice, int64_t bet);
    static Spin evaluate(const Grid& grid);
    static void feedPools(Pools& pools, int64_t bet);

    // Vuvu Vuru: two chests a round, for as long as they carry the total to the next goal.
    struct ChestGame {
        static constexpr std::array<int32_t, 12> CHESTS{100, 150, 200, 250, 300, 350, 400, 500, 600, 750, 1000, 1500};
        static constexpr std::array<int32_t, LEVELS> JACKPOT_GOALS{250, 2100, 4500, 7200};
        static constexpr int32_t MAX_SCORE = 7800;

        int32_t total = 0;
        int32_t nextGoal = 600;
        std::array<int32_t, 2> picks{};
        bool hasEnded = false;

        ChestGame afterRound(std::mt19937& dice) const;
        int getLevel() const;  // from 1; 0 before the first round
    };
    // The token game: the level that each tap shows. The last is the third of its kind.
    static std::vector<int> drawTokens(std::mt19937& dice);

    static double measureReturn(std::mt19937& dice, int spins, int64_t bet, const Scheme& scheme);
};
