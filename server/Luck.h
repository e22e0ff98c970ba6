#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

// A player's luck. It is chance, unless the server is set to a fixed order: then everything rare comes early, and
// always at the same turn. Each matter has a name and dice of its own, so that one doesn't shift another's turns.
class Luck {
  public:
    Luck() = default;
    Luck(bool isFixed, std::optional<uint32_t> seed) : m_isFixed(isFixed), m_seed(seed) {}

    bool isFixed() const { return m_isFixed; }

    std::mt19937& dice(const std::string& matter);
    // Once in so many times. In the fixed order first at this turn, counted from 1, and then every `oneIn` turns.
    bool strikes(const std::string& matter, uint32_t oneIn, uint32_t firstTurn);

    // What `roll` makes of the dice. In the fixed order each turn has its wish, round and round, and the dice are
    // thrown until it comes true.
    template <class Result>
    using Wishes = std::vector<std::function<bool(const Result&)>>;
    template <class Result, class Roll>
    Result draw(const std::string& matter, const Roll& roll, const Wishes<Result>& wishes) {
        constexpr int PATIENCE = 200'000;
        std::mt19937& random = dice(matter);
        Result result = roll(random);
        if (!m_isFixed || wishes.empty()) return result;
        const auto& isWished = wishes[m_turns[matter]++ % wishes.size()];
        for (int tries = 0; tries < PATIENCE && !isWished(result); ++tries) result = roll(random);
        return result;
    }

  private:
    bool m_isFixed = false;
    std::optional<uint32_t> m_seed;
    std::map<std::string, std::mt19937> m_dice;
    std::map<std::string, uint32_t> m_turns;
};
