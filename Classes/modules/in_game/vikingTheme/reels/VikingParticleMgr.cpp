/*
 * Keeps a pool of movie clips sorted by kind and lends them out. preCreate loads a stock and opens
 * the pool, checkOutParticle marks a clip as used or loads another, and checkInParticle frees it
 * again.
 */
#include "modules/in_game/vikingTheme/reels/VikingParticleMgr.h"

#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

VikingParticleMgr* VikingParticleMgr::getInstance() { return onlyOne<VikingParticleMgr>(); }

void VikingParticleMgr::preCreate() {
    constexpr size_t OF_EACH_KIND = 2;
    LogUtil::getInstance()->debug("VikingParticleMgr start Mc num is %d", MovieClipParticle::getTotalInst());
    MovieClipParticle::logAllMcNames();
    for (int kind = 0; kind < NUM_VIKING_PARTICLE; ++kind) {
        for (size_t i = 0; i < OF_EACH_KIND; ++i) add(static_cast<VIKING_PARTICLE>(kind), false);
    }
    m_isClosed = false;
}

void VikingParticleMgr::clear() {
    m_isClosed = true;
    // Clips still lent out live on through their holders' references; checking them in later finds
    // no entry and returns false.
    m_clips.clear();
    LogUtil::getInstance()->debug("VikingParticleMgr end Mc num is %d", MovieClipParticle::getTotalInst());
    MovieClipParticle::logAllMcNames();
}

engine::RefPtr<MovieClipParticle> VikingParticleMgr::add(VIKING_PARTICLE kind, bool isInUse) {
    // The order must match VIKING_PARTICLE, since the kind is the index.
    static constexpr const char* FILES[NUM_VIKING_PARTICLE] = {
        "theme43/movie_clips/gaobeilv.xml",    "theme43/movie_clips/huolong.xml",   "theme43/movie_clips/transform.xml",
        "theme43/movie_clips/spitfire.xml",    "theme43/movie_clips/frontfire.xml", "theme43/movie_clips/backfire.xml",
        "theme43/movie_clips/bottom_fire.xml", "theme43/movie_clips/absorbfire.xml"};
    auto clip = MovieClipParticle::create(FILES[kind]);
    if (clip) m_clips[kind].push_back({clip, isInUse});
    return clip;
}

engine::RefPtr<MovieClipParticle> VikingParticleMgr::checkOutParticle(VIKING_PARTICLE kind) {
    if (m_isClosed) return nullptr;
    for (auto& use : m_clips[kind]) {
        if (use.isInUse) continue;
        use.isInUse = true;
        return use.clip;
    }
    // With two clips of a kind preloaded, a third one in use at the same time is loaded here and
    // stays in the pool.
    return add(kind, true);
}

bool VikingParticleMgr::checkInParticle(VIKING_PARTICLE kind, const MovieClipParticle* clip) {
    const auto clips = m_clips.find(kind);
    if (clips == m_clips.end()) return false;
    for (auto& use : clips->second) {
        // Matched by pointer, so a clip checked in under another kind isn't found.
        if (use.clip.get() != clip) continue;
        use.isInUse = false;
        return true;
    }
    return false;
}
