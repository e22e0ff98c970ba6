#pragma once

#include "messages/TournamentMessages.h"
#include "net/IMsgHandler.h"

struct HandlerNewTournamentsEvent : IEvent {
    explicit HandlerNewTournamentsEvent(const std::string& id, int64_t roundId = 0) : IEvent(id), roundId(roundId) {}
    int64_t roundId;

    inline static const std::string ENTER_THEME_RECEIVE_ROUND_ID = "ENTER_THEME_RECEIVE_ROUND_ID";
};

// The timed tournaments. It knows the round that the player's spins count for.
class HandlerNewTournaments : public IMsgHandler {
  public:
    static HandlerNewTournaments* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    int64_t getCurRoundId() const { return m_curRoundId; }  // 0 for none
    int getNextEnterThemeId() const { return m_nextEnterThemeId; }
    void setNextEnterThemeId(int themeId) { m_nextEnterThemeId = themeId; }

  private:
    void onTournamentsEnterSuccess(const MsgTournamentsEnterSuccess& message);

    int64_t m_curRoundId = 0;
    int m_nextEnterThemeId = 0;  // once the player has left the present theme; a new login keeps it
};
