/*
 * Takes the player from the start of the game into the lobby. It collects the device identifiers,
 * logs in to a platform, connects to the login server and, with what that hands out, to the game
 * server, then waits for role and theme list before it ends the loading screen. m_loginState
 * records how far this has come and tells onConnectionState which server a message is about, so it
 * must be set in order. Failures go through leaveConnection, then to a box, a new login or a
 * restart.
 */
#include "modules/lobby/login/HandlerLogin.h"

#include <arpa/inet.h>

#include <cstdlib>
#include <utility>

#include "app/ReelHarbor.h"
#include "messages/HostLoginMessages.h"
#include "messages/LoginMessages.h"
#include "modules/game_review/GameReviewInfo.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/loading/LoadingMgr.h"
#include "modules/lobby/account/HandlerRegister.h"
#include "modules/lobby/account/MsgBoxLoginPlatform.h"
#include "modules/lobby/account/MsgBoxTermsOfServices.h"
#include "modules/lobby/login/HandlerPlatformLogin.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mise/HandlerMise.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxError.h"
#include "modules/newTournaments/lobby/PanelTournmentsList.h"
#include "modules/role/HandlerFriends.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/Whereabouts.h"
#include "net/IMsgMgr.h"
#include "net/MsgConnectionState.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"
#include "utils/TimeUtil.h"

namespace {

void platformLog(int step) { HandlerMise::getInstance()->platformLog(step); }

void setBar(HandlerLogin::LOGIN_STATE state) {
    struct Milestone {
        HandlerLogin::LOGIN_STATE state;
        float percent;
        const char* text;
    };
    static constexpr Milestone MILESTONES[] = {
        {HandlerLogin::LS_PLATFORM_LOGIN, LoadingMgr::LOADING_PERCENT_START_PLATFORM_LOGIN, "login to platform..."},
        {HandlerLogin::LS_PLATFORM_LOGIN_SUCCESS, LoadingMgr::LOADING_PERCENT_END_PLATFORM_LOGIN,
         "login to platform success"},
        {HandlerLogin::LS_CONNECTING_LOGIN_SERVER, LoadingMgr::LOADING_PERCENT_START_LOGIN_SERVER_LOGIN,
         "connecting to login server..."},
        {HandlerLogin::LS_CONNECTED_TO_LOGIN_SERVER, LoadingMgr::LOADING_PERCENT_END_LOGIN_SERVER_LOGIN,
         "connected to login server, connecting to game server..."},
        {HandlerLogin::LS_CONNECTING_GAME_SERVER, LoadingMgr::LOADING_PERCENT_START_GAME_SERVER_LOGIN,
         "connecting to game server..."},
        {HandlerLogin::LS_CONNECTED_TO_GAME_SERVER, LoadingMgr::LOADING_PERCENT_END_GAME_SERVER_LOGIN,
         "connected to game server, receiving role info..."},
        {HandlerLogin::LS_RECEIVED_ROLE, LoadingMgr::LOADING_PERCENT_RECEIVED_USER_INFO,
         "role info received, receiving theme list..."},
        {HandlerLogin::LS_RECEIVED_THEME_LIST, LoadingMgr::LOADING_PERCENT_RECEIVED_THEME_INFO,
         "theme list received, entering the lobby"},
    };
    // States without a milestone, such as LS_IDLE, leave the bar where it stands.
    for (const Milestone& milestone : MILESTONES) {
        if (milestone.state == state) LoadingMgr::getInstance()->setLoadingPercent(milestone.percent, milestone.text);
    }
}

}  // namespace

HandlerLogin* HandlerLogin::getInstance() { return onlyOne<HandlerLogin>(); }

bool HandlerLogin::initialize() {
    subscribe(&HandlerLogin::onConnectionState);
    subscribe(&HandlerLogin::onGameServerLoginResp);
    subscribe(&HandlerLogin::onLoginServerValidate);
    subscribe(&HandlerLogin::onAccountBinded);
    subscribe(&HandlerLogin::onServerVersion);
    subscribe(&HandlerLogin::onCollectAdidEnd);
    return true;
}

bool HandlerLogin::reset() {
    m_needStartupBind = false;
    // Ends the wait for the identifiers, so an answer that still comes is dropped in
    // onCollectAdidEnd. m_refusals isn't touched: refusals before and after a reset add up.
    m_deviceInfo.end();
    m_serverIndex = 0;
    return true;
}

void HandlerLogin::setLoginState(LOGIN_STATE state) {
    // exchange keeps the former state for the log and stores the new one in one step. startLogin
    // writes m_loginState directly where neither log nor bar should change.
    m_lastLoginState = std::exchange(m_loginState, state);
    LogUtil::getInstance()->info("last login state %d, curr login state %d", m_lastLoginState, m_loginState);
    setBar(state);
}

// ---- the account ----

bool HandlerLogin::requestPlatformLogin(LOGIN_PLATFORM platform, bool clearCache) {
    // The wish is only noted here. The login itself starts in onCollectAdidEnd, when the host has
    // delivered the identifiers.
    m_requestedPlatform = platform;
    m_requestedFlag = clearCache;
    requestCollectDeviceInfo();
    return true;
}

void HandlerLogin::requestCollectDeviceInfo() {
    // The wait opens before the request goes out, so even an answer that comes at once finds it
    // open.
    m_deviceInfo.begin([this] { onDeviceInfoOverdue(); });
    MsgColletDeviceInfoRequest request;
    request.gameId = Config::get().GAME_ID;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}

void HandlerLogin::onCollectAdidEnd(const MsgCollectAdidEnd&) {
    // Read before the check below, so the host's values are fresh even if nobody waits for them
    // any more.
    ISystemUtil::getInstance()->updateJniValue();
    if (!m_deviceInfo.end()) return;  // the game that asked has ended
    // The platform asked for comes first, then the one of the last login, then guest, so
    // startLogin below gets a platform other than 0.
    LOGIN_PLATFORM platform = m_requestedPlatform;
    if (!platform) platform = HandlerRole::getInstance()->getLastLoginPlatform();
    if (!platform) platform = LOGIN_PLATFORM_GUEST;
    // Both events are registered before the login starts, so neither can be missed.
    // onThemeListUpdated takes them off again.
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INITIALIZED, this,
                                              &HandlerLogin::onRoleInfoInitialized);
    HandlerLobby::getInstance()->registerEvent(HandlerLobbyEvent::THEME_LIST_UPDATE, this,
                                               &HandlerLogin::onThemeListUpdated);
    setLoginState(LS_PLATFORM_LOGIN);
    platformLog(HandlerMise::LOG_PLATFORM_LOGIN_STARTED);
    // From here on a restart repeats this login, since restart reads m_loginPlatform and
    // m_loginFlag. The platform kept is the one chosen above, not the one asked for.
    m_loginPlatform = platform;
    m_loginFlag = m_requestedFlag;
    const uint32_t flags = m_loginFlag ? HandlerPlatformLogin::FORCE : 0U;
    HandlerPlatformLogin::getInstance()->startLogin(platform, this, &HandlerLogin::onPlatformLoginResponse, flags);
}

// A guest who logs in without the identifiers would be another one, so all that helps is to ask the host again.
void HandlerLogin::onDeviceInfoOverdue() {
    // onCollectAdidEnd hasn't run for this request, so the wish is copied here; otherwise the
    // restart offered by the box would use the platform and flag of an earlier login.
    m_loginPlatform = m_requestedPlatform;
    m_loginFlag = m_requestedFlag;
    onConnectFailed();
}

void HandlerLogin::onPlatformLoginResponse(HandlerPlatformLoginEvent& event) {
    // A player who cancels gets the choice of platforms again. No error is shown and no login
    // event is sent.
    if (event.result == HandlerPlatformLoginEvent::CANCELLED) return showLoginPlatformBox(LOGIN_PLATFORM_UNKNOWN);

    const bool isSuccess = event.result == HandlerPlatformLoginEvent::SUCCESS;
    HandlerLoginEvent login(isSuccess ? HandlerLoginEvent::PLATFORM_LOGIN_SUCCESS
                                      : HandlerLoginEvent::PLATFORM_LOGIN_FAILED);
    login.platform = event.platform;
    login.result = event.result;
    login.orvId = event.orvId;
    login.accessToken = event.accessToken;
    login.name = event.name;
    login.picUrl = event.picUrl;
    login.errorText = event.errorText;
    if (isSuccess) {
        GameSettingMgr::getInstance()->setInt64(GameSettingMgrEvent::SETTING_LAST_LOGIN_TIME,
                                                TimeUtil::secondsSinceEpoch());
        // The servers are entered first: the event with PLATFORM_LOGIN_SUCCESS goes out in there,
        // before the account is tied to the device.
        enterServers(login);
        bingToOrvByDeviceId(event.platform);
        return;
    }

    m_lastErrorText = event.errorText;
    setLoginState(LS_PLATFORM_LOGIN_FAILED);
    auto* box = MsgBoxError::getInstance();
    // For this platform the error text itself is translated and shown; for the others the box
    // gives the platform's name and the error code.
    if (event.platform == LOGIN_PLATFORM_ORV) {
        box->setupUi(locateGetTranslation("Retry?"), "", locateGetTranslation(event.errorText),
                     locateGetTranslation("Retry"));
    } else {
        box->setupUi(locateGetTranslation("Retry?"), formatTranslated("Error ID #%d", event.errorCode),
                     formatTranslated("Can not login to platform: %s\nError Code: %d",
                                      PlatformUtil::getPlatformName(event.platform), event.errorCode),
                     locateGetTranslation("Retry"));
    }
    box->show(this, &HandlerLogin::onPlatformLoginErrorBox);
    platformLog(HandlerMise::LOG_PLATFORM_LOGIN_FAILED);
    dispatchEvent(login);
}

void HandlerLogin::onPlatformLoginErrorBox(MsgBoxEvent& event) {
    // OK starts the whole game over with the same platform and flag. Any other button leads to the
    // choice of platforms.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_OK) return restart();
    showLoginPlatformBox(LOGIN_PLATFORM_UNKNOWN);
}

void HandlerLogin::requestOrvRegister() {
    HandlerRegister::getInstance()->startRegister(LOGIN_PLATFORM_ORV, this, &HandlerLogin::onOrvRegisterResponse);
}

void HandlerLogin::onOrvRegisterResponse(HandlerRegisterEvent& event) {
    constexpr int SUCCESS = 1;
    constexpr int CANCELLED = 2;
    if (event.result == CANCELLED) return showLoginPlatformBox(LOGIN_PLATFORM_UNKNOWN);

    HandlerLoginEvent login(event.result == SUCCESS ? HandlerLoginEvent::PLATFORM_LOGIN_SUCCESS
                                                    : HandlerLoginEvent::PLATFORM_LOGIN_FAILED);
    login.platform = event.platform;
    login.result = event.result;
    login.orvId = event.orvId;
    login.accessToken = event.accessToken;
    login.name = event.name;
    login.errorText = event.errorText;
    if (event.result == SUCCESS) {
        // A registration comes here without the steps of a platform login, so it moves the bar and
        // opens the loading screen itself. endLoading closes the same scene and panel later on.
        LoadingMgr::getInstance()->setLoadingPercent(LoadingMgr::LOADING_PERCENT_START_LOGIN_SERVER_LOGIN,
                                                     "start connecting to game server...");
        LoadingMgr::getInstance()->startLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_START);
        return enterServers(login);
    }

    m_lastErrorText = event.errorText;
    setLoginState(LS_PLATFORM_LOGIN_FAILED);
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation(event.errorText), locateGetTranslation("Retry?"), MsgBoxCommon::FLAG_OK_CLOSE,
                 MsgBoxCommon::STR_YES, locateGetTranslation("Retry"));
    box->show(this, &HandlerLogin::onRegisterErrorBox);
    platformLog(HandlerMise::LOG_PLATFORM_LOGIN_FAILED);
    dispatchEvent(login);
}

void HandlerLogin::onRegisterErrorBox(MsgBoxEvent& event) {
    // Retry repeats only the registration, while onPlatformLoginErrorBox restarts the game.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_OK) return requestOrvRegister();
    showLoginPlatformBox(LOGIN_PLATFORM_UNKNOWN);
}

// ---- the servers ----

void HandlerLogin::enterServers(const HandlerLoginEvent& login) {
    platformLog(HandlerMise::LOG_PLATFORM_LOGIN_SUCCEEDED);
    setLoginState(LS_PLATFORM_LOGIN_SUCCESS);
    // Listeners get a copy, so the account and token used for the connection below stay as they
    // came.
    HandlerLoginEvent event = login;
    dispatchEvent(event);
    // Must come before startLogin, which refuses any state beyond LS_CONNECTED_TO_LOGIN_SERVER.
    setLoginState(LS_CONNECTING_LOGIN_SERVER);
    // Each new login begins at the head of the server list, even if an earlier one had moved on to
    // a later entry.
    resetLoginServerAddrIndex();
    startLogin(getCurrServerInfo().host, getCurrServerInfo().port, login.orvId, login.accessToken);
}

bool HandlerLogin::startLogin(const std::string& host, uint16_t port, int64_t orvId, const std::string& accessToken) {
    // Relies on the order of the LOGIN_STATE values: once the game server's turn has come, a new
    // login must first go back through leaveConnection or an earlier state.
    if (m_loginState > LS_CONNECTED_TO_LOGIN_SERVER) return false;
    m_loginState = LS_IDLE;
    // Kept for later steps: onLoginedToLoginServer sends both, and onConnectionState needs them to
    // try the next server.
    m_orvId = orvId;
    m_accessToken = accessToken;
    LogUtil::getInstance()->info("start login host=%s port=%d account=%lld", host.c_str(), port,
                                 static_cast<long long>(orvId));
    GameReviewInfo::getInstance()->gameReviewInfoLS(host, port, orvId);
    platformLog(HandlerMise::LOG_LOGIN_SERVER_STARTED);
    // A connection that can't even be started counts as failed at once. One that fails later is
    // reported to onConnectionState, which may still go on to the next server.
    if (IMsgMgr::getInstance()->connectToServer(host.c_str(), port)) return true;
    platformLog(HandlerMise::LOG_LOGIN_SERVER_FAILED);
    onConnectFailed();
    return false;
}

void HandlerLogin::onConnectionState(const MsgConnectionState& message) {
    // Read once before the switch, because CS_CONNECTED changes the state and still has to know
    // afterwards which server it was.
    const bool isGameServer = m_loginState == LS_CONNECTING_GAME_SERVER;
    switch (message.getState()) {
        case MsgConnectionState::CS_CONNECTING:
            // A connection that begins while the login server is connected can only be the one to
            // the game server that onLoginServerValidate asked for. From any other state it
            // belongs to the login server.
            setLoginState(m_loginState == LS_CONNECTED_TO_LOGIN_SERVER ? LS_CONNECTING_GAME_SERVER
                                                                       : LS_CONNECTING_LOGIN_SERVER);
            break;
        case MsgConnectionState::CS_CONNECTED:
            // The state moves on before the login message is sent, so an answer to that message
            // meets the new state.
            setLoginState(isGameServer ? LS_CONNECTED_TO_GAME_SERVER : LS_CONNECTED_TO_LOGIN_SERVER);
            platformLog(isGameServer ? HandlerMise::LOG_GAME_SERVER_CONNECTED
                                     : HandlerMise::LOG_LOGIN_SERVER_CONNECTED);
            isGameServer ? onLoginedToGameServer() : onLoginedToLoginServer();
            break;
        case MsgConnectionState::CS_CONNECT_FAILED:
            platformLog(isGameServer ? HandlerMise::LOG_GAME_SERVER_FAILED : HandlerMise::LOG_LOGIN_SERVER_FAILED);
            // Only login servers have substitutes. With three in the list, the first two failures
            // lead to the next entry and the third to the error box; a failing game server leads
            // there at once.
            if (isGameServer || !nextLoginServerAddrIndex()) {
                onConnectFailed();
            } else {
                setLoginState(LS_CONNECTING_LOGIN_SERVER);
                // startLogin assigns its argument to m_accessToken, so it gets a copy rather than
                // a reference to that same member.
                startLogin(getCurrServerInfo().host, getCurrServerInfo().port, m_orvId, std::string(m_accessToken));
            }
            break;
        case MsgConnectionState::CS_CONNECTION_LOST:
        case MsgConnectionState::CS_FORCED_CLOSE:
            onConnectionBreak(message.getState() == MsgConnectionState::CS_FORCED_CLOSE);
            break;
        default:
            break;
    }
    raiseConnectionStatus();
}

void HandlerLogin::raiseConnectionStatus() {
    dispatchEvent(HandlerLoginEvent(HandlerLoginEvent::CONNECTION_STATUS_UPDATE));
}

void HandlerLogin::onLoginedToLoginServer() {
    // Stored as soon as the connection stands, before the server has checked the account. The
    // Facebook login compares this id with the one it bound to decide whether its kept session
    // still fits.
    GameSettingMgr::getInstance()->setInt64(GameSettingMgrEvent::SETTING_LAST_LOGIN_ORV_ID, m_orvId);
    LogUtil::getInstance()->info("login to login server, account=%lld", static_cast<long long>(m_orvId));
    MsgClientLoginToL login;
    login.orvId = m_orvId;
    login.orvKey = m_accessToken;
    IMsgMgr::getInstance()->sendMessage(&login);
}

void HandlerLogin::onLoginServerValidate(const MsgLoginServerValidate& message) {
    const auto port = static_cast<uint16_t>(message.serverPort);
    // The text and the user id are the ticket for the game server; onLoginedToGameServer hands
    // both over once that connection stands.
    m_checkoutText = message.checkoutText;
    m_userId = message.userId;
    platformLog(HandlerMise::LOG_LOGIN_VALIDATED);
    GameReviewInfo::getInstance()->gameReviewInfoGS(message.serverIp, port);
    // The state is still LS_CONNECTED_TO_LOGIN_SERVER here, and that is how onConnectionState
    // recognises the next connection as the game server's.
    if (IMsgMgr::getInstance()->connectToServer(message.serverIp.c_str(), port)) return;
    platformLog(HandlerMise::LOG_GAME_SERVER_FAILED);
    onConnectFailed();
}

void HandlerLogin::onLoginedToGameServer() {
    auto* system = ISystemUtil::getInstance();
    const std::string version = system->getVersionName();
    MsgClientLoginToG login;
    login.gameId = std::atoi(Config::get().GAME_ID.c_str());
    login.userId = m_userId;
    login.checkoutText = m_checkoutText;
    login.roleName = HandlerRole::getInstance()->getName();
    login.devicePlatform = static_cast<int8_t>(system->getDevicePlatform());
    // Folds the version into one number: parts 2, 3 and 45 give 2000 + 300 + 45 = 2345.
    login.clientVersion = StringUtil::getVersionPart(version, 0) * 1000 + StringUtil::getVersionPart(version, 1) * 100 +
                          StringUtil::getVersionPart(version, 2);
    LogUtil::getInstance()->info("login to game server, user=%lld", static_cast<long long>(m_userId));
    IMsgMgr::getInstance()->sendMessage(&login);
    MsgConnectTapjoy offers;
    // The host learns the user id only now, as the login server has to hand it out first.
    offers.userId = m_userId;
    system->sendLocalMessage(&offers);
}

void HandlerLogin::onGameServerLoginResp(const MsgGameServerLoginResp& message) {
    enum { REFUSED_FIRST = 1, REFUSED_LAST = 5, ACCOUNT_CHECK_FAILED = 6, ACCOUNT_CHECK_TIMED_OUT = 7 };
    constexpr int MOST_REFUSALS = 3;
    const int result = message.result;
    // Only 1 to 7 are handled. Other results, 0 among them, leave the login to go on.
    if (result < REFUSED_FIRST || result > ACCOUNT_CHECK_TIMED_OUT) return;
    LogUtil::getInstance()->error("the game server refuses the login: %d", result);
    if (result <= REFUSED_LAST) {
        // The unanswered heartbeat starts the game over later on, when the server may think better of it.
        IMsgMgr::getInstance()->disconnect();
        return;
    }

    LogUtil::getInstance()->debug(
        "LOGIN_LOG:HandlerLogin::onGameServerLoginResp orv verify %s retry login, login platform is %d",
        result == ACCOUNT_CHECK_FAILED ? "failed" : "timeout", static_cast<int>(m_loginPlatform));
    // The old connection has to be gone before a new login starts, and its heartbeat with it.
    leaveConnection(LS_IDLE);
    // Only a failed check throws the platform session away. After a timeout the session may still
    // be good, so it stays.
    if (result == ACCOUNT_CHECK_FAILED) HandlerPlatformLogin::getInstance()->clearLoginSession();
    // The first three refusals each lead to a fresh login. The fourth shows the connection box
    // instead and sets the count back to 0, so that a retry from there has three more.
    if (++m_refusals > MOST_REFUSALS) {
        m_refusals = 0;
        return onConnectFailed();
    }
    // A check that ends late finds the player in the lobby or in a room, which would go on beside the new login.
    if (Whereabouts::getInstance()->hasRole()) return ReelHarbor::restartGame(m_loginPlatform, true);
    // The flag is true so that the login is made afresh; the kept one has just been turned down.
    requestPlatformLogin(m_loginPlatform, true);
}

void HandlerLogin::onServerVersion(const MsgServerVersion& message) {
    LogUtil::getInstance()->info("server version %d", message.serverVersion);
}

// The player goes on with the account that was bound, or ends. Until he chooses nothing may start the game over.
void HandlerLogin::onAccountBinded(const MsgAccountBinded& message) {
    // Closed before the box opens, so that no lost heartbeat can restart the game while the player
    // chooses.
    leaveConnection(LS_IDLE);
    LogUtil::getInstance()->info("LOGIN_LOG: Account Binded, platformId=%d", message.platformId);
    showLoginPlatformBox(static_cast<LOGIN_PLATFORM>(message.platformId));
}

// ---- role, themes, lobby ----

void HandlerLogin::onRoleInfoInitialized() {
    m_loginFlag = false;  // the fresh login was made; a restart goes on with it
    // The theme list is still to come, so the loading screen stays up until onThemeListUpdated.
    setLoginState(LS_RECEIVED_ROLE);
    HandlerFriends::getInstance()->requestPlatformFriendList(HandlerRole::getInstance()->getLastLoginPlatform());
}

void HandlerLogin::onThemeListUpdated() {
    // This way into the lobby is taken once per login. Without these two lines a later change of
    // the theme list would run it again in the middle of the game.
    HandlerRole::getInstance()->unregisterEvent(this);
    HandlerLobby::getInstance()->unregisterEvent(this);
    setLoginState(LS_RECEIVED_THEME_LIST);
    // Only a guest can still be bound, so the platform that the host names at the start counts for
    // nobody else.
    if (HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_GUEST &&
        ISystemUtil::getInstance()->getStartupBindPlatform() != LOGIN_PLATFORM_UNKNOWN) {
        m_needStartupBind = true;
    }
    // A true setting skips the box, whatever its name suggests; false shows the terms, and the
    // loading screen then ends when the box is answered.
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_TERMS_OF_SERVICES)) {
        return endLoading();
    }
    MsgBoxTermsOfServices::getInstance()->show(this, &HandlerLogin::onTermsBox);
}

// The button isn't looked at: each answer of the box lets the player into the lobby.
void HandlerLogin::onTermsBox(MsgBoxEvent&) { endLoading(); }

void HandlerLogin::endLoading() {
    // Scene and panel must be the pair that startLoading was given, as in onOrvRegisterResponse.
    LoadingMgr::getInstance()->endLoading(SceneMgr::SCENE_LOBBY, SceneLoading::LOADING_PANEL_START);
    HandlerMise::getInstance()->day2Retention();
}

// ---- what goes wrong ----

void HandlerLogin::restart() { ReelHarbor::restartGame(m_loginPlatform, m_loginFlag); }

// The heartbeat ends with it, or it would start the game over under the next box. So does the host's loading dialog,
// which would stay above that box: the answer that it stands for doesn't come any more. The list of tournaments lies
// above all boxes.
void HandlerLogin::leaveConnection(LOGIN_STATE state) {
    // The state is set before the disconnect and the status event, so whoever reacts to either
    // finds the new one.
    setLoginState(state);
    IMsgMgr::getInstance()->disconnect();
    HandlerMise::getInstance()->showLoading(false);
    PanelTournmentsList::getInstance()->close();
    raiseConnectionStatus();
}

void HandlerLogin::onConnectionBreak(bool forced) {
    leaveConnection(LS_IDLE);
    // A lost connection waits for the player to press a button. A forced close restarts without
    // asking, with the platform and flag of the last login.
    if (!forced) return showConnectionFailedBox();
    LogUtil::getInstance()->info("force break: auto reconnect");
    restart();
}

void HandlerLogin::onConnectFailed() {
    // Unlike a break, this leaves LS_CONNECT_FAILED behind, so the state tells the two apart while
    // the same box is shown.
    leaveConnection(LS_CONNECT_FAILED);
    showConnectionFailedBox();
}

void HandlerLogin::showConnectionFailedBox() {
    LogUtil::getInstance()->error("Can not access the internet\nError No:%d\nClick [ Refresh ] button to reconnect",
                                  IMsgMgr::getInstance()->getLastError());
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(locateGetTranslation("Reels Harbor has been updated. Refresh now to keep playing!"),
                 locateGetTranslation("Game Updated"), MsgBoxCommon::FLAG_OK_CLOSE, MsgBoxCommon::STR_YES,
                 locateGetTranslation("OK"));
    box->show(this, &HandlerLogin::onConnectionFailedBox);
}

void HandlerLogin::onConnectionFailedBox(MsgBoxEvent& event) {
    // OK restarts with the last platform and flag; every other answer ends the game, as there is
    // no connection to go on with.
    event.getButtonType() == MsgBoxEvent::BUTTON_OK ? restart() : ReelHarbor::endGame();
}

void HandlerLogin::showLoginPlatformBox(LOGIN_PLATFORM platform) {
    auto* box = MsgBoxLoginPlatform::getInstance();
    // Most callers give LOGIN_PLATFORM_UNKNOWN; onAccountBinded passes the platform that the
    // account was bound to.
    box->setupUi(MsgBoxLoginPlatform::MODE_LOGIN, platform);
    box->show(this, &HandlerLogin::onLoginPlatformBox);
}

void HandlerLogin::onLoginPlatformBox(MsgBoxEvent& event) {
    // Only closing the box is handled here, and it ends the game, because nobody is logged in at
    // this point.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_CLOSE) ReelHarbor::endGame();
}

// ---- the list of login servers ----

void HandlerLogin::clearServerList() { m_servers.clear(); }

bool HandlerLogin::addServerInfo(bool isOpen, const std::string& hostAndPort) {
    std::vector<std::string> parts;
    StringUtil::splitString(parts, hostAndPort, ":");
    in_addr address{};
    // Takes exactly a numeric IPv4 address and a port with one colon between them. Host names fail
    // in inet_pton, and a rejected entry leaves the list unchanged.
    if (parts.size() != 2 || inet_pton(AF_INET, parts[0].c_str(), &address) != 1) return false;
    const int port = std::atoi(parts[1].c_str());
    // Checked as an int before it is narrowed to 16 bits: 65535 passes, while 65536 would turn
    // into 0 and is refused. Text that isn't a number gives 0 and is refused too.
    if (port <= 0 || port > 0xffff) return false;
    m_servers.push_back({isOpen, parts[0], static_cast<uint16_t>(port)});
    return true;
}

void HandlerLogin::randomServerList() {
    // Shuffles in place, each entry changing places with one at or before it: with three servers,
    // i = 1 picks from 0 to 1 and i = 2 from 0 to 2. The + 1 lets an entry stay where it is. Lists
    // of none or one are left alone.
    for (size_t i = 1; i < m_servers.size(); ++i) std::swap(m_servers[i], m_servers[lrand48() % (i + 1)]);
    for (auto& server : m_servers) LogUtil::getInstance()->info("server list: %s", server.host.c_str());
}

const HandlerLogin::SERVER_INFO_tag& HandlerLogin::getCurrServerInfo() const {
    static const SERVER_INFO_tag none;
    // An empty list yields a blank entry instead of reading past the end. The reference points
    // into m_servers, so it holds only until the list is changed.
    return m_serverIndex < m_servers.size() ? m_servers[m_serverIndex] : none;
}

bool HandlerLogin::nextLoginServerAddrIndex() {
    // Adding on the left avoids size() - 1, which would wrap round to a huge number for an empty
    // list. The index stops at the last entry and doesn't start over: with three servers it goes
    // 0, 1, 2, then false.
    if (m_serverIndex + 1 >= m_servers.size()) return false;
    ++m_serverIndex;
    return true;
}

void HandlerLogin::resetLoginServerAddrIndex() { m_serverIndex = 0; }
