/*
 * Turns down a seeded choice of the requests that clients make of a sample server. begin() draws
 * from m_dice which request types are refused, and each hit arms a one-time handler through
 * refuseAlways() or refuseSteps(). A handler that fires takes its type out of m_refused, arms
 * itself anew while m_isOn holds, and then sends the refusal. The spinEnded hook records the last
 * spin, whose lines and bet are needed to restore a bonus game or to repeat the state.
 */
#include "tests/game/RefusingServer.h"

#include "messages/CardGambleMessages.h"
#include "messages/DailyPvpMessages.h"
#include "messages/MetaGameMessages.h"
#include "messages/MiniGameMessages.h"
#include "messages/PvpMessages.h"
#include "messages/ScatterGameMessages.h"
#include "messages/SpinMessages.h"
#include "messages/ThemeMessages.h"
#include "messages/VikingMessages.h"
#include "server/BonusGames.h"
#include "tests/support/RefuseWith.h"

namespace {

constexpr int REFUSED = 3;  // 1 is a yes to some requests, and 2 an end

// Each kind of bonus game has its answer, and there is one that all of them may get.
void refuseStep(Connection& client, MsgMiniGameStageRequest& request) {
    using Request = MsgMiniGameStageRequest;
    switch (request.requestType) {
        case Request::RT_RESPIN:
            return refuseWith<MsgMiniGameRespinSpinResult>(REFUSED)(client, request);
        case Request::RT_FIND_PAIR:
            return refuseWith<MsgFindPairMiniGameAck>(REFUSED)(client, request);
        case Request::RT_AGE_OF_STEAM: {
            MsgMiniGameChoiceBetReturn refusal;
            refusal.result = REFUSED;
            refusal.picksLeft = 1;  // it isn't used up
            return client.send(refusal);
        }
        case Request::RT_NEW_MEOWING:
        case Request::RT_ZEUS:
            return refuseWith<MsgMiniGameStartSpinReturn>(REFUSED)(client, request);
        default:
            // A type without a case of its own gets the same answer that COMMON sends for every
            // type.
            return refuseWith<MsgMiniGameStageResponse>(REFUSED)(client, request);
    }
}

}  // namespace

RefusingServer::RefusingServer(SampleServer& server) : m_server(server) {
    const auto guard = server.lock();
    // The hook holds this object, which must therefore live as long as the server can still end
    // spins.
    server.hooks.spinEnded.add([this](Player& player, const PlayedSpin& spin) {
        // Noted even while refusals are off, so a spin from before begin() can supply the lines
        // and bet.
        m_lastSpin = {spin.themeId, spin.lines, spin.bet};
        const bool isFreeNext = player.account.freeSpins[spin.themeId].left > 0;
        // Once a free spin is due, spins are refused even if the draw in begin() missed them.
        if (m_isOn && m_areFreeSpinsRefused && isFreeNext) refuseAlways<MsgStartSpin, MsgStartSpinReturn>();
    });
}

void RefusingServer::begin(uint32_t seed) {
    constexpr uint32_t SELDOM = 8;  // without spins there is little else to ask for
    const auto guard = m_server.lock();
    m_isOn = true;
    // The seed fixes the draws below in their order, so a line added or moved here changes what
    // the later ones get from the same seed.
    m_dice.seed(seed);
    m_areFreeSpinsRefused = m_dice() % 2 == 0;
    // One chance in 8, against one in 3 where oneIn is left at its default.
    refuse<MsgStartSpin, MsgStartSpinReturn>(SELDOM);
    refuse<MsgSpeciThemeSpin, MsgSpeciThemeSpinRet>(SELDOM);
    refuse<MsgPvpStartSpin, MsgPvpStartSpinReturn>(SELDOM);
    refuse<MsgDailyPvpStartSpin, MsgDailyPvpStartSpinRet>(SELDOM);
    refuse<MsgLeaveTheme, MsgLeaveThemeReturn>();
    refuse<MsgDailyPvpLeaveRoom, MsgDailyPvpLeaveRoomRet>();

    refuse<MsgMiniGameEnterRequest, MsgMiniGameEnterResponse>();
    // The remainder is 0, 1 or 2, so STEP_REFUSALS itself is never picked: a draw of 7 gives 1,
    // which is COMMON.
    m_stepRefusal = static_cast<StepRefusal>(m_dice() % STEP_REFUSALS);
    if (m_dice() % 2 == 0) refuseSteps();
    refuse<MsgScatterGameRequestSpin, MsgScatterGameIconInfoRet>();
    refuse<MsgScatterGameClaimReward, MsgScatterGameClaimRewardRet>();
    refuse<MsgSelectBet, MsgSelectBetRet>();
    refuse<MsgPlayerMetaGame, MsgPlayerMetaGameRet>();
    refuse<MsgResetMetaGame, MsgResetMetaGameRet>();
    refuse<MsgEndMetaGame, MsgEndMetaGameRet>();
    refuse<MsgStartDoubleSpecialA, MsgStartDoubleSpecialARet>();
    refuse<MsgClaimDoubleSpecialA, MsgClaimDoubleSpecialARet>();
    refuse<MsgRetryDoubleSpecialA, MsgRetryDoubleSpecialARet>();

    refuse<MsgSelectFreespin, MsgSelectFreespinRet>();
    refuse<MsgEnterMlp, MsgEnterMlpRet>();
    refuse<MsgEndMlp, MsgEndMlpRet>();
    refuse<MsgUnlockForkKnox, MsgUnlockForkKnoxRet>();
    refuse<MsgEnterForkKnox, MsgEnterForkKnoxRet>();
    refuse<MsgSelForkKnox, MsgSelForkKnoxRet>();
    refuse<MsgEndForkKnox, MsgEndForkKnoxRet>();
    refuse<MsgEnterDailyPvpMiniGame, MsgEnterDailyPvpMiniGameRet>();
    refuse<MsgSelectDailyMiniGame, MsgSelectDailyMiniGameRet>();
    refuse<MsgEndDailyMiniGame, MsgEndDailyMiniGameRet>();
}

void RefusingServer::end() {
    const auto guard = m_server.lock();
    // Armed handlers stay in place. Each refuses one more request, finds m_isOn false and does not
    // arm again.
    m_isOn = false;
}

template <class Request, class Answer>
void RefusingServer::refuse(uint32_t oneIn) {
    // Drawn once for the request type, not for each request: with oneIn at 3, a draw of 9 arms the
    // refusal and 10 does not. oneIn must not be 0.
    if (m_dice() % oneIn == 0) refuseAlways<Request, Answer>();
}

template <class Request, class Answer>
void RefusingServer::refuseAlways() {
    // The insertion fails when this type is already armed, which keeps two handlers from waiting
    // for the same request.
    if (!m_refused.insert(Request::ID).second) return;
    m_server.answerOnce<Request>([this](Connection& client, Request& request) {
        // This has to come before arming again, or the insertion would fail and the refusals would
        // stop here.
        m_refused.erase(Request::ID);
        if (m_isOn) refuseAlways<Request, Answer>();
        // The player is in one theme at a time, so its way out needs no name.
        if constexpr (std::is_same_v<Request, MsgLeaveTheme>) request.themeId *= m_dice() % 2;
        refuseWith<Answer>(REFUSED)(client, request);
        tellStateAgain(client);
    });
}

// The game that he has entered is due again.
void RefusingServer::refuseSteps() {
    using Request = MsgMiniGameStageRequest;
    if (!m_refused.insert(Request::ID).second) return;
    m_server.answerOnce<Request>([this](Connection& client, Request& request) {
        m_refused.erase(Request::ID);
        if (m_isOn) refuseSteps();
        Account* account = m_server.findUser(client.userId);
        // A game is given back only when none is left in the theme he is in. With one still due,
        // another would leave him two.
        if (account && account->themeId == request.themeId && countBonusGames(*account, request.themeId) == 0) {
            awardBonusGame(*account, {request.themeId, m_lastSpin.lines, m_lastSpin.bet});
        }
        if (m_stepRefusal == ITS_OWN) return refuseStep(client, request);
        // COMMON carries 3 and EMPTY carries 0, both in the same type of answer.
        refuseWith<MsgMiniGameStageResponse>(m_stepRefusal == COMMON ? REFUSED : 0)(client, request);
    });
}

// As to one who has just come in.
void RefusingServer::tellStateAgain(Connection& client) {
    Account* account = m_server.findUser(client.userId);
    if (!account || account->themeId == 0) return;
    Player player{m_server, *account, client};
    // The lines and bet belong to the theme of the last spin. In another theme this message is
    // left out, and only the entered hook runs.
    if (m_lastSpin.themeId == account->themeId) {
        MsgSyncThemeInfo state;
        state.themeId = account->themeId;
        state.defaultLines = static_cast<int16_t>(m_lastSpin.lines);
        state.defaultBet = m_lastSpin.bet;
        state.freeCount = account->freeSpins[account->themeId].left;
        state.bonusGameCount = countBonusGames(*account, account->themeId);
        player.send(std::move(state));
    }
    m_server.hooks.entered(player, account->themeId);
}
