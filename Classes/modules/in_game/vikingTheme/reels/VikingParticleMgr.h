#pragma once

#include <map>
#include <vector>

#include "particles/MovieClipParticle.h"

// The clips of the big icons, loaded with the theme and used again and again.
class VikingParticleMgr {
  public:
    enum VIKING_PARTICLE {
        M1_ACT,
        WD_ACT,
        PRELUDE,
        SPIT_FIRE,
        FRONT_FIRE,
        BACK_FIRE,
        BOTTOM_FIRE,
        ABSORB_FIRE,
        NUM_VIKING_PARTICLE
    };

    static VikingParticleMgr* getInstance();

    void preCreate();
    void clear();
    // Null while the pool is closed, and for a clip that can't be loaded.
    engine::RefPtr<MovieClipParticle> checkOutParticle(VIKING_PARTICLE kind);
    bool checkInParticle(VIKING_PARTICLE kind, const MovieClipParticle* clip);

  private:
    struct PARTICLE_USE_INFO_tag {
        engine::RefPtr<MovieClipParticle> clip;
        bool isInUse = false;
    };

    engine::RefPtr<MovieClipParticle> add(VIKING_PARTICLE kind, bool isInUse);

    std::map<VIKING_PARTICLE, std::vector<PARTICLE_USE_INFO_tag>> m_clips;
    bool m_isClosed = true;
};
