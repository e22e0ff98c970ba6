#pragma once

#include "modules/in_game/vikingTheme/VikingSteps.h"

class Label;

// A jackpot beside the stack of coins, at the height of the score that wins it.
class ScoreLevelMark : public Panel {
  public:
    static constexpr const char* FILE_MC_HILIGHT = "theme43/movie_clips/Fort_Knox_01.xml";
    static constexpr const char* FILE_MC_EXPLOTION = "theme43/movie_clips/Fort_Knox_02.xml";

    using Panel::Panel;
    ~ScoreLevelMark() override;
    bool postAttachedFromXml() override;

    void reset() { playAnimation(false); }
    void setScore(int score) { m_score = score; }
    int getScore() const { return m_score; }
    void setCoins(int64_t coins);

    void playAnimation(bool on);  // lit or dark
    bool isPlayAnimation() const { return m_isLit; }
    void playHilightAnimation(bool on);
    TimeLine* createSwitchATL();

  private:
    void removeSwitch();

    IWindow* m_PanelScore = nullptr;
    IWindow* m_PicFrame0 = nullptr;
    Label* m_LblScore = nullptr;
    IWindow* m_PicFrame1 = nullptr;
    IWindow* m_HilightMcHost = nullptr;
    IWindow* m_ExplosionMcHost = nullptr;
    int m_score = 0;
    bool m_isLit = false;
    LivePtr<TimeLine> m_switch;  // on the root timeline
    KeptClip m_hilight;
};
