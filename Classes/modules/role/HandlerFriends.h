/*
 * Declares the handler for the player's friends and for two leaderboards, one by coins and one by
 * level. Both leaderboards have the same shape, Ranking, so private methods that take a Ranking
 * can serve either. Names and pictures come from HandlerOtherUserInfo, which answers through an
 * event passed to a member function.
 */
#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "messages/HostLoginMessages.h"
#include "modules/role/HandlerOtherUserInfo.h"

struct MsgRankListInfoReturn;

// Raised without data. Friends and rankings raise HandlerRoleEvent::FRIENDS_LIST_UPDATE and HandlerLobbyEvent's
// *_RANK_LIST_UPDATE on the handler.
struct HandlerFriendsEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string FB_FRIEND_INFO_RET = "FB_FRIEND_INFO_RET";
};

// The player's friends who play too, and the leaderboards.
class HandlerFriends : public IMsgHandler {
  public:
    enum RANK_TYPE { RANK_LEVEL = 1, RANK_COINS = 2 };
    // RANK_TYPE and this enum number things differently: 1 is RANK_LEVEL there and COINS_REST
    // here. Both turn into int silently, so a rankType parameter would take the wrong one without
    // an error.
    enum PLAYER_LIST { FRIENDS = 0, COINS_REST = 1, COINS_TOP3 = 2, LEVEL_REST = 3, LEVEL_TOP3 = 4 };
    struct SELF_RANK_INFO_tag {
        int rankType = 0;
        int rank = 0;
        int rankSize = 0;  // how many players are ranked
    };
    using OrvIds = std::vector<int64_t>;

    static HandlerFriends* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    void requestPlatformFriendList(LOGIN_PLATFORM platform);
    void fillFbFriendInfo();
    void queryRankInfoList(int rankType, int first, int count);

    int getFriendNum() const { return static_cast<int>(m_friends.size()); }
    // The list getters return references, so a later change to the ranking shows through them and
    // can invalidate iterators.
    const OrvIds& getCoinsRankData() const { return m_coinsRank.rest; }
    const OrvIds& getCoinsRankTop3Data() const { return m_coinsRank.top3; }
    const OrvIds& getLevelRankData() const { return m_levelRank.rest; }
    const OrvIds& getLevelRankTop3Data() const { return m_levelRank.top3; }
    const OTHER_USER_INFO_tag* getCoinsRankPlayerInfo(int64_t orvId) const;
    const OTHER_USER_INFO_tag* getLevelRankPlayerInfo(int64_t orvId) const;
    const OTHER_USER_INFO_tag* getPlayerInfoFromKeyIndex(PLAYER_LIST list, int index) const;
    const SELF_RANK_INFO_tag* getMySelfRankInfoFromRankType(int rankType) const;

  private:
    struct Ranking {
        // A map keeps the address of a player when others are added, until that entry is erased.
        std::map<int64_t, OTHER_USER_INFO_tag> players;
        OrvIds top3;
        OrvIds rest;
        SELF_RANK_INFO_tag self;
        bool isOver = true;  // the next part begins a new list

        // The players whose names and pictures are still to come, and the one that is asked for.
        std::deque<int64_t> incomplete;
        // Empty when no id is set, so no player id has to stand for nobody.
        std::optional<int64_t> asked;
        bool isAsking = false;
    };

    void onFacebookFriendsResponse(const MsgPlatformFriendsResponse& message);
    void addFriend(const std::string& platformUserId, const std::string& name, const std::string& picUrl);
    void filterInvalidFrindCallBack(HandlerOtherUserInfoEvent& event);

    void onRankList(const MsgRankListInfoReturn& message);
    void replenishCoinsRankData();
    void replenishLevelRankData();
    void onCoinsRankUserInfo(HandlerOtherUserInfoEvent& event);
    void onLevelRankUserInfo(HandlerOtherUserInfoEvent& event);
    // The method is a parameter because HandlerOtherUserInfoEvent names a player but no
    // leaderboard; a callback of its own tells each ranking's answers apart.
    void replenish(Ranking& ranking, void (HandlerFriends::*method)(HandlerOtherUserInfoEvent&));
    void take(Ranking& ranking, const HandlerOtherUserInfoEvent& event, const std::string& top3Event,
              const std::string& restEvent);

    std::vector<MsgPlatformFriendsResponse::FRIEND_INFO_tag> m_platformFriends;
    OrvIds m_friends;
    Ranking m_coinsRank;
    Ranking m_levelRank;
};
