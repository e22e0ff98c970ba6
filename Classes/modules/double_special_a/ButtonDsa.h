#pragma once

#include <array>

#include "particles/LineParticle.h"
#include "ui/controls/Button.h"

// Opens the card gamble. Two sparks run around the card that it shows while there is one to play.
class ButtonDsa : public Button {
  public:
    using Button::Button;
    ~ButtonDsa() override { enableAnimation(false); }

    void enableAnimation(bool enable);

  private:
    std::array<engine::RefPtr<LineParticle>, 2> m_sparks;
};
