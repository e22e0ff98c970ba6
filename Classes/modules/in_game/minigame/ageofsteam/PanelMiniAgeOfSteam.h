/*
 * Declares the board of a pick bonus, the event that tells others how the bonus is going, and the
 * scene that takes its keys. The board has a click handler and a separate one for the answer, with
 * the chosen target kept in between. What an answer brought is held in one record, so that steps
 * which run later can still read it. Public methods build the time lines for entering, starting
 * and showing a pick, and private helpers add the parts of a pick to one sequence.
 */
#pragma once

#include <array>
#include <vector>

#include "messages/MiniGameMessages.h"
#include "particles/MovieClipParticle.h"
#include "ui/IScreen.h"

class Button;
class Label;
class MsgBoxEvent;
class Picture;
class SequenceATL;
class TimeLine;
struct HandlerMiniAgeOfSteamEvent;

// The target defaults to -1, the value of NO_TARGET on the board, so an event that isn't about one
// target can leave it out.
class PanelMiniAgeOfSteamEvent : public IEvent {
  public:
    inline static const std::string ICON_CLICK = "ICON_CLICK";  // the server has said what the target holds
    inline static const std::string MINIGAME_START = "MINIGAME_START";
    inline static const std::string MINIGAME_STOP = "MINIGAME_STOP";  // no pick is left
    inline static const std::string MINIGAME_EXIT = "MINIGAME_EXIT";

    explicit PanelMiniAgeOfSteamEvent(const std::string& id, int target = -1) : IEvent(id), target(target) {}

    int target;
};

// The board of the pick bonus: ten targets that hold coins or a step of the multiplier.
class PanelMiniAgeOfSteam : public Panel {
  public:
    using ChoiceBetOption = MsgMiniGameChoiceBetReturn::ChoiceBetOption;

    static constexpr const char* FILE_PRESS_BUST = "theme44_minigame/movie_clips/GG_press.xml";
    static constexpr const char* FILE_TOTALWIN_BUST = "theme44_minigame/movie_clips/GG_totalwin.xml";
    static constexpr const char* FILE_SHINE = "theme44_minigame/movie_clips/saoguang.xml";
    static constexpr const char* FILE_PARTICLE_STAR = "theme44_minigame/particles/gg2.plist";
    static constexpr const char* FILE_MINI_BG = "theme44_minigame/theme44_minigame_start_bg.jpg";

    static PanelMiniAgeOfSteam* getInstance();
    bool postAttachedFromXml() override;
    void reset();
    void closeBoxes();
    std::vector<IWindow*> getTargetButtons() const;

    TimeLine* createEnterATL();
    TimeLine* createStartATL();
    TimeLine* createShowIconATL(int target);  // for the answer that has just come

  private:
    // Sizes m_targets, so valid target numbers run from 0 to 9 and -1 can't be mistaken for one.
    static constexpr int NUM_TARGETS = 10;
    static constexpr int FIRST_PICKS = 3;
    static constexpr int HIGHEST_MULTIPLIER = 4;
    static constexpr int NO_TARGET = -1;
    // Same value as NO_TARGET but another meaning: this one stands for a number of picks, that one
    // for an index.
    static constexpr int LAST_PICK = -1;  // in place of a count

    // The pointers start as null, so a window that hasn't been bound can be told from one that
    // has.
    struct TARGET_tag {
        Picture* picture = nullptr;
        Button* button = nullptr;
        Panel* result = nullptr;
        Label* m_NumLabel = nullptr;
        Label* m_ExtraLabel = nullptr;
        Label* m_MultiLabel = nullptr;
    };
    struct PICK_tag {
        int target = 0;
        bool isMultiplier = false;
        int64_t coins = 0;
        int picksLeft = 0;
        // With a win of 500 and a multiplier of 3, this still holds 500.
        int64_t totalWin = 0;  // before the multiplier
    };

    void bindTarget(int index);
    void onHowToPlayClosed(MsgBoxEvent& event);
    void onIconClicked(ButtonEvent& event);
    void onIconClickedResponse(HandlerMiniAgeOfSteamEvent& event);
    void onAwardClosed(MsgBoxEvent& event);

    // Each adds to the sequence of a pick, and answers with its last step.
    TimeLine* addStarFlight(SequenceATL& sequence, TimeLine* after);
    // The star step is what these steps wait for, so the flight has to be in the sequence first.
    TimeLine* addWinSteps(SequenceATL& sequence, TimeLine* star);
    TimeLine* addMultiplierSteps(SequenceATL& sequence, TimeLine* star);
    // What the action captures by pointer or reference must still be alive when the step runs.
    TimeLine* createStep(const std::string& name, std::function<void()> action);

    void showIconResult();
    void showAllResult();
    // Being static, it can't read m_pick or m_options; the prize has to come in through the
    // arguments.
    static void showPrize(const TARGET_tag& target, bool isMultiplier, int64_t coins);
    void endPick();
    void showAward();
    // The clip is a reference to the holder itself, so the call can replace what the holder keeps.
    void playClip(engine::RefPtr<MovieClipParticle>& clip, const char* file, IWindow* window, uint32_t flags);
    void updatePickLabel(int count);
    void updateWinCoins(int64_t coins);
    void updateTotalWin(int64_t coins);

    std::array<TARGET_tag, NUM_TARGETS> m_targets;
    Picture* m_MultiplierBox = nullptr;
    Picture* m_PicMarker = nullptr;  // the lit figures, seen through the box
    Label* m_Label4 = nullptr;       // the win
    Label* m_Label6 = nullptr;       // times the multiplier
    Panel* m_ShineHolder = nullptr;
    Panel* m_PanelTips = nullptr;
    Panel* m_InputBlocker = nullptr;
    Panel* m_PanelPickACard = nullptr;
    Label* m_LblPickACard = nullptr;
    Label* m_LblPickACardShadow = nullptr;
    Label* m_LabelPickRemain = nullptr;
    Panel* m_starHolder = nullptr;

    Point m_boxPosition;
    Point m_markerPosition;
    int m_selectedTarget = NO_TARGET;  // while its answer is on the way
    // Starts at 1, which leaves a win as it is.
    int m_multiplier = 1;
    int64_t m_sum = 0;
    bool m_isClickLocked = false;
    bool m_wasRefused = false;  // the last pick
    std::vector<ChoiceBetOption> m_options;
    PICK_tag m_pick;
    // The clips are counted references, unlike the plain window pointers above, so the panel keeps
    // them alive while it holds them.
    engine::RefPtr<MovieClipParticle> m_pressClip;
    engine::RefPtr<MovieClipParticle> m_totalWinClip;
    engine::RefPtr<MovieClipParticle> m_shineClip;
};

// Its terminate is empty, so the scene releases nothing there.
class SceneAgeOfSteamMiniGame : public IScreen {
  public:
    bool initialize() override;
    void terminate() override {}
    bool onKeyPressed(int key) override;
};
