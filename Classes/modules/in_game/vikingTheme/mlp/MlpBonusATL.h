#pragma once

#include "modules/in_game/vikingTheme/bonus/VikingRequestATL.h"
#include "modules/in_game/vikingTheme/mlp/PanelMlpBonus.h"

class PanelSelMiniGame;
class VikingBonusTintIconATL;

// Ends the game on the server, and shows what it has won.
class LeaveMlpBonusATL : public TimeLine {
  public:
    explicit LeaveMlpBonusATL(int themeId) : TimeLine("LeaveMlpBonusATL"), m_themeId(themeId) {}

  protected:
    void onStart() override;

  private:
    void onAnswered();

    int m_themeId;
    RequestEndMlpBonusATL::State m_request;
};

// The token game. The server has told what each tap will show, whichever token it is.
class MlpBonusATL : public TimeLine {
  public:
    struct Info {
        MsgEnterMlpRet answer = {};
        int themeId = 0;
        PanelMlpBonus* panel = nullptr;
        PanelSelMiniGame* choicePanel = nullptr;
    };

    explicit MlpBonusATL(const Info& info);

  protected:
    void onStart() override;
    bool onInternalUpdate(float /*dt*/) override { return std::ssize(m_tapped) < m_numTaps; }
    void onEnd() override;

  private:
    void onPostInit();
    void updateJackpotPool();
    void onTokenClick(PanelMlpBonusEvent& event);
    void playTap(int index);
    TimeLine* createLeaveGameATL();

    Info m_info;
    PanelMlpBonus* m_panel;
    int m_numTaps;  // of the whole game
    std::vector<int> m_tapped;
    std::vector<int> m_levels;  // that they have shown
    LivePtr<VikingBonusTintIconATL> m_pulse;
    LivePtr<TimeLine> m_result;
};
