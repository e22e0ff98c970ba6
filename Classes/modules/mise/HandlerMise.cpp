/*
 * Takes in server messages on charges, gifts, unlocks, rewards and the special bonus, keeps what
 * they tell and passes it on as events, boxes, notifications or messages to the host. initialize()
 * subscribes the handlers, and raise() tells listeners of changes after the fields have been set.
 * The special bonus runs on a timer of one second, whose text goes to the listeners and to its
 * box. The code also sends logs to the web and to the server, reads advertisements and the offer
 * state, and opens pages through the host.
 */
#include "modules/mise/HandlerMise.h"

#include <algorithm>
#include <ctime>
#include <set>

#include "app/ReelHarbor.h"
#include "engine/base/Clock.h"
#include "engine/files/Xml.h"
#include "loader/LoaderMgr.h"
#include "messages/HostBillingMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "messages/LoginMessages.h"
#include "messages/NoticeMessages.h"
#include "modules/game_events/PosterDates.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/lobby/account/MsgBoxAccountFreeze.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/lobby/PanelLobby.h"
#include "modules/mall/HandlerRecharge.h"
#include "modules/mall/PanelMall.h"
#include "modules/mise/HandlerDiagnosis.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/NotificationMgr.h"
#include "modules/msg_box/offers/MsgBoxSpecialBonus.h"
#include "modules/msg_box/promotions/MsgBoxAds.h"
#include "modules/role/HandlerRole.h"
#include "modules/star/HandlerStar.h"
#include "modules/system_notice/PanelSystemNotice.h"
#include "net/IMsgMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/CoinsUtil.h"
#include "utils/Json.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"

namespace {

using E = HandlerMiseEvent;

constexpr int MAX_ATTEMPTS = 5;
constexpr const char* OFFER_CONTROLLER = "offer_state.xml";
constexpr int DEVICE_PLATFORM_WITH_OWN_STORE = 5;
constexpr int64_t SECONDS_OF_DAY = 86400;

template <class Msg>
void tellHost(Msg&& message) {
    // Takes named messages and temporaries alike. The host gets a pointer, and a temporary is gone
    // once the calling statement ends.
    ISystemUtil::getInstance()->sendLocalMessage(&message);
}

void openPage(const std::string& url) {
    MsgStartActivity message;
    message.url = url;
    tellHost(message);
}

std::string getStorePage() {
    constexpr const char* LIKE_REELS_HARBOR_URL = "market://details?id=%s";
    return formatText(LIKE_REELS_HARBOR_URL, ISystemUtil::getInstance()->getPackageName());
}

void showNotice(const std::string& text, const std::string& title) {
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(text, title, MsgBoxCommon::FLAG_OK);
    box->show();
}

// Compares dates in the device's time zone, not a span of time: 23:59 and 00:01 two minutes later
// are different days. The year is compared too, as the day of the year repeats.
bool isSameLocalDay(int64_t first, int64_t second) {
    const auto toLocal = [](int64_t seconds) {
        const auto time = static_cast<time_t>(seconds);
        std::tm local{};
        localtime_r(&time, &local);
        return local;
    };
    const std::tm a = toLocal(first), b = toLocal(second);
    return a.tm_year == b.tm_year && a.tm_yday == b.tm_yday;
}

std::string encode(const std::string& text) { return StringUtil::encodeUrlString(text); }

}  // namespace

HandlerMise* HandlerMise::getInstance() { return onlyOne<HandlerMise>(); }

HandlerMise::~HandlerMise() = default;

bool HandlerMise::initialize() {
    subscribe(&HandlerMise::onAccountFreeze);
    subscribe(&HandlerMise::onChargeNotify);
    subscribe(&HandlerMise::onSystemNotice);
    subscribe(&HandlerMise::onMsgChargeGiftInit);
    subscribe(&HandlerMise::onMsgChargeGiftAck);
    subscribe(&HandlerMise::onMsgUnlockInfo);
    subscribe(&HandlerMise::onMsgNotifyFirstLogin);
    subscribe(&HandlerMise::onMsgLoginDay);
    subscribe(&HandlerMise::onMsgNotifyPushRewardInfo);
    subscribe(&HandlerMise::onMsgChargePromotion);
    subscribe(&HandlerMise::onMsgGiveReward);
    subscribe(&HandlerMise::onMsgLoginBaseInfo);
    subscribe(&HandlerMise::onMsgResetGame);
    subscribe(&HandlerMise::onMsgIngameNavigate);
    subscribe(&HandlerMise::onMsgNotEmailTool);
    HandlerRecharge::getInstance()->registerEvent(HandlerRechargeEvent::SPECIAL_BONUS_ORDER_INFO, this,
                                                  &HandlerMise::onSpecialBonusOrderInfo);
    HandlerStar::getInstance()->registerEvent(HandlerStarEvent::STAR_EXP_UPDATE, this, &HandlerMise::onStarExpUpdate);
    // The start time in seconds serves as session id. reset() leaves it, so the logs before and
    // after a new login share it.
    m_sessionId = std::to_string(engine::Clock::nowSeconds());
    return true;
}

bool HandlerMise::reset() {
    m_unreadCoins = m_unreadGems = 0;
    m_gifts.clear();
    m_unlockStates.clear();
    m_specialBonus = {};
    m_specialBonusState = false;
    m_isFirstLogin = m_adsShown = m_isFirstLoginPerDay = m_isNewPlayerFirstLogin = false;
    m_guestFirstThemeState = true;
    stopSpecialBonusTimer();
    // Raised last, so that listeners find the state already cleared.
    raise(E::RESET_GAME);
    return true;
}

void HandlerMise::raise(const std::string& eventId, const std::string& text) {
    dispatchEvent(HandlerMiseEvent(eventId, text));
}

// ---- logging ----

void HandlerMise::platformLog(int step) {
    // These steps are logged to a second address as well, before the one that gets every step.
    static const std::set<int> problems = {LOG_CONFIG_FAILED,     LOG_MAINTENANCE,           LOG_UPDATE_OFFERED,
                                           LOG_UPDATE_FORCED,     LOG_POP_UP_FAILED,         LOG_PATCH_LIST_FAILED,
                                           LOG_PACKAGE_FAILED,    LOG_PLATFORM_LOGIN_FAILED, LOG_LOGIN_SERVER_FAILED,
                                           LOG_GAME_SERVER_FAILED};
    const auto& config = Config::get();
    const auto send = [&](const std::string& format, int priority) {
        // The values have to follow the placeholders of the second string in order and type. The
        // configured id and the device id are encoded for the address; the session id is digits
        // and needs none of it.
        const std::string url = formatLoaded(
            format, "?game_id=%s&cookie_id=%s&session_id=%s&newbie=0&step=%d&account=%lld&client_type=android",
            encode(config.GAME_ID), encode(ISystemUtil::getInstance()->getDeviceId()), m_sessionId, step,
            HandlerRole::getInstance()->getOrvId());
        LoaderMgr::getInstance()->loadData(url, url, LoadHandler(), priority, MAX_ATTEMPTS);
    };
    if (problems.count(step)) send(config.PLATFORM_LOG_FORMAT, 0);
    send(config.PLATFORM_LOG_FORMAT2, 1);
}

void HandlerMise::serverLog(int32_t eventType, int32_t value, int32_t failedReason, int32_t a, int32_t b) {
    MsgLog message;
    // Narrowed to 8 bits, like both values below: 300 becomes 44. A negative step wraps as well,
    // -1 becoming 4294967295.
    message.eventType = static_cast<uint8_t>(eventType);
    message.loginPlatform = HandlerRole::getInstance()->getLastLoginPlatform();
    message.step = static_cast<uint32_t>(value);
    message.failedReason = failedReason;
    message.value1 = static_cast<uint8_t>(a);
    message.value2 = static_cast<uint8_t>(b);
    IMsgMgr::getInstance()->sendMessage(&message);
}

// ---- from the server ----

void HandlerMise::onAccountFreeze(const MsgAccountFreeze& /*message*/) {
    // The connection is left before the box shows, and the answer to the box ends the game.
    HandlerLogin::getInstance()->leaveConnection(HandlerLogin::LS_IDLE);
    auto* box = MsgBoxAccountFreeze::getInstance();
    box->setupUi(HandlerRole::getInstance()->getOrvId());
    box->show(this, &HandlerMise::onAccountFreezeBox);
}

void HandlerMise::onAccountFreezeBox(MsgBoxEvent& /*event*/) { ReelHarbor::endGame(); }

// What he hasn't read of yet is told with it, in one sum.
void HandlerMise::onChargeNotify(const MsgChargeNotify& message) {
    constexpr int PURCHASE = 57;
    HandlerFreeSpinControl::getInstance()->creditOtherCoins(message.coins);
    // The sums grow until the box is answered: 100 coins still unread and a new notice of 50 coins
    // and 5 gems show as 150 coins and 5 gems. At the limit they stay there instead of
    // overflowing.
    m_unreadCoins = saturatedSum(m_unreadCoins, message.coins);
    m_unreadGems = saturatedSum(m_unreadGems, message.gems);
    const std::string coins = CoinsUtil::formatMoney(m_unreadCoins);
    const std::string gems = CoinsUtil::formatMoney(m_unreadGems, 0);
    std::string text, title = "Purchase Coins";
    // Without gems the text speaks of coins alone, whatever their number; the title for gems is
    // used when there are no coins.
    if (m_unreadGems == 0) {
        text = formatTranslated("You received %s Coins for your account.", coins);
    } else if (m_unreadCoins != 0) {
        text = formatTranslated("You received %s Coins and %s Gems for your account.", coins, gems);
    } else {
        text = formatTranslated("You received %s Gems for your account.", gems);
        title = "Purchase Gems";
    }
    auto* box = MsgBoxCommon::getInstance();
    // The title chosen above counts for a purchase only; any other charge is headed as a notice.
    box->setupUi(text, locateGetTranslation(message.chargeType == PURCHASE ? title : "Notice"), MsgBoxCommon::FLAG_OK);
    box->show(this, &HandlerMise::onChargeRead);
}

void HandlerMise::onChargeRead(MsgBoxEvent& /*event*/) { m_unreadCoins = m_unreadGems = 0; }

void HandlerMise::onSystemNotice(const MsgNotice& message) {
    if (!message.text.empty()) PanelSystemNotice::getInstance()->addSystemNotice(message.text, 1);
}

void HandlerMise::onMsgChargeGiftInit(const MsgChargeGiftInit& message) {
    m_giftState = message.giftState;
    m_gifts = message.awards;
    raise(E::CHARGE_GIFT_INIT);
}

void HandlerMise::onMsgChargeGiftAck(const MsgChargeGiftAck& message) {
    if (message.result != 0) return;
    m_giftState = GIFT_CLAIMED;
    raise(E::CHARGE_GIFT_ACK);
}

void HandlerMise::onMsgUnlockInfo(const MsgUnlockInfo& message) {
    constexpr int FIRST_ANNOUNCED = 5, SECOND_ANNOUNCED = 6;
    for (const auto& unlock : message.unlocks) {
        const bool isUnlocked = unlock.unlocked != 0;
        // The first report of a feature is only stored. When feature 5 is first told as locked and
        // later as unlocked, the second message announces it; told as unlocked from the start, it
        // isn't announced, so a login doesn't repeat old news.
        const auto [known, isNew] = m_unlockStates.emplace(unlock.featureId, isUnlocked);
        if (isNew || known->second == isUnlocked) continue;
        known->second = isUnlocked;
        if (unlock.featureId == FIRST_ANNOUNCED) NotificationMgr::getInstance()->addUnlockFeatureMsg(0);
        if (unlock.featureId == SECOND_ANNOUNCED) NotificationMgr::getInstance()->addUnlockFeatureMsg(1);
    }
    // Raised once for the whole message, also when no state differs.
    raise(E::UPDATE_UNLOCK_INFO);
}

bool HandlerMise::getUnlockStateFromType(int type) const {
    const auto found = m_unlockStates.find(type);
    // A feature the server hasn't named counts as locked.
    return found != m_unlockStates.end() && found->second;
}

void HandlerMise::onMsgNotifyFirstLogin(const MsgNotifyFirstLogin& message) {
    m_isFirstLogin = true;
    MsgPlatformNotifyFirstLogin notify;
    notify.value = message.value;
    tellHost(notify);
}

void HandlerMise::onMsgLoginDay(const MsgNotifyLoginDay& message) {
    MsgPlatformNotifyLoginDay notify;
    notify.value = message.loginDay;
    tellHost(notify);
}

void HandlerMise::onMsgNotifyPushRewardInfo(const MsgNotifyPushRewardInfo& message) {
    // Copied into a member because the notification gets a pointer, and the message need not
    // outlive this call. A later reward overwrites what that pointer shows.
    m_pushReward = message;
    NotificationMgr::getInstance()->addPushAwardMsg(&m_pushReward);
}

void HandlerMise::onMsgGiveReward(const MsgGiveReward& message) {
    // Here 1 means success, unlike in the gift's answer above, where 0 does.
    if (message.result != 1) return;
    m_tournamentReward = message;
    NotificationMgr::getInstance()->addTournamentAwardMsg(&m_tournamentReward);
}

void HandlerMise::onMsgLoginBaseInfo(const MsgLoginBaseInfo& message) {
    m_isFirstLoginPerDay = message.firstLoginToday != 0;
    m_isNewPlayerFirstLogin = message.newPlayerFirstLogin != 0;
}

void HandlerMise::requestReceiveFirstRechargeAward() { IMsgMgr::getInstance()->sendMessage(MsgChargeGiftReq()); }

void HandlerMise::givePushReward(int8_t kind, int32_t id, int64_t amount) {
    MsgGivePushRewardInfo message;
    message.rewardType = kind;
    message.rewardValue = id;
    message.rewardCoins = amount;
    IMsgMgr::getInstance()->sendMessage(&message);
}

void HandlerMise::requestGiveReward(int32_t id) {
    MsgGiveRewardRequest message;
    message.requestValue = id;
    IMsgMgr::getInstance()->sendMessage(&message);
}

// ---- the special bonus ----

void HandlerMise::onMsgChargePromotion(const MsgChargePromotion& message) {
    // The old timer goes first, so a repeated message doesn't leave two ticking. No seconds left
    // means the offer is over, and listeners hear of that too.
    stopSpecialBonusTimer();
    m_specialBonusState = message.remainSeconds > 0;
    if (m_specialBonusState) {
        m_specialBonusCountdown.startup(message.remainSeconds);
        m_specialBonusTimer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerMise::onTimer, 1.0f);
    }
    raise(E::UPDATE_SPECIAL_BONUS_STATE);
}

void HandlerMise::stopSpecialBonusTimer() {
    TimerDispatcher::getInstance()->unScheduleTimerFunction(m_specialBonusTimer);
    m_specialBonusTimer = 0;
}

void HandlerMise::onTimer(const TimerDispatcher::TIMER_INFO* /*info*/) {
    if (m_specialBonusCountdown.isTimeOver()) {
        m_specialBonusState = false;
        raise(E::UPDATE_SPECIAL_BONUS_STATE);
        return;
    }
    // The text goes out with the event, and the box is filled afresh at each tick while time is
    // left.
    raise(E::SPECIAL_BONUS_TIMER, getSpecialBonusTimeLeft());
    showSpecialBonus();
}

std::string HandlerMise::getSpecialBonusTimeLeft() {
    const auto seconds = m_specialBonusState ? static_cast<unsigned>(m_specialBonusCountdown.getRemain()) : 0;
    // 3725 seconds give 1:02:05. Hours aren't cut into days, so 90000 seconds give 25:00:00, and
    // without a running offer it is 0:00:00.
    return formatText("%u:%02u:%02u", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void HandlerMise::showSpecialBonus() {
    MsgBoxSpecialBonus::getInstance()->setupUi(getSpecialBonusTimeLeft(), m_specialBonus.productId,
                                               m_specialBonus.coins, m_specialBonus.price);
}

// The box shows the offer before its button can buy it.
void HandlerMise::onSpecialBonusOrderInfo(IEvent& /*event*/) {
    reckonSpecialBonus();
    MsgBoxSpecialBonus::getInstance()->removeLoadingAct();
}

void HandlerMise::onStarExpUpdate() {
    // An offer already known is asked for again when the stars have changed; before that there is
    // nothing to refresh.
    if (!m_specialBonus.productId.empty()) reckonSpecialBonus();
}

void HandlerMise::reckonSpecialBonus() {
    SPECIAL_BONUS_tag offer;
    const bool isKnown = HandlerRecharge::getInstance()->getSpecialBonus(offer.productId, offer.coins, offer.price);
    // An unknown offer is replaced by an empty one, so nothing of the old offer or of half-filled
    // values stays. The empty product id then keeps RequestSpecialBonus() from buying.
    m_specialBonus = isKnown ? offer : SPECIAL_BONUS_tag();
    showSpecialBonus();
}

void HandlerMise::RequestSpecialBonus() {
    if (!m_specialBonus.productId.empty()) HandlerRecharge::getInstance()->requestBilling(m_specialBonus.productId);
}

// ---- advertisements and offers ----

void HandlerMise::translatAdsConfig(const JsonValue& config) {
    // The new list replaces the old one, so pointers got from getValidAdsConfig() before are no
    // longer valid.
    m_ads.clear();
    for (const JsonValue& item : config.getItems()) {
        ADS_CONFIG_tag ads;
        // Parsed once here, so that getValidAdsConfig() can compare plain numbers with the
        // server's time.
        ads.start = PosterDates::parse(item["showTimeStart"].asString());
        ads.end = PosterDates::parse(item["showTimeEnd"].asString());
        ads.title = item["title"].asString();
        ads.bulletin = item["bulletin"].asString();
        ads.siteUrl = item["siteUrl"].asString();
        ads.appUrl = item["appUrl"].asString();
        ads.userGroup = static_cast<int32_t>(item["userGroup"].asInt());
        ads.action = static_cast<int32_t>(item["action"].asInt());
        ads.extra = item["extra"].asString();
        m_ads.push_back(std::move(ads));
    }
    raise(E::GET_ADS_INFO_SUCC);
}

const HandlerMise::ADS_CONFIG_tag* HandlerMise::getValidAdsConfig() const {
    // The formatted server time decides, not the device's clock, so setting the device's date
    // brings up no other advertisement. It stands still between the server's messages.
    const int64_t now = HandlerDiagnosis::getInstance()->getFormattedServerTime();
    // Both ends count, and of several that overlap the first in the config wins: with 100 to 200
    // and 150 to 300, a time of 200 takes the first and 201 the second.
    const auto found =
        std::find_if(m_ads.begin(), m_ads.end(), [now](const auto& ads) { return ads.start <= now && now <= ads.end; });
    return found == m_ads.end() ? nullptr : &*found;
}

void HandlerMise::noticeAdsMsgBox() {
    // Queued only on the first login of the day, while none has been shown and once the box has
    // its data. m_adsShown isn't set here.
    if (isGusterFirtEnterTheme() || !m_isFirstLoginPerDay || m_adsShown || !MsgBoxAds::getInstance()->isGotAdsInfo())
        return;
    NotificationMgr::getInstance()->addAdsMsg();
}

void HandlerMise::getOfferState() {
    const std::string url = LoaderMgr::getResourceUrl(OFFER_CONTROLLER);
    LoaderMgr::getInstance()->loadData(url, this, &HandlerMise::onGetOfferStateRet, 0, MAX_ATTEMPTS);
}

void HandlerMise::onGetOfferStateRet(LoadDataEvent& event) {
    if (!event.isSuccess()) return LogUtil::getInstance()->error("get offer state config failed");
    const engine::XmlDocument document(event.getData(), OFFER_CONTROLLER);
    if (!document.getRoot()) return LogUtil::getInstance()->error("Parse offer state failed");
    // 0 means there is nothing to show; another number asks the host for its offers.
    int state = 0;
    StringUtil::str2int(state, document.getRoot().getChild("state").getText());
    if (state != 0) tellHost(MsgShowOffers());
}

// ---- the host ----

void HandlerMise::onMsgResetGame(const MsgResetGame& message) {
    // The flags are bits and may come together: 3 disconnects first and then restarts, 1 only
    // disconnects.
    constexpr int32_t DISCONNECT = 1, RESTART = 2;
    if (message.flags & DISCONNECT) IMsgMgr::getInstance()->disconnect();
    if (message.flags & RESTART) ReelHarbor::restartGame(LOGIN_PLATFORM_UNKNOWN, false);
}

void HandlerMise::onMsgIngameNavigate(const MsgInGameNavigate& message) {
    LogUtil::getInstance()->debug("ingame navigate: %d %d", message.code, message.value);
    // Only 101 uses the value, as the theme to enter. A code not listed does nothing beyond the
    // log line.
    switch (message.code) {
        case 100:
            PanelMall::getInstance()->openRechargeCoinPage();
            break;
        case 101:
            PanelLobby::getInstance()->requestEnterTheme(message.value);
            break;
        case 102:
            PanelLobby::getInstance()->quickPvpEntrance();
            break;
        case 103: {
            MsgShowView view;
            view.url = getStorePage();
            tellHost(view);
            break;
        }
        case 104:
            PanelMall::getInstance()->openRechargeCashPage();
            break;
        default:
            break;
    }
}

void HandlerMise::onMsgNotEmailTool(const MsgNotEmailTool& /*message*/) {
    showNotice(locateGetTranslation("Email is not installed on your device!"), locateGetTranslation("Notice"));
}

void HandlerMise::showLoading(bool show) {
    LogUtil::getInstance()->debug(show ? "show loading dialog" : "hide loading dialog");
    MsgShowLoading message;
    // One message serves both ways: 1 shows the host's dialog, 2 hides it.
    message.mode = show ? 1 : 2;
    tellHost(message);
}

void HandlerMise::openNativeWebRechargePage(int32_t pageType) {
    const auto* role = HandlerRole::getInstance();
    MsgNativeWebRechage message;
    message.accountId = std::to_string(role->getOrvId());
    message.userId = std::to_string(role->getUserId());
    message.accessToken = role->getAccessToken();
    message.gameId = Config::get().GAME_ID;
    message.pageType = pageType;
    tellHost(message);
}

void HandlerMise::openPayLiveSupportPage() {
    auto* system = ISystemUtil::getInstance();
    // The token comes from the settings, where the last one is stored, not from the role as for
    // the recharge page.
    const std::string token = GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_LAST_ACCESS_TOKEN);
    const bool isFacebook = HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_FACEBOOK;
    // The configured address has four places for text, filled in this order: token, version, yes
    // or no for a last login by Facebook, device model. A changed address has to keep that order.
    openPage(formatLoaded(Config::get().LIVE_SUPPORT_PURCHASE_URL, "%s%s%s%s", encode(token),
                          encode(system->getVersionName()), isFacebook ? "yes" : "no",
                          encode(system->getDeviceModel())));
}

void HandlerMise::openForumPage() {
    const std::string token = GameSettingMgr::getInstance()->getString(GameSettingMgrEvent::SETTING_LAST_ACCESS_TOKEN);
    // Here the game id comes before the token, so this address and the support page's aren't
    // interchangeable.
    openPage(formatLoaded(Config::get().ORV_SLOT_FORUM_URL, "%s%s", encode(Config::get().GAME_ID), encode(token)));
}

void HandlerMise::openAppPageInStore() {
    if (ISystemUtil::getInstance()->getDevicePlatform() == DEVICE_PLATFORM_WITH_OWN_STORE) {
        // This platform gets a plain request without an address; the others get the store page of
        // the package.
        return tellHost(MsgUpdateRequest());
    }
    MsgShowView message;
    message.url = getStorePage();
    tellHost(message);
}

bool HandlerMise::day2Retention() {
    auto* settings = GameSettingMgr::getInstance();
    // False means the report has gone out already; the other ways through return true, even when
    // nothing is sent.
    if (settings->getBool(GameSettingMgrEvent::SETTING_DAY2_RETENTION_SEND)) return false;
    const int64_t now = engine::Clock::nowSeconds();
    const int64_t firstRun = settings->getInt64(GameSettingMgrEvent::SETTING_DAY2_RETENTION);
    // The first call only stores the time, from which later calls reckon.
    if (firstRun < 1) {
        settings->setInt64(GameSettingMgrEvent::SETTING_DAY2_RETENTION, now);
    } else if (isSameLocalDay(firstRun + SECONDS_OF_DAY, now)) {
        // Sent on the day after the first run: with a first run on Monday at 22:00, 86400 seconds
        // more is Tuesday at 22:00, so any time on Tuesday matches. On Wednesday it no longer
        // does.
        tellHost(MsgDay2Retention());
        settings->setBool(GameSettingMgrEvent::SETTING_DAY2_RETENTION_SEND, true);
    }
    return true;
}
