/*
 * Sends coins or points flying from one place to another. FlightATL holds what the flights share:
 * the sound, the conversion of both ends, visibility and the ending. Its show() calls
 * createFlight(), where each subclass makes its own particle with its own amount. The factories
 * return null for an info that is not enabled.
 */
#include "modules/in_game/timeline/FlyCoinsATL.h"

#include "modules/sound/SoundMgr.h"
#include "ui/CoordinateUtil.h"

using engine::RefPtr;

namespace {

constexpr float FLIGHT_TIME = 3.0f;
constexpr float SHORT_FLIGHT_TIME = 1.5f;

// Works for any info with an enabled flag and a flight built from that info and a name.
template <class Flight, class Info>
Flight* createWhenEnabled(const Info& info, const std::string& name) {
    return info.enabled ? new Flight(info, name) : nullptr;
}

}  // namespace

FlightATL::FlightATL(const std::string& name, float duration, const Point& from, const Point& to, IWindow* layer,
                     bool playSound, bool visible)
    : LastingATL(name, duration), m_from(from), m_to(to), m_layer(layer), m_playSound(playSound), m_visible(visible) {}

// Ends a flight still in the air if the line is destroyed early.
FlightATL::~FlightATL() { endFlight(); }

void FlightATL::show() {
    if (m_playSound) SoundMgr::getInstance()->playSfx(SoundConfig::SFX_COINS_FLY);
    // The ends are kept as UI positions and converted only when the flight starts.
    m_flight = createFlight(CoordinateUtil::uiPosition2ScenePosition(m_from),
                            CoordinateUtil::uiPosition2ScenePosition(m_to), m_layer.get());
    // An invisible flight is still created and runs its course, and its sound depends on playSound
    // alone. createFlight() may return null.
    if (m_flight) m_flight->setVisible(m_visible);
}

// Drops the flight after ending it, so a repeated call, such as the destructor's, does nothing.
void FlightATL::endFlight() {
    if (m_flight) m_flight->end();
    m_flight = nullptr;
}

FlyCoinsATL* FlyCoinsATL::createATL(const INFO_tag& info, const std::string& name) {
    return createWhenEnabled<FlyCoinsATL>(info, name);
}

// The base is built before m_coins and m_tournament are set. That does no harm, because
// createFlight() is first needed in show().
FlyCoinsATL::FlyCoinsATL(const INFO_tag& info, const std::string& name)
    : FlightATL(name, FLIGHT_TIME, info.from, info.to, info.layer, info.playSound, info.visible),
      m_coins(info.coins),
      m_tournament(info.tournament) {}

RefPtr<CoinFlight> FlyCoinsATL::createFlight(const Point& from, const Point& to, IWindow* layer) {
    return FlyCoinParticle::create(from, to, m_coins, layer, m_tournament);
}

FlyPointsATL* FlyPointsATL::createATL(const INFO_tag& info, const std::string& name) {
    return createWhenEnabled<FlyPointsATL>(info, name);
}

FlyPointsATL::FlyPointsATL(const INFO_tag& info, const std::string& name)
    : FlightATL(name, FLIGHT_TIME, info.from, info.to, info.layer, info.playSound, info.visible),
      m_points(info.points) {}

// Both points arrive as scene positions, already converted by show(); converting them again would
// misplace the flight.
RefPtr<CoinFlight> FlyPointsATL::createFlight(const Point& from, const Point& to, IWindow* layer) {
    return FlyPointsParticle::create(from, to, m_points, layer);
}

CoinsParticleATL* CoinsParticleATL::createATL(const INFO_tag& info, const std::string& name) {
    return createWhenEnabled<CoinsParticleATL>(info, name);
}

// Uses the short time, half as long as that of the other two flights.
CoinsParticleATL::CoinsParticleATL(const INFO_tag& info, const std::string& name)
    : FlightATL(name, SHORT_FLIGHT_TIME, info.from, info.to, info.layer, info.playSound, info.visible),
      m_coins(info.coins),
      m_count(info.count) {}

RefPtr<CoinFlight> CoinsParticleATL::createFlight(const Point& from, const Point& to, IWindow* layer) {
    return CoinParticle::create(from, to, m_coins, layer, m_count);
}
