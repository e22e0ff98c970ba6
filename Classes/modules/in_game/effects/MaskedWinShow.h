#pragma once

#include "modules/in_game/effects/WinShow.h"
#include "particles/MovieClipParticle.h"

class PanelMaskParticle;

// The two greatest shows: fountains from both sides and a title, over a room that is darkened.
class MaskedWinShow : public WinShow {
  protected:
    static constexpr Point PARTICLE_OFFSET_LEFT{0, 100};
    static constexpr Point PARTICLE_OFFSET_RIGHT{1280, 100};
    static constexpr float MASK_DELAY = 0.3f;

    using WinShow::WinShow;

    // Ends a running show, then begins on the panel.
    void begin(PanelMaskParticle& panel, int maskStyle);
    void showMask(bool visible);
    void addClip(const engine::RefPtr<MovieClipParticle>& clip, const Point& position);
    void addTitle(const engine::RefPtr<MovieClipParticle>& title);

  private:
    LivePtr<PanelMaskParticle> m_panel;
};
