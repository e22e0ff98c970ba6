#pragma once

#include <memory>

#include "modules/in_game/minigame/BonusSpinsATL.h"
#include "ui/IScreen.h"

// The way into a bonus game that is played on reels, and back to the room.
class ReelBonusATL : public IMiniGameATL {
  public:
    using INFO_tag = MINIGAME_BASEINFO_tag;

  protected:
    ReelBonusATL(const INFO_tag& info, int type, int sceneId, const std::string& name);

    virtual std::unique_ptr<SpecialReel> createReel() = 0;
    virtual BonusSpinsATL* createSpinsATL() = 0;

    TimeLine* createRequestEnterATL() override;
    TimeLine* createRequestLeaveATL() override;
    void play() override;
    void onAbort() override;

    std::unique_ptr<SpecialReel> m_reel;

  private:
    void startSpins();
    void leave();
};

// The screen of such a game: its room, and the spin bar that they all share.
class SceneReelBonus : public IScreen {
  public:
    ~SceneReelBonus() override;
    bool initialize() override;  // false when the package has no room
    void terminate() override {}
    void onEnterScreen() override;
    void onExitScreen() override;

  protected:
    explicit SceneReelBonus(SpecialGameRoom* room);  // its own from now on

  private:
    SpecialGameRoom* m_room;
};
