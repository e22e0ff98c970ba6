#pragma once

#include <memory>
#include <string>

#include "particles/OutlineParticle.h"

class Label;

// Tells of rewards that can be claimed: a badge with their number, and sparks around the button that leads to them.
class AwardMark {
  public:
    // The badge is "m_PicAwardNum" with "m_LbAwardNum" in its window. Either may be null.
    void bind(IWindow* badgeHolder, IWindow* button);
    void updateAwardNum();
    void addAwardParticle();  // when there is something to claim
    void removeAwardParticle() { m_sparks.reset(); }

  private:
    IWindow* m_PicAwardNum = nullptr;
    Label* m_LbAwardNum = nullptr;
    IWindow* m_button = nullptr;
    std::unique_ptr<LoopOutlineParticle> m_sparks;
};
