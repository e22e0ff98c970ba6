/*
 * Keeps the state of the meta game as the server tells it and sends the player's requests. Info
 * messages fill the case of tokens; the answer to a bet selection fills the board; answers to
 * runs, resets and the end then update the board's result. Each handled answer raises an event,
 * after which the views read the new state through the getters. A change of theme wipes case and
 * board, and the next info message counts as the first again.
 */
#include "modules/meta_game/HandlerMetaGame.h"

#include <algorithm>

#include "modules/in_game/HandlerGame.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/in_game/vikingTheme/HandlerViking.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "platform/LogUtil.h"
#include "utils/Localization.h"
#include "utils/OnlyOne.h"

namespace {

template <class Request>
void requestForTheme(int themeId) {
    Request request;
    request.themeId = themeId;
    IMsgMgr::getInstance()->sendMessage(&request);
}

// Ids run from 0 to 17; others from the server must not get into the board.
bool isCardId(int id) { return id >= 0 && id < HandlerMetaGame::NUM_CARDS; }

// Gives an empty text for a code other than these two.
std::string describeResetFailure(int result) {
    enum { NO_RESET_LEFT = 2, NOTHING_TO_RESET = 3 };
    if (result == NO_RESET_LEFT) return locateGetTranslation("Reset failed, already max reset time");
    if (result == NOTHING_TO_RESET) return locateGetTranslation("Reset failed, need't reset.");
    return {};
}

}  // namespace

HandlerMetaGame* HandlerMetaGame::getInstance() { return onlyOne<HandlerMetaGame>(); }

bool HandlerMetaGame::initialize() {
    subscribe(&HandlerMetaGame::onMsgRewardMetaGameInfo);
    subscribe(&HandlerMetaGame::onMsgSelectBetRet);
    subscribe(&HandlerMetaGame::onMsgPlayerMetaGameRet);
    subscribe(&HandlerMetaGame::onMsgResetMetaGameRet);
    subscribe(&HandlerMetaGame::onMsgEndMetaGameRet);
    auto* game = HandlerGame::getInstance();
    game->registerEvent(HandlerGameEvent::EXIT_THEME, this, &HandlerMetaGame::onResetThemeMetagameInfo);
    game->registerEvent(HandlerGameEvent::ENTER_THEME, this, &HandlerMetaGame::onResetThemeMetagameInfo);
    // Those two are raised for standard themes only, and not when one is left straight for another theme.
    for (const std::string& change : {HandlerThemeEvent::ENTER_THE_AGEOFSTEAM, HandlerThemeEvent::LEAVE_THE_AGEOFSTEAM,
                                      HandlerThemeEvent::ENTER_THE_NEWMEOWING, HandlerThemeEvent::ENTER_THE_ZEUS}) {
        HandlerTheme::getInstance()->registerEvent(change, this, &HandlerMetaGame::onResetThemeMetagameInfo);
    }
    HandlerViking::getInstance()->registerEvent(HandlerVikingEvent::ENTER_VIKING_GAME, this,
                                                &HandlerMetaGame::onResetThemeMetagameInfo);
    return true;
}

bool HandlerMetaGame::reset() {
    // Makes the next info message raise INIT instead of UPDATE, and keeps its token count from
    // being reported as a change.
    m_isFirstInfoPending = true;
    return resetMetagameInfo();
}

bool HandlerMetaGame::resetMetagameInfo() {
    m_case = {};
    m_board = {};
    return true;
}

void HandlerMetaGame::onResetThemeMetagameInfo() {
    reset();
    // Until an info message arrives, the new theme counts as one without a meta game. A plain
    // reset() leaves this flag alone.
    m_isAboutMetagame = false;
}

void HandlerMetaGame::doSelectMetaGameCard(int themeId) { requestForTheme<MsgSelectBet>(themeId); }
void HandlerMetaGame::doPlayMetaGame(int themeId) { requestForTheme<MsgPlayerMetaGame>(themeId); }
void HandlerMetaGame::doResetMetaGame(int themeId) { requestForTheme<MsgResetMetaGame>(themeId); }
void HandlerMetaGame::doEndMetaGame(int themeId) { requestForTheme<MsgEndMetaGame>(themeId); }

int HandlerMetaGame::getLessMetaCoinNum() const {
    // With 1 token 2 are needed; with 4 the difference of -1 is raised to 0.
    return std::max(METAGAME_CASE_COIN_NUM - static_cast<int>(m_case.tokens.size()), 0);
}

int HandlerMetaGame::getNewAddBetIndex() const {
    const int newest = static_cast<int>(m_case.tokens.size()) - 1;
    // 2 tokens give index 1. No token, or more than three, gives 0, so a result of 0 does not
    // prove that a token is there.
    return newest >= 0 && newest < METAGAME_CASE_COIN_NUM ? newest : 0;
}

int64_t HandlerMetaGame::getMetagameNewBet() const {
    // With no token the index is 0, which getMetagameBetFromCoinIndex finds out of range, so the
    // bet is 0 then too.
    return std::ssize(m_case.tokens) > METAGAME_CASE_COIN_NUM ? 0 : getMetagameBetFromCoinIndex(getNewAddBetIndex());
}

int64_t HandlerMetaGame::getMetagameBetFromCoinIndex(int index) const {
    return index >= 0 && index < std::ssize(m_case.tokens) ? m_case.tokens[index] : 0;
}

bool HandlerMetaGame::isNeedSelectBet() const {
    // Leading zeros are skipped: {0, 50, 50} needs no choice, {50, 100, 50} does. If there is no
    // bet other than 0, first is the end, the range below is empty and *first is not read.
    const auto first = std::ranges::find_if(m_case.tokens, [](int64_t bet) { return bet != 0; });
    return std::any_of(first, m_case.tokens.end(), [&](int64_t bet) { return bet != *first; });
}

int64_t HandlerMetaGame::randGetNotSelectedBet() {
    if (m_board.tokensNotUsed.empty()) return 0;
    // Taken from the back: after 20 was used of {10, 20, 30}, the calls give 30, 10 and then 0.
    const int64_t bet = m_board.tokensNotUsed.back();
    m_board.tokensNotUsed.pop_back();
    return bet;
}

const HandlerMetaGame::Card* HandlerMetaGame::getMetagameIconInfoFromViewIndex(int cardId, bool current) const {
    const auto& cards = current ? m_board.cards : m_board.previousCards;
    const auto found = cards.find(cardId);
    return found == cards.end() ? nullptr : &found->second;
}

void HandlerMetaGame::onMsgRewardMetaGameInfo(const MsgRewardMetaGameInfo& message) {
    m_isAboutMetagame = true;
    // Has to be compared before the new tokens are stored below. Going from 1 token to 2 is a
    // change; the first info after a reset has nothing to be compared with. The event is raised
    // while m_case still holds the old tokens.
    if (!m_isFirstInfoPending && message.tokenBets.size() != m_case.tokens.size()) {
        m_case.isTokenCountChanged = true;
        raise(HandlerMetaGameEvent::METAGAME_COIN_NUM_CHANGED);
    }
    m_case.themeId = message.themeId;
    m_case.maxRatio = message.maxRatio;
    m_case.isFull = message.allowPlay;
    m_case.tokens = message.tokenBets;
    m_lastWinnerOrvId = message.lastWinnerAccountId;
    m_lastWinnerCoins = message.lastWinnerCoins;
    // The flag is cleared before the event goes out, so listeners to INIT already find
    // isIntMetagameInfo false.
    raise(std::exchange(m_isFirstInfoPending, false) ? HandlerMetaGameEvent::INIT_METAGAME_BASE_INFO
                                                     : HandlerMetaGameEvent::UPDATE_METAGAME_BASE_INFO);
}

void HandlerMetaGame::onRefused(int result) {
    // While META_GAME is put off, isAllowPlayMetagame is false even with a full case.
    PutOff::getInstance()->add(PutOff::META_GAME);
    raise(HandlerMetaGameEvent::METAGAME_REQUEST_REFUSED, result);
}

void HandlerMetaGame::onMsgSelectBetRet(const MsgSelectBetRet& message) {
    LogUtil::getInstance()->info("HandlerMetaGame::onMsgSelectBetRet ret %d", message.result);
    // Cleared even if the request is refused, so that no cards of an earlier board remain to be
    // looked up.
    m_board.cards.clear();
    if (message.result != 0) return onRefused(message.result);
    m_board.usedBet = message.usedBet;
    m_board.resetCash = message.resetCash;
    m_board.beforeCash = message.beforeCash;
    m_board.onSalePercent = message.onSalePercent;
    auto& others = m_board.tokensNotUsed = m_case.tokens;
    // Takes out one token only: {50, 50, 100} with 50 used leaves {50, 100}. others refers to the
    // board's copy, so the case keeps its tokens.
    if (const auto used = std::ranges::find(others, message.usedBet); used != others.end()) others.erase(used);
    for (const Card& card : message.cards) {
        if (isCardId(card.dataId)) m_board.cards.emplace(card.dataId, card);
    }
    raise(HandlerMetaGameEvent::METAGAME_BASE_BET_SELECTED);
}

void HandlerMetaGame::onMsgPlayerMetaGameRet(const MsgPlayerMetaGameRet& message) {
    // A picked id out of range is handled as a refusal too, and the event then carries the result
    // as it came, even 0.
    if (message.result != 0 || !isCardId(message.pickedDataId)) return onRefused(message.result);
    auto& result = m_board.result;
    // Points into m_board.cards, so its value has to be read before the loop below overwrites the
    // cards. What counts as hitting a bomb is the card as it was before this run.
    const Card* stopCard = getMetagameIconFromDataId(message.pickedDataId);
    result.stopCard = message.pickedDataId;
    result.previousMultiplier = std::exchange(result.multiplier, message.score.multiplier);
    result.collectMultiplier = message.score.collectMultiplier;
    result.continueCount = message.score.continueCount;
    result.selectedBomb = stopCard && stopCard->value <= 0;

    // Copied before the changes, so that a view can still draw the board as it was when the run
    // began.
    m_board.previousCards = m_board.cards;
    m_board.newBombs.clear();
    for (const Card& changed : message.cards) {
        const auto card = m_board.cards.find(changed.dataId);
        if (card == m_board.cards.end()) continue;
        // Only a card that turns during this run is listed: from 5 to 0 it is a new bomb, from 0
        // to 0 it is not.
        if (card->second.value > 0 && changed.value <= 0) m_board.newBombs.push_back(changed.dataId);
        card->second = changed;
    }
    raise(HandlerMetaGameEvent::RETURN_PLAY_METAGAME_RESULT);
}

void HandlerMetaGame::onMsgResetMetaGameRet(const MsgResetMetaGameRet& message) {
    if (message.result == 0) {
        // selectedBomb and previousMultiplier stay as the last run left them;
        // resetSelectedBombState clears the former.
        m_board.result.multiplier = message.score.multiplier;
        m_board.result.collectMultiplier = message.score.collectMultiplier;
        m_board.result.continueCount = message.score.continueCount;
        return raise(HandlerMetaGameEvent::RESET_METAGAME_SUCC);
    }
    raise(HandlerMetaGameEvent::RESET_METAGAME_FAILED, message.result);
    // No box for this one: listeners learn the reason from the code in the event.
    if (message.result == RESET_TOO_FEW_GEMS) return;
    auto* box = MsgBoxCommon::getInstance();
    box->setupUi(describeResetFailure(message.result), locateGetTranslation("Notice"), MsgBoxCommon::FLAG_OK);
    box->show();
}

void HandlerMetaGame::onMsgEndMetaGameRet(const MsgEndMetaGameRet& message) {
    if (message.result != 0) return onRefused(message.result);
    // The names shift here: the message's awardCoins goes to awardBet, while paidCoins becomes
    // awardCoins and travels with the event.
    m_board.result.awardBet = message.awardCoins;
    m_board.result.collectMultiplier = message.boardValue3;
    m_board.result.multiplier = message.bonusValue;
    m_board.result.awardCoins = message.paidCoins;
    dispatchEvent(HandlerMetaGameEvent(HandlerMetaGameEvent::RECEIVE_METAGAME_AWARD_SUCC, 0, message.paidCoins));
}
