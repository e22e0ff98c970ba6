/*
 * Collects pop-ups in two lists and hands them out one at a time, the most urgent first. Whoever
 * learns of an occasion calls one of the add methods; whoever shows pop-ups asks if something is
 * pending and takes the next timeline with a give-over method. Both lists draw on one running
 * number, which decides between entries of equal priority.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "events/EventCallback.h"
#include "events/IEventDispatcher.h"
#include "modules/msg_box/MsgBoxEvent.h"

// Pointers are all that is needed here, so the message headers are included only by the source
// file.
class TimeLine;
struct MsgDailyPvpRankAward;
struct MsgGiveReward;
struct MsgLevelupRewardInfo;
struct MsgNotifyPushRewardInfo;
struct MsgTournamentsPrizeNodify;

// Pop-ups that must not overlap wait here as timelines, some for the game room and some for the lobby, until the room's
// loop or the lobby takes the next one.
class NotificationMgr : public IEventDispatcher {
  public:
    // Tells the kinds apart for lookup and removal. It does not set the order: NOTI_ADS is 4, yet
    // it is queued with priority 20 and goes before NOTI_PUSH_AWARD, 5, with 19.
    enum NOTI_TYPE : int32_t {
        NOTI_LEVEL_UP = 1,
        NOTI_UNLOCK_FEATURE_0 = 2,
        NOTI_UNLOCK_FEATURE_1 = 3,
        NOTI_ADS = 4,
        NOTI_PUSH_AWARD = 5,
        NOTI_MIXED_BONUS = 6,
        NOTI_TOURNAMENT_AWARD = 7,
        NOTI_DAILY_PVP_AWARD = 8,
        NOTI_NEW_PLAYER_POSTER = 9,
        NOTI_EVENT_POSTER = 10,
        NOTI_DAILY_PVP_NOTICE = 11,
        NOTI_ORV_PROMOTION = 12,
        NOTI_QVA_PROMOTION = 13,
        NOTI_NEW_TOURNAMENT_END = 14,
        NOTI_NEW_TOURNAMENT_AWARD = 15,
        NOTI_COMMON_MSG_BOX = 16,
    };

    static NotificationMgr* getInstance();

    bool initialize() { return true; }
    void terminate() { reset(); }
    bool reset();

    // The give-over methods return nothing, so a caller learns of an empty list here, or from a
    // pointer it set to null beforehand.
    bool hasInGamePendingNotification() const { return !m_inGame.empty(); }
    bool hasLobbyPendingNotification() const { return !m_lobby.empty(); }
    // The most urgent one, the caller's from then on. Without one, `out` stays as it is.
    void giveOverInGameNotificationATL(TimeLine*& out) { giveOver(m_inGame, out); }
    void giveOverLobbyNotificationATL(TimeLine*& out) { giveOver(m_lobby, out); }
    // Looks only at what still waits; a timeline already given over no longer counts.
    bool isCreatedNotiInfoInLobby(int32_t type) const;

    void addLevelUpMsg(const MsgLevelupRewardInfo* info);
    void addUnlockFeatureMsg(int32_t unlockType);
    void addAdsMsg();
    void addPushAwardMsg(const MsgNotifyPushRewardInfo* info);
    void addMixedBonusMsg();
    void addTournamentAwardMsg(const MsgGiveReward* info);
    void addDailyPvpAward(const MsgDailyPvpRankAward* info);
    void addNewPlayerPosterMsg();
    void addEventPosterMsg();
    void addDailyPvpNotice();
    void addOrvPromotion();
    // The one add method that does nothing while an entry of its own kind is waiting.
    void addQvaPromotion();
    void addNewTournamentEndMsg(int64_t tournamentId);
    // Takes back every waiting entry of that kind, however many there are.
    void dropNewTournamentEndMsg();
    void addNewTournamentAwardMsg(const MsgTournamentsPrizeNodify* info);
    // The handler may belong to a base class of the listener, hence two template parameters.
    template <class Listener, class Owner>
    void addCommonMsgBox(const std::string& name, const std::string& message, const std::string& title, uint32_t flags,
                         const std::string& yesText, const std::string& okText, const std::string& noText,
                         const std::string& checkText, bool checked, Listener* owner,
                         void (Owner::*handler)(MsgBoxEvent&)) {
        addCommonMsgBox(name, message, title, flags, yesText, okText, noText, checkText, checked,
                        EventCallback(owner, handler));
    }
    // `flags` takes the bits of MsgBoxCommon::UI_FLAG: 1 | 2 | 8 = 11 asks for yes, no and close.
    void addCommonMsgBox(const std::string& name, const std::string& message, const std::string& title, uint32_t flags,
                         const std::string& yesText, const std::string& okText, const std::string& noText,
                         const std::string& checkText, bool checked, const EventCallback& callback);

  private:
    struct NOTI_INFO_tag {
        int32_t type;
        // The higher goes first, within its own list.
        int32_t priority;
        // Owned by the entry until it is given over.
        TimeLine* timeline;
        // Of equal priorities the lower number, which is the older entry, goes first.
        uint32_t sequence;
    };
    using NotiInfos = std::vector<NOTI_INFO_tag>;  // the next one stands last

    void add(NotiInfos& list, int32_t type, int32_t priority, TimeLine* timeline);  // null: nothing to show
    static void giveOver(NotiInfos& list, TimeLine*& out);

    NotiInfos m_inGame;
    NotiInfos m_lobby;
    // Runs on through a reset, as only the order matters.
    uint32_t m_sequence = 0;
};
