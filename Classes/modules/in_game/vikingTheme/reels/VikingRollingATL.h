#pragma once

#include <array>
#include <vector>

#include "modules/in_game/reels/UniformRollerATL.h"
#include "modules/in_game/vikingTheme/VikingGameDefine.h"
#include "modules/in_game/vikingTheme/VikingSteps.h"

class PanelVikingRoller;
class VikingTreasureChests;

// The columns roll until the result is known, and stop on it one after the other. Their wilds throw coins into the
// chests.
class VikingRollingATL : public TimeLine {
  public:
    struct PRE_SPIN_INFO_tag {
        int themeId = 0;
        bool freeSpin = false;
        bool autoSpin = false;
        bool quickSpin = false;  // this theme has none
        VikingGameDefine::IconCodes replaceIcons = {};
    };
    struct POST_SPIN_INFO_tag {
        std::vector<int> values;
        VikingGameDefine::IconsByColumn icons;
        bool isNearWin = false;
        IWindow* particleLayer = nullptr;
        IWindow* nearWinNode = nullptr;
        VikingTreasureChests* chests = nullptr;
        int betIndex = 0;
        bool areFreeSpinsWon = false;
    };

    VikingRollingATL(const PRE_SPIN_INFO_tag& preSpin, const std::vector<IRoller*>& columns, const std::string& name);

    void setResultIcon(const POST_SPIN_INFO_tag& postSpin);
    bool addImmediatelyStopRollingATL();  // false while there is nothing to stop on

  protected:
    bool onPostUpdate(float dt) override;
    void onAbort() override { endNearWin(); }

  private:
    static constexpr int COLUMNS = VikingGameDefine::COLUMNS;
    static constexpr int LAST_COLUMN = COLUMNS - 1;
    enum PHASE { PHASE_ROLLING, PHASE_RESULT, PHASE_STOPPING };

    // How a column comes to rest: a little too far, and back.
    struct Stop {
        TimeLine* group;
        Watched<SpecificUniformRollerATL>* arrival;
        Watched<SpecificUniformRollerATL>* rest;
    };

    void startColumn(int index);
    Stop addStop(int index, const std::string& name, int icons, float turns, float duration);
    void stopColumn(int index);
    void stopNearWinColumn();
    void replaceColumnATL(int index, TimeLine* timeLine);
    void onArrival(int index);
    void playStopSound(int index) const;
    void endNearWin();
    void stopNearWinSound();
    void removeNearWinOutline();
    void flyWildCoins(int index);
    void flyCoinsFrom(const Point& icon);
    void onCoinsLanded();
    const VikingGameDefine::IconCodes& getResult(int index) const;

    PRE_SPIN_INFO_tag m_preSpin;
    POST_SPIN_INFO_tag m_postSpin;
    std::array<PanelVikingRoller*, COLUMNS> m_columns{};
    std::array<LivePtr<TimeLine>, COLUMNS> m_columnATLs;
    std::array<bool, COLUMNS> m_hasArrived{};
    int m_bonusChain = 0;  // so many columns from the left show a bonus icon
    PHASE m_phase = PHASE_ROLLING;
    bool m_isImmediate = false;
    bool m_haveCoinsFlown = false;
    engine::RefPtr<OutlineParticle> m_nearWinOutline;
    int m_nearWinSound = -1;
};
