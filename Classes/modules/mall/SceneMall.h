#pragma once

#include "ui/IScreen.h"

// The shop, shown for a while in place of another scene.
class SceneMall : public IScreen {
  public:
    bool initialize() override;
    void terminate() override;
    void onEnterScreen() override;
    void onExitScreen() override;
};
