/*
 * Declares a show with a title and fountains in two variants, one with coins and one with points.
 * Playing, stopping and the title belong to the shared class, so a change there affects both
 * variants. Each has its own create() and instance counter.
 */
#pragma once

#include "modules/in_game/effects/MaskedWinShow.h"
#include "particles/InstanceCounter.h"

// Fountains from both sides, and the title between them.
class SuperBigWinShow : public MaskedWinShow {
  public:
    // With keepMask the room stays dark for what comes next.
    void play(PanelMaskParticle* panel, float duration, bool keepMask = false);
    void stop() override;

  protected:
    SuperBigWinShow(const WinPictures& pictures) : MaskedWinShow(pictures) {}
    bool init() override;

  private:
    engine::RefPtr<MovieClipParticle> m_title;
    // Set by each play() and read by stop(), so it holds for the current play only.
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
