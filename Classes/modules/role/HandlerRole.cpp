/*
 * Keeps the player's own account, level, experience, coins and gems, and tells listeners when they
 * change. The login event brings the account id, name, picture and token; the first role message
 * brings the game values, and later messages update them. The events carry no data, so fields are
 * set before an event is raised and listeners read them through the getters. Coins that an
 * animation has yet to show are credited at once but subtracted from the displayed amount.
 */
#include "modules/role/HandlerRole.h"

#include <algorithm>

#include "messages/HostLoginMessages.h"
#include "modules/game_review/GameReviewInfo.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/msg_box/NotificationMgr.h"
#include "platform/Config.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/Saturated.h"
#include "utils/StringUtil.h"

HandlerRole* HandlerRole::getInstance() { return onlyOne<HandlerRole>(); }

bool HandlerRole::initialize() {
    subscribe(&HandlerRole::onInitRoleInfo);
    subscribe(&HandlerRole::onUpdateRoleInfo);
    subscribe(&HandlerRole::onUpdateRoleLevelInfo);
    subscribe(&HandlerRole::onRewardBetInfo);
    subscribe(&HandlerRole::onGameRewardNotify);
    subscribe(&HandlerRole::onLevelupRewardInfo);
    subscribe(&HandlerRole::onMsgNotifyPlayerRecharge);
    HandlerLogin::getInstance()->registerEvent(HandlerLoginEvent::PLATFORM_LOGIN_SUCCESS, this,
                                               &HandlerRole::onPlatformLoginSuccess);
    return true;
}

// The account id, name, picture, token, level bonuses and game rewards stay. The event comes last,
// so that listeners read the cleared values.
bool HandlerRole::reset() {
    m_level = 0;
    m_cash = 0;
    m_coins = m_addCoinsForDisplay = 0;
    m_expInfo = {};
    m_isRechargePlayer = false;
    raise(HandlerRoleEvent::RESET_ROLEINFO);
    return true;
}

// The pointer leads into the map: a later message of the same type changes the list behind it, so
// don't hold iterators into it.
const HandlerRole::GameRewards* HandlerRole::getGameRewardFromType(int rewardType) const {
    auto found = m_gameRewards.find(rewardType);
    return found == m_gameRewards.end() ? nullptr : &found->second;
}

const std::string& HandlerRole::getName() {
    if (m_name.empty()) {
        // The made-up name is stored, so it stays the same until a login or initRoleInfo sets
        // another.
        m_name = formatTranslated("%s %lld", PlatformUtil::getPlatformName(getLastLoginPlatform()), m_orvId);
    }
    return m_name;
}

LOGIN_PLATFORM HandlerRole::getLastLoginPlatform() const {
    return static_cast<LOGIN_PLATFORM>(
        GameSettingMgr::getInstance()->getInt(GameSettingMgrEvent::SETTING_LAST_LOGIN_PLATFORM));
}

void HandlerRole::initRoleInfo(const std::string& name, const std::string& picUrl) {
    m_name = name;
    m_picUrl = picUrl;
    raise(HandlerRoleEvent::ROLE_INITIALIZED);
}

int64_t HandlerRole::getCurLevelupNeedExp() const {
    // exp counts from the start of the level, while the two limits are totals. With preMaxExp
    // 1000, maxExp 1500 and exp 200, the level spans 500 and 300 are still needed.
    return saturatedDifference(saturatedDifference(m_expInfo.maxExp, m_expInfo.preMaxExp), m_expInfo.exp);
}

int64_t HandlerRole::getCoinsForDisplay() const {
    // With 500 coins and 200 held back, 300 are shown. If the server then lowers the coins to 100,
    // the difference of -100 becomes 0.
    return std::max<int64_t>(saturatedDifference(m_coins, m_addCoinsForDisplay), 0);
}

// The amount held becomes exactly these coins, whatever was held before.
void HandlerRole::setAddCoinsForDisplay(int64_t coins) { addCoins(coins, coins); }

// heldInAll replaces the held amount and is not added to it. To credit 30 while 50 are still held,
// pass 30 and 80; passing 30 twice would release the earlier 50 to the display.
void HandlerRole::addCoins(int64_t coins, int64_t heldInAll) {
    m_coins = saturatedSum(m_coins, coins);
    m_addCoinsForDisplay = std::max<int64_t>(heldInAll, 0);
    notifyCoinsUpdate();
}

void HandlerRole::decAddCoinsForDisplay(int64_t coins) {
    // An amount below 0 would hold back what no animation is going to show.
    const int64_t shown = std::max<int64_t>(coins, 0);
    // Showing 150 when 100 are held leaves 0. No event is raised here; notifyCoinsUpdate does
    // that.
    m_addCoinsForDisplay = std::max<int64_t>(saturatedDifference(m_addCoinsForDisplay, shown), 0);
}

void HandlerRole::notifyCoinsUpdate() { raise(HandlerRoleEvent::ROLE_INFO_COINS_UPDATE); }

void HandlerRole::onPlatformLoginSuccess(HandlerLoginEvent& event) {
    m_orvId = event.orvId;
    m_name = event.name;
    m_picUrl = event.picUrl;
    m_accessToken = event.accessToken;
}

void HandlerRole::onInitRoleInfo(const MsgInitPlayerInfo& message) {
    m_userId = message.userId;
    m_orvId = message.orvId;
    m_coins = message.coins;
    m_cash = message.gems;
    m_level = message.level;
    m_flags = message.flags;
    // The gains and updateCount are not named, so they go back to 0 and the count starts anew with
    // this role.
    m_expInfo = {.exp = message.exp, .maxExp = message.maxExp, .preMaxExp = message.preMaxExp};
    GameReviewInfo::getInstance()->gameReviewInfoRoleInfo(m_level, m_coins, static_cast<int>(m_cash), m_expInfo.exp);
    // Has to follow the assignments above, as the message to the host takes both ids from the
    // fields.
    tellHost();
    raise(HandlerRoleEvent::ROLE_INITIALIZED);
    raise(HandlerRoleEvent::ROLE_INFO_UPDATE);
}

void HandlerRole::tellHost() {
    constexpr int ROLE = 7;
    const Config& config = Config::get();
    MsgRoleInfo role;
    role.kind = ROLE;
    role.accountId = m_orvId;
    role.notificationsOn = GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_NOTIFICATION);
    role.userId = m_userId;
    StringUtil::xorBase64String(role.paymentKey, config.ANDROID_ENCRYPTED_PAYMENT_KEY,
                                config.ANDROID_ENCRYPTED_SECRET_KEY);
    ISystemUtil::getInstance()->sendLocalMessage(&role);
}

void HandlerRole::onUpdateRoleInfo(const MsgUpdatePlayerInfo& message) {
    // The wins of free spins are credited when the last one is played.
    if (!HandlerFreeSpinControl::getInstance()->isFreeSpining()) m_coins = message.coins;
    // Gems are taken over during free spins too, and the event goes out even when the coins kept
    // their old value.
    m_cash = message.gems;
    LogUtil::getInstance()->debug("#####cur coins %lld", static_cast<long long>(m_coins / 100));
    raise(HandlerRoleEvent::ROLE_INFO_UPDATE);
}

void HandlerRole::onUpdateRoleLevelInfo(const MsgNotifyPlayerLevelup& message) {
    // Both comparisons must come before the assignments, which overwrite the old values.
    bool levelChanged = m_level != message.level;
    bool expChanged = m_expInfo.exp != message.exp;
    m_level = message.level;
    // The struct is replaced whole, but its old updateCount is read first. Gains of 100 and 50
    // through the buff give an addExp of 150.
    m_expInfo = {.exp = message.exp,
                 .maxExp = message.maxExp,
                 .preMaxExp = message.preMaxExp,
                 .addExp = saturatedSum(message.addExp, message.buffAddExp),
                 .baseAddExp = message.addExp,
                 .buffAddExp = message.buffAddExp,
                 .updateCount = m_expInfo.updateCount + 1};
    // Both events wait until level and experience are in place, so a listener to either reads a
    // matching pair.
    if (levelChanged) raise(HandlerRoleEvent::ROLE_INFO_LEVEL_UPDATED);
    if (expChanged) raise(HandlerRoleEvent::ROLE_INFO_EXP_UPDATE);
}

void HandlerRole::onRewardBetInfo(const MsgRewardBetInfo& message) {
    // The values go in by position and share one type, so the compiler would not notice a swap;
    // keep to the field order of ROLE_LEVEL_INFO_tag.
    m_levelInfo = {message.maxBet, message.specialBonus, message.megaBonusUpto, message.levelupReward};
    raise(HandlerRoleEvent::UPDATE_ROLE_LEVEL_INFO);
}

void HandlerRole::onGameRewardNotify(const MsgGameRewardNotify& message) {
    // A later message of the same type replaces the earlier rewards. No event is raised.
    m_gameRewards[message.rewardType] = message.rewards;
}

void HandlerRole::onLevelupRewardInfo(const MsgLevelupRewardInfo& message) {
    NotificationMgr::getInstance()->addLevelUpMsg(&message);
}

void HandlerRole::onMsgNotifyPlayerRecharge(const MsgNotifyRechargePlayer&) {
    // Stays true until reset().
    m_isRechargePlayer = true;
    raise(HandlerRoleEvent::NOTIFY_PLAYER_RECHARGE);
}

void HandlerRole::raise(const std::string& eventId) { dispatchEvent(HandlerRoleEvent(eventId)); }
