/*
 * Pools movie clips so that the big icons can borrow them during the bonus game. preCreate() fills
 * and opens the pool, checkOutParticle() and checkInParticle() lend and take back, and clear()
 * closes it until the next preCreate().
 */
#include "modules/in_game/zeus/ZeusParticleMgr.h"

#include <algorithm>

#include "platform/LogUtil.h"
#include "utils/OnlyOne.h"

ZeusParticleMgr* ZeusParticleMgr::getInstance() { return onlyOne<ZeusParticleMgr>(); }

const char* ZeusParticleMgr::getClipFile(ZEUS_PARTICLE kind) {
    // Indexed by ZEUS_PARTICLE, so the order must follow the enum's values.
    static constexpr const char* FILES[] = {
        "theme46_minigame/movie_clips/zens3.xml", "theme46_minigame/movie_clips/zeus_shandian1.xml",
        "theme46_minigame/movie_clips/zeus_shandian2.xml", "theme46_minigame/movie_clips/zeus4.xml"};
    return FILES[kind];
}

void ZeusParticleMgr::preCreate() {
    constexpr size_t BIG_ICONS = 6;  // two on each of three columns
    // Only tops the pool up: with 4 clips present, 2 more are made.
    auto& clips = m_pool[ZEUS];
    while (clips.size() < BIG_ICONS) clips.push_back({MovieClipParticle::create(getClipFile(ZEUS))});
    m_isClosed = false;
}

engine::RefPtr<MovieClipParticle> ZeusParticleMgr::checkOutParticle(ZEUS_PARTICLE kind) {
    if (m_isClosed) return nullptr;
    auto& clips = m_pool[kind];
    auto found = std::ranges::find(clips, false, &PARTICLE_USE_INFO_tag::inUse);
    // When all are lent the pool grows, so a seventh borrower gets a new clip, which stays in the
    // pool afterwards.
    if (found == clips.end()) found = clips.insert(found, {MovieClipParticle::create(getClipFile(kind))});
    found->inUse = true;
    return found->clip;
}

bool ZeusParticleMgr::checkInParticle(ZEUS_PARTICLE kind, const MovieClipParticle* clip) {
    const auto clips = m_pool.find(kind);
    if (clips == m_pool.end()) return false;
    for (auto& lent : clips->second) {
        if (lent.clip.get() != clip) continue;
        lent.inUse = false;
        return true;
    }
    return false;
}

// Closing comes with the emptying, so later requests get null, and a clip returned after this is
// simply not found.
void ZeusParticleMgr::clear() {
    m_isClosed = true;
    m_pool.clear();
    LogUtil::getInstance()->info("ZeusParticleMgr end Mc num is %d", MovieClipParticle::getTotalInst());
}
