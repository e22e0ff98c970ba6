/*
 * Declares the store for jackpot values and the event that announces its changes. The private
 * handlers are fed by messages and write the map and the fields; the public getters just read
 * them. Events carry at most the owner's id, so a listener comes back here for the amounts.
 */
#pragma once

#include <map>

#include "messages/JackpotMessages.h"
#include "net/IMsgHandler.h"

struct HandlerJackpotEvent : IEvent {
    // The default lets an event that has no owner leave the id out.
    explicit HandlerJackpotEvent(const std::string& id, int64_t lastOwnerId = 0)
        : IEvent(id), lastOwnerId(lastOwnerId) {}
    int64_t lastOwnerId;  // with UPDATE_SPECIFIC_THEME_JACKPOT; 0 for nobody

    inline static const std::string UPDATE_THEME_JACKPOT_LIST = "UPDATE_THEME_JACKPOT_LIST";
    inline static const std::string UPDATE_SPECIFIC_THEME_JACKPOT = "UPDATE_SPECIFIC_THEME_JACKPOT";
    inline static const std::string UPDATE_JACKPOT_LAST_OWNNER_COINS = "UPDATE_JACKPOT_LAST_OWNNER_COINS";
};

// The progressive jackpot of every theme, and the last one that the player won.
class HandlerJackpot : public IMsgHandler {
  public:
    // One entry of the map. Until a second value arrives, jackpot and previousJackpot are equal.
    struct THEME_JACKPOT_tag {
        int themeId = 0;
        int64_t jackpot = 0;
        int64_t previousJackpot = 0;  // a display counts up from here
        int64_t lastReward = 0;
    };

    static HandlerJackpot* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    const THEME_JACKPOT_tag* getThemeJackpotInfo(int themeId) const;  // null for an unknown theme
    int64_t getThemeJackpotFromThemeId(int themeId) const;
    int64_t getThemeLastJackpotRewardFromThemeId(int themeId) const;

    int64_t getJackpotRewardCoins() const { return m_jackpotRewardCoins; }
    // The reward stays readable until this call, a reset or the next reward, which replaces it and
    // isn't added to it.
    void resetJackpotRewardCoins() { m_jackpotRewardCoins = 0; }
    bool isOpenJackpotNewRule() const { return m_isNewRuleOpen; }
    const MsgCastJackpotReward& getCastJackpotRewardInfo() const { return m_castReward; }  // somebody's win

  private:
    void onJackpotUpdate(const MsgJackpotUpdate& message);
    void onThemeJackpotList(const MsgThemeJackpotList& message);
    void onReceiveJackpotOpenState(const MsgIsNewJackpot& message);
    void onJackpotReward(const MsgJackpotReward& message);
    void onCastJackpotReward(const MsgCastJackpotReward& message);
    // Creates the entry when the theme is new. The reference lets the caller fill in lastReward as
    // well.
    THEME_JACKPOT_tag& update(int themeId, int64_t jackpot);

    std::map<int, THEME_JACKPOT_tag> m_themes;
    bool m_isNewRuleOpen = false;
    int64_t m_jackpotRewardCoins = 0;
    MsgCastJackpotReward m_castReward;
};
