#pragma once

#include "net/Message.h"

// To the host: a newer version of the game must be installed.
struct MsgUpdateRequest : Message<MsgUpdateRequest, 10017> {
    std::string url;  // empty: the game's page in the store

    void body(auto& wire) { wire(url); }
};

// To the host: show a page or the store.
struct MsgShowView : Message<MsgShowView, 10023> {
    std::string url;

    void body(auto& wire) { wire(url); }
};

// To the host: show or hide its loading dialog.
struct MsgShowLoading : Message<MsgShowLoading, 10027> {
    int32_t mode = 0;  // 1 show, 2 hide

    void body(auto& wire) { wire(mode); }
};

// From the host: start over.
struct MsgResetGame : Message<MsgResetGame, 10032> {
    int32_t flags = 0;  // 1 disconnect, 2 restart the game

    void body(auto& wire) { wire(flags); }
};

// To the host: open an address outside the game.
struct MsgStartActivity : Message<MsgStartActivity, 10036> {
    std::string url;

    void body(auto& wire) { wire(url); }
};

// From the host: the player came through a link into the game.
struct MsgInGameNavigate : Message<MsgInGameNavigate, 10037> {
    int32_t code = 0;   // 100 coins in the shop, 101 a theme, 102 quick PvP, 103 the game's store page, 104 gems
    int32_t value = 0;  // the theme

    void body(auto& wire) { wire(code, value); }
};

// To the host's e-mail application.
struct MsgSendEmail : Message<MsgSendEmail, 10038> {
    std::string address;  // "mailto:..."
    std::string subject;
    std::string text;

    void body(auto& wire) { wire(address, subject, text); }
};

// The host has no e-mail application for a MsgSendEmail.
struct MsgNotEmailTool : Message<MsgNotEmailTool, 10039> {
    void body(auto&) {}
};

// To the host: is that application installed?
struct MsgGetTargetAppInfo : Message<MsgGetTargetAppInfo, 10040> {
    std::string appSign;
    int32_t requestType = 0;  // 1 the maker's promotion, 2 the studio's
    int32_t index = 0;        // in the studio's list

    void body(auto& wire) { wire(appSign, requestType, index); }
};

// The host answers MsgGetTargetAppInfo with its own values.
struct MsgGetTargetAppInfoResponse : Message<MsgGetTargetAppInfoResponse, 10041> {
    int32_t installed = 0;  // 1 yes
    int32_t requestType = 0;
    int32_t index = 0;

    void body(auto& wire) { wire(installed, requestType, index); }
};

// To the host: open another application.
struct MsgOpenTheApplication : Message<MsgOpenTheApplication, 10044> {
    std::string appSign;

    void body(auto& wire) { wire(appSign); }
};

// Nobody sends it.
struct MsgTerminateApp : Message<MsgTerminateApp, 10048> {
    void body(auto&) {}
};

// To the host when the player is back on the second day.
struct MsgDay2Retention : Message<MsgDay2Retention, 10049> {
    void body(auto&) {}
};

using HostMessages = MessageList<MsgUpdateRequest, MsgShowView, MsgShowLoading, MsgResetGame, MsgStartActivity,
                                 MsgInGameNavigate, MsgSendEmail, MsgNotEmailTool, MsgGetTargetAppInfo,
                                 MsgGetTargetAppInfoResponse, MsgOpenTheApplication, MsgTerminateApp, MsgDay2Retention>;
