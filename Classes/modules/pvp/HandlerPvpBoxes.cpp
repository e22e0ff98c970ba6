// What HandlerPvp tells the player in boxes.
#include "modules/mise/AnswerWatch.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/offers/MsgBoxOutOfCoins.h"
#include "modules/msg_box/pvp/MsgBoxPvpBuff.h"
#include "modules/msg_box/pvp/MsgBoxPvpIntroduction.h"
#include "modules/msg_box/pvp/MsgBoxPvpOutOfCoins.h"
#include "modules/msg_box/pvp/MsgBoxPvpRepeatEnter.h"
#include "modules/msg_box/pvp/MsgBoxPvpResult.h"
#include "modules/pvp/HandlerPvp.h"
#include "utils/Localization.h"

namespace {

// Covers the refusals that need nothing but a sentence; too few coins and maintenance get their
// own treatment in handlerEnterRoomErr. A code without a case yields an empty string.
std::string describeRefusal(int result) {
    switch (result) {
        case MsgPvpRequestEnterRoomResult::R_STAR_RANK_TOO_LOW:
            return locateGetTranslation("Sorry, your star rank is not enough.");
        case MsgPvpRequestEnterRoomResult::R_SYSTEM_ERROR:
            return locateGetTranslation("system error");
        case MsgPvpRequestEnterRoomResult::R_ALREADY_IN_ROOM:
            return locateGetTranslation("you are in the room already");
        case MsgPvpRequestEnterRoomResult::R_LEVEL_TOO_LOW:
            return locateGetTranslation("Sorry, your level is not enough.");
        default:
            return {};
    }
}

}  // namespace

// Takes the verdict of the check made before a request as well as the result of the request
// itself. R_ENTERED opens no box, so a caller may pass a result on without testing for success
// first.
void HandlerPvp::handlerEnterRoomErr(int result) {
    if (result == MsgPvpRequestEnterRoomResult::R_ENTERED) return;
    if (result == MsgPvpRequestEnterRoomResult::R_NOT_ENOUGH_COINS) {
        auto* box = MsgBoxOutOfCoins::getInstance();
        box->showRechargeUi(locateGetTranslation("You don't have enough coins to buy in.") + "\n" +
                            locateGetTranslation("Buy more Coins to keep playing!"));
        return box->show(this, &HandlerPvp::onOutOfCoinsClosed);
    }
    auto* box = MsgBoxCommon::getInstance();
    if (result == MsgPvpRequestEnterRoomResult::R_MAINTENANCE) {
        // The division drops the remainder: 150 seconds left are announced as 2 minutes, and
        // anything under 60 seconds as 0.
        box->setupUi(formatTranslated("We will have a maintenc in %d minute(s), to keep your property safe, you are "
                                      "not able to join the tournament for the moment.Please try again after the "
                                      "maintence.",
                                      getStopServerSeconds() / 60),
                     locateGetTranslation("Maintence"), MsgBoxCommon::FLAG_OK_CLOSE);
    } else {
        box->setupUi(describeRefusal(result), locateGetTranslation("Notice"), MsgBoxCommon::FLAG_OK);
    }
    box->show();
}

void HandlerPvp::onOutOfCoinsClosed(MsgBoxEvent& event) { MsgBoxOutOfCoins::getInstance()->buyAsChosen(event); }

void HandlerPvp::checkUpPvpRepeatEnter() {
    // Comes before the test of the room id, so that a seat whose time has run out is given up
    // rather than offered.
    if (getRepetEnterRemainSeconds() == 0) resetUnusualLoginRoomId();
    if (m_unusualLoginRoomId <= 0) return;
    auto* box = MsgBoxPvpRepeatEnter::getInstance();
    box->setupUi();
    box->show(this, &HandlerPvp::onRepeatEnterClosed);
}

// Enters nothing itself. OK sends the room id out as an event, and PanelPvpPlayNow takes it
// through the same checks as a click on a card. Any other button leaves the id in place.
void HandlerPvp::onRepeatEnterClosed(MsgBoxEvent& event) {
    if (event.getButtonType() != MsgBoxEvent::BUTTON_OK) return;
    HandlerPvpEvent request(HandlerPvpEvent::PVP_REPEAT_ENTER_REQUEST);
    request.roomId = m_unusualLoginRoomId;
    dispatchEvent(request);
}

// --- The end of a match. Matches that the player has left end too, at any time: their results wait for each other.

void HandlerPvp::onMsgPvpEnd(const MsgPvpEnd& message) {
    // PanelPvpMain reads this mark when the history tab is opened and only then asks for the list
    // again.
    m_isHistoryInvalid = true;
    if (message.matchUid == m_lostMatchId) m_repeatEnterCountdown.clear();  // the way back would buy into a new one
    // Results can be left over if the box went away without onResultClosed. They would keep the
    // size below from being 1, and the new result would not be shown.
    if (!MsgBoxPvpResult::getInstance()->isShown()) m_results.clear();
    m_results.push_back(message);
    const bool isCurrent = isCurrentMatch(message);
    if (isCurrent) {
        m_match.countdown.clear();
        // Boxes about the running match lose their subject now, so they make way for the result.
        // The end of another match leaves them open.
        MsgBoxPvpBuffIntroduction::getInstance()->close();
        MsgBoxPvpBuffNotice::getInstance()->close();
        MsgBoxPvpBuffSummary::getInstance()->close();
        MsgBoxPvpIntroduction::getInstance()->close();
        MsgBoxPvpOutOfCoins::getInstance()->close();
    }
    // One entry means that no other result is on display. With two or more, onResultClosed brings
    // up the next one when its turn comes.
    if (m_results.size() == 1) showResult();
    if (!isCurrent) return AnswerWatch::getInstance()->keepWaiting();
    HandlerPvpEvent event(HandlerPvpEvent::PVP_END);
    // Points at the caller's message, so listeners may use it only while the event is being
    // dispatched.
    event.end = &message;
    dispatchEvent(event);
}

// Needs a non-empty queue. The rank and rewards kept here belong to the result on display, and
// each further result overwrites them.
void HandlerPvp::showResult() {
    const MsgPvpEnd& end = m_results.front();
    m_rank = end.rank;
    m_rewards = end.rewardCoins;
    auto* box = MsgBoxPvpResult::getInstance();
    box->setupUi(isCurrentMatch(end), &end);
    box->show(this, &HandlerPvp::onResultClosed);
}

void HandlerPvp::onResultClosed(MsgBoxEvent&) {
    if (m_results.empty()) return;
    // Must be asked before pop_front, which destroys the entry that the answer depends on.
    const bool wasCurrent = isCurrentMatch(m_results.front());
    m_results.pop_front();
    if (wasCurrent) leavePvpRoom(true);
    if (!m_results.empty()) showResult();
}
