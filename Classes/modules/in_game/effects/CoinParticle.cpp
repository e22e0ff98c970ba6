/*
 * Lets a swarm of small coins or points fly along curves from one place to another. The create
 * functions build a flight and give it to initFlight, which shares the amount among the coins and
 * starts them one after another. Each coin reports its landing to onCoinLanded, where the
 * subclasses add its value to a display or score. After LIFETIME the flight ends itself and raises
 * PARTICLE_END.
 */
#include "modules/in_game/effects/CoinParticle.h"

#include <cstdlib>

#include "engine/scene/Action.h"
#include "modules/daily_pvp/HandlerDailyPvp.h"
#include "modules/pvp/HandlerPvp.h"
#include "modules/role/HandlerRole.h"
#include "utils/Saturated.h"

using engine::RefPtr;
using engine::Sprite;
using namespace engine::action;

namespace {

constexpr float FLIGHT_TIME = 1.3f;
constexpr float LIFETIME = 3;

float randomUpTo(float limit) { return static_cast<float>(drand48()) * limit; }

}  // namespace

bool CoinFlight::initFlight(const WinPictures& pictures, const Point& from, const Point& to, int64_t amount, int coins,
                            IWindow* window) {
    constexpr int CAPACITY = 100;
    if (!initWithFile(pictures.smallSheet + ".png", CAPACITY)) return false;
    engine::SpriteFrameCache::getInstance().addSheet(pictures.smallSheet + ".plist");
    // The division rounds down, so one is added: 100 over 15 coins gives 7 each, and small amounts
    // still give every coin something. No coins means no division.
    m_valuePerCoin = coins > 0 ? saturatedSum(amount / coins, 1) : 0;
    for (int i = 0; i < coins; ++i) {
        // The last of 15 coins starts after at most 0.94 seconds and lands by 2.24, within
        // LIFETIME. By the same sum, 27 coins are the most that surely land in time; a higher
        // count needs a longer LIFETIME.
        addCoin(pictures, from, to, 0.06f * static_cast<float>(i) + randomUpTo(0.1f));
    }
    // Without a window nobody else keeps it until its coins have landed.
    scheduleOnce(
        [this, kept = RefPtr<CoinFlight>(window ? nullptr : this)] {
            end();
            dispatchEvent(ParticleEvent(ParticleEvent::PARTICLE_END));
        },
        LIFETIME);
    enterByHand(*this);
    attach(window, EFFECT_IN_FRONT);
    return true;
}

// Small at first, largest in the middle of a curve that is never the same.
void CoinFlight::addCoin(const WinPictures& pictures, const Point& from, const Point& to, float delaySeconds) {
    const std::string& format = pictures.smallFormats[lrand48() % WinPictures::KINDS];
    const auto coin = Sprite::createWithFrame(getFrameName(format, 0));
    // Without its picture this coin is left out, along with its share of the amount, and the
    // others still fly.
    if (!coin) return;
    coin->setPosition(from);
    coin->setScale(0.3f);
    addChild(coin);

    // The middle of the way, pushed by up to 200 on both axes: from (0, 0) to (400, 200) the bend
    // lies between (200, 100) and (400, 300).
    const Point bend = (from + to) * 0.5f + Point{randomUpTo(200), randomUpTo(200)};
    const auto turning = createAnimation(format, WinPictures::FRAMES, 0.03f + randomUpTo(0.01f));
    // The three scaling steps last 0.52 + 0.52 + 0.26 = 1.3 seconds, the same as FLIGHT_TIME, and
    // must follow it if it changes.
    const auto flight = parallel({
        bezierTo(FLIGHT_TIME, from, bend, to),
        rotateBy(FLIGHT_TIME, randomUpTo(468)),
        sequence({scaleTo(0.52f, 1), delay(0.52f), scaleTo(0.26f, 0.5f)}),
    });
    // The turning never ends, so as a step of the sequence it would hold up all that follows; the
    // call starts it beside the flight instead. The coin is captured as a plain pointer, because a
    // counted one would let the coin's own action keep it alive.
    coin->runAction(sequence({delay(delaySeconds),
                              call([coin = coin.get(), turning] { coin->runAction(repeatForever(animate(turning))); }),
                              flight, hide(), call([this] { onCoinLanded(m_valuePerCoin); })}));
}

// Returns null when the sheet can't be loaded.
RefPtr<CoinParticle> CoinParticle::create(const Point& from, const Point& to, int64_t coins, IWindow* window,
                                          int count) {
    const RefPtr<CoinParticle> flight = new CoinParticle;
    return flight->initFlight(WinPictures::coins(), from, to, coins, count, window) ? flight : nullptr;
}

RefPtr<FlyCoinParticle> FlyCoinParticle::create(const Point& from, const Point& to, int64_t coins, IWindow* window,
                                                bool tournament) {
    const RefPtr<FlyCoinParticle> flight = new FlyCoinParticle(tournament);
    return flight->initFlight(WinPictures::coins(), from, to, coins, COINS, window) ? flight : nullptr;
}

// A tournament's score takes the value alone; otherwise the top bar's coins are changed first and
// the listeners told after.
void FlyCoinParticle::onCoinLanded(int64_t value) {
    if (m_tournament) {
        HandlerPvp::getInstance()->addScore(value);
        return;
    }
    HandlerRole::getInstance()->decAddCoinsForDisplay(value);
    HandlerRole::getInstance()->notifyCoinsUpdate();
}

// The last parameter is ignored; it matches the signature of FlyCoinParticle::create.
RefPtr<FlyPointsParticle> FlyPointsParticle::create(const Point& from, const Point& to, int64_t points, IWindow* window,
                                                    bool) {
    const RefPtr<FlyPointsParticle> flight = new FlyPointsParticle;
    return flight->initFlight(WinPictures::points(), from, to, points, COINS, window) ? flight : nullptr;
}

void FlyPointsParticle::onCoinLanded(int64_t value) {
    HandlerDailyPvp::getInstance()->decAddCoinsForDisplay(value);
    HandlerDailyPvp::getInstance()->updateDialyPvpPoinsPlay();
}
