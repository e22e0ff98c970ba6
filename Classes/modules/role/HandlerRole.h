#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "messages/RoleMessages.h"
#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

struct HandlerLoginEvent;

// Raised by the role without data: listeners read the role.
struct HandlerRoleEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string ROLE_INITIALIZED = "ROLE_INITIALIZED";
    inline static const std::string ROLE_INFO_UPDATE = "ROLE_INFO_UPDATE";
    inline static const std::string ROLE_INFO_LEVEL_UPDATED = "ROLE_INFO_LEVEL_UPDATED";
    inline static const std::string ROLE_INFO_EXP_UPDATE = "ROLE_INFO_EXP_UPDATE";
    inline static const std::string ROLE_INFO_COINS_UPDATE = "ROLE_INFO_COINS_UPDATE";
    inline static const std::string UPDATE_ROLE_LEVEL_INFO = "UPDATE_ROLE_LEVEL_INFO";
    inline static const std::string NOTIFY_PLAYER_RECHARGE = "NOTIFY_PLAYER_RECHARGE";
    inline static const std::string RESET_ROLEINFO = "RESET_ROLEINFO";
    inline static const std::string FRIENDS_LIST_UPDATE = "FRIENDS_LIST_UPDATE";  // raised by HandlerFriends
};

// The player: account, name, level, coins, gems.
class HandlerRole : public IMsgHandler {
  public:
    struct EXP_INFO_tag {
        int64_t exp = 0;
        int64_t maxExp = 0;      // where the next level begins
        int64_t preMaxExp = 0;   // where this level began
        int64_t addExp = 0;      // gained by the last update
        int64_t baseAddExp = 0;  // of that, without the double-experience buff
        int64_t buffAddExp = 0;  // of that, through the buff
        int updateCount = 0;     // since the role arrived
    };
    struct ROLE_LEVEL_INFO_tag {
        int64_t maxBet = 0;
        int64_t specialBonus = 0;
        int64_t megaBonusUpto = 0;
        int64_t levelupReward = 0;
    };
    using GameRewards = std::vector<MsgGameRewardNotify::REWARD_INFO_tag>;

    static HandlerRole* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    int64_t getOrvId() const { return m_orvId; }    // on the account service
    int64_t getUserId() const { return m_userId; }  // on the game server
    const std::string& getAccessToken() const { return m_accessToken; }
    // Never empty: without a name it is made of the platform and the account id.
    const std::string& getName();
    const std::string& getPicUrl() const { return m_picUrl; }
    LOGIN_PLATFORM getLastLoginPlatform() const;
    void initRoleInfo(const std::string& name, const std::string& picUrl);

    int getLevel() const { return m_level; }
    uint32_t getFlags() const { return m_flags; }
    uint32_t getCash() const { return m_cash; }  // gems
    bool isRechargePlayer() const { return m_isRechargePlayer; }
    const EXP_INFO_tag& getExpInfo() const { return m_expInfo; }
    int64_t getExp() const { return m_expInfo.exp; }
    int64_t getMaxExp() const { return m_expInfo.maxExp; }
    int64_t getPreMaxExp() const { return m_expInfo.preMaxExp; }
    int64_t getCurLevelupNeedExp() const;
    const ROLE_LEVEL_INFO_tag& getRoleLevelInfo() const { return m_levelInfo; }
    const GameRewards* getGameRewardFromType(int rewardType) const;  // null for a type that never came

    // Coins that an animation still has to bring are held back from the display.
    int64_t getCoins() const { return m_coins; }
    // Never below 0, even if the server takes coins away meanwhile.
    int64_t getCoinsForDisplay() const;
    int64_t getAddCoinsForDisplay() const { return m_addCoinsForDisplay; }
    void setAddCoinsForDisplay(int64_t coins);  // credits the coins, and holds them back
    void decAddCoinsForDisplay(int64_t coins);  // the animation has shown so many
    void addCoins(int64_t coins, int64_t heldInAll);
    void notifyCoinsUpdate();

  private:
    void onPlatformLoginSuccess(HandlerLoginEvent& event);
    void onInitRoleInfo(const MsgInitPlayerInfo& message);
    void onUpdateRoleInfo(const MsgUpdatePlayerInfo& message);
    void onUpdateRoleLevelInfo(const MsgNotifyPlayerLevelup& message);
    void onRewardBetInfo(const MsgRewardBetInfo& message);
    void onGameRewardNotify(const MsgGameRewardNotify& message);
    void onLevelupRewardInfo(const MsgLevelupRewardInfo& message);
    void onMsgNotifyPlayerRecharge(const MsgNotifyRechargePlayer& message);
    void tellHost();
    void raise(const std::string& eventId);

    int64_t m_orvId = 0;
    int64_t m_userId = 0;
    std::string m_accessToken;
    std::string m_name;
    std::string m_picUrl;
    int m_level = 0;
    uint32_t m_flags = 0;
    uint32_t m_cash = 0;
    int64_t m_coins = 0;
    int64_t m_addCoinsForDisplay = 0;
    bool m_isRechargePlayer = false;
    EXP_INFO_tag m_expInfo;
    ROLE_LEVEL_INFO_tag m_levelInfo;
    std::map<int, GameRewards> m_gameRewards;
};
