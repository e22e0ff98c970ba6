/*
 * A picture for reel cells that remembers which theme and icon it shows.
 */
#pragma once

#include "particles/MovieClipParticle.h"
#include "ui/controls/Picture.h"

// An icon on a reel.
class RollIcon : public Picture {
  public:
    using Picture::Picture;

    void setIcon(int themeId, int iconId);
    int getIconId() const { return m_iconId; }
    void playSweepAnimation(bool on);

  private:
    int m_themeId = 0;
    int m_iconId = 0;
    // Null until the first sweep, then kept for reuse.
    engine::RefPtr<MovieClipParticle> m_sweep;
};
