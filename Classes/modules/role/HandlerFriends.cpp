/*
 * Keeps the player's friends who also play, and two rankings, one by coins and one by level.
 * Friends arrive as a platform list; fillFbFriendInfo() turns its entries into lookups, and
 * successful answers enter m_friends. A ranking arrives in parts; after the last one, replenish()
 * asks for the players one at a time and take() sorts the answers into top3 and rest. Events tell
 * listeners of additions, and they can then read the lists by index. A lookup may answer before it
 * returns, so the loops must cope with being re-entered.
 */
#include "modules/role/HandlerFriends.h"

#include <algorithm>

#include "messages/RankMessages.h"
#include "modules/game_setting/GameSettingMgr.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/role/HandlerRole.h"
#include "net/IMsgMgr.h"
#include "platform/ISystemUtil.h"
#include "utils/OnlyOne.h"
#include "utils/StringUtil.h"

namespace {

constexpr int KEPT_FIELDS = 3;  // of a friend in the settings: id, name, picture

const OTHER_USER_INFO_tag* findPlayer(const std::map<int64_t, OTHER_USER_INFO_tag>& players, int64_t orvId) {
    const auto found = players.find(orvId);
    return found == players.end() ? nullptr : &found->second;
}

// A separator inside a field would cost the friend.
std::string asField(std::string text, const std::string& comma, const std::string& bar) {
    StringUtil::replaceString(text, ",", comma);
    StringUtil::replaceString(text, "|", bar);
    return text;
}

}  // namespace

HandlerFriends* HandlerFriends::getInstance() { return onlyOne<HandlerFriends>(); }

bool HandlerFriends::initialize() {
    subscribe(&HandlerFriends::onFacebookFriendsResponse);
    subscribe(&HandlerFriends::onRankList);
    return true;
}

// The next player has another place in the rankings.
bool HandlerFriends::reset() {
    m_platformFriends.clear();
    m_friends.clear();
    // Emptying a ranking also clears the pending question, so an answer on its way is ignored by
    // take().
    m_coinsRank = m_levelRank = {};
    return true;
}

// ---- friends ----

void HandlerFriends::requestPlatformFriendList(LOGIN_PLATFORM platform) {
    MsgPlatformFriendsRequest request;
    request.platform = platform;
    ISystemUtil::getInstance()->sendLocalMessage(&request);
}

void HandlerFriends::onFacebookFriendsResponse(const MsgPlatformFriendsResponse& message) {
    m_platformFriends = message.friends;
    dispatchEvent(HandlerFriendsEvent(HandlerFriendsEvent::FB_FRIEND_INFO_RET));
}

void HandlerFriends::fillFbFriendInfo() {
    auto* settings = GameSettingMgr::getInstance();
    m_friends.clear();
    if (!m_platformFriends.empty()) {
        std::string kept;
        // Walks a copy, because an immediate answer sends an event during the loop and a listener
        // could change m_platformFriends.
        const auto friends = m_platformFriends;
        for (const auto& info : friends) {
            // Id 12, name "Lee,A" and picture p.png are kept as "12,Lee A,p.png,|". Commas and
            // bars in the picture address are percent-encoded instead of blanked, so they keep
            // their meaning when read back.
            kept += asField(info.platformUserId, "", "") + "," + asField(info.name, " ", " ") + "," +
                    asField(info.pictureUrl, "%2C", "%7C") + ",|";
        }
        settings->setString(GameSettingMgrEvent::SETTING_LAST_FACEBOOK_FRIENDS, kept);
        for (const auto& info : friends) addFriend(info.platformUserId, info.name, info.pictureUrl);
    } else if (HandlerRole::getInstance()->getLastLoginPlatform() == LOGIN_PLATFORM_FACEBOOK) {
        // Without a list from the platform the last saved one serves, provided the last login was
        // through Facebook; otherwise the friends stay empty.
        std::vector<std::string> friends;
        StringUtil::splitString(friends, settings->getString(GameSettingMgrEvent::SETTING_LAST_FACEBOOK_FRIENDS), "|");
        for (const std::string& info : friends) {
            std::vector<std::string> fields;
            if (StringUtil::splitString(fields, info, ",") == KEPT_FIELDS) addFriend(fields[0], fields[1], fields[2]);
        }
    }
}

void HandlerFriends::addFriend(const std::string& platformUserId, const std::string& name, const std::string& picUrl) {
    long long id = 0;
    StringUtil::str2int64(id, platformUserId);
    std::string picture;
    StringUtil::formatHeadePicUrl(picture, picUrl);
    HandlerOtherUserInfo::getInstance()->getUserInfoFromPlatformId(
        id, this, &HandlerFriends::filterInvalidFrindCallBack, LOGIN_PLATFORM_FACEBOOK, name, picture);
}

// Only those who play too.
void HandlerFriends::filterInvalidFrindCallBack(HandlerOtherUserInfoEvent& event) {
    if (event.platformUserId <= 0 || event.result != HandlerOtherUserInfoEvent::ANSWERED) return;
    // Answers to an earlier fill can still come in after a new one has begun, so the same player
    // may be reported twice.
    if (std::count(m_friends.begin(), m_friends.end(), event.orvId)) return;
    m_friends.push_back(event.orvId);
    dispatchEvent(HandlerRoleEvent(HandlerRoleEvent::FRIENDS_LIST_UPDATE));
}

// ---- rankings ----

void HandlerFriends::queryRankInfoList(int rankType, int first, int count) {
    MsgQueryRankListInfo request;
    // The message holds the type in 8 bits and the index and count in 16, so the index and count
    // must not exceed 32767.
    request.rankType = static_cast<uint8_t>(rankType);
    request.startIndex = static_cast<int16_t>(first);
    request.count = static_cast<int16_t>(count);
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerFriends::onRankList(const MsgRankListInfoReturn& message) {
    constexpr int LAST_PART = 2;
    // Status 2 marks the last part and lower values the parts before it; anything above, or an
    // empty part, is dropped.
    if (message.status > LAST_PART || message.ranks.empty()) return;
    if (message.rankType != RANK_COINS && message.rankType != RANK_LEVEL) return;
    Ranking& ranking = message.rankType == RANK_COINS ? m_coinsRank : m_levelRank;
    // The previous list was complete, so this part begins a new one. isAsking is carried over
    // because a replenish() further up the stack may still be in its loop, and it clears the flag
    // itself.
    if (ranking.isOver) {
        const bool isAsking = ranking.isAsking;
        ranking = {};
        ranking.isOver = false;
        ranking.isAsking = isAsking;
        ranking.self = {message.rankType, message.ranks.front().rank, message.rankSize};
    }
    // Entry 0 is the player's own and was read into self when the list began.
    for (size_t i = 1; i < message.ranks.size(); ++i) {
        const auto& rank = message.ranks[i];
        const auto [place, isNew] = ranking.players.try_emplace(rank.orvId);
        // A player listed twice keeps the first entry and is queued once.
        if (!isNew) continue;
        OTHER_USER_INFO_tag& player = place->second;
        player.orvId = rank.orvId;
        player.name = rank.name;
        player.level = rank.level;
        player.coins = rank.coins;
        player.rank = rank.rank;
        player.exp = rank.exp;
        ranking.incomplete.push_back(rank.orvId);
    }
    // Lookups wait for the last part, so they run over the whole list in its order.
    if (message.status != LAST_PART) return;
    ranking.isOver = true;
    message.rankType == RANK_COINS ? replenishCoinsRankData() : replenishLevelRankData();
}

void HandlerFriends::replenishCoinsRankData() { replenish(m_coinsRank, &HandlerFriends::onCoinsRankUserInfo); }
void HandlerFriends::replenishLevelRankData() { replenish(m_levelRank, &HandlerFriends::onLevelRankUserInfo); }

// One after the other. A player who is known answers before the call returns.
void HandlerFriends::replenish(Ranking& ranking, void (HandlerFriends::*method)(HandlerOtherUserInfoEvent&)) {
    // Turns back the nested call made by an immediate answer, which would otherwise go one level
    // deeper per known player. Say A, B and C are queued and A is known: A answers inside the
    // call, asked is emptied, and the loop goes on to B. If B answers later, the loop ends with B
    // in asked, and that answer calls replenish() again for C.
    if (ranking.isAsking) return;
    ranking.isAsking = true;
    while (!ranking.asked && !ranking.incomplete.empty()) {
        ranking.asked = ranking.incomplete.front();
        ranking.incomplete.pop_front();
        HandlerOtherUserInfo::getInstance()->getUserInfoFromOrvId(*ranking.asked, this, method,
                                                                  HandlerOtherUserInfo::NAME_AND_PICTURE);
    }
    ranking.isAsking = false;
}

void HandlerFriends::onCoinsRankUserInfo(HandlerOtherUserInfoEvent& event) {
    take(m_coinsRank, event, HandlerLobbyEvent::COINS_TOP3_RANK_LIST_UPDATE, HandlerLobbyEvent::COINS_RANK_LIST_UPDATE);
    // Has to follow take(), which clears asked; with asked still set the loop would not start.
    replenishCoinsRankData();
}

void HandlerFriends::onLevelRankUserInfo(HandlerOtherUserInfoEvent& event) {
    take(m_levelRank, event, HandlerLobbyEvent::LEVEL_TOP3_RANK_LIST_UPDATE, HandlerLobbyEvent::LEVEL_RANK_LIST_UPDATE);
    replenishLevelRankData();
}

// An answer for the list before this one counts for nothing.
void HandlerFriends::take(Ranking& ranking, const HandlerOtherUserInfoEvent& event, const std::string& top3Event,
                          const std::string& restEvent) {
    constexpr size_t TOP = 3;
    if (ranking.asked != event.orvId) return;
    // Cleared before the checks below, so a failed answer doesn't hold up the queue.
    ranking.asked.reset();
    const auto player = ranking.players.find(event.orvId);
    const auto* user = HandlerOtherUserInfo::getInstance()->getOtherUserInfo(event.orvId);
    // A player whose lookup fails stays in players but enters neither list: with ranks 1 to 4
    // queued and 2 failing, top3 holds 1, 3 and 4.
    if (event.result != HandlerOtherUserInfoEvent::ANSWERED || !user || player == ranking.players.end()) return;
    player->second.name = user->name;
    player->second.picUrl = user->picUrl;
    const bool isTop = ranking.top3.size() < TOP;
    (isTop ? ranking.top3 : ranking.rest).push_back(event.orvId);
    dispatchEvent(HandlerLobbyEvent(isTop ? top3Event : restEvent));
}

// The pointer leads into the ranking's map and is good until reset() or the first part of the next
// list.
const OTHER_USER_INFO_tag* HandlerFriends::getCoinsRankPlayerInfo(int64_t orvId) const {
    return findPlayer(m_coinsRank.players, orvId);
}

const OTHER_USER_INFO_tag* HandlerFriends::getLevelRankPlayerInfo(int64_t orvId) const {
    return findPlayer(m_levelRank.players, orvId);
}

const OTHER_USER_INFO_tag* HandlerFriends::getPlayerInfoFromKeyIndex(PLAYER_LIST list, int index) const {
    // Indexed by the value of PLAYER_LIST, so the order here must match the enumerators.
    const OrvIds* lists[] = {&m_friends, &m_coinsRank.rest, &m_coinsRank.top3, &m_levelRank.rest, &m_levelRank.top3};
    const OrvIds& ids = *lists[list];
    if (index < 0 || index >= static_cast<int>(ids.size())) return nullptr;
    if (list == FRIENDS) return HandlerOtherUserInfo::getInstance()->getOtherUserInfo(ids[index]);
    return list == COINS_REST || list == COINS_TOP3 ? getCoinsRankPlayerInfo(ids[index])
                                                    : getLevelRankPlayerInfo(ids[index]);
}

// Gives nullptr when neither ranking's own entry carries the type. The entry is overwritten when
// the next list begins.
const HandlerFriends::SELF_RANK_INFO_tag* HandlerFriends::getMySelfRankInfoFromRankType(int rankType) const {
    for (const Ranking* ranking : {&m_coinsRank, &m_levelRank}) {
        if (ranking->self.rankType == rankType) return &ranking->self;
    }
    return nullptr;
}
