#pragma once

#include "engine/scene/Sprite.h"
#include "modules/in_game/effects/WinShow.h"
#include "movie_clips/SpriteSheet.h"
#include "particles/InstanceCounter.h"

// A fountain of coins and stars around a big coin that turns in the light.
class BigWinShow : public WinShow {
  public:
    static constexpr Point PARTICLE_OFFSET{0, -300};
    static constexpr Point BIG_COIN_OFFSET{0, 40};

    // With fastHide the big coin leaves upwards, to make room for what comes next.
    void play(IWindow* window, float duration, bool fastHide = false);
    void stop() override;

  protected:
    BigWinShow(const WinPictures& pictures) : WinShow(pictures) {}
    bool init() override;

  private:
    SpriteSheet m_bigSheet;
    engine::RefPtr<engine::ParticleSystem> m_stars;
    engine::RefPtr<engine::Sprite> m_light;
    engine::RefPtr<engine::Sprite> m_bigCoin;
    engine::RefPtr<engine::Animation> m_turning;
    bool m_fastHide = false;
};

class BigWinParticle : public BigWinShow, public InstanceCounter<BigWinParticle> {
  public:
    static engine::RefPtr<BigWinParticle> create();

  private:
    BigWinParticle() : BigWinShow(WinPictures::coins()) {}
};

class BigWinPointsParticle : public BigWinShow, public InstanceCounter<BigWinPointsParticle> {
  public:
    static engine::RefPtr<BigWinPointsParticle> create();

  private:
    BigWinPointsParticle() : BigWinShow(WinPictures::points()) {}
};
