#pragma once

#include "modules/in_game/vikingTheme/bonus/SelectMiniGameATL.h"

// A bonus from its beginning to its award: the choice unless the server has made it, the way in, and the game.
class VikingBonusGameATL : public TimeLine {
  public:
    VikingBonusGameATL(int kind, int themeId, PanelVikingGameRoom* room);  // HandlerViking::BONUS_KIND

  protected:
    void onStart() override;
    void onEnd() override;

  private:
    void requestChosenGame();
    void requestMlp();
    void requestFortKnox();
    void onMlpAnswered();
    void onFortKnoxAnswered();
    void closeChoice();

    int m_kind;
    int m_themeId;
    PanelVikingGameRoom* m_room;
    SelectMiniGameATL::State m_choice;
    RequestEnterMlpATL::State m_mlp;
    RequestEnterFortKnoxATL::State m_fortKnox;
};

// The curtain closes over the choice, and opens on a game's own screen; its music sets in a little later.
TimeLine* createEnterBonusScreenATL(const std::string& name, int sceneId, PanelSelMiniGame* choice,
                                    const std::string& musicName, float musicDelay);
void leaveBonusScreen(int sceneId);  // if it is shown
