/*
 * Holds challenge rankings, their reward rules and countdowns, and handles the gifts for finished
 * matches. Requests go out without waiting; the answers reach the handlers that initialize()
 * subscribes, and the rank list and gift list handlers store their data before they dispatch an
 * event, so listeners can read the getters. Reward coins are worked out while a rank list is being
 * stored, so the rules for its type have to arrive first. The hour and day countdowns run from the
 * last cycle message, the week's from the server clock.
 */
#include "modules/billboard/HandlerTournament.h"

#include <algorithm>
#include <utility>

#include "modules/earn_coins/MsgBoxMixedBonus.h"
#include "modules/earn_coins/PanelTournamentBonus.h"
#include "modules/earn_coins/PanelTournamentWheel.h"
#include "modules/item/HandlerItem.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mise/HandlerDiagnosis.h"
#include "modules/msg_box/AmountText.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "net/IMsgMgr.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"
#include "utils/SecondsLeft.h"

namespace {

struct Challenge {
    const char* title;
    const std::string& updateEvent;
};

// Returns null for a rank type outside WEEKLY_EXP to DAILY_COINS. The rows are indexed by the
// distance from WEEKLY_EXP, so their order must follow the enum: the third row answers WEEKLY_EXP
// + 2.
const Challenge* findChallenge(int rankType) {
    static const Challenge challenges[] = {
        {"Weekly XP Challenge", HandlerLobbyEvent::UPDATE_WEEK_RANK_EXP},
        {"Weekly Coins Challenge", HandlerLobbyEvent::UPDATE_WEEK_RANK_COINS},
        {"Hourly XP Challenge", HandlerLobbyEvent::UPDATE_HOUR_EXP},
        {"Hourly Coins Challenge", HandlerLobbyEvent::UPDATE_HOUR_COINS},
        {"Daily XP Challenge", HandlerLobbyEvent::UPDATE_DAILY_RANK_EXP},
        {"Daily Coins Challenge", HandlerLobbyEvent::UPDATE_DAILY_RANK_COINS},
    };
    const bool isChallenge = rankType >= HandlerTournament::WEEKLY_EXP && rankType <= HandlerTournament::DAILY_COINS;
    return isChallenge ? &challenges[rankType - HandlerTournament::WEEKLY_EXP] : nullptr;
}

// Points into the map without copying, or is null if the type has no entry. The pointer dies when
// the entry is erased, as reset() does with rankings and rules.
template <class Value>
const Value* findOfType(const std::map<int, Value>& values, int rankType) {
    const auto found = values.find(rankType);
    return found == values.end() ? nullptr : &found->second;
}

}  // namespace

HandlerTournament* HandlerTournament::getInstance() { return onlyOne<HandlerTournament>(); }

bool HandlerTournament::initialize() {
    subscribe(&HandlerTournament::onRankList);
    subscribe(&HandlerTournament::onRewardCycle);
    subscribe(&HandlerTournament::onGiftInit);
    subscribe(&HandlerTournament::onGift);
    subscribe(&HandlerTournament::onWheelSpin);
    subscribe(&HandlerTournament::onRankNewConfig);
    // The weekly end is an absolute server time, so its countdown is set whenever the clock is
    // synchronised.
    HandlerDiagnosis::getInstance()->registerEvent(HandlerDiagnosisEvent::SYN_SERVER_TIME, this,
                                                   &HandlerTournament::onSynSvrTime);
    return true;
}

bool HandlerTournament::reset() {
    m_rankings.clear();
    m_rules.clear();
    m_canClaimGiftNum = 0;
    // Setting the handle to 0 lets the next onRewardCycle() start a timer again.
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    m_sinceCycle.reset();
    dispatchEvent(HandlerTournamentEvent(HandlerTournamentEvent::REET_GAME_STATE));
    return true;
}

// --- Rankings

bool HandlerTournament::queryRankInfoList(int rankType, int first, int count) {
    MsgQueryRankListInfo request;
    // The wire fields are narrower than the parameters: the type must fit 8 unsigned bits, and the
    // start and count 16 signed bits.
    request.rankType = static_cast<uint8_t>(rankType);
    request.startIndex = static_cast<int16_t>(first);
    request.count = static_cast<int16_t>(count);
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

// A list may come in parts; status 2 marks the last one. Record 0 of each part is the player's own
// and the others follow it. A higher status or an empty part counts as a refusal and leaves the
// stored ranking alone.
void HandlerTournament::onRankList(const MsgRankListInfoReturn& message) {
    constexpr int LAST_PART = 2;
    const auto& records = message.ranks;
    if (message.status > LAST_PART || records.empty()) {
        LogUtil::getInstance()->info("HandlerTournament::onRankList,server ignore rank request!");
        dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::SERVER_IGNORE_RANK_REQUEST));
        return;
    }
    const int type = message.rankType;
    if (!findChallenge(type)) return;
    Ranking& ranking = m_rankings[type];
    // A finished ranking is replaced by the first part of the next list, while an unfinished one
    // keeps growing.
    if (ranking.isComplete) ranking = {};
    updateMySelfRankInfo(type, records[0]);
    // Two records with the same id mean that the player is the sole entry, so the second isn't
    // listed among the others.
    const bool isAlone = records.size() == 2 && records[0].orvId == records[1].orvId;
    for (size_t i = 1; !isAlone && i < records.size(); ++i) ranking.others.push_back(makeRankInfo(type, records[i]));
    LogUtil::getInstance()->info("HandlerTournament::onRankList save data end, data type is %d !", type);
    // Listeners hear of the list after its last part, so they don't draw half of it.
    if (message.status != LAST_PART) return;
    ranking.isComplete = true;
    dispatchEvent(HandlerLobbyEvent(getListUpdateEvent(type)));
}

// An empty name is replaced by the id in digits. The reward is fixed here, and is 0 if no rule for
// the type is stored yet.
HandlerTournament::RANK_INFO HandlerTournament::makeRankInfo(int rankType,
                                                             const MsgRankListInfoReturn::RANK_INFO_tag& record) const {
    return {.orvId = record.orvId,
            .name = record.name.empty() ? std::to_string(record.orvId) : record.name,
            .rank = record.rank,
            .exp = record.exp,
            .rankValue = record.rankValue,
            .coins = record.coins,
            .rewardCoins = getRankRewardCoins(rankType, record.rank)};
}

void HandlerTournament::updateMySelfRankInfo(int rankType, const MsgRankListInfoReturn::RANK_INFO_tag& record) {
    m_myRanks[rankType] = makeRankInfo(rankType, record);
}

// A long list of rules comes in several messages.
void HandlerTournament::onRankNewConfig(const MsgNewRankLrewardConfig& message) {
    // Appending keeps the order of arrival, on which getRankRewardCoins() depends.
    RewardRules& rules = m_rules[message.rankType];
    rules.insert(rules.end(), message.rules.begin(), message.rules.end());
}

// The shared empty list makes it possible to return a reference for a type without a ranking.
const HandlerTournament::RankList& HandlerTournament::getRankList(int rankType) const {
    static const RankList nobody;
    const Ranking* ranking = findOfType(m_rankings, rankType);
    return ranking ? ranking->others : nobody;
}

const HandlerTournament::RANK_INFO* HandlerTournament::getMySelfRankInfo(int rankType) const {
    return findOfType(m_myRanks, rankType);
}

const HandlerTournament::RewardRules* HandlerTournament::getRankRewardRule(int rankType) const {
    return findOfType(m_rules, rankType);
}

int64_t HandlerTournament::getRankRewardCoins(int rankType, int rank) const {
    const RewardRules* rules = getRankRewardRule(rankType);
    if (!rules) return 0;
    // The first rule whose rankTo reaches the rank wins, so rules must ascend. With rankTo 1, 3
    // and 10, rank 2 takes the second rule, and rank 11 finds none and earns 0.
    const auto rule = std::ranges::find_if(*rules, [rank](const RewardRule& rule) { return rule.rankTo >= rank; });
    return rule == rules->end() ? 0 : getItemCoins(rule->itemId, rule->itemCount);
}

int64_t HandlerTournament::getItemCoins(int itemId, int count) {
    return AmountText::times(HandlerItem::getInstance()->getItemParam(itemId), count);
}

std::string HandlerTournament::getRankAwardTitle(int rankType) const {
    const Challenge* challenge = findChallenge(rankType);
    return challenge ? locateGetTranslation(challenge->title) : "";
}

std::string HandlerTournament::getListUpdateEvent(int rankType) {
    const Challenge* challenge = findChallenge(rankType);
    return challenge ? challenge->updateEvent : "";
}

// --- Countdowns

void HandlerTournament::onRewardCycle(const MsgRewardCycle& message) {
    // The hour and day values count from this message's arrival, so the elapsed time restarts with
    // them.
    m_sinceCycle.reset();
    m_cycle.weeklyEndTime = message.weeklyEndTime;
    m_cycle.dailyEndSeconds = message.dailyEndSeconds;
    m_cycle.hourlyEndSeconds = message.hourlyEndSeconds;
    // A later cycle message keeps the running timer; a second one would double the countdown
    // events.
    if (m_timer == 0)
        m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &HandlerTournament::onTimer, 1);
}

void HandlerTournament::onSynSvrTime() {
    // Widening to 64 bits first keeps the subtraction from overflowing. An end at 1000 with the
    // server at 400 starts a countdown of 600 seconds; an end already passed clears it.
    const int64_t left = int64_t{m_cycle.weeklyEndTime} - HandlerDiagnosis::getInstance()->getServerTime();
    if (left > 0) {
        m_week.startup(static_cast<double>(left));
    } else {
        m_week.clear();
    }
}

void HandlerTournament::onTimer(const TimerDispatcher::TIMER_INFO*) {
    dispatchEvent(HandlerLobbyEvent(HandlerLobbyEvent::UPDATE_RANK_CONTDOWN));
}

int HandlerTournament::getEventsEndSeconds(int period) const {
    if (period == PERIOD_WEEK) return getSecsRemain();
    if (period != PERIOD_HOUR && period != PERIOD_DAY) return 0;
    return getSecondsLeft(period == PERIOD_HOUR ? m_cycle.hourlyEndSeconds : m_cycle.dailyEndSeconds, m_sinceCycle);
}

// Until the server time is known the week has no meaningful remainder, so this gives 0.
int HandlerTournament::getSecsRemain() const {
    return HandlerDiagnosis::getInstance()->isTimeSynchronized() ? static_cast<int>(m_week.getRemain()) : 0;
}

// --- Gifts

void HandlerTournament::queryTournamentGiftInfo() { IMsgMgr::getInstance()->sendMessage(MsgTournamentGiftInfo()); }

void HandlerTournament::claimTournamentGift(int giftId, int rounds) {
    // The answer doesn't say how many rounds the gift was for, so the number is kept for
    // showGiftBox().
    m_claimedRounds = rounds;
    MsgTournamentGift request;
    request.giftId = giftId;
    IMsgMgr::getInstance()->sendMessage(&request);
}

void HandlerTournament::spinTournamentWheel() { IMsgMgr::getInstance()->sendMessage(MsgTournamentWheelSpin()); }

void HandlerTournament::onGiftInit(const MsgTournamentGiftInfoRet& message) {
    // Counts gifts that are unclaimed and already earned. After 5 rounds, with gifts at 3
    // (claimed), 5 and 10, the count is 1.
    m_canClaimGiftNum = static_cast<int>(std::ranges::count_if(message.gifts, [&](const auto& gift) {
        return gift.claimState == 0 && gift.roundsToWin <= message.roundsPlayed;
    }));
    if (auto* page = MsgBoxMixedBonus::getInstance()->getPanelTournamentBonus())
        page->setupUi(message.roundsPlayed, message.gifts);
    dispatchEvent(HandlerTournamentEvent(HandlerTournamentEvent::GIFT_INFO_RET));
}

// A refused claim changes nothing. A gift with wheel spins opens the wheel, whose prize comes
// later through onWheelSpin(); others are shown at once.
void HandlerTournament::onGift(const MsgTournamentGiftRet& message) {
    if (message.result != 0) return;
    if (message.wheelSpins > 0) {
        PanelTournamentWheel::getInstance()->show();
    } else {
        showGiftBox(message.coins, message.boosts);
    }
    // Asking again brings the claimable count and the bonus page up to date through onGiftInit().
    queryTournamentGiftInfo();
}

void HandlerTournament::onWheelSpin(const MsgTournamentWheelSpinRet& message) {
    if (message.result == 0) {
        // The event borrows the message by pointer, so a listener must copy whatever it wants to
        // keep.
        dispatchEvent(HandlerTournamentEvent(HandlerTournamentEvent::WHEEL_SPIN, &message));
    } else {
        dispatchEvent(HandlerTournamentEvent(HandlerTournamentEvent::WHEEL_SPIN_REFUSED));
    }
}

void HandlerTournament::showGiftBox(int64_t coins, int boosts) const {
    std::string text = formatTranslated("You have finished %d Tournament.", m_claimedRounds) + "\n" +
                       locateGetTranslation("You get the reward:");
    // A reward of 0 coins or no boosts gets no line of its own.
    if (coins != 0) text += "\n" + formatTranslated("$%s Coins", AmountText::whole(coins));
    if (boosts > 0) text += "\n" + formatTranslated("BOOSTS*%d", boosts);
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(text, locateGetTranslation("Tournament Bonus"), MsgBoxCommon::FLAG_OK);
    box->show();
}
