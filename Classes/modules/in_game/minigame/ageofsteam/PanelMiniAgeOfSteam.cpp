/*
 * Holds the board of the pick bonus and builds the sequences that MiniAosBonusATL plays. A click
 * sends a request; the answer is stored in m_pick and announced as ICON_CLICK, upon which
 * createShowIconATL is called to reveal the prize, fly a star to where it counts and refresh the
 * sums. Its steps read m_pick, m_sum and m_multiplier when they run, so clicks stay locked until
 * endPick. With no picks left the other prizes are shown, then the award, and closing that sends
 * MINIGAME_EXIT.
 */
#include "modules/in_game/minigame/ageofsteam/PanelMiniAgeOfSteam.h"

#include <algorithm>

#include "modules/in_game/GameGateway.h"
#include "modules/in_game/special/sceneWindow.h"
#include "modules/in_game/special/SequenceATL.h"
#include "modules/mini_game/HandlerMiniAgeOfSteamEvent.h"
#include "modules/mini_game/HandlerMiniGame.h"
#include "modules/msg_box/MsgBoxMgr.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameAward.h"
#include "modules/msg_box/rewards/MsgBoxBonusGameStart.h"
#include "modules/scene/roomCovered.h"
#include "modules/sound/SoundMgr.h"
#include "particles/EffectTimeLines.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/controls/Button.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "ui/ifPresent.h"
#include "ui/TweenTimeLine.h"
#include "ui/UiParser.h"
#include "ui/UiSystem.h"
#include "utils/CoinsUtil.h"
#include "utils/Localization.h"
#include "utils/StringBuilder.h"

namespace {

constexpr const char* THROB = "t=0,s=1|t=0.1,s=1.3|t=0.2,s=1";
// Time from the end of the star to the change it causes. The coin text changes just as the 0.2 s
// throb ends, and the multiplier box sets off when its glow peaks.
constexpr float AFTER_STAR = 0.2f;

void playBoardSfx(const char* type) { SoundMgr::getInstance()->playSfx(type, true); }

// The prizes of all targets together, times the highest multiplier, must still be a number.
int64_t limitPrize(int64_t coins) { return std::clamp<int64_t>(coins, 0, INT64_MAX / 64); }

std::string describeCoins(int64_t coins) { return formatTranslated("%s Coins", CoinsUtil::formatMoney(coins)); }

}  // namespace

PanelMiniAgeOfSteam* PanelMiniAgeOfSteam::getInstance() { return sceneWindow<PanelMiniAgeOfSteam>(); }

bool PanelMiniAgeOfSteam::postAttachedFromXml() {
    for (int index = 0; index < NUM_TARGETS; ++index) bindTarget(index);
    // The places from the layout are kept, because the moves of the multiplier are reckoned from
    // them and reset returns to them.
    if (bind(m_MultiplierBox, "m_Picture2/m_MultiplierBox")) m_boxPosition = m_MultiplierBox->getPosition();
    if (bind(m_PicMarker, "m_Picture2/m_MultiplierBox/m_Panel1/m_Picture2")) {
        m_markerPosition = m_PicMarker->getPosition();
    }
    bind(m_Label4, "m_Picture2/m_Label4");
    bind(m_Label6, "m_Picture2/m_Label6");
    bind(m_ShineHolder, "m_Picture2/m_ShineHolder");
    bind(m_PanelTips, "m_PanelTips");
    Label* tips = nullptr;
    if (bind(tips, "m_PanelTips/m_LblTips")) tips->setText(locateGetTranslation("PICK A TARGET"));
    bind(m_InputBlocker, "m_InputBlocker");
    bind(m_PanelPickACard, "m_PanelPickACard");
    bind(m_LblPickACard, "m_PanelPickACard/m_LblPickACard");
    bind(m_LblPickACardShadow, "m_PanelPickACard/m_LblPickACardShadow");
    bind(m_LabelPickRemain, "m_PanelPickACard/m_LabelPickRemain");

    // An invisible carrier for the star. It is a child of the board, so addStarFlight gives its
    // path in board coordinates.
    m_starHolder = new Panel(this);
    m_starHolder->setSize(1, 1);
    // The answer to a pick comes from HandlerMiniGame directly, not through HandlerMiniAgeOfSteam,
    // which relays entering and leaving.
    HandlerMiniGame::getInstance()->registerEvent(HandlerMiniAgeOfSteamEvent::MINI_AGEOFSTEAM_CHOICE_SELECT, this,
                                                  &PanelMiniAgeOfSteam::onIconClickedResponse);
    return true;
}

// The layout counts from 1 and the code from 0: index 0 binds m_Picture1, its child m_Button1 and
// m_Panel1. The button carries the index from 0 as custom data, and onIconClicked reads it back.
void PanelMiniAgeOfSteam::bindTarget(int index) {
    const auto numbered = [index](const char* pattern) { return StringBuilder(pattern).add(index + 1).build(); };
    const std::string picture = "m_PicMain/" + numbered("m_Picture#0");
    const std::string result = "m_PicMain/" + numbered("m_Panel#0");
    TARGET_tag& target = m_targets[index];
    bind(target.picture, picture);
    if (bind(target.button, picture + "/" + numbered("m_Button#0"))) target.button->setCustomData(index);
    onClick(target.button, &PanelMiniAgeOfSteam::onIconClicked);
    bind(target.result, result);
    bind(target.m_NumLabel, result + "/m_NumLabel");
    bind(target.m_ExtraLabel, result + "/m_ExtraLabel");
    bind(target.m_MultiLabel, result + "/m_MultiLabel");
}

std::vector<IWindow*> PanelMiniAgeOfSteam::getTargetButtons() const {
    std::vector<IWindow*> buttons;
    for (const TARGET_tag& target : m_targets) buttons.push_back(target.button);
    return buttons;
}

// Brings the board to the state before the first pick, with input blocked until createStartATL has
// played. It can run more than once before a game, as both MiniAosBonusATL::onStart and
// createEnterATL call it.
void PanelMiniAgeOfSteam::reset() {
    m_options.clear();
    if (m_MultiplierBox) m_MultiplierBox->setPosition(m_boxPosition);
    if (m_PicMarker) m_PicMarker->setPosition(m_markerPosition);
    m_selectedTarget = NO_TARGET;
    m_multiplier = 1;
    m_sum = 0;
    m_isClickLocked = m_wasRefused = false;
    for (const TARGET_tag& target : m_targets) {
        // A visible picture also means that the target is still closed. onIconClickedResponse
        // counts these, and showAllResult deals the leftover prizes to them.
        showIfPresent(target.picture, true);
        if (target.result) target.result->setAlpha(0.5f);
        for (IWindow* window : std::initializer_list<IWindow*>{target.result, target.m_NumLabel, target.m_ExtraLabel,
                                                               target.m_MultiLabel}) {
            showIfPresent(window, false);
        }
    }
    showIfPresent(m_PanelPickACard, false);
    showIfPresent(m_LabelPickRemain, true);
    showIfPresent(m_InputBlocker, true);
    if (m_PanelTips) {
        m_PanelTips->setVisible(true);
        m_PanelTips->setAlpha(1);
        // createStartATL lets the tip grow from nothing, so it must not be seen before that.
        m_PanelTips->setScale(0);
    }
    updatePickLabel(FIRST_PICKS);
    updateWinCoins(0);
    updateTotalWin(0);
}

// For an abort, when either box may be open; a box that isn't shown is left alone.
void PanelMiniAgeOfSteam::closeBoxes() {
    for (MsgBoxBase* box :
         std::initializer_list<MsgBoxBase*>{MsgBoxBonusGameStart::getInstance(), MsgBoxBonusGameAward::getInstance()}) {
        if (box->isShown()) box->close();
    }
}

TimeLine* PanelMiniAgeOfSteam::createStep(const std::string& name, std::function<void()> action) {
    return createStepATL(name, this, std::move(action));
}

// --- The beginning

TimeLine* PanelMiniAgeOfSteam::createEnterATL() {
    // Runs while the sequence is being built, not when it plays, so a call to this method clears
    // the board at once.
    reset();
    auto* enter = new TimeLine("PanelMiniAgeOfSteam:EnterATL");
    enter->addSubTimeLine(createStep("ShowHowToPlayATL", [this] {
        auto* box = MsgBoxBonusGameStart::getInstance();
        box->setupUi(
            locateGetTranslation("Steam Factory Bonus Game!"),
            locateGetTranslation("Cherish your chances to find the treasures in the factory to win fabulous rewards!"),
            FILE_MINI_BG);
        // The step doesn't wait for the player. The game goes on from onHowToPlayClosed, when the
        // box reports that it was closed.
        MsgBoxMgr::getInstance()->addShowMsgBox(box, this, &PanelMiniAgeOfSteam::onHowToPlayClosed);
    }));
    return enter;
}

void PanelMiniAgeOfSteam::onHowToPlayClosed(MsgBoxEvent& /*event*/) {
    MsgBoxMgr::getInstance()->removeShowMsgBox(MsgBoxBonusGameStart::getInstance());
    dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::MINIGAME_START));
}

TimeLine* PanelMiniAgeOfSteam::createStartATL() {
    constexpr float TIME_TO_READ = 2;
    auto* start = new SequenceATL("PanelMiniAgeOfSteam:StartATL");
    // The tip pops up within 0.5 s, stays for 2 s and fades in 0.2 s, so the blocker goes and the
    // targets can be clicked after about 2.7 s.
    start->add(new TweenTimeLine(m_PanelTips, "t=0,s=0|t=0.2,s=0|t=0.4,s=1.2|t=0.5,s=1"));
    start->then(new TweenTimeLine(m_PanelTips, "t=0,a=1|t=0.2,a=0"), TIME_TO_READ);
    start->then(createStep("StartScreenATL", [this] {
        showIfPresent(m_InputBlocker, false);
        showIfPresent(m_PanelTips, false);
        showIfPresent(m_PanelPickACard, true);
    }));
    return start;
}

// --- A pick

void PanelMiniAgeOfSteam::onIconClicked(ButtonEvent& event) {
    // Locked from the moment a request is sent until endPick, so that a second pick can't
    // overwrite m_pick while the sequence still reads it.
    if (m_isClickLocked) return;
    playBoardSfx(SoundConfig::SFX_MINI_AOS_CLICK);
    // When the request can't be made nothing is remembered or locked, and the player can click
    // again.
    if (!HandlerMiniGame::getInstance()->requestMiniGameAgeOfSteamSelect()) return;
    m_selectedTarget = static_cast<IWindow*>(event.getEventDispatcher())->getCustomData();
    m_isClickLocked = true;
}

// A refused pick shows no prize: the player tries again, or leaves when the server refuses that too or knows of no more
// picks.
void PanelMiniAgeOfSteam::onIconClickedResponse(HandlerMiniAgeOfSteamEvent& event) {
    // Taking the target out makes each click good for one answer: a repeated answer, or one
    // without a click, finds NO_TARGET and is dropped.
    const int target = std::exchange(m_selectedTarget, NO_TARGET);
    if (target == NO_TARGET) return;
    const MsgMiniGameChoiceBetReturn& answer = event.answer;
    if (answer.result != 0) {
        // The first refusal with picks left gives false || false: the lock opens and the player
        // may try again. A second one in a row finds m_wasRefused already true, and the game ends.
        // With no picks left the first refusal is enough.
        m_isClickLocked = std::exchange(m_wasRefused, true) || answer.picksLeft <= 0;
        if (!m_isClickLocked) return;
        // Ends without the award box: the pulse is stopped first, then the bonus is left.
        dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::MINIGAME_STOP));
        dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::MINIGAME_EXIT));
        return;
    }
    // An accepted pick forgives the refusal before it, so two must follow each other to end the
    // game.
    m_wasRefused = false;
    // More picks than targets could never be made.
    const auto closedTargets =
        std::ranges::count_if(m_targets, [](const TARGET_tag& one) { return one.picture && one.picture->isVisible(); });
    // The target just picked still counts as closed, since its picture is hidden later by
    // showIconResult; hence the 1 taken off. With 5 closed targets and an answer of 9, 4 picks
    // remain. On the last closed target the result is 0 at most, which ends the game.
    const int picksLeft = std::min(answer.picksLeft, static_cast<int>(closedTargets) - 1);
    if (picksLeft > 0) updatePickLabel(picksLeft);
    // An answer without options leaves the earlier ones in place for showAllResult.
    if (!answer.options.empty()) m_options = answer.options;
    // Must be complete before the event goes out, because the listener builds the sequence from it
    // during the dispatch. Negative prizes become 0 here.
    m_pick = {target, answer.prizeKind == MsgMiniGameChoiceBetReturn::PK_MULTIPLIER, limitPrize(answer.prizeCoins),
              picksLeft, limitPrize(answer.totalCoins)};
    dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::ICON_CLICK, target));
}

TimeLine* PanelMiniAgeOfSteam::createShowIconATL(int target) {
    const TARGET_tag& picked = m_targets[target];
    auto* show = new SequenceATL("PanelMiniAgeOfSteam:showIconATL");
    show->add(new TweenTimeLine(m_LblPickACard, "t=0,s=1|t=0.2,s=1.3|t=0.4,s=1.3|t=0.8,s=1"));
    show->add(new TweenTimeLine(m_LblPickACardShadow, "t=0,s=1,a=1|t=0.2,s=1.3,a=1|t=0.4,s=1.6,a=0.4|t=0.8,s=1,a=1"));
    show->add(new TweenTimeLine(picked.picture, "t=0,s=1|t=0.2,s=1.3|t=0.25,s=1"));
    show->then(createStep("StartShowIconATL", [this, button = picked.button] {
        playClip(m_pressClip, FILE_PRESS_BUST, button, EFFECT_CENTERED);
    }));
    // The half second lets the burst on the button play before the target gives way to its prize.
    show->then(createStep("StartShowRewardATL", [this] { showIconResult(); }), 0.5f);
    TimeLine* star =
        addStarFlight(*show, show->then(new TweenTimeLine(picked.result, "t=0,s=1|t=0.2,s=2.0|t=0.3,s=1")));

    // A multiplier drawn before any coins has no sum to raise, so the coin labels are left alone.
    // m_sum is read while building, before this pick's coins are added, which is why a coin prize
    // is tested separately.
    TimeLine* winSteps = !m_pick.isMultiplier || m_sum != 0 ? addWinSteps(*show, star) : nullptr;
    TimeLine* multiplierSteps = m_pick.isMultiplier ? addMultiplierSteps(*show, star) : nullptr;
    // One of the two is set for either kind of prize. When both are, the win steps decide, as they
    // last longer: about 0.9 s after the star against 0.5 s for the multiplier.
    show->add(createStep("EndEventATL", [this] { endPick(); }), winSteps ? winSteps : multiplierSteps);
    if (m_pick.picksLeft <= 0) {
        // endPick has just uncovered the remaining prizes, and these 2 s leave time to look at
        // them before the award.
        show->then(createRoomCoveredATL(), 2);
        show->then(createStep("ShowResultATL", [this] { showAward(); }));
    } else if (m_pick.picksLeft == 1) {
        show->then(createStep("LastPickATL", [this] { updatePickLabel(LAST_PICK); }), 0.5f);
        show->then(
            new TweenTimeLine(m_LabelPickRemain, "t=0,tint=1|t=0.2,tint=2|t=0.4,tint=1|t=0.6,tint=0.1|t=0.8,tint=1"));
    }
    return show;
}

// From the prize to where it counts.
TimeLine* PanelMiniAgeOfSteam::addStarFlight(SequenceATL& sequence, TimeLine* after) {
    constexpr float FLIGHT_TIME = 0.3f;
    const auto centerOf = [this](const IWindow* window) {
        // From screen to board coordinates. A window missing from the layout yields the board's
        // own corner instead of a crash.
        return window ? window->getScreenPositionCenter() - getScreenPosition() : Point{};
    };
    const Point from = centerOf(m_targets[m_pick.target].result);
    const Point to = m_pick.isMultiplier ? centerOf(m_MultiplierBox) : centerOf(m_Label4);
    m_starHolder->setPosition(from);
    sequence.add(new SimpleLineATL({m_starHolder, from, to, FLIGHT_TIME}, "SimpleLineATL"), after);
    // The particles are what later steps wait for. They last 1.5 * 0.3 = 0.45 s, so those steps
    // begin 0.15 s after the star has arrived.
    return sequence.add(new ParticleSystemATL({.window = m_starHolder,
                                               .flags = EFFECT_CENTERED,
                                               .emitTime = FLIGHT_TIME,
                                               .duration = 1.5f * FLIGHT_TIME,
                                               .file = FILE_PARTICLE_STAR},
                                              "MiniAosStarParticleATL"),
                        after);
}

// Refreshes both coin labels, m_Label4 first and m_Label6 after the shine. It serves multiplier
// picks too, where the sum stays the same but the total grows. The returned step is the last one,
// so the caller can wait for the whole chain.
TimeLine* PanelMiniAgeOfSteam::addWinSteps(SequenceATL& sequence, TimeLine* star) {
    constexpr float AFTER_SHINE = 0.5f;
    const auto addWin = [this] {
        if (!m_pick.isMultiplier) {
            m_sum += m_pick.coins;
            playBoardSfx(SoundConfig::SFX_MINI_AOS_WIN);
        }
        updateWinCoins(m_sum);
    };
    sequence.add(createStep("StartUpdateWinATL", addWin), star, AFTER_STAR);
    sequence.add(new TweenTimeLine(m_Label4, THROB), star);
    TimeLine* shine = sequence.then(
        createStep("StartShowShineATL", [this] { playClip(m_shineClip, FILE_SHINE, m_ShineHolder, EFFECT_UPDATED); }));
    sequence.add(createStep("StartShowTotalBustATL",
                            [this] { playClip(m_totalWinClip, FILE_TOTALWIN_BUST, m_Label6, EFFECT_CENTERED); }),
                 shine, AFTER_SHINE);
    sequence.add(new TweenTimeLine(m_Label6, THROB), shine, AFTER_SHINE);
    return sequence.then(createStep("StartUpdateTotalWinATL", [this] {
        // addMultiplierSteps raised m_multiplier when the sequence was built, so this step already
        // sees the new value: with coins of 150 and a multiplier going from 1 to 2, it shows 300.
        // The coins are the total from the answer, not m_sum.
        updateTotalWin(m_multiplier * m_pick.totalWin);
        playBoardSfx(SoundConfig::SFX_MINI_AOS_TOTAL_WIN);
    }));
}

// The box moves on to the next figure; the lit figures inside it move back, and so stay where they are.
TimeLine* PanelMiniAgeOfSteam::addMultiplierSteps(SequenceATL& sequence, TimeLine* star) {
    constexpr float FIGURE_WIDTH = 60;
    constexpr float MOVE_TIME = 0.2f;
    sequence.add(new TweenTimeLine(m_MultiplierBox, "t=0,s=1,tint=1|t=0.2,s=1.1,tint=2.5|t=0.5,s=1,tint=1"), star);
    TimeLine* move = sequence.add(new TimeLine("StartMultiplierMove"), star, AFTER_STAR);
    // At the highest multiplier the box and marker still glow, but nothing moves and the value
    // stays.
    if (m_multiplier < HIGHEST_MULTIPLIER) {
        const Point step{FIGURE_WIDTH, 0};
        // Raises m_multiplier as a side effect, after its old value has been used. Going from 2 to
        // 3, before is 60: the box travels from 60 to 120 right of its first place, and the marker
        // from 60 to 120 left of its own.
        const Point before{FIGURE_WIDTH * static_cast<float>(m_multiplier++ - 1), 0};
        const Point box = m_boxPosition + before;
        const Point marker = m_markerPosition - before;
        sequence.add(createStep("MultiplierMoveATL", [] { playBoardSfx(SoundConfig::SFX_MINI_AOS_MULTIPLY); }), move);
        sequence.add(new SimpleLineATL({m_MultiplierBox, box, box + step, MOVE_TIME}, "SimpleLineATL"), move);
        sequence.add(new SimpleLineATL({m_PicMarker, marker, marker - step, MOVE_TIME}, "SimpleLineATL"), move);
    }
    // This glow of 0.5 s outlasts the move, which is over 0.4 s after the star, so waiting for it
    // covers both.
    return sequence.add(new TweenTimeLine(m_PicMarker, "t=0,tint=1|t=0.2,tint=2.5|t=0.5,tint=1"), star);
}

void PanelMiniAgeOfSteam::playClip(engine::RefPtr<MovieClipParticle>& clip, const char* file, IWindow* window,
                                   uint32_t flags) {
    // Created at first use and then kept in the caller's member. If that fails the effect is
    // skipped and tried again next time.
    if (!clip) clip = MovieClipParticle::create(file);
    if (!clip) return;
    // The press clip serves whichever button was picked, so it changes its window from pick to
    // pick; the other clips stay where they are.
    if (clip->getHost() != window) clip->bindToWindow(window, flags);
    clip->play(0);
}

void PanelMiniAgeOfSteam::showIconResult() {
    const TARGET_tag& target = m_targets[m_pick.target];
    // From now on the target counts as open and gets no leftover prize in showAllResult.
    showIfPresent(target.picture, false);
    if (target.result) target.result->setAlpha(1);
    showPrize(target, m_pick.isMultiplier, m_pick.coins);
}

void PanelMiniAgeOfSteam::showPrize(const TARGET_tag& target, bool isMultiplier, int64_t coins) {
    showIfPresent(target.result, true);
    showIfPresent(target.m_NumLabel, true);
    // For a multiplier the coins are ignored: the label reads "+1", and the two extra labels,
    // hidden for coins, appear.
    setTextIfPresent(target.m_NumLabel, isMultiplier ? "+1" : CoinsUtil::formatMoney(coins));
    showIfPresent(target.m_ExtraLabel, isMultiplier);
    showIfPresent(target.m_MultiLabel, isMultiplier);
}

void PanelMiniAgeOfSteam::endPick() {
    // With picks left this is what allows the next click. Otherwise the lock stays on until reset.
    m_isClickLocked = m_pick.picksLeft <= 0;
    if (!m_isClickLocked) return;
    showAllResult();
    dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::MINIGAME_STOP));
}

// --- The end

void PanelMiniAgeOfSteam::showAllResult() {
    auto option = m_options.begin();
    for (const TARGET_tag& target : m_targets) {
        // Options go to the closed targets in order, and an open target uses none up: if the first
        // target is open, the first option lands on the second. Targets beyond the end of the list
        // stay closed.
        if (option == m_options.end()) return;
        if (!target.picture || !target.picture->isVisible()) continue;
        // Dimmed, but not transparent: nobody could read it with the target shining through.
        if (target.result) target.result->setTintColor({0.65f, 0.65f, 0.65f, 1});
        showPrize(target, option->optionValue == MsgMiniGameChoiceBetReturn::PK_MULTIPLIER, option->optionCoins);
        ++option;
    }
}

void PanelMiniAgeOfSteam::showAward() {
    auto* box = MsgBoxBonusGameAward::getInstance();
    // The box gets the two factors apart, the multiplier and the plain sum of the coins.
    box->setupUi(m_multiplier, m_sum);
    MsgBoxMgr::getInstance()->addShowMsgBox(box, this, &PanelMiniAgeOfSteam::onAwardClosed);
    SoundMgr::getInstance()->playSpecialBgm(SoundConfig::BMG_MINI_AOS);
}

void PanelMiniAgeOfSteam::onAwardClosed(MsgBoxEvent& /*event*/) {
    SoundMgr::getInstance()->stopAllSfx();
    SoundMgr::getInstance()->stopSpecialBgm();
    MsgBoxMgr::getInstance()->removeShowMsgBox(MsgBoxBonusGameAward::getInstance());
    // Sent last, when sound and box are cleared away, as the listener answers by requesting the
    // end and leaving the screen.
    dispatchEvent(PanelMiniAgeOfSteamEvent(PanelMiniAgeOfSteamEvent::MINIGAME_EXIT));
}

// --- The labels

void PanelMiniAgeOfSteam::updatePickLabel(int count) {
    if (!m_LabelPickRemain) return;
    // LAST_PICK is a mode rather than a number to print: it centres the other text and hides both
    // number labels.
    m_LabelPickRemain->setLabelState(Label::LABEL_STATE_LEFT, count != LAST_PICK);
    m_LabelPickRemain->setLabelState(Label::LABEL_STATE_CENTER, count == LAST_PICK);
    m_LabelPickRemain->setText(locateGetTranslation(count == LAST_PICK ? "LAST PICK!" : "PICK REMAINING:"));
    for (Label* number : {m_LblPickACard, m_LblPickACardShadow}) {
        if (!number) continue;
        number->setInt(count);
        number->setVisible(count != LAST_PICK);
        // Measured after both texts are set, since their widths depend on language and digits. A
        // text 200 wide and a number 30 wide put the number 200 - 15 = 185 to the right of the
        // label.
        const float behindText = m_LabelPickRemain->getTextSize().width - number->getTextSize().width / 2;
        number->setPosition(m_LabelPickRemain->getPosition() + Point{behindText, 0});
    }
}

void PanelMiniAgeOfSteam::updateWinCoins(int64_t coins) { setTextIfPresent(m_Label4, describeCoins(coins)); }
void PanelMiniAgeOfSteam::updateTotalWin(int64_t coins) { setTextIfPresent(m_Label6, describeCoins(coins)); }

// --- Its screen

bool SceneAgeOfSteamMiniGame::initialize() {
    auto* board = PanelMiniAgeOfSteam::getInstance();
    addChild(board);
    // Without its layout the board has no controls to play with, so the screen reports failure.
    if (!UiParser::getInstance()->attachFromFile("theme44_minigame/huds/1280x720/mini_game.xml", board)) return false;
    CoordinateUtil::centerWindow(board);
    return true;
}

bool SceneAgeOfSteamMiniGame::onKeyPressed(int key) {
    if (key != UiSystem::KEY_CODE_BACK) return false;
    // The back key asks to leave the game as a whole rather than to end the bonus; other keys are
    // reported as not handled.
    GameGateway::getInstance()->requestLeaveGame();
    return true;
}
