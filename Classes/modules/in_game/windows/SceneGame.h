#pragma once

#include <memory>

#include "ui/IScreen.h"

// The screen of the standard slot rooms. Other rooms with the spin bar put their own panel into it.
class SceneGame : public IScreen {
  public:
    bool initialize() override;
    void terminate() override {}
    void onEnterScreen() override;
    void onExitScreen() override;
    bool onKeyPressed(int key) override;

  protected:
    virtual IWindow* createRoom();  // loaded

  private:
    struct SharedWindows;

    std::shared_ptr<SharedWindows> m_sharedWindows;  // null for a room that could not be loaded
};
