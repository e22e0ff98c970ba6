#pragma once

#include <vector>

#include "ui/IScreen.h"

// The Viking room, with the bonus choice above it.
class SceneViking : public IScreen {
  public:
    ~SceneViking() override;
    bool initialize() override;
    void terminate() override {}
    void onEnterScreen() override;
    void onExitScreen() override;
    bool onKeyPressed(int key) override;

  private:
    std::vector<LivePtr<IWindow>> m_modalWindows;
};

// The screens of its two bonus games.
class SceneFortKnox : public IScreen {
  public:
    bool initialize() override;
    void terminate() override {}
};

class SceneMlpBonus : public IScreen {
  public:
    bool initialize() override;
    void terminate() override {}
};
