#pragma once

#include "server/machines/SlotTheme.h"

// The machines of Age of Steam, New Meowing and Zeus. Each has strips for its main game and for its free games, and a
// rule of its own for what starts them.
struct SpecialTheme {
    enum ID : int32_t { AGE_OF_STEAM = 44, NEW_MEOWING = 45, ZEUS = 46 };
    static constexpr uint8_t NOTE = 16;
    static constexpr int FEATURE_REELS = 3;  // with the symbol, one after the other
    // Zeus's free games, by how many reels from the left have a bonus symbol or a wild.
    static constexpr std::array<int, SlotTheme::COLUMNS + 1> ZEUS_GAMES = {0, 0, 0, 5, 7, 10};

    SlotTheme main;
    SlotTheme free;

    SlotTheme::Spin spin(std::mt19937& random, int lines, bool isFree) const;
    int countFreeGames(const SlotTheme::Grid& grid) const;  // of the bonus game that this grid has won
    // What comes back of each coin on all lines. The jackpot is left out: it is paid from its pool.
    double measureReturn(std::mt19937& random, int spins) const;

    static bool hasSymbol(const SlotTheme::Grid& grid, int column, uint8_t symbol);
    static const std::vector<SpecialTheme>& all();
    static const SpecialTheme& get(ID id) { return all()[id - AGE_OF_STEAM]; }
};

// The pick bonus of Age of Steam. Which target he takes makes no difference: they are shuffled.
struct SteamPicks {
    static constexpr int MULTIPLIER = 0;  // among the prizes, which are times the whole bet
    static constexpr int PICKS = 3;

    explicit SteamPicks(std::mt19937& random);
    int pick();
    int rate() const { return sum * multiplier; }

    std::array<int, 10> prizes = {1, 1, 2, 2, 3, 4, 8, MULTIPLIER, MULTIPLIER, MULTIPLIER};
    int picked = 0;
    int sum = 0;
    int multiplier = 1;
};

// The bonus game of New Meowing or of Zeus, spin by spin.
struct FreeGames {
    static constexpr int CATS = 3;
    static constexpr int FIRST_CAT = 10;
    static constexpr int NOTES_A_CAT = 3;
    static constexpr int GAMES_A_LATER_CAT = 3;

    void next(std::mt19937& random);
    int64_t playOut(std::mt19937& random);  // times the bet of a line
    int countLockedReels() const;

    const SpecialTheme* theme = nullptr;
    int lines = 0;
    int left = 0;
    int notes = 0;
    std::array<bool, SlotTheme::COLUMNS> isLocked = {};
    SlotTheme::Spin spin = {};  // the last one: its grid as the reels stop, its wins with all that turned wild
};
