/*
 * Plays the card gamble as a state machine on a time line. Each state may own one step, a sub time
 * line held in m_step; when it is gone, onPostUpdate() asks finishState() for the next state and
 * enter() builds its step. Steps that need the player or the server set m_isWaiting, and the
 * matching event handler clears it through takeAnswerIn(), which drops answers that come in
 * another state. m_total is what would be claimed, m_stake the last sum held before a loss, and
 * m_counter the figure that the title counts up.
 */
#include "modules/double_special_a/DsaATL.h"

#include "modules/double_special_a/HandlerDoubleSpecialA.h"
#include "modules/double_special_a/PanelDsa.h"
#include "modules/double_special_a/PanelDsaLose.h"
#include "modules/double_special_a/PanelDsaWon5.h"
#include "modules/in_game/effects/CutSceneParticle.h"
#include "modules/mall/PanelMall.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/MsgBoxCommonATL.h"
#include "modules/scene/roomCovered.h"
#include "modules/scene/SceneMgr.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Label.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"

namespace {

constexpr int LAST_DEALT = PanelDsa::NUM_DEALT - 1;
constexpr int RETRY_TOO_FEW_GEMS = 2;

void silenceTable() {
    SoundMgr::getInstance()->stopAllSfx();
    SoundMgr::getInstance()->stopSpecialBgm();
}

}  // namespace

TimeLine* DsaATL::createATL(const INFO_tag& info, const std::string& name) { return new DsaATL(info, name); }

DsaATL::DsaATL(const INFO_tag& info, const std::string& name)
    : TimeLine(name),
      m_baseCoins(info.baseCoins),
      m_decimalDigits(info.decimalDigits),
      m_winTitle(info.winTitle),
      m_winLabel(dynamic_cast<Label*>(info.winLabel)) {
    setFlag(FLAG_RELEASE_ENDED, true);
}

// A hundredth of it, in whole coins.
int64_t DsaATL::getCountUpStep(int64_t growth) {
    constexpr int64_t COIN = 100;
    // A growth of 25050 gives 250, which is rounded up to 300; a growth of 1000 gives 10, which is
    // raised to the least step of 100. The count thus ends within about a hundred updates.
    const auto step = static_cast<int64_t>(static_cast<float>(growth) * 0.01f);
    return step <= COIN ? COIN : step - step % COIN + COIN;
}

void DsaATL::onBegin() {
    m_state = STATE_BEGIN;
    // The base coins count as won from the start, so closing before a guess still claims them.
    m_total = m_counter = m_baseCoins;
    // Without a table there is nothing to play.
    if (!SceneMgr::getInstance()->getScene(SceneMgr::SCENE_DSA)) {
        m_state = STATE_END;
        return;
    }
    auto* table = PanelDsa::getInstance();
    table->registerEvent(PanelDsaEvent::PRE_CLOSE, this, &DsaATL::onTake);
    table->registerEvent(PanelDsaEvent::CARD_SELECT, this, &DsaATL::onCardSelect);
    PanelDsaWon5::getInstance()->registerEvent(PanelDsaEvent::REQUEST_CLOSE, this, &DsaATL::onRequestClose);
    PanelDsaLose::getInstance()->registerEvent(PanelDsaEvent::REQUEST_CLOSE, this, &DsaATL::onRequestClose);
    PanelDsaLose::getInstance()->registerEvent(PanelDsaEvent::RETRY_RESULT, this, &DsaATL::onRetryChoice);
    auto* handler = HandlerDoubleSpecialA::getInstance();
    handler->registerEvent(HandlerDoubleSpecialAEvent::SELECT_CARD_RET, this, &DsaATL::onGuessAnswer);
    handler->registerEvent(HandlerDoubleSpecialAEvent::RETRY_RET, this, &DsaATL::onRetryAnswer);
    handler->registerEvent(HandlerDoubleSpecialAEvent::CLAIM_REWARD_RET, this, &DsaATL::onClaimAnswer);
}

void DsaATL::onEnd() {
    m_state = STATE_END;  // in which nothing is heard any more
    SceneMgr::getInstance()->popSubScene(SceneMgr::SCENE_DSA);
    SoundMgr::getInstance()->stopSfx(SoundConfig::SFX_DSA_DRUM);
    HandlerDoubleSpecialA::getInstance()->resetState();
    if (m_winTitle) m_winTitle->setVisible(true);
    // A total of 50 is shown with two decimals when m_decimalDigits is 2, while 12300 is shown
    // with none.
    const int decimals = m_total < 100 && m_decimalDigits == 2 ? 2 : 0;
    if (m_winLabel) m_winLabel->setText(CoinsUtil::formatMoney(m_total, m_decimalDigits, decimals));
}

// --- From state to state

bool DsaATL::onPostUpdate(float /*dt*/) {
    if (isPlayerShopping()) return false;  // the table would hide the shop, and its end would close it
    // Cuts off the running step, whatever it waits for, and clears the wait so that its answer is
    // no longer taken.
    if (m_isCloseRequested && mayClose()) {
        removeSubTimeLine(m_step.get());
        m_isWaiting = false;
        PanelDsa::getInstance()->hideToast(true);
        enter(STATE_CLOSE);
    }
    // States without a step are passed within one update: after the reveal, JUDGE is entered and
    // left at once for ADD_COIN or LOST.
    while (!m_step && m_state != STATE_END) {
        const STATE next = finishState();
        if (next == m_state) break;
        enter(next);
    }
    return false;
}

void DsaATL::enter(STATE state) {
    m_state = state;
    m_step = createStep();
    addSubTimeLine(m_step.get(), nullptr, 0, true);
}

// What follows now that the step is over.
DsaATL::STATE DsaATL::finishState() {
    auto* handler = HandlerDoubleSpecialA::getInstance();
    switch (m_state) {
        case STATE_BEGIN:
            return STATE_LOADING;
        case STATE_LOADING:
            // The curtain has had its full time by now, so the table appears behind it.
            openTable();
            m_stake = m_baseCoins;
            return STATE_DEAL;
        case STATE_DEAL:
        case STATE_CARD_TO_RIGHT:
            return STATE_CARD_TO_CENTER;
        case STATE_CARD_TO_CENTER:
            return STATE_SELECT;
        case STATE_SELECT:
            return STATE_SEND_GUESS;
        case STATE_SEND_GUESS:
            if (handler->getGuessAnswer().result == 0) return STATE_SHOW_RESULT;
            return fail(locateGetTranslation("Error occured when selecting the card!"));
        case STATE_SHOW_RESULT:
            return STATE_JUDGE;
        case STATE_JUDGE:
            return judge();
        case STATE_ADD_COIN:
            if (m_guessesMade < MAX_TRIES) return STATE_CARD_TO_RIGHT;
            // Reached again on each update after the last won guess, until the player asks to
            // close; showWonPanel() does nothing while its panel is up.
            showWonPanel();
            return m_state;
        case STATE_LOST:
            return m_isRetryChosen ? STATE_RETRY : STATE_CLOSE;
        case STATE_RETRY:
            // Too few gems leads back to LOST after the notice, with the lose panel still up, so
            // the player can choose again.
            if (handler->getRetryAnswer().result == RETRY_TOO_FEW_GEMS) return STATE_GEMS_SHORT;
            if (handler->getRetryAnswer().result != 0) return fail(locateGetTranslation("Failed to continue!"));
            PanelDsa::getInstance()->removeChild(PanelDsaLose::getInstance(), false);
            // m_isRetryChosen is still true here, and judge() turns that into the next round
            // instead of judging the lost guess again.
            return STATE_JUDGE;
        case STATE_GEMS_SHORT:
            return STATE_LOST;
        case STATE_EXCEPTION:
            return STATE_CLOSE;
        case STATE_CLOSE:
            return m_total > 0 ? STATE_CLAIM : STATE_LEAVE;
        case STATE_CLAIM:
            if (handler->getClaimAnswer().result == 0) return STATE_LEAVE;
            // Without this, CLOSE would see a total and go to CLAIM again, and a lasting failure
            // would never end.
            m_total = 0;
            return fail(locateGetTranslation("Failed to collect your win!"));
        default:
            return STATE_END;
    }
}

DsaATL::STATE DsaATL::judge() {
    // The flag is cleared as it is read, or the next guess would go unjudged.
    if (std::exchange(m_isRetryChosen, false)) return STATE_CARD_TO_RIGHT;
    const bool won = m_newTotal > 0;
    auto* sounds = SoundMgr::getInstance();
    sounds->stopSfx(SoundConfig::SFX_DSA_DRUM);
    sounds->playSfx(won ? SoundConfig::SFX_DSA_WIN : SoundConfig::SFX_DSA_LOSE, true);
    sounds->playSpecialBgm(SoundConfig::SFX_DSA_BGM);
    if (won) {
        m_stake = m_newTotal;
        return STATE_ADD_COIN;
    }
    auto* panel = PanelDsaLose::getInstance();
    // m_stake still holds the sum from before the lost guess, which onGuessAnswer() has already
    // taken out of m_total.
    panel->setWinCoins(m_stake, m_guessesMade >= MAX_TRIES, HandlerDoubleSpecialA::getInstance()->getRetryGems());
    PanelDsa::getInstance()->cover(panel);
    return STATE_LOST;
}

DsaATL::STATE DsaATL::fail(const std::string& text) {
    m_errorText = text;
    return STATE_EXCEPTION;
}

// --- The steps

// Null for a state that only decides.
TimeLine* DsaATL::createStep() {
    constexpr float CURTAIN = CutSceneParticle::DURATION;
    switch (m_state) {
        case STATE_LOADING:
            return new ProxyTimeLine("DsaATL:LoadingATL", this, &DsaATL::closeCurtain, true, CURTAIN);
        case STATE_DEAL:
            return createDeal();
        case STATE_CARD_TO_CENTER:
            // The next card is moved before m_cardIndex counts it; createReveal() does the
            // counting, so CARD_TO_RIGHT then moves the same card.
            return createFlight("DsaATL:CardToCenterATL", m_cardIndex + 1, true);
        case STATE_CARD_TO_RIGHT:
            return createFlight("DsaATL:CardToRightATL", m_cardIndex, false);
        case STATE_SELECT:
            return createWaitingStep("DsaATL:SelectCardATL", &DsaATL::awaitGuess);
        case STATE_SEND_GUESS:
            return createWaitingStep("DsaATL:MsgSelectCardATL", &DsaATL::sendGuess);
        case STATE_SHOW_RESULT:
            return createReveal();
        case STATE_ADD_COIN:
            return createCountUp();
        case STATE_LOST:
            return createWaitingStep("DsaATL:PostShowResultATL", &DsaATL::awaitRetryChoice);
        case STATE_RETRY:
            return createWaitingStep("DsaATL:RetryATL", &DsaATL::sendRetry);
        case STATE_CLAIM:
            return createWaitingStep("DsaATL:ClaimRewardsATL", &DsaATL::sendClaim);
        case STATE_EXCEPTION:
            return createNotice("DsaATL:ExceptionATL", m_errorText, MsgBoxCommon::FLAG_OK);
        case STATE_GEMS_SHORT:
            return createNotice("DsaATL:GemsNotEounghATL",
                                locateGetTranslation("Gems not enough. Would you like to purchase gems?"),
                                MsgBoxCommon::FLAG_YES | MsgBoxCommon::FLAG_NO);
        case STATE_LEAVE:
            return new ProxyTimeLine("DsaATL:LeavCutSceneATL", this, &DsaATL::leaveTable, true, CURTAIN);
        default:
            return nullptr;
    }
}

// The step has no length of its own: it lasts until m_isWaiting is cleared, so onStart must set
// that flag or the step would end at once.
ProxyTimeLine* DsaATL::createWaitingStep(const std::string& name, ProxyTimeLine::Step onStart) {
    return new ProxyTimeLine(name, this, std::move(onStart), false, 0, &DsaATL::isWaiting);
}

// Whether this is what the running step waits for.
bool DsaATL::takeAnswerIn(STATE state) { return m_state == state && std::exchange(m_isWaiting, false); }

void DsaATL::closeCurtain(TimeLineEvent& /*event*/) { CutSceneParticle::playOverScreen("play"); }

void DsaATL::openTable() const {
    SceneMgr::getInstance()->pushSubScene(SceneMgr::SCENE_DSA);
    auto* table = PanelDsa::getInstance();
    table->reset();
    table->setWinCoins(m_baseCoins);
    table->setPromptVisible(MAX_TRIES);
}

void DsaATL::startMusic(TimeLineEvent& /*event*/) { SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_DSA_BGM); }
bool DsaATL::isCardUnderWay(float /*dt*/) { return !PanelDsa::getInstance()->hasArrived(); }

TimeLine* DsaATL::createDeal() {
    auto* table = PanelDsa::getInstance();
    auto* deal =
        new ProxyTimeLine("DsaATL:RandomCardATL", this, &DsaATL::startMusic, false, 0, &DsaATL::isCardUnderWay);
    TimeLine* previous = nullptr;
    for (int index = 0; index <= LAST_DEALT; ++index) {
        table->setCardData(m_deck.drawAny(), index);
        TimeLine* flight = table->createCardFlyLeftToRightATL(index, true, false, false, false);
        // Each flight is hung behind the one before it, so the cards come one after another; the
        // first has none before it and starts with the deal.
        deal->addSubTimeLine(flight, std::exchange(previous, flight));
    }
    m_cardIndex = LAST_DEALT;
    return deal;
}

TimeLine* DsaATL::createFlight(const std::string& name, int index, bool toCenter) {
    auto* step = new TimeLine(name);
    step->addSubTimeLine(
        PanelDsa::getInstance()->createCardFlyLeftToRightATL(index, false, toCenter, !toCenter, toCenter));
    return step;
}

void DsaATL::awaitGuess(TimeLineEvent& /*event*/) {
    m_guess = NO_GUESS;
    m_isWaiting = true;
}

void DsaATL::onCardSelect(PanelDsaEvent& event) {
    if (!takeAnswerIn(STATE_SELECT)) return;
    PanelDsa::getInstance()->hideToast(true);
    m_guess = event.guess;
}

void DsaATL::sendGuess(TimeLineEvent& /*event*/) {
    // Set before the call, so that an answer given during the call itself is not lost.
    m_isWaiting = true;
    // Only the kind of guess is passed on, not the suit or parity; createReveal() picks a card
    // that agrees with the answer.
    HandlerDoubleSpecialA::getInstance()->selectCard(m_guess >= CardDeck::GUESS_FIRST_SUIT
                                                         ? MsgStartDoubleSpecialA::ST_QUADRUPLE
                                                         : MsgStartDoubleSpecialA::ST_DOUBLE);
}

void DsaATL::onGuessAnswer() {
    if (!takeAnswerIn(STATE_SEND_GUESS)) return;
    PanelDsa::getInstance()->setPromptVisible(MAX_TRIES - ++m_guessesMade);
    const auto& answer = HandlerDoubleSpecialA::getInstance()->getGuessAnswer();
    m_newTotal = std::max<int64_t>(answer.winCoins, 0);
    // A failed answer must leave m_total as it was, since that sum is still claimed on the way
    // out.
    if (answer.result != 0) return;
    // The counter starts from the old total. Going from 1000 to 2000 sets it to 1000 with a step
    // of 100, so countUp() needs ten updates.
    m_counter = std::max<int64_t>(std::exchange(m_total, m_newTotal), 0);
    m_countUpStep = getCountUpStep(m_total - m_counter);
}

TimeLine* DsaATL::createReveal() {
    // The table's music gives way to the drum; judge() stops the drum and starts the music again.
    silenceTable();
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_DSA_DRUM, true);
    auto* table = PanelDsa::getInstance();
    table->setCardData(m_deck.drawFor(m_guess, m_newTotal > 0), ++m_cardIndex);
    auto* step = new TimeLine("DsaATL:ShowResultATL");
    TimeLine* flip = table->createCardFlipOpenATL(m_cardIndex);
    step->addSubTimeLine(flip);
    // Hung behind the flip, so the new sum does not give away the result before the card is open.
    step->addSubTimeLine(new ProxyTimeLine("DsaATL:UpdateResultOnTable", this, &DsaATL::showResultOnTable), flip);
    return step;
}

// The title gets there by counting.
void DsaATL::showResultOnTable(TimeLineEvent& /*event*/) {
    if (m_newTotal <= 0) return;
    PanelDsa::getInstance()->setWinCoins(m_newTotal);
    PanelDsa::getInstance()->setTitleWinCoins(m_counter);
}

TimeLine* DsaATL::createCountUp() {
    auto* step = new ProxyTimeLine("DsaATL:AddCoinATL", this, nullptr, false, 0, &DsaATL::countUp);
    step->addSubTimeLine(PanelDsa::getInstance()->createToastATL(m_guessesMade), nullptr, 0, true);
    return step;
}

bool DsaATL::countUp(float /*dt*/) {
    // The smaller of step and remainder makes the last update land exactly on m_total, which the
    // test below needs in order to end.
    m_counter += std::min(m_countUpStep, m_total - m_counter);
    PanelDsa::getInstance()->setTitleWinCoins(m_counter);
    return m_counter != m_total;
}

// After a lost guess there is nothing to take.
void DsaATL::onTake() {
    if (!mayClose() || m_state == STATE_LOST) return;
    // Before the first reveal nothing has been won, so the table closes without a panel; later the
    // sum is shown first.
    if (m_cardIndex == LAST_DEALT) {
        m_isCloseRequested = true;
    } else {
        showWonPanel();
    }
}

void DsaATL::showWonPanel() const {
    auto* panel = PanelDsaWon5::getInstance();
    if (panel->getParent()) return;
    panel->setWinCoins(m_stake);
    PanelDsa::getInstance()->cover(panel);
}

void DsaATL::awaitRetryChoice(TimeLineEvent& /*event*/) {
    // The choice may still be true from a try that ended for want of gems.
    m_isRetryChosen = false;
    m_isWaiting = true;
}

void DsaATL::onRetryChoice(PanelDsaEvent& event) {
    if (takeAnswerIn(STATE_LOST)) m_isRetryChosen = event.retry;
}

void DsaATL::sendRetry(TimeLineEvent& /*event*/) {
    m_isWaiting = true;
    HandlerDoubleSpecialA::getInstance()->retry();
}

void DsaATL::onRetryAnswer() {
    const auto& answer = HandlerDoubleSpecialA::getInstance()->getRetryAnswer();
    // takeAnswerIn() comes first so that a failed answer ends the wait too, for finishState() to
    // judge. On success the coins replace the zero that the lost guess left in m_total.
    if (takeAnswerIn(STATE_RETRY) && answer.result == 0) m_total = answer.coins;
}

void DsaATL::sendClaim(TimeLineEvent& /*event*/) {
    m_isWaiting = true;
    HandlerDoubleSpecialA::getInstance()->claimRewards();
}

void DsaATL::onClaimAnswer() { takeAnswerIn(STATE_CLAIM); }

TimeLine* DsaATL::createNotice(const std::string& name, const std::string& text, uint32_t buttons) {
    MsgBoxCommonATL::INFO_tag info;
    info.message = text;
    info.title = locateGetTranslation("Notice");
    info.flags = buttons;
    info.yesText = MsgBoxCommon::STR_YES;
    info.okText = MsgBoxCommon::STR_OK;
    info.noText = MsgBoxCommon::STR_NO;
    info.callback = EventCallback(this, &DsaATL::onNoticeClosed);
    return new MsgBoxCommonATL(name, info);
}

void DsaATL::onNoticeClosed(MsgBoxEvent& event) {
    // Only the gems notice offers Yes. While the player is shopping, onPostUpdate() holds the
    // gamble where it is.
    if (event.getButtonType() == MsgBoxEvent::BUTTON_YES) PanelMall::getInstance()->openRechargeCashPage();
}

// The scene itself is taken away later in onEnd(), when this step has run for the length of the
// curtain.
void DsaATL::leaveTable(TimeLineEvent& /*event*/) {
    silenceTable();
    CutSceneParticle::playOverScreen("over");
}
