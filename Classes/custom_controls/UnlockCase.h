#pragma once

#include "ui/IWindow.h"

// What a lock asks for: it slides in for a moment when the player tries, and out again.
class UnlockCase {
  public:
    static constexpr float CASE_HIDDEN_X = -190;

    UnlockCase();
    ~UnlockCase() { hide(); }

    void attach(IWindow* panel);  // standing where it is seen
    void setActionId(uint32_t id) { m_actionId = id; }
    void show();  // nothing while it is on its way
    void hide();
    bool isShowing() const;

  private:
    LivePtr<IWindow> m_panel;
    Point m_place;
    uint32_t m_actionId;
};
