#pragma once

#include "ui/IWindow.h"

// A window that is a whole screen, as large as the visible part of the design area.
class IScreen : public IWindow {
  public:
    IScreen();

    virtual bool initialize() = 0;
    virtual void terminate() = 0;
    virtual void onExitScreen() {}
    virtual void onEnterScreen() {}

    void render(const Point& origin, int state) override {}  // no background

    void setScreenId(int screenId) { m_screenId = screenId; }
    int getScreenId() const { return m_screenId; }

  private:
    int m_screenId = 0;
};

// Keeps the touches from the screen below while it shows a window.
class ModalScreen : public IScreen {
  public:
    bool initialize() override { return true; }
    void terminate() override {}
    void render(const Point& origin, int state) override { IWindow::render(origin, state); }

  protected:
    void onChildRemoved() override {
        if (getNumChildren() == 0) setVisible(false);
    }
};

// Where effects play above everything else.
class ParticleScreen : public IScreen {
  public:
    bool initialize() override { return true; }
    void terminate() override {}
};
