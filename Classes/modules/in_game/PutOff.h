#pragma once

#include <bitset>
#include <utility>

#include "utils/OnlyOne.h"

// What the server has refused and still counts as due. It waits for the player's next spin, whatever the server says
// before that: the room would do nothing but ask for it. Meanwhile it keeps nobody in the room.
class PutOff {
  public:
    enum GAME { FREE_SPINS, BONUS_GAME, SCATTER_GAME, META_GAME, NUM_GAMES };

    static PutOff* getInstance() { return onlyOne<PutOff>(); }

    void add(GAME game) { m_games.set(game); }
    bool has(GAME game) const { return m_games.test(game); }
    // The player's own one, an auto spin too; free spins come by themselves.
    void onPlayersSpin() { m_triedAgain = std::exchange(m_games, {}); }
    // After another spin of his: auto spin would leave him no moment to go.
    bool isRefusedAgain() const { return (m_games & m_triedAgain).any(); }
    void onRoomEntered() { m_games = m_triedAgain = {}; }

  private:
    std::bitset<NUM_GAMES> m_games;
    std::bitset<NUM_GAMES> m_triedAgain;
};
