#pragma once

#include <cstdint>
#include <map>
#include <random>
#include <string>
#include <vector>

struct Account;
struct CrowdPlayer;

// Who competes in one round or period: players of the crowd, whose scores grow by fits and starts, and the real ones.
class Field {
  public:
    struct Standing {
        int64_t orvId = 0;
        std::string name;
        int64_t score = 0;
        int32_t place = 0;  // from 1
    };

    Field() = default;
    // The best of the crowd ends near `topScore`, the tenth near a twentieth of it.
    Field(std::mt19937& dice, size_t rivals, int64_t topScore);

    void score(const Account& account, int64_t points);
    // The best first, when so much of the time has passed (0 to 1). Only who has a score has a place.
    std::vector<Standing> getStandings(double progress) const;
    // A place of 0 for who isn't among them.
    static Standing find(const std::vector<Standing>& standings, const Account& account);

  private:
    struct Win {
        double when;
        int64_t points;
    };
    struct Rival {
        const CrowdPlayer* player;
        std::vector<Win> wins;
    };

    struct Entrant {
        const Account* account;
        int64_t score = 0;
    };

    std::vector<Rival> m_rivals;
    std::map<int64_t, Entrant> m_players;
};
