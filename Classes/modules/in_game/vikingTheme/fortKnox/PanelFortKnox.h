/*
 * Declares the board, the data its sequences need and the event it sends when a card is picked.
 * The plain methods change the board at once, while the create methods return timelines that do so
 * over time. Each sequence copies its data, so the caller's structure may go away once the
 * timeline is made. The calls follow a round: createInitATL sets up the board, createRewardATL
 * shows what the picks won, and createNextRoundATL turns the cards back.
 */
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "messages/VikingMessages.h"
#include "modules/in_game/vikingTheme/fortKnox/CoinStatck.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"
#include "modules/in_game/vikingTheme/VikingWindows.h"

class FortKnoxIcon;
class Label;
class LabelBMFont;
class Picture;
class ScoreLevelMark;
struct FortKnoxIconEvent;

using FortKnoxChests = std::vector<MsgEnterForkKnoxRet::FORKKNOX_INFO_tag>;

struct FortKnoxInitData {
    int totalScore = 0;
    int nextGoal = 0;  // to be reached for another round
    int maxScore = 0;
    int goalsReached = 0;
    // Matched with the marks by position. Goals beyond the fourth are ignored, and a mark without
    // one is not moved.
    std::vector<int> goals = {};  // of the jackpots
};

struct FortKnoxRewardData {
    struct PickInfo {
        // Used directly as an index into the cards, so it must be from 0 to CARDS - 1.
        int index = 0;
        int amount = 0;
    };

    // When set, the cursor does not change to its goal-reached animation.
    bool isEnded = false;
    int totalScore = 0;
    // Already part of totalScore. With a total of 5000 and 2000 picked, the display starts at 3000
    // and climbs from there.
    int64_t pickedScore = 0;
    // A count, not an index: 1 stands for the first mark.
    int goalsReached = 0;
    int goal = 0;  // of this round
    std::vector<PickInfo> picks;
    // Their values include those of the picks, which are taken out before the rest is dealt to the
    // other cards.
    FortKnoxChests chests;
};

struct FortKnoxNextRoundData {
    int totalScore = 0;
    int nextGoal = 0;
};

struct PanelFortKnoxEvent : IEvent {
    inline static const std::string PICK_ICON = "PICK_ICON";

    explicit PanelFortKnoxEvent(int index = -1) : IEvent(PICK_ICON), index(index) {}
    int index;
};

// The board of Vuvu Vuru: twelve cards, and the stack of coins that their amounts climb past the four jackpots.
class PanelFortKnox : public Panel {
  public:
    static constexpr int CARDS = 12;
    static constexpr int PICKS = 2;  // of a round
    static constexpr const char* PICKS_TIME_FONT_NAME = VIKING_NUMBER_FONT;
    static constexpr const char* FILE_MC_PICK = "theme43/movie_clips/Fort_Knox_03.xml";
    static constexpr const char* FILE_MC_PICK_LIGHT = "theme43/movie_clips/Fort_Knox_04.xml";
    static constexpr Point OFFSET_PICK{-18, 22};
    // CURSOR_NONE is the state after the clips have been removed. Any other state then differs
    // from it and gets played.
    enum CURSOR_ACT_STATE { CURSOR_NONE = 0, CURSOR_IDLE = 1, CURSOR_GOAL_REACHED = 3, CURSOR_NEW_ROUND = 4 };
    using Picks = std::vector<int>;

    static bool initialize();  // false when there is one already
    static PanelFortKnox* getInstance() { return m_instance.get(); }
    bool postAttachedFromXml() override;

    void reset();
    void setTotalScore(int64_t score);
    void setNextGoal(int goal);
    void setPicksNum(int picks);
    void updateJackpotPool(const std::vector<int64_t>& pools);
    std::vector<IWindow*> getIcons() const;
    void selectIcon(int index);
    void setFortKnoxEnable(bool on);

    // Valid only after the stack has its maximum score and the layout is bound, since both feed
    // into the result.
    Point getPickMcPos(int score) const;
    Point getLvlMarkPos(int score) const;
    void hilightPickAnimation(CURSOR_ACT_STATE state);
    void disposePickAnimation();
    void playLevelMarkAnimation(int index);
    void updateMarkAnimation(int64_t score, int goalsReached);

    // The caller owns the returned timelines until it adds them to another. They keep a pointer or
    // reference to this board, so they must not outlive it.
    TimeLine* createInitATL(const FortKnoxInitData& data);
    TimeLine* createShowNoticeATL();
    TimeLine* createRewardATL(const FortKnoxRewardData& data);
    TimeLine* createResultLightATL(const Picks& picks);
    TimeLine* createShowResultIconATL(const Picks& picks);
    TimeLine* createHideResultIconATL(const Picks& picks);
    TimeLine* createNextRoundATL(const FortKnoxNextRoundData& data);

  private:
    // It animates m_LbPickTime, which is private.
    friend class ChangePicksNumATL;
    class InitATL;
    class WinScoresATL;
    class ControlShowResultIconATL;
    class NextRoundATL;
    static constexpr int MARKS = 4;
    static constexpr int COINS = 52;

    void onIconClicked(FortKnoxIconEvent& event);
    void lowerIcons();
    void hideMask();
    void hideNotice();

    static inline LivePtr<PanelFortKnox> m_instance;  // its scene owns it

    // The home of each card, to which lowerIcons() returns it from the mask.
    std::array<IWindow*, CARDS> m_PicIconHolder{};
    std::array<FortKnoxIcon*, CARDS> m_icons{};
    Label* m_LblTotalPoint = nullptr;
    Label* m_LblGoalPoint = nullptr;
    std::array<ScoreLevelMark*, MARKS> m_marks{};
    Panel* m_PickMcHost = nullptr;
    // Places from the layout, to which the stack's offset for a score is added.
    Point m_markBase;
    Point m_pickBase;
    std::unique_ptr<CoinStatck> m_stack;
    LabelBMFont* m_LbPickTime = nullptr;
    Picture* m_PicNotice = nullptr;
    Panel* m_PanelMask = nullptr;
    std::array<IWindow*, CARDS> m_SelMcHost{};
    KeptClip m_pick;
    KeptClip m_pickLight;
    CURSOR_ACT_STATE m_pickState = CURSOR_NONE;
    // Marks below this index are no longer looked at by updateMarkAnimation.
    int m_firstUnlitMark = 0;
};

// The number of picks left jumps, and changes.
class ChangePicksNumATL : public TimeLine {
  public:
    ChangePicksNumATL(int picksLeft, PanelFortKnox* panel)
        : TimeLine("ChangePicksNumATL"), m_picksLeft(picksLeft), m_panel(panel) {}

  protected:
    void onStart() override;

  private:
    int m_picksLeft;
    PanelFortKnox* m_panel;
};
