#pragma once

#include <random>
#include <vector>

#include "server/machines/SlotTheme.h"

// What a PvP room offers. Coins are in hundredths.
struct PvpRoom {
    static constexpr int LINES = SlotTheme::MAX_LINES;

    int32_t id;
    int32_t themeId;
    int64_t buyIn;
    int32_t minutes;
    int32_t spins;  // that the credits pay for
    int32_t seats;
    int32_t starRank;
    int32_t level;
    std::vector<int32_t> shares;  // of the pool, in percent, by place

    int64_t getPool() const;
    int32_t getPrize(int place) const;                                    // from 1
    int32_t getBet() const { return static_cast<int32_t>(buyIn / 100); }  // of a line
    int64_t getTotalBet() const { return int64_t{getBet()} * LINES; }
    const SlotTheme& getTheme() const { return *SlotTheme::find(themeId); }

    static const std::vector<PvpRoom>& all();
    static const PvpRoom* find(int32_t id);
};

// A player in a match. Wins heat him up until he is on fire, losses cool him down until he is on ice.
struct Seat {
    enum Buff { NO_BUFF = 0, FIRE = 1, ICE = 2 };

    int64_t orvId = 0;
    int64_t credits = 0;
    int64_t score = 0;
    int32_t freeSpins = 0;
    Buff buff = NO_BUFF;
    int32_t heat = 0;
    int64_t nextSpinAt = 0;  // of an invented player, in milliseconds

    bool canSpin() const { return credits > 0 || freeSpins > 0; }
    // Pays for the spin and scores it. Gives what his buff has added.
    int64_t play(const PvpRoom& room, const SlotTheme::Spin& spin);

  private:
    void changeHeat(int64_t win, int64_t totalBet);
};

// One real player against invented ones.
struct Match {
    Match(const PvpRoom& room, int64_t id, int64_t orvId, int64_t now, std::mt19937& dice);

    std::vector<const Seat*> playRivals(int64_t now, std::mt19937& dice);  // those who have spun since the last time
    int32_t getPlace() const;

    const PvpRoom* room;
    int64_t id;
    int64_t endsAt;
    Seat player;
    std::vector<Seat> rivals;
};

// A match has neither scatter games, special wilds nor jackpots.
SlotTheme::Spin spinInMatch(const PvpRoom& room, std::mt19937& dice);
