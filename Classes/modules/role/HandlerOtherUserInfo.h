#pragma once

#include <deque>
#include <map>
#include <optional>
#include <vector>

#include "events/EventCallback.h"
#include "modules/mise/OpenRequest.h"
#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

class LoadDataEvent;
struct MsgPlayerInfoResponse;

// What is known of another player.
struct OTHER_USER_INFO_tag {
    enum STATE : uint32_t { COMPLETE = 2, NEEDS_GAME_DATA = 4, NEEDS_NAME_AND_PICTURE = 8 };

    int64_t platformUserId = 0;
    std::string name;
    std::string picUrl;
    int64_t orvId = 0;
    uint32_t level = 0;
    int64_t coins = 0;
    uint16_t rank = 0;  // in a ranking
    int64_t exp = 0;    // in a ranking
    uint32_t state = 0;
};

struct HandlerOtherUserInfoEvent : IEvent {
    inline static const std::string GET_USER_INFO_RETURN = "GET_USER_INFO_RETURN";
    enum RESULT { ANSWERED = 0, FAILED = 1, NO_GAME_ACCOUNT = 2, UNKNOWN_PLAYER = 3, REQUEST_FAILED = 4 };
    HandlerOtherUserInfoEvent() : IEvent(GET_USER_INFO_RETURN) {}

    int64_t orvId = 0;
    int64_t platformUserId = 0;
    int result = FAILED;
};

// Names, pictures and levels of other players, fetched when somebody asks.
class HandlerOtherUserInfo : public IMsgHandler {
  public:
    enum DATA_KIND { ALL_DATA = 0, NAME_AND_PICTURE = 1, GAME_DATA = 2 };

    static HandlerOtherUserInfo* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;  // what was learned stays

    // The listener gets a HandlerOtherUserInfoEvent, at once when the player is known.
    template <class Listener, class Owner, class Event>
    void getUserInfoFromOrvId(int64_t orvId, Listener* listener, void (Owner::*method)(Event&), int dataKind) {
        if (listener && method) getUserInfoFromOrvId(orvId, EventCallback(listener, method), dataKind);
    }
    // The same for a friend on a platform, whose name and picture the platform has told.
    template <class Listener, class Owner, class Event>
    void getUserInfoFromPlatformId(int64_t platformUserId, Listener* listener, void (Owner::*method)(Event&),
                                   LOGIN_PLATFORM platform, const std::string& name, const std::string& picUrl) {
        if (!listener || !method) return;
        getUserInfoFromPlatformId(platformUserId, EventCallback(listener, method), platform, name, picUrl);
    }

    // Keeps what is known of a player, and tells those who asked.
    void learn(const OTHER_USER_INFO_tag& user);
    const OTHER_USER_INFO_tag* getOtherUserInfo(int64_t orvId) const;  // null when nobody asked yet
    bool checkDataState(uint32_t have, uint32_t want) const { return (have & want) == want; }
    bool isOwnGameDBData(int64_t orvId) const;
    bool isOwnPlatformData(int64_t orvId) const;
    bool otherUserInfoIsFull(int64_t orvId) const;
    LOGIN_PLATFORM getUserPlatformType(int64_t platformUserId) const;

  private:
    struct SUBSCRIBE_INFO_tag {
        EventCallback callback;
        int dataKind = ALL_DATA;

        bool operator==(const SUBSCRIBE_INFO_tag&) const = default;
    };
    struct PLATFORM_SUBSCRIBE_IFNO_tag {
        EventCallback callback;
        std::string name;
        std::string picUrl;
        LOGIN_PLATFORM platform = LOGIN_PLATFORM_UNKNOWN;

        bool operator==(const PLATFORM_SUBSCRIBE_IFNO_tag&) const = default;
    };
    // The ids that one kind of request is for. A leaderboard asks for a hundred players at once, and the last ones
    // asked for are those on the screen.
    class Requests {
      public:
        void add(int64_t id);
        // The next one to send; nothing while enough are under way.
        std::optional<int64_t> start();
        void finish(int64_t id) { m_underWay.erase(id); }
        bool has(int64_t id) const;

      private:
        bool isUnderWay(int64_t id) const;

        std::deque<int64_t> m_waiting;
        std::map<int64_t, OpenRequest> m_underWay;
    };

    void getUserInfoFromOrvId(int64_t orvId, EventCallback callback, int dataKind);
    void getUserInfoFromPlatformId(int64_t platformUserId, EventCallback callback, LOGIN_PLATFORM platform,
                                   const std::string& name, const std::string& picUrl);
    void requestUserInfoFromOrvId(int64_t orvId);
    void addRequestGameInfo(int64_t orvId);
    void requestGameInfo();
    void onGameInfoOverdue(const TimerDispatcher::TIMER_INFO* /*info*/) { requestGameInfo(); }
    void startPlatformInfoRequest();
    void startPlatformIdRequest();
    void onPlayerInGameInfoResponse(const MsgPlayerInfoResponse& message);
    void onPlatformUserInfoResponse(LoadDataEvent& event);
    void onOrvIdFromPlatformIdResponse(LoadDataEvent& event);

    bool wantsOnly(int64_t orvId, int dataKind) const;
    void complete(OTHER_USER_INFO_tag& user, uint32_t learned);
    void operationCallback(int64_t orvId, int result, bool nameOnly = false);

    std::map<int64_t, OTHER_USER_INFO_tag> m_users;  // by account id
    std::map<int64_t, std::vector<SUBSCRIBE_INFO_tag>> m_subscribers;
    std::map<int64_t, std::vector<PLATFORM_SUBSCRIBE_IFNO_tag>> m_platformSubscribers;  // by the platform's user id
    Requests m_gameInfoRequests;
    Requests m_platformInfoRequests;
    Requests m_platformIdRequests;
};
