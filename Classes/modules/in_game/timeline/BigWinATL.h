#pragma once

#include "modules/in_game/effects/BigWinParticle.h"
#include "modules/in_game/effects/MegaBigWinParticle.h"
#include "modules/in_game/effects/NumIncreasingParticle.h"
#include "modules/in_game/effects/SuperBigWinParticle.h"
#include "particles/ScreenTextParticle.h"
#include "timeline/TimeLine.h"

class PanelMaskParticle;

// A big win: up to three shows, one greater than the other, and the number that counts up over them.
class BigWinATL : public TimeLine {
  public:
    struct INFO_tag {
        bool isBigWin = false;
        bool hasCoins = false;
        bool isJackpot = false;
        float bigDuration = 0;  // 0: no such show
        float superDuration = 0;
        float megaDuration = 0;
        float totalDuration = 0;
        int64_t coins = 0;
        IWindow* textLayer = nullptr;
        PanelMaskParticle* superLayer = nullptr;
        PanelMaskParticle* megaLayer = nullptr;
        IWindow* bigLayer = nullptr;
        IWindow* scene = nullptr;  // it shakes
        // Of coins or points, made by the game loop and played again and again.
        engine::RefPtr<BigWinShow> bigWin;
        engine::RefPtr<SuperBigWinShow> superBigWin;
        engine::RefPtr<MegaBigWinShow> megaBigWin;

        // One show, two or three, by how many times the bet the win is.
        void chooseShows(int64_t winCoins, int64_t totalBet, int64_t superMultiple = 15, int64_t megaMultiple = 25);
    };

    static BigWinATL* createATL(const INFO_tag& info, const std::string& name);  // null when it is no big win
    BigWinATL(const INFO_tag& info, const std::string& name);

    float getNumIncDuration() const { return m_numIncDuration; }  // of the counting

    virtual void createSubTimeLines();
    virtual void onBigWinATLStart(TimeLineEvent& event);

  protected:
    void onStop() override { clear(); }
    void onAbort() override { clear(); }

    INFO_tag m_info;
    float m_numIncDuration = 0;

  private:
    bool hasSuper() const { return m_info.superBigWin && m_info.superDuration > 0; }
    bool hasMega() const { return m_info.megaBigWin && m_info.megaDuration > 0; }
    void addShow(const std::string& name, void (BigWinATL::*start)(TimeLineEvent&),
                 void (BigWinATL::*stop)(TimeLineEvent&), float begin, float duration);
    void onNumStart(TimeLineEvent& event);
    void onBigWinStop(TimeLineEvent& event);
    void onSuperBigWinStart(TimeLineEvent& event);
    void onSuperBigWinStop(TimeLineEvent& event);
    void onMegaBigWinStart(TimeLineEvent& event);
    void onMegaBigWinStop(TimeLineEvent& event);
    void clear();

    LivePtr<IWindow> m_textLayer;
    LivePtr<PanelMaskParticle> m_superLayer;
    LivePtr<PanelMaskParticle> m_megaLayer;
    LivePtr<IWindow> m_bigLayer;
    LivePtr<IWindow> m_scene;
    engine::RefPtr<NumIncreasingParticle> m_number;
    engine::RefPtr<ScreenTextParticle> m_text;
};

// The same for points: only the shows differ.
class BigWinPointsATL : public BigWinATL {
  public:
    using BigWinATL::BigWinATL;
    static BigWinPointsATL* createATL(const INFO_tag& info, const std::string& name);
};
