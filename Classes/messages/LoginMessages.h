#pragma once

#include "net/Message.h"

// To the login server, as soon as the connection stands. It answers with MsgLoginServerValidate.
struct MsgClientLoginToL : Message<MsgClientLoginToL, 1000> {
    int64_t orvId = 0;
    std::string orvKey;  // the access key that the account service gave for this login

    void body(auto& wire) { wire(orvId, chars<32>(orvKey), reserved<128>()); }
};

// The game server's refusal of a login, or 0 when the role follows.
struct MsgGameServerLoginResp : Message<MsgGameServerLoginResp, 1001> {
    int32_t result = 0;  // 1 to 5 refused; 6 the account check failed, 7 it timed out

    void body(auto& wire) { wire(result, reserved<8>()); }
};

// What the game server knows the player by. It goes back byte for byte: chars() would take half a letter from its end.
struct CheckoutText {
    std::string& text;

    void body(auto& wire) {
        std::array<char, 24> bytes{};
        text.copy(bytes.data(), bytes.size());
        wire(bytes);
        text.assign(bytes.begin(), std::find(bytes.begin(), bytes.end(), '\0'));
    }
};

// From the login server: where the game goes on.
struct MsgLoginServerValidate : Message<MsgLoginServerValidate, 1002> {
    std::string serverIp;    // dotted
    int32_t serverPort = 0;  // the low 16 bits count
    std::string checkoutText;
    int64_t userId = 0;  // the game's own number for the player, not the account id

    void body(auto& wire) { wire(chars<16>(serverIp), serverPort, CheckoutText{checkoutText}, userId, reserved<8>()); }
};

// To the game server, as soon as the connection stands.
struct MsgClientLoginToG : Message<MsgClientLoginToG, 1003> {
    int32_t gameId = 0;
    int64_t userId = 0;        // as the login server gave it
    std::string checkoutText;  // as the login server gave it
    std::string roleName;
    int8_t devicePlatform = 0;
    int32_t clientVersion = 0;  // 1.2.30 is 1230: major * 1000 + minor * 100 + patch

    void body(auto& wire) {
        wire(gameId, userId, CheckoutText{checkoutText}, reserved<32>(), chars<32>(roleName), devicePlatform,
             clientVersion);
    }
};

// From the server when the account logs in elsewhere.
struct MsgUserLoginOtherPlace : Message<MsgUserLoginOtherPlace, 1006> {
    void body(auto&) {}
};

// From the server, for the log.
struct MsgServerVersion : Message<MsgServerVersion, 1008> {
    int32_t serverVersion = 0;

    void body(auto& wire) { wire(serverVersion, reserved<8>()); }
};

// From the server on the player's first login; the value goes on to the host.
struct MsgNotifyFirstLogin : Message<MsgNotifyFirstLogin, 1009> {
    int32_t value = 0;

    void body(auto& wire) { wire(value); }
};

// From the server when the account is locked.
struct MsgAccountFreeze : Message<MsgAccountFreeze, 1058> {
    void body(auto&) {}
};

// From the server when the account was bound to a platform on another device.
struct MsgAccountBinded : Message<MsgAccountBinded, 1079> {
    int8_t platformId = 0;  // LOGIN_PLATFORM

    void body(auto& wire) { wire(platformId); }
};

// The player binds the account to a platform.
struct MsgAccountBindRequest : Message<MsgAccountBindRequest, 1080> {
    int64_t orvId = 0;  // the account of the platform
    int8_t platform = 0;

    void body(auto& wire) { wire(orvId, platform); }
};

// Answers MsgAccountBindRequest.
struct MsgAccountBindResponse : Message<MsgAccountBindResponse, 1081> {
    int8_t result = 0;         // 0 bound; 1 to 3 the platform's account is linked to another account, described below
    int32_t linkedValue1 = 0;  // that account's level
    int32_t linkedValue2 = 0;  // how many themes it has unlocked

    void body(auto& wire) { wire(result, linkedValue1, linkedValue2); }
};

// Reports a step of entering a theme, entering a bonus game or binding an account to the server.
struct MsgLog : Message<MsgLog, 1088> {
    enum EVENT_TYPE : uint8_t { ENTER_THEME = 1, ENTER_MINI_GAME = 2, BIND_ACCOUNT = 3 };
    enum FAILED_REASON : int32_t {
        FR_NONE = 0,
        FR_REQUEST_FAILED = 1,  // not sent, or not downloaded
        FR_REFUSED = 2,
        FR_BIND_REFUSED_1 = 5,  // the server's answers 1, 2 and 3 to MsgAccountBindRequest
        FR_BIND_REFUSED_2 = 6,
        FR_BIND_REFUSED_3 = 7,
    };

    uint8_t eventType = 0;
    int32_t loginPlatform = 0;
    uint32_t step = 0;
    int32_t failedReason = FR_NONE;
    uint8_t value1 = 0;  // the theme, or the platform of a binding
    uint8_t value2 = 0;  // the bonus game, or where a binding was started

    void body(auto& wire) { wire(eventType, loginPlatform, step, failedReason, value1, value2); }
};

// From the server: the player's login day, which goes on to the host.
struct MsgNotifyLoginDay : Message<MsgNotifyLoginDay, 1095> {
    int32_t loginDay = 0;

    void body(auto& wire) { wire(loginDay); }
};

// Nobody sends it.
struct MsgClientVersionInfo : Message<MsgClientVersionInfo, 1101> {
    int8_t infoKind = 0;
    int32_t versionValue = 0;

    void body(auto& wire) { wire(infoKind, versionValue); }
};

// Nobody sends it; MsgLoginBaseInfo says the same.
struct MsgFirstLoginPerDay : Message<MsgFirstLoginPerDay, 1159> {
    void body(auto&) {}
};

// From the server after the login.
struct MsgLoginBaseInfo : Message<MsgLoginBaseInfo, 1227> {
    int8_t firstLoginToday = 0;
    int8_t newPlayerFirstLogin = 0;

    void body(auto& wire) { wire(firstLoginToday, newPlayerFirstLogin); }
};

using LoginMessages = MessageList<MsgClientLoginToL, MsgGameServerLoginResp, MsgLoginServerValidate, MsgClientLoginToG,
                                  MsgUserLoginOtherPlace, MsgServerVersion, MsgNotifyFirstLogin, MsgAccountFreeze,
                                  MsgAccountBinded, MsgAccountBindRequest, MsgAccountBindResponse, MsgLog,
                                  MsgNotifyLoginDay, MsgClientVersionInfo, MsgFirstLoginPerDay, MsgLoginBaseInfo>;
