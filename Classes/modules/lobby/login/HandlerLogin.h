#pragma once

#include <map>
#include <vector>

#include "modules/mise/HostRequest.h"
#include "net/IMsgHandler.h"
#include "utils/PlatformUtil.h"

struct HandlerLoginEvent : IEvent {
    using IEvent::IEvent;
    inline static const std::string CONNECTION_STATUS_UPDATE = "CONNECTION_STATUS_UPDATE";  // without data
    inline static const std::string PLATFORM_LOGIN_SUCCESS = "PLATFORM_LOGIN_SUCCESS";
    inline static const std::string PLATFORM_LOGIN_FAILED = "PLATFORM_LOGIN_FAILED";

    LOGIN_PLATFORM platform = LOGIN_PLATFORM_UNKNOWN;
    int result = 0;  // HandlerPlatformLoginEvent::RESULT
    int64_t orvId = 0;
    std::string accessToken;
    std::string name;
    std::string picUrl;
    std::string errorText;
};

class LoadDataEvent;
class MsgBoxEvent;
struct HandlerPlatformLoginEvent;
struct HandlerRegisterEvent;
struct MsgAccountBinded;
struct MsgCollectAdidEnd;
struct MsgConnectionState;
struct MsgGameServerLoginResp;
struct MsgLoginServerValidate;
struct MsgServerVersion;

// Takes the player from the loading screen to the lobby (device identifiers, platform login, login server, game server,
// role, theme list), and answers for the connection while he plays.
class HandlerLogin : public IMsgHandler {
  public:
    enum LOGIN_STATE {
        LS_IDLE = 0,  // or the connection is lost
        LS_CONNECT_FAILED = 1,
        LS_PLATFORM_LOGIN = 3,
        LS_PLATFORM_LOGIN_SUCCESS = 4,
        LS_PLATFORM_LOGIN_FAILED = 5,
        LS_CONNECTING_LOGIN_SERVER = 6,
        LS_CONNECTED_TO_LOGIN_SERVER = 7,
        LS_CONNECTING_GAME_SERVER = 8,
        LS_CONNECTED_TO_GAME_SERVER = 9,  // the heartbeat runs
        LS_RECEIVED_ROLE = 11,
        LS_RECEIVED_THEME_LIST = 13,
    };
    struct SERVER_INFO_tag {
        bool isOpen = false;
        std::string host = "0.0.0.0";
        uint16_t port = 0;
    };

    static HandlerLogin* getInstance();
    bool initialize() override;
    void terminate() override {}
    bool reset() override;

    // The platform login begins when the host has collected the device's identifiers. With clearCache a login that was
    // kept doesn't count.
    bool requestPlatformLogin(LOGIN_PLATFORM platform, bool clearCache);
    void requestCollectDeviceInfo();
    void requestOrvRegister();
    bool startLogin(const std::string& host, uint16_t port, int64_t orvId, const std::string& accessToken);
    // The connection is of no more use. Forced: it was found dead and closed from here.
    void onConnectionBreak(bool forced);
    // For a box that the player has to read: nothing covers it, and nothing starts the game over beneath it.
    void leaveConnection(LOGIN_STATE state);

    void clearServerList();
    bool addServerInfo(bool isOpen, const std::string& hostAndPort);
    void randomServerList();
    const SERVER_INFO_tag& getCurrServerInfo() const;
    bool nextLoginServerAddrIndex();
    void resetLoginServerAddrIndex();

    LOGIN_STATE getLoginState() const { return m_loginState; }
    void setLoginState(LOGIN_STATE state);
    LOGIN_STATE getLastLoginState() const { return m_lastLoginState; }
    LOGIN_PLATFORM getLastRequestPlatform() const { return m_loginPlatform; }
    // The player's account has gone to this one: the next restart logs in there.
    void setLoginPlatform(LOGIN_PLATFORM platform) { m_loginPlatform = platform; }
    bool isGustPlatform() const { return m_loginPlatform == LOGIN_PLATFORM_GUEST; }
    bool needtarupBind() const { return m_needStartupBind; }
    void setNeedStartupBind(bool need) { m_needStartupBind = need; }

  private:
    // An identifier of the device that is to find the account again.
    struct BINGD_DEVICE_INFO_tag {
        std::string deviceId;
        bool isPending = true;
    };

    void onCollectAdidEnd(const MsgCollectAdidEnd& message);
    void onDeviceInfoOverdue();
    void onPlatformLoginResponse(HandlerPlatformLoginEvent& event);
    void onPlatformLoginErrorBox(MsgBoxEvent& event);
    void onOrvRegisterResponse(HandlerRegisterEvent& event);
    void onRegisterErrorBox(MsgBoxEvent& event);
    void enterServers(const HandlerLoginEvent& login);

    void onConnectionState(const MsgConnectionState& message);
    void onConnectFailed();
    void onLoginedToLoginServer();
    void onLoginServerValidate(const MsgLoginServerValidate& message);
    void onLoginedToGameServer();
    void onGameServerLoginResp(const MsgGameServerLoginResp& message);
    void onServerVersion(const MsgServerVersion& message);
    void onAccountBinded(const MsgAccountBinded& message);
    void raiseConnectionStatus();

    void onRoleInfoInitialized();
    void onThemeListUpdated();
    void onTermsBox(MsgBoxEvent& event);
    void endLoading();

    void restart();
    void showConnectionFailedBox();
    void onConnectionFailedBox(MsgBoxEvent& event);
    void showLoginPlatformBox(LOGIN_PLATFORM platform);
    void onLoginPlatformBox(MsgBoxEvent& event);

    void bingToOrvByDeviceId(LOGIN_PLATFORM platform);
    void startBindToOrvByDeviceId();
    void onBindOrvByDeviceIdResult(LoadDataEvent& event);

    LOGIN_PLATFORM m_requestedPlatform = LOGIN_PLATFORM_UNKNOWN;
    bool m_requestedFlag = false;
    LOGIN_PLATFORM m_loginPlatform = LOGIN_PLATFORM_UNKNOWN;
    bool m_loginFlag = false;
    LOGIN_STATE m_loginState = LS_IDLE;
    LOGIN_STATE m_lastLoginState = LS_IDLE;
    int64_t m_orvId = 0;
    std::string m_accessToken;
    int64_t m_userId = 0;
    std::string m_checkoutText;
    std::string m_lastErrorText;
    int m_refusals = 0;  // of the account, since the player was last asked; some come after the lobby has opened
    bool m_needStartupBind = false;
    HostRequest m_deviceInfo;
    std::vector<SERVER_INFO_tag> m_servers;
    size_t m_serverIndex = 0;
    std::map<int, BINGD_DEVICE_INFO_tag> m_deviceBinds;  // by the setting that remembers the identifier
    int m_bindingSetting = 0;
};
