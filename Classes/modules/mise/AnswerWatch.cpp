#include "modules/mise/AnswerWatch.h"

#include <map>
#include <set>

#include "messages/CardGambleMessages.h"
#include "messages/DailyPvpMessages.h"
#include "messages/LoginMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/VikingMessages.h"
#include "modules/lobby/login/HandlerLogin.h"
#include "modules/scene/SceneMgr.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

namespace {

using AwaitedAnswers = std::map<uint16_t, std::set<uint16_t>>;

template <class Request, class... Answers>
AwaitedAnswers::value_type answeredBy() {
    return {Request::ID, {Answers::ID...}};
}

// The requests that hold the player until one of their answers comes.
const AwaitedAnswers& getAwaitedAnswers() {
    static const AwaitedAnswers answers = {
        answeredBy<MsgClientLoginToL, MsgLoginServerValidate, MsgAccountFreeze>(),
        answeredBy<MsgClientLoginToG, MsgThemeList, MsgAccountFreeze>(),
        answeredBy<MsgAccountBindRequest, MsgAccountBindResponse>(),
        answeredBy<MsgEnterTheme, MsgEnterThemeReturn, MsgEnterSpeciThemeRet>(),
        answeredBy<MsgLeaveTheme, MsgLeaveThemeReturn>(),
        answeredBy<MsgStartSpin, MsgStartSpinReturn>(),
        answeredBy<MsgScatterGameRequestSpin, MsgScatterGameIconInfoRet, MsgScatterGameRewardSummary>(),
        answeredBy<MsgScatterGameClaimReward, MsgScatterGameClaimRewardRet>(),
        answeredBy<MsgMiniGameEnterRequest, MsgMiniGameEnterResponse>(),
        answeredBy<MsgMiniGameStageRequest, MsgMiniGameStageResponse, MsgMiniGameResult, MsgFindPairMiniGameAck,
                   MsgMiniGameRespinSpinResult, MsgMiniGameChoiceBetReturn, MsgMiniGameStartSpinReturn, MsgPvpEnd>(),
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
        answeredBy<MsgPvpStartSpin, MsgPvpStartSpinReturn, MsgPvpEnd>(),
        answeredBy<MsgDailyPvpJoinRoom, MsgDailyPvpJoinRoomRet>(),
        answeredBy<MsgDailyPvpLeaveRoom, MsgDailyPvpLeaveRoomRet>(),
        answeredBy<MsgDailyPvpStartSpin, MsgDailyPvpStartSpinRet>(),
        answeredBy<MsgEnterDailyPvpMiniGame, MsgEnterDailyPvpMiniGameRet>(),
        answeredBy<MsgSelectDailyMiniGame, MsgSelectDailyMiniGameRet>(),
        answeredBy<MsgEndDailyMiniGame, MsgEndDailyMiniGameRet>(),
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
    m_request = 0;
    TimerDispatcher::getInstance()->unScheduleTimerFunction(std::exchange(m_timer, 0));
    return true;
}

void AnswerWatch::onSent(uint16_t id) {
    if (!getAwaitedAnswers().contains(id)) return;
    reset();
    m_request = id;
    m_timer = TimerDispatcher::getInstance()->scheduleTimerFunction(this, &AnswerWatch::onOverdue, PATIENCE, 1);
}

void AnswerWatch::onArrived(uint16_t id) {
    if (m_request != 0 && getAwaitedAnswers().at(m_request).contains(id)) reset();
}

// A lost line has a box of its own, and who has reached the lobby waits no more, unless the host's indicator is up
// there until his account is bound.
void AnswerWatch::onOverdue(const TimerDispatcher::TIMER_INFO* /*info*/) {
    const int request = m_request;
    reset();
    const bool isFree = SceneMgr::getInstance()->getCurrSceneId() == SceneMgr::SCENE_LOBBY;
    if (!IMsgMgr::getInstance()->isConnected() || (isFree && request != MsgAccountBindRequest::ID)) return;
    LogUtil::getInstance()->error("the server doesn't answer request %d", request);
    HandlerLogin::getInstance()->onConnectionBreak(true);
}
