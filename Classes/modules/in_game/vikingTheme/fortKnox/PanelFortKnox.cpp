/*
 * Keeps the state of the board and gives its sequences the operations they are built from. A click
 * on a card comes in through onIconClicked and leaves as a PanelFortKnoxEvent that carries the
 * card's index. The goal cursor and the jackpot marks take their height from the coin stack, so
 * they line up with the score they stand for. m_pickState and m_firstUnlitMark remember what is
 * already playing, which lets a running sequence ask for the same animation at every update.
 */
#include "modules/in_game/vikingTheme/fortKnox/PanelFortKnox.h"

#include "custom_controls/LabelBMFont.h"
#include "modules/in_game/vikingTheme/fortKnox/FortKnoxIcon.h"
#include "modules/in_game/vikingTheme/fortKnox/ScoreLevelMark.h"
#include "ui/controls/Picture.h"
#include "ui/CoordinateUtil.h"
#include "utils/CoinsUtil.h"

static std::string formatScore(int64_t score) { return CoinsUtil::formatMoney(score, 0, 0); }

bool PanelFortKnox::initialize() {
    if (m_instance) return false;
    m_instance = new PanelFortKnox;
    return true;
}

bool PanelFortKnox::postAttachedFromXml() {
    bindRow(this, m_PicIconHolder, "m_PanelFortIcons/m_PicIconHolder#0");
    for (int i = 0; i < CARDS; ++i) {
        m_PicIconHolder[i]->bind(m_icons[i], "m_FortIcon");
        // The index travels with the card, and onIconClicked reads it back to tell which card was
        // clicked.
        m_icons[i]->setCustomData(i);
        m_icons[i]->registerEvent(FortKnoxIconEvent::CLICK_ICON, this, &PanelFortKnox::onIconClicked);
    }
    bind(m_LblTotalPoint, "m_PanelBottom/m_PicTotalPoint/m_LblTotalPoint");
    bind(m_LblGoalPoint, "m_PanelBottom/m_PicGoal/m_LblGoalPoint");
    bindRow(this, m_marks, "m_PanelMarks/m_PanelScoreLvlMark#0");
    bind(m_PickMcHost, "m_PanelMarks/m_PickMcHost");
    // Both places are read before any sequence moves these windows. Read later, they would already
    // hold an offset, and the next one would be added on top of it.
    m_markBase = m_marks.front()->getPosition();
    m_pickBase = m_PickMcHost->getPosition();
    std::array<IWindow*, COINS> coins{};
    bindRow(this, coins, "m_PicCoins/m_PicCoin#0");
    m_stack = std::make_unique<CoinStatck>(std::vector(coins.begin(), coins.end()));
    bind(m_LbPickTime, "m_LbPickTime");
    m_LbPickTime->setFontName(PICKS_TIME_FONT_NAME);
    m_LbPickTime->setColor({0.972f, 0.211f, 0.007f, 1.0f});
    bind(m_PicNotice, "m_PicNotice");
    bind(m_PanelMask, "m_PanelMask");
    bindRow(m_PanelMask, m_SelMcHost, "m_SelMcHost#0");
    // reset() uses nearly everything bound above, so it has to stay at the end.
    reset();
    return true;
}

void PanelFortKnox::reset() {
    hideNotice();
    // Picks may still stand in the mask after a round. Without this they would be hidden together
    // with it.
    lowerIcons();
    hideMask();
    for (auto* icon : m_icons) icon->reset();
    for (auto* mark : m_marks) mark->reset();
    // playLevelMarkAnimation moves this bound past the mark it lights, so it has to return to 0
    // for the lower marks to be looked at again.
    m_firstUnlitMark = 0;
    setPicksNum(PICKS);
    m_LbPickTime->setScale(1);
    disposePickAnimation();
}

void PanelFortKnox::setTotalScore(int64_t score) { m_LblTotalPoint->setText(formatScore(score)); }
void PanelFortKnox::setNextGoal(int goal) { m_LblGoalPoint->setText(formatScore(goal)); }
void PanelFortKnox::setPicksNum(int picks) { m_LbPickTime->setInt(picks); }

void PanelFortKnox::updateJackpotPool(const std::vector<int64_t>& pools) {
    // Pools and marks are matched by position. Pools beyond the last mark are ignored, and a mark
    // without a pool keeps its text.
    for (size_t i = 0; i < pools.size() && i < m_marks.size(); ++i) m_marks[i]->setCoins(pools[i]);
}

// --- The cards

std::vector<IWindow*> PanelFortKnox::getIcons() const { return {m_icons.begin(), m_icons.end()}; }

void PanelFortKnox::selectIcon(int index) {
    if (auto* icon = windowAt(m_icons, index)) icon->playSelAnimation(true);
}

void PanelFortKnox::setFortKnoxEnable(bool on) {
    for (auto* icon : m_icons) icon->setEnable(on);
}

void PanelFortKnox::onIconClicked(FortKnoxIconEvent& event) {
    dispatchEvent(PanelFortKnoxEvent(static_cast<IWindow*>(event.getEventDispatcher())->getCustomData()));
}

// From the mask, where the picks of a round stand.
void PanelFortKnox::lowerIcons() {
    // Every card goes back to its own holder, whether it was lifted or not, so no list of the
    // lifted ones is needed.
    for (int i = 0; i < CARDS; ++i) CoordinateUtil::shiftLayer(m_icons[i], m_PicIconHolder[i]);
}

void PanelFortKnox::hideMask() {
    m_PanelMask->setVisible(false);
    m_PanelMask->setAlpha(0);
}

// The clips loop endlessly, so these lights do not end by themselves: whoever starts the timeline
// has to take it away.
TimeLine* PanelFortKnox::createResultLightATL(const Picks& picks) {
    auto* lights = new TimeLine("PanelFortKnox:ResultLightATL");
    for (const int index : picks) {
        lights->addSubTimeLine(createClipATL("ShowResultLightATL", {.file = "theme43/movie_clips/choosebonus_5.xml",
                                                                    .window = windowAt(m_SelMcHost, index),
                                                                    .loops = VikingClip::ENDLESS}));
    }
    return lights;
}

TimeLine* PanelFortKnox::createShowNoticeATL() {
    // The notice grows past its size to 1.1 in 0.2 s, settles at 1 by 0.3 s and then stands still
    // until 1.8 s, when whenStopped hides it.
    auto* notice = new WatchedTween(m_PicNotice, "t=0,a=0,s=0.3|t=0.2,a=1,s=1.1|t=0.3,a=1,s=1|t=1.8,a=1,s=1");
    notice->whenStarted = [this] {
        m_PicNotice->setVisible(true);
        m_PicNotice->setAlpha(0);
    };
    notice->whenStopped = [this] { hideNotice(); };
    return notice;
}

void PanelFortKnox::hideNotice() {
    m_PicNotice->setVisible(false);
    m_PicNotice->setAlpha(0);
}

void ChangePicksNumATL::onStart() {
    auto* jump = new TweenTimeLine(m_panel->m_LbPickTime, "t=0,s=1|t=0.2,s=1.3|t=0.4,s=0.8|t=0.5,s=1");
    addSubTimeLine(jump);
    // The number changes only after the jump has ended at 0.5 s, so the old number is the one that
    // jumps.
    addAfter(this, jump, createStep("SetPicksNumATL", [this] { m_panel->setPicksNum(m_picksLeft); }));
}

// --- Beside the stack

Point PanelFortKnox::getPickMcPos(int score) const { return m_pickBase + Point{0, m_stack->getOffsetByScore(score)}; }
// The offset is added to the kept base, not to the current position, so repeated calls do not add
// up. All marks share the first mark's base and differ only in height.
Point PanelFortKnox::getLvlMarkPos(int score) const { return m_markBase + Point{0, m_stack->getOffsetByScore(score)}; }

void PanelFortKnox::hilightPickAnimation(CURSOR_ACT_STATE state) {
    // WinScoresATL asks for the same state at every update once the goal is reached. Without this
    // check the clips would start over each time.
    if (state == m_pickState) return;
    m_pickState = state;
    const auto play = [this](KeptClip& clip, int movement, int loops) {
        const bool isLight = &clip == &m_pickLight;
        clip.play({.file = isLight ? FILE_MC_PICK_LIGHT : FILE_MC_PICK,
                   .window = m_PickMcHost,
                   .offset = OFFSET_PICK,
                   .movement = movement,
                   .loops = loops,
                   .additive = isLight,
                   .flags = EFFECT_CENTERED});
    };
    if (state == CURSOR_GOAL_REACHED) {
        play(m_pick, 2, VikingClip::ENDLESS);
        play(m_pickLight, 1, VikingClip::ENDLESS);
    } else if (state == CURSOR_NEW_ROUND) {
        // These play a single time, and NextRoundATL asks for CURSOR_IDLE afterwards to bring the
        // looping clip back.
        play(m_pick, 3, 1);
        play(m_pickLight, 2, 1);
    } else if (state == CURSOR_IDLE) {
        play(m_pick, 0, VikingClip::ENDLESS);
        m_pickLight.remove();
    }
}

void PanelFortKnox::disposePickAnimation() {
    // With the state cleared, the next request plays its clips even if it names the state that was
    // just removed.
    m_pickState = CURSOR_NONE;
    m_pick.remove();
    m_pickLight.remove();
}

void PanelFortKnox::playLevelMarkAnimation(int index) {
    // Lighting one mark darkens the others. An index of -1 darkens them all and sets the bound
    // back to 0.
    for (int i = 0; i < MARKS; ++i) m_marks[i]->playAnimation(i == index);
    m_firstUnlitMark = index + 1;
}

// Only the highest jackpot that has been reached is lit.
void PanelFortKnox::updateMarkAnimation(int64_t score, int goalsReached) {
    for (int i = m_firstUnlitMark; i < MARKS; ++i) {
        // goalsReached is a count, so with 2 only the mark at index 1 can light, and only once the
        // score shown gets to it. With 0 none does. The lit mark is skipped so that its animation
        // is not started twice.
        if (!m_marks[i]->isPlayAnimation() && score >= m_marks[i]->getScore() && goalsReached == i + 1) {
            playLevelMarkAnimation(i);
        }
    }
}
