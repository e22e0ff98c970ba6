#pragma once

#include <array>
#include <random>
#include <vector>

// The games beside the standard machines. All their rates are times the whole bet of a spin.

// Crates are opened one after the other. The last rate is 0, the crab that ends the game, unless he opens enough.
std::vector<int> rollCrates(std::mt19937& random);

// Each picture is on two of the cards.
inline constexpr std::array<int, 6> RATES_OF_PAIRS = {1, 1, 1, 1, 2, 3};

// The board that three tokens open. Each win adds its card to the multiplier and brings bombs; a bomb halves it.
class MetaBoard {
  public:
    static constexpr int TOKENS = 3;
    static constexpr int SPINS_A_TOKEN = 30;
    static constexpr int TOKEN_PAY = 5;  // times the bet of a line, at once
    static constexpr int CARDS = 18;
    static constexpr int BIG_AWARD = 10;
    static constexpr int BOMB = 0;

    void run(std::mt19937& random);
    void undoBomb();
    bool canRun() const { return runsLeft > 0 && !isBombed; }

    std::array<int, CARDS> cards = {1, 2, 1, BIG_AWARD, 1, 2, 1, 3, 1, 2, 1, 2, 5, 1, 2, 1, 3, 1};
    int stopCard = 0;
    int multiplier = 0;
    int runsLeft = 5;
    bool isBombed = false;

  private:
    int m_beforeBomb = 0;
};
