/*
 * Runs one card of the board: its lid side, its amount side and the timelines that turn it between
 * them. A picked card goes through createRewardATL, which hands back a turning part and a counting
 * part so that the caller can schedule them apart. Both parts add what they show to the counter in
 * KnoxIconReward, which the board reads to raise its total. A card that was not picked goes
 * through createRevealResultATL, and createResetATL brings either kind back to the lid side.
 */
#include "modules/in_game/vikingTheme/fortKnox/FortKnoxIcon.h"

#include <cmath>

#include "custom_controls/LabelBMFont.h"
#include "modules/sound/SoundMgr.h"
#include "ui/actions/ActionTimeLine.h"
#include "ui/registerWindow.h"

static const bool registered = registerWindow<FortKnoxIcon, ButtonParser>("FortKnoxIcon");

static constexpr float HALF_TURN = 3.14f;

// The children are bound through their parents, so each panel must be bound before what it holds.
// reset() comes last because it uses both panels and the score label.
bool FortKnoxIcon::postAttachedFromXml() {
    bind(m_SelMcHost, "m_BackGround/m_SelMcHost");
    bind(m_FrontPanel, "m_FrontPanel");
    m_FrontPanel->bind(m_PanelScore, "m_PanelScore");
    m_PanelScore->bind(m_LblScore, "m_LblScore");
    m_FrontPanel->bind(m_ExplosionMcHost, "m_ExplosionMcHost");
    bind(m_BackPanel, "m_BackPanel");
    m_BackPanel->bind(m_BtnBack, "m_BtnBack");
    m_LblScore->setFontName("fonts/viking_score.fnt");
    onClick(m_BtnBack, &FortKnoxIcon::onBtnBack);
    reset();
    return true;
}

void FortKnoxIcon::reset() {
    m_FrontPanel->setVisible(false);
    m_BackPanel->setVisible(true);
    for (IWindow* window : {m_FrontPanel, m_BackPanel, m_PanelScore}) {
        window->setScale(1);
        window->setRotation(0);
    }
    // A card that has been reset takes no clicks until the board enables it again.
    setEnable(false);
    playSelAnimation(false);
    setScore(0);
}

void FortKnoxIcon::setScore(int score) { m_LblScore->setInt(score); }

void FortKnoxIcon::playSelAnimation(bool on) {
    if (!on) return m_selection.remove();
    m_selection.play(
        {.file = FILE_MC_SELECTION, .window = m_SelMcHost, .loops = VikingClip::ENDLESS, .additive = true});
}

TimeLine* FortKnoxIcon::createFlipATL(float fromAngle) {
    // The end angle is always half a turn past the start. From 0 the card goes back to its lid,
    // and from HALF_TURN it goes on to its amount.
    return new FlipATL(m_FrontPanel, m_BackPanel, fromAngle, fromAngle + HALF_TURN, 0.8f, "FlipATL");
}

TimeLine* FortKnoxIcon::createResetATL() {
    // This happens while the timeline is being built, so the selection light is gone before the
    // turn starts.
    playSelAnimation(false);
    auto* turn = new Watched<>("ResetIconATL");
    turn->addSubTimeLine(createFlipATL(0));
    turn->whenStopped = [this] { reset(); };
    return turn;
}

TimeLine* FortKnoxIcon::createRevealResultATL(int amount) {
    // The label is written by the step, not here, so a card that still waits for its turn keeps
    // its old text.
    auto* reveal = createStep("FortKnoxIcon:RevealResultATL", [this, amount] { setScore(amount); });
    reveal->setNid(amount);
    reveal->addSubTimeLine(createFlipATL(HALF_TURN));
    reveal->whenStopped = [this] {
        m_BackPanel->setVisible(false);
        m_FrontPanel->setVisible(true);
        m_BackPanel->setScale(1);
        m_FrontPanel->setScale(1);
    };
    return reveal;
}

void FortKnoxIcon::createRewardATL(TimeLine*& base, TimeLine*& extra, const KnoxIconReward& reward) {
    constexpr float FRAME_TIME = 0.033f;
    // Both references are overwritten with new timelines, which the caller has to add to one of
    // its own.
    base = new BaseRewardATL(this, reward);
    extra = new TimeLine("FortKnoxIcon:ExtraRewardATL");
    auto* count = addAfter(extra, nullptr, new ScrollRewardATL(this, reward));
    addAfter(extra, count,
             createClipATL("FortKnoxIcon:ExplosionATL",
                           {.file = FILE_MC_EXPLOSION, .window = m_ExplosionMcHost, .additive = true}));
    // The keys count frames, not seconds: t=19 is 19 * 0.033, about 0.63 s. The explosion and this
    // swing both follow the count, so they run together.
    addAfter(extra, count,
             new TweenTimeLine(m_PanelScore, "t=0,s=1,d=0|t=6,s=1.5,d=-20|t=12,s=1.2,d=20|t=19,s=1,d=0", nullptr,
                               nullptr, FRAME_TIME));
}

// The lid is turned open, and the card turns over.
void FortKnoxIcon::BaseRewardATL::onStart() {
    m_icon->setScore(m_reward.firstAmount);
    m_icon->playSelAnimation(false);
    auto* unlock = addAfter(this, nullptr, new TweenTimeLine(m_icon->m_BackPanel, "t=0,+d=0|t=0.6,+d=-60"));
    addAfter(this, unlock, m_icon->createFlipATL(HALF_TURN), 0.2f);
}

// The first part joins the shared counter only when the turn is over, so the board's total does
// not rise while the amount is still hidden.
void FortKnoxIcon::BaseRewardATL::onStop() {
    *m_reward.counter += m_reward.firstAmount;
    m_icon->m_BackPanel->setRotation(0.0174444f);
}

void FortKnoxIcon::ScrollRewardATL::onStart() {
    m_shown = m_reward.firstAmount;
    m_elapsed = 0;
    SoundMgr::getInstance()->playSfx(SoundConfig::SFX_FORK_KNOX_CARD_ADD_NUM);
}

bool FortKnoxIcon::ScrollRewardATL::onInternalUpdate(float dt) {
    constexpr float DURATION = 0.6f;
    m_elapsed += dt;
    if (m_elapsed >= DURATION) return false;
    const double rest = static_cast<double>(m_reward.amount) - m_reward.firstAmount;
    // With firstAmount 600 and amount 1000, half of the time gives 600 + 400 * 0.3 / 0.6 = 800.
    // The exact end is left to onInternalStop, which shows the full amount.
    show(static_cast<int>(m_reward.firstAmount + std::trunc(rest * m_elapsed / DURATION)));
    return true;
}

// Only the change since the last call is added, so the steps sum up to amount - firstAmount
// however many updates there were. Together with the first part, a pick adds exactly its amount.
void FortKnoxIcon::ScrollRewardATL::show(int amount) {
    *m_reward.counter += int64_t{amount} - m_shown;
    m_shown = amount;
    m_icon->setScore(amount);
}
