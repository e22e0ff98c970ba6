/*
 * Starts a timer when a request with a known answer is sent, and stops it when a message arrives
 * that completes the answer. A fixed table tells which messages answer which request and whether
 * the request is owed. onSent() and onArrived() keep the map of running timers in step with the
 * traffic, and keepWaiting() takes back what the latest arrival stopped. When a timer runs out on
 * a live connection, onOverdue() reports a connection break, except for a request that isn't owed
 * while the player is in the lobby.
 */
#include "modules/mise/AnswerWatch.h"

#include <algorithm>

#include "messages/CardGambleMessages.h"
#include "messages/DailyPvpMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MallMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/TimeBonusMessages.h"
#include "messages/TournamentMessages.h"
#include "messages/VikingMessages.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

namespace {

struct Awaited {
    std::map<uint16_t, bool (*)(const IMsg& message)> answers;  // each with whether nothing more has to follow it
    // An owed request keeps its timer when others are sent, and counts in the lobby too.
    bool isOwed = false;
};
using AwaitedAnswers = std::map<uint16_t, Awaited>;

// The result of a spin is complete with its last line. Only a refusal has none.
template <class Result>
struct Refusal {
    static constexpr uint16_t ID = Result::ID;
    static bool isIn(const IMsg& message) { return static_cast<const Result&>(message).result != 0; }
};

template <class Answer>
bool isComplete(const IMsg& message) {
    // An answer type with isIn() decides for itself, one with isLast counts only when that is set,
    // and for the others arriving is enough. A spin's result of 0 leaves the timer running; its
    // last line stops it.
    if constexpr (requires { Answer::isIn(message); }) {
        return Answer::isIn(message);
    } else if constexpr (requires(const Answer& answer) { answer.isLast; }) {
        return static_cast<const Answer&>(message).isLast;
    }
    return true;
}

// It holds the player where he is until one of its answers comes. Who can ask for more is not held any longer.
template <class Request, class... Answers>
AwaitedAnswers::value_type answeredBy() {
    // The inner braces become the map of answers; isOwed keeps its default of false.
    return {Request::ID, {{{Answers::ID, &isComplete<Answers>}...}}};
}

// It takes something, or has shown already what it brings: asking again could do so twice. A gift that may be claimed
// again isn't worth a new login, which takes the player out of his room.
template <class Request, class... Answers>
AwaitedAnswers::value_type owes() {
    return {Request::ID, {{{Answers::ID, &isComplete<Answers>}...}, true}};
}

const AwaitedAnswers& getAwaitedAnswers() {
    // Built on the first call and not changed after. The requests in m_timers come from here, as
    // onSent() starts timers for no others, so at() finds them.
    static const AwaitedAnswers answers = {
        answeredBy<MsgClientLoginToL, MsgLoginServerValidate, MsgAccountFreeze>(),
        answeredBy<MsgClientLoginToG, MsgThemeList, MsgAccountFreeze>(),
        answeredBy<MsgEnterTheme, MsgEnterThemeReturn, MsgEnterSpeciThemeRet>(),
        answeredBy<MsgLeaveTheme, MsgLeaveThemeReturn>(),
        answeredBy<MsgStartSpin, Refusal<MsgStartSpinReturn>, MsgSpinRewardLineReturn>(),
        answeredBy<MsgScatterGameRequestSpin, Refusal<MsgScatterGameIconInfoRet>, MsgScatterGameRewardSummary>(),
        answeredBy<MsgScatterGameClaimReward, MsgScatterGameClaimRewardRet>(),
        answeredBy<MsgMiniGameEnterRequest, MsgMiniGameEnterResponse>(),
        answeredBy<MsgMiniGameStageRequest, MsgMiniGameStageResponse, MsgMiniGameResult, MsgFindPairMiniGameAck,
                   MsgMiniGameRespinSpinResult, MsgMiniGameChoiceBetReturn, Refusal<MsgMiniGameStartSpinReturn>,
                   MsgMiniGameSpinRewardLineReturn, MsgPvpEnd>(),
        answeredBy<MsgMiniGameLeaveRequest, MsgMiniGameLeaveResponse, MsgPvpEnd>(),
        answeredBy<MsgSelectBet, MsgSelectBetRet>(),
        answeredBy<MsgPlayerMetaGame, MsgPlayerMetaGameRet>(),
        answeredBy<MsgResetMetaGame, MsgResetMetaGameRet>(),
        answeredBy<MsgEndMetaGame, MsgEndMetaGameRet>(),
        answeredBy<MsgStartDoubleSpecialA, MsgStartDoubleSpecialARet>(),
        answeredBy<MsgClaimDoubleSpecialA, MsgClaimDoubleSpecialARet>(),
        answeredBy<MsgRetryDoubleSpecialA, MsgRetryDoubleSpecialARet>(),
        answeredBy<MsgSpeciThemeSpin, MsgSpeciThemeSpinRet>(),
        answeredBy<MsgSelectFreespin, MsgSelectFreespinRet>(),
        answeredBy<MsgEnterMlp, MsgEnterMlpRet>(),
        answeredBy<MsgEndMlp, MsgEndMlpRet>(),
        answeredBy<MsgUnlockForkKnox, MsgUnlockForkKnoxRet>(),
        answeredBy<MsgEnterForkKnox, MsgEnterForkKnoxRet>(),
        answeredBy<MsgSelForkKnox, MsgSelForkKnoxRet>(),
        answeredBy<MsgEndForkKnox, MsgEndForkKnoxRet>(),
        answeredBy<MsgPvpRequestEnterRoom, MsgPvpRequestEnterRoomResult>(),
        answeredBy<MsgPvpStartSpin, Refusal<MsgPvpStartSpinReturn>, MsgPvpSpinRewardLineReturn, MsgPvpEnd>(),
        answeredBy<MsgDailyPvpJoinRoom, MsgDailyPvpJoinRoomRet>(),
        answeredBy<MsgDailyPvpLeaveRoom, MsgDailyPvpLeaveRoomRet>(),
        answeredBy<MsgDailyPvpStartSpin, Refusal<MsgDailyPvpStartSpinRet>, MsgDailyPvpLineInfo>(),
        answeredBy<MsgEnterDailyPvpMiniGame, MsgEnterDailyPvpMiniGameRet>(),
        answeredBy<MsgSelectDailyMiniGame, MsgSelectDailyMiniGameRet>(),
        answeredBy<MsgEndDailyMiniGame, MsgEndDailyMiniGameRet>(),

        owes<MsgAccountBindRequest, MsgAccountBindResponse>(),  // the host's indicator is up until then
        owes<MsgTimeBonusClaim, MsgTimeBonusClaimReturn>(),
        owes<MsgTimeBonusSpinWheel, MsgTimeBonusSpinWheelReturn>(),
        owes<MsgCashUnlockTheme, MsgCashUnlockThemeRet>(),
        owes<MsgRequestBuy, MsgRequestBuyRet>(),
        owes<MsgTournamentWheelSpin, MsgTournamentWheelSpinRet>(),
    };
    return answers;
}

}  // namespace

AnswerWatch* AnswerWatch::getInstance() { return onlyOne<AnswerWatch>(); }

bool AnswerWatch::initialize() {
    current = this;
    return true;
}

void AnswerWatch::terminate() {
    reset();
    current = nullptr;
}

bool AnswerWatch::reset() {
    // A number taken from getLogin() before this no longer matches after it.
    ++m_login;
    stopWaiting([](uint16_t /*request*/) { return true; });
    return true;
}

template <class Condition>
void AnswerWatch::stopWaiting(Condition condition) {
    // The predicate also unschedules, so a timer and its entry go together and a dropped wait
    // doesn't fire later.
    std::erase_if(m_timers, [&](const auto& waiting) {
        if (!condition(waiting.first)) return false;
        TimerDispatcher::getInstance()->unScheduleTimerFunction(waiting.second);
        return true;
    });
}

void AnswerWatch::onSent(uint16_t id) {
    const auto& awaited = getAwaitedAnswers();
    const auto found = awaited.find(id);
    if (found == awaited.end()) return;
    const bool isOwed = found->second.isOwed;
    // A repeated request begins its time anew. Of the others, a request that isn't owed replaces
    // those that aren't owed either: MsgStartSpin ends the wait for MsgEnterTheme but not the one
    // for MsgRequestBuy. Sending MsgRequestBuy ends no wait but its own.
    stopWaiting([&](uint16_t request) { return request == id || (!isOwed && !awaited.at(request).isOwed); });
    startWaiting(id);
}

void AnswerWatch::startWaiting(uint16_t request) {
    // The timer fires once. An old one for the same request has to be stopped before, since its id
    // is overwritten here and could not be unscheduled later.
    m_timers[request] =
        TimerDispatcher::getInstance()->scheduleTimerFunction(this, &AnswerWatch::onOverdue, PATIENCE, 1);
}

void AnswerWatch::onArrived(const IMsg& message) {
    // Emptied for each message, also for one that answers nothing, so keepWaiting() speaks of the
    // latest arrival.
    m_answered.clear();
    stopWaiting([&](uint16_t request) {
        const auto& answers = getAwaitedAnswers().at(request).answers;
        const auto found = answers.find(message.getMsgId());
        // A message that doesn't complete the answer leaves the timer as it is; the server gains
        // no time by it.
        if (found == answers.end() || !found->second(message)) return false;
        m_answered.push_back(request);
        return true;
    });
}

void AnswerWatch::keepWaiting() {
    // The wait starts again with the full PATIENCE. The exchange empties the list, so a second
    // call for the same message does nothing.
    for (const uint16_t request : std::exchange(m_answered, {})) startWaiting(request);
}

// A lost line has a box of its own, and who has reached the lobby is not held any more.
void AnswerWatch::onOverdue(const TimerDispatcher::TIMER_INFO* info) {
    // The timer is known here by its id alone, so the request is looked up by value; an id that is
    // no longer in the map is ignored.
    const auto late = std::ranges::find(m_timers, info->id, &std::pair<const uint16_t, int>::second);
    if (late == m_timers.end()) return;
    // Copied before the erase, which makes the iterator invalid.
    const uint16_t request = late->first;
    m_timers.erase(late);
    const bool isFree = SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY;
    if (!IMsgMgr::getInstance()->isConnected() || (isFree && !getAwaitedAnswers().at(request).isOwed)) return;
    LogUtil::getInstance()->error("the server doesn't answer request %d", request);
    HandlerLogin::getInstance()->onConnectionBreak(true);
}
