#pragma once

#include <cstdint>

#include "engine/scene/Sprite.h"
#include "events/IEventDispatcher.h"
#include "particles/Effect.h"
#include "particles/InstanceCounter.h"
#include "particles/ParticleEvent.h"
#include "particles/WinPictures.h"

// Coins that fly from one place to another, and raise PARTICLE_END when all have landed. Points for nodes.
class CoinFlight : public Effect<engine::SpriteBatchNode>, public IEventDispatcher {
  public:
    static constexpr int COINS = 15;

  protected:
    // Without a window nobody sees it.
    bool initFlight(const WinPictures& pictures, const Point& from, const Point& to, int64_t amount, int coins,
                    IWindow* window);
    virtual void onCoinLanded(int64_t value) {}

  private:
    void addCoin(const WinPictures& pictures, const Point& from, const Point& to, float delay);

    int64_t m_valuePerCoin = 0;
};

// For the eye only.
class CoinParticle : public CoinFlight, public InstanceCounter<CoinParticle> {
  public:
    static engine::RefPtr<CoinParticle> create(const Point& from, const Point& to, int64_t coins, IWindow* window,
                                               int count = COINS);

  private:
    CoinParticle() = default;
};

// Each coin that lands adds to the top bar's coins, or to the score of a tournament.
class FlyCoinParticle : public CoinFlight, public InstanceCounter<FlyCoinParticle> {
  public:
    static engine::RefPtr<FlyCoinParticle> create(const Point& from, const Point& to, int64_t coins, IWindow* window,
                                                  bool tournament = false);

  private:
    explicit FlyCoinParticle(bool tournament) : m_tournament(tournament) {}
    void onCoinLanded(int64_t value) override;

    bool m_tournament;
};

// The same for the points of the daily tournament.
class FlyPointsParticle : public CoinFlight, public InstanceCounter<FlyPointsParticle> {
  public:
    static engine::RefPtr<FlyPointsParticle> create(const Point& from, const Point& to, int64_t points, IWindow* window,
                                                    bool flag = false);

  private:
    FlyPointsParticle() = default;
    void onCoinLanded(int64_t value) override;
};
