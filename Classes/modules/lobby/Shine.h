#pragma once

#include "ui/ActionMgr.h"

class IWindow;

// Lets a button glow up and down for as long as it has something for the player.
class Shine {
  public:
    explicit Shine(uint32_t actionId = ActionMgr::getInstance()->genId()) : m_actionId(actionId) {}
    Shine(const Shine&) = delete;
    Shine& operator=(const Shine&) = delete;
    ~Shine() { ActionMgr::getInstance()->removeActionById(m_actionId); }

    void set(IWindow* button, bool isOn);

  private:
    uint32_t m_actionId;
};
