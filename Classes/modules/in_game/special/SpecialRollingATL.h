#pragma once

#include <vector>

#include "modules/in_game/reels/RollingATL.h"
#include "modules/in_game/special/SpecialRoller.h"
#include "particles/OutlineParticle.h"

class SequenceATL;

// One spin of a special theme. The columns back up, roll, and stop one after the other; one that may complete a feature
// rolls on for a while inside an outline.
class SpecialRollingATL : public RollingATL {
  public:
    struct POST_SPIN_INFO_tag {
        HandlerNewRolling::ResultIcons icons;
        bool freeSpinNearWin = false;
        bool bonusNearWin = false;
        IWindow* freeSpinOutlineHost = nullptr;
        IWindow* bonusOutlineHost = nullptr;
        bool winsFreeSpins = false;
        bool winsBonusGame = false;
    };

    void setResultIcon(const POST_SPIN_INFO_tag& info);  // the columns begin to stop with the next update
    void requestStopSpin() override;
    bool isStoppable() override { return true; }
    void updateHighRateIconInfo(const HIGH_RATE_ICON_INFO_tag& info) override;
    void requestStopSpinWithResult() override;  // for who has nothing but a grid

  protected:
    // The columns that must hold a feature's icon, and the one after them.
    struct NEAR_WIN_COLUMNS_tag {
        int start = -1;
        int end = -1;
    };
    struct THEME_tag {
        NEAR_WIN_COLUMNS_tag freeSpin = {};
        NEAR_WIN_COLUMNS_tag bonus;
        const char* outlineFile = "";
        const char* nearWinName = "NearWinRollingResultATL";
        const char* delayName = "AgeOfSteamRollingATL:highrateicondelay";
    };

    SpecialRollingATL(const PRE_SPIN_INFO_tag& info, const std::vector<SpecialRoller*>& columns,
                      const std::string& name, const THEME_tag& theme);

    virtual const char* getSpinMusic() const;

    void onBegin() override;
    bool onPostUpdate(float dt) override;
    void onStop() override;
    void onAbort() override;
    void onEnd() override;

  private:
    enum STOPPING_STATE { ROLLING = 0, RESULT_RECEIVED = 1, STOPPING = 2 };
    struct COLUMN_tag {
        LivePtr<SpecialRoller> roller;
        LivePtr<TimeLine> motion;
        bool stopped = false;  // it only settles back any more
        bool rests = false;
        // This column and those before it hold the icon.
        bool scatterSound = false;
        bool bonusSound = false;
        engine::RefPtr<OutlineParticle> outline;
    };
    struct ROLL_tag {
        int icons = 0;
        float turns = 0;  // of the whole strip, on top
        float duration = 0;
    };
    using Settled = void (SpecialRollingATL::*)(TimeLineEvent&);

    int getNumColumns() const { return static_cast<int>(m_columns.size()); }
    void startRolling(int column);
    void markStopSounds(int firstColumn, int iconId, bool COLUMN_tag::*sound);
    void stopFrom(int firstColumn);
    void startNearWin(int column);
    SequenceATL* createStopATL(const std::string& name, int column, const ROLL_tag& roll, Settled onSettled);
    void setMotion(int column, TimeLine* motion);

    void onRollEnd(TimeLineEvent& event);
    void onNormalSettled(TimeLineEvent& event);
    void onNearWinSettled(TimeLineEvent& event);
    void onImmediatelySettled(TimeLineEvent& event);
    void onRested(int column);

    void playRollerStopSFX(int column);
    void stopQuickSpeedSfx();
    void addNearWinOutLine(int column);
    void removeNearWinOutLine(int column);
    void highlightIcons(int column);
    void presentHighRateIcons(int column);

    THEME_tag m_theme;
    std::vector<COLUMN_tag> m_columns;
    LivePtr<TimeLine> m_host;
    STOPPING_STATE m_state = ROLLING;
    bool m_stopsImmediately = false;
    bool m_hasEnded = false;
    POST_SPIN_INFO_tag m_result;
    int m_quickSpeedSfx = -1;
    HIGH_RATE_ICON_INFO_tag m_highRate;
    int m_highRateColumns = 0;
};
