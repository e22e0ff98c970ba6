/*
 * Turns a request to the server into a timeline that other steps can wait for. The template
 * registers for the reply event, sends the request through HandlerViking, and ends once the reply
 * has come and the handler's kept answer is in the State record. The classes below add no
 * behaviour: each ties together an answer type, a request, its event and the getter of its answer.
 * A step queued behind such a request should ask isAnswered before it reads the answer.
 */
#pragma once

#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "timeline/TimeLine.h"

// A request of the bonus games: it lasts until its answer has come, and leaves that in a record of its parent's.
template <class Answer>
class VikingRequestATL : public TimeLine {
  public:
    struct State {
        bool requested = false;
        bool replied = false;
        Answer answer;

        // False after an abort that came before the reply; the answer then holds nothing from the
        // server.
        bool isAnswered() const { return requested && replied; }
    };

  protected:
    using Request = bool (HandlerViking::*)(int themeId);
    using KeptAnswer = const Answer& (HandlerViking::*)() const;

    // Request, event and getter must belong together. The compiler checks just the getter against
    // the Answer type, so a wrong event id would leave the timeline waiting.
    VikingRequestATL(const std::string& name, State* state, int themeId, Request request, const std::string& eventId,
                     KeptAnswer keptAnswer)
        : TimeLine(name),
          m_state(state ? state : &m_ownState),
          m_themeId(themeId),
          m_request(request),
          m_eventId(eventId),
          m_keptAnswer(keptAnswer) {}

    void onStart() override {
        auto* handler = HandlerViking::getInstance();
        *m_state = {};
        // The listener is registered and the record cleared before the request goes out, so a
        // reply that arrives within the call itself is neither missed nor wiped.
        handler->registerEvent(m_eventId, this, &VikingRequestATL::onAnswer);
        m_state->requested = true;
        (handler->*m_request)(m_themeId);
    }
    bool onInternalUpdate(float /*dt*/) override { return !m_state->replied; }
    // Without this the handler could still call a timeline that has been aborted.
    void onInternalAbort() override { HandlerViking::getInstance()->unregisterEvent(this); }

  private:
    void onAnswer() {
        auto* handler = HandlerViking::getInstance();
        // The first reply is the one that counts. Later events with the same id do not touch the
        // record.
        handler->unregisterEvent(this);
        m_state->replied = true;
        m_state->answer = (handler->*m_keptAnswer)();
    }

    // Stands in when the caller passes no record, so m_state can be used without a check.
    State m_ownState;
    State* m_state;
    int m_themeId;
    Request m_request;
    std::string m_eventId;
    KeptAnswer m_keptAnswer;
};

class RequestEnterMlpATL : public VikingRequestATL<MsgEnterMlpRet> {
  public:
    RequestEnterMlpATL(State* state, int themeId)
        : VikingRequestATL("RequestEnterMlpATL", state, themeId, &HandlerViking::requestEnterMlp,
                           HandlerVikingEvent::ENTER_MLP_RET, &HandlerViking::getEnterMlpResult) {}
};

class RequestEndMlpBonusATL : public VikingRequestATL<MsgEndMlpRet> {
  public:
    RequestEndMlpBonusATL(State* state, int themeId)
        : VikingRequestATL("RequestEndMlpBonusATL", state, themeId, &HandlerViking::requestLeaveMlp,
                           HandlerVikingEvent::END_MLP_RET, &HandlerViking::getEndMlpRet) {}
};

// SelectMiniGameATL looks at the handler's lock state after this, and at the result only if the
// game is still shut.
class RequestUnlockFortKnoxATL : public VikingRequestATL<MsgUnlockForkKnoxRet> {
  public:
    RequestUnlockFortKnoxATL(State* state, int themeId)
        : VikingRequestATL("RequestUnlockFortKnoxATL", state, themeId, &HandlerViking::requestUnlockFortKnox,
                           HandlerVikingEvent::UNLOCK_FORTKNOX_RET, &HandlerViking::getUnlockFortKnoxRet) {}
};

class RequestEnterFortKnoxATL : public VikingRequestATL<MsgEnterForkKnoxRet> {
  public:
    RequestEnterFortKnoxATL(State* state, int themeId)
        : VikingRequestATL("RequestEnterFortKnoxATL", state, themeId, &HandlerViking::requestEnteringFortKnox,
                           HandlerVikingEvent::ENTER_FORT_KNOX_RET, &HandlerViking::getEnterFortKnoxRet) {}
};

// The request gets the theme but not the picked cards. FortKnoxATL matches the two values of the
// answer to the picks by their order.
class RequestSelFortKnoxATL : public VikingRequestATL<MsgSelForkKnoxRet> {
  public:
    RequestSelFortKnoxATL(State* state, int themeId)
        : VikingRequestATL("RequestSelFortKnoxATL", state, themeId, &HandlerViking::requestSelFortKnox,
                           HandlerVikingEvent::SEL_FORT_KNOX_RET, &HandlerViking::getSelFortKnoxRet) {}
};

class RequestEndFortKnoxATL : public VikingRequestATL<MsgEndForkKnoxRet> {
  public:
    RequestEndFortKnoxATL(State* state, int themeId)
        : VikingRequestATL("RequestEndFortKnoxATL", state, themeId, &HandlerViking::requestEndFortKnox,
                           HandlerVikingEvent::END_FORT_KNOX_RET, &HandlerViking::getEndFortKnoxRet) {}
};
