/*
 * Declares one show in two variants that differ only in the pictures they hand to the base class,
 * coins or points. The shared class holds the whole course of the show; the variants add a
 * create() and their own instance counter. Instances come from create(), since the constructors
 * are private or protected.
 */
#pragma once

#include "modules/in_game/effects/MaskedWinShow.h"
#include "particles/InstanceCounter.h"

// The greatest of them: fountains from both sides, and the title in wandering light.
class MegaBigWinShow : public MaskedWinShow {
  public:
    void play(PanelMaskParticle* panel, float duration, bool flag = false);
    void stop() override;

  protected:
    MegaBigWinShow(const WinPictures& pictures) : MaskedWinShow(pictures) {}
    bool init() override;

  private:
    void onMaskShown();

    engine::RefPtr<MovieClipParticle> m_lights[2];
    engine::RefPtr<MovieClipParticle> m_title;
};

class MegaBigWinParticle : public MegaBigWinShow, public InstanceCounter<MegaBigWinParticle> {
  public:
    static engine::RefPtr<MegaBigWinParticle> create();

  private:
    MegaBigWinParticle() : MegaBigWinShow(WinPictures::coins()) {}
};

class MegaBigWinPointsParticle : public MegaBigWinShow, public InstanceCounter<MegaBigWinPointsParticle> {
  public:
    static engine::RefPtr<MegaBigWinPointsParticle> create();

  private:
    MegaBigWinPointsParticle() : MegaBigWinShow(WinPictures::points()) {}
};
