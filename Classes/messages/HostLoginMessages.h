#pragma once

#include "net/Message.h"

// To the host: log in on a social platform.
struct MsgPlatformLoginRequest : Message<MsgPlatformLoginRequest, 10001> {
    int32_t platform = 0;  // LOGIN_PLATFORM
    int32_t loginFlags = 0;

    void body(auto& wire) { wire(platform, loginFlags); }
};

// The host answers MsgPlatformLoginRequest.
struct MsgPlatformLoginResponse : Message<MsgPlatformLoginResponse, 10002> {
    int32_t platform = 0;
    int32_t result = 2;          // 0 success, 1 cancelled by the player, anything else failed
    std::string signedKey;       // finds the account; every platform but Facebook
    std::string platformUserId;  // from here on Facebook alone
    std::string platformKey;
    std::string userName;
    std::string pictureUrl;

    void body(auto& wire) { wire(platform, result, signedKey, platformUserId, platformKey, userName, pictureUrl); }
};

// To the host: the player's friends on the platform.
struct MsgPlatformFriendsRequest : Message<MsgPlatformFriendsRequest, 10003> {
    int32_t platform = 0;
    int64_t accountId = 0;

    void body(auto& wire) { wire(platform, decimal64(accountId)); }
};

// The host answers MsgPlatformFriendsRequest.
struct MsgPlatformFriendsResponse : Message<MsgPlatformFriendsResponse, 10004> {
    struct FRIEND_INFO_tag {
        std::string platformUserId;  // a 64-bit number in digits
        std::string name;
        std::string pictureUrl;

        void body(auto& wire) { wire(platformUserId, name, pictureUrl); }
    };

    int32_t platform = 0;
    int64_t accountId = 0;
    std::vector<FRIEND_INFO_tag> friends;

    void body(auto& wire) { wire(platform, decimal64(accountId), list<int32_t>(friends)); }
};

// To the host: bind the account to the platform that the player has just logged in on.
struct MsgPlatformBindRequest : Message<MsgPlatformBindRequest, 10005> {
    int32_t platform = 0;
    int64_t accountId = 0;
    std::string accessToken;

    void body(auto& wire) { wire(platform, decimal64(accountId), accessToken); }
};

// The host answers MsgPlatformBindRequest.
struct MsgPlatformBindResponse : Message<MsgPlatformBindResponse, 10006> {
    int32_t platform = 0;
    int32_t result = 2;  // 0 bound, 1 cancelled, anything else failed
    int64_t accountId = 0;
    std::string text;

    void body(auto& wire) { wire(platform, result, decimal64(accountId), text); }
};

// To the host when the server says that this is the player's first login.
struct MsgPlatformNotifyFirstLogin : Message<MsgPlatformNotifyFirstLogin, 10025> {
    int32_t value = 0;

    void body(auto& wire) { wire(value); }
};

// To the host when the server tells the player's login day.
struct MsgPlatformNotifyLoginDay : Message<MsgPlatformNotifyLoginDay, 10026> {
    int32_t value = 0;

    void body(auto& wire) { wire(value); }
};

// To the host when the role arrives and when the player switches notifications.
struct MsgRoleInfo : Message<MsgRoleInfo, 10029> {
    int32_t kind = 0;  // 7 the role; 2 the notification switch alone, the other fields are empty
    int64_t accountId = 0;
    uint8_t notificationsOn = 1;
    int64_t userId = 0;
    std::string paymentKey;  // the application's key for the platform's billing, in Base64

    void body(auto& wire) { wire(kind, decimal64(accountId), notificationsOn, decimal64(userId), paymentKey); }
};

// To the host's offer service, right after the login to the game server.
struct MsgConnectTapjoy : Message<MsgConnectTapjoy, 10035> {
    int64_t userId = 0;

    void body(auto& wire) { wire(decimal64(userId)); }
};

// To the host ahead of the login: collect the device's identifiers.
struct MsgColletDeviceInfoRequest : Message<MsgColletDeviceInfoRequest, 10050> {
    std::string gameId;

    void body(auto& wire) { wire(gameId); }
};

// The host has collected the identifiers, or found that there are none; the login goes on.
struct MsgCollectAdidEnd : Message<MsgCollectAdidEnd, 10051> {
    std::string text;

    void body(auto& wire) { wire(text); }
};

using HostLoginMessages = MessageList<MsgPlatformLoginRequest, MsgPlatformLoginResponse, MsgPlatformFriendsRequest,
                                      MsgPlatformFriendsResponse, MsgPlatformBindRequest, MsgPlatformBindResponse,
                                      MsgPlatformNotifyFirstLogin, MsgPlatformNotifyLoginDay, MsgRoleInfo,
                                      MsgConnectTapjoy, MsgColletDeviceInfoRequest, MsgCollectAdidEnd>;
