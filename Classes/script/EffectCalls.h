/*
 * Wraps the creation of particle effects for scripts. The numbers that pass through requireInRange
 * are checked before an effect exists, so a refused call leaves nothing behind. What create
 * returns then goes through keep, which enters it in Possessions together with the window that
 * shows it, if there is one. From there Possessions::clear can take it down when the game ends.
 */
#pragma once

#include "modules/in_game/effects/CoinParticle.h"
#include "modules/in_game/effects/LineLinkerParticle.h"
#include "modules/in_game/GameDefine.h"
#include "particles/FrameSpriteParticle.h"
#include "particles/GeneralParticle.h"
#include "particles/MovieClipParticle.h"
#include "particles/OutlineParticle.h"
#include "particles/ScreenTextParticle.h"
#include "script/Possessions.h"
#include "script/ValueCalls.h"

namespace script {

using engine::Node;

// The RefPtr that create returned dies with the calling expression, and the entry in Possessions
// is what keeps the bare pointer valid after that. A null effect isn't entered and comes back as
// null. If there are too many effects, addNode throws and the new one is taken down again.
template <class Effect>
Effect* keep(const engine::RefPtr<Effect>& effect, IWindow* host = nullptr) {
    Possessions::get().addNode(effect.get(), host);
    return effect.get();
}

// An index, so MAX_LINE itself is refused.
inline int requireLine(int line) { return requireInRange(line, 0, GameDefine::MAX_LINE - 1); }

inline FlyCoinParticle* createFlyingCoins(const Point& from, const Point& to, int64_t coins, IWindow* window) {
    return keep(FlyCoinParticle::create(from, to, coins, window), window);
}

inline FrameSpriteParticle* createFrameSprites(const std::string& particleFile, const std::string& framesFile,
                                               const std::string& frameName, int frames, int first) {
    constexpr int MOST_FRAMES = 1000;
    return keep(FrameSpriteParticle::create(particleFile, framesFile, frameName, requireInRange(frames, 1, MOST_FRAMES),
                                            requireInRange(first, 0, MOST_FRAMES)));
}

inline LineLinkerParticle* createRibbon(IWindow* window, int line, int group) {
    return keep(LineLinkerParticle::create(window, requireLine(line), group), window);
}

inline void resetRibbon(LineLinkerParticle* ribbon, int line, int group) { ribbon->reset(requireLine(line), group); }

inline LineParticle* createSpark(const std::string& file, const PointList& points, float speed, int repeats,
                                 IWindow* window, float lifetime) {
    constexpr int MOST = 1000;
    // An empty list passes. The size is checked before create gets to see the points.
    requireInRange(points.size(), 0, MOST);
    return keep(LineParticle::create(file, points, speed, requireInRange(repeats, -1, MOST), window, lifetime), window);
}

inline MovieClipParticle* createClip(const std::string& path, float lifetime) {
    return keep(MovieClipParticle::create(path, lifetime));
}

// createClip has entered the clip without a host, and addNode replaces that entry with one that
// names the window. Binding the clip to a second living window adds a second entry, so that clear
// removes it from both. The entry comes first: if it is refused, the clip isn't bound.
inline void bindClip(MovieClipParticle* clip, IWindow* window, uint32_t flags = EFFECT_UPDATED, uint32_t tag = 0,
                     const Point& offset = {}) {
    Possessions::get().addNode(clip, window);
    clip->bindToWindow(window, flags, tag, offset);
}

inline OutlineParticle* createOutline(IWindow* window, const std::string& file, float speed) {
    return keep(OutlineParticle::create(window, file, speed), window);
}

inline ScreenTextParticle* createScreenText(IWindow* host, IWindow* shaken, const std::string& image) {
    return keep(ScreenTextParticle::create(host, shaken, image), host);
}

inline GeneralParticle* createParticles(IWindow* window, const std::string& file, float lifetime) {
    return keep(GeneralParticle::create(window, file, lifetime), window);
}

}  // namespace script
