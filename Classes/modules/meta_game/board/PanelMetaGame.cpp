/*
 * Runs the board, on which a light circles over the cards and the card it stops on brings a win or
 * a bomb. The light speeds up for a lap by timed steps, then moves frame by frame until the player
 * presses and the server's result is in, and slows down onto the result's card. A win leads to
 * another round or to the end, a bomb to a choice between a reset and collecting. m_runState tells
 * where the light is in this, and m_request names the one request that is waiting, so that answers
 * nobody waits for are ignored.
 */
#include "modules/meta_game/board/PanelMetaGame.h"

#include "modules/game_setting/GameSettingMgr.h"
#include "modules/in_game/HandlerTheme.h"
#include "modules/mall/PanelMall.h"
#include "modules/meta_game/board/PanelMetaGameCard.h"
#include "modules/meta_game/board/PanelMetaGameMask.h"
#include "modules/meta_game/MetaGameMgr.h"
#include "modules/msg_box/MsgBoxCommon.h"
#include "modules/msg_box/offers/MsgBoxOutOfGems.h"
#include "modules/msg_box/rewards/MsgboxMetagameAward.h"
#include "modules/msg_box/rewards/MsgBoxStartMetaGame.h"
#include "modules/role/HandlerRole.h"
#include "modules/sound/SoundMgr.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/Localization.h"

// The ids let one chain be stopped while others go on; chains started without one end by
// themselves or with stopAll. ACTID_CONSTANT_SPEED_RUN marks the slowing down, as the constant run
// is no action but is driven by onFrame.
const uint32_t PanelMetaGame::ACTID_START_RUN = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGame::ACTID_CONSTANT_SPEED_RUN = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGame::ACTID_START_RUNLIGHT = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGame::ACTID_PRESS_BTN_CIRCLE_LIGHT = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGame::ACTID_SHOW_NORMAL_OPER_PANEL = ActionMgr::getInstance()->genId();
const uint32_t PanelMetaGame::ACTID_SHOW_RESET_OPER_PANEL = ActionMgr::getInstance()->genId();

namespace {

int getPlayedThemeId() { return HandlerTheme::getInstance()->getCurrThemeId(); }
// The card of the last result, which is also where the light sets off for the next run.
int getLastStopCard() { return HandlerMetaGame::getInstance()->getMetagameResultInfo().stopCard; }

}  // namespace

PanelMetaGame* PanelMetaGame::getInstance() {
    // Becomes null when the window is destroyed, and the next call then makes a new one. A pointer
    // kept from an earlier call may therefore be out of date.
    static LivePtr<PanelMetaGame> instance;
    if (!instance) instance = new PanelMetaGame;  // its scene owns it
    return instance.get();
}

bool PanelMetaGame::initialize() {
    // m_isComplete is set while the layout is attached, so it has to be read second.
    return UiParser::getInstance()->attachFromFile("ui/huds/1280x720/meta_game.xml", this) && m_isComplete;
}

// Stops at the first window that is missing. The rest of the class uses these pointers unchecked,
// so a false result must keep the board from being used.
bool PanelMetaGame::bindWindows() {
    for (int i = 0; i < NUM_CARDS; ++i) {
        if (!bind(m_cards[i], formatText("m_PanelCont/m_PanelCard%d", i))) return false;
        m_cards[i]->setDataIndex(i);
    }
    const std::string normal = "m_PanelOper/m_PicOperNormalArea";
    const std::string undo = "m_PanelOper/m_PicOperResetArea";
    // clang-format off
    return bind(m_Panel_Mask, "m_PanelCont/m_Panel_Mask") &&
           bind(m_PanelOper, "m_PanelOper") &&
           bind(m_PicOperNormalArea, normal) &&
           bind(m_LbNormalPanelBonus, normal + "/m_Panel1/m_LbNormalPanelBonus") &&
           bind(m_LbNormalPanelLost, normal + "/m_Panel2/m_LbNormalPanelLost") &&
           bind(m_BtnCashOut, normal + "/m_BtnCashOut") &&
           bind(m_PicPress, normal + "/m_PicPress") &&
           bind(m_PicCircleLight, normal + "/m_PicCircleLight") &&
           bind(m_PicOperResetArea, undo) &&
           bind(m_LbResetPanelBonus, undo + "/m_Panel1/m_LbResetPanelBonus") &&
           bind(m_LbResetPanelLost, undo + "/m_Panel2/m_LbResetPanelLost") &&
           bind(m_PicResetLastSpin, undo + "/m_PicResetLastSpin") &&
           bind(m_BtnCollect, undo + "/m_BtnCollect") &&
           bind(m_LabCollect, undo + "/m_BtnCollect/m_LabCollect") &&
           bind(m_LbResetPrice, undo + "/m_LbResetPrice") &&
           bind(m_LbCurGems, undo + "/m_LbCurGems") &&
           bind(m_PanelOnSale, undo + "/m_PanelOnSale") &&
           bind(m_LbOnSaleValue, undo + "/m_PanelOnSale/m_LbOnSaleValue") &&
           bind(m_PanelOperNotice, "m_PanelOperNotice") &&
           bind(m_LbOperNotice, "m_PanelOperNotice/m_LbOperNotice") &&
           bind(m_PanelSmog, "m_PanelSmog");
    // clang-format on
}

bool PanelMetaGame::postAttachedFromXml() {
    m_isComplete = bindWindows();
    if (!m_isComplete) return false;
    m_Panel_Mask->setPanelMetaGame(this);
    // Read before anything slides or turns, as these are the places to which the windows return.
    m_operHome = m_PanelOper->getPosition();
    m_faceHome = m_PicOperNormalArea->getPosition();
    m_cashOutHome = m_BtnCashOut->getPosition();
    // The run is stopped as soon as the finger goes down, a reset is asked for when it is lifted.
    m_PicPress->registerEvent(TouchEvent::TOUCH_EVENT_BEGIN, this, &PanelMetaGame::onPress);
    m_PicResetLastSpin->registerEvent(TouchEvent::TOUCH_EVENT_END, this, &PanelMetaGame::onResetLastSpin);
    onClick(m_BtnCashOut, &PanelMetaGame::onCashOut);
    onClick(m_BtnCollect, &PanelMetaGame::onCollect);

    using Event = HandlerMetaGameEvent;
    auto* handler = HandlerMetaGame::getInstance();
    handler->registerEvent(Event::RETURN_PLAY_METAGAME_RESULT, this, &PanelMetaGame::onRunResult);
    handler->registerEvent(Event::RECEIVE_METAGAME_AWARD_SUCC, this, &PanelMetaGame::onAward);
    handler->registerEvent(Event::RESET_METAGAME_SUCC, this, &PanelMetaGame::onResetSucceeded);
    handler->registerEvent(Event::RESET_METAGAME_FAILED, this, &PanelMetaGame::onResetFailed);
    handler->registerEvent(Event::METAGAME_REQUEST_REFUSED, this, &PanelMetaGame::onRefused);
    HandlerRole::getInstance()->registerEvent(HandlerRoleEvent::ROLE_INFO_UPDATE, this, &PanelMetaGame::updateGems);
    return true;
}

PanelMetaGameCard* PanelMetaGame::getCard(int cardId) const {
    return cardId >= 0 && cardId < NUM_CARDS ? m_cards[cardId] : nullptr;
}

void PanelMetaGame::onEnterScreen() {
    // Has to come before the data, since it clears the cards and sets the scores to 0.
    reset();
    updateData();
    showPlainScore();
    if (GameSettingMgr::getInstance()->getBool(GameSettingMgrEvent::SETTING_SHOW_METAGAME_INTRODUCTION)) {
        slideIn(MsgBoxStartMetaGame::getInstance(), &PanelMetaGame::onIntroductionClosed);
    } else {
        playOpening();
    }
}

void PanelMetaGame::onExitScreen() {
    SoundMgr::getInstance()->stopAllSfx();
    // Also takes the board off the frame event, so the light does not run on unseen.
    reset();
    updateData();
}

void PanelMetaGame::updateData() {
    updateCards();
    resetOperPanelIndex();
    updatePrices();
}

void PanelMetaGame::reset() {
    // Pending steps go first, or one of them could change the state set below. The constant run is
    // no action, so it needs its own stop.
    m_sequences.stopAll();
    stopConstantRun();
    m_lightPosition = m_stopRunStart = 0;
    m_runState = RUN_IDLE;
    m_request = REQUEST_NONE;
    m_isAwardReceived = false;
    allowStop(false);
    allowReset(false);
    // allowStop and allowReset have just put on the look of locked buttons. At rest both show the
    // other look although the flags stay false, so these two lines must follow those calls.
    m_PicPress->setPieceInfo("metagame_btn04");
    m_PicResetLastSpin->setPieceInfo("metagame_btn02");
    for (Label* score : {m_LbNormalPanelBonus, m_LbNormalPanelLost, m_LbResetPanelBonus, m_LbResetPanelLost}) {
        score->setInt(0);
    }
    for (IWindow* window :
         std::initializer_list<IWindow*>{m_PanelSmog, m_BtnCashOut, m_PanelOnSale, m_PanelOperNotice}) {
        window->setVisible(false);
    }
    m_BtnCashOut->setEnable(true);
    m_PanelOper->setPosition(m_operHome);
    hideMask();
    for (PanelMetaGameCard* card : m_cards) card->clear();
}

// --- The light

void PanelMetaGame::lightEveryOther(int parity) {
    // A parity of -1 equals no remainder, so it turns all the lights off.
    for (int i = 0; i < NUM_CARDS; ++i) m_cards[i]->setLightVisible(i % 2 == parity);
}

void PanelMetaGame::playOpening() {
    constexpr int EVEN = 0, ODD = 1, NONE = -1;
    auto steps = m_sequences.start();
    steps.wait(1).call([] { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_INIT_ONE); });
    for (int round = 0; round < 4; ++round) {
        steps.call([this] { lightEveryOther(EVEN); }).wait(0.1f).call([this] { lightEveryOther(ODD); }).wait(0.1f);
    }
    steps.wait(0.1f).call([this] { lightEveryOther(NONE); }).wait(0.2f);
    steps.call([] { SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_INIT_TWO); });
    // The cards light up one after the other, 0.064 seconds apart, and stay lit until the step
    // below.
    for (PanelMetaGameCard* card : m_cards) steps.call([card] { card->setLightVisible(true); }).wait(0.064f);
    steps.wait(1.3f)
        .call([this] {
            // Begins at 1, so card 0 keeps its light.
            for (int i = 1; i < NUM_CARDS; ++i) m_cards[i]->playHideLightAct(0.2f);
        })
        .wait(0.2f)
        .call([this] {
            for (int i = 0; i < NUM_CARDS; ++i) {
                const auto* card = HandlerMetaGame::getInstance()->getMetagameIconFromDataId(i);
                if (card && card->state == HandlerMetaGame::KIND_BIG_AWARD) m_cards[i]->showBigAward();
            }
        })
        .wait(2.6f)
        .call([this] { startRunLight(); });
}

void PanelMetaGame::startRunLight() {
    if (isOver()) return;
    showNotice(locateGetTranslation("Get Ready!"));
    // Has an id of its own, so that cashing out can cancel the countdown before the light sets
    // off.
    m_sequences.start(ACTID_START_RUNLIGHT)
        .wait(1.5f)
        .call([this] { hideNotice(); })
        .wait(0.1f)
        .call([this] { m_cards[getLastStopCard()]->setLightVisible(true); })
        .wait(0.6f)
        .call([this] {
            SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_RUN_ACCELERATION, true);
            accelerateFrom(getLastStopCard());
        });
}

// One lap.
void PanelMetaGame::accelerateFrom(int cardId) {
    if (isOver()) return;
    m_runState = RUN_ACCELERATING;
    auto steps = m_sequences.start(ACTID_START_RUN);
    for (int i = 0; i < NUM_CARDS; ++i) {
        // Walks the tables from their last entry to the first and stays there: card 0 of the lap
        // uses NUM_SPEEDS - 1, the next NUM_SPEEDS - 2, and so on down to 0. decelerateFrom takes
        // the same entries the other way round.
        const int speed = std::max(NUM_SPEEDS - 1 - i, 0);
        // The card and the speed are worked out now and captured by value, because the step runs
        // long after the loop has ended.
        steps.call([this, speed, lit = (cardId + i) % NUM_CARDS] {
            m_lightPosition = lit;
            m_cards[lit]->setHideLightDuration(ACC_DEALY[speed]);
            m_cards[lit]->playHideLightAct();
        });
        steps.wait(ACC_GAP_FACTOR[speed]);
    }
    steps.wait(0.05f).call([this] { startConstantRun(); });
}

void PanelMetaGame::startConstantRun() {
    if (isOver()) return;
    // The lap ended on the card before the one it began with, so this step brings the light back
    // to the starting card without lighting one twice.
    m_lightPosition = (m_lightPosition + 1) % NUM_CARDS;
    m_runState = RUN_CONSTANT;
    UiSystem::getInstance()->registerEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelMetaGame::onFrame);
    // A press counts only from here on, so a result cannot arrive while the light is still
    // speeding up.
    allowStop(true);
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::SFX_METAGAME_RUN_CONSTANT_SPEED);
    SoundMgr::getInstance()->stopSfx(SoundConfig::SFX_METAGAME_RUN_ACCELERATION);
}

void PanelMetaGame::onFrame(SystemEvent& event) {
    constexpr float GAP = 0.04f;
    constexpr float FADE = 0.24f;
    // m_lightPosition is the card to be lit next. When it is the first card of the slowing run,
    // that run takes over and lights it itself, so none is left out or lit twice.
    if (m_runState == RUN_RESULT_RECEIVED && m_lightPosition == m_stopRunStart) {
        stopConstantRun();
        SoundMgr::getInstance()->playDefaultBgm();
        SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_RUN_DECELERATION, true);
        return decelerateFrom(m_stopRunStart);
    }
    m_sinceStep += event.value;
    if (m_sinceStep < GAP) return;
    // The rest is dropped rather than carried over, so a long frame of 0.1 seconds still moves the
    // light by one card. If it could skip cards, it might pass m_stopRunStart without the
    // comparison above noticing.
    m_sinceStep = 0;
    // With a fade of 0.24 seconds and at least 0.04 between cards, a tail of up to about six cards
    // glows behind the light.
    m_cards[m_lightPosition]->playHideLightAct(FADE);
    m_lightPosition = (m_lightPosition + 1) % NUM_CARDS;
}

// Works on the frame event alone and leaves m_runState as it is. It is also called when the light
// may not be running, as in reset.
void PanelMetaGame::stopConstantRun() {
    UiSystem::getInstance()->unregisterEvent(SystemEvent::HIGH_FREQ_UPDATE, this, &PanelMetaGame::onFrame);
    m_sinceStep = 0;
}

void PanelMetaGame::decelerateFrom(int cardId) {
    hideMask();
    auto steps = m_sequences.start(ACTID_CONSTANT_SPEED_RUN);
    // Lights NUM_SPEEDS cards. onRunResult chose cardId so that the last of them is the card of
    // the result.
    for (int speed = 0; speed < NUM_SPEEDS; ++speed) {
        steps.call([speed, card = m_cards[(cardId + speed) % NUM_CARDS]] { card->playHideLightAct(ACC_DEALY[speed]); });
        steps.wait(ACC_GAP_FACTOR[speed]);
    }
    steps.call([this] {
        SoundMgr::getInstance()->stopSfx(SoundConfig::SFX_METAGAME_RUN_DECELERATION);
        showMask();
        HandlerMetaGame::getInstance()->isSelectedBomb() ? playBomb() : playWin();
    });
}

void PanelMetaGame::playWin() {
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_METAGAME_ADD_BONUS);
    m_Panel_Mask->playWinningIconAct(getLastStopCard());
    m_sequences.start().wait(0.8f).call([this] { showWinScore(); }).wait(1.05f).call([this] {
        // Looked up when the step runs. Without rounds left, the end is requested with no further
        // press.
        HandlerMetaGame::getInstance()->getMetagameResultInfo().continueCount > 0 ? playNextRound() : requestEnd();
    });
}

void PanelMetaGame::playNextRound() {
    showNotice(locateGetTranslation("Bomb bonanza"));
    m_sequences.start()
        .wait(0.4f)
        .call([this] { m_Panel_Mask->playShowBombIcon(); })
        .wait(0.4f)
        .call([this] {
            // The cards change while the mask still covers them, and it fades only afterwards.
            updateCards();
            showCashOut();
        })
        .wait(0.3f)
        .call([this] { m_Panel_Mask->fadeOut(); })
        .wait(0.3f)
        .call([this] {
            startRunLight();
            // onPress disabled the button for the run, so the player can cash out again from the
            // moment the next countdown starts.
            m_BtnCashOut->setEnable(true);
        });
}

void PanelMetaGame::playBomb() {
    m_Panel_Mask->playBombIconExplodeAct(getLastStopCard());
    m_sequences.start()
        .wait(0.3f)
        .call([this] {
            showBombScore();
            shake();
        })
        .wait(1.5f)
        .call([this] {
            // No step follows this one: the board now waits until the player resets the spin or
            // collects.
            allowReset(true);
            turnDrum(true);
            m_Panel_Mask->fadeOut();
        });
}

// --- The player and the server

void PanelMetaGame::allowStop(bool allowed) {
    constexpr float TURN = 6.28f;
    m_isStopAllowed = allowed;
    m_PicPress->setPieceInfo(allowed ? "metagame_btn04" : "metagame_btn03");
    m_PicCircleLight->setVisible(allowed);
    // The old loop is removed first, so allowing a stop twice does not leave two rotations on the
    // same light. One turn of 6.28 radians is a full circle.
    m_sequences.stop(ACTID_PRESS_BTN_CIRCLE_LIGHT);
    if (!allowed) return;
    m_sequences.run(new ActionLoop(new ActionRotateBy(m_PicCircleLight, TURN, 0.8f), -1, ACTID_PRESS_BTN_CIRCLE_LIGHT));
}

void PanelMetaGame::allowReset(bool allowed) {
    m_isResetAllowed = allowed;
    m_PicResetLastSpin->setPieceInfo(allowed ? "metagame_btn02" : "metagame_btn01");
}

// The flag decides, not the look of the button. It is taken back before the request is sent, so
// further presses do nothing until a refusal or the next constant run allows them again.
void PanelMetaGame::onPress() {
    if (!m_isStopAllowed) return;
    allowStop(false);
    m_BtnCashOut->setEnable(false);
    // Set before the call, so that the answer is recognized however soon it comes.
    m_request = REQUEST_RUN;
    HandlerMetaGame::getInstance()->doPlayMetaGame(getPlayedThemeId());
}

void PanelMetaGame::onRunResult() {
    if (m_request != REQUEST_RUN) return;
    m_request = REQUEST_NONE;
    // Goes back NUM_SPEEDS - 1 cards from the stop card. If there were 20 cards and 8 speeds, a
    // stop at 3 would give (3 + 20 - 7) % 20 = 16, and the light would slow down over 16 to 19 and
    // 0 to 3. Adding NUM_CARDS keeps the remainder from being negative, a position the light never
    // reaches.
    m_stopRunStart = (getLastStopCard() + NUM_CARDS - (NUM_SPEEDS - 1)) % NUM_CARDS;
    m_runState = RUN_RESULT_RECEIVED;
}

void PanelMetaGame::onResetLastSpin() {
    if (!m_isResetAllowed) return;
    allowReset(false);
    m_request = REQUEST_RESET;
    HandlerMetaGame::getInstance()->doResetMetaGame(getPlayedThemeId());
}

// Takes the bomb back and runs again from the card where it lay, without the countdown. Cashing
// out stays disabled until the new run is won or refused.
void PanelMetaGame::onResetSucceeded() {
    if (m_request != REQUEST_RESET) return;
    m_request = REQUEST_NONE;
    HandlerMetaGame::getInstance()->resetSelectedBombState();
    turnDrum(false);
    hideMask();
    updatePrices();
    showPlainScore();
    m_BtnCashOut->setEnable(false);
    accelerateFrom(getLastStopCard());
}

void PanelMetaGame::onResetFailed(HandlerMetaGameEvent& event) {
    if (m_request != REQUEST_RESET) return;
    m_request = REQUEST_NONE;
    // The button is given back after every failure, but only a lack of gems is explained with a
    // box.
    allowReset(true);
    if (event.value != HandlerMetaGame::RESET_TOO_FEW_GEMS) return;
    auto* box = MsgBoxOutOfGems::getInstance();
    box->updateUi(HandlerMetaGame::getInstance()->getResetCash());
    box->show(this, &PanelMetaGame::onOutOfGemsClosed);
}

void PanelMetaGame::onOutOfGemsClosed(MsgBoxEvent& event) {
    constexpr uint32_t BUY = 6;
    if (event.getButtonType() == BUY) PanelMall::getInstance()->openRechargeCashPage();
}

void PanelMetaGame::onCashOut() {
    // Refused while an answer is pending, for the end could overtake the result of a run. Once the
    // award is there, nothing is left to cash out.
    if (m_request != REQUEST_NONE || m_isAwardReceived) return;
    // The player may cash out during the countdown or the speeding up, and neither may start a run
    // after that. A constant run goes on until onAward stops it.
    m_sequences.stop(ACTID_START_RUNLIGHT);
    m_sequences.stop(ACTID_START_RUN);
    m_PanelOperNotice->setVisible(false);
    SoundMgr::getInstance()->stopSfx(SoundConfig::SFX_METAGAME_RUN_ACCELERATION);
    SoundMgr::getInstance()->playDefaultBgm();
    requestEnd();
}

void PanelMetaGame::onCollect() {
    // The flag is true only after a bomb and while no reset is pending, which is just when
    // collecting is possible.
    if (m_isResetAllowed) requestEnd();
}

// Once: a second award would count twice among free spins.
void PanelMetaGame::requestEnd() {
    if (isOver()) return;
    // Locks both buttons, so no run or reset can be asked for beside the end.
    allowStop(false);
    allowReset(false);
    m_request = REQUEST_END;
    HandlerMetaGame::getInstance()->doEndMetaGame(getPlayedThemeId());
}

// The light is still running after a refused run. Cashing out is the way out if the server goes on refusing.
void PanelMetaGame::onRefused() {
    if (m_request == REQUEST_RUN) {
        m_request = REQUEST_NONE;
        allowStop(true);
        showCashOut();
        m_BtnCashOut->setEnable(true);
    } else if (m_request == REQUEST_END) {
        stopConstantRun();
        auto* box = MsgBoxCommon::getInstance();
        box->setupUi(locateGetTranslation("The game could not be finished. Please try again later."),
                     locateGetTranslation("Notice"), MsgBoxCommon::FLAG_OK);
        box->show(this, &PanelMetaGame::onLastBoxClosed);
    }
}

void PanelMetaGame::onAward() {
    if (m_request != REQUEST_END) return;
    m_request = REQUEST_NONE;
    m_isAwardReceived = true;
    // After cashing out the light may still be moving, either by steps or by frames, so both are
    // stopped.
    m_sequences.stop(ACTID_START_RUN);
    stopConstantRun();
    const auto& result = HandlerMetaGame::getInstance()->getMetagameResultInfo();
    auto* box = MsgboxMetagameAward::getInstance();
    box->setupUi(result.multiplier, result.awardBet);
    slideIn(box, &PanelMetaGame::onLastBoxClosed);
    SoundMgr::getInstance()->stopAllSfx();
}

void PanelMetaGame::slideIn(MsgBoxBase* box, void (PanelMetaGame::*onClose)(MsgBoxEvent&)) {
    box->show(this, onClose);
    const Point place = box->getPosition();
    // The box waits out of sight, a full screen height down. Its place was read before this line,
    // and the move below starts from the new position.
    box->setPosition(place.x, UiSystem::getInstance()->getDeviceScreenSize().height);
    auto* rise = new ActionMoveTo(box, box->getPosition(), place, 0.5f);
    // The back curve overshoots the target a little and then settles on it.
    rise->setupTweenAndEase(TweenUtil::TWEEN_TYPE_BACK, TweenUtil::EASE_OUT);
    m_sequences.start().wait(0.5f).then(rise);
}

void PanelMetaGame::onIntroductionClosed(MsgBoxEvent& /*event*/) { playOpening(); }

// The way out after an award as well as after an end that was refused. The board is put to rest
// and the handler's data reset before the scene is left.
void PanelMetaGame::onLastBoxClosed(MsgBoxEvent& /*event*/) {
    reset();
    HandlerMetaGame::getInstance()->resetMetagameInfo();
    MetaGameMgr::getInstance()->leaveMetaGame();
}
