#pragma once

#include "ui/IScreen.h"

// Where the script of a bonus game plays.
class SceneMiniGame : public IScreen {
  public:
    bool initialize() override { return true; }
    void terminate() override {}
    void onEnterScreen() override;
    void onExitScreen() override;
    bool onKeyPressed(int key) override;

  private:
    void releaseBonusImage(UiResMgrEvent& event);
};
