#pragma once

#include "ui/IScreen.h"

// The screen of the meta game's board.
class SceneMetaGame : public IScreen {
  public:
    bool initialize() override;
    void terminate() override;
    void onEnterScreen() override;
    void onExitScreen() override;
};
