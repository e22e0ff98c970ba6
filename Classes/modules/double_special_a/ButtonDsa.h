#pragma once

#include <memory>

#include "particles/OutlineParticle.h"
#include "ui/controls/Button.h"

// Opens the card gamble. Two sparks run around it while there is one to play.
class ButtonDsa : public Button {
  public:
    using Button::Button;

    void enableAnimation(bool enable);

  private:
    std::unique_ptr<LoopOutlineParticle> m_outline;
};
