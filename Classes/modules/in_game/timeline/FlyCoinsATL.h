#pragma once

#include "modules/in_game/effects/CoinParticle.h"
#include "timeline/LastingATL.h"

// Something flies over the screen in many pieces: what the three below have in common.
class FlightATL : public LastingATL {
  protected:
    // Points on the screen, y downwards.
    FlightATL(const std::string& name, float duration, const Point& from, const Point& to, IWindow* layer,
              bool playSound, bool visible);
    ~FlightATL() override;

    // Points for nodes.
    virtual engine::RefPtr<CoinFlight> createFlight(const Point& from, const Point& to, IWindow* layer) = 0;
    void show() override;
    void finish() override { endFlight(); }

  private:
    void endFlight();

    Point m_from;
    Point m_to;
    LivePtr<IWindow> m_layer;
    bool m_playSound;
    bool m_visible;
    engine::RefPtr<CoinFlight> m_flight;
};

// Coins fly over the screen, and feed the counter where they land.
class FlyCoinsATL : public FlightATL {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;  // on the screen, y downwards
        Point to;
        IWindow* layer = nullptr;
        int64_t coins = 0;
        bool playSound = false;
        bool visible = false;
        bool tournament = false;  // they are the score of a PvP match
    };

    static FlyCoinsATL* createATL(const INFO_tag& info, const std::string& name);
    FlyCoinsATL(const INFO_tag& info, const std::string& name);

  private:
    engine::RefPtr<CoinFlight> createFlight(const Point& from, const Point& to, IWindow* layer) override;

    int64_t m_coins;
    bool m_tournament;
};

// The points of the daily tournament.
class FlyPointsATL : public FlightATL {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;
        Point to;
        IWindow* layer = nullptr;
        int64_t points = 0;
        bool playSound = false;
        bool visible = false;
    };

    static FlyPointsATL* createATL(const INFO_tag& info, const std::string& name);
    FlyPointsATL(const INFO_tag& info, const std::string& name);

  private:
    engine::RefPtr<CoinFlight> createFlight(const Point& from, const Point& to, IWindow* layer) override;

    int64_t m_points;
};

// Coins that feed nothing.
class CoinsParticleATL : public FlightATL {
  public:
    struct INFO_tag {
        bool enabled = false;
        Point from;
        Point to;
        IWindow* layer = nullptr;
        int64_t coins = 0;
        bool playSound = false;
        bool visible = false;
        int count = 0;
    };

    static CoinsParticleATL* createATL(const INFO_tag& info, const std::string& name);
    CoinsParticleATL(const INFO_tag& info, const std::string& name);

  private:
    engine::RefPtr<CoinFlight> createFlight(const Point& from, const Point& to, IWindow* layer) override;

    int64_t m_coins;
    int m_count;
};
