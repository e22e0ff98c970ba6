#pragma once

#include "ui/IWindow.h"

// Shows an explanation until the next touch, wherever it ends.
class PassingTip : public IEventDispatcher {
  public:
    void show(IWindow* tip, float seconds = 0);  // with seconds, no longer than that
    void hide();
    bool isShown() const { return m_tip && m_tip->isVisible(); }

  private:
    void listenToTouches(SystemEvent& event);
    void onTimeOver(SystemEvent& event) { hide(); }

    LivePtr<IWindow> m_tip;
};
