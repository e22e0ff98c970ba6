#pragma once

#include "modules/in_game/special/SequenceATL.h"

// The bonus game of a special theme, as a sequence of the room's loop. It asks to be let in and fetches the game's
// package; a game that is refused or can't be shown is left again at once.
class IMiniGameATL : public SequenceATL {
  public:
    struct MINIGAME_BASEINFO_tag {
        int themeId = 0;
        int miniGameId = 0;
        int64_t bet = 0;  // of a line
        int64_t totalBet = 0;
        int maxLines = 0;
        int lines = 0;  // that the player has chosen
    };

  protected:
    struct GAME_tag {
        int type = 0;  // as the server names it
        int sceneId = 0;
        std::string packageStepName;
    };

    IMiniGameATL(const MINIGAME_BASEINFO_tag& info, GAME_tag game, const std::string& name);

    virtual TimeLine* createRequestEnterATL() = 0;
    virtual TimeLine* createRequestLeaveATL() = 0;
    virtual void play() = 0;  // its scene is ready

    void onStart() override;

    const MINIGAME_BASEINFO_tag m_info;
    const GAME_tag m_game;

  private:
    void onAnswered(TimeLineEvent& event);
    void onPackageStart(TimeLineEvent& event);
    bool onPackageUpdate(float dt);
    void onPackageReady(TimeLineEvent& event);
    void giveUp();
};

// The way between a room and the screen of its bonus game, behind the curtain.
void returnFromBonusScreen(int sceneId);
TimeLine* createCurtainATL(bool entering);
