/*
 * Leads a mini game through its exchange with the server: idle, entering, in game, perhaps waiting
 * for a stage or a respin, leaving, and idle again. A request checks the state and moves it before
 * it sends. The handler of the answer checks the state, the game type or both, stores what came
 * and raises an event, on which the game reads the data through the getters. The enter answer
 * brings the game type, which decides what events follow and how a refusal is passed on.
 */
#include "modules/mini_game/HandlerMiniGame.h"

#include <algorithm>

#include "modules/in_game/HandlerFreeSpinControl.h"
#include "modules/in_game/HandlerNewRolling.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/lobby/themes/HandlerLobby.h"
#include "modules/mini_game/HandlerMiniAgeOfSteamEvent.h"
#include "modules/mise/AnswerWatch.h"
#include "modules/mise/HandlerMise.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "modules/scene/Whereabouts.h"
#include "platform/IUiInterface.h"
#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

namespace {

bool isPlayingPvp() { return HandlerPvp::getInstance()->isInPvpRoom(); }

// Whether an answer is one that was waited for; the log tells when it isn't, and the waiting goes on.
bool isExpected(bool condition, const char* complaint) {
    // Callers join their checks with ||, so an answer that fails the first one is logged once and
    // not twice.
    if (condition) return true;
    LogUtil::getInstance()->error("%s", complaint);
    AnswerWatch::getInstance()->keepWaiting();
    return false;
}

const char* describePickError(uint8_t result) {
    switch (result) {
        case 1:
            return "Minigame error, no more minigames to use.";
        case 3:
            return "Minigame error, other error.";
        case 4:
            return "Minigame error, no more spin.";
        case 5:
            return "Minigame error, no more coins.";
        // A result of 2 ends here too, like any other that isn't listed.
        default:
            return "Minigame error, system error.";
    }
}

// Past the end of every result for a place outside the reels.
size_t getCellIndex(int row, int reel) {
    // Cells count row by row: with 5 columns, row 1 and reel 2 give cell 7. SIZE_MAX is below no
    // vector's size, so the getters catch a bad place and a missing result with one comparison.
    return GameDefine::isCell(row, reel) ? static_cast<size_t>(row * GameDefine::COLUMNS + reel) : SIZE_MAX;
}

}  // namespace

HandlerMiniGame* HandlerMiniGame::getInstance() { return onlyOne<HandlerMiniGame>(); }

bool HandlerMiniGame::initialize() {
    subscribe(&HandlerMiniGame::onMiniGameEnterResponse);
    subscribe(&HandlerMiniGame::onMiniGameStageResponse);
    subscribe(&HandlerMiniGame::onMiniGameAgeOfSteamResponse);
    subscribe(&HandlerMiniGame::onMiniGameResult);
    subscribe(&HandlerMiniGame::onMiniGameLeaveResponse);
    subscribe(&HandlerMiniGame::onMiniGameRespinSpinResult);
    subscribe(&HandlerMiniGame::onMiniGameRespinLineReturn);
    subscribe(&HandlerMiniGame::onMiniGameFindPairReturn);
    subscribe(&HandlerMiniGame::onMiniGameRewardReturn);
    subscribe(&HandlerMiniGame::onMiniGameSpinReturn);
    subscribe(&HandlerMiniGame::onMiniGameSpinRewardLineReturn);
    subscribe(&HandlerMiniGame::onMiniGameBigWinInfo);
    subscribe(&HandlerMiniGame::onMiniGameJackpotAward);
    return true;
}

bool HandlerMiniGame::reset() {
    // An enter or leave answer that comes after this, with no new request, finds the wrong state
    // and is only logged.
    m_eState = MGS_IDLE;
    m_eGametype = GAME_TYPE_FLIP_CARD;
    m_game = {};
    m_respin = {};
    m_pair = {};
    m_spin = {};
    clearAllLuaEvents();
    return true;
}

int HandlerMiniGame::getCurrThemeId() const { return Whereabouts::getInstance()->getThemeId(); }

int HandlerMiniGame::getMaxLines() const {
    return isPlayingPvp() ? HandlerPvp::getInstance()->getMaxLines() : HandlerTheme::getInstance()->getMaxLines();
}

int HandlerMiniGame::getRateInfo(int index) const {
    return index >= 0 && index < std::ssize(m_game.rates) ? m_game.rates[index] : 0;
}

int HandlerMiniGame::getIconId(int row, int reel) const {
    const size_t cell = getCellIndex(row, reel);
    return cell < m_respin.icons.size() ? m_respin.icons[cell] : 0;
}

bool HandlerMiniGame::hasWildIconAtPos(int row, int reel) const {
    return GameDefine::isCell(row, reel) &&
           std::ranges::count(m_respin.wildCells, row * GameDefine::COLUMNS + reel) > 0;
}

int HandlerMiniGame::getRespinResult(int index) const {
    if (index >= 0 && index < std::ssize(m_respin.results)) return m_respin.results[index];
    // A wrong index counts as a mistake of the caller here, while the getters for icons and rates
    // return a default without a word.
    ASSERT_ERROR();
    return 0;
}

IconCell HandlerMiniGame::getIconInfo(int row, int reel) const {
    const size_t cell = getCellIndex(row, reel);
    // Before a spin is answered every cell reads as icon 1.
    return cell < m_spin.icons.size() ? m_spin.icons[cell] : IconCell{.extra = 0, .iconId = 1};
}

void HandlerMiniGame::logEnterStep(ENTER_STEP step, int miniGameId) const {
    constexpr int BONUS_GAME_ENTRY = 2;
    // The numbers go out in the server log, so they have to keep their values.
    enum REASON { NONE = 0, NO_CONNECTION = 1, REFUSED = 2 };
    REASON reason = NONE;
    if (step == STEP_ENTER_NOT_SENT || step == STEP_PACKAGES_FAILED) reason = NO_CONNECTION;
    if (step == STEP_ENTER_REFUSED) reason = REFUSED;
    HandlerMise::getInstance()->serverLog(BONUS_GAME_ENTRY, step, reason, getCurrThemeId(), miniGameId);
}

// --- Requests

// What could not be sent goes out with the next message, so the answer may still come.
bool HandlerMiniGame::requestEnterMiniGame() {
    if (m_eState != MGS_IDLE) {
        ASSERT_ERROR();
        return false;
    }
    // Set before sending, so a second call stops at the check above until the answer has come and
    // the game has been left.
    m_eState = MGS_REQUESTING_ENTER;
    MsgMiniGameEnterRequest request;
    request.themeId = getCurrThemeId();
    const int miniGameId = HandlerLobby::getInstance()->getMiniGameId(request.themeId);
    if (IMsgMgr::getInstance()->sendMessage(&request)) {
        LogUtil::getInstance()->info("request enter minigame id is%d, theme id is %d", miniGameId, request.themeId);
        logEnterStep(STEP_ENTER_SENT, miniGameId);
    } else {
        logEnterStep(STEP_ENTER_NOT_SENT, miniGameId);
    }
    // Both lists grow from respin to respin, so a new game has to begin with them empty.
    m_respin.wildCells.clear();
    m_respin.winLines.clear();
    return true;
}

// The way of all steps within a game. A nextState that waits blocks further requests until the
// answer puts MGS_IN_GAME back. With MGS_IN_GAME as nextState another request may follow at once,
// and the answer is checked by the game type alone. The last argument carries the stage or the
// picked card, and the other steps leave it at its default.
bool HandlerMiniGame::requestStep(MsgMiniGameStageRequest::REQUEST_TYPE type, STATE nextState, int stageOrIndex) {
    if (m_eState != MGS_IN_GAME) {
        ASSERT_ERROR();
        return false;
    }
    m_eState = nextState;
    MsgMiniGameStageRequest request;
    request.requestType = type;
    request.themeId = getCurrThemeId();
    request.stageOrIndex = stageOrIndex;
    IMsgMgr::getInstance()->sendMessage(&request);
    // True means that the step was allowed, not that it has been sent.
    return true;
}

bool HandlerMiniGame::requestMiniGameStage() {
    // A game of one answer asks in this way too, but its success arrives in onMiniGameResult and
    // not in onMiniGameStageResponse.
    if (m_eGametype != GAME_TYPE_FLIP_CARD && m_eGametype != GAME_TYPE_PICK && m_eGametype != GAME_TYPE_ONE_ANSWER) {
        ASSERT_ERROR();
        return false;
    }
    return requestStep(MsgMiniGameStageRequest::RT_STAGE, MGS_REQUESTING_STAGE, m_game.stage);
}

bool HandlerMiniGame::requestMiniGameFindPair(int pick) {
    return requestStep(MsgMiniGameStageRequest::RT_FIND_PAIR, MGS_IN_GAME, pick);
}

bool HandlerMiniGame::requestMiniGameRespinSpin() {
    // The handler of the answer takes nothing but this type, whatever the enter answer said.
    m_eGametype = GAME_TYPE_RESPIN;
    return requestStep(MsgMiniGameStageRequest::RT_RESPIN, MGS_REQUESTING_RESPIN_SPIN);
}

bool HandlerMiniGame::requestMiniGameAgeOfSteamSelect() {
    return requestStep(MsgMiniGameStageRequest::RT_AGE_OF_STEAM, MGS_IN_GAME);
}

bool HandlerMiniGame::requestMiniGameNewMeowingSpin() {
    return requestRollingSpin(MsgMiniGameStageRequest::RT_NEW_MEOWING);
}

bool HandlerMiniGame::requestMiniGameZeusSpin() { return requestRollingSpin(MsgMiniGameStageRequest::RT_ZEUS); }

bool HandlerMiniGame::requestRollingSpin(MsgMiniGameStageRequest::REQUEST_TYPE type) {
    // The cells and wins of a spin are appended as they arrive, so those of the last spin have to
    // go first. In another state they are left alone, and requestStep refuses the call.
    if (m_eState == MGS_IN_GAME) {
        m_spin = {};
        ++m_game.spinOperateId;
    }
    return requestStep(type, MGS_IN_GAME);
}

bool HandlerMiniGame::requestLeaveMiniGame() {
    if (m_eState != MGS_IN_GAME) {
        ASSERT_ERROR();
        return false;
    }
    m_eState = MGS_REQUESTING_LEAVE;
    // Takes back what a win has set here, so that it doesn't outlast the game.
    HandlerRole::getInstance()->setAddCoinsForDisplay(0);
    HandlerPvp::getInstance()->updateDiaplayValueToLatest();
    MsgMiniGameLeaveRequest request;
    request.themeId = getCurrThemeId();
    IMsgMgr::getInstance()->sendMessage(&request);
    return true;
}

// --- Answers

// A refusal starts the game too: whoever waits for it ends on nothing else, and the game reads the result itself.
void HandlerMiniGame::onMiniGameEnterResponse(const MsgMiniGameEnterResponse& message) {
    LogUtil::getInstance()->info("HandlerMiniGame::onMiniGameEnterResponse");
    if (!isExpected(m_eState == MGS_REQUESTING_ENTER, "state error, m_eState must be MGS_REQUESTING_ENTER")) return;
    LogUtil::getInstance()->info("HandlerMiniGame::onMiniGameEnterResponse success");
    // Set after a refusal too, because requestLeaveMiniGame demands it and the game is left in the
    // usual way.
    m_eState = MGS_IN_GAME;
    m_game.result = message.result;
    if (message.result == 0) {
        m_game.stage = 1;
        m_game.bet = message.bet;
    }
    logEnterStep(message.result == 0 ? STEP_ENTERED : STEP_ENTER_REFUSED,
                 HandlerLobby::getInstance()->getMiniGameId(getCurrThemeId()));
    // Tells of the answer only, while the type is still that of the game before. The event that
    // opens the game comes once the type is stored.
    raise(HandlerMiniGameEvent::ENTER_MINI_GAME_RESPONSE);

    m_eGametype = message.miniGameType;
    switch (m_eGametype) {
        case GAME_TYPE_ONE_ANSWER:
            // No opening event yet: it is raised by onMiniGameResult or, after a refusal, by
            // onStepRefused.
            requestMiniGameStage();
            return;
        case GAME_TYPE_AGE_OF_STEAM:
            return raise(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME_AGE_OF_STEAM);
        case GAME_TYPE_NEW_MEOWING:
            return raise(HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME45);
        case GAME_TYPE_ZEUS:
            return raise(HandlerMiniGameEvent::TIME_TO_ENTER_NIMI_GAME_ROLLING_ICON_THEME46);
        default:
            return raise(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME);
    }
}

// Not among free spins, whose sum contains it.
void HandlerMiniGame::holdBackWin(int64_t coins) {
    if (isPlayingPvp() || HandlerFreeSpinControl::getInstance()->isFreeSpining()) return;
    HandlerRole::getInstance()->setAddCoinsForDisplay(coins);
}

void HandlerMiniGame::holdBackTotalWin() const {
    int64_t win = 0;
    // A bet of 200 and a rate of 15 hold back 3000. If the product doesn't fit into 64 bits,
    // nothing is held back.
    if (!__builtin_mul_overflow(m_game.bet, m_game.totalRate, &win)) holdBackWin(win);
}

// A server may refuse the step of any game with the answer of the pick games.
void HandlerMiniGame::onMiniGameStageResponse(const MsgMiniGameStageResponse& message) {
    const bool isPickGame = m_eGametype == GAME_TYPE_FLIP_CARD || m_eGametype == GAME_TYPE_PICK;
    // This has to come before the checks, which would log the refusal as an answer of the wrong
    // type. A refused pick game goes on below, and its event leads the game to the result in
    // m_game.
    if (!isPickGame && message.result != 0) return onStepRefused(message.result);
    if (!isExpected(isPickGame, "game type error, m_eGametype must be GAME_TYPE_FLIP_CARD") ||
        !isExpected(m_eState == MGS_REQUESTING_STAGE, "state error, m_eState must be MGS_REQUESTING_STAGE")) {
        return;
    }
    m_eState = MGS_IN_GAME;
    m_game.result = message.result;
    m_game.stage = message.stage;
    m_game.totalRate = message.totalRate;
    m_game.rates = message.rates;
    // Until the game is over the total may still change with the next stage, so it isn't a win
    // yet.
    if (isGameOver()) holdBackTotalWin();
    raise(HandlerMiniGameEvent::MINI_GAME_STAGE_RESPONSE);
}

// As if it had been refused with the game's own answer.
void HandlerMiniGame::onStepRefused(int8_t result) {
    // Makes an answer of the type the handler takes, found from the member pointer, and fills in
    // the result alone; the other fields keep their defaults. The handler then applies its own
    // checks and events: a refusal of 3 in Age of Steam arrives as MINI_AGEOFSTEAM_CHOICE_SELECT
    // with a result of 3.
    const auto refuse = [&]<class Answer>(void (HandlerMiniGame::*handle)(const Answer&)) {
        Answer refusal;
        refusal.result = result;
        (this->*handle)(refusal);
    };
    switch (m_eGametype) {
        case GAME_TYPE_RESPIN:
            return refuse(&HandlerMiniGame::onMiniGameRespinSpinResult);
        case GAME_TYPE_ONE_ANSWER:
            // With no stage request open, the event below would open the game a second time.
            if (m_eState != MGS_REQUESTING_STAGE) return;
            m_eState = MGS_IN_GAME;
            m_game.result = result;
            return raise(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME);  // which ends it
        case GAME_TYPE_FIND_PAIR:
            return refuse(&HandlerMiniGame::onMiniGameFindPairReturn);
        case GAME_TYPE_AGE_OF_STEAM:
            return refuse(&HandlerMiniGame::onMiniGameAgeOfSteamResponse);
        case GAME_TYPE_NEW_MEOWING:
        case GAME_TYPE_ZEUS:
            return refuse(&HandlerMiniGame::onMiniGameSpinReturn);
        default:
            return;  // it asks for nothing
    }
}

void HandlerMiniGame::onMiniGameAgeOfSteamResponse(const MsgMiniGameChoiceBetReturn& message) {
    if (!isExpected(m_eGametype == GAME_TYPE_AGE_OF_STEAM, "game type error, no pick of Age of Steam")) return;
    // An error is logged, but the event goes out all the same with the result in its answer, so
    // whoever waits for the pick hears of it.
    if (message.result != 0) LogUtil::getInstance()->error("%s", describePickError(message.result));
    HandlerMiniAgeOfSteamEvent event(HandlerMiniAgeOfSteamEvent::MINI_AGEOFSTEAM_CHOICE_SELECT);
    event.answer = message;
    dispatchEvent(event);
}

void HandlerMiniGame::onMiniGameResult(const MsgMiniGameResult& message) {
    if (!isExpected(m_eGametype == GAME_TYPE_ONE_ANSWER, "game type error, no game of one answer") ||
        !isExpected(m_eState == MGS_REQUESTING_STAGE, "state error, m_eState must be MGS_REQUESTING_STAGE")) {
        return;
    }
    // The message has coins, so the rate is worked out: 3000 coins at a bet of 200 give 15. The
    // division drops any remainder, which is why the win held back below is the message's own. A
    // bet of 0 gives a rate of 0 and no division.
    m_game.totalRate = m_game.bet > 0 ? static_cast<int>(message.winCoins / m_game.bet) : 0;
    m_game.resultBytes = {};
    m_game.resultBytes.writeBuffer(message.resultData.data(), static_cast<int>(message.resultData.size()));
    // Writing has moved the position to the end, and the game reads from the start.
    m_game.resultBytes.setPosition(0);
    m_eState = MGS_IN_GAME;
    holdBackWin(message.winCoins);
    raise(HandlerMiniGameEvent::TIME_TO_ENTER_MINI_GAME);
}

void HandlerMiniGame::onMiniGameLeaveResponse(const MsgMiniGameLeaveResponse& message) {
    if (!isExpected(m_eState == MGS_REQUESTING_LEAVE, "state error, m_eState must be MGS_REQUESTING_LEAVE")) return;
    // Idle before the event goes out, so a listener may ask for the next mini game at once.
    m_eState = MGS_IDLE;
    if (isPlayingPvp()) {
        HandlerPvp::getInstance()->updateBonusGameCount(message.bonusGameCount);
    } else {
        HandlerTheme::getInstance()->updateBonusGameCount(message.bonusGameCount);
    }
    // Spins add to these sums, so the next game on the reels has to find them empty. The type
    // stays, as the switch below still needs it.
    if (isPlayedOnReels()) {
        m_spin = {};
        m_game.totalWin = 0;
    }
    switch (m_eGametype) {
        case GAME_TYPE_AGE_OF_STEAM:
            return raise(HandlerMiniGameEvent::LEAVE_MINI_GAME_AGE_OF_STEAM_RESPONSE);
        case GAME_TYPE_NEW_MEOWING:
            return raise(HandlerMiniGameEvent::LEAVE_MINI_GAME_ROLLING_ICON_THEME45_RESPONSE);
        case GAME_TYPE_ZEUS:
            return raise(HandlerMiniGameEvent::LEAVE_MINI_GAME_ROLLING_ICON_THEME46_RESPONSE);
        default:
            return raise(HandlerMiniGameEvent::LEAVE_MINI_GAME_RESPONSE);
    }
}

void HandlerMiniGame::addWildCell(int cell) {
    // The same cell can be reported as the wild position and again among the icons, and it counts
    // once.
    if (std::ranges::count(m_respin.wildCells, cell) == 0) m_respin.wildCells.push_back(cell);
}

void HandlerMiniGame::onMiniGameRespinSpinResult(const MsgMiniGameRespinSpinResult& message) {
    if (!isExpected(m_eGametype == GAME_TYPE_RESPIN, "game type error, m_eGametype must be GAME_TYPE_RESPIN") ||
        !isExpected(m_eState == MGS_REQUESTING_RESPIN_SPIN,
                    "state error, m_eState must be MGS_REQUESTING_RESPIN_SPIN")) {
        return;
    }
    m_eState = MGS_IN_GAME;
    m_game.result = message.result;
    m_game.totalRate = message.totalRate;
    m_respin.wildPos = message.wildPos;
    m_respin.icons = message.icons;
    m_respin.results = message.respinResults;
    // Wild cells of earlier respins stay in the list. With an obtained wild at 7 and wild icons at
    // 2 and 7, an empty list becomes 7, 2.
    if (obtainWild()) addWildCell(m_respin.wildPos);
    for (int cell = 0; cell < std::ssize(message.icons); ++cell) {
        if (message.icons[cell] == GameDefine::ICON_WILD) addWildCell(cell);
    }
    if (m_game.totalRate != 0) holdBackTotalWin();
    raise(HandlerMiniGameEvent::MINI_GAME_RESPIN_SPIN_RESPONSE);
}

void HandlerMiniGame::onMiniGameRespinLineReturn(const MsgMiniGameRespinLineReturn& message) {
    // Line ids start at 1 and the stored lines at 0, so id 5 is kept as 4. The closing message and
    // ids that are no line add nothing.
    if (!message.isLast && GameDefine::isLineId(message.lineId)) m_respin.winLines.push_back(message.lineId - 1);
}

void HandlerMiniGame::onMiniGameFindPairReturn(const MsgFindPairMiniGameAck& message) {
    if (!isExpected(m_eGametype == GAME_TYPE_FIND_PAIR, "game type error, m_eGametype must be GAME_TYPE_FLIP_CARD")) {
        return;
    }
    m_game.result = message.result;
    m_pair = message;
    raise(HandlerMiniGameEvent::MINI_GAME_FIND_PAIR_RESPONSE);
}

void HandlerMiniGame::onMiniGameRewardReturn(const MsgMiniGameReward& message) {
    // Value and coins travel in the event alone; nothing is kept here.
    dispatchEvent(HandlerMiniGameEvent(HandlerMiniGameEvent::NOTICE_MINIGAME_REWARD_COINS, message.rewardValue,
                                       message.rewardCoins));
}

// No line has to follow a refusal.
void HandlerMiniGame::onMiniGameSpinReturn(const MsgMiniGameStartSpinReturn& message) {
    if (!isExpected(isPlayedOnReels(), "game type error, no game of spins")) return;
    if (message.result != 0) return raise(HandlerMiniGameEvent::MINIGAME_SPIN_RETURN);
    // From here on no event is raised: the win lines follow in their own messages, and the last of
    // those tells that the spin is complete.
    m_spin.win = message.winCoins;
    // On overflow the builtin leaves a wrapped number, which 0 replaces.
    if (__builtin_add_overflow(m_game.totalWin, message.winCoins, &m_game.totalWin)) m_game.totalWin = 0;
    HandlerRole::getInstance()->setAddCoinsForDisplay(message.winCoins);
    m_spin.icons.insert(m_spin.icons.end(), message.cells.begin(), message.cells.end());
    HandlerNewRolling::getInstance()->resolveNewGameResultIcon(m_spin.icons, true);
}

void HandlerMiniGame::onMiniGameSpinRewardLineReturn(const MsgMiniGameSpinRewardLineReturn& message) {
    if (!isExpected(isPlayedOnReels(), "game type error, no game of spins")) return;
    // The closing message is taken for no win of its own; by now m_spin holds the cells and wins a
    // listener may read.
    if (message.isLast) return raise(HandlerMiniGameEvent::MINIGAME_SPIN_RETURN);
    const auto win = WIN_INFO_tag::from(message.getLine());
    if (!win) return;
    for (const CellPosition& cell : win->cells) {
        // Looks into the cells stored by onMiniGameSpinReturn, so they have to come before the
        // lines. A single jackpot icon in a winning line is enough.
        if (getIconInfo(cell.row, cell.column).iconId == GameDefine::ICON_JACKPOT) m_spin.isJackpotWin = true;
    }
    m_spin.wins.push_back(*win);
}
