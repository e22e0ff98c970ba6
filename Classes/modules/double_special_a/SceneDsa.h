#pragma once

#include "ui/IScreen.h"

// The screen of the card table.
class SceneDsa : public IScreen {
  public:
    bool initialize() override;
    void terminate() override;
    void onEnterScreen() override;
    void onExitScreen() override;
};
