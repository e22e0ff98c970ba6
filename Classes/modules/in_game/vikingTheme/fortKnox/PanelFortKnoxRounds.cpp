// The board's sequences: its beginning, what a round wins, and the next round.
#include <algorithm>
#include <cstdlib>

#include "modules/in_game/vikingTheme/fortKnox/FortKnoxIcon.h"
#include "modules/in_game/vikingTheme/fortKnox/PanelFortKnox.h"
#include "modules/in_game/vikingTheme/fortKnox/ScoreLevelMark.h"
#include "ui/CoordinateUtil.h"

class PanelFortKnox::InitATL : public TimeLine {
  public:
    InitATL(PanelFortKnox* panel, const FortKnoxInitData& data)
        : TimeLine("PanelFortKnox:InitATL"), m_panel(*panel), m_data(data) {}

  protected:
    void onStart() override {
        // The reset comes first because it would undo the cursor and the marks that are set below.
        m_panel.reset();
        m_panel.setTotalScore(m_data.totalScore);
        m_panel.setNextGoal(m_data.nextGoal);
        // The stack is set up before the cursor and the marks are placed, because their heights
        // are asked from it.
        m_panel.m_stack->setMaxScore(m_data.maxScore);
        m_panel.m_stack->setScore(m_data.totalScore);
        m_panel.m_PickMcHost->setPosition(m_panel.getPickMcPos(m_data.nextGoal));
        for (int i = 0; i < MARKS && i < std::ssize(m_data.goals); ++i) {
            m_panel.m_marks[i]->setScore(m_data.goals[i]);
            m_panel.m_marks[i]->setPosition(m_panel.getLvlMarkPos(m_data.goals[i]));
        }
        m_panel.updateMarkAnimation(m_data.totalScore, m_data.goalsReached);
        m_panel.hilightPickAnimation(CURSOR_IDLE);
        // Later rounds look at all marks again. The one lit just now is not restarted, since
        // updateMarkAnimation skips a lit mark.
        m_panel.m_firstUnlitMark = 0;
    }

  private:
    PanelFortKnox& m_panel;
    FortKnoxInitData m_data;
};

// The two picks stand out of the darkened board, or go back into it.
class PanelFortKnox::ControlShowResultIconATL : public TimeLine {
  public:
    ControlShowResultIconATL(PanelFortKnox* panel, const Picks& picks, bool show)
        : TimeLine("PanelFortKnox:ControlShowResultIconATL"), m_panel(*panel), m_picks(picks), m_show(show) {}

  protected:
    void onStart() override {
        Panel* mask = m_panel.m_PanelMask;
        if (m_show) {
            mask->setVisible(true);
            mask->setAlpha(0);
            // The picks are lifted only when the board is fully dark. Lifted earlier, they would
            // fade in along with the mask that holds them.
            addAfter(this, nullptr, new WatchedTween(mask, "t=0,a=0|t=0.2,a=1"))->whenStopped = [this] { liftPicks(); };
        } else {
            // The picks leave the mask before it fades, or they would fade out with it.
            m_panel.lowerIcons();
            addAfter(this, nullptr, new WatchedTween(mask, "t=0,a=1|t=0.2,a=0"))->whenStopped = [this] {
                m_panel.hideMask();
            };
        }
    }
    // An abort can come at half darkness with the picks still in the mask. Both directions
    // therefore end in the same plain state, with every card in its holder and no mask.
    void onAbort() override {
        m_panel.lowerIcons();
        m_panel.hideMask();
    }

  private:
    void liftPicks() {
        for (const int index : m_picks) {
            if (auto* icon = windowAt(m_panel.m_icons, index)) CoordinateUtil::shiftLayer(icon, m_panel.m_PanelMask);
        }
    }

    PanelFortKnox& m_panel;
    Picks m_picks;
    bool m_show;
};

// The picks turn over and count up, the other cards show what was missed, and the stack follows coin by coin.
class PanelFortKnox::WinScoresATL : public TimeLine {
  public:
    WinScoresATL(PanelFortKnox* panel, const FortKnoxRewardData& data)
        : TimeLine("PanelFortKnox:WinScoresATL"), m_panel(*panel), m_data(data) {}

  protected:
    void onStart() override {
        m_counter = 0;
        // Starting with a full wait lets the first coin fall as soon as the score rises, without a
        // pause of COIN_TIME.
        m_sinceLastCoin = COIN_TIME;
        Picks picks;
        for (const auto& pick : m_data.picks) picks.push_back(pick.index);
        // The order is: darken and lift, then the picks, then the missed cards, then a short pause
        // so that the result can be seen.
        TimeLine* last = addRewards(addAfter(this, nullptr, m_panel.createShowResultIconATL(picks)));
        last = addMisses(last, picks);
        addAfter(this, last, new TimeLine("ShowAfterRevealResult"), 0.5f);
    }

    bool onInternalUpdate(float dt) override {
        CoinStatck& stack = *m_panel.m_stack;
        // The score before the round plus what the picks have shown so far. m_counter is raised by
        // the cards' own timelines through the pointer in KnoxIconReward.
        int64_t shown = m_data.totalScore - m_data.pickedScore + m_counter;
        m_sinceLastCoin += dt;
        // At most one coin falls per COIN_TIME, so the stack trails behind the label when the
        // score rises quickly.
        if (!stack.isFull() && stack.getScore() < shown && m_sinceLastCoin >= COIN_TIME) {
            stack.incCoin();
            m_sinceLastCoin = 0;
        }
        m_panel.setTotalScore(shown);
        // The label shows the new score at once, but the cursor and the marks wait until the coins
        // have reached their height. A full stack can't follow any more, so it no longer holds
        // them back.
        if (!stack.isFull()) shown = std::min(shown, stack.getScore());
        if (shown >= m_data.goal && !m_data.isEnded) m_panel.hilightPickAnimation(CURSOR_GOAL_REACHED);
        m_panel.updateMarkAnimation(shown, m_data.goalsReached);
        // The update goes on until the coins have caught up too, even when the label already shows
        // the total.
        return shown < m_data.totalScore;
    }

  private:
    static constexpr float COIN_TIME = 0.1f;

    // Both turn over together, and count up one after the other.
    TimeLine* addRewards(TimeLine* after) {
        TimeLine* last = after;
        std::vector<TimeLine*> extras;
        for (const auto& pick : m_data.picks) {
            // One to four fifths of the amount: 1000 with a draw of 2 gives 1000 * 3 / 5 = 600.
            // The product is taken in 64 bits, as four times a large int would overflow.
            const int firstAmount = static_cast<int>(int64_t{pick.amount} * (lrand48() % 4 + 1) / 5);
            // The card writes its turning part into last and its counting part into extras. The
            // counter's address stays valid because it is a member of the timeline that holds
            // these parts.
            m_panel.m_icons[pick.index]->createRewardATL(last, extras.emplace_back(),
                                                         {&m_counter, firstAmount, pick.amount});
            // Each turn is hung on the same predecessor, which makes them start together.
            addAfter(this, after, last);
        }
        // The counting parts form a chain, so the second pick counts only when the first has
        // finished. Without picks the predecessor itself is returned.
        for (TimeLine* extra : extras) last = addAfter(this, last, extra);
        return last;
    }

    TimeLine* addMisses(TimeLine* after, const Picks& picks) {
        constexpr int WITHOUT_AMOUNT = 1000;
        std::vector<int> amounts;
        for (const auto& chest : m_data.chests) amounts.push_back(chest.value);
        for (const auto& pick : m_data.picks) {
            // Only one equal value goes for each pick. If two chests hold 500 and one was picked,
            // the other 500 can still turn up on a missed card.
            if (const auto won = std::ranges::find(amounts, pick.amount); won != amounts.end()) amounts.erase(won);
        }
        TimeLine* last = after;
        for (int index = 0; index < CARDS; ++index) {
            if (std::ranges::count(picks, index) > 0) continue;
            // Stands in when there are fewer chest values than cards to fill.
            int amount = WITHOUT_AMOUNT;
            if (!amounts.empty()) {
                // Drawn without putting back, so no chest appears on two cards. The check for an
                // empty list above also keeps the remainder from dividing by zero.
                const auto drawn = amounts.begin() + lrand48() % std::ssize(amounts);
                amount = *drawn;
                amounts.erase(drawn);
            }
            // All missed cards turn at once, and any of them can serve as the end because their
            // turns are equally long.
            last = addAfter(this, after, m_panel.m_icons[index]->createRevealResultATL(amount));
        }
        return last;
    }

    PanelFortKnox& m_panel;
    FortKnoxRewardData m_data;
    int64_t m_counter = 0;
    float m_sinceLastCoin = 0;
};

class PanelFortKnox::NextRoundATL : public TimeLine {
  public:
    NextRoundATL(PanelFortKnox* panel, const FortKnoxNextRoundData& data)
        : TimeLine("PanelFortKnox:NextRoundATL"), m_panel(*panel), m_data(data) {}

  protected:
    void onStart() override {
        TimeLine* last = nullptr;
        // The cards turn back together, so waiting for the last one added is enough.
        for (auto* icon : m_panel.m_icons) last = addAfter(this, nullptr, icon->createResetATL());
        // The new goal is shown from a step, so the old one stays in place until the cards are
        // back on their lids.
        last = addAfter(this, last, createStep("PanelFortKnox:NextRoundATL:ShowGoal", [this] {
                            m_panel.setTotalScore(m_data.totalScore);
                            m_panel.setNextGoal(m_data.nextGoal);
                            m_panel.hilightPickAnimation(CURSOR_NEW_ROUND);
                            if (m_data.nextGoal <= 0) m_panel.disposePickAnimation();
                        }));
        last = addAfter(this, last, new ChangePicksNumATL(PICKS, &m_panel));
        // The cursor moves to its new height only after the number of picks has jumped back to
        // PICKS.
        addAfter(this, last, createStep("PanelFortKnox:NextRoundATL:MovePick", [this] {
                     m_panel.hilightPickAnimation(CURSOR_IDLE);
                     m_panel.m_PickMcHost->setPosition(m_panel.getPickMcPos(m_data.nextGoal));
                 }));
    }

  private:
    PanelFortKnox& m_panel;
    FortKnoxNextRoundData m_data;
};

TimeLine* PanelFortKnox::createInitATL(const FortKnoxInitData& data) { return new InitATL(this, data); }
TimeLine* PanelFortKnox::createRewardATL(const FortKnoxRewardData& data) { return new WinScoresATL(this, data); }
TimeLine* PanelFortKnox::createNextRoundATL(const FortKnoxNextRoundData& data) { return new NextRoundATL(this, data); }

TimeLine* PanelFortKnox::createShowResultIconATL(const Picks& picks) {
    return new ControlShowResultIconATL(this, picks, true);
}

TimeLine* PanelFortKnox::createHideResultIconATL(const Picks& picks) {
    return new ControlShowResultIconATL(this, picks, false);
}
