#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Quads.h"
#include "engine/scene/SpriteFrame.h"

namespace engine {

// Particles as a definition file describes them (docs/particles.md), drawn as quads. It updates itself while it runs;
// whoever calls update() as well plays it at double speed.
class ParticleSystem : public Node {
  public:
    static constexpr float ENDLESS = -1;
    enum class PositionType { Free, Relative };  // emitted particles stay where they are, or follow the system

    struct Particle {
        Point position;
        Point start;  // where the system was when it was emitted
        Color4F color;
        Color4F colorChange;
        float size = 0;
        float sizeChange = 0;
        float rotation = 0;
        float rotationChange = 0;
        float life = 0;  // seconds left
        Point velocity;
        float radialAcceleration = 0;
        float tangentialAcceleration = 0;
        float angle = 0;
        float anglePerSecond = 0;
        float radius = 0;
        float radiusChange = 0;
        Rect textureRect;  // fractions, from the top left
    };

    static RefPtr<ParticleSystem> create(const std::string& plist);  // null when it is missing or broken

    void restart();
    void stopEmitting();
    bool isActive() const { return m_active; }  // emitting
    int getParticleCount() const { return static_cast<int>(m_particles.size()); }
    bool hasEnded() const { return !m_active && m_particles.empty(); }

    void setDuration(float seconds) { m_duration = seconds; }
    float getDuration() const { return m_duration; }
    void setPositionType(PositionType type) { m_positionType = type; }
    void setTexture(Texture* texture);
    void setTexture(Texture* texture, const Rect& rect);  // a part of it, in pixels from the top left
    Texture* getTexture() const { return m_texture.get(); }
    void setEmissionRate(float perSecond) { m_emissionRate = perSecond; }
    float getLife() const { return m_life.mean; }

    void enter() override;
    void update(float dt) override;
    void draw() override;

    // The chance in all systems comes from one generator of their own.
    static void seedRandom(uint32_t seed);

  protected:
    ParticleSystem();
    bool initWithFile(const std::string& plist);
    // For every living particle in every frame, before it is drawn. May write all of it, its texture rectangle as well.
    virtual void updateParticle(Particle& particle, float dt) {}

  private:
    struct Value {
        float mean = 0;
        float variance = 0;

        float pick() const;
    };
    struct ColorValue {
        Color4F mean;
        Color4F variance{0, 0, 0, 0};

        Color4F pick() const;
    };

    void emit(float dt);
    Particle createParticle() const;
    void move(Particle& particle, float dt) const;

    std::vector<Particle> m_particles;
    Quads m_quads;
    RefPtr<Texture> m_texture;
    Rect m_textureRect{0, 0, 1, 1};
    PositionType m_positionType = PositionType::Free;
    bool m_active = true;
    bool m_radiusMode = false;
    bool m_keepsSize = false;
    int m_maxParticles = 0;
    float m_duration = ENDLESS;
    float m_elapsed = 0;
    float m_emissionRate = 0;
    float m_emitCounter = 0;
    Point m_sourcePosition;
    Point m_sourceVariance;
    Point m_gravity;
    Value m_life;
    Value m_angle, m_speed, m_radialAcceleration, m_tangentialAcceleration;
    Value m_startSize, m_endSize, m_startSpin, m_endSpin;
    Value m_startRadius, m_endRadius, m_rotatePerSecond;
    ColorValue m_startColor, m_endColor;
};

}  // namespace engine
