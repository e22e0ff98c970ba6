/*
 * An IEvent that adds nothing but the name of one event type.
 */
#pragma once

#include "events/IEvent.h"

class ParticleEvent : public IEvent {
  public:
    inline static const std::string PARTICLE_END = "PARTICLE_END";
    using IEvent::IEvent;
};
