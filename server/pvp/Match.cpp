/*
 * Prices the PvP rooms, draws spins that suit a match, and keeps the score between one player and
 * the rivals whom the server plays. Every seat starts with the same credits. A spin from
 * spinInMatch goes into Seat::play, which pays for it, scores it and then moves the seat's heat.
 * Rivals have no timer of their own: playRivals catches up on whatever spins have fallen due when
 * it is called, so getPlace is only as current as the last such call.
 */
#include "server/pvp/Match.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "server/Crowd.h"

namespace {

constexpr int32_t HEAT_OF_FIRE = 4;
constexpr int32_t HEAT_OF_ICE = -6;
constexpr int32_t FULL_FIRE = 6;
constexpr int32_t FULL_ICE = -3;
constexpr int FREE_SPINS = 3;

// From 4000 to 7999 milliseconds.
int64_t pauseBetweenSpins(std::mt19937& dice) { return 4000 + dice() % 4000; }

}  // namespace

const std::vector<PvpRoom>& PvpRoom::all() {
    // clang-format off
    static const std::vector<PvpRoom> rooms = {
        // id theme buy-in      minutes spins seats stars level shares
        {1,  1,    100'000,    2,      12,   8,    1,    1,    {50, 30, 20}},
        {2,  3,    250'000,    1,      12,   12,   1,    1,    {40, 25, 15, 10, 10}},
        {3,  2,    1'000'000,  2,      24,   24,   1,    6,    {28, 18, 13, 10, 8, 6, 5, 4, 4, 4}},
        {4,  1,    2'500'000,  2,      24,   10,   2,    1,    {60, 40}},
        {5,  3,    10'000'000, 2,      24,   20,   2,    10,   {45, 25, 15, 10, 5}},
    };
    // clang-format on
    return rooms;
}

const PvpRoom* PvpRoom::find(int32_t id) {
    // The rooms live in a function's static vector that is not changed after it is built, so the
    // pointer given out stays valid and two pointers to one room compare equal.
    const auto found = std::ranges::find(all(), id, &PvpRoom::id);
    return found == all().end() ? nullptr : &*found;
}

// The house keeps 5 percent of the buy-ins of all seats, the invented ones included: room 1 gives
// 100'000 * 8 * 95 / 100 = 760'000.
int64_t PvpRoom::getPool() const {
    constexpr int PERCENT_PAID = 95;
    return buyIn * seats * PERCENT_PAID / 100;
}

// Places count from 1, and 0 would read before the shares. First place in room 1 gets 760'000 * 50
// / 100 = 380'000; places beyond the last share get 0.
int32_t PvpRoom::getPrize(int place) const {
    return place <= std::ssize(shares) ? static_cast<int32_t>(getPool() * shares[place - 1] / 100) : 0;
}

SlotTheme::Spin spinInMatch(const PvpRoom& room, std::mt19937& dice) {
    const auto fits = [](const SlotTheme::Spin& spin) {
        return !spin.boost && std::ranges::max(spin.grid | std::views::join) <= SlotTheme::BONUS;
    };
    SlotTheme::Spin spin;
    // Spins with a boost or with any symbol above BONUS are thrown away whole and drawn again, so
    // one call may use up several draws of the dice.
    do {
        spin = room.getTheme().spin(dice, PvpRoom::LINES, 0);
    } while (!fits(spin));
    // The exchange stands on the left of the || so that it runs in every case and clears the
    // scatter spins. Either kind of free spins then becomes exactly FREE_SPINS.
    if (std::exchange(spin.scatterSpins, 0) > 0 || spin.freeSpins > 0) spin.freeSpins = FREE_SPINS;
    return spin;
}

// The caller must have checked canSpin. Credits start as a multiple of the total bet, so paying
// whole bets brings them to exactly 0 and not below.
int64_t Seat::play(const PvpRoom& room, const SlotTheme::Spin& spin) {
    if (freeSpins > 0) {
        --freeSpins;
    } else {
        credits -= room.getTotalBet();
    }
    freeSpins += spin.freeSpins;
    const int64_t win = spin.rate() * room.getBet();
    // On fire a win adds the total bet and half the win again; on ice a loss adds just the total
    // bet, since win / 2 is 0 there.
    const bool isBuffed = (buff == FIRE && win > 0) || (buff == ICE && win == 0);
    const int64_t bonus = isBuffed ? room.getTotalBet() + win / 2 : 0;
    score += win + bonus;
    // Heat moves after the bonus is worked out, so the spin that lights the fire earns no fire
    // bonus itself.
    changeHeat(win, room.getTotalBet());
    return bonus;
}

// Fire lasts for two losses; ice for three, or until a win breaks it.
void Seat::changeHeat(int64_t win, int64_t totalBet) {
    // While a buff lasts, heat is its countdown to 0: fire goes 6, 3, 0 with losses and ignores
    // wins, ice goes -3, -2, -1, 0.
    if (buff != NO_BUFF) {
        if (buff == FIRE && win == 0) heat -= FULL_FIRE / 2;
        if (buff == ICE) heat = win > 0 ? 0 : heat + 1;
        if (heat == 0) buff = NO_BUFF;
        return;
    }
    if (win > 0) {
        // A win first lifts a cold seat to 0. Two wins of at least the total bet give 2, then 4,
        // and so fire; three losses from 0 give -2, -4, -6, and so ice.
        heat = std::max(heat, 0) + (win >= totalBet ? 2 : 1);
    } else {
        heat -= heat > 0 ? 1 : 2;
    }
    if (heat < HEAT_OF_FIRE && heat > HEAT_OF_ICE) return;
    buff = heat > 0 ? FIRE : ICE;
    heat = heat > 0 ? FULL_FIRE : FULL_ICE;
}

Match::Match(const PvpRoom& room, int64_t id, int64_t orvId, int64_t now, std::mt19937& dice)
    : room(&room), id(id), endsAt(now + room.minutes * 60'000) {
    player = {.orvId = orvId, .credits = room.spins * room.getTotalBet()};
    for (const CrowdPlayer* rival : pickFromCrowd(dice, room.seats - 1)) {
        // The first spins are spread by the same random pause, so the rivals don't all start at
        // once.
        rivals.push_back(
            {.orvId = rival->orvId, .credits = player.credits, .nextSpinAt = now + pauseBetweenSpins(dice)});
    }
}

// The pointers lead into rivals, so they last no longer than the match.
std::vector<const Seat*> Match::playRivals(int64_t now, std::mt19937& dice) {
    std::vector<const Seat*> changed;
    for (Seat& rival : rivals) {
        // Capping the time at endsAt keeps a late call from playing spins that would fall after
        // the end.
        const auto isDue = [&] { return rival.canSpin() && rival.nextSpinAt <= std::min(now, endsAt); };
        if (isDue()) changed.push_back(&rival);
        // The next spin is timed from the last due time and not from now, so a late call plays all
        // that was missed. The rival is still listed once.
        for (; isDue(); rival.nextSpinAt += pauseBetweenSpins(dice)) rival.play(*room, spinInMatch(*room, dice));
    }
    return changed;
}

// Ties go against the player: with two rivals ahead and one level with him he is fourth.
int32_t Match::getPlace() const {
    return 1 + static_cast<int32_t>(
                   std::ranges::count_if(rivals, [&](auto& rival) { return rival.score >= player.score; }));
}
