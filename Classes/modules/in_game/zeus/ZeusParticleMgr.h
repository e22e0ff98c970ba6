#pragma once

#include <map>
#include <vector>

#include "particles/MovieClipParticle.h"

// The clips of the big wild icons, made before the bonus game and lent out while it lasts.
class ZeusParticleMgr {
  public:
    enum ZEUS_PARTICLE { ZEUS = 0, LOCK_LIGHTNING = 1, SMALL_LIGHTNING = 2, BIG_LIGHTNING = 3 };

    static ZeusParticleMgr* getInstance();
    static const char* getClipFile(ZEUS_PARTICLE kind);

    void preCreate();
    engine::RefPtr<MovieClipParticle> checkOutParticle(ZEUS_PARTICLE kind);   // null outside the bonus game
    bool checkInParticle(ZEUS_PARTICLE kind, const MovieClipParticle* clip);  // false for a stranger
    void clear();                                                             // who has a clip still may keep it

  private:
    struct PARTICLE_USE_INFO_tag {
        engine::RefPtr<MovieClipParticle> clip;
        bool inUse = false;
    };

    bool m_isClosed = true;
    std::map<ZEUS_PARTICLE, std::vector<PARTICLE_USE_INFO_tag>> m_pool;
};
