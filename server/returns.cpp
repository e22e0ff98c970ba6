// Prints what each theme gives back over a million spins, below and from the bet at which its wilds may spread.
#include <cstdio>

#include "server/machines/SlotTheme.h"
#include "server/machines/SpecialTheme.h"
#include "server/machines/VikingMachine.h"

int main() {
    constexpr int SPINS = 1'000'000;
    // The fixed seed makes runs repeatable. All measurements draw from this one generator, so
    // adding or moving a theme also shifts the figures after it.
    std::mt19937 random(1);
    for (const SlotTheme& theme : SlotTheme::all()) {
        // Takes the ends of the list of bets, which therefore has to be in rising order and not
        // empty.
        for (const int64_t bet : {theme.bets.front(), theme.bets.back()}) {
            // The measured return is a fraction: 0.95 prints as 95.0 %. The casts match %lld on
            // platforms where int64_t is a plain long.
            std::printf("theme %d, %lld a line: %.1f %%\n", theme.id, static_cast<long long>(bet),
                        100 * theme.measureReturn(random, SPINS, bet));
        }
    }
    for (const auto& scheme : VikingMachine::SCHEMES) {
        for (const int64_t bet : {VikingMachine::BETS.front(), VikingMachine::BETS.back()}) {
            std::printf("theme %d, %lld a spin, %d free spins: %.1f %%\n", VikingMachine::THEME_ID,
                        static_cast<long long>(bet), scheme.spins,
                        100 * VikingMachine::measureReturn(random, SPINS, bet, scheme));
        }
    }
    for (const SpecialTheme& theme : SpecialTheme::all()) {
        std::printf("theme %d, without its jackpot: %.1f %%\n", theme.main.id,
                    100 * theme.measureReturn(random, SPINS));
    }
}
