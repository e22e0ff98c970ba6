/*
 * Declares a big win's show in two variants that differ only in the pictures they hand down, coins
 * or points. Both share playing, stopping and clearing up through SuperBigWinShow, and each has
 * its own instance count.
 */
#pragma once

#include "particles/InstanceCounter.h"
#include "particles/MovieClipParticle.h"
#include "particles/WinShow.h"

class PanelMaskParticle;

// Both fountains stand at the same height, 1280 units apart.
inline constexpr Point FOUNTAIN_LEFT{0, 100};
inline constexpr Point FOUNTAIN_RIGHT{1280, 100};

// Fountains from both sides, and the title between them.
class SuperBigWinShow : public WinShow {
  public:
    // With keepMask the room stays dark for what comes next.
    void play(PanelMaskParticle* panel, float duration, bool keepMask = false);
    void stop() override;

  protected:
    // WinShow keeps a reference, not a copy, so the pictures must outlive the show. The statics
    // behind coins() and points() do.
    SuperBigWinShow(const WinPictures& pictures) : WinShow(pictures) {}
    bool init() override;
    void onRemovedFromParent() override;

  private:
    PanelMaskParticle* getPanel() const;

    engine::RefPtr<MovieClipParticle> m_title;
    bool m_keepMask = false;
};

class SuperBigWinParticle : public SuperBigWinShow, public InstanceCounter<SuperBigWinParticle> {
  public:
    static engine::RefPtr<SuperBigWinParticle> create();

  private:
    SuperBigWinParticle() : SuperBigWinShow(WinPictures::coins()) {}
};

class SuperBigWinPointsParticle : public SuperBigWinShow, public InstanceCounter<SuperBigWinPointsParticle> {
  public:
    static engine::RefPtr<SuperBigWinPointsParticle> create();

  private:
    SuperBigWinPointsParticle() : SuperBigWinShow(WinPictures::points()) {}
};
