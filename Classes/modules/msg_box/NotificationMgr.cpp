/*
 * Keeps two sorted lists of ready-made timelines, one for the game room and one for the lobby. The
 * add methods for the different occasions build a timeline and pass it on with a fixed priority to
 * the private add, which ignores null and sorts the most urgent entry to the back, where giveOver
 * takes it. A timeline belongs to its list while it waits there and is destroyed by reset; once
 * given over, it is the caller's.
 */
#include "modules/msg_box/NotificationMgr.h"

#include <algorithm>
#include <tuple>

#include "messages/DailyPvpMessages.h"
#include "messages/GiftMessages.h"
#include "messages/RankMessages.h"
#include "messages/RoleMessages.h"
#include "messages/TournamentMessages.h"
#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/msg_box/daily_pvp/DailyPvpPopUps.h"
#include "modules/msg_box/level_up/LevelUpPopUps.h"
#include "modules/msg_box/MsgBoxCommonATL.h"
#include "modules/msg_box/promotions/PromotionPopUps.h"
#include "modules/msg_box/rewards/RewardPopUps.h"
#include "modules/msg_box/tournaments/MsgBoxTournamentEnd.h"
#include "modules/msg_box/tournaments/MsgBoxTournamentWinResult.h"
#include "modules/scene/Whereabouts.h"
#include "platform/LogUtil.h"
#include "timeline/TimeLine.h"
#include "utils/OnlyOne.h"

NotificationMgr* NotificationMgr::getInstance() { return onlyOne<NotificationMgr>(); }

// The timelines go before the entries, because clearing the list frees only the pointers. One that
// was already given over is in neither list and is left alone.
bool NotificationMgr::reset() {
    for (NotiInfos* list : {&m_inGame, &m_lobby}) {
        for (const NOTI_INFO_tag& info : *list) info.timeline->destroy();
        list->clear();
    }
    return true;
}

// The lists are sorted with the next one last, so taking it moves no other entry.
void NotificationMgr::giveOver(NotiInfos& list, TimeLine*& out) {
    if (list.empty()) return;
    out = list.back().timeline;
    list.pop_back();
}

bool NotificationMgr::isCreatedNotiInfoInLobby(int32_t type) const {
    return std::any_of(m_lobby.begin(), m_lobby.end(), [type](const auto& info) { return info.type == type; });
}

void NotificationMgr::add(NotiInfos& list, int32_t type, int32_t priority, TimeLine* timeline) {
    // Counted even when there is no timeline. The gaps do no harm, since the numbers are only
    // compared.
    const uint32_t sequence = ++m_sequence;
    if (!timeline) return;
    list.push_back({type, priority, timeline, sequence});
    std::sort(list.begin(), list.end(), [](const NOTI_INFO_tag& a, const NOTI_INFO_tag& b) {
        // Lower priorities come first, and of equal ones the newer, so the back holds the oldest
        // of the highest priority. Entries added as 25, 11, 25 are sorted to 11, the second 25,
        // the first 25, and leave in the reverse order. The sequence is needed because std::sort
        // does not keep the order of equals.
        return std::tie(a.priority, b.sequence) < std::tie(b.priority, a.sequence);
    });
}

// --- In the game room

void NotificationMgr::addLevelUpMsg(const MsgLevelupRewardInfo* info) {
    // Whether the player is competing, and the theme, are read here when the message is queued,
    // not when its turn comes.
    const LevelUpMsgATL::INFO_tag levelUp{*info, !Whereabouts::getInstance()->isCompeting(),
                                          HandlerTheme::getInstance()->getCurrThemeId()};
    add(m_inGame, NOTI_LEVEL_UP, 14, LevelUpMsgATL::createATL("LevelUpMsgATL", levelUp));
}

void NotificationMgr::addUnlockFeatureMsg(int32_t unlockType) {
    // Only 0 counts as the first kind; any other value is listed as NOTI_UNLOCK_FEATURE_1, while
    // the timeline gets the value itself.
    add(m_inGame, unlockType == 0 ? NOTI_UNLOCK_FEATURE_0 : NOTI_UNLOCK_FEATURE_1, 15,
        UnlockFeatureATL::createATL("UnlockFeatureATL", unlockType));
}

void NotificationMgr::addNewTournamentEndMsg(int64_t tournamentId) {
    add(m_inGame, NOTI_NEW_TOURNAMENT_END, 23, NewTournamentEndATL::createATL("NewTournamentEndATL", tournamentId));
}

void NotificationMgr::dropNewTournamentEndMsg() {
    // erase_if asks once for each entry, so destroying the timeline inside the condition happens
    // exactly once. The remaining entries keep their order and need no new sort.
    std::erase_if(m_inGame, [](const NOTI_INFO_tag& info) {
        if (info.type != NOTI_NEW_TOURNAMENT_END) return false;
        info.timeline->destroy();
        return true;
    });
}

// --- In the lobby

void NotificationMgr::addAdsMsg() { add(m_lobby, NOTI_ADS, 20, AdsMsgATL::createATL("AdsMsgATL")); }

void NotificationMgr::addPushAwardMsg(const MsgNotifyPushRewardInfo* info) {
    add(m_lobby, NOTI_PUSH_AWARD, 19, PushAwardMsgATL::createATL("PushAwardMsgATL", *info));
}

void NotificationMgr::addMixedBonusMsg() {
    add(m_lobby, NOTI_MIXED_BONUS, 16, MixedBonusMsgATL::createATL("MixedBonusMsgATL"));
}

void NotificationMgr::addTournamentAwardMsg(const MsgGiveReward* info) {
    add(m_lobby, NOTI_TOURNAMENT_AWARD, 17, TournamentRewardMsgATL::createATL("TournamentRewardMsgATL", info->rewards));
}

void NotificationMgr::addDailyPvpAward(const MsgDailyPvpRankAward* info) {
    add(m_lobby, NOTI_DAILY_PVP_AWARD, 18, DailyPvpRewardMsgATL::createATL("DailyPvpRewardMsgATL", *info));
}

void NotificationMgr::addNewPlayerPosterMsg() {
    add(m_lobby, NOTI_NEW_PLAYER_POSTER, 22, NewPlayerPosterMsgATL::createATL("NewPlayerPosterMsgATL"));
}

void NotificationMgr::addEventPosterMsg() {
    const auto* poster = HandlerEventPoster::getInstance()->getEventPosterInfo();
    // Without a poster nothing is built or queued.
    if (poster) add(m_lobby, NOTI_EVENT_POSTER, 21, EventPosterMsgATL::createATL("EventPosterMsgATL", *poster));
}

void NotificationMgr::addDailyPvpNotice() {
    add(m_lobby, NOTI_DAILY_PVP_NOTICE, 13, DailyPvpNoticeMsgATL::createATL("DailyPvpNoticeMsgATL"));
}

void NotificationMgr::addOrvPromotion() {
    const auto& promotion = HandlerOrvPromotion::getInstance()->getOrvPromotionInfo();
    add(m_lobby, NOTI_ORV_PROMOTION, 12, OrvPromotionMsgATL::createATL("OrvPromotionMsgATL", promotion));
}

void NotificationMgr::addQvaPromotion() {
    auto* log = LogUtil::getInstance();
    log->debug("ERROR2:NotificationMgr::addQvaPromotion");
    // Asked before createATL, so that no second timeline is made just to be thrown away. Once the
    // waiting one has been given over, another may be added.
    if (isCreatedNotiInfoInLobby(NOTI_QVA_PROMOTION)) return;
    add(m_lobby, NOTI_QVA_PROMOTION, 11, QvaPromotionMsgATL::createATL("QvaPromotionMsgATL"));
    // Logged from the least urgent to the most urgent: the last name printed is the next one to be
    // taken.
    for (size_t i = 0; i < m_lobby.size(); ++i) {
        log->debug("ERROR2:NotificationMgr::addQvaPromotion timeline%d name is %s", static_cast<int>(i),
                   m_lobby[i].timeline->getName().c_str());
    }
}

void NotificationMgr::addNewTournamentAwardMsg(const MsgTournamentsPrizeNodify* info) {
    const TournamentPrize prize{info->durationSeconds, info->rank, info->prizeCoins, info->themeId};
    add(m_lobby, NOTI_NEW_TOURNAMENT_AWARD, 24, NewTournamentAwardATL::createATL("NewTournamentAwardATL", prize));
}

void NotificationMgr::addCommonMsgBox(const std::string& name, const std::string& message, const std::string& title,
                                      uint32_t flags, const std::string& yesText, const std::string& okText,
                                      const std::string& noText, const std::string& checkText, bool checked,
                                      const EventCallback& callback) {
    // 25 is the highest priority used for the lobby, so these boxes come before whatever else
    // waits there, and among themselves in the order they were added. The constructor already
    // checks a box out of the pool, so each waiting entry holds one until its timeline is
    // destroyed.
    add(m_lobby, NOTI_COMMON_MSG_BOX, 25,
        new MsgBoxCommonATL(name, {message, title, flags, yesText, okText, noText, checkText, checked, callback}));
}
